/*
 * Shows experience, gold and a sorted list of rewards in a panel that drops in from above. Init
 * fills it and can be called again with new totals, as it sets every part anew.
 */
#include "features/dungeons/panel_pve_reward.h"

#include <algorithm>

#include "base/format.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "scene/sound.h"
#include "ui/rewards.h"
#include "ui/ui.h"

COMPONENT(Panel_PVEReward)

void Panel_PVEReward::OnAwake() { UI::AddPanel(this); }
void Panel_PVEReward::OnOpen() {
  SOUND::PlaySound("Sound/system/sys_equipreinforce_jinjie");
  object->SetLocalPosition({0, 520, 0});
  Tween::Position(object, 0.2f, {});
}

// The best ones first; pets after all items.
static bool Before(const Shared<PLAYER::RewardInfo>& a, const Shared<PLAYER::RewardInfo>& b) {
  // Tuples compare from left to right and false sorts before true, so items lead. Quality is
  // negated to put high values first: 4 becomes -4 and comes before -2. The ID settles ties.
  auto place = [](const PLAYER::RewardInfo& reward) {
    const bool item = reward.Type == PLAYER::RewardInfo::RewardType::ITEM;
    return std::tuple(!item, -reward.DataInfo.GetInt("Quality"), reward.DataInfo.ID());
  };
  return place(*a) < place(*b);
}

void Panel_PVEReward::Init(const List<Shared<PLAYER::RewardInfo>>& rewards, int exp, int gold) {
  Child<Label>("Label_Exp")->SetText(Format(TEXT::LABEL("GotExp"), exp));
  Child<Label>("Gold/Label_Gold")->SetText(gold == 0 ? "" : Format(TEXT::LABEL("GotGold"), gold));
  // Gold disappears altogether at 0, while the experience line stays.
  Child("Gold")->SetActive(gold != 0);
  // The caller's list is const, so a copy is sorted.
  auto sorted = rewards;
  std::ranges::stable_sort(sorted, Before);
  auto cells = UI::RewardsOf(sorted);
  for (auto& cell : cells) cell.count = std::max(cell.count, 1);  // pets may come without a number
  FillRewards(Child("ScrollView"), cells);
}
