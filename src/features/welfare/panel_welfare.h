#pragma once
#include "ui/panel.h"

class TabBar;

// The gifts of the first seven days, for signing in, for levels and for being online.
class Panel_Welfare final : public IPanel {
 public:
  enum Page { SevenDayPage = 1, SignPage, LevelPage, OnlinePage };
  int TargetPage = -1;  // for the next refresh
  void ShowOnline();    // of a screen that is shown, unless those gifts are over
  void SetTabEvent(int mode, bool enable);
  void CloseSoon() { Start(Farewell()); }  // once the player has read what was taken, unless there is more

  void OnAwake() override;
  void OnOpen() override;
  void AfterClose() override;
  void OnInvalidate() override;
  Callback<void()> PageNow() override;

 private:
  void InitTab();
  int ShowTabs(int kept = -1);  // those that are offered, and the kept one
  void ShowPage(int tab);
  void ShowMissedDays(std::string_view box, int label, int days);
  void OnGet1Click();
  void OnGet2Click();
  Routine Farewell();
  bool HasMore() const;
  void ReissueCallback(bool isYes);
  void ReSignCallback(bool isYes);

  Ref<TabBar> m_tabs;
};
