/*
 * Offers the steps that screens share when they act on another player: adding, removing,
 * challenging and chatting. Limits that the client knows are checked first, so a hopeless request
 * never leaves and the player reads the reason at once. Where the server has to decide, the
 * message waits for its answer.
 */
#include "features/friends/friend_actions.h"

#include "base/format.h"
#include "config/text.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_screens.h"
#include "features/friends/friends.h"
#include "hud/friend_answers.h"
#include "player/actor_info.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"

void AddFriendIfRoom(Shared<Friend> other) {
  if (!Friends::CanAddFriend()) return UI::FloatingMessage("FriendFull");
  if (Friends::GetFriend(other->uid)) return UI::FloatingMessage("AlreadyisFriend");
  other->AddFriend([](const PKS_ZC_ADD_FRIEND& m) { TellFriendAdded(m); });
}

void AskToRemoveFriend(int uid, std::string_view name) {
  UI::MessageBoxInfo1(Format(TEXT::MESSAGE("RemoveFriendConfirm"), name), "MESSAGE_YES", "MESSAGE_NO", false, "UI",
                      Bind(&ChatManager::Inst(), [uid](bool isYes) {
                        if (!isYes) return;
                        // This short-lived record only carries the uid. The request keeps a copy
                        // of it until the answer arrives.
                        Friend(uid).Remove([](const PKS_ZC_REMOVE_FRIEND& m) {
                          if (m.result != PKS_ZC_REMOVE_FRIEND::Result::SUCCESS) return;
                          UI::FloatingMessage("RemoveFriendSuccess");
                          // The list is fetched again only while the screen that shows it is
                          // visible.
                          if (UI::IsPanelVisible("Panel_Friends")) Friends::GetAllFriends(nullptr);
                        });
                      }));
}

bool MayChallenge(const Friend& other) {
  const int own = PLAYER::CurrentActorInfo()->level;
  const bool isUnlocked = Verification::Verify(LIMIT::Duels);
  // Both bounds are exclusive: at an own level of 50, players from 36 to 59 may be challenged.
  if (isUnlocked && other.level > own - 15 && other.level < own + 10) return true;
  UI::FloatingMessage(isUnlocked ? "Thelevelbeyondrange" : "Function_Closed");
  return false;
}

Shared<PersonChat> AsChatPartner(const Friend& other) {
  const auto known = Friends::GetFriend(other.uid);
  auto chat = Make<PersonChat>();
  chat->Uid = other.uid;
  chat->Name = other.name;
  chat->Level = other.level;
  chat->Hud = other.FaceIcon();
  chat->IsKnown = known != nullptr;
  // The record in the friend list goes before the one passed in, which may come from a message
  // without the online state.
  chat->IsOnline = known ? known->isLogin : other.isLogin;
  chat->FaceUrl = known ? known->faceurl : other.faceurl;
  return chat;
}

void ChatWithFriend(const Friend& other) {
  const auto partner = AsChatPartner(other);
  for (auto name : {"Panel_Friends", "Panel_FriendsInfo", "Panel_ChatAbove"})
    if (auto screen = UI::FindPanel(name)) screen->SetVisible(false);
  ShowPrivateChat(partner);
}
