/*
 * Fills up to three slots with the other members of the team, slides them in and out, and acts on
 * the member whose slot was tapped. OnInit opens the widget, and OnInvalidate refills the slots
 * from TeamManager::myTeam or gives the place back through the hud when there is no team. Sliding
 * goes through Slide, where m_isAway overrules a wish to show. ShowPopMenu stores the chosen
 * member, and the button handlers work on that one. The answer timers are static and run on the
 * game manager's host, one name for each applicant.
 */
#include "hud/widget_team.h"

#include "app/game_manager.h"
#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_info.h"
#include "features/friends/friends.h"
#include "features/teams/team_manager.h"
#include "hud/friend_answers.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/friends.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/wait.h"

COMPONENT(Widget_Team)

bool Widget_Team::IsOpen = false;
// Slide sets it. It can be false while IsOpen is true, namely when the group has moved aside for
// something else.
bool Widget_Team::IsVisible = false;
// TeamAside is the x of the hidden group. IsTeamShow compares with exactly this value, so both
// must use the same constant.
static constexpr float TeamAside = -350, GroupY = 43;

void Widget_Team::Created() {
  hudGroup = Child("hudGroup");
  leaveBtn = Child("leave");
  popMenu = Child("PopList");
  popBg = Child<Sprite>("PopList/Sprite_bg");
  friendBtn = Child("PopList/grid/Sprite_Friend");
  equipBtn = Child("PopList/grid/Sprite_Equip");
  transferBtn = Child("PopList/grid/Sprite_Transfer");
  kickBtn = Child("PopList/grid/Sprite_Kick");
  popMenu->SetActive(false);
  Listen(leaveBtn).click = Bind(this, [this](Ptr<Object>) { OnLeaveBtnClick(); });
  Clicks({{"Friend", &Widget_Team::OnFriendBtnClick},
          {"Equip", &Widget_Team::OnEquipBtnClick},
          {"Transfer", &Widget_Team::OnTransferBtnClick},
          {"Kick", &Widget_Team::OnKickBtnClick}});
}

void Widget_Team::OnInit() {
  // Must be set before OnInvalidate, which calls DisableTeam only for an open widget.
  IsOpen = true;
  object->SetActive(true);
  OnInvalidate();
  // Without a team, OnInvalidate may have handed the place back; a widget left inactive by that
  // must not slide in.
  if (object->Active()) Show();
}
void Widget_Team::OnInvalidate() {
  if (!TeamManager::myTeam) {
    if (auto hud = UI::Hud(); hud && IsOpen && hud->team) hud->DisableTeam();
    return;
  }
  int slot = 0;
  for (auto& member : TeamManager::myTeam->memberList) {
    // The player takes no slot, and members beyond the third are passed over. In a team of four
    // with the player second, members 1, 3 and 4 get slots 0, 1 and 2.
    if (member->uid == PLAYER::current_character_uid || slot == Slots) continue;
    auto place = hudGroup->Child(slot++);
    place->SetActive(true);
    place->Get<Widget_TeamItem>()->OnInit(member);
  }
  // Slots without a member go off, or they would still show someone who has left.
  for (; slot < Slots; ++slot) hudGroup->Child(slot)->SetActive(false);
}

// --- sliding in and out

void Widget_Team::Slide(bool shown) {
  constexpr float Seconds = 0.3f;
  // While m_isAway is set, a request to show becomes one to hide, so OnInit can run at any time
  // without covering what took the place.
  shown = shown && !m_isAway;
  IsVisible = shown;
  Tween::Position(hudGroup, Seconds, {shown ? 0 : TeamAside, GroupY, 0});
  leaveBtn->SetActive(shown);
}
void Widget_Team::Show() { Slide(true); }
void Widget_Team::Hide() {
  popMenu->SetActive(false);
  Slide(false);
}
void Widget_Team::Rest() {
  // Goes first, so that an OnInvalidate without a team doesn't call DisableTeam for a widget that
  // already rests.
  IsOpen = false;
  Hide();
  object->SetActive(false);
}
// Passing false only lifts the block: the group stays aside until the next Show.
void Widget_Team::GiveWay(bool isAway) {
  m_isAway = isAway;
  if (isAway) Hide();
}
// A group on its way counts as shown, since only an x of exactly TeamAside means hidden.
bool Widget_Team::IsTeamShow() const {  // with all of its places taken
  const auto& slots = hudGroup->Children();
  return object->Active() && hudGroup->LocalPosition().x != TeamAside &&
         std::all_of(slots.begin(), slots.end(), [](Object* slot) { return slot->Active(); });
}

