/*
 * Lists families for a player without one, page by page, and shows the result of a search in a
 * second list. The normal and the search view share the screen: one pair of methods switches the
 * bars, another the lists, and Back returns both to normal. Searches and further pages go out
 * through FamilyManager, and the lists are filled when Init or OnSearchResult is called with
 * families. A click on a row opens that family's card.
 */
#include "features/family/panel_family_apply.h"

#include "base/format.h"
#include "base/number.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/input_field.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/family/panel_family_create.h"
#include "features/family/panel_family_info.h"
#include "features/pet_tree/panel_pet_description.h"
#include "features/ranks/panel_ranks.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(Panel_FamilyApply)
COMPONENT(ListItem_FamilyItem)

void Panel_FamilyApply::Created() {
  mScrollView = Child<ScrollView>("NormalList");
  mScrollView->dragFinished += Bind(this, &Panel_FamilyApply::OnDragFinish);
  Clicks({{"Find", &Panel_FamilyApply::OnFindClick},
          {"Back", &Panel_FamilyApply::OnBackClick},
          {"Search", &Panel_FamilyApply::OnSearchClick},
          {"Apply", &Panel_FamilyApply::OnApplyClick},
          {"Create", &Panel_FamilyApply::OnCreateClick},
          {"I", &Panel_FamilyApply::OnHelpClick}});
}

static void FillFamilies(Ptr<Object> grid, const FamilyManager::Families& families) {
  FillList<ListItem_FamilyItem>(grid, families.Count(), [&](auto& row, int i) { row.Init(families[i]); });
}

// Going back first means that each new list also ends a search in progress, with its bar and its
// results.
void Panel_FamilyApply::Init(const FamilyManager::Families& families) {
  OnBackClick();
  FillFamilies(Child("NormalList/Grid"), families);
}
void Panel_FamilyApply::OnSearchResult(const FamilyManager::Families& found) {
  // An empty result doesn't switch lists, so a player still looking at the normal list keeps it.
  // The search list is emptied all the same, and its old rows are gone if it is already showing.
  if (!found.empty()) ShowSearchList(true);
  FillFamilies(Child("SearchList/Grid"), found);
}
void Panel_FamilyApply::ResetScrollPos() { mScrollView->Reset(); }

void Panel_FamilyApply::ShowSearchBar(bool searches) {
  Child("NormalBar")->SetActive(!searches);
  Child("SearchBar")->SetActive(searches);
}
void Panel_FamilyApply::ShowSearchList(bool searches) {
  Child("NormalList")->SetActive(!searches);
  Child("SearchList")->SetActive(searches);
}

void Panel_FamilyApply::OnBackClick() {
  ShowSearchBar(false);
  ShowSearchList(false);
}
void Panel_FamilyApply::OnSearchClick() {
  // An empty name is answered with a message and never sent.
  const std::string& name = Child<Input>("SearchBar/Input_Search")->Value();
  if (name.empty()) UI::FloatingMessage("FamilySearch");
  else FamilyManager::SendSearchInfo(name);
}
void Panel_FamilyApply::OnCreateClick() { UI::SetVisiblePanel<Panel_FamilyCreate>(true); }
void Panel_FamilyApply::OnHelpClick() {
  Child<Panel_PetDescription>("Help")->Open(TEXT::LABEL(5227), TEXT::LABEL(5228));
}
void Panel_FamilyApply::OnDragFinish() {
  // Pulling the list past its end asks for the next page; an ordinary drag does nothing.
  if (UI::IsPulledPastEnd(*mScrollView)) FamilyManager::RequestNextFamilyPage();
}

void ListItem_FamilyItem::Init(Shared<FamilyInfo> info) {
  // The row keeps a share of the record, so the card it opens gets the family this row was last
  // filled with.
  mInfo = info;
  Child<Label>("Label_FamilyName")->SetText(info->Name);
  Child<Sprite>("Banner")->SetSpriteName(BannerOfFamily(info->Name));
  Child<Label>("Label_Level")->SetText("Lv" + ToText(info->Level));
  Child<Label>("Label_Num")->SetText(Format("{0}/{1}", info->TotalMemCnt, info->MaxMem));
  // TopOne is read without a check here and below, so a family must have its leader set before it
  // gets a row.
  Child<Label>("Label_Name")->SetText(info->TopOne->Name);
  Child<FaceIcon>("Face")->Show(info->TopOne->faceUrl, FaceOfJob(info->TopOne->JobID));
  Clicks({{"Bg", &ListItem_FamilyItem::OnClick}, {"Detail", &ListItem_FamilyItem::OnClick}});
}
void ListItem_FamilyItem::OnClick() { UI::SetVisiblePanel<Panel_FamilyInfo>(true)->Init(mInfo, false); }
