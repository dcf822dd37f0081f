/*
 * Shows those who applied to the family and lets players with the right accept or clear them,
 * singly or all at once. The applicants live in the family's ApplyList; server replies change that
 * list and pass it to Init through the OnApplyList callback, which is set on opening. Redraws take
 * the same list without asking the server. A click on a row opens the applicant's menu beside it.
 */
#include "features/family/panel_family_apply_list.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/family/family_manager.h"
#include "features/family/member_popups.h"
#include "features/ranks/panel_ranks.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/small_parts.h"
#include "ui/text_format.h"
#include "ui/ui.h"

COMPONENT(Panel_FamilyApplyList)
COMPONENT(ListItem_FamilyApply)

void Panel_FamilyApplyList::OnAwake() {
  UI::AddPanel(this);
  mScrollView = Child<ScrollView>("List");
  mScrollView->dragFinished += Bind(this, &Panel_FamilyApplyList::OnDragFinish);
  Clicks({{"AcceptAll", &Panel_FamilyApplyList::OnAcceptAllClick},
          {"ClearAll", &Panel_FamilyApplyList::OnClearAllClick},
          {"Close", &Panel_FamilyApplyList::OnButtonClose}});
  // Each new application changes the counter, which sends a request for the list while this screen
  // exists.
  Follow([] { return FamilyManager::Applications; }, FamilyManager::SendRequestApplyList);
  Follow(RefreshTimer::Minute);  // how long ago they applied
  // The buttons depend on MayAccept, so a change of the player's office needs a redraw.
  Follow([] { return FamilyManager::RealTimeTitle; });
}
void Panel_FamilyApplyList::OnOpen() {
  mScrollView->Reset();
  FamilyManager::OnApplyList = Bind(this, &Panel_FamilyApplyList::Init);  // later lists don't open the screen again
}

void Panel_FamilyApplyList::OnInvalidate() {
  // A redraw can come after the family is gone, and then there is no list to show.
  if (FamilyManager::CurInfo) Init(FamilyManager::CurInfo->ApplyList);
}

void Panel_FamilyApplyList::Init(const List<ApplyInfo>& applicants) {
  FillList<ListItem_FamilyApply>(Child("List/Grid"), applicants.Count(),
                                 [&](auto& row, int i) { row.Init(applicants[i]); });
  // This counts the applicants loaded so far, not the server's total in AppliedCnt, so it grows as
  // further pages arrive.
  Child<Label>("Label_ApplyNum")->SetText(Format(TEXT::LABEL("FamilyApplyValue"), applicants.Count()));
  for (auto button : {"Sprite_AcceptAll", "Sprite_ClearAll"}) Child(button)->SetActive(FamilyManager::MayAccept());
}

void Panel_FamilyApplyList::OnAcceptAllClick() { FamilyManager::SendAcceptAll(); }
void Panel_FamilyApplyList::OnClearAllClick() { FamilyManager::SendClearAll(); }
void Panel_FamilyApplyList::OnDragFinish() {
  if (UI::IsPulledPastEnd(*mScrollView)) FamilyManager::SendRequsetNextApplyList();
}

void ListItem_FamilyApply::Init(const ApplyInfo& info) {
  // A copy, so the row's buttons keep their applicant even after the list has been cleared or
  // reordered.
  mInfo = info;
  Child<FaceIcon>("Face")->Show(info.faceUrl, FaceOfJob(info.Job));
  Child<Label>("Label_Name")->SetText(info.Name);
  Child<Label>("Label_Level")->SetText(ToText(info.Level));
  Child<Label>("Label_Job")->SetText(JobRow(info.Job).Get("JobName"));
  Child<Label>("Label_Power")->SetText(ToText(info.Power));
  Child<Label>("Label_ApplyTime")->SetText(UI::TimeAgo(info.Time));
  Child("Sprite_Accept")->SetActive(FamilyManager::MayAccept());
  Clicks({{"Accept", &ListItem_FamilyApply::OnAcceptClick}, {"Bg", &ListItem_FamilyApply::OnClick}});
}
void ListItem_FamilyApply::OnAcceptClick() { FamilyManager::SendAcceptMsg(mInfo.Uid); }
void ListItem_FamilyApply::OnClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  // The row passes its own object so that the menu can hang from it.
  UI::SetVisiblePanel<Panel_FamilyApplyOp>(true)->Init(mInfo, *object);
}
