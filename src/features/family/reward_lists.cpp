/*
 * Turns ids, table cells and message lists of rewards into what the screens show: lists of UI
 * rewards, or a name to print.
 */
#include "features/family/reward_lists.h"

#include "base/number.h"
#include "base/text.h"
#include "config/color.h"
#include "features/dungeons/dungeon_rewards.h"
#include "net/messages/records.h"
#include "player/coin.h"
#include "player/reward_info.h"

std::vector<UI::Reward> ParseRewardRanges(std::string_view cell) {
  List<Shared<PLAYER::RewardInfo>> rewards;
  // Empty parts are dropped, so a trailing "|" or an empty cell adds no reward.
  for (auto& entry : Split(cell, "|", EmptyParts::Drop)) rewards.push_back(PLAYER::ParseReward(entry));
  return UI::RewardsOf(rewards);
}

std::vector<UI::Reward> AsRewards(const List<PKS_ZC_REWARD_ITEM>& items) {
  std::vector<UI::Reward> rewards;
  for (auto& item : items) rewards.push_back({item.RewardId, item.Number});
  return rewards;
}

std::string NameOfReward(int id, bool coloured) {
  // An id that is no item is taken for a coin, and `coloured` has no effect on it.
  if (!PLAYER::IsItem(id)) return Coin::QueryCoinNameCN(id);
  const auto thing = PLAYER::ParseReward(ToText(id), 1);
  if (!thing) return "";
  const Row& row = thing->DataInfo;
  const std::string name = row.GetString(thing->Type == PLAYER::RewardInfo::RewardType::PET ? "PetName" : "ItemName");
  // The "[-]" ends the quality's colour, which would otherwise run on into the text that follows.
  return coloured ? std::string(COLOR_CARD::NQualityColor(row.GetInt("Quality"))) + name + "[-]" : name;
}
