#include "practice/table.h"

#include <pugixml.hpp>

#include "base/log.h"
#include "base/number.h"

namespace practice {

namespace {
const Row none;
}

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
  auto [it, isNew] = m_tables.try_emplace(name);
  if (!isNew) return it->second;
  pugi::xml_document file;
  for (const char* folder : {"Server", "Client"})
    if (file.load_file((m_content / "XML" / folder / (name + ".xml")).c_str())) break;
  for (auto node : file.child("idspace").children()) {
    if (node.type() != pugi::node_element) continue;
    Row& row = it->second.rows.emplace_back();
    for (auto cell : node.attributes()) row.cells.emplace(cell.name(), cell.value());
    if (!row.Text("id").empty()) it->second.byId.emplace(row.Id(), it->second.rows.size() - 1);
    if (!row.Name().empty()) it->second.byName.emplace(row.Name(), it->second.rows.size() - 1);
  }
  if (it->second.rows.empty()) base::LogWarning("the table " + name + " has no rows");
  return it->second;
}

}  // namespace practice
