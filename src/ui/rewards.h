#pragma once
#include <string_view>
#include <vector>

#include "base/list.h"
#include "ui/list.h"

class ListItem_ItemNew;
namespace PLAYER {
struct RewardInfo;
}

namespace UI {

struct Reward {
  int id = 0;     // of a currency, an item, a pet or a mount
  int count = 0;  // 0 shows no number
};
// "3:500|30001:2|4JOB01:1", as tables write them; "JOB" becomes the player's job.
std::vector<Reward> ParseRewards(std::string_view cell);
std::vector<Reward> RewardsOf(const base::List<base::Shared<PLAYER::RewardInfo>>& rewards, int first = 0);

struct RewardOptions {
  bool counts = true;
  bool tooltips = true;  // false: taps go to what lies below, such as the row
  bool centred = false;  // in a RewardList, while all of them fit
  bool shimmer = false;  // around precious things
};

// Fills one cell. False, with the cell unchanged, when no table knows the id.
bool ShowReward(ListItem_ItemNew& cell, const Reward& reward, const RewardOptions& options = {});

}  // namespace UI

// Item cells on the shared parts Rewards and RewardList, or on any list or grid. Unknown ids are left out.
//   FillRewards(Child("Rewards"), UI::ParseRewards(row.Get("Reward")));
void FillRewards(UI::RowGroup group, const std::vector<UI::Reward>& rewards, const UI::RewardOptions& options = {});
