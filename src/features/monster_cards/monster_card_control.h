#pragma once
#include <array>

#include "base/ref.h"

class IMonsterCard_ItemInfo;  // a monster card of the player

namespace MonsterCardControl {

inline constexpr int kSlots = 6;
extern std::array<base::Shared<IMonsterCard_ItemInfo>, kSlots> equipedList;  // by slot; none in an empty one
int GetTotalCnt(int cardID);  // 1 when the player has that card, worn or not
int EnabledCount();                                                          // slots that the player has unlocked

}  // namespace MonsterCardControl
