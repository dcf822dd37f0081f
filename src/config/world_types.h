#pragma once

namespace Util {

// Who may fight whom on a map: the column "PVPType" of its row in "Zone".
enum class PVPType : int { None, Camp, CampFamily, Family, Person, Server };

enum class CampType : int { None, Freedom, Royal };

}  // namespace Util

// As a change of job tells it to the server.
namespace PlayerSex {
enum : int { Man = 1, Woman };
}

// What a skill that plays lets its actor do.
enum class SkillPlay : int { Unset = -1, None, Holding, Charging, Moving };

// What the server finds a way to, or teleports to.
namespace PathTarget {
enum : int { None = -1, Npc = 1, Monster, Goods, WorldMap };
}

// Where an item is worn.
namespace EquipSlot {
enum : int {
  Weapon,
  Necklace,
  Armor,
  Ring,
  Wrister,
  Shoes,
  HeadTop,
  HeadMiddle,
  HeadBottom,
  Root,
  CampBadge,
  VipBadge,
  ClanBadge
};
inline constexpr int PieceCount = HeadTop;  // the pieces of equipment come first, then looks and badges
}  // namespace EquipSlot
