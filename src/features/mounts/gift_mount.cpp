/*
 * Decides when the gift mount and the gift pet can be claimed, and handles the server's answer to
 * a claim. The check runs as a step of the zone's frame and moves a gift from Lock to Unlock; the
 * answer moves it to Got. The mount comes first, and the pet is looked at only once the mount is
 * Got. Each change of state also refreshes the button on the HUD.
 */
#include "features/mounts/gift_mount.h"

#include "app/refresh_timer.h"
#include "app/steps.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/pet_tree.h"
#include "features/pets/panel_pet_preview_new.h"
#include "features/pets/pet_info_new.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_function.h"
#include "net/messages/mounts.h"
#include "player/player.h"
#include "ui/notices.h"
#include "ui/ui.h"

static void RefreshGiftButton() {
  if (auto hud = UI::Hud()) hud->function->UpdateGiftMount();
}

namespace PLAYER {

// Starting as Got means that nothing is offered until the real states have been set.
GiftMountMode GiftMountGot = GiftMountMode::Got, GiftPetGot = GiftMountMode::Got;
DateTime giftMountTime;

int GiftMountID() { return DataListManager::inst.GetData("PetConfig", 1).GetInt("LegendMounts"); }
Shared<PetInfoNew> GiftMount() { return Make<PetInfoNew>(DataListManager::inst.GetData("PetMounts", GiftMountID())); }
Shared<PetInfoNew> GiftPet() {
  auto& tables = DataListManager::inst;
  return Make<PetInfoNew>(tables.GetData("Pet", tables.GetData("PetConfig", 1).GetInt("LegendPets")));
}

void CheckChangedGiftMountStatus() {
  // Mostly there is nothing to do, and the next line then leaves before the time is asked for.
  const bool petWaits = GiftMountGot == GiftMountMode::Got && GiftPetGot == GiftMountMode::Lock;
  if ((!petWaits && GiftMountGot != GiftMountMode::Lock) || !CurrentActor()) return;
  const DateTime now = RefreshTimer::GetSyncTime();
  if (petWaits && now.Day() == giftMountTime.Date().AddDays(1).Day()) GiftPetGot = GiftMountMode::Unlock;
  else if (!petWaits && now.Date() != createPlayerTime.Date()) GiftMountGot = GiftMountMode::Unlock;
  else return;
  RefreshGiftButton();
}

}  // namespace PLAYER

void ZoneFrame::GiftMount() { PLAYER::CheckChangedGiftMountStatus(); }

namespace NET::GAME_RES {

// One request claims whichever gift is due.
void OnGetGiftMount(const PKS_ZC_GET_LEGEND_MOUNTS& m) {
  using enum PKS_ZC_GET_LEGEND_MOUNTS::RESULT;
  using PLAYER::GiftMountMode;
  if (m.Result == TIME_ERROR) UI::FloatingBox("Time not reach");
  if (m.Result == FAIL) UI::FloatingBox("Get mount failed");
  // A refused claim leaves both states as they were.
  if (m.Result != SUCCESS) return;

  // The answer doesn't say which gift it is for, so the state before it decides: with the mount
  // already claimed, it was the pet. This test must come before the mount is set to Got.
  if (PLAYER::GiftMountGot == GiftMountMode::Got) {
    PLAYER::GiftPetGot = GiftMountMode::Got;
    RefreshGiftButton();
    UI::TradeSucceeded(TRADE_TYPE::BoxGetSuccess(), SOUND_PATH::GetReward);
    return;
  }
  PLAYER::GiftMountGot = GiftMountMode::Got;
  // The pet's day is counted from here, so the time is noted at once. The mount in the tree is
  // marked as owned for the same reason: what reads it needs no new list.
  PLAYER::giftMountTime = RefreshTimer::GetSyncTime();
  if (auto mount = PetTree::Pets.Find(PLAYER::GiftMountID())) (*mount)->IsHave = true;
  RefreshGiftButton();
  auto preview = UI::GetPanel<Panel_PetPreviewNew>();
  preview->Init(PLAYER::GiftMount(), true, true, false);
  preview->GiftMountMode = Panel_PetPreviewNew::GiftReceived;
  preview->SetVisible(true);
}

}  // namespace NET::GAME_RES
