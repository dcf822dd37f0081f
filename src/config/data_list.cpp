/*
 * Turns parsed cells into a table and answers lookups by id, name, position and column. Each row
 * is a line of pointers into the kept text; m_order leads from a position to the current line, so
 * replaced lines stay behind for rows still held. Filling runs KeepText, then AddRow, AddCell and
 * EndRow for each row. The name index is built once, at the first lookup by name, so filling must
 * be over by then.
 */
#include "config/data_list.h"

#include <cstring>
#include <stdexcept>

#include "base/number.h"
#include "base/text.h"

// Different ids have different hashes, so equal hashes need no further comparison. Neighbouring ids stay close: tables
// are mostly filled and read in rising order.
static std::uint32_t HashOf(int id) {
  auto x = static_cast<std::uint32_t>(id);
  // Slots are chosen by the low bits, so higher ones are folded in: with 16 slots, 1024 and 2048
  // would both start at 0, but go to 1 and 2.
  return x ^ (x >> 10) ^ (x >> 20);
}
static std::uint32_t HashOf(std::string_view text) {
  return static_cast<std::uint32_t>(std::hash<std::string_view>()(text));
}

void PositionIndex::Add(std::uint32_t hash, int position) {
  // At least half the slots stay free, because Find stops only at a match or a free slot. With 16
  // slots the ninth entry first doubles them to 32.
  if (m_count * 2 >= m_slots.size()) Resize(std::max<std::size_t>(16, m_slots.size() * 2));
  std::uint32_t i = hash & Mask();
  while (m_slots[i].position >= 0) i = (i + 1) & Mask();
  m_slots[i] = {hash, position};
  ++m_count;
}

void PositionIndex::Resize(std::size_t slots) {
  auto old = std::exchange(m_slots, std::vector<Slot>(slots));
  m_count = 0;
  for (const Slot& slot : old)
    if (slot.position >= 0) Add(slot.hash, slot.position);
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
  // Stops at the row's own last cell: columns further right aren't reported, while gaps before it
  // are.
  for (int i = 0; i < m_table->m_lines[m_line].cellCount; ++i) {
    const char* cell = m_table->Cell(m_line, i);
    action(m_table->m_columns[i], cell ? std::string_view(cell) : std::string_view());
  }
}

int DataList::FindColumn(std::string_view name) const {
  return m_columnIndex.Find(HashOf(name), [&](int i) { return name == m_columns[i]; });
}

const char* DataList::Cell(std::uint32_t line, int column) const {
  const Line& l = m_lines[line];
  return column >= 0 && column < l.cellCount ? l.cells[column] : nullptr;
}

Row DataList::Get(int id) const {
  // Equal id hashes mean equal ids, so nothing is left to compare. A -1 becomes an absent row in
  // GetByIndex.
  int position = m_idIndex.Find(HashOf(id), [](int) { return true; });
  return GetByIndex(position);
}

int DataList::FindName(std::string_view name) const {
  return m_nameIndex.Find(HashOf(name), [&](int i) { return name == m_lines[i].name; });
}

void DataList::IndexNames() const {
  m_nameIndex.Reserve(Count());
  for (int i = 0; i < static_cast<int>(m_lines.size()); ++i)
    if (std::string_view name = m_lines[i].name; !name.empty() && FindName(name) < 0) m_nameIndex.Add(HashOf(name), i);
}

Row DataList::Get(std::string_view name) const {
  std::call_once(m_named, [this] { IndexNames(); });
  int line = FindName(name);
  return line < 0 ? Row() : Row(this, static_cast<std::uint32_t>(line));
}

Row DataList::GetByIndex(int index) const { return index < 0 || index >= Count() ? Row() : Row(this, m_order[index]); }

void DataList::KeepText(std::shared_ptr<const std::string> text) {
  m_text = std::move(text);
  m_escapes = m_text->find('\\') != std::string::npos;
}

void DataList::AddRow() {
  constexpr int block = 1024;
  // A row's cells must lie side by side, so a new block begins unless the widest row still fits:
  // 224 cells left are under 255 and are given up.
  if (m_cellsLeft < MaxColumns) {
    m_cellsLeft = block;
    m_cells.emplace_back(new const char*[block]);
  }
  m_lines.push_back({0, 0, &m_cells.back()[block - m_cellsLeft], ""});
  m_nextColumn = 0;
}

// EndRow takes the first three as ids and the last two as names; m_keyColumns follows the same
// order.
static constexpr const char* Keys[] = {"id", "ID", "Id", "name", "Name"};

// The last row's text in the first of these key columns that isn't empty, else "".
const char* DataList::FirstKey(int from, int to) const {
  for (int i = from; i < to; ++i)
    if (const char* text = Cell(static_cast<std::uint32_t>(m_lines.size()) - 1, m_keyColumns[i]); text && *text)
      return text;
  return "";
}

void DataList::EndRow() {
  const char* id = FirstKey(0, 3);
  Line& line = m_lines.back();
  line.name = FirstKey(3, 5);
  // StrictInt may throw; by then neither the id index nor m_order has changed, so no id or
  // position leads to the row.
  line.id = *id ? StrictInt(id) : Count();

  std::uint32_t hash = HashOf(line.id);
  int position = m_idIndex.Find(hash, [](int) { return true; });
  if (position < 0) {
    m_idIndex.Add(hash, position = Count());
    m_order.push_back(0);
  }
  // Ids 7, 8, 7 give m_order {2, 1}: the third line takes the first one's position and Count()
  // stays 2.
  m_order[position] = static_cast<std::uint32_t>(m_lines.size()) - 1;
}

int DataList::AddColumn(const char* name) {
  int column = FindColumn(name);
  // A new name in a full table gets the -1 that FindColumn returned, and AddCell then drops the
  // cell.
  if (column >= 0 || Columns() == MaxColumns) return column;
  column = Columns();
  m_columns.push_back(name);
  m_columnIndex.Add(HashOf(std::string_view(name)), column);
  for (int i = 0; i < 5; ++i)
    if (!std::strcmp(Keys[i], name)) m_keyColumns[i] = column;
  return column;
}

// A backslash with an n means a line break, with a t a tab.
static std::string Unescape(const char* text) {
  std::string plain;
  for (; *text; ++text) {
    bool escape = *text == '\\' && (text[1] == 'n' || text[1] == 't');
    plain += escape ? (*++text == 'n' ? '\n' : '\t') : *text;
  }
  return plain;
}

void DataList::AddCell(const char* name, const char* value) {
  // Rows mostly repeat the columns of the one before.
  int column = m_nextColumn;
  if (column >= Columns() || std::strcmp(m_columns[column], name) != 0) column = AddColumn(name);
  if (column < 0) return;
  m_nextColumn = column + 1;
  // A deque doesn't move its strings when it grows at the end, so c_str() stays valid.
  if (m_escapes && std::strchr(value, '\\')) value = m_unescaped.emplace_back(Unescape(value)).c_str();
  Line& line = m_lines.back();
  // Blocks come uninitialised, so skipped columns get null here. A row that starts with column 2
  // takes three cells, two of them gaps.
  for (; line.cellCount <= column; --m_cellsLeft) line.cells[line.cellCount++] = nullptr;
  line.cells[column] = value;
}
