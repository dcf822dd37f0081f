/*
 * Lets the leader and deputies pick the war's fighters, and shows the team to the others. The
 * manager owns both lists; the panel keeps only the selected candidate and the page, and redraws
 * from the lists after a change. Two clicks on a candidate put it into the team and one click on a
 * fighter takes it out. Both mark the team as changed, so that sorting or closing asks first.
 * DoTimer runs beside this and hides the controls for editing when the time or the right to edit
 * is gone.
 */
#include "features/family_war/panel_family_battle_member.h"

#include <algorithm>

#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/family/family_manager.h"
#include "features/ranks/panel_ranks.h"
#include "ui/list.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(Panel_FamilyBattleMember)
COMPONENT(ListItem_UnBattleMember)
COMPONENT(ListItem_BattleMember)

using War = FamilyBattleManager;

void Panel_FamilyBattleMember::OnAwake() {
  using Self = Panel_FamilyBattleMember;
  UI::AddPanel(this);
  limitCount = DataListManager::inst.GetData("FamilyConfig", 1).GetInt("WarLimitCount");
  Child<Label>("Label_UnBattleMemberList")->SetText(TEXT::LABEL("UnbattleList"));
  Child<ScrollView>("Scroll View")->dragFinished += Bind(this, &Self::OnDragFinish);
  Clicks({{"Sort", &Self::OnSortClick},
          {"Left", &Self::OnLeftClick},
          {"Right", &Self::OnRightClick},
          {"Submit", &Self::OnSubmitClick},
          {"Close", &Self::OnCloseClick}});
}

void Panel_FamilyBattleMember::OnOpen() {
  War::isSubmitListChanged = false;
  War::OrderByOnline();
  Child<ScrollView>("Scroll View")->Reset();
  Start(DoTimer());
}

Routine Panel_FamilyBattleMember::DoTimer() {
  const auto allowEditing = [&](bool allowed) {
    for (auto part : {"Sprite_Submit", "Label_RemianTimeTitle", "Label_Hint"}) Child(part)->SetActive(allowed);
  };
  const auto twoDigits = [](int number) { return (number < 10 ? "0" : "") + ToText(number); };
  // Tested again on each turn, so losing the office or running out of time hides the controls
  // within about a quarter of a second. Players who can't edit skip the loop at once.
  while (War::IsOfficer() && War::CanOption()) {
    const TimeSpan left = War::RestOptTime();
    // Days are folded into the hours: 1 day, 2 hours, 5 minutes and 9 seconds give "26 : 05 : 09".
    const std::string time = Format("{0} : {1} : {2}", twoDigits(left.Days() * 24 + left.Hours()),
                                    twoDigits(left.Minutes()), twoDigits(left.Seconds()));
    Child<Label>("Label_RemianTimeTitle")->SetText(Format(TEXT::LABEL("FamilyBattleOptRestTime"), time));
    allowEditing(true);
    co_await Seconds(0.25f);
  }
  allowEditing(false);
}

// --- drawing

void Panel_FamilyBattleMember::RefreshMember() {
  curSelected = 0;
  // Steps back when the page has no fighters left. Were cntPerPage 8, removing the ninth fighter
  // leaves 8, and 7 / 8 = 0 leads from page index 1 to 0.
  curPage = std::min(curPage, std::max(0, War::submitList.Count() - 1) / cntPerPage);
  Invalidate();
}

void Panel_FamilyBattleMember::OnInvalidate() {
  const auto candidates = War::Candidates();
  FillList<ListItem_UnBattleMember>(Child("Scroll View/Grid"), candidates.Count(), [&](auto& row, int i) {
    row.Init(candidates[i], candidates[i].uid == curSelected);
  });
  Child<Label>("Sprite_Sort/Label_Sort")
      ->SetText(TEXT::LABEL(War::sortFlag ? "FamilyBattleByOnline" : "FamilyBattleByPower"));
  DrawFighters();
}

void Panel_FamilyBattleMember::DrawFighters() {
  const auto& fighters = War::submitList;
  const int first = curPage * cntPerPage;
  // The last page can be short: with a limit of 20 and 8 per page, index 2 starts at 16 and gets 4
  // cells. Taking the larger number keeps a team above the limit visible.
  const int places = std::clamp(std::max(limitCount, fighters.Count()) - first, 0, cntPerPage);
  FillList<ListItem_BattleMember>(Child("Grid"), places, [&](auto& cell, int i) {
    const int place = first + i;
    // While a candidate is selected, the first free place is marked as the one it would take.
    cell.Init(place < fighters.Count() ? &fighters[place] : nullptr, curSelected && place == fighters.Count());
  });
  Child<Label>("Label_Count")->SetText(Format("{0}/{1}", fighters.Count(), limitCount));
  Child<Label>("Label_Page")->SetText(Format("{0}/{1}", curPage + 1, PageCount()));
}

// --- choosing

bool Panel_FamilyBattleMember::MayEdit() {
  if (!War::IsOfficer()) UI::FloatingMessage("InvalidJobType");
  else if (!War::CanOption()) UI::FloatingMessage("CantOptFamilyTeam");
  else return true;
  return false;
}

void Panel_FamilyBattleMember::OnCandidateClick(const FamilyBattleMemberInfo& member) {
  if (!MayEdit()) return;
  // Comes before the selection, so with a full team a candidate isn't even highlighted.
  if (War::submitList.Count() >= limitCount) return UI::FloatingMessage("FamilyBattleMemberFull");
  // The page of the next free place, not of the last fighter: with 8 per page and 8 fighters,
  // index 1.
  curPage = War::submitList.Count() / cntPerPage;
  // `exchange` returns the earlier selection. From 0, a click on uid 7 compares 0 with 7 and only
  // selects; a second compares 7 with 7 and adds.
  if (std::exchange(curSelected, member.uid) == member.uid) {
    War::submitList.push_back(member);
    War::isSubmitListChanged = true;
    curSelected = 0;
  }
  Invalidate();
}

