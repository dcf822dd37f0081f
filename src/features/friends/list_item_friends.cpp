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
  m_mode = mode;
  Clicks({{"Func", &ListItem_Friends::OnFuncClick}, {"Fight", &ListItem_Friends::OnFightClick}});
  Listen(object).click = Bind(this, &ListItem_Friends::FriendDetail);

  auto face = Child<FaceIcon>("Face");
  face->Show(myInfo->faceurl, myInfo->FaceIcon());
  face->SetLevel(myInfo->level);
  face->SetOnline(myInfo->isLogin);
  Child<Label>("Label_Name")->SetText(myInfo->name);
  Child<Label>("Label_Power")
      ->SetText(Format("[FFE7D0]{0}:[-][FCDE65]{1}[-]", TEXT::LABEL("BattlePower"), myInfo->power));
  const std::string online = "[57A957]" + TEXT::LABEL("FamilyOnline");
  Child<Label>("Label_Time")->SetText(myInfo->isLogin ? online : myInfo->LastLoginTime() + TEXT::LABEL("OffLine"));
  const auto lover = WeddingManager::GetLoverInfo();
  Child("loverIcon")->SetActive(lover && lover->loverUid == myInfo->uid);

  auto func = Child("Sprite_Func");
  UI::SetUsable(func, true);
  if (mode == Mode::Delete) {
    ShowButton("Sprite_Func", "friendDel", "FriendRemove");
  } else if (mode == Mode::Stranger) {
    ShowButton("Sprite_Func", "friendAdd", "AddFriend");
    UI::SetUsable(func, !Friends::GetFriend(myInfo->uid));
  } else {
    if (myInfo->isSendHeart) ShowButton("Sprite_Func", "love_gray", "HeartSent");
    else ShowButton("Sprite_Func", "heart", "SendHeart");
    UI::SetUsable(func, !myInfo->isSendHeart);
  }
  Child("Sprite_Fight")->SetActive(mode != Mode::Delete);
  if (mode == Mode::Chat) ShowButton("Sprite_Fight", "chat", "ChatFriend");
  else ShowButton("Sprite_Fight", "arena", "FightFriend");
}

void ListItem_Friends::ShowButton(std::string_view name, std::string_view icon, std::string_view captionKey) {
  auto button = Child(name);
  button->Find("icon")->Get<Sprite>()->SetSpriteName(icon);
  button->Find("Label")->Get<Label>()->SetText(TEXT::LABEL(captionKey));
}

void ListItem_Friends::OnFuncClick() {
  if (m_mode == Mode::Stranger) return AddFriendIfRoom(myInfo);
  if (m_mode == Mode::Delete) return RemoveFriend();
  myInfo->SendHeart([](const PKS_ZC_SEND_HEART& m) {
    if (m.result == PKS_ZC_SEND_HEART::RESULT::SUCCESS) UI::FloatingMessage("SendHeartSuccess", {.width = 600});
    else UI::FloatingMessage("SendHeartFail");
  });
}

// The row may show somebody else by the time of the answer.
void ListItem_Friends::RemoveFriend() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::MessageBox_YesNo("DoRemoveFriend", Bind(this, [leaving = myInfo](bool isYes) {
                         if (!isYes) return;
                         leaving->Remove([](const PKS_ZC_REMOVE_FRIEND& m) {
                           if (m.result != PKS_ZC_REMOVE_FRIEND::Result::SUCCESS) return;
                           SOUND::PlaySound("Sound/system/pickup");
                           UI::FloatingMessage("RemoveFriendSuccess");
                         });
                       }));
}

void ListItem_Friends::OnFightClick() {
  if (m_mode != Mode::Chat) {
    if (MayChallenge(*myInfo)) myInfo->AskFight();
    return;
  }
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
  Clicks({{"Func", &ListItem_FriendsLove::OnFuncClick}});
  Listen(object).click = Bind(this, &ListItem_FriendsLove::FriendDetail);
  Child<Label>("Label_Name")->SetText(myInfo->name);
  Child<Label>("Label_FriendlyDegree")->SetText(TEXT::LABEL("FriendlyDegree") + "+" + ToText(Friends::FriendDegree()));
  const char* caption = "HeartCollect";
  if (myInfo->isReceiveHeart) caption = myInfo->isSendHeart ? "HeartReturned" : "HeartReturn";
  Child<Label>("Sprite_Func/Label_FuncTxt")->SetText(TEXT::LABEL(caption));
  UI::SetUsable(Child("Sprite_Func"), !myInfo->isReceiveHeart || !myInfo->isSendHeart);
}

void ListItem_FriendsLove::OnFuncClick() {
  if (!myInfo->isReceiveHeart) {
    if (!Friends::CanReceiveHeart()) return UI::FloatingMessage("ReceiveHeartFail");
    return myInfo->ReceiveHeart([](const PKS_ZC_RECEIVE_HEART& m) {
      if (m.result == PKS_ZC_RECEIVE_HEART::RESULT::SUCCESS) UI::FloatingMessage("ReceiveHeartSuccess", {.width = 600});
      else UI::FloatingMessage("ReceiveHeartFail");
    });
  }
  if (!Friends::CanSendHeart()) return UI::FloatingMessage("SendHeartFail");
  myInfo->SendHeart(Bind(this, [name = myInfo->name](const PKS_ZC_SEND_HEART& m) {
    using enum PKS_ZC_SEND_HEART::RESULT;
    if (m.result == SUCCESS) UI::FloatingMessage("SendHeartSuccess", {.width = 600});
    if (m.result == DELETED) UI::FloatingMessage("CantAddFriendImmed");
    if (m.result == FAILED) UI::FloatingBox(Format(TEXT::MESSAGE("CantAddAndSend"), name));
  }));
}

void ListItem_FriendsLove::FriendDetail() {
  UI::Wait();
  ShowPlayerDetail(myInfo->uid);
}