// --- what one can do with a member

void Widget_Team::ShowPopMenu(int index, Shared<TeamMember> member) {
  // The captain's menu is taller because it has two more buttons, transfer and kick.
  constexpr int Height = 145, HeightOfCaptain = 267;
  static constexpr Vector3 Places[Slots] = {{242, 54, 0}, {242, -18, 0}, {242, -90, 0}};
  // The index comes from the last character of the slot's name; a name that doesn't end in 1, 2 or
  // 3 falls outside Places and is dropped here.
  if (index < 0 || index >= Slots) return;
  // Kept after the menu closes, as the question about removing a friend is answered later. Sharing
  // it keeps the member alive even if the team's list is replaced.
  m_chosenMember = member;
  popMenu->SetActive(true);
  popMenu->SetLocalPosition(Places[index]);
  // Uses the same test as OnFriendBtnClick, so the label names what a tap will do.
  friendBtn->GetBelow<Label>()->SetText(TEXT::LABEL(Friends::GetFriend(member->uid) ? "delFriend" : "addFriend"));
  const bool leads = TeamManager::IsCaptain();
  popBg->SetHeight(leads ? HeightOfCaptain : Height);
  transferBtn->SetActive(leads);
  kickBtn->SetActive(leads);
}

void Widget_Team::OnFriendBtnClick() {
  popMenu->SetActive(false);
  // Three ways: a friend is removed after a question, anyone else is added at once, and if no more
  // can be added the player is only told so.
  if (Friends::GetFriend(m_chosenMember->uid)) {
    SOUND::PlaySound(SOUND_PATH::BtnClick6);
    UI::MessageBox_YesNo(Format(TEXT::MESSAGE("DoRemoveFriend"), m_chosenMember->name),
                         Bind(this, &Widget_Team::RemoveConfirm));
  } else if (Friends::CanAddFriend()) {
    Friend(m_chosenMember->uid).AddFriend(Bind(this, &Widget_Team::AddFriendResult));
  } else {
    UI::FloatingMessage("FriendFull");
  }
}
void Widget_Team::RemoveConfirm(bool isYes) {
  if (!isYes) return;
  Friend(m_chosenMember->uid).Remove(Bind(this, [](const PKS_ZC_REMOVE_FRIEND& m) {
    if (m.result != PKS_ZC_REMOVE_FRIEND::Result::SUCCESS) return;
    SOUND::PlaySound("Sound/system/pickup");
    UI::FloatingMessage("RemoveFriendSuccess");
  }));
}
void Widget_Team::AddFriendResult(const PKS_ZC_ADD_FRIEND& m) { TellFriendAdded(m); }

void Widget_Team::OnEquipBtnClick() {
  popMenu->SetActive(false);
  UI::Wait();
  ShowPlayerDetail(m_chosenMember->uid);
}
void Widget_Team::OnTransferBtnClick() {
  popMenu->SetActive(false);
  TeamManager::TransferCaptain(m_chosenMember->uid);
}
void Widget_Team::OnKickBtnClick() {
  popMenu->SetActive(false);
  TeamManager::KickMember(m_chosenMember->uid);
}
void Widget_Team::OnLeaveBtnClick() {
  // Refused here, without asking TeamManager.
  if (PLAYER::IsInDungeon) UI::FloatingMessage("CantLeaveTeamInDungeon");
  else TeamManager::QuitTeam();
}

// --- questions that answer themselves

TaskHandle Widget_Team::OnTransferCaptain(int applyUid) { return StartTimer(applyUid, false); }
TaskHandle Widget_Team::OnJoinTeam(int applyUid) { return StartTimer(applyUid, true); }
// Timers outlast the zone, or a player who asked just before a journey would get no answer.
static std::string TimerOf(int applyUid) { return "TeamRequest" + ToText(applyUid); }
TaskHandle Widget_Team::StartTimer(int applyUid, bool wantsToJoin) {
  // An applicant has at most one timer. Joining and transfer share the name, "TeamRequest7" for
  // uid 7, so a new request of either kind ends the earlier one and its time starts afresh.
  OnStopCoroutine(applyUid);
  return GameManager::Host().Start(TimerOf(applyUid), TeamManager::DoBoxTimer(applyUid, wantsToJoin));
}
void Widget_Team::OnStopCoroutine(int applyUid) { GameManager::Host().Stop(TimerOf(applyUid)); }