void Panel_FamilyBattleMember::OnFighterClick(int uid) {
  const auto fighter = std::ranges::find(War::submitList, uid, &FamilyBattleMemberInfo::uid);
  // A free cell passes uid 0, which finds no fighter, so the click ends here before MayEdit can
  // show a notice.
  if (fighter == War::submitList.end() || !MayEdit()) return;
  // Copied first, because erasing invalidates the iterator and the member is needed below.
  const FamilyBattleMemberInfo member = *fighter;
  War::submitList.erase(fighter);
  // The page with this member may not have come yet; without this line it would be in neither
  // list. The count prevents a duplicate.
  if (!std::ranges::count(War::memberList, uid, &FamilyBattleMemberInfo::uid)) War::memberList.push_back(member);
  War::isSubmitListChanged = true;
  RefreshMember();
}

void Panel_FamilyBattleMember::TurnPage(int by) {
  if (curPage + by < 0) return UI::FloatingMessage("IsFirstPage");
  if (curPage + by >= PageCount()) return UI::FloatingMessage("IsLastPage");
  curPage += by;
  DrawFighters();
}

void Panel_FamilyBattleMember::OnSortClick() {
  if (!War::isSubmitListChanged) return ConfirmSort();
  const auto answer = [this](bool isYes) {
    if (!isYes) return;
    // A yes gives up the unsent team, as both lists are forgotten before the new order is asked
    // for.
    War::ClearChange();
    ConfirmSort();
  };
  UI::MessageBox_YesNo("ClearChanges", Bind(this, answer));
}
void Panel_FamilyBattleMember::ConfirmSort() {
  War::sortFlag = !War::sortFlag;
  // The flag is already turned: coming from online first, it is false here and ByPower is asked
  // for.
  War::OpenMemberByFilter(War::sortFlag ? War::OnlineFirst : War::ByPower);
  RefreshMember();
}

void Panel_FamilyBattleMember::OnCloseClick() {
  if (!War::isSubmitListChanged) return SetVisible(false);
  const auto answer = [this](bool isYes) {
    if (isYes) SetVisible(false);
  };
  UI::MessageBox_YesNo("OptFamilyTeamConfirm", Bind(this, answer));
}

void Panel_FamilyBattleMember::OnDragFinish() {
  if (UI::IsPulledPastEnd(*Child<ScrollView>("Scroll View"))) War::OpenOptMember();
}

// --- rows and cells

static void ShowWarMember(Ptr<Object> cell, const FamilyBattleMemberInfo& member) {
  const auto labels = UI::GetUIElement<Label>(cell);
  labels["MemberName"]->SetText(member.memberName);
  labels["Power"]->SetText(TEXT::LABEL("BattlePower") + ":" + ToText(member.power));
  labels["Online"]->SetText(member.isOnline ? TEXT::LABEL("FamilyOnline") : member.Text());
  labels["Online"]->SetColour(Color::Hex(member.isOnline ? 0x8CC850 : 0xC1B5A6));

  // The war's list has no faces: they come from the family's page.
  const auto& family = FamilyManager::CurInfo;
  // CurInfo can be null, so it is tested before MemDic. Members it doesn't hold get the Unknown
  // picture, and the lookup below runs for known ones only.
  const bool known = family && family->MemDic.Contains(member.uid);
  cell->FindDeep("Unknown")->SetActive(!known);
  const auto face = cell->FindDeep("Face");
  face->SetActive(known);
  if (!known) return;
  const auto& relative = *family->MemDic.At(member.uid);
  face->Get<FaceIcon>()->Show(relative.faceUrl, FaceOfJob(relative.JobID));
  face->Get<FaceIcon>()->SetOnline(member.isOnline);
}

void ListItem_UnBattleMember::Init(const FamilyBattleMemberInfo& member, bool picked) {
  // The list behind `member` is local to OnInvalidate, so the row keeps what a later click needs.
  info = member;
  ShowWarMember(object, member);
  Child<Sprite>("Sprite_Bg")->SetSpriteName(picked ? "row_on" : "row");
  Child<Label>("Label_OnceClick")->SetText(picked ? TEXT::LABEL("OnceClick") : "");
  Child("Label_Online")->SetActive(!picked);
  Clicks({{"Bg", &ListItem_UnBattleMember::OnBgClick}});
}
void ListItem_UnBattleMember::OnBgClick() { UI::GetPanel<Panel_FamilyBattleMember>()->OnCandidateClick(*info); }

void ListItem_BattleMember::Init(const FamilyBattleMemberInfo* fighter, bool reserved) {
  // Only the uid is kept, as a pointer into submitList may not survive the next change. 0 stands
  // for a free cell.
  uid = fighter ? fighter->uid : 0;
  if (fighter) ShowWarMember(object, *fighter);
  Child("Member")->SetActive(fighter != nullptr);
  Child<Sprite>("Sprite_Bg")->SetSpriteName(reserved ? "row_on" : fighter ? "row" : "note");
  Child<Sprite>("Sprite_Bg")->SetAlpha(fighter || reserved ? 1 : 0.45f);
  Child<Label>("Label_Free")->SetText(fighter ? "" : TEXT::LABEL(reserved ? "FamilyBattleBg2" : "BlankCell"));
  Clicks({{"Bg", &ListItem_BattleMember::OnBgClick}});
}
void ListItem_BattleMember::OnBgClick() { UI::GetPanel<Panel_FamilyBattleMember>()->OnFighterClick(uid); }
