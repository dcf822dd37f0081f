/*
 * Fills two kinds of rows: one for a friend or stranger, whose two buttons depend on a mode, and
 * one for a heart, whose single button collects it and later returns it. Init keeps the shared
 * Friend record, writes the labels and ties the taps to handlers. The handlers send requests
 * through that record, and static functions take the answers, so an answer needs nothing from the
 * row. The rows don't redraw themselves after an answer; they show new values when Init or Switch
 * runs again.
 */
#include "features/friends/list_item_friends.h"

#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/chat/chat_screens.h"
#include "features/friends/friend_actions.h"
#include "features/friends/friends.h"
#include "features/friends/panel_friends.h"
#include "features/wedding/lover_info.h"
#include "hud/friend_answers.h"
#include "scene/sound.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/usable.h"
#include "ui/wait.h"

COMPONENT(ListItem_Friends)
COMPONENT(ListItem_FriendsLove)

// --- a friend or a stranger

void ListItem_Friends::Init(Shared<Friend> info, Mode mode) {
  myInfo = std::move(info);
  Listen(object).click = Bind(this, &ListItem_Friends::FriendDetail);

  auto face = Child<FaceIcon>("Face");
  face->Show(myInfo->faceurl, myInfo->FaceIcon());
  face->SetLevel(myInfo->level);
  face->SetOnline(myInfo->isLogin);
  Child<Label>("Label_Name")->SetText(myInfo->name);
  Child<Label>("Label_Power")
      ->SetText(Format("[FFE7D0]{0}:[-][FCDE65]{1}[-]", TEXT::LABEL("BattlePower"), myInfo->power));
  const std::string online = "[57A957]" + TEXT::LABEL("FamilyOnline");
  // The time label has two forms: the green online text, or the time since the last login followed
  // by the offline word.
  Child<Label>("Label_Time")->SetText(myInfo->isLogin ? online : myInfo->LastLoginTime() + TEXT::LABEL("OffLine"));
  const auto lover = WeddingManager::GetLoverInfo();
  // Without a lover the icon is switched off, which also clears it when the row showed the lover
  // before.
  Child("loverIcon")->SetActive(lover && lover->loverUid == myInfo->uid);
  Switch(mode);
}

// The defaults come first and the mode changes them afterwards. The left button starts as the
// fight button and is hidden only while friends are being removed; Chat then overwrites it. Moving
// the defaults below the switch would undo what the modes set.
void ListItem_Friends::Switch(Mode mode) {
  UI::SetUsable(Child("Sprite_Func"), true);
  Child("Sprite_Fight")->SetActive(mode != Mode::Delete);
  SetButton("Sprite_Fight", "arena", "FightFriend", &ListItem_Friends::OnFightClick);
  switch (mode) {
    case Mode::Heart: return EnableHeart();
    case Mode::Stranger: return EnableAdd();
    case Mode::Delete: return EnableDelete();
    case Mode::Chat: return EnableChat();
  }
}

// A heart already sent greys the button and changes its icon and caption, but the handler stays
// the same and ignores the tap by looking at isSendHeart itself.
void ListItem_Friends::EnableHeart() {
  const bool isSent = myInfo->isSendHeart;
  SetButton("Sprite_Func", isSent ? "love_gray" : "heart", isSent ? "HeartSent" : "SendHeart",
            &ListItem_Friends::OnSendLoveClick);
  UI::SetGrey(Child("Sprite_Func"), isSent);
}
void ListItem_Friends::EnableAdd() {
  SetButton("Sprite_Func", "friendAdd", "AddFriend", &ListItem_Friends::AddFriend);
  // The lists of nearby or found players can include somebody who is a friend already, so the
  // button is greyed from the start.
  if (Friends::GetFriend(myInfo->uid)) OnInvalidate();
}
void ListItem_Friends::EnableDelete() {
  SetButton("Sprite_Func", "friendDel", "FriendRemove", &ListItem_Friends::RemoveFriend);
}
// Borrows the heart button from EnableHeart and turns only the other one, set to fight by Switch,
// into the chat button.
void ListItem_Friends::EnableChat() {
  EnableHeart();
  SetButton("Sprite_Fight", "chat", "ChatFriend", &ListItem_Friends::OnChatClick);
}
void ListItem_Friends::OnInvalidate() { UI::SetGrey(Child("Sprite_Func"), true); }

// The button needs children named "icon" and "Label". The click is a member function of this row,
// so it acts on whatever myInfo holds when the tap comes.
void ListItem_Friends::SetButton(std::string_view name, std::string_view icon, std::string_view captionKey,
                                 void (ListItem_Friends::*click)()) {
  auto button = Child(name);
  button->Find("icon")->Get<Sprite>()->SetSpriteName(icon);
  button->Find("Label")->Get<Label>()->SetText(TEXT::LABEL(captionKey));
  Clicks({{name, click}});
}

// Grey buttons keep their taps, or these would be taps on the row, which opens a menu.
void ListItem_Friends::AddFriend() {
  if (!Friends::GetFriend(myInfo->uid)) AddFriendIfRoom(myInfo);
}

