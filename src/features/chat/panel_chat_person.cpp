/*
 * Shows private talks: a row for each partner, and the messages of the chosen one in a table of
 * their own. Who is chosen is kept by ChatManager, and the handlers ask for it through
 * ChosenPartner whenever they need it. ChattersChanged leads to Invalidate, and OnInvalidate then
 * draws the messages, the partner's details and the rows again. A message from the input bar
 * arrives in OnSendMsg, which puts it in the table and passes it to tabP2PDataManager.
 */
#include "features/chat/panel_chat_person.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/chat/channel_rules.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_screens.h"
#include "features/chat/chat_texts.h"
#include "features/chat/input_module.h"
#include "features/chat/msg_table.h"
#include "features/chat/resend_manager.h"
#include "features/chat/tab_p2p_data_manager.h"
#include "features/friends/chatters.h"
#include "features/friends/friend_actions.h"
#include "features/friends/friends.h"
#include "features/teams/team_manager.h"
#include "hud/friend_answers.h"
#include "ui/list.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(Panel_ChatPerson)
COMPONENT(ListItem_Chater)

void ShowPrivateChat() { UI::SetVisiblePanel<Panel_ChatPerson>(true); }

void ShowPrivateChat(Shared<PersonChat> with) {
  // A partner without a time gets the present one; a time that is already there is kept.
  if (!with->TimeStamp) with->TimeStamp = RefreshTimer::GetSyncTime();
  if (Friends::GetFriend(with->Uid)) with->IsKnown = true;
  ChatManager::Inst().UpdateChatter(with);
  auto panel = UI::GetPanel<Panel_ChatPerson>();
  // Has to be set before the panel opens, because OnOpen reads it there and would otherwise choose
  // the newest chatter.
  panel->wanted = with;
  panel->SetVisible(true, true);
}

static Shared<PersonChat> ChosenPartner() { return ChatManager::Inst().CurPerson; }

void Panel_ChatPerson::OnAwake() {
  UI::AddPanel(this);
  SetShowPosition(GetLeft(UI::GetRootPanel()));
  ChatManager::Inst().ChattersChanged += Bind(this, &Panel_ChatPerson::Invalidate);
  // ChatManager gets the same bar, since Panel_ChatEmoticon::SetShowMode(false) looks there for
  // the field that its faces write into.
  ChatManager::Inst().PersonInput = inputModule = Child<InputModule>("Input");
  inputModule->ActionSendOnClick = Bind(this, &Panel_ChatPerson::OnSendMsg);
  inputModule->ChannelMode = false;
  inputModule->OfferVoiceMode(true);
  UpdateInputMode(false);
  Clicks({{"Close", &Panel_ChatPerson::OnCloseClick},
          {"Mask", &Panel_ChatPerson::OnCloseClick},
          {"Menu", &Panel_ChatPerson::OnMenuClick},
          {"Add", &Panel_ChatPerson::OnAddClick},
          {"Equip", &Panel_ChatPerson::OnCheckEquip},
          {"Invite", &Panel_ChatPerson::OnInvitTeam},
          {"Apply", &Panel_ChatPerson::OnApplyTeam}});
}

void Panel_ChatPerson::OnOpen() {
  Child<Label>("Label_Time")->SetText(RefreshTimer::GetSyncTime().ToString("yyyy-MM-dd HH:mm"));
  auto& chats = ChatManager::Inst();
  // Reading `wanted` also empties it, so that a later opening without a named partner goes to the
  // newest chatter again.
  const auto first = wanted ? std::exchange(wanted, nullptr) : chats.GetNewestChatter();
  if (first) chats.ChangeChatter(first->Uid);
  Invalidate();
}

void Panel_ChatPerson::OnClose() { ChatManager::HideEmoticon(); }
void Panel_ChatPerson::UpdateInputMode(bool voiceMode) { inputModule->SetIsTextInput(!voiceMode); }

// --- what it shows

void Panel_ChatPerson::OnInvalidate() {
  // The order matters. ShowTableItems makes the table whose children SetChatter counts, and it
  // sets EventNum to 0 before ResetHudList draws the rows, so the chosen partner's row carries no
  // red mark.
  ShowTableItems(ChosenPartner());
  SetChatter(ChosenPartner());
  ResetHudList();
}

void Panel_ChatPerson::ResetHudList() {
  const auto all = ChatManager::Inst().NewestFirst();
  FillList<ListItem_Chater>(Child("ChatTable/Table"), all.Count(), [&](auto& row, int i) { row.Init(all[i]); });
}

// The lines of other partners stay in their `Unread` until those are chosen.
void Panel_ChatPerson::ShowTableItems(const Shared<PersonChat>& chat) {
  if (chat) {
    AddTable(*chat);
    for (auto& msg : chat->NotifyList()) ShowMsg(*chat, msg);
    chat->EventNum = 0;
  }
  // Partners keep their tables, so a change of partner just switches one on and the others off.
  // Without a partner all of them go off.
  for (Object* table : Child("Person/Channel")->Children()) table->SetActive(chat && chat->ChatTable == table);
}

// The table is made when it is first needed and then kept in the PersonChat, so this can be called
// before each use.
void Panel_ChatPerson::AddTable(PersonChat& chat) {
  if (!chat.ChatTable)
    chat.ChatTable = UI::CreateItem("UI/ListItem/", "ListItem_PersonChatTable", Child("Person/Channel"), {-226, 0});
}

void Panel_ChatPerson::ShowMsg(PersonChat& chat, const Shared<MsgBase>& info) {
  AddTable(chat);
  chat.ChatTable->Get<MsgTable>()->ShowMsg(info, ChatManager::Inst().Channel(DEF_CHAT::Type::Personal).MaxShowCnt());
}

