/*
 * Shows the leaderboard of one camp at a time. Choosing a tab makes the board ask for that camp's
 * players, and Refresh draws them from the manager's shared list, which closing the panel empties.
 */
#include "features/camps/panel_rank_list.h"

#include "base/number.h"
#include "engine/core/describe.h"
#include "features/camps/camp_manager.h"
#include "features/camps/rank_grids.h"
#include "ui/tab_bar.h"
#include "ui/ui.h"

COMPONENT(Panel_RankList)

void Panel_RankList::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_RankList::OnButtonClose}});
  Child<TabBar>("TabGroup")->chosen = Bind(this, &Panel_RankList::OnTab);
}
void Panel_RankList::OnOpen() { Child<TabBar>("TabGroup")->Choose(0); }
void Panel_RankList::OnClose() { CampManager::celebrityList.clear(); }
// Tabs count from 0 but the board is selected by camp id, so tab 0 asks for "1".
void Panel_RankList::OnTab(int index) { Child<ListItem_CampRankItem>("Board")->Select("", ToText(index + 1)); }
void Panel_RankList::Refresh() { Child<ListItem_CampRankItem>("Board")->Refresh(); }
