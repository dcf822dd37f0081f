/*
 * Fills two panels about the war's rewards. The preview reads three tiers from the configuration
 * each time it opens, under headings that OnAwake sets once. The other panel shows what a claim
 * has brought: it gets its lists through Init once it is visible, and its titles follow from how
 * far the family came and whether the player leads it.
 */
#include "features/family_war/war_rewards.h"

#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/family/dungeon/stage_rewards.h"
#include "features/family/family_manager.h"
#include "features/family/reward_lists.h"
#include "features/family_war/family_battle_manager.h"
#include "ui/elements.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_FamilyBattleRewardPreview)
COMPONENT(Panel_FamilyBattleRewardReceive)

void Panel_FamilyBattleRewardPreview::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Mask", &Panel_FamilyBattleRewardPreview::OnButtonClose},
          {"Close", &Panel_FamilyBattleRewardPreview::OnButtonClose}});
  const auto labels = UI::GetUIElement<Label>(object);
  labels["Title"]->SetText(TEXT::LABEL("FamilyBattleDescTitle"));
  for (int i = 1; i <= 7; ++i)
    labels["SubTitle" + ToText(i)]->SetText(TEXT::LABEL("FamilyBattleDescSubTitle" + ToText(i)));
  // Sections 4 to 7 have one fixed text. The keys for 1 to 3 carry a row number as well and are
  // used in OnOpen.
  for (int i = 4; i <= 7; ++i) labels["Text" + ToText(i)]->SetText(TEXT::MESSAGE("FamilyBattleReward" + ToText(i)));
}

void Panel_FamilyBattleRewardPreview::OnOpen() {
  for (const std::string tier : {"1", "2", "3"}) {
    const auto rewards = ParseRewardRanges(DataListManager::inst.GetData("FamilyConfig", 1).Get("Reward" + tier));
    FillList<ListItem_FamilyReward>(Child("List" + tier + "/Grid"), std::ssize(rewards), [&](auto& row, int i) {
      // The key is the tier followed by the row, counted from 0: the first row of tier 2 reads
      // FamilyBattleReward20.
      row.Init(rewards[i], TEXT::MESSAGE("FamilyBattleReward" + tier + ToText(i)));
    });
  }
}

void Panel_FamilyBattleRewardReceive::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"GetReward", &Panel_FamilyBattleRewardReceive::OnButtonClose}});
  const auto labels = UI::GetUIElement<Label>(object);
  labels["TitleName"]->SetText(TEXT::LABEL("GetRewardTitle"));
  labels["Close"]->SetText(TEXT::LABEL("Got"));
}

void Panel_FamilyBattleRewardReceive::Init(const std::vector<UI::Reward>& forTheFamily,
                                           const std::vector<UI::Reward>& forLeading) {
  using War = FamilyBattleManager;
  const bool isChampion = FamilyManager::CurInfo && FamilyManager::CurInfo->Name == War::winnerFamily;
  // The champion is tested first, being normally among the finalists too: 1 is the champion, 2
  // another finalist, 3 the rest. A player without family information gets 3.
  const int standing = isChampion ? 1 : War::IsMemberOfCompetition() ? 2 : 3;
  const auto show = [&](const char* section, int title, const std::vector<UI::Reward>& rewards) {
    const auto part = Child(section);
    part->Find("Label_Name")->Get<Label>()->SetText(TEXT::LABEL("GetRewardTitle" + ToText(title)));
    part->Find("Label_Text")->Get<Label>()->SetText(rewards.empty() ? TEXT::LABEL("NotGot") : "");
    FillRewards(part->Find("Rewards"), rewards, {.shimmer = true});
  };
  show("Sprite_Item1", standing, forTheFamily);
  // Titles 4 to 6 belong to this section. An officer of a losing finalist gets 2 + 3 = 5; those
  // who are no officers get 6, the same as officers at standing 3.
  show("Sprite_Item2", War::IsOfficer() ? standing + 3 : 6, forLeading);
}
