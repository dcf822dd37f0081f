#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace tour {

// What the processes of a chapter tell each other and the tour: lines of a file beside the pictures. It is written line
// by line, so a crash loses nothing.
class Report {
 public:
  explicit Report(const std::filesystem::path& folder) : m_file(folder / "report.txt") {}
  void Add(std::string_view kind, std::string_view text) const;
  std::vector<std::string> All(std::string_view kind) const;
  std::string Last(std::string_view kind) const;  // "" without one

 private:
  std::filesystem::path m_file;
};

}  // namespace tour
