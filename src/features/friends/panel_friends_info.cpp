/*
 * Shows one other player from a detail message: name, numbers, six places of equipment and a
 * standing figure. Init stores everything before the panel opens, OnOpen builds the figure from
 * the stored job and look, and OnClose destroys it. The player is held twice: m_friend is the
 * shared record through which requests go, and target is a copy made from the message for chatting
 * and for the test before a fight. One button either opens a chat or adds the player, depending on
 * m_friend.
 */
#include "features/friends/panel_friends_info.h"

#include "base/format.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/arena/jjc_manager.h"
#include "features/character/stage_figure.h"
#include "features/friends/friend_actions.h"
#include "features/friends/friends.h"
#include "features/friends/list_item_friends.h"
#include "hud/auto_hunt.h"
#include "hud/friend_answers.h"
#include "net/requests/friends.h"
#include "player/card_info.h"
#include "scene/map_manager.h"
#include "ui/item_cell.h"
#include "ui/notices.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"

COMPONENT(Panel_FriendsInfo)

void Panel_FriendsInfo::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Func", &Panel_FriendsInfo::OnFuncClick},
          {"Fight", &Panel_FriendsInfo::OnFightClick},
          {"mask", &Panel_FriendsInfo::OnCloseClick},
          {"Close", &Panel_FriendsInfo::OnCloseClick}});
}

// The other player's record must not be null, as ShowFunc and GetChaterInfo read it at once. The
// row may be null.
void Panel_FriendsInfo::Init(const PKS_ZC_FRIEND_DETAIL& msg, Shared<Friend> other, Ptr<ListItem_Friends> row) {
  m_friend = std::move(other);
  myItem = row;
  jobID = msg.jobId;
  // The places have a fixed order that StandFigure reads; those left at 0 get nothing from the
  // message.
  actorInfoAry = {0, 0, 0, msg.weapon, 0, msg.headTop, msg.headMiddle, 0, msg.mount, msg.root};

  const auto write = [&](std::string_view label, const char* key, const auto& value) {
    Child<Label>(label)->SetText(Format("{0}:{1}", TEXT::LABEL(key), value));
  };
  Child<Label>("Label_CharacterName")->SetText(msg.name);
  Child<Label>("Label_LevelContent")->SetText(Format("Lv{0}", msg.level));
  write("Label_Job", "Job", JobRow(msg.jobId).GetString("JobName"));
  write("Label_BattlePower", "BattlePower", msg.power);
  write("Label_Physical", "RecivePhysical", msg.hearts);
  write("Label_FDegree", "FriendlyDegree", msg.friendPoint);
  ShowEquipment(msg);
  ShowFunc();
  GetChaterInfo(msg);
}

void Panel_FriendsInfo::GetChaterInfo(const PKS_ZC_FRIEND_DETAIL& msg) {
  target = Friend(msg.uid, msg.level);
  target.name = msg.name;
  target.jobId = msg.jobId;
  // The online state is taken from the record; the other values here come from the message.
  target.isLogin = m_friend->isLogin;
}

void Panel_FriendsInfo::ShowEquipment(const PKS_ZC_FRIEND_DETAIL& msg) {
  constexpr int Places = 6;
  // Goes by place and not by the list, so a place without an item is drawn empty and loses what
  // the previous player wore there. If the message has only an item with index 2, cell 2 shows it
  // and cells 0, 1, 3, 4 and 5 are cleared.
  for (int place = 0; place < Places; ++place) {
    const auto worn = std::ranges::find(msg.equipList, place, &PKS_ZC_FRIEND_DETAIL::Equip::index);
    const Row row = worn == msg.equipList.end() ? Row() : ItemRow(worn->typeId);
    Child<ItemCell>(Format("Sprite_ico{0}", place))->Show(row ? LookOf(Share::CardInfo(row)) : ItemLook{});
  }
}

void Panel_FriendsInfo::ShowFunc() {
  Child<Label>("Sprite_Func/Label_Func")->SetText(TEXT::LABEL(m_friend->isMyFriend ? "ChatFriend" : "AddFriend"));
}

void Panel_FriendsInfo::OnOpen() {
  // Does nothing before the first Init, and doesn't build a second figure while one stands.
  if (!m_friend || characterObj) return;
  characterObj = StandFigure(jobID, actorInfoAry, Child("MainModel"), -116);
}

void Panel_FriendsInfo::OnClose() {
  if (characterObj) engine::Destroy(characterObj);
}

static bool LeaveArenaScreen() {
  // Remembered before closing, because the chat button has to know whether the arena was left:
  // only then are the music and overlay restored.
  const bool isOpen = UI::IsPanelVisible("Panel_Arena");
  if (isOpen) UI::FindPanel("Panel_Arena")->CloseAll();
  return isOpen;
}

void Panel_FriendsInfo::OnFuncClick() {
  if (m_friend->isMyFriend) {
    if (LeaveArenaScreen()) MapManager::RestoreMusicAndOverlay();
    return ChatWithFriend(target);
  }
  if (Friends::CanAddFriend()) m_friend->AddFriend(Bind(this, &Panel_FriendsInfo::AddFriendResult));
  else UI::FloatingMessage("FriendFull");
}

void Panel_FriendsInfo::AddFriendResult(const PKS_ZC_ADD_FRIEND& m) {
  TellFriendAdded(m);
  if (m.result == PKS_ZC_ADD_FRIEND::Result::FAILED && Friends::allFriends.Count() <= 50) UI::FloatingBox("其他错误");
  // The panel may show somebody else by the time of the answer, so the uid must match before the
  // record and the button change.
  if (m.result != PKS_ZC_ADD_FRIEND::Result::SUCCESS || m.friendUid != m_friend->uid) return;
  // The list's own record takes the stranger's place before ShowFunc reads isMyFriend from it.
  m_friend = Friends::GetFriend(m.friendUid);
  if (myItem) myItem->OnInvalidate();
  ShowFunc();
}

void Panel_FriendsInfo::OnFightClick() {
  if (!MayChallenge(target)) return;
  LeaveArenaScreen();
  // The wait is set up before the request goes out, so it is in place when the answer comes.
  JJCManager::AwaitFight();
  NET::GAME_REQ::Request_FigthWithFriend(m_friend->uid);
}
