/*
 * Collects what the present run has earned, separately for the dungeon of experience and for the
 * family party. Both lists grow through AddReward, which keeps one entry per id, and both are
 * emptied when a world begins, so nothing carries over from one run to the next.
 */
#include "features/dungeons/run_rewards.h"

#include "app/daily_resets.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/rows.h"
#include "config/text.h"
#include "features/dungeons/dungeon_rewards.h"
#include "features/dungeons/victory.h"
#include "features/family/family_party_rewards.h"
#include "player/currencies.h"
#include "ui/notices.h"

namespace PLAYER {

List<Shared<RewardInfo>> PVERewards, FamilyPartyRewards;
int PVEExp = 0, PVEGolds = 0, FamilyPartyExp = 0;
bool InPVEDungeon = false;

void AddReward(List<Shared<RewardInfo>>& rewards, int id, int num) {
  // Counts are kept as text, so they are converted, added and written back: "3" plus 2 becomes
  // "5".
  for (auto& reward : rewards)
    if (ToInt(reward->ID) == id) return void(reward->Num = ToText(ToInt(reward->Num) + num));
  // Builds an entry in the form ParseReward reads: id 1001 and count 5 give "1001:1:5:5:10000". An
  // id it can't resolve is dropped.
  auto reward = ParseReward(Format("{0}:1:{1}:{1}:10000", id, num));
  if (!reward) return;
  reward->Num = ToText(num);  // of pets too
  rewards.push_back(reward);
}

// --- the dungeon of experience

void ResetPVEReward() {
  PVEGolds = PVEExp = 0;
  PVERewards.clear();
  InPVEDungeon = false;
}
void AddPVEReward(int id, int num) { AddReward(PVERewards, id, num); }
void ResetPVESeconds() {
  DungeonStartTime = RefreshTimer::GetSyncTime();
  // The currencies may not be there yet; the start time and the remaining seconds are renewed all
  // the same.
  if (auto held = Currrencise()) held->Set(CurrenciesType::PveExpTime, 0);
  PVERestSeconds = ConstConfig().GetInt("PveExpTime");
}

// --- the party of the family

void ResetFamilyPartyReward() {
  FamilyPartyExp = 0;
  FamilyPartyRewards.clear();
}
void AddFamilyPartyReward(int id, int num) {
  // Added before the item's row is looked up, so an id without a row merely goes without a
  // message.
  AddReward(FamilyPartyRewards, id, num);
  Row card = ItemRow(id);
  if (!card) return;
  std::string name = COLOR_CARD::NQualityColor(card.GetInt("Quality")) + card.GetString("ItemName") + COLOR::NEnd;
  UI::FloatingBox(Format(TEXT::MESSAGE("CardGot"), name, num));
}

}  // namespace PLAYER

void WorldBegins::Rewards() {
  PLAYER::ResetPVEReward();
  PLAYER::ResetFamilyPartyReward();
}
void DailyReset::PVESeconds() { PLAYER::ResetPVESeconds(); }
