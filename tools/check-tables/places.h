// Where people, monsters and things stand, and whether one gets to them. Each function checks one row, and returns what
// is wrong with it: nothing when all is well.
#pragma once

#include <filesystem>
#include <string>
#include <utility>

#include "tables.h"

namespace tables {

class Places {
 public:
  Places(const Tables& tables, std::filesystem::path content) : m_tables(tables), m_content(std::move(content)) {}

  // Its place has to be a cell on which one can walk.
  std::string Stands(const Cells& row, const std::string& zoneColumn);
  // The zone with its id has to be open at that level.
  std::string LetsIn(const Cells& row, const std::string& levelColumn) const;
  // The places in "Transmit", like "3:2|1:105", a thing and a person, have to lie in zones that are open at "RoleLv".
  std::string LeadsInTime(const Cells& row) const;
  // The monsters to slay, like "2:SlimeKing:1" with the name in field 1, must be there, so many times. Zones in which
  // the tables place no monster are filled by the server.
  std::string Slays(const Cells& row, const std::string& column, size_t nameField, const std::string& zoneColumn) const;
  // Its picture of a monster, like "monster_slime", is one of those in its list, like "0:5001|1:5002".
  std::string Shows(const Cells& row, const std::string& pictureColumn, const std::string& listColumn) const;

 private:
  const Table& At(const std::string& table) const;
  const Cells* Find(const std::string& table, const std::string& idOrName) const;
  const std::set<std::pair<int, int>>& Grid(const std::string& scene);

  const Tables& m_tables;
  std::filesystem::path m_content;
  std::map<std::string, std::set<std::pair<int, int>>> m_grids;
};

}  // namespace tables
