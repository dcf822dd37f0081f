#pragma once
#include <vector>

#include "base/callback.h"
#include "engine/core/component.h"

namespace engine {
class Toggle;
}

// A row of tabs: the toggles below its object, of which one is on.
//   m_tabs = Child<TabBar>("tabs");
//   m_tabs->chosen = Bind(this, &Panel_Bag::OnTab);   // void OnTab(int index)
//   m_tabs->Choose(0);
class TabBar final : public Component {
 public:
  Callback<void(int index)> chosen;  // by tap or by code, also when the chosen one is chosen again by code
  Ref<Object> pages;                 // when set: its child of that number is shown, the others are hidden

  int Index() const { return m_index; }  // -1 before the first choice
  void Choose(int index);
  Callback<void()> ChooseAgain();           // returns a callback that chooses the present tab again: for PageNow
  void ShowTab(int index, bool isVisible);  // a hidden one leaves no gap

 protected:
  void Created() override;

 private:
  void OnChange();
  std::vector<Ref<Toggle>> m_tabs;
  int m_index = -1;
};
