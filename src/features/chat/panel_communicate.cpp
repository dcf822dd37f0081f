/*
 * Offers actions on one player, whose PersonChat is handed over by ShowCommunicate before the
 * panel opens. OnOpen draws the face, name, level and friend button from it, and the action
 * handlers read the same object. They hide the panel and pass the work on to the chat, friends or
 * teams; blocking differs, as it asks for a confirmation first and hides the panel after a yes.
 */
#include "features/chat/panel_communicate.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_screens.h"
#include "features/chat/chat_texts.h"
#include "features/chat/panel_chat_person.h"
#include "features/friends/friend.h"
#include "features/friends/friend_actions.h"
#include "features/teams/team_manager.h"
#include "hud/friend_answers.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(Panel_Communicate)

void ShowCommunicate(Shared<PersonChat> with) {
  auto panel = UI::GetPanel<Panel_Communicate>();
  panel->SetTargetInfo(std::move(with));
  panel->SetVisible(true, true);
}

void Panel_Communicate::OnAwake() {
  UI::AddPanel(this);
  InitListener();
}

void Panel_Communicate::InitListener() {
  Clicks({{"Chat", &Panel_Communicate::OnChatClick},
          {"Friend", &Panel_Communicate::OnFriend},
          {"JoinTeam", &Panel_Communicate::OnJoinTeamClick},
          {"InviteTeam", &Panel_Communicate::OnInvitTeamClick},
          {"ShowEquip", &Panel_Communicate::OnCheckEquipClick},
          {"Fight", &Panel_Communicate::OnFightClick},
          {"Forbid", &Panel_Communicate::OnForbidClick},
          {"Mask", &Panel_Communicate::OnMaskClick},
          {"Close", &Panel_Communicate::OnCloseClick}});
}

void Panel_Communicate::OnOpen() {
  // Opened without a player, the panel leaves its widgets as they are.
  if (!mChat) return;
  Child<FaceIcon>("Face")->Show(mChat->FaceUrl, ShownFace(mChat->Hud));
  Child<Label>("Label_TargetName")->SetText(ShownName(mChat->Name));
  Child<Label>("Label_TargetLevel")->SetText("Lv " + ToText(mChat->Level));
  Child<Sprite>("Sprite_Friend/icon")->SetSpriteName(mChat->IsKnown ? "friendDel" : "friendAdd");
  Child<Label>("Sprite_Friend/Label")->SetText(TEXT::LABEL(mChat->IsKnown ? "delFriend" : "addFriend"));
}

void Panel_Communicate::OnChatClick() {
  SetVisible(false);
  // If the private talks are on screen already, hiding this menu is enough, and the partner chosen
  // there stays.
  if (!UI::IsPanelVisible<Panel_ChatPerson>()) ShowPrivateChat(mChat);
}

void Panel_Communicate::OnFriend() {
  SetVisible(false);
  if (mChat->IsKnown) AskToRemoveFriend(mChat->Uid, mChat->Name);
  else Friend(mChat->Uid, mChat->Level).AddFriend(Bind(this, &Panel_Communicate::AddFriendResult));
}

void Panel_Communicate::AddFriendResult(const PKS_ZC_ADD_FRIEND& m) {
  // The panel may have been given another player before the answer comes. If 7 was asked for and 9
  // is the target now, 9 is not marked as known, but the result is still told.
  if (m.result == PKS_ZC_ADD_FRIEND::Result::SUCCESS && m.friendUid == mChat->Uid) mChat->IsKnown = true;
  TellFriendAdded(m);
}

void Panel_Communicate::OnJoinTeamClick() {
  SetVisible(false);
  // The notice about waiting appears only if AskJoinTeam returns true.
  if (TeamManager::AskJoinTeam(0, mChat->Uid, false, 0)) UI::FloatingMessage("TeamJoinWait", {.width = 600});
}

void Panel_Communicate::OnInvitTeamClick() {
  SetVisible(false);
  TeamManager::InviteJoinTeam(mChat->Uid, mChat->Name);
}

void Panel_Communicate::OnCheckEquipClick() {
  SetVisible(false);
  ShowPlayerDetail(mChat->Uid);
}

void Panel_Communicate::OnFightClick() {
  SetVisible(false);
  Friend(mChat->Uid, mChat->Level).AskFight();
}

// The panel stays open behind the question, so after a no the player is back at the same menu.
void Panel_Communicate::OnForbidClick() {
  UI::MessageBox_YesNo(Format(TEXT::MESSAGE("ForbidConfirm"), mChat->Name),
                       Bind(this, &Panel_Communicate::ForbidConfirm));
}

void Panel_Communicate::ForbidConfirm(bool isYes) {
  // Somebody who is on the list already is not added twice; as after a no, there is no notice and
  // the panel stays.
  if (!isYes || BlockList::Has(mChat->Uid)) return;
  BlockList::Add(mChat->Uid);
  UI::FloatingMessage("ForbidPlayerSuccess");
  SetVisible(false);
}
