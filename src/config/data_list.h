#pragma once
#include <bit>
#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

class DataList;
class DataObject;

// One row of a config table. It may be absent, and so may each cell: that reads -7, 0, "" or false, as given below.
// A row is as small as a pointer and stays readable for the whole run, also when its table was replaced.
class Row {
 public:
  Row() = default;
  Row(std::nullptr_t) {}
  explicit operator bool() const { return m_table != nullptr; }
  friend bool operator==(const Row&, const Row&) = default;

  int ID() const;
  std::string Name() const;  // the column "name"; a row that is named by "Name" reads "" here

  std::string_view Get(std::string_view column) const;  // "" when there is nothing; ends with a 0 like any C string
  std::string GetString(std::string_view column) const { return std::string(Get(column)); }
  int GetInt(std::string_view column) const;       // -7 for anything but bare decimal digits with a sign
  float GetFloat(std::string_view column) const;   // 0 when it is not a number
  bool GetBoolean(std::string_view column) const;  // "true" in any case, or an integer above 0

  // All cells in the order of the table's columns; a cell that the row lacks is an empty view without data().
  void Foreach(const std::function<void(std::string_view column, std::string_view text)>& action) const;

  // --- nothing in the game calls these
  bool TryGetValue(std::string_view column, float& value) const;  // false when there is nothing; throws on a non-number
  DataObject CreateObject() const;                                // a new, empty bag: nothing is copied

 private:
  friend DataList;
  Row(const DataList* table, std::uint32_t line) : m_table(table), m_line(line) {}
  const DataList* m_table = nullptr;
  std::uint32_t m_line = 0;
};

// Finds positions by the hash of their key; the caller compares the keys.
class PositionIndex {
 public:
  template <class Same>
  int Find(std::uint32_t hash, Same same) const {
    if (m_slots.empty()) return -1;
    for (std::uint32_t i = hash & Mask(); m_slots[i].position >= 0; i = (i + 1) & Mask())
      if (m_slots[i].hash == hash && same(m_slots[i].position)) return m_slots[i].position;
    return -1;
  }
  void Add(std::uint32_t hash, int position);
  void Reserve(int count) { Resize(std::bit_ceil(static_cast<std::size_t>(count) * 2 + 1)); }

 private:
  struct Slot {
    std::uint32_t hash = 0;
    int position = -1;
  };
  void Resize(std::size_t slots);
  std::uint32_t Mask() const { return static_cast<std::uint32_t>(m_slots.size()) - 1; }
  std::vector<Slot> m_slots;  // a power of two, at most half of them taken
  std::uint32_t m_count = 0;
};

// One config table: rows by id, by name and by position. Read-only once it is registered.
// Cells are not copied: they point into the parsed text, which the table keeps.
class DataList {
 public:
  static constexpr int MaxColumns = 255;  // further ones are left out

  int Count() const { return static_cast<int>(m_order.size()); }
  Row Get(int id) const;
  Row Get(std::string_view name) const;
  Row GetByIndex(int index) const;  // in the order of the text; absent outside 0 … Count() - 1

  struct Iterator {  // for (Row row : table)
    const DataList* table;
    int index;
    Row operator*() const { return table->GetByIndex(index); }
    Iterator& operator++() {
      ++index;
      return *this;
    }
    friend bool operator==(const Iterator&, const Iterator&) = default;
  };
  Iterator begin() const { return {this, 0}; }
  Iterator end() const { return {this, Count()}; }

  // Filling, row by row: AddRow, its cells, EndRow. Names and values must lie in the kept text.
  // The id is the cell "id", else "ID", else "Id", else the number of rows before it; the name is "name", else "Name".
  // A row whose id is taken replaces the earlier one in its place; a name belongs to the row that had it first.
  void KeepText(std::shared_ptr<const std::string> text);
  void AddRow();
  void AddCell(const char* column, const char* value);
  void EndRow();  // throws when the id is no 32-bit number

 private:
  friend Row;
  struct Line {
    int id;
    int cellCount;  // up to the last column that the row has
    const char** cells;
    const char* name;
  };
  void IndexNames() const;
  int FindName(std::string_view name) const;
  int FindColumn(std::string_view name) const;
  int Columns() const { return static_cast<int>(m_columns.size()); }
  int AddColumn(const char* name);
  const char* Cell(std::uint32_t line, int column) const;
  const char* FirstKey(int from, int to) const;

  std::shared_ptr<const std::string> m_text;
  int m_keyColumns[5] = {-1, -1, -1, -1, -1};  // those that hold ids and names
  bool m_escapes = false;                      // whether there is a backslash in it at all
  std::deque<std::string> m_unescaped;         // the few cells that differ from the text
  std::vector<const char*> m_columns;
  std::vector<Line> m_lines;
  std::vector<std::unique_ptr<const char*[]>> m_cells;  // in blocks, so that they never move
  int m_cellsLeft = 0;                                  // in the last block
  std::vector<std::uint32_t> m_order;                   // position → line
  PositionIndex m_columnIndex, m_idIndex;               // → column, position
  mutable PositionIndex m_nameIndex;                    // → line; made when first asked, as few tables are
  mutable std::once_flag m_named;
  int m_nextColumn = 0;  // expected next in the row being filled
};
