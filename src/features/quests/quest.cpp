/*
 * Turns a server record into a Quest and keeps it current, joining the message's numbers with the
 * row of the table "Quest" under the same id. Rewards come from that row first and are replaced
 * when the message carries daily ones. Refresh and Commit only send requests and leave the object
 * as it is.
 */
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "features/dungeons/dungeon_rewards.h"
#include "features/quests/quest_manager.h"
#include "net/messages/quests.h"
#include "net/requests/quests.h"

Quest::Quest(const PKS_ZC_QUEST& msg) : ID(msg.quest_id), data(DataListManager::inst.GetData("Quest", msg.quest_id)) {
  Transformer_Type = data.GetString("transformer");
  InitReward();
  Update(msg);
}

// Every quest has the part about daily ones; it only counts if it names a reward.
static bool IsDaily(const PKS_ZC_QUEST& msg) {
  return msg.Daily && (msg.Daily->RewardType1 || msg.Daily->RewardType2 || msg.Daily->RewardType3);
}
void Quest::Update(const PKS_ZC_QUEST& msg) {
  CurCount = msg.complete_count;
  IsComplete = msg.is_complete;
  // Ordinary quests keep the rewards and stars they have.
  if (!IsDaily(msg)) return;
  InitReward(*msg.Daily);
  StarCount = msg.Daily->Stars;
}

static Shared<PLAYER::RewardInfo> Reward(int id, int count) {
  // Builds the text that ParseReward reads: id 5 and count 20 give "5:1:20:20:10000".
  const std::string number = ToText(count);
  return PLAYER::ParseReward(ToText(id) + ":1:" + number + ":" + number + ":10000");
}
void Quest::InitReward() {
  for (auto& text : Split(data.Get("Reward"), "|", EmptyParts::Drop))
    if (auto reward = PLAYER::ParseReward(text)) RewardList.push_back(reward);
}
void Quest::InitReward(const PKS_ZC_QUEST_DAILY& daily) {
  RewardList = QuestManager::GetRewardList({daily.RewardType1, daily.RewardType2, daily.RewardType3},
                                           {daily.RewardValue1, daily.RewardValue2, daily.RewardValue3});
}
List<Shared<PLAYER::RewardInfo>> QuestManager::GetRewardList(const List<int>& ids, const List<int>& nums) {
  List<Shared<PLAYER::RewardInfo>> rewards;
  // Pairs run to the end of the shorter list; null rewards are left out.
  for (int i = 0; i < std::min(ids.Count(), nums.Count()); ++i)
    if (auto reward = Reward(ids[i], nums[i])) rewards.push_back(reward);
  return rewards;
}

// "kind:target|kind:target": before the work is done, and after it.
bool Quest::NeedTransmit() {
  // With "2:30|3:45" an open quest takes {2, 30} and a complete one {3, 45}. Empty parts are
  // dropped before counting, so a quest without a first place needs "0:0" there. On false,
  // TransStatus keeps its old content.
  const auto places = Split(data.Get("Transmit"), "|", EmptyParts::Drop);
  const std::size_t now = IsComplete ? 1 : 0;
  if (now >= places.size()) return false;
  const auto place = SplitInts(places[now], ":");
  if (place.size() < 2 || place[0] == TRANS_NONE) return false;
  TransStatus[now] = {place[0], place[1]};
  return true;
}

void Quest::Refresh() const { NET::GAME_REQ::Request_QuestDailyRefreshStar(ID); }
void Quest::Commit() const { NET::GAME_REQ::QuestComplete(ID); }

static int Price(std::string_view column) {
  Row prices = ConstConfig();
  // −1 tells a missing config row from a price of 0.
  return prices ? prices.GetInt(column) : -1;
}
int Quest::CampRefreshCost() { return Price("DailyQuestRefreshCost"); }
int Quest::CampRefreshFreeTime() { return Price("CampDailyQuestRefreshFreq"); }
