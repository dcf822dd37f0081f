/*
 * Shows one ranking at a time, chosen by the tabs on the left. A tapped tab calls SetSelect, which
 * hides the other grids and has the chosen one ask for its list; Refresh is then passed on to that
 * grid. SetMode narrows the tabs and grids to those whose name belongs to the mode.
 */
#include "features/ranks/panel_ranks.h"

#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "features/ranks/list_item_rank_item.h"
#include "features/ranks/rank_tabs.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_Ranks)

bool UI::IsPulledPastEnd(const ScrollView& list) { return list.Overshoot().y < 0; }

void Panel_Ranks::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_Ranks::OnButtonClose}});
  auto& tops = RankManager::Inst().RankDic();
  FillList<ListItem_RankTop>(Child("Tabs"), tops.Count(), [&](auto& tab, int i) {
    tab.Init(tops.EntryAt(i).value, Bind(this, &Panel_Ranks::SetSelect));
  });
  for (auto& grid : object->AllBelow<ListItem_RankItem>(true))
    grid->object->Find("List")->Get<ScrollView>()->dragFinished += Bind(this, &Panel_Ranks::OnDragFinish);
}

void Panel_Ranks::SetMode(Mode mode) {
  mMode = mode;
  // Indexed by the value of Mode, so both orders have to agree: Honor is 1 and picks
  // "HonorBattle".
  constexpr std::string_view keys[] = {"Family", "HonorBattle", "FamilyDungeon", "Week", ""};
  const std::string_view key = keys[static_cast<int>(mode)];
  // The callback belongs to the grid of the former ranking, and a grid without pages wouldn't
  // replace it.
  OnDragFinishEvent = nullptr;
  for (auto& tab : object->AllBelow<ListItem_RankTop>(true)) tab->object->SetActive(tab->Info.Name == key);
  for (auto& grid : object->AllBelow<ListItem_RankItem>(true)) grid->object->SetActive(grid->object->name == key);
}

void Panel_Ranks::SetSelect(const std::string& topName, const std::string& childName, const std::string& gridName) {
  for (auto& tab : object->AllBelow<ListItem_RankTop>(true)) {
    if (tab->Info.Name == topName) tab->Select(childName);
    else tab->Deselect();
  }
  for (auto& grid : object->AllBelow<ListItem_RankItem>(true)) {
    const bool chosen = grid->object->name == gridName;
    grid->object->SetActive(chosen);
    if (!chosen) {
      grid->Deselect();
      continue;
    }
    // Set before Select, so that Refresh reaches this grid as soon as its list comes.
    mCurGrid = grid;
    grid->Select(topName, childName);
  }
}

void Panel_Ranks::Refresh() {
  if (mCurGrid) mCurGrid->Refresh();
}

void Panel_Ranks::OnDragFinish() {
  if (mCurGrid && UI::IsPulledPastEnd(*mCurGrid->list)) OnDragFinishEvent();
}
