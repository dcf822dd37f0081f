#pragma once
#include <optional>

#include "config/world_types.h"
#include "engine/core/math.h"

// What the player finds around the world in each kind of zone.
struct ZoneKind {
  bool isDungeon = false;  // a dungeon, an arena, a wedding …; else the open world
  int dungeonType = 0;     // DEF_DUNGEON
  bool isDuel = false;     // against another player, or for an office
  bool tracksConditions = false;
  bool isTown = false;
  Util::PVPType pvp{};
  bool givesPVPExp = false;
  bool isWedding = false;
  bool isFamilyWar = false, isAudience = false;

  static ZoneKind Current();
};

struct ZoneHud {
  // panels
  bool attack = true, miniMap = true, joystick = true, chat = true, conditions = false, wedding = false;
  // of the HUD itself; what isn't said stays as it is
  bool quest = true, battleMode = false;
  std::optional<bool> menu, functionMenu, package, autoHunt, effectMask;
  bool hidden = false;        // neither the player nor its target
  bool team = true;           // its list, where some runs, battles and the party show something else
  bool notices = true;        // the boss for teams, and the line of messages
  bool endsAutoHunt = false;  // the character stops fighting by itself

  static ZoneHud For(const ZoneKind& zone);
  void Apply() const;
};
