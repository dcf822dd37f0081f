#pragma once

namespace Util {

// Who may fight whom on a map: the column "PVPType" of its row in "Zone".
enum class PVPType : int { None, Camp, CampFamily, Family, Person, Server };

enum class CampType : int { None, Freedom, Royal };

}  // namespace Util

// As the request to change the job sends it.
namespace PlayerSex {
enum : int { Man = 1, Woman };
}

// What an actor may do while a skill plays.
enum class SkillPlay : int { Unset = -1, None, Holding, Charging, Moving };

// What the server is asked to lead the player to, or to teleport it to.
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
