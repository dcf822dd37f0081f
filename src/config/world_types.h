#pragma once

namespace Util {

// Who may fight whom on a map: the column "PVPType" of its row in "Zone".
enum class PVPType : int { None, Camp, CampFamily, Family, Person, Server };

enum class CampType : int { None, Freedom, Royal };

}  // namespace Util
