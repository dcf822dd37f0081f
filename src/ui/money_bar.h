#pragma once
#include <utility>

#include "ui/panel_resources.h"
#include "ui/ui.h"

// For a window that may open over another one: shows Panel_Resources with it, and leaves it to the window below if that
// had it first. Hide without a Show does nothing; screens are closed once when they are made.
class MoneyBar {
 public:
  void Show() {
    m_isOwn = m_isOwn || !UI::IsPanelVisible<Panel_Resources>();
    UI::SetVisiblePanel<Panel_Resources>(true);
  }
  void Hide() {
    if (std::exchange(m_isOwn, false)) UI::HidePanel<Panel_Resources>();
  }

 private:
  bool m_isOwn = false;
};
