// Three questions to the player: to join a team, to let somebody join, and to take the lead.
#include <map>

#include "base/format.h"
#include "config/text.h"
#include "features/dungeons/dungeon_store.h"
#include "features/teams/team_manager.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/teams.h"
#include "net/requests/teams.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"

namespace {

// Belongs together with inviterUid: a newer invitation destroys this box before it overwrites the
// uid, so an answer goes to the captain named on screen.
Ref<IPanel> lastInviteBox;
int inviterUid = 0;
std::map<int, Ref<IPanel>> applyPDic;  // the timed ones, by the applicant's uid; an offer of the lead by the player's

void RemoveApplyUid(int uid) {
  // The entry leaves the map before its box is destroyed. Without an entry, the panel is still
  // told to stop the coroutine of this uid.
  auto prompt = applyPDic.extract(uid);
  if (prompt && prompt.mapped()) Destroy(prompt.mapped()->object);
  Panel_PlayerInfoSimple::OnStopCoroutine(uid);
}

void AskInviteCallback(bool isYes, bool neverAgain) {
  // These two checks hold back a yes; a no is sent from any team or map.
  if (isYes && TeamManager::InTeam()) return UI::FloatingMessage("AlreadyInTeam");
  if (isYes && MapManager::CheckJoinTeam()) return UI::FloatingMessage("TeamInvalidMap");
  if (isYes) TeamManager::ForgetRequest();  // it joins this team instead
  // Listed once at most; OnAskInviteJoinTeam drops later invitations from this uid.
  if (neverAgain && !PLAYER::InviteBlackUIDList.Contains(inviterUid)) PLAYER::InviteBlackUIDList.push_back(inviterUid);
  NET::GAME_REQ::Request_AnswerInviteJoinTeam(isYes, inviterUid);
}

void AskJoinCallback(bool isYes, int applyUid) {
  if (!TeamManager::myTeam) return;
  if (TeamManager::myTeam->IsFull()) return UI::FloatingMessage("TeamFull");  // the timer refuses it
  NET::GAME_REQ::Request_AnswerJoinTeam(isYes, applyUid);
  RemoveApplyUid(applyUid);
}

void TransferCaptainCallback(bool isYes, int myUid) {
  NET::GAME_REQ::Request_AnswerTransferCaptain(isYes, myUid);
  RemoveApplyUid(myUid);
}

}  // namespace

Routine TeamManager::DoBoxTimer(int applyUid, bool isJoin) {
  // A box left alone for 30 seconds is answered for the player: an applicant is refused, the lead
  // is accepted. An answer by hand calls OnStopCoroutine through RemoveApplyUid.
  co_await Seconds(30);
  if (isJoin) AutoRefuse(applyUid);
  else AutoAccept();
}

void TeamManager::AutoRefuse(int applyUid) {
  NET::GAME_REQ::Request_AnswerJoinTeam(false, applyUid);
  RemoveApplyUid(applyUid);
}
// Takes the same path as a click on yes, so the prompt under the player's uid goes, too.
void TeamManager::AutoAccept() { TransferCaptainCallback(true, PLAYER::current_character_uid); }

// Each call erases the entry it is given, so begin() is asked for anew instead of stepping an
// iterator that has become invalid. No answers are sent.
void TeamManager::ClearApplyDic() {
  while (!applyPDic.empty()) RemoveApplyUid(applyPDic.begin()->first);
}

namespace NET::GAME_RES {

void OnAskInviteJoinTeam(const PKS_ZC_ASK_INVITE_JOIN_TEAM& m) {
  if (PLAYER::InviteBlackUIDList.Contains(m.captainUid)) return;
  if (lastInviteBox) Destroy(lastInviteBox->object);
  // The callback gets only the two answers, so it reads the captain's uid from here.
  inviterUid = m.captainUid;
  lastInviteBox = UI::MessageBox_YesNoCheckBox(
      Format(TEXT::MESSAGE("TeamInvite"), Format("{0}(Lv{1})", m.captainName, m.captainLevel)),
      TEXT::MESSAGE("RefuseInvite"), AskInviteCallback);
}

void OnAskJoinTeam(const PKS_ZC_ASK_JOIN_TEAM& m) {
  // A repeated request replaces the first one: its box and coroutine end before the new box takes
  // the entry.
  RemoveApplyUid(m.applyUid);
  const std::string who = m.applyName + Format(TEXT::MESSAGE("LevelIs"), m.applyLevel);
  applyPDic[m.applyUid] = UI::MessageBox_YesNo(Format(TEXT::MESSAGE("JoinTeam"), who), AskJoinCallback, m.applyUid);
  Panel_PlayerInfoSimple::OnJoinTeam(m.applyUid);
}

void OnASKTransferCaptain(const PKS_ZC_ASK_TRANSFER_CAPTAIN&) {
  const int uid = PLAYER::current_character_uid;
  RemoveApplyUid(uid);
  applyPDic[uid] = UI::MessageBox_YesNo("TeamTransCaptain", TransferCaptainCallback, uid);
  Panel_PlayerInfoSimple::OnTransferCaptain(uid);
}

}  // namespace NET::GAME_RES
