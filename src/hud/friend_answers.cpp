/*
 * Turns answers about other players into notices or into the panel with their details.
 * ShowPlayerDetail hands ShowDetail over as the callback for its request.
 */
#include "hud/friend_answers.h"

#include "config/game_constants.h"
#include "features/character/panel_player_detail_info.h"
#include "features/friends/friends.h"
#include "net/messages/friends.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

void TellFriendAdded(const PKS_ZC_ADD_FRIEND& m) {
  constexpr int ListIsFull = 51;
  using Result = PKS_ZC_ADD_FRIEND::Result;
  if (m.result == Result::SUCCESS) UI::FloatingMessage("AddFriendSuccess");
  if (m.result == Result::DELETED) UI::FloatingMessage("CantAddFriendImmed");
  // The result gives no reason, so the length of the player's own list decides. Other failures
  // pass without a notice.
  if (m.result == Result::FAILED && Friends::allFriends.Count() >= ListIsFull) UI::FloatingMessage("FriendFull");
}

static void ShowDetail(const PKS_ZC_PLAYER_DETAIL_INFO& m) {
  UI::ReleaseWait();
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  auto known = Friends::GetFriend(m.uid);
  if (known) known->SetEquipProp(m);
  // A friend keeps its one object, just brought up to date; anyone else gets a new one. It is set
  // before the panel is shown.
  Panel_PlayerDetailInfo::player = known ? known : base::Make<Friend>(m);
  if (UI::IsWanted<Panel_PlayerDetailInfo>()) UI::SetVisiblePanel<Panel_PlayerDetailInfo>(true);
}
void ShowPlayerDetail(int uid) { Friends::GetDetail(uid, ShowDetail); }
