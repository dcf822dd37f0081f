/*
 * Fills a scrolling list from the table "CampTitle", three consecutive titles to a grade. Opening
 * the panel makes one list item per grade, and each item reads its own slice of the table by
 * index, so the order of the table decides which titles are shown together.
 */
#include "features/camps/panel_peerage.h"

#include "base/number.h"
#include "config/data_list_manager.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_Peerage)
COMPONENT(ListItem_Peerage)

static constexpr int kTitlesOfAGrade = 3;

void Panel_Peerage::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_Peerage::OnButtonClose}});
}

void Panel_Peerage::OnOpen() {
  const auto titles = DataListManager::inst.GetDataList("CampTitle");
  // Rounds up, so that a last grade with fewer than three titles still gets an item: 7 titles give
  // (7 + 2) / 3 = 3.
  FillList<ListItem_Peerage>(Child("Scroll View/Grid"), (titles->Count() + kTitlesOfAGrade - 1) / kTitlesOfAGrade,
                             [&](auto& row, int i) { row.Init(*titles, i); });
}

void ListItem_Peerage::Init(const DataList& titles, int grade) {
  constexpr int Badges = 5;
  const auto labels = UI::GetUIElement<Label>(object);
  labels["Name"]->SetText(titles.GetByIndex(grade * kTitlesOfAGrade).Get("Grade"));
  // Grades count from 0 and the sprites from 1; grade 4 and those above it share "camp_grade_5".
  Child<Sprite>("Sprite_Grade")->SetSpriteName("camp_grade_" + ToText(std::min(grade + 1, Badges)));
  for (int i = 0; i < kTitlesOfAGrade; ++i) {
    const Row title = titles.GetByIndex(grade * kTitlesOfAGrade + i);
    const std::string place = ToText(i + 1);
    // In an incomplete last grade the places without a title are hidden and skipped.
    Child("Title" + place)->SetActive(bool(title));
    if (!title) continue;
    labels["Name" + place]->SetText(title.Name());
    labels["Prestige" + place]->SetText(ToText(title.GetInt("Renown")));
  }
}

const char* ListItem_Peerage::GetPeerageName(int grade) {
  constexpr const char* names[] = {"侍从", "骑士", "男爵", "子爵", "伯爵", "侯爵"};
  return grade >= 1 && grade <= std::ssize(names) ? names[grade - 1] : "公爵";
}
