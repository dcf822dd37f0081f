/*
 * Shows the small menus for a member, for a member's job and for an applicant, and turns their
 * buttons into chats, invitations and requests to the server. Init stores whom a menu is about and
 * has to come before any click, since the buttons read it. The member menu leads to the job menu
 * with the same shared record. Requests change nothing here: the server's reply updates the family
 * and calls CloseOver. The menus and the two questions they ask close as soon as the player's own
 * office changes.
 */
#include "features/family/member_popups.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/text.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_screens.h"
#include "features/family/family_manager.h"
#include "features/teams/team_manager.h"
#include "hud/friend_answers.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(Panel_FamilyMemOp)
COMPONENT(Panel_FamilyJobOp)
COMPONENT(Panel_FamilyApplyOp)

void WhisperTo(const FamilyMemberInfo& who) {
  auto chat = Make<PersonChat>();
  chat->Uid = who.Uid;
  chat->Name = who.Name;
  chat->Level = who.Level;
  chat->Hud = FaceOfJob(who.JobID);
  chat->FaceUrl = who.faceUrl;
  chat->IsOnline = who.Online;
  chat->TimeStamp = RefreshTimer::GetSyncTime();
  ShowPrivateChat(chat);
}

// Hangs a menu of that many buttons from the middle of a row, or higher if the screen ends before.
static void HangMenuFrom(const Object& row, Object& menu, int buttons) {
  // Four buttons give 4 * 64 + 24 = 280, two give 152. The lowest place allowed is that height
  // plus 16 above the screen's bottom edge, so a menu of four is raised to at least 296 above it.
  constexpr int Step = 64, Rim = 24, Margin = 16;
  const int height = buttons * Step + Rim;
  menu.Find("Sprite_BG")->Get<Widget>()->SetHeight(height);
  // The row's position is in world space and the bottom limit in local space, so the menu is
  // placed first and then corrected through its local position.
  menu.SetPosition(row.Position());
  const float lowest = IPanel::GetBottom(UI::GetRootPanel()).y + static_cast<float>(height + Margin);
  menu.SetLocalPosition({menu.LocalPosition().x, std::max(menu.LocalPosition().y, lowest), 0});
}

// What these menus and their questions offer depends on the player's office, which others may give or take.
static void CloseWithOffice(IPanel& screen) {
  screen.Follow([] { return FamilyManager::RealTimeTitle; }, Bind(&screen, &IPanel::CloseAll));
}

// --- a member

void Panel_FamilyMemOp::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Chat", &Panel_FamilyMemOp::OnChatClick},
          {"Invent", &Panel_FamilyMemOp::OnInventClick},
          {"Job", &Panel_FamilyMemOp::OnJobClick},
          {"MoveAway", &Panel_FamilyMemOp::OnMoveAwayClick}});
  CloseWithOffice(*this);
}
void Panel_FamilyMemOp::Init(Shared<FamilyMemberInfo> info, const Object& row) {
  mInfo = std::move(info);
  // Only the leader sees the buttons for jobs and removal. The number passed below must match the
  // buttons left active, or the background won't fit them.
  const bool leads = FamilyManager::PlayerIsTop();
  for (auto button : {"Sprite_Job", "Sprite_MoveAway"}) Child(button)->SetActive(leads);
  HangMenuFrom(row, *object, leads ? 4 : 2);
}
void Panel_FamilyMemOp::CloseOver(int uid) {
  if (mInfo && mInfo->Uid == uid) SetVisible(false);
}
void Panel_FamilyMemOp::OnChatClick() {
  SetVisible(false);
  WhisperTo(*mInfo);
}
void Panel_FamilyMemOp::OnInventClick() {
  SetVisible(false);
  TeamManager::InviteJoinTeam(mInfo->Uid, mInfo->Name);
}
void Panel_FamilyMemOp::OnJobClick() {
  SetVisible(false);
  UI::SetVisiblePanel<Panel_FamilyJobOp>(true)->Init(mInfo);
}
void Panel_FamilyMemOp::OnMoveAwayClick() {
  // The uid is copied when the question is asked, so a yes still concerns that member if the menu
  // shows another by then.
  const auto answer = [uid = mInfo->Uid](bool isYes) {
    if (isYes) FamilyManager::SendKick(uid);
  };
  CloseWithOffice(
      *UI::MessageBox_YesNo(Format(TEXT::MESSAGE("FamilyMoveAwayConfirm"), mInfo->Name), Bind(this, answer)));
}

