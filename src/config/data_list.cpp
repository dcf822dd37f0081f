#include "config/data_list.h"

#include <cstring>
#include <stdexcept>

#include "base/number.h"
#include "base/text.h"

static std::uint32_t HashOf(int id) {
  auto x = static_cast<std::uint32_t>(id);
  x = (x ^ (x >> 16)) * 0x7FEB352Du;
  return x ^ (x >> 15);
}
static std::uint32_t HashOf(std::string_view text) {
  return static_cast<std::uint32_t>(std::hash<std::string_view>()(text));
}

void PositionIndex::Add(std::uint32_t hash, int position) {
  if (m_count * 2 >= m_slots.size()) {
    auto old = std::exchange(m_slots, std::vector<Slot>(std::max<std::size_t>(16, m_slots.size() * 2)));
    m_count = 0;
    for (const Slot& slot : old)
      if (slot.position >= 0) Add(slot.hash, slot.position);
  }
  std::uint32_t i = hash & Mask();
  while (m_slots[i].position >= 0) i = (i + 1) & Mask();
  m_slots[i] = {hash, position};
  ++m_count;
}

int Row::ID() const { return m_table ? m_table->m_lines[m_line].id : 0; }
std::string Row::Name() const { return GetString("name"); }

std::string_view Row::Get(std::string_view column) const {
  const char* cell = m_table ? m_table->Cell(m_line, m_table->FindColumn(column)) : nullptr;
  return cell ? cell : "";
}
int Row::GetInt(std::string_view column) const { return ToInt(Get(column), -7); }
float Row::GetFloat(std::string_view column) const { return ToFloat(Get(column)); }

bool Row::GetBoolean(std::string_view column) const {
  std::string_view text = Get(column);
  return text.size() == 4 && ToLower(text) == "true" ? true : ToInt(text, -7) > 0;
}

bool Row::TryGetValue(std::string_view column, float& value) const {
  value = 0;
  std::string_view text = Get(column);
  if (text.empty()) return false;
  if (TryParse(text, value)) return true;
  throw std::invalid_argument("not a number in column " + std::string(column) + ": " + std::string(text));
}

void Row::Foreach(const std::function<void(std::string_view, std::string_view)>& action) const {
  if (!m_table) return;
  for (std::uint32_t i = 0; i < m_table->m_lines[m_line].cellCount; ++i) {
    const char* cell = m_table->Cell(m_line, static_cast<int>(i));
    action(m_table->m_columns[i], cell ? std::string_view(cell) : std::string_view());
  }
}

int DataList::FindColumn(std::string_view name) const {
  return m_columnIndex.Find(HashOf(name), [&](int i) { return m_columns[i] == name; });
}

const char* DataList::Cell(std::uint32_t line, int column) const {
  const Line& l = m_lines[line];
  return column >= 0 && static_cast<std::uint32_t>(column) < l.cellCount ? m_cells[l.firstCell + column] : nullptr;
}

Row DataList::Get(int id) const {
  int position = m_idIndex.Find(HashOf(id), [&](int i) { return m_lines[m_order[i]].id == id; });
  return GetByIndex(position);
}

Row DataList::Get(std::string_view name) const {
  int line = m_nameIndex.Find(HashOf(name), [&](int i) { return m_lines[i].name == name; });
  return line < 0 ? Row() : Row(this, static_cast<std::uint32_t>(line));
}

Row DataList::GetByIndex(int index) const { return index < 0 || index >= Count() ? Row() : Row(this, m_order[index]); }

Row DataList::CreateNewLine(int id, const char* name) {
  if (id == NoId) id = Count();
  auto line = static_cast<std::uint32_t>(m_lines.size());
  m_lines.push_back({id, static_cast<std::uint32_t>(m_cells.size()), 0, name});
  m_nextColumn = 0;

  std::uint32_t hash = HashOf(id);
  int position = m_idIndex.Find(hash, [&](int i) { return m_lines[m_order[i]].id == id; });
  if (position >= 0) {
    m_order[position] = line;
  } else {
    m_idIndex.Add(hash, Count());
    m_order.push_back(line);
  }
  if (*name && !Get(std::string_view(name))) m_nameIndex.Add(HashOf(std::string_view(name)), static_cast<int>(line));
  return Row(this, line);
}

int DataList::AddColumn(const char* name) {
  int next = m_nextColumn;
  bool expected = next < static_cast<int>(m_columns.size()) && m_columns[next] == name;
  int column = expected ? next : FindColumn(name);
  if (column < 0) {
    column = static_cast<int>(m_columns.size());
    if (column == MaxColumns) return -1;
    m_columns.push_back(name);
    m_columnIndex.Add(HashOf(m_columns.back()), column);
  }
  m_nextColumn = column + 1;
  return column;
}

// A backslash and n or t stand for a line break and a tab.
static std::string Unescape(const char* text) {
  std::string plain;
  for (; *text; ++text) {
    bool escape = *text == '\\' && (text[1] == 'n' || text[1] == 't');
    plain += escape ? (*++text == 'n' ? '\n' : '\t') : *text;
  }
  return plain;
}

void DataList::SetNodeData(const char* name, const char* value) {
  int column = AddColumn(name);
  if (column < 0) return;
  if (std::strchr(value, '\\')) value = m_unescaped.emplace_back(Unescape(value)).c_str();
  Line& line = m_lines.back();
  if (static_cast<std::uint32_t>(column) >= line.cellCount) {
    line.cellCount = static_cast<std::uint32_t>(column) + 1;
    m_cells.resize(line.firstCell + line.cellCount);
  }
  m_cells[line.firstCell + column] = value;
}

void DataList::TrimExcess() {
  m_lines.shrink_to_fit();
  m_cells.shrink_to_fit();
  m_order.shrink_to_fit();
}
