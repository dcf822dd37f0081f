/*
 * Shows the rules of the arena, the player's present and best rank, and the daily rewards by band
 * of ranks. Fixed captions are set once in OnAwake, while ranks and bands are read anew in OnOpen
 * because they change between visits. Each band becomes a row, which fills reward cells that
 * already exist in its layout.
 */
#include "features/arena/panel_arena_rules.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/arena/arena.h"
#include "ui/captions.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(ListItem_ArenaReward)
COMPONENT(ListItem_ArenaRewardGroup)
COMPONENT(Panel_ArenaRules)

void ListItem_ArenaReward::Init(const std::string& ico, int cnt) {
  Child<Sprite>("RewardIco")->SetSpriteName("reward_" + ico);
  Child<Label>("RewardCnt")->SetText(" x " + ToText(cnt));
}

void ListItem_ArenaRewardGroup::Init(const Arena::RewardBand& band, bool isOwn) {
  Child("chosen")->SetActive(isOwn);
  // A band of a single rank has its own caption: 1 to 1 uses "ArenaRewardRank", 4 to 10 the one
  // for a range. Both numbers are passed either way.
  Child<Label>("Label_Band")
      ->SetText(Format(TEXT::LABEL(band.first == band.last ? "ArenaRewardRank" : "ArenaRewardRankRange"), band.first,
                       band.last));
  std::size_t next = 0;
  for (Object* cell : Child("Rewards")->Children()) {
    // Cells without a reward are hidden: with two rewards and four cells, next stops at 2 and the
    // last two go dark. Rewards beyond the number of cells are not shown.
    cell->SetActive(next < band.rewards.size());
    if (next == band.rewards.size()) continue;
    const auto& [icon, count] = band.rewards[next++];
    cell->Get<ListItem_ArenaReward>()->Init(icon, count);
  }
}

void Panel_ArenaRules::OnAwake() {
  UI::AddPanel(this);
  UI::SetCaptions(object, {{"RuleTitle", "JJCRuleTitle"},
                           {"ArenaFightRule", "ArenaFightRule"},
                           {"FightRuleDetail", "ArenaRuleDetail"},
                           {"RewardMaxRule", "ArenaRewardMaxRule"},
                           {"RewardMaxRuleDetail", "ArenaRewardMaxRuleDetail"},
                           {"RewardDayRule", "ArenaRewardDayRule"},
                           {"RewardDayRuleDetail", "ArenaRewardDayRuleDetail"},
                           {"RankMax", "ArenaHighestRank"}});
  Clicks({{"Close", &Panel_ArenaRules::OnRuleBackBtnClick}, {"RuleMask", &Panel_ArenaRules::OnRuleBackBtnClick}});
}

void Panel_ArenaRules::OnOpen() {
  const auto bands = Arena::BandsAround(PLAYER::rank);
  Child<Label>("Label_RankValue")->SetText(Arena::RankText(PLAYER::rank));
  const int best = Arena::highestRank;
  // A best rank of 1 to 3 is shown as a medal and the number is left empty; for 4 the medal is
  // disabled and the number appears.
  const bool hasMedal = best >= 1 && best <= 3;
  Child<Label>("Label_RankMaxValue")->SetText(hasMedal ? "" : ToText(best));
  auto medal = Child<Sprite>("Sprite_RankMaxValue");
  medal->SetEnabled(hasMedal);
  if (hasMedal) medal->SetSpriteName("jjc_img_no" + ToText(best));
  FillList<ListItem_ArenaRewardGroup>(Child("RewardToday/Grid"), static_cast<int>(bands.listed.size()),
                                      [&](auto& row, int i) {
                                        const auto& band = bands.listed[static_cast<std::size_t>(i)];
                                        // Bands are matched by id. The player may have no band of
                                        // their own, and then no row is marked.
                                        row.Init(band, bands.own && bands.own->id == band.id);
                                      });
}
