/*
 * Loads XML tables into rows of text cells and finds them by id or name. Tables looks in its own
 * map first, then in one shared by the process, and reads the file only if neither has it. Lookups
 * that fail return an empty row or text, so callers can chain them without checks.
 */
#include "practice/table.h"

#include <mutex>
#include <pugixml.hpp>

#include "base/log.h"
#include "base/number.h"

namespace practice {

namespace {
const Row none;

Table Read(const std::filesystem::path& content, const std::string& name) {
  Table table;
  pugi::xml_document file;
  // The first folder with a loadable file wins; if neither has one, the table stays empty.
  for (const char* folder : {"Server", "Client"})
    if (file.load_file((content / "XML" / folder / (name + ".xml")).c_str())) break;
  for (auto node : file.child("idspace").children()) {
    if (node.type() != pugi::node_element) continue;
    Row& row = table.rows.emplace_back();
    for (auto cell : node.attributes()) row.cells.emplace(cell.name(), cell.value());
    // Stores the position, since the vector moves its rows as it grows. With duplicate ids or
    // names, emplace keeps the first.
    if (!row.Text("id").empty()) table.byId.emplace(row.Id(), table.rows.size() - 1);
    if (!row.Name().empty()) table.byName.emplace(row.Name(), table.rows.size() - 1);
  }
  return table;
}
}  // namespace

const std::string& Row::Text(std::string_view column) const {
  static const std::string empty;
  auto cell = cells.find(column);
  return cell == cells.end() ? empty : cell->second;
}

int Row::Int(std::string_view column) const { return base::ToInt(Text(column)); }
float Row::Float(std::string_view column) const { return base::ToFloat(Text(column)); }

const Row& Table::operator[](int id) const {
  const auto place = byId.find(id);
  return place == byId.end() ? none : rows[place->second];
}

const Row& Table::operator[](std::string_view name) const {
  const auto place = byName.find(name);
  return place == byName.end() ? none : rows[place->second];
}

const Table& Tables::operator[](const std::string& name) {
  // This map has no lock, so one Tables object must not be used by several threads at once.
  const Table*& table = m_tables[name];
  if (table) return *table;
  static std::mutex lock;
  // Never destroyed, and map entries don't move, so the pointers kept in m_tables stay valid until
  // the process ends.
  static auto& all = *new std::map<std::pair<std::string, std::string>, Table>;
  const std::lock_guard guard(lock);
  const auto [entry, isNew] = all.try_emplace({m_content, name});
  if (isNew) entry->second = Read(m_content, name);
  table = &entry->second;
  if (table->rows.empty()) base::LogWarning("the table " + name + " has no rows");
  return *table;
}

}  // namespace practice
