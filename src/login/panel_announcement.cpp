/*
 * Fills the list of announcements and shows the text of the chosen one. Init makes a row for each
 * entry, with title and icon from the Announcement table and the text from the entry itself. A row
 * whose toggle is turned on passes its text to ChangeContent, which also puts the right side back
 * to its start. OnAwake has to come before, as it finds the grid, scroll view and label.
 */
#include "login/panel_announcement.h"

#include "base/number.h"
#include "config/data_list_manager.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/core/spring.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/list.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_Announcement)
COMPONENT(ListItem_Announcement, OnTogValueChanged)

void Panel_Announcement::OnAwake() {
  UI::AddPanel(this);
  EnableFade(0.25f, 0.25f);
  grid = Child<Grid>("LeftScrollView/Grid");
  mScroll = Child<ScrollView>("RightScrollView");
  mContent = UI::GetUIElement<Label>(object)["Content"];
  Clicks({{"Ok", &Panel_Announcement::OnCloseClick}});
}

void Panel_Announcement::Init(const List<AnnounceInfo>& list) {
  FillList<ListItem_Announcement>(grid, list.Count(), [&](auto& row, int i) {
    row.Init(DataListManager::inst.GetData("Announcement", list[i].id), this, list[i]);
  });
  ShowFirst();
  UI::ReleaseWait();
}
void Panel_Announcement::OnOpen() {
  ShowFirst();
  ResetRightScroll();
  grid->Reposition();
}
void Panel_Announcement::ShowFirst() {
  auto first = grid->object->ChildCount() > 0 ? grid->object->Child(0)->Get<ListItem_Announcement>() : nullptr;
  // With no rows the text on the right stays as it is.
  if (!first) return;
  first->Choose();
  // Choose does nothing to a toggle that is on already, so the text is set here as well.
  ChangeContent(first->Content());
}

void Panel_Announcement::ChangeContent(std::string_view text) {
  ResetRightScroll();
  mContent->SetText(text);
}
void Panel_Announcement::ResetRightScroll() {
  engine::Destroy(mScroll->object->Get<Spring>());  // a glide that is still on its way
  mScroll->Reset();
}

void ListItem_Announcement::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
}
void ListItem_Announcement::Init(const Row& row, Ptr<Panel_Announcement> panel, const AnnounceInfo& info) {
  mSprites["Icon"]->SetSpriteName(row ? ToText(row.GetInt("Type")) : "");
  mLabels["Name"]->SetText(row.Get("Title"));
  myPanel = panel;
  mInfo = info;
}
void ListItem_Announcement::OnTogValueChanged() {
  // A toggle may also report that it went off; only the one that is on may set the text.
  if (myPanel && Toggle::current && Toggle::current->Value()) myPanel->ChangeContent(mInfo.content);
}
void ListItem_Announcement::Choose() {
  auto toggle = object->GetBelow<Toggle>();
  if (!toggle->Value()) toggle->SetValue(true);
}
