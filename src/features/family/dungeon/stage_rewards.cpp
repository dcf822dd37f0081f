/*
 * Shows what a stage can give and what it has just given. The preview fetches its rewards from
 * FamilyDungeonManager by kind and makes a captioned row for each; the receiving screen is handed
 * three ready lists. Both number their parts from 1 in a fixed order, and these numbers pick the
 * child objects to fill.
 */
#include "features/family/dungeon/stage_rewards.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/family/dungeon/family_dungeon_manager.h"
#include "features/family/reward_lists.h"
#include "ui/elements.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_FamilyDungeonRewardPreview)
COMPONENT(Panel_FamilyDungeonRewardReceive)
COMPONENT(ListItem_FamilyReward)

void Panel_FamilyDungeonRewardPreview::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Mask", &Panel_FamilyDungeonRewardPreview::OnButtonClose},
          {"Close", &Panel_FamilyDungeonRewardPreview::OnButtonClose}});
  UI::GetUIElement<Label>(object)["Title"]->SetText(TEXT::LABEL(7046));
  Child<Label>("Label_Text4")->SetText(TEXT::MESSAGE("FamilyDungeonReward4"));
}

void Panel_FamilyDungeonRewardPreview::Init(int stage) {
  using enum FamilyDungeonManager::RewardKind;
  int list = 0;
  // The order is tied to the layout: FirPass fills List1, TopTen List2 and NormalPass List3.
  // Captions go by list and row, so the first row of List2 uses "FamilyDungeonReward20".
  for (auto kind : {FirPass, TopTen, NormalPass}) {
    const std::string number = ToText(++list);
    const auto rewards = FamilyDungeonManager::RewardsOf(stage, kind);
    FillList<ListItem_FamilyReward>(Child("List" + number + "/Grid"), std::ssize(rewards), [&](auto& row, int i) {
      row.Init(rewards[i], TEXT::MESSAGE("FamilyDungeonReward" + number + ToText(i)));
    });
  }
}

void ListItem_FamilyReward::Init(const UI::Reward& reward, const std::string& caption) {
  FillRewards(Child("Rewards"), {reward});
  Child<Label>("Label_Text")->SetText(caption + NameOfReward(reward.id, true));
}

void Panel_FamilyDungeonRewardReceive::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_FamilyDungeonRewardReceive::OnButtonClose}});
}

void Panel_FamilyDungeonRewardReceive::Init(const Rewards& firstKill, const Rewards& forDamage,
                                            const Rewards& forPassing, int rank) {
  Child<Label>("Sprite_Item2/Label_Name")->SetText(Format(TEXT::LABEL("FamilyDungeonDamageReward"), rank));
  int section = 0;
  // The order must match the sections; the damage rewards belong in Sprite_Item2, whose title has
  // the rank. A section with no rewards stays visible and turns on its Label_Text.
  for (const Rewards* rewards : {&firstKill, &forDamage, &forPassing}) {
    const auto part = Child("Sprite_Item" + ToText(++section));
    part->Find("Label_Text")->SetActive(rewards->empty());
    FillRewards(part->Find("Rewards"), *rewards, {.shimmer = true});
  }
}
