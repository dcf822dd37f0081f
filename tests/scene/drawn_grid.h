#pragma once
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

#include "engine/platform/resource.h"
#include "scene/map_grid.h"
#include "temp_folder.h"

// '.' is walkable; the first row is the highest, the lowest left cell is (0, 0).
inline std::string GridFile(const std::vector<std::string>& rows) {
  std::string cells;
  int count = 0;
  auto add = [](std::string& to, int value) { to.append(reinterpret_cast<const char*>(&value), 4); };
  for (int y = 0; y < static_cast<int>(rows.size()); ++y)
    for (int x = 0; x < static_cast<int>(rows[y].size()); ++x)
      if (rows[y][x] == '.') {
        add(cells, x);
        add(cells, static_cast<int>(rows.size()) - 1 - y);
        ++count;
      }
  std::string file(8, '\x7F');  // the version: whatever it says
  add(file, count);
  return file + cells;
}

// The ground of the zone "Test", as it is drawn.
struct DrawnGrid {
  TempFolder folder;
  explicit DrawnGrid(const std::vector<std::string>& rows) {
    std::filesystem::create_directories(folder.path + "/Grid");
    std::ofstream(folder.path + "/Grid/Test.bytes", std::ios::binary) << GridFile(rows);
    Resource::AddFolder(folder.path);
    MapManager::LoadGrid("Test");
  }
};
