#pragma once
#include "base/list.h"
#include "base/ordered_map.h"
#include "features/welfare/calendar_activity.h"
#include "ui/panel.h"

// The calendar: all that comes again and again, in tabs, with the way into each.
class Panel_ActivityEntry final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  Callback<void()> PageNow() override;
  void OnInvalidate() override;

 private:
  void Init();
  void AddToTabDic(const Row& activity) { tabDic[activity.GetInt("Tab")].push_back(activity); }
  void AddToHolidayDic(const Row& activity) { holidayDic[activity.GetInt("HolidayID")].push_back(activity); }
  void SwitchTab(int tabIdx);
  void BuildHolidays();

  OrderedMap<int, List<Row>> tabDic, holidayDic;  // rows of "Activity", by their "Tab" and "HolidayID"
  int m_tab = 0;
};

class ListItem_ActivityTab final : public View {
 public:
  void Init(int tab, bool isChosen, Callback<void()> click);

 protected:
  void Clicked() override { m_click(); }

 private:
  Callback<void()> m_click;
};

class ListItem_ActivityEntry final : public View {
 public:
  void Init(const Row& activity);
  void OnInvalidate();
  void OnJoinClick();

 protected:
  void Created() override;
  void Clicked() override;  // shows it in full

 private:
  CalendarActivity myData;
};

// Stands over the activities of one holiday.
class ListItem_ActivityHoliday final : public View {
 public:
  float Init(const Row& holiday);  // its height, which grows with the text
};

// One activity in full.
class Panel_ActivityDetail final : public IPanel {
 public:
  void Init(Ptr<ListItem_ActivityEntry> row, const CalendarActivity& activity);  // the caller shows the screen
  void OnAwake() override;
  void OnInvalidate() override;

 private:
  void OnClickJoin();
  void OnClickInfo();

  Ref<ListItem_ActivityEntry> item;
  CalendarActivity myData;
};
