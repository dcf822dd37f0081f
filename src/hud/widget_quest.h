#pragma once
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/view.h"

class Quest;
namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}  // namespace engine

// One quest of the list, or a tip about the next feature that opens.
class Widget_QuestItem final : public View {
 public:
  void OnInit(Shared<Quest> quest);
  void OnInit(const std::string& tips, const std::string& icon);
  void DetroyClose();   // slides away first
  Shared<Quest> quest;  // null for a tip
  std::string m_icon;

 protected:
  void Created() override;

 private:
  void OnQuestClick();
  void OpenTip();
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
};

// The quests that the player follows; its second tab shows the team in their place.
class Widget_Quest final : public View {
 public:
  void OnInit();
  void OnInvalidate();
  void EnableTeam(bool hideQuest);
  void DisableTeam();
  void Show();  // in the place that it shares with the team
  void SetRed(bool enable);
  void MakeWay(bool isAway);  // hides the list, whatever else happens to it meanwhile
  void DestroyGuide();        // ends the tip
  std::string GuideIcon() const;
  static GuideCallBackWrapper GuideDoneList, GuideBackList;

 private:
  Ptr<Widget_QuestItem> RowFor(const Quest& quest, int place);
  void ClearFrom(int place);
  void InitItems();
  void ShowTip(int quests);
  void ArrangeFor(int quests);
  void OnQuestClick(Ptr<Object> row);
  void OnTweenCloseBtnClick();
  void ShowQuestClick();
  void ShowTeamClick();
  void MakeRoomForTeam();
  void Hide();
  void ShowBtnGroup(bool shown);
  void Slide(Ptr<Object> group, bool shown);
  void TakeTouches(bool take);
  void ShowArrow();

  Ref<Object> questGroup, btnGroup, openQuestBtn, openTeamBtn, tweenBtn, arrow, list, m_tip;
  std::string m_tipText;
  Ref<Grid> grid;
  Ref<ScrollView> scrollView;
  Ref<Object> curBtn;  // the tab that is chosen
};
