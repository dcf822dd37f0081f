/*
 * Compares a row with the tables and grids that say where things stand. The checks look up zones
 * and monsters through Find, and return at the first fault. A zone that can't be found passes in
 * silence, so an empty answer doesn't prove that it exists. Grids are read on first use and kept,
 * which is why Stands isn't const.
 */
#include "places.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <fstream>
#include <iterator>

namespace tables {

const Table& Places::At(const std::string& table) const {
  static const Table none;
  const auto found = m_tables.find(table);
  return found == m_tables.end() ? none : found->second;
}
const Cells* Places::Find(const std::string& table, const std::string& idOrName) const {
  for (const Cells& row : At(table).rows)
    if (CellOf(row, "id") == idOrName || CellOf(row, "name") == idOrName) return &row;
  return nullptr;
}

std::string Places::Stands(const Cells& row, const std::string& zoneColumn) {
  const Cells* zone = Find("Zone", CellOf(row, zoneColumn));
  if (!zone) return "";
  const auto& cells = Grid(CellOf(*zone, "fileName"));
  if (cells.empty()) return "the grid of " + CellOf(*zone, "fileName") + " is missing";
  // Positions are rounded to the nearest cell: 12.6 belongs to cell 13, where a plain cast would
  // give 12.
  const auto cell = [&](const char* column) { return static_cast<int>(std::lrint(NumberIn(CellOf(row, column)))); };
  return cells.contains({cell("genPosX"), cell("genPosZ")}) ? "" : "stands where nobody can walk";
}

std::string Places::LetsIn(const Cells& row, const std::string& levelColumn) const {
  const Cells* zone = Find("Zone", CellOf(row, "id"));
  const bool isClosed = zone && NumberIn(CellOf(*zone, "mapLv")) > NumberIn(CellOf(row, levelColumn));
  return isClosed ? "its zone opens later than at " + levelColumn : "";
}

std::string Places::LeadsInTime(const Cells& row) const {
  static const std::map<std::string, std::string> tables{{"1", "ZoneNPC"}, {"2", "ZoneMonster"}, {"3", "ZoneGoods"}};
  for (const std::string& way : Split(CellOf(row, "Transmit"), '|')) {
    const auto target = Split(way, ':');
    if (target.size() < 2 || !tables.contains(target[0])) continue;
    const Cells* place = Find(tables.at(target[0]), target[1]);
    const Cells* zone = place ? Find("Zone", CellOf(*place, "zoneName")) : nullptr;
    if (zone && NumberIn(CellOf(*zone, "mapLv")) > NumberIn(CellOf(row, "RoleLv")))
      return "leads to " + CellOf(*zone, "name") + ", which opens later";
  }
  return "";
}

std::string Places::Slays(const Cells& row, const std::string& column, size_t nameField,
                          const std::string& zoneColumn) const {
  const auto way = Split(CellOf(row, zoneColumn), ':');  // the zone, or a place in it, as in "1:2001"
  const Cells* place = way.size() > 1 ? Find("ZoneMonster", way[1]) : nullptr;
  // A place that was found decides the zone by its zoneName; otherwise the first field is taken as
  // the zone's id or name.
  const Cells* zone = Find("Zone", place ? CellOf(*place, "zoneName") : way[0]);
  if (!zone) return "";
  std::map<std::string, double> placed;
  // A monster may have several rows in a zone, and their numbers add up: rows of 3 and 4 allow for
  // 7 to be slain.
  for (const Cells& monsters : At("ZoneMonster").rows)
    if (CellOf(monsters, "zoneName") == CellOf(*zone, "name"))
      placed[CellOf(monsters, "monsterName")] += NumberIn(CellOf(monsters, "max"));
  for (const std::string& entry : Split(CellOf(row, column), '|')) {
    const auto fields = Split(entry, ':');
    if (placed.empty() || fields.size() <= nameField || !At("Monster").names.contains(fields[nameField])) continue;
    const double wanted = fields.size() > nameField + 1 ? NumberIn(fields[nameField + 1]) : 1;
    // The brackets add a monster that isn't placed in this zone with 0, so that it falls short of
    // a wanted 1.
    if (placed[fields[nameField]] < wanted)
      return "wants more of " + fields[nameField] + " slain than there are in " + CellOf(*zone, "name");
  }
  return "";
}

std::string Places::Shows(const Cells& row, const std::string& pictureColumn, const std::string& listColumn) const {
  const std::string& picture = CellOf(row, pictureColumn);
  if (!picture.starts_with("monster_")) return "";
  for (const std::string& entry : Split(CellOf(row, listColumn), '|'))
    if (const Cells* monster = Find("Monster", Split(entry, ':').back()))
      if (picture == "monster_" + CellOf(*monster, "type")) return "";
  return "shows " + picture + ", which isn't there";
}

const std::set<std::pair<int, int>>& Places::Grid(const std::string& scene) {
  // The entry is made before the file is read, so a missing file is remembered as an empty grid
  // and not tried again. References into a std::map stay valid when more scenes are added.
  auto [found, fresh] = m_grids.try_emplace(scene);
  if (!fresh) return found->second;
  std::ifstream in(m_content / "Grid" / (scene + ".bytes"), std::ios::binary);
  const std::string bytes(std::istreambuf_iterator<char>(in), {});
  // After the first 12 bytes come pairs of 32-bit numbers, x and z. A file of 36 bytes has cells
  // at 12, 20 and 28; an incomplete pair at the end is dropped.
  for (size_t i = 12; i + 8 <= bytes.size(); i += 8) {
    int32_t cell[2];
    std::memcpy(cell, &bytes[i], 8);
    found->second.emplace(cell[0], cell[1]);
  }
  return found->second;
}

}  // namespace tables
