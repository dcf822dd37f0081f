/*
 * Links a row of toggles to a set of pages. A tap comes in through OnChange, code calls Choose
 * itself, and chosen is told last, when m_index, toggles and pages already agree.
 */
#include "ui/tab_bar.h"

#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"

COMPONENT(TabBar, pages)

void TabBar::Created() {
  for (auto& toggle : object->AllBelow<Toggle>(true)) {
    toggle->change += Bind(this, &TabBar::OnChange);
    m_tabs.push_back(toggle);
  }
}
// Passes on the current toggle only when it is on and not yet chosen, so a second tap on the same
// tab reports nothing.
void TabBar::OnChange() {
  for (int i = 0; i < static_cast<int>(m_tabs.size()); ++i)
    if (m_tabs[i] == Toggle::current && m_tabs[i]->Value() && i != m_index) Choose(i);
}
void TabBar::Choose(int index) {
  m_index = index;  // first, so that the toggle's own notice changes nothing
  for (int i = 0; i < static_cast<int>(m_tabs.size()); ++i)
    if (i != index) m_tabs[i]->SetSilently(false);
  m_tabs.at(index)->SetSilently(true);
  for (int i = 0; pages && i < pages->ChildCount(); ++i) pages->Child(i)->SetActive(i == index);
  chosen(index);
}
Callback<void()> TabBar::ChooseAgain() {
  return Bind(this, [this, index = m_index] { Choose(index); });
}
void TabBar::ShowTab(int index, bool isVisible) {
  m_tabs.at(index)->object->SetActive(isVisible);
  if (auto grid = object->Get<Grid>()) grid->Reposition();
}
