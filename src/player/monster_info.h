/*
 * Copies the columns of one table row into plain fields, so that readers need neither the row nor
 * its column names afterwards.
 */
#pragma once
#include <string>

#include "config/data_list.h"

// One entry of the monster handbook, from the table "MonsterCardList".
struct MonsterInfo {
  // Explicit, so that a Row never turns into a MonsterInfo unasked. Each initializer reads the row
  // alone, so no field depends on another.
  explicit MonsterInfo(const Row& row)
      : id(row.ID()),
        name(row.Name()),
        monster_name(row.GetString("MonsterName")),
        race(row.GetString("Race")),
        atlas_name(row.GetString("AtlasName")),
        icon_name(row.GetString("IconName")),
        level(row.GetInt("level")),
        map(row.GetString("map")),
        mongrade(row.GetString("monGrade")),
        basic_str(row.GetInt("BasicSTR")),
        basic_int(row.GetInt("BasicINT")),
        basic_con(row.GetInt("BasicCON")),
        basic_luck(row.GetInt("BasicLUCK")),
        attr1(row.GetString("attribute1")),
        attr2(row.GetString("attribute2")),
        attr3(row.GetString("attribute3")) {}

  int id;
  std::string name, monster_name, race, atlas_name, icon_name;
  int level;
  std::string map, mongrade;
  int basic_str, basic_int, basic_con, basic_luck;
  std::string attr1, attr2, attr3;
  // Default-constructed here, so it holds nothing of the row passed in.
  Row monsterData;  // filled by the screen
};
