// Stand-ins for what the HUD's smaller widgets call of features that are not there yet.
#include "base/not_built.h"
#include "features/camps/camp_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "features/character/panel_player_detail_info.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_message.h"
#include "features/chat/chat_screens.h"
#include "features/family/family_manager.h"
#include "features/family/family_party_rewards.h"
#include "features/friends/friends.h"
#include "features/pets/pet_preview.h"
#include "features/shop/exchanger.h"
#include "features/shop/panel_buy_coin.h"
#include "features/teams/team_manager.h"
#include "net/messages/friends.h"
#include "net/messages/shop.h"

// The name is taken with its parameter list, so NOT_BUILT receives both as one string. What
// follows is the value to return; void functions leave it out, which gives a plain return. Commas
// are harmless inside the parentheses of the parameters, but one in the result type would split
// the arguments.
#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }
// A weak definition gives way to an ordinary one at link time, without a clash over the duplicate.
#define MISSING_VALUE __attribute__((weak))

// Chat
MISSING(void, ChatManager::SendMessage(Shared<TextMsgData>))
MISSING(void, ShowChat(DEF_CHAT::Type))
MISSING(void, ShowPrivateChat())

// Quests

// Camps and the family
MISSING_VALUE int CampManager::LastGemId = 0;
MISSING(bool, CampManager::CanReceiveBuildMession(), false)
MISSING(CampBattleManager::State, CampBattleManager::CurState(), State::Clean)
MISSING_VALUE List<HonorBattleManager::RankInfo> HonorBattleManager::RankInfos;
// missing_neighbours.cpp defines this function as well, so a change belongs in both places.
MISSING(void, FamilyDungeonManager::RequestLeaveDungeon())

// Friends and teams
MISSING_VALUE List<Shared<Friend>> Friends::allFriends;
MISSING_VALUE Shared<Friend> Panel_PlayerDetailInfo::player;
// Every id gives null, so callers have to check before they use the friend.
MISSING(Shared<Friend>, Friends::GetFriend(int), nullptr)
MISSING(bool, Friends::CanAddFriend(), true)
MISSING(void, Friends::GetDetail(int, Callback<void(const PKS_ZC_PLAYER_DETAIL_INFO&)>))
STUB Friend::Friend(const PKS_ZC_PLAYER_DETAIL_INFO& info) : Friend(info.uid, info.level) {}
// The callback is dropped without being called, so whatever a caller does in it does not happen.
// The same goes for Remove and GetDetail.
MISSING(void, Friend::AddFriend(Callback<void(const PKS_ZC_ADD_FRIEND&)>))
MISSING(void, Friend::Remove(Callback<void(const PKS_ZC_REMOVE_FRIEND&)>))
MISSING(void, Friend::AskFight())
MISSING(void, Friend::SetEquipProp(const PKS_ZC_PLAYER_DETAIL_INFO&))
MISSING_VALUE Shared<Team> TeamManager::myTeam;
MISSING(void, TeamManager::AskJoinTeam(int, int, bool, int))
MISSING(void, TeamManager::InviteJoinTeam(int, const std::string&))
MISSING(void, TeamManager::TransferCaptain(int))
MISSING(void, TeamManager::KickMember(int))
MISSING(void, TeamManager::QuitTeam())
MISSING(void, TeamManager::FollowCaptain())
STUB Routine TeamManager::DoBoxTimer(int, bool) {
  // Written out by hand because a Routine needs co_return to be a coroutine; the macro's plain
  // return would not do.
  NOT_BUILT("TeamManager::DoBoxTimer");
  co_return;
}
MISSING(void, ShowPetPreview(int))
