// The server's messages about the battle for honour.
#include "config/game_constants.h"
#include "features/camps/battle_results.h"
#include "features/camps/camp_battle_manager.h"
#include "features/camps/camp_id.h"
#include "features/camps/gain_text.h"
#include "features/camps/honor_battle_manager.h"
#include "features/items/item_responses.h"
#include "features/ranks/panel_ranks.h"
#include "net/messages/camps.h"
#include "net/questions.h"
#include "player/bag.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace NET::GAME_RES {

// Each of the first three goes to the place that its entry names; the other places are emptied.
static void UpdateRankInfo(const PKS_ZC_CAMP_HONOR_BATTLE_NOTIFY& m) {
  HonorBattleManager::FreedomKill = m.freedomKillCnt;
  HonorBattleManager::RoyalKill = m.royalKillCnt;
  auto& best = m.rankList;
  for (int i = 0; i < 3; ++i) {
    // With two entries of ranks 1 and 2, the third turn clears place 3; an empty name marks a free
    // place.
    if (i < best.Count()) HonorBattleManager::UpdateRankInfo(best[i].name, best[i].score, best[i].camp, best[i].rank);
    else HonorBattleManager::UpdateRankInfo("", 0, 0, i + 1);
  }
}

void HonorBattleInfo(const PKS_ZC_CAMP_HONOR_BATTLE_NOTIFY& m) {
  // Stored first, since the HUD and the board both draw from the manager's fields.
  UpdateRankInfo(m);
  HonorBattleManager::UpdateWidgetRank();
  HonorBattleManager::UpdatePanelInfo();
}

void HonorBattleAllInfo(const PKS_ZC_CAMP_HONOR_BATTLE_ALL_INFO& m) {
  // killCnt counts the player's victims, killedCnt how often it was slain itself. Nothing is
  // redrawn here; while the fight runs, an open board picks the numbers up within a second.
  HonorBattleManager::OwnKill = m.killCnt;
  HonorBattleManager::OwnDead = m.killedCnt;
  if (m.battleInfo) UpdateRankInfo(*m.battleInfo);
}

void HonorBattleEnd(const PKS_ZC_CAMP_HONOR_BATTLE_END& m) {
  HonorBattleManager::FreedomScore = m.freedomScore;
  HonorBattleManager::RoyalScore = m.royalScore;
  for (const int camp : {CampId::Freedom, CampId::Royal}) {
    auto& best = camp == CampId::Freedom ? m.freedomRankList : m.royalRankList;
    for (int i = 0; i < 3; ++i) {
      // The camp comes from the loop, so each list fills only its own camp's places. A short list
      // is made up with empty rows.
      if (i < best.Count()) HonorBattleManager::UpdateEndRankInfo(best[i].name, best[i].score, camp, best[i].rank);
      else HonorBattleManager::UpdateEndRankInfo("", 0, camp, i + 1);
    }
  }
  // A fight may be decided before StopTime; without this call Process would keep the state at
  // Start until then.
  HonorBattleManager::ChangeToNext();
  HonorBattleManager::Winner = CampBattleManager::LastWinner = m.winnerCamp;  // both battles share field and board
  UI::GetPanel<Panel_HonorBattleRes>()->Init();
  UI::SetVisiblePanel<Panel_HonorBattleRes>(true);
}

// --- the reward

static void OnHonorRewards(const List<int>& ids, const List<int>& nums) {
  const ItemInfo all = GetItemInfo(ids, nums);
  // A full bag only brings up a message; the toasts follow in either case.
  if (!PLAYER::CheckPackageVolume(all.addCnt)) UI::FloatingMessage("PackFullBuy");
  for (int i = 0; i < all.ids.Count(); ++i)
    UI::RewardToast(GainText(all.ids[i], all.nums[i]), 200, i, {.soundpath = SOUND_PATH::GetReward, .start_delay = 1});
}

void HonorBattleReward(const PKS_ZC_CAMP_HONOR_BATTLE_REWARD& m) {
  enum { Given = 1, NotRanked = 65, TakenBefore = 66 };
  // Done before the result is looked at, so that a refusal or an unknown code ends the wait too.
  UI::ReleaseWait();
  if (m.result == TakenBefore) UI::FloatingMessage("HonorRewardAlready");
  if (m.result == NotRanked) UI::FloatingMessage("HonorRewardNorank");
  if (m.result != Given) return;
  UI::FloatingMessage("HonorRewardSuc");
  List<int> ids, nums;
  for (auto& reward : m.rewards) {
    ids.push_back(reward.id);
    nums.push_back(reward.num);
  }
  OnHonorRewards(ids, nums);
}

// --- the ranking

void HonorBattleRank(const PKS_ZC_CAMP_HONOR_BATTLE_RANK& m) {
  // Dropped before it touches anything: an overtaken answer would otherwise end the wait and mix
  // its rows into the list that SendRank has emptied.
  if (IsOvertaken()) return;
  auto line = [](const PKS_ZC_CAMP_HONOR_BATTLE_RANK::RankInfo& one) {
    HonorBattleManager::RankResInfo row;
    HonorBattleManager::UpdateRankResInfo(one.name, one.score, one.killCnt, one.killedCnt, one.rank, one.job,
                                          one.faceUrl, row);
    return row;
  };
  UI::ReleaseWait();
  // GetRestRank compares this with the rows held to see whether pages are left.
  HonorBattleManager::TotalRankCnt = m.rankCount;
  if (m.rankCount < 1) {
    UI::SetVisiblePanel<Panel_Ranks>(false);
    UI::FloatingMessage("HonorRankIsEmpty");
    return;
  }
  // Without myRank the own row stays as it was.
  if (m.myRank) HonorBattleManager::RankOwnInfo = line(*m.myRank);
  // Pages add up in one list. It is keyed by name, so a player who turns up on two pages still has
  // a single row.
  for (auto& one : m.rankList) HonorBattleManager::RankList.Set(one.name, line(one));
  HonorBattleManager::OnRecRank();
}

}  // namespace NET::GAME_RES
