// Duels between players: the invitation with its answer, and the fight that the server works out and the client plays
// back.
#include "actors/actor.h"
#include "actors/actor_binding.h"
#include "app/game_manager.h"
#include "app/steps.h"
#include "base/format.h"
#include "config/text.h"
#include "features/arena/jjc_manager.h"
#include "features/dungeons/dungeon_store.h"
#include "features/friends/friend.h"
#include "features/teams/team_manager.h"
#include "net/requests/friends.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"

void Friend::AskFight() const {
  // Computed in 64 bits, so no pair of levels can overflow. Both bounds are allowed: at an own
  // level of 50, that is 35 to 60.
  const std::int64_t above = std::int64_t{level} - PLAYER::CurrentActorInfo()->level;
  if (above > 10 || above < -15) return UI::FloatingMessage("FightLevelLimit");
  if (TeamManager::InTeam()) return UI::FloatingMessage("FightTeamLimit");
  UI::FloatingMessage("SendForFight");
  NET::GAME_REQ::Request_PVPChallenge(uid);
}

namespace {

// An invitation that waits for the player's answer. It ends with its box and its countdown.
class DuelInvitation : public Tracked {
 public:
  // Holds the one invitation that is being asked. Clearing it gives up this hold on the object.
  static inline Shared<DuelInvitation> open;

  explicit DuelInvitation(int inviter) : inviterUid(inviter) {}
  void Ask(const std::string& inviterName) {
    msgBox = UI::MessageBox_YesNoCheckBox(Format(TEXT::MESSAGE("InviteFun"), inviterName),
                                          TEXT::MESSAGE("RefuseInvite"), Bind(this, &DuelInvitation::MsgBoxCallback));
    GameManager::Host().Start(DoBoxTimer(this));
  }
  void Refuse() {
    CloseBox();
    Answer(false);
  }
  // A player who invites again meanwhile gets a single answer.
  void MakeWay(int nextInviter) {
    // The same inviter's old box closes without an answer, since the new box will give it. Anybody
    // else is refused now.
    if (nextInviter == inviterUid) CloseBox();
    else Refuse();
  }

 private:
  void CloseBox() {
    if (msgBox) engine::Destroy(msgBox->object);
  }
  static Routine DoBoxTimer(Ref<DuelInvitation> invitation) {
    constexpr float SecondsToAnswer = 30;
    co_await Seconds(SecondsToAnswer);
    // The reference is tested after the wait, because the invitation may have been answered and
    // dropped within the 30 seconds.
    if (invitation) invitation->Refuse();
  }
  void MsgBoxCallback(bool isYes, bool isChecked) {
    auto player = PLAYER::CurrentActor();
    const bool isTransformed = player && player->isTransformer;
    if (isTransformed) UI::FloatingMessage("TransformerLimit");
    // The tick counts with either button, so a player can accept this duel and still mute the
    // inviter.
    if (isChecked && !PLAYER::FunBlackUIDList.Contains(inviterUid)) PLAYER::FunBlackUIDList.push_back(inviterUid);
    // A transformed player declines even after pressing yes.
    Answer(isYes && !isTransformed);
  }
  void Answer(bool agree) {
    // The uid is read before open is cleared, as that may destroy this object. Nothing may use a
    // member afterwards.
    NET::GAME_REQ::Request_AnswerPVPChallenge(agree, inviterUid);
    open = nullptr;
  }

  int inviterUid;
  Ref<IPanel> msgBox;
};

}  // namespace

void CharacterEnd::Duels() { DuelInvitation::open = nullptr; }

namespace NET::GAME_RES {

void OnAskPVPChallenge(const PKS_ZC_ASK_PVP_CHALLENGE& m) {
  // A muted inviter gets no reply at all, not even a refusal.
  if (PLAYER::FunBlackUIDList.Contains(m.sourceUid)) return;
  // The local copy keeps the earlier invitation alive while its refusal clears open.
  if (auto earlier = DuelInvitation::open) earlier->MakeWay(m.sourceUid);
  DuelInvitation::open = Make<DuelInvitation>(m.sourceUid);
  DuelInvitation::open->Ask(m.sourceName);
}

void OnPVPChallenge(const PKS_ZC_PVP_CHALLENGE& m) {
  // Only a refusal is announced here.
  if (!m.agree) UI::FloatingBox(Format(TEXT::MESSAGE("RefuseFun"), m.destName));
}

void OnFriendChallenge(const PKS_ZC_FRIEND_CHALLENGE& m) {
  for (auto name : {"Panel_Friends", "Panel_FriendsInfo"})
    if (auto screen = UI::FindPanel(name)) screen->CloseAll();
  JJCManager::Init({m.info1, m.info2, m.script1, m.script2}, false);
}

}  // namespace NET::GAME_RES
