/*
 * Draws the two levels of tabs on the rank board and reports taps upwards. A child hands its name
 * and grid to its tab, which adds its own name and calls the board. The board answers with Select
 * or Deselect, so a tap by itself changes nothing here.
 */
#include "features/ranks/rank_tabs.h"

#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/list.h"

COMPONENT(ListItem_RankTop)
COMPONENT(ListItem_RankChild)

void ListItem_RankTop::Init(const RankTop& top, Chosen clickEvent) {
  Info = top;
  m_clickEvent = std::move(clickEvent);
  Child<Label>("Label_Name")->SetText(top.CNName);
  Clicks({{"Sprite_Top", &ListItem_RankTop::OnBackgroundClick}});
  FillList<ListItem_RankChild>(Child("Grid"), Info.Children.Count(), [&](auto& tab, int i) {
    tab.Init(Info.Children.EntryAt(i).value, Bind(this, &ListItem_RankTop::OnChildClick));
  });
  Deselect();
}

void ListItem_RankTop::Select(const std::string& childName) {
  // With children the mark goes to the chosen child below, so the tab lights up itself only if it
  // has none.
  Child("Sprite_Top/chosen")->SetActive(Info.Children.Empty());
  Child("Grid")->SetActive(true);
  for (auto& tab : object->AllBelow<ListItem_RankChild>(true)) {
    if (tab->Info.Name == childName) tab->Select();
    else tab->Deselect();
  }
}
void ListItem_RankTop::Deselect() {
  Child("Sprite_Top/chosen")->SetActive(false);
  Child("Grid")->SetActive(false);
}

void ListItem_RankTop::OnBackgroundClick() { m_clickEvent(Info.Name, "", Info.GridName); }
void ListItem_RankTop::OnChildClick(const std::string& child, const std::string& grid) {
  m_clickEvent(Info.Name, child, grid);
}

static const char* RankIconOf(const std::string& caption) {
  // A node carries no icon, so it is found by comparing the caption with the texts now in use. A
  // caption that is reworded on one side only falls back to the star.
  constexpr std::pair<const char*, const char*> icons[] = {{"TieWei", "crest_guard"},
                                                           {"FastPass", "hasten"},
                                                           {"SingleDamage", "attr_atk"},
                                                           {"FamilyDamage", "entry_family"}};
  for (auto [label, icon] : icons)
    if (caption == TEXT::LABEL(label)) return icon;
  return "crest_star";
}

void ListItem_RankChild::Init(const RankNode& node, Chosen clickEvent) {
  Info = node;
  m_clickEvent = std::move(clickEvent);
  Child<Label>("Label_Name")->SetText(node.CNName);
  Child<Sprite>("Sprite_Icon")->SetSpriteName(RankIconOf(node.CNName));
  Clicks({{"Sprite_Bg", &ListItem_RankChild::OnBackgroundClick}});
}