void ListItem_Friends::OnSendLoveClick() {
  if (!myInfo->isSendHeart) myInfo->SendHeart(SendLoveResult);
}
void ListItem_Friends::SendLoveResult(const PKS_ZC_SEND_HEART& m) {
  if (m.result == PKS_ZC_SEND_HEART::RESULT::SUCCESS) UI::FloatingMessage("SendHeartSuccess", {.width = 600});
  else UI::FloatingMessage("SendHeartFail");
}

void ListItem_Friends::RemoveFriend() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  // The question holds its own reference to the record. If the row is filled with another friend
  // before the answer, the one named in the question is still the one removed.
  UI::MessageBox_YesNo(Format(TEXT::MESSAGE("DoRemoveFriend"), myInfo->name),
                       Bind(this, [leaving = myInfo](bool isYes) { RemoveConfirm(isYes, *leaving); }));
}
void ListItem_Friends::RemoveConfirm(bool isYes, Friend& leaving) {
  if (isYes) leaving.Remove(RemoveResult);
}
void ListItem_Friends::RemoveResult(const PKS_ZC_REMOVE_FRIEND& m) {
  // The screen is told before the result is looked at, so a refused removal also ends the removal
  // mode. If the screen doesn't exist, only the sound and the message remain.
  if (auto screen = UI::GetPanelExist<Panel_Friends>()) {
    screen->isInvalidateDelete = true;
    screen->Invalidate();
  }
  if (m.result != PKS_ZC_REMOVE_FRIEND::Result::SUCCESS) return;
  SOUND::PlaySound("Sound/system/pickup");
  UI::FloatingMessage("RemoveFriendSuccess");
}

void ListItem_Friends::OnFightClick() {
  if (MayChallenge(*myInfo)) myInfo->AskFight();
}

void ListItem_Friends::OnChatClick() {
  SOUND::PlaySound("Sound/system/button_pick_up");
  ChatWithFriend(*myInfo);
}

void ListItem_Friends::FriendDetail() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  ShowCommunicate(AsChatPartner(*myInfo));
}

// --- a heart

void ListItem_FriendsLove::Init(Shared<Friend> info) {
  myInfo = std::move(info);
  // isReceiveHeart picks the handler here, once, so the row needs another Init after the heart is
  // collected. The states run: not collected, "HeartCollect" with OnReceiveClick; collected but
  // not returned, "HeartReturn" with OnSendClick; both done, "HeartReturned" on a button that
  // can't be used.
  Clicks(
      {{"Func", myInfo->isReceiveHeart ? &ListItem_FriendsLove::OnSendClick : &ListItem_FriendsLove::OnReceiveClick}});
  Listen(object).click = Bind(this, &ListItem_FriendsLove::FriendDetail);
  Child<Label>("Label_Name")->SetText(myInfo->name);
  Child<FaceIcon>("Face")->Show(myInfo->faceurl, myInfo->FaceIcon());
  Child<Label>("Label_FriendlyDegree")->SetText(TEXT::LABEL("FriendlyDegree") + "+" + ToText(Friends::FriendDegree()));
  const char* caption = "HeartCollect";
  if (myInfo->isReceiveHeart) caption = myInfo->isSendHeart ? "HeartReturned" : "HeartReturn";
  Child<Label>("Sprite_Func/Label_FuncTxt")->SetText(TEXT::LABEL(caption));
  UI::SetUsable(Child("Sprite_Func"), !myInfo->isReceiveHeart || !myInfo->isSendHeart);
}

void ListItem_FriendsLove::OnReceiveClick() {
  if (Friends::CanReceiveHeart()) myInfo->ReceiveHeart(ReceiveHeartResult);
  else UI::FloatingMessage("ReceiveHeartFail");
}
void ListItem_FriendsLove::ReceiveHeartResult(const PKS_ZC_RECEIVE_HEART& m) {
  if (m.result == PKS_ZC_RECEIVE_HEART::RESULT::SUCCESS) UI::FloatingMessage("ReceiveHeartSuccess", {.width = 600});
  else UI::FloatingMessage("ReceiveHeartFail");
}

void ListItem_FriendsLove::OnSendClick() {
  // The day's limit is tested before anything is sent, and a player who has reached it gets the
  // same words as for a failed heart.
  if (!Friends::CanSendHeart()) return UI::FloatingMessage("SendHeartFail");
  // The name is copied now, because myInfo may be another player's record when the answer needs
  // it.
  myInfo->SendHeart(Bind(this, [name = myInfo->name](const PKS_ZC_SEND_HEART& m) { SendLoveResult(m, name); }));
}
// Unlike the answer in the friends' row, this one tells a deleted player from a failure, and the
// failure names the player. Other results pass without a message.
void ListItem_FriendsLove::SendLoveResult(const PKS_ZC_SEND_HEART& m, const std::string& name) {
  using enum PKS_ZC_SEND_HEART::RESULT;
  if (m.result == SUCCESS) UI::FloatingMessage("SendHeartSuccess", {.width = 600});
  if (m.result == DELETED) UI::FloatingMessage("CantAddFriendImmed");
  if (m.result == FAILED) UI::FloatingBox(Format(TEXT::MESSAGE("CantAddAndSend"), name));
}

void ListItem_FriendsLove::FriendDetail() {
  UI::Wait();
  ShowPlayerDetail(myInfo->uid);
}
