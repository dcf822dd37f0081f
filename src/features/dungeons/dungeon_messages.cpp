// The server's messages about the player's progress in dungeons, entries bought there, sweeps and boxes.
#include "config/game_constants.h"
#include "config/text.h"
#include "features/dungeons/dungeon_store.h"
#include "features/dungeons/panel_dungeon_entry.h"
#include "features/dungeons/panel_dungeon_wipe_res.h"
#include "net/messages/dungeons.h"
#include "net/questions.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/panel_toast.h"
#include "ui/purchase.h"
#include "ui/ui.h"

namespace NET::GAME_RES {

static Ptr<Panel_DungeonEntry> Entry() { return UI::GetPanel<Panel_DungeonEntry>(); }

// Fills the store in the order in which its parts depend on each other: stars and entries first,
// then the dungeons to play next, then the opened boxes, whose status is judged by the stars of
// their area.
void OnDungeonInit(const PKS_ZC_DUNGEONSTATES& m) {
  // Has to come before the loop, since UpdatePassedDungeon adds to the passed ids and would keep
  // those of an earlier report.
  PLAYER::ResetDungeons();
  for (auto& state : m.DungeonStates)
    PLAYER::UpdatePassedDungeon({state.DungeonUid, state.StarCount, state.CurrentNumber, state.ResetNum},
                                state.StarState);
  PLAYER::SetProcessingDungeon();
  // The server counts areas from 1 and the store from 0, so area 1 becomes index 0.
  for (auto& area : m.normalAreaReward) PLAYER::UpdateDungeonBoxStatus(area.areaId - 1, DEF_DUNGEON::Normal, area.step);
  for (auto& area : m.eliteAreaReward) PLAYER::UpdateDungeonBoxStatus(area.areaId - 1, DEF_DUNGEON::Elite, area.step);
  RedEventManager::Raise(RedEvent::DungeonUpdate);
}

// --- these answer the entry screen, which may show another dungeon by now

void OnDungeonRestNumber(const PKS_ZC_RESET_DUNGEON_NUMBER& m) {
  using enum PKS_ZC_RESET_DUNGEON_NUMBER::RESULT;
  if (auto dungeon = PLAYER::GetDungeonInfo(m.DungeonId)) {
    // Both results leave the dungeon with its full number of entries.
    if (m.Result == SUCCESS || m.Result == FAIL_NUMBER_MAX) dungeon->RestEnterCnt = dungeon->MaxEnterCnt;
    if (m.Result == SUCCESS) dungeon->BuyRestTime = m.ResetNum;
    // The daily reset gives elite dungeons this same number.
    if (m.Result == FAIL_NUMBER_MAX) dungeon->BuyRestTime = Actor_Info::VIPData().GetInt("OutstandingBuyFreq");
  }
  if (m.Result == SUCCESS) UI::FloatingMessage("BUY_RESETTIME");
  if (m.Result == FAIL_NO_DIAMOND) UI::AskToPay(TEXT::LABEL("BuyDiamond"));
  if (m.Result == FAIL_REST_COUNT_MAX) UI::AskToPay(TEXT::LABEL("WonderLandTimeNotEnough"));
  // Runs after refusals too, because FAIL_NUMBER_MAX also changes the stored numbers.
  Entry()->Invalidate();
}

void OnDungeonBuyStamina(const PKS_ZC_RESET_DUNGEON_STAMINA& m) {
  using enum PKS_ZC_RESET_DUNGEON_STAMINA::RESULT;
  if (m.Result == SUCCESS) UI::FloatingMessage("BUY_STAMINA");
  if (m.Result == FAIL_NO_DIAMOND) UI::AskToPay(TEXT::LABEL("BuyDiamond"));
  if (m.Result == FAIL_REST_COUNT_MAX) UI::FloatingBox("You can't buy any more");
}

static void OnSwept(const PKS_ZC_DUNGEON_RAIDS& m) {
  const auto swept = NET::AnsweredAbout();
  // Without a known dungeon the counts stay as they are, but the result is still shown. Otherwise
  // the sweeps are taken off the entries, so 5 entries and 3 raids leave 2, while stars and
  // purchases are passed on unchanged. As no star text is given, the star conditions keep their
  // marks.
  if (auto dungeon = swept ? PLAYER::GetDungeonInfo(*swept) : nullptr)
    PLAYER::UpdatePassedDungeon(
        {dungeon->ID, dungeon->StarNum, dungeon->RestEnterCnt - m.Raids.Count(), dungeon->BuyRestTime});
  auto result = UI::GetPanel<Panel_DungeonWipeRes>();
  result->SetWipeRes(m);
  result->SetVisible(true);
  Entry()->Invalidate();
}
static void Toast(std::string_view messageKey) {
  auto toast = UI::CreatePanel<Panel_DungeonToast>("UI/Panel/Dungeon/Panel_DungeonToast");
  toast->ShowToast(TEXT::MESSAGE(messageKey), {.duringTime = 2});
  toast->SetVisible(true);
}
// A result that has no branch here is passed over silently.
void OnDungeonRaids(const PKS_ZC_DUNGEON_RAIDS& m) {
  using enum PKS_ZC_DUNGEON_RAIDS::RESULT;
  if (m.Result == SUCCESS) OnSwept(m);
  if (m.Result == FAIL_NO_STAMINA) Toast("DUNGEONFAILED_STAMINA");
  if (m.Result == FAIL_NO_NUMBER) Toast("DUNGEONFAILED_RESTTIME");
  if (m.Result == FAIL_NO_RAID_LOTTERY) UI::FloatingBox("You have not enough ticket");
}

// --- boxes and benefits

void OnDungeonBoxReward(const PKS_ZC_DUNGEON_AREA_REWARD& m) {
  if (m.result == PKS_ZC_DUNGEON_AREA_REWARD::RESULT::SUCCESS) {
    // The step is taken as the number of opened boxes counted from the first, so step 2 marks the
    // first two as open.
    PLAYER::UpdateDungeonBoxStatus(m.areaId - 1, m.dungeonType, m.step);
    // The callbacks follow the update, so that a screen reading the store finds the new status.
    PLAYER::ReflushBox();
    PLAYER::ReflushBoxEvent();
    UI::TradeSucceeded(TRADE_TYPE::BoxGetSuccess(), SOUND_PATH::GetReward);
  } else {
    UI::FloatingMessage("DungeonBoxFail");
  }
  RedEventManager::Raise(RedEvent::DungeonUpdate);
}
void OnBenefitDungeonBuy(const PKS_ZC_BUY_BENEFIT_DUGEON_COUNT& m) {
  if (m.result != PKS_ZC_BUY_BENEFIT_DUGEON_COUNT::RESULT::SUCCESS) return;
  PLAYER::ReflushBenefitRest(m.dungeonType);
  UI::TradeSucceeded(TRADE_TYPE::BuySuccess(), SOUND_PATH::BuySuccess);
}

}  // namespace NET::GAME_RES
