// The zone server's messages about battle pets.
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "features/pets/panel_pet.h"
#include "features/pets/panel_pet_box_res.h"
#include "features/pets/panel_pet_detail.h"
#include "features/pets/panel_pet_quality.h"
#include "features/pets/pet_chest.h"
#include "features/pets/pet_help.h"
#include "features/pets/pet_info_new.h"
#include "features/pets/pet_screens.h"
#include "features/quests/stronger_manager.h"
#include "net/messages/pets.h"
#include "notify/red_event_manager.h"
#include "player/card_info.h"
#include "scene/sound.h"
#include "ui/delayed_refresh.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace NET::GAME_RES {
namespace {

using PetScreens::Refresh;
using PLAYER::curPet;

// RESULT is looked up in the message's own type, so one test serves all messages that have a
// Result and a SUCCESS.
template <class Answer>
bool IsGranted(const Answer& m) {
  return m.Result == Answer::RESULT::SUCCESS;
}

// Null means that the screen is hidden, which lets callers skip the refresh.
template <class Screen>
Ptr<Screen> ShownPetScreen() {
  return UI::IsPanelVisible<Screen>() ? UI::GetPanel<Screen>() : nullptr;
}

// A pet at its highest grade has nothing to do on the screen of grades.
void RefreshQualityScreen() {
  auto screen = ShownPetScreen<Panel_PetQuality>();
  if (!screen) return;
  auto pet = screen->Info();
  if (!pet->IsFinalQuality()) return screen->Invalidate();
  // The detail screen receives the pet before the screen of grades is hidden.
  UI::GetPanel<Panel_PetDetail>()->Init(pet, Panel_PetDetail::InfoPage);
  screen->SetVisible(false);
}

void ShowQualitySuccess(int typeId) {
  SOUND::PlaySound("Sound/system/forge_sucess");
  if (auto screen = ShownPetScreen<Panel_PetQuality>()) {
    screen->Invalidate();
    screen->playEff();
  }
  // The result panel compares oldPet with a pet built from typeId at curPet's level and stars. If
  // typeId equals the old id, the grade has not changed and there is nothing to compare. An id
  // without a row cannot be built. In these cases the sound and the screen effect have still
  // played.
  if (!curPet || !PLAYER::oldPet || typeId == PLAYER::oldPet->Id() || !PetInfoNew::RowOf(typeId)) return;
  UI::GetPanel<Panel_PetQualityRes>()->Init(*PLAYER::oldPet, PetInfoNew(typeId, curPet->Level, curPet->Stars));
  UI::SetVisiblePanel<Panel_PetQualityRes>(true);
}

List<Shared<PetBoxReward>> ChestRewards(const PKS_ZC_PET_TREASURE& m) {
  auto& tables = DataListManager::inst;
  List<Shared<PetBoxReward>> rewards;
  // An id is looked up among pets first and among items second, so a pet wins if both know it. An
  // id found in neither is skipped, but i still advances, which keeps Nums matched to TypeIds.
  for (int i = 0; i < m.TypeIds.Count(); ++i) {
    if (Row pet = tables.GetData("Pet", m.TypeIds[i])) rewards.emplace_back(Make<PetInfoNew>(pet).Get());
    else if (Row item = ItemRow(m.TypeIds[i])) rewards.emplace_back(Make<Share::CardInfo>(item).Get());
    else continue;
    // A reward without a number counts as one: with three ids and two numbers, the third gets 1.
    rewards.back()->SetCurrentCount(i < m.Nums.Count() ? m.Nums[i] : 1);
  }
  return rewards;
}

}  // namespace

// --- the roster

void OnPetUpdate(const PKS_ZC_UPDATE_PET_LIST& m) {
  // The roster takes in the message first, because the screens below are redrawn from it.
  PLAYER::OnPetUpdate(m);
  RefreshQualityScreen();
  auto detail = ShownPetScreen<Panel_PetDetail>();
  if (detail && detail->TabIndex() == Panel_PetDetail::InfoPage && curPet) curPet->OnFighting();
  for (auto screen : {"Panel_Pet", "Panel_PetDetail", "Panel_PetLevel", "Panel_PetSelect"}) Refresh(screen);
  StrongerManager::UpdatePetInfo();
  UI::Delay(UI::DelayType::CHECK_PET_DIE);
}

