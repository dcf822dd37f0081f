#pragma once
#include "ui/panel.h"

class PageList;

// Every card at its last stage, eight to a page; and the way to the tavern.
class Panel_HandBook final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;

 private:
  void UpdatePage(int first, int count);
  static void OnClickCard(Ptr<Object> cell);
  void OnClickHunter();
  void OnHunterInitFinish();

  Ref<PageList> m_pages;
};
