#pragma once
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/panel.h"

class ListItem_QuestNew;
class TabBar;
namespace engine {
class Grid;
class Label;
class ScrollView;
}  // namespace engine

// The journal: the player's quests with their stories, and behind the second tab the daily ones of the camp.
class Panel_QuestDetail final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnInvalidate() override;

  enum Page { Quests, CampQuests };
  void SetTabIndex(int index) { tabIndex = index; }  // the Page that it opens with the next time
  static void ShowQueslPanel();                      // with that of the camp
  void UpdateTab2();                                 // the camp's quests have changed
  void SetTabEvent(int tab, bool enable);            // the red dot of tab 1 or 2

  static GuideCallBackWrapper GuideDoneList;

 private:
  void OnTabChange(int page);
  void InitTab1();
  void InitTab2();
  void Select(Ref<ListItem_QuestNew> row);
  void OnPeopleClick();
  void OnQuestClick();

  UI::Elements<Label> mLabels;
  Ref<TabBar> m_tabs;
  Ref<Grid> grid1, grid2;
  Ref<Object> page1, m_campQuestsPage, empty, rewardGrid, detail;
  Ref<ListItem_QuestNew> curItem;
  int tabIndex = 0;
};
