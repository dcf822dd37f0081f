#include "features/arena/panel_arena_rules.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/arena/arena.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(ListItem_ArenaRewardGroup)
COMPONENT(Panel_ArenaRules)

void ListItem_ArenaRewardGroup::Init(const Arena::RewardBand& band, bool isOwn) {
  Child("chosen")->SetActive(isOwn);
  Child<Label>("Label_Band")
      ->SetText(Format(TEXT::LABEL(band.first == band.last ? "ArenaRewardRank" : "ArenaRewardRankRange"), band.first,
                       band.last));
  std::size_t next = 0;
  for (Object* cell : Child("Rewards")->Children()) {
    cell->SetActive(next < band.rewards.size());
    if (next == band.rewards.size()) continue;
    const auto& [icon, count] = band.rewards[next++];
    cell->Find("RewardIco")->Get<Sprite>()->SetSpriteName("reward_" + icon);
    cell->Find("RewardCnt")->Get<Label>()->SetText(" x " + ToText(count));
  }
}

void Panel_ArenaRules::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_ArenaRules::OnButtonClose}, {"RuleMask", &Panel_ArenaRules::OnButtonClose}});
}

void Panel_ArenaRules::OnOpen() {
  const auto bands = Arena::BandsAround(PLAYER::rank);
  Child<Label>("Label_RankValue")->SetText(Arena::RankText(PLAYER::rank));
  Child<Label>("Label_RankMaxValue")->SetText(ToText(Arena::highestRank));
  FillList<ListItem_ArenaRewardGroup>(Child("RewardToday/Grid"), static_cast<int>(bands.listed.size()),
                                      [&](auto& row, int i) {
                                        const auto& band = bands.listed[static_cast<std::size_t>(i)];
                                        row.Init(band, bands.own && bands.own->id == band.id);
                                      });
}