// --- its job

void Panel_FamilyJobOp::OnAwake() {
  UI::AddPanel(this);
  // The label's text holds a backslash and an n as two characters, which become real line breaks
  // here.
  Child<Label>("Label_Content")->SetText(Replace(TEXT::LABEL("FamilyJobOpContent"), "\\n", "\n"));
  Clicks({{"Top", &Panel_FamilyJobOp::OnTopClick},
          {"Second", &Panel_FamilyJobOp::OnSecondClick},
          {"Elite", &Panel_FamilyJobOp::OnEliteClick},
          {"Normal", &Panel_FamilyJobOp::OnNormalClick},
          {"Mask", &Panel_FamilyJobOp::OnButtonClose},
          {"Close", &Panel_FamilyJobOp::OnButtonClose}});
  CloseWithOffice(*this);
}
void Panel_FamilyJobOp::CloseOver(int uid) {
  if (mInfo && mInfo->Uid == uid) SetVisible(false);
}
void Panel_FamilyJobOp::OnTopClick() {
  // Holds the member's shared record, so Online is read when the player answers and not when the
  // question appears.
  const auto answer = [heir = mInfo](bool isYes) {
    if (!isYes) return;
    if (heir->Online) FamilyManager::SendAssign(heir->Uid, FamilyMemberInfo::Type::Top);
    else UI::FloatingMessage("FamilyNumberNotOnline");
  };
  CloseWithOffice(
      *UI::MessageBox_YesNo(Format(TEXT::MESSAGE("FamilyTopChangeConfirm"), mInfo->Name), Bind(this, answer)));
}
// A job the member already has only brings a message and no request. Otherwise the menu stays open
// until the reply closes it.
void Panel_FamilyJobOp::Assign(FamilyMemberInfo::Type job, std::string_view hasItMessage) {
  if (mInfo->JobType == job) UI::FloatingMessage(hasItMessage);
  else FamilyManager::SendAssign(mInfo->Uid, job);
}

// --- an applicant

void Panel_FamilyApplyOp::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Chat", &Panel_FamilyApplyOp::OnChatClick},
          {"Equip", &Panel_FamilyApplyOp::OnEquipClick},
          {"Accept", &Panel_FamilyApplyOp::OnAcceptClick}});
  CloseWithOffice(*this);
}
void Panel_FamilyApplyOp::Init(const ApplyInfo& info, const Object& row) {
  mInfo = info;
  Child("Sprite_Accept")->SetActive(FamilyManager::MayAccept());
  HangMenuFrom(row, *object, FamilyManager::MayAccept() ? 3 : 2);
}
void Panel_FamilyApplyOp::OnChatClick() {
  // Fills the fields that WhisperTo reads, with Online set to true for any applicant.
  FamilyMemberInfo who;
  who.Uid = mInfo.Uid;
  who.Name = mInfo.Name;
  who.Level = mInfo.Level;
  who.JobID = mInfo.Job;
  who.faceUrl = mInfo.faceUrl;
  who.Online = true;
  SetVisible(false);
  WhisperTo(who);
}
void Panel_FamilyApplyOp::OnEquipClick() {
  SetVisible(false);
  ShowPlayerDetail(mInfo.Uid);
}
void Panel_FamilyApplyOp::OnAcceptClick() {
  SetVisible(false);
  FamilyManager::SendAcceptMsg(mInfo.Uid);
}
