// The server's answers to strengthening. The pieces themselves change with the message about items.
#include "actors/actor.h"
#include "app/steps.h"
#include "config/world_types.h"
#include "features/character/panel_property_detail.h"
#include "features/equipment/baptize_page.h"
#include "features/equipment/baptize_results.h"
#include "features/equipment/panel_equip_operation.h"
#include "features/equipment/panel_equip_reinforce_left.h"
#include "features/equipment/reinforce.h"
#include "net/messages/equipment.h"
#include "player/bag.h"
#include "player/player.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

// All of this belongs to one character. Left in place, the next one's page would offer the results
// of another's piece.
void CharacterEnd::Equipment() {
  PLAYER::isNeedToShowTenBaptize = false;
  PLAYER::tempBaptizeNatureList.clear();
  PLAYER::tempBaptizeUid = 0;
  PLAYER::ReInforceInven.Clear();
}

namespace NET::GAME_RES {
namespace {
template <class Reply>
bool Strengthened(const Reply& m) {
  // Comes before the test of the result, so that a refusal frees the screen too. The message about
  // it is left to the caller, as each has its own.
  UI::ReleaseWait();
  if (m.Result != Reply::RESULT::SUCCESS) return false;
  if (auto screen = UI::GetPanelExist<Panel_EquipOperation>()) screen->PlayRefineEff(m.ItemUid);
  return true;
}
bool Baptized(int result) {
  constexpr int Success = 1;  // unlike in all other replies
  if (result != Success) UI::FloatingMessage("BaptizeError1");
  return result == Success;
}
}  // namespace

void OnItemRefine(const PKS_ZC_EQUIP_STRENGTHEN& m) {
  if (!Strengthened(m)) UI::FloatingBox("Refine failed");
}
void OnItemRaiseStar(const PKS_ZC_EQUIP_STAR& m) {
  if (!Strengthened(m)) UI::FloatingMessage("RefineFailed");
}

void OnJewelAss(const PKS_ZC_EQUIP_MOSAIC& m) {
  // Of the three answers about jewels, only this one ends a wait.
  UI::ReleaseWait();
  PLAYER::OnAssembly(m);
}
void OnJewelDisass(const PKS_ZC_EQUIP_EXCISE& m) { PLAYER::OnDisassembly(m); }
void OnJewelPun(const PKS_ZC_EQUIP_PUNCH& m) { PLAYER::OnPunch(m); }

void OnBaptizeOne(const PKS_ZC_EQUIP_BATPIZE& m) {
  auto screen = UI::GetPanelExist<Panel_EquipOperation>();
  // Baptized stands first, so that a failure is reported even when the screen is gone.
  if (Baptized(m.Result) && screen) screen->UpdateBaptizeValues();
}
void OnBaptizeTen(const PKS_ZC_EQUIP_BATPIZE_BATCH& m) {
  // After a failure an open sheet keeps the results it has.
  if (Baptized(m.Result)) Panel_BaptizeTenResult::ShowResults(m.ItemUid, m.BaptizeNatureLst);
}
void OnBaptizeChoose(const PKS_ZC_EQUIP_BATPIZE_CHOOSE& m) {
  // Turns the sheet to its state without results, if it is still open.
  if (Baptized(m.Result)) Panel_BaptizeTenResult::ShowChosen(m.ItemUid, m.grade);
}
void OnGetTempBaptizeTen(const PKS_ZC_EQUIP_BATPIZE_TEMP& m) { PLAYER::SaveTempBaptizeResult(m); }

void OnInitEquipReInforceState(const PKS_ZC_REINFORCE_STATES& m) {
  // The message replaces the whole state, so pieces that it doesn't name lose theirs.
  PLAYER::ReInforceInven.Clear();
  for (auto& s : m.Reinforce)
    PLAYER::ReInforceInven.Set(
        s.ItemUid, {.Active = {s.Slot1 == 1, s.Slot2 == 1, s.Slot3 == 1, s.Slot4 == 1, s.Slot5 == 1, s.Slot6 == 1}});
  // Both screens are redrawn after the last piece is in, so that neither shows half of the states.
  if (auto screen = UI::GetPanelExist<Panel_EquipReInforceLeft>()) screen->Invalidate();
  if (auto attributes = UI::GetPanelExist<Panel_PropertyDetail>()) attributes->Invalidate();
}
void OnItemReinforce(const PKS_ZC_ITEM_CALLREINFORCE& m) {
  using Result = PKS_ZC_ITEM_CALLREINFORCE::RESULT;
  UI::ReleaseWait();
  if (m.result == Result::FAIL) UI::FloatingBox("Item reinforce failed");
  auto piece = m.result == Result::SUCCESS ? PLAYER::GetCardByUID(m.newItem_uid) : nullptr;
  // Ends here for any result but success, and also for a piece that the player doesn't hold. Only
  // FAIL gets a message.
  if (!piece) return;
  if (UI::IsPanelVisible<Panel_EquipReInforceLeft>()) {
    auto screen = UI::GetPanel<Panel_EquipReInforceLeft>();
    screen->PlayItemReinforceEFF();
    // Has to be read before UpdateCardInfo gets the new type below, as type_id may no longer be
    // the old one afterwards.
    screen->OriginItemID = piece->type_id;
    screen->NewItemID = m.newItem_type;
    // Both ids are set by now, the old type and the new, before the screen prepares and opens its
    // result.
    screen->InitRes();
    screen->OpenRes(0.6f);
  }
  piece->UpdateCardInfo(m.newItem_type);
  // Only a weapon is passed on to the actor, and there may be no actor at the moment.
  if (auto player = PLAYER::CurrentActor(); player && piece->equip_index == EquipSlot::Weapon)
    player->GetEquip(m.newItem_type, EquipSlot::Weapon, true);
}

}  // namespace NET::GAME_RES
