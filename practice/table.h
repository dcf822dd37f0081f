#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace practice {

// A row of a table; a cell that isn't there reads as 0 or as an empty text.
class Row {
 public:
  std::map<std::string, std::string, std::less<>> cells;
  const std::string& Text(std::string_view column) const;
  int Int(std::string_view column) const;
  float Float(std::string_view column) const;
  int Id() const { return Int("id"); }
  const std::string& Name() const { return Text("name"); }
};

struct Table {
  std::vector<Row> rows;
  const Row& operator[](int id) const;  // an empty row when there is none
  const Row& operator[](std::string_view name) const;

  std::map<int, std::size_t> byId;  // places in `rows`
  std::map<std::string, std::size_t, std::less<>> byName;
};

// The tables of the game's content, each read at its first use, once for all servers of a process.
class Tables {
 public:
  explicit Tables(std::filesystem::path content) : m_content(std::move(content)) {}
  const Table& operator[](const std::string& name);
  const std::filesystem::path& Content() const { return m_content; }

 private:
  std::filesystem::path m_content;
  std::map<std::string, const Table*> m_tables;
};

}  // namespace practice