void Panel_ChatPerson::SetChatter(const Shared<PersonChat>& chat) {
  Child("Actions")->SetActive(chat != nullptr);
  Child("Person/empty")->SetActive(!chat || chat->ChatTable->ChildCount() == 0);
  // Points are shown for a known partner who is also in ChatterList; if either is lacking, the
  // label is emptied.
  const auto closeness = chat && chat->IsKnown ? PLAYER::ChatterList.Find(chat->Uid) : nullptr;
  Child<Label>("Label_Degree")->SetText(closeness ? Format(TEXT::LABEL("ChatFriendDegree"), closeness->Points) : "");
  auto title = Child<Label>("Label_Name");
  // The icon and the text of the friend button can stay as they were, because the group Actions
  // has been switched off above.
  if (!chat) return title->SetText("");
  title->SetText(Format(TEXT::LABEL(chat->IsKnown ? "ChatWithFriend" : "ChatWith"), ShownName(chat->Name)));
  Child<Sprite>("Actions/Sprite_Add/icon")->SetSpriteName(chat->IsKnown ? "friendDel" : "friendAdd");
  Child<Label>("Actions/Sprite_Add/Label")->SetText(TEXT::LABEL(chat->IsKnown ? "delFriend" : "addFriend"));
}

// --- what the player does

void Panel_ChatPerson::OnSendMsg(Shared<MsgBase> msg) {
  const auto chat = ChosenPartner();
  // Without a partner, or if CanTravel refuses this kind of message, it is neither shown nor sent.
  if (!chat || !ChannelRules::CanTravel(msg->Type == MsgType::Text)) return;
  auto& chats = ChatManager::Inst();
  chats.ChangeTarget(*chat);  // the chat window may have changed the target
  msg->SendTime = msg->RecTime = RefreshTimer::GetSyncTime();
  // ResendManager::Resend goes by this type: with Personal, a message that is sent again takes the
  // private way and not that of a channel.
  msg->ChatType = DEF_CHAT::Type::Personal;
  // Shown before it is sent, so that a row can be there when the first state of the sending is
  // told.
  ShowMsg(*chat, msg);
  tabP2PDataManager::SendP2PMessage(chats.CurrentTarget, msg, true, ResendManager::TellingRowOf(msg));
  if (!chat->IsOnline) SendOfflineResponse(*chat);
  Invalidate();
}

void Panel_ChatPerson::SendOfflineResponse(PersonChat& chat) {
  // This reply is put in the table and not sent. CurrentTarget is the partner by now, because
  // OnSendMsg has changed the target before it comes here.
  ShowMsg(chat, MakeTextMsg(DEF_CHAT::Type::Personal, ChatManager::Inst().CurrentTarget, TEXT::MESSAGE("NoReply")));
}

void Panel_ChatPerson::OnMenuClick() { ShowCommunicate(ChosenPartner()); }

void Panel_ChatPerson::OnAddClick() {
  // Needs a chosen partner; SetChatter switches the group Actions off while there is none.
  const auto chat = ChosenPartner();
  if (chat->IsKnown) AskToRemoveFriend(chat->Uid, chat->Name);
  else AddFriendIfRoom(Make<Friend>(chat->Uid, chat->Level));
}

void Panel_ChatPerson::OnCheckEquip() { ShowPlayerDetail(ChosenPartner()->Uid); }
void Panel_ChatPerson::OnInvitTeam() { TeamManager::InviteJoinTeam(ChosenPartner()->Uid, ChosenPartner()->Name); }
void Panel_ChatPerson::OnApplyTeam() { TeamManager::AskJoinTeam(0, ChosenPartner()->Uid, false, 0); }

// --- a partner

void ListItem_Chater::Init(Shared<PersonChat> chat) {
  // Stored first, as the steps below read it. They copy its state into the widgets, so a later
  // change of the partner shows when ResetHudList fills the rows again.
  mChat = std::move(chat);
  Listen(object).click = Bind(this, &ListItem_Chater::OnClick);
  OnSetIcon();
  SetOnLine(mChat->IsOnline);
  SetKnown(mChat->IsKnown);
  CheckFocus();
  UpdateEvent();
}

void ListItem_Chater::OnSetIcon() {
  auto face = Child<FaceIcon>("HeadIcon");
  face->Show(mChat->FaceUrl, ShownFace(mChat->Hud));
  face->SetLevel(mChat->Level);
}
void ListItem_Chater::SetOnLine(bool enable) { Child<FaceIcon>("HeadIcon")->SetOnline(enable); }
void ListItem_Chater::SetKnown(bool enable) {
  Child<Sprite>("ico")->SetSpriteName(enable ? "chater_friend" : "chater_nor");
}

void ListItem_Chater::CheckFocus() { Select(mChat->IsFocus); }
void ListItem_Chater::Select(bool enable) {
  Child("plain")->SetActive(!enable);
  Child("chosen")->SetActive(enable);
}

void ListItem_Chater::UpdateEvent() {
  Child("Red")->SetActive(mChat->EventNum > 0);
  // One new message gives a red mark without a number, five give a mark with "5", and none hides
  // the mark.
  Child<Label>("Red/RedNum")->SetText(mChat->EventNum > 1 ? ToText(mChat->EventNum) : "");
}

void ListItem_Chater::OnClick() {
  // A press on the partner who is already chosen changes nothing.
  if (!mChat->IsFocus) ChatManager::Inst().ChangeChatter(mChat->Uid);
}