void OnPetRemove(const PKS_ZC_REMOVE_PET& m) {
  PLAYER::OnPetRemove(m);
  // Redrawn only after the roster has dropped the pet, or the screens would still list it.
  for (auto screen : {"Panel_Pet", "Panel_PetSelect"}) Refresh(screen);
  if (auto screen = ShownPetScreen<Panel_PetQuality>()) screen->OnQualityEXP1();
}

// --- answers; what has changed comes with the roster

void OnPetActive(const PKS_ZC_PET_ACTIVATION& m) {
  if (!IsGranted(m) || !curPet) return;
  // A stack with no pieces left is taken off the list. One that still has some stays.
  if (curPet->PieceCount < 1) PLAYER::pet_piece_list.Remove(curPet);
  curPet->OnActive(m);
  Refresh("Panel_Pet");
}

void OnPetFighting(const PKS_ZC_PET_FIGHTING&) {}

void OnPetLevelEXP(const PKS_ZC_PET_GAIN_EXP& m) {
  // The wait ends before the result is looked at, so a refusal does not leave the player waiting.
  UI::ReleaseWait();
  if (!IsGranted(m)) UI::FloatingMessage("PetExpMax");
}

void OnPetQualityEXP1(const PKS_ZC_PET_GAIN_REINFORCE_EXP& m) {
  // A refusal passes without a notice here.
  if (IsGranted(m)) ShowQualitySuccess(m.TypeId);
}

void OnPetRaiseStar(const PKS_ZC_PET_RAISE_STAR& m) {
  UI::ReleaseWait();
  // The result is not tested here, so the pet's record receives refusals as well and has to tell
  // them apart. OnPetHatch passes its answer on in the same way.
  if (curPet) curPet->OnRaiseStar(m);
}

void OnPetHatch(const PKS_ZC_PET_REINCARNATION& m) {
  if (curPet) curPet->OnHatch(m);
}

// On success the notice depends on curPetHelpIndex, read as the state before the request: from
// Resting the pet has begun to help, from Assisting it has gone to rest. Any other value shows
// nothing.
void OnPetHelp(const PKS_ZC_PET_HELP& m) {
  if (!IsGranted(m)) {
    UI::FloatingMessage("PetHelpFailed");
    PLAYER::RefuseFirstPetHelp();
    Refresh("Panel_Pet");
  } else if (PLAYER::curPetHelpIndex == PetInfoNew::Resting) {
    UI::FloatingMessage("PetHelpSuccess");
  } else if (PLAYER::curPetHelpIndex == PetInfoNew::Assisting) {
    UI::FloatingMessage("PetHelpRestSuccess");
  }
}

void OnPetRevive(const PKS_ZC_PET_REVIVE& m) {
  if (!IsGranted(m)) return;
  PLAYER::SetPetDeadTime(m.PetUid, "");
  Refresh("Panel_Pet");
  UI::Delay(UI::DelayType::CHECK_PET_DIE);
}

// --- the chests

void OnPetTreasure(const PKS_ZC_PET_TREASURE& m) {
  UI::ReleaseWait();
  if (!IsGranted(m)) {
    // Only a time error has a notice of its own; all other refusals are shown as FAIL_BUY.
    UI::FloatingMessage(m.Result == PKS_ZC_PET_TREASURE::RESULT::TIME_ERROR ? "TimeError" : "FAIL_BUY");
    return;
  }
  // The counter and the timers are set before the event is raised and the screen redrawn, so both
  // find the new values.
  PLAYER::fruitFreeNum = m.FruitFreeNum;
  PLAYER::InitPetTimer(m.FruitTime, m.CrystalTime);
  // Only a diamond draw with several rewards uses up firstCrystalTen; a single one leaves it.
  // isCostDiamond is read from PLAYER, not from the message, so it must still describe the draw
  // that is being answered.
  if (PLAYER::isCostDiamond && m.TypeIds.Count() > 1) PLAYER::firstCrystalTen = false;
  RedEventManager::Raise(RedEvent::PetUpdate);
  Refresh("Panel_Pet");

  auto result = UI::GetPanel<Panel_PetBoxRes>();
  result->Init(ChestRewards(m), PLAYER::isCostDiamond);
  // If the rewards of an earlier draw are still on screen, the panel has its new contents already
  // and only plays the opening effect again.
  if (result->IsVisible()) result->PlayOpenEff();
  else result->SetVisible(true);
}

void OnPetTreasureRefresh(const PKS_ZC_PET_TREASURE_REFRESH& m) { PLAYER::fruitFreeNum = m.FruitFreeNum; }

}  // namespace NET::GAME_RES
