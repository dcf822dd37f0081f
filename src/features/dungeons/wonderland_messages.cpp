// The server's messages about the player's progress in the wonderland.
#include "config/game_constants.h"
#include "features/dungeons/panel_wonder_land_map.h"
#include "features/dungeons/panel_wonder_land_pray.h"
#include "features/dungeons/panel_wonder_land_stage.h"
#include "features/dungeons/wonderland.h"
#include "net/messages/dungeons.h"
#include "ui/notices.h"
#include "ui/ui.h"

using namespace PLAYER;

// "1" for each monster that the prayer has won.
static void SetPrayMonsterInfo(std::string_view state) {
  // An empty state leaves both the slots and AlreadyPrayed as they were.
  if (state.empty()) return;
  PrayMonsterSlot.clear();
  // The flags are the reverse of the message: "101" becomes false, true, false, so only the second
  // slot counts as missed.
  for (char monster : state) PrayMonsterSlot.push_back(monster != '1');
  // One monster won is enough to show that a prayer was made. The flag is only ever set here, not
  // cleared.
  if (state.find('1') != state.npos) Panel_WonderLandPray::AlreadyPrayed = true;
}

static void UpdateBoxes(WonderLandMap& map, std::string_view opened) {
  // "10" opens the first box and locks the second. Boxes beyond the string keep their status, as
  // does one with another character.
  for (std::size_t i = 0; i < std::min(opened.size(), map.BoxInfo.size()); ++i) {
    if (opened[i] == '1') map.BoxInfo[i].Status = RewardBoxStatus::OPEN;
    if (opened[i] == '0') map.BoxInfo[i].Status = RewardBoxStatus::LOCK;
  }
}

static void RefreshPrayer() {
  if (auto panel = UI::GetPanelExist<Panel_WonderLandPray>()) panel->Invalidate();
}

namespace NET::GAME_RES {

void OnWonderLandState(const PKS_ZC_WONDERLAND_STATE& m) {
  // Stages that the message doesn't name have to end up locked and without stars, so all are reset
  // before it is read.
  for (auto& [id, info] : TotalWLInfo) info->Reset();
  // UpdateProcessingWonderLandInfo would keep an old stage if it found no new one.
  ProcessingWLInfo = nullptr;
  SetPrayMonsterInfo(m.MonsterState);
  PrayCnt = m.RewardCount;
  RedeemCnt = m.RedemptionNumber;
  WondLandRestTime = m.ChallengeCount;
  for (auto& stage : m.Stages) {
    // Maps are numbered from 1 but stored from 0. The range check drops maps that the tables don't
    // have.
    if (stage.Stage >= 1 && stage.Stage <= WLMap.Count()) UpdateBoxes(*WLMap[stage.Stage - 1], stage.BoxReward);
    for (auto& info : stage.Infos)
      if (TotalWLInfo.Contains(info.WonderlandId))
        UpdatePassedWonderLandInfo(info.WonderlandId, info.StarCount, info.StarState);
  }
  // This needs the status of the whole chain, so it waits until the last map has been read.
  UpdateProcessingWonderLandInfo();
  if (auto panel = UI::GetPanelExist<Panel_WonderLandStage>(); panel && panel->IsVisible()) panel->Invalidate();
}
void OnWonderLandBuyEnterNum(const PKS_ZC_ADD_WONDERLAND_C_NUMBER& m) {
  if (m.Result != PKS_ZC_ADD_WONDERLAND_C_NUMBER::RESULT::SUCCESS) {
    UI::FloatingBox("Buy Enter Num Failed");
    return;
  }
  // The message carries the new total, not the number that was bought.
  WondLandRestTime = m.Number;
  UI::GetPanel<Panel_WonderLandStage>()->UpdateRestTime();
  UI::TradeSucceeded(TRADE_TYPE::BuySuccess(), SOUND_PATH::BuySuccess);
}
void OnWonderLandBoxReward(const PKS_ZC_AREA_REWARD& m) {
  if (m.Result == PKS_ZC_AREA_REWARD::RESULT::SUCCESS) UI::GetPanel<Panel_WonderLandStage>()->OnBoxReward();
}

// --- prayers

void OnWonderLandPray(const PKS_ZC_WONDERLAND_PRAYER& m) {
  if (m.Result != PKS_ZC_WONDERLAND_PRAYER::RESULT::SUCCESS) return UI::FloatingBox("Pray failed");
  Panel_WonderLandPray::AlreadyPrayed = true;
  Panel_WonderLandPray::PrayDegree = m.PrayDegree;
  PrayCnt = m.RewardCount;
  RedeemCnt = m.RedemptionNumber;
  SetPrayMonsterInfo(m.MonsterState);
  // The panel is refreshed last, once the degree, the counts and the slots are all new.
  RefreshPrayer();
}
void OnWonderLandPrayObtain(const PKS_ZC_GET_PRAYER& m) {
  if (m.Result != PKS_ZC_GET_PRAYER::RESULT::SUCCESS) return;
  Panel_WonderLandPray::ResetPray();
  // No count is taken from this message, so the number is lowered here until the next state or
  // prayer replaces it.
  --PrayCnt;
  RefreshPrayer();
  UI::FloatingBox("Obtain Success!!");
}

}  // namespace NET::GAME_RES
