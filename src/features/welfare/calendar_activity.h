#pragma once
#include <string>

#include "config/data_list.h"

// A row of the table "Activity": how often it has been done today, when it opens, and the way into it.
struct CalendarActivity {
  enum Kind {
    Treasure = 1,
    WorldBoss,
    CampBuild,
    CampWar,
    CampBattleMap,
    PVPExp,
    PVEExp,
    FamilyDungeon,
    Tower,
    ZoneWar
  };
  Row data;

  int Type() const { return data.GetInt("Type"); }
  int OpenLevel() const { return data.GetInt("OpenLevel"); }
  bool IsLevelLocked() const;

  int CurCount() const;  // done today; of those that take a ticket, the tickets held
  int MaxCount() const;
  std::string CountText() const;
  std::string GetOpenTime() const;  // "" while it is open
  bool IsOpen() const { return !IsLevelLocked() && GetOpenTime().empty(); }

  // A refusal is told. True when the calendar has to make way.
  bool Join() const;
};

bool EnterExpDungeon();  // false: it has said why not
