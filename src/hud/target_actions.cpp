// What one can do with another player: the list beside the target's card.
#include "app/refresh_timer.h"
#include "base/format.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/widgets/sprite.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_screens.h"
#include "features/friends/friend_actions.h"
#include "features/friends/friends.h"
#include "features/teams/team_manager.h"
#include "hud/friend_answers.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_hud_target.h"
#include "net/messages/friends.h"
#include "player/actor_info.h"
#include "ui/message_box.h"
#include "ui/notices.h"

namespace {
using Card = Widget_Hud_Target;

// Closes the target's card as well as the list. The actions that stay with the target close only
// the list.
void HideHud(Card& card) {
  if (auto hud = UI::Hud()) hud->notInvalidate_TargetHud();
  card.popList->SetActive(false);
}

void OnChat(Card& card) {
  const Actor_Info& target = *card.TargetInfo;
  auto chat = base::Make<PersonChat>();
  chat->Uid = target.uid;
  chat->Name = target.name;
  chat->Level = target.level;
  chat->Hud = target.hudIcon;
  chat->TimeStamp = RefreshTimer::GetSyncTime();
  chat->IsOnline = true;
  HideHud(card);
  ShowPrivateChat(chat);
}

void OnFriend(Card& card) {
  const int uid = card.TargetInfo->uid;
  card.popList->SetActive(false);
  // One button both adds and removes. ShowPopList picks its picture by the same test, so the two
  // must change together.
  if (Friends::GetFriend(uid)) AskToRemoveFriend(uid, card.TargetInfo->name);
  else Friend(uid).AddFriend([](const PKS_ZC_ADD_FRIEND& m) { TellFriendAdded(m); });
}

void OnJoinTeam(Card& card) {
  card.popList->SetActive(false);
  if (TeamManager::AskJoinTeam(0, card.TargetInfo->uid, false, 0)) UI::FloatingMessage("TeamJoinWait", {.width = 600});
}
void OnInviteTeam(Card& card) {
  card.popList->SetActive(false);
  TeamManager::InviteJoinTeam(card.TargetInfo->uid, card.TargetInfo->name);
}
void OnShowEquip(Card& card) {
  card.popList->SetActive(false);
  ShowPlayerDetail(card.TargetInfo->uid);
}
void OnFight(Card& card) {
  card.popList->SetActive(false);
  Friend(card.TargetInfo->uid, card.TargetInfo->level).AskFight();
}

void OnForbid(Card& card) {
  // Copied now, because the answer comes later and the card may hold another target by then. The
  // uid that gets blocked is the one whose name was in the question.
  const int uid = card.TargetInfo->uid;
  UI::MessageBox_YesNo(Format(TEXT::MESSAGE("ForbidConfirm"), card.TargetInfo->name),
                       Bind(&card, [&card, uid](bool isYes) {
                         // Tested when the answer comes, so a player who has been blocked
                         // meanwhile gets no second entry and no second notice.
                         if (!isYes || BlockList::Has(uid)) return;
                         BlockList::Add(uid);
                         UI::FloatingMessage("ForbidPlayerSuccess");
                         HideHud(card);
                       }));
}

// Each row ties a path below popList to what a click there does. InitBtnEvents walks the table, so
// a new action needs a function and a row.
constexpr struct {
  const char* button;
  void (*act)(Card&);
} Actions[] = {{"grid/Sprite_Chat", OnChat},           {"grid/Sprite_Friend", OnFriend},
               {"grid/Sprite_JoinTeam", OnJoinTeam},   {"grid/Sprite_InviteTeam", OnInviteTeam},
               {"grid/Sprite_ShowEquip", OnShowEquip}, {"grid/Sprite_Fight", OnFight},
               {"grid/Sprite_Forbid", OnForbid}};
}  // namespace

void Widget_Hud_Target::InitBtnEvents() {
  // A button that the list lacks is skipped. The functions read TargetInfo at the click, not here,
  // so the bindings stay right when the card changes its target.
  for (auto& action : Actions)
    if (auto button = popList->Find(action.button))
      Listen(button).click = Bind(this, [this, act = action.act](Ptr<Object>) { act(*this); });
}
void Widget_Hud_Target::ShowPopList() {
  popList->SetActive(true);
  // Chosen at opening, because the friendship may differ from one target to the next.
  friendBtn->SetSpriteName(Friends::GetFriend(TargetInfo->uid) ? "friendDel" : "friendAdd");
}
