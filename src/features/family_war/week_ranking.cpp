/*
 * Shows one camp's families by this week's contributions. Choosing a tab sends a request and
 * blocks the screen with a wait. Refresh lifts that wait, then fills the rows from the lists that
 * FamilyBattleManager holds.
 */
#include "features/family_war/week_ranking.h"

#include <algorithm>

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "features/camps/camp_id.h"
#include "features/camps/camp_manager.h"
#include "features/family/family_ranking.h"
#include "features/family_war/family_battle_manager.h"
#include "ui/list.h"
#include "ui/wait.h"

COMPONENT(ListItem_FamilyWeekRankItem)

static constexpr int WeekOfCamp = 2;  // + the camp: the type of its ranking

void ListItem_FamilyWeekRankItem::Select(const std::string& parent, const std::string& child) {
  // Other tabs are ignored before the wait begins, as no request would follow to end it.
  if (child != "WeekFreedom" && child != "WeekRoyal") return;
  ListItem_RankItem::Select(parent, child);
  UI::Wait();
  FamilyBattleManager::SendWeekRank(WeekOfCamp + (child == "WeekFreedom" ? CampId::Freedom : CampId::Royal));
}

void ListItem_FamilyWeekRankItem::Refresh() {
  using War = FamilyBattleManager;
  const auto texts = [](const FamilyInfo& family) -> FamilyRankTexts {
    return {Format(TEXT::LABEL("FamilyTop"), family.TopOne->Name), "Lv." + ToText(family.Level),
            Format(TEXT::LABEL("WeekCollection"), family.WeekContribute)};
  };
  UI::ReleaseWait();
  // The player's own family appears only on the board of the player's camp, and only with an ID
  // above 0.
  bottom->SetActive(War::RankType == WeekOfCamp + static_cast<int>(PLAYER::campType) && War::RankOwnInfo->ID > 0);
  if (bottom->Active()) ShowFamilyRank(*bottom, *War::RankOwnInfo, texts(*War::RankOwnInfo));

  auto& families = War::RankList;
  std::ranges::stable_sort(families, std::greater(), [](auto& family) { return family->WeekContribute; });
  FillList<ListItem_FamilyRankRes>(grid, families.Count(), [&](auto& row, int i) {
    // Places follow the sorted order, so equals still get different ranks: two families with 500
    // become 1 and 2.
    families[i]->Rank = i + 1;
    row.Init(families[i], texts(*families[i]));
  });
  list->Reset();
}
