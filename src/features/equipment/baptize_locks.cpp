/*
 * Connects the three lock toggles of a screen with the stored lock states and the requests to
 * roll. Find has to run first, as the other methods work on the toggles it collects, and their
 * order there is the order of the lines. CanRoll checks locks and material, and Roll saves the
 * choice and sends it.
 */
#include "features/equipment/baptize_locks.h"

#include "engine/core/object.h"
#include "features/dungeons/item_count.h"
#include "features/equipment/baptize.h"
#include "features/items/ways_to_get.h"
#include "net/requests/equipment.h"
#include "ui/notices.h"

void BaptizeLocks::Find(const Object& group, const Callback<void(Ptr<Object>)>& changed) {
  for (auto& toggle : group.AllBelow<Toggle>(true)) {
    // Toggles are added to those already held, so a second call would list them twice.
    toggleLocks.push_back(toggle);
    toggle->change += changed;
  }
}
std::vector<bool> BaptizeLocks::Flags() const {
  // Reads exactly three places, so Find must have found at least three toggles.
  return {toggleLocks[0]->Value(), toggleLocks[1]->Value(), toggleLocks[2]->Value()};
}
int BaptizeLocks::Count() const {
  // Hidden toggles don't count towards the price, even when they are on.
  return static_cast<int>(
      std::ranges::count_if(toggleLocks, [](auto& t) { return t->object->Active() && t->Value(); }));
}
void BaptizeLocks::SetupLocksFromList(const std::vector<bool>& flags) {
  // An empty list, as an unknown state gives, changes no toggle.
  for (std::size_t i = 0; i < flags.size(); ++i) toggleLocks[static_cast<int>(i)]->SetValue(flags[i]);
}

void BaptizeLocks::SaveLocksToPref(const Share::CardInfo& piece, int grade) const {
  Baptize::SaveBaptizeLocksPref(piece.ItemType, grade, Baptize::CalLocksState(Flags()));
}
void BaptizeLocks::GetLocksFromPref(const Share::CardInfo& piece, int grade) {
  int state = Baptize::GetBaptizeLocksPref(piece.ItemType, grade);
  // Nothing stored is treated as state 0, which switches all three off. Passing −1 on would leave
  // the locks of the piece shown before.
  SetupLocksFromList(Baptize::SetupLocksFromState(state == -1 ? 0 : state));
}

bool BaptizeLocks::CanRoll(int grade, bool ten, std::string_view screen) const {
  // With all three lines locked there is nothing to roll, so this is refused before the cost is
  // looked up.
  if (std::ranges::count(Flags(), false) == 0) {
    UI::FloatingMessage("ThreeLocks");
    return false;
  }
  auto cost = Baptize::CostOf(grade, Count());
  bool enough = PLAYER::GetItemNum(cost.item) >= (ten ? cost.ten : cost.one);
  if (!enough) UI::ShowWaysToGet(cost.item, screen);
  return enough;
}
void BaptizeLocks::Roll(const Share::CardInfo& piece, int grade, bool ten) const {
  // Saved before sending, so the locks are remembered whatever the server answers. The material
  // isn't checked here but in CanRoll.
  SaveLocksToPref(piece, grade);
  auto request = ten ? NET::GAME_REQ::Request_BaptizeTen : NET::GAME_REQ::Request_BaptizeOne;
  auto locked = Flags();
  request(grade, piece.uid, locked[0], locked[1], locked[2]);
}
