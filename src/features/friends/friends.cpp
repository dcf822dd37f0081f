#include "features/friends/friends.h"

#include "app/steps.h"
#include "base/format.h"
#include "base/ordered_map.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/chat/chat_manager.h"
#include "features/friends/chatters.h"
#include "features/wedding/lover_info.h"
#include "net/handlers.h"
#include "net/requests/friends.h"
#include "notify/red_event_manager.h"
#include "ui/notices.h"

namespace Friends {

List<Shared<Friend>> allFriends, allNearby, heartList;
Signal<> Changed, HeartCame;

namespace {

// The requests of one kind that wait for their answers, by the uid that they are about.
template <class Answer>
class Requests {
 public:
  struct Request {
    Shared<Friend> about;  // none: nobody has asked
    Callback<void(const Answer&)> callback;
  };
  void Add(Friend& about, Callback<void(const Answer&)> callback) {
    const bool isShared = about.GetLife()->owners > 0;
    m_waiting.Set(about.uid, {isShared ? Shared<Friend>(&about) : Make<Friend>(about), std::move(callback)});
  }
  Request Take(int uid) {
    Request request = m_waiting.Contains(uid) ? m_waiting.At(uid) : Request{};
    m_waiting.Remove(uid);
    return request;
  }

 private:
  OrderedMap<int, Request> m_waiting;
};

struct FriendsState {
  int sendHeartCnt = 0, receiveHeartCnt = 0;
  DateTime lastOpenTime;
  bool isShowRedDot = false;
  Callback<void(const PKS_ZC_FRIEND_LIST&)> friendListCallback;
  Callback<void(const PKS_ZC_PLAYER_NEARBY&)> nearbyCallback;
  Callback<void(const PKS_ZC_HEART_LIST&)> heartListCallback;
  Callback<void(const PKS_ZC_PLAYER_DETAIL_INFO&)> detailCallback;
  FindFriendDelegate findCallback;
  Requests<PKS_ZC_ADD_FRIEND> adding;
  Requests<PKS_ZC_REMOVE_FRIEND> removing;
  Requests<PKS_ZC_SEND_HEART> sending;
  Requests<PKS_ZC_RECEIVE_HEART> collecting;
} state;

int Setting(std::string_view column) { return DataListManager::inst.GetData("FriendConfig", 1).GetInt(column); }
int Within(int count, int limit) { return std::max(0, std::min(count, limit)); }

template <class Key>
void SortGreatestFirst(List<Shared<Friend>>& list, Key key) {
  std::ranges::stable_sort(list, std::greater(), [&](const Shared<Friend>& one) { return key(*one); });
}

}  // namespace

Shared<Friend> GetFriend(int uid) {
  auto found = std::ranges::find_if(allFriends, [&](auto& one) { return one->uid == uid; });
  return found == allFriends.end() ? nullptr : *found;
}

// --- questions

void GetAllFriends(Callback<void(const PKS_ZC_FRIEND_LIST&)> answer) {
  state.friendListCallback = std::move(answer);
  NET::GAME_REQ::Request_FriendList();
}
void GetNearBy(Callback<void(const PKS_ZC_PLAYER_NEARBY&)> answer) {
  state.nearbyCallback = std::move(answer);
  NET::GAME_REQ::Request_NearBy();
}
void GetHeartList(Callback<void(const PKS_ZC_HEART_LIST&)> answer) {
  state.heartListCallback = std::move(answer);
  NET::GAME_REQ::Request_HeartList();
}
void Find(const std::string& name, FindFriendDelegate answer) {
  state.findCallback = std::move(answer);
  NET::GAME_REQ::Request_SearchFriend(name);
}
void GetDetail(int uid, Callback<void(const PKS_ZC_PLAYER_DETAIL_INFO&)> answer) {
  state.detailCallback = std::move(answer);
  NET::GAME_REQ::Request_FriendDetail(uid);
}
void GetRedDot() {
  if (!state.isShowRedDot) NET::GAME_REQ::Request_RedDot();
}

// --- limits

int SendHeartLimit() { return Setting("SentMaxCnt"); }
int ReciveHeartLimit() { return Setting("ReceivedMaxCnt"); }
int FriendsMaxCnt() { return Setting("FriendMaxCnt"); }
int FriendDegree() { return Setting("FriendPoint"); }
int Physical() { return Setting("Physical"); }
bool CanAddFriend() { return allFriends.Count() < FriendsMaxCnt(); }
bool CanUpdateFriendList() {
  return std::trunc((DateTime::Now() - state.lastOpenTime).TotalMinutes()) >= Setting("UpdateFriendListInterval");
}

// --- today's hearts

int SendHeartCnt() { return Within(state.sendHeartCnt, SendHeartLimit()); }
int ReceiveHeartCnt() { return Within(state.receiveHeartCnt, ReciveHeartLimit()); }
bool CanSendHeart() { return state.sendHeartCnt < SendHeartLimit(); }
bool CanReceiveHeart() { return state.receiveHeartCnt < ReciveHeartLimit(); }

void SortHearList() {
  SortGreatestFirst(heartList, [](const Friend& one) {
    const bool isOpen = !one.isReceiveHeart || !one.isSendHeart;
    const bool isRanked = isOpen && one.isMyFriend;
    return std::tuple(!one.isReceiveHeart, isOpen, isRanked, isRanked ? one.level : 0, isRanked ? one.power : 0);
  });
}

bool IsShowRedDot() { return state.isShowRedDot; }
bool IsReceiveAllHeart() {
  const auto collected = std::ranges::count_if(heartList, [](auto& one) { return one->isReceiveHeart; });
  state.isShowRedDot = collected < heartList.Count() && collected < ReciveHeartLimit();
  return !state.isShowRedDot;
}

}  // namespace Friends

// --- requests about one player

void Friend::AddFriend(Callback<void(const PKS_ZC_ADD_FRIEND&)> answer) {
  Friends::state.adding.Add(*this, std::move(answer));
  NET::GAME_REQ::Request_AddFriend(uid);
}
void Friend::Remove(Callback<void(const PKS_ZC_REMOVE_FRIEND&)> answer) {
  Friends::state.removing.Add(*this, std::move(answer));
  NET::GAME_REQ::Request_RemoveFriend(uid);
}
void Friend::SendHeart(Callback<void(const PKS_ZC_SEND_HEART&)> answer) {
  Friends::state.sending.Add(*this, std::move(answer));
  NET::GAME_REQ::Request_SendHeart(uid);
}
void Friend::ReceiveHeart(Callback<void(const PKS_ZC_RECEIVE_HEART&)> answer) {
  Friends::state.collecting.Add(*this, std::move(answer));
  NET::GAME_REQ::Request_ReciveHeart(uid);
}

void CharacterEnd::Friendships() {
  Friends::allFriends.clear();
  Friends::allNearby.clear();
  Friends::heartList.clear();
  Friends::state = {};
}

// --- the answers

namespace NET::GAME_RES {

bool OnFriendListResult(const PKS_ZC_FRIEND_LIST& m) {
  using namespace Friends;
  state.sendHeartCnt = m.sentHeart;
  state.lastOpenTime = DateTime::Now();
  allFriends.clear();
  for (auto& info : m.friendList) {
    allFriends.push_back(Make<Friend>(info));
    allFriends.back()->isMyFriend = true;
    PLAYER::UpdateChatter(info.uid, info.points, info.pointsToMe);
  }
  const auto lover = WeddingManager::GetLoverInfo();
  SortGreatestFirst(allFriends, [&](const Friend& one) {
    return std::tuple(lover && lover->loverUid == one.uid, one.isLogin, one.level, one.power);
  });
  Changed();
  state.friendListCallback(m);
  return true;
}

bool OnNearByResult(const PKS_ZC_PLAYER_NEARBY& m) {
  Friends::allNearby.clear();
  for (auto& info : m.strangeList) Friends::allNearby.push_back(Make<Friend>(info));
  Friends::Changed();
  Friends::state.nearbyCallback(m);
  return true;
}

bool OnFindFriendResult(const PKS_ZC_SEARCH_FRIEND_INFO& m) {
  const bool isFound = m.result == PKS_ZC_SEARCH_FRIEND_INFO::Result::SUCCESS;
  if (!isFound) UI::FloatingMessage("FindFail", {.depth = 99});
  Friends::state.findCallback(isFound && m.info ? Make<Friend>(*m.info) : nullptr);
  return true;
}

bool OnFriendDetail(const PKS_ZC_PLAYER_DETAIL_INFO& m) {
  Friends::state.detailCallback(m);
  return true;
}

bool OnHeartListResult(const PKS_ZC_HEART_LIST& m) {
  using namespace Friends;
  state.receiveHeartCnt = m.receivedHeart;
  heartList.clear();
  for (auto& info : m.heartList) {
    auto known = GetFriend(info.uid);
    if (known) known->SetHeartParam(info);
    heartList.push_back(known ? known : Make<Friend>(info));
  }
  SortHearList();
  IsReceiveAllHeart();
  RedEventManager::Raise(RedEvent::Friend);
  Changed();
  state.heartListCallback(m);
  return true;
}

bool OnAddFriend(const PKS_ZC_ADD_FRIEND& m) {
  auto [added, callback] = Friends::state.adding.Take(m.friendUid);
  if (!added) return true;
  if (m.result == PKS_ZC_ADD_FRIEND::Result::SUCCESS) {
    added->lastLogin = m.lastLogin;
    added->isLogin = added->isMyFriend = true;
    if (!Friends::GetFriend(added->uid)) Friends::allFriends.push_back(added);
    ChatManager::Inst().SetKnown(added->uid, true);
    Friends::Changed();
  }
  if (m.result == PKS_ZC_ADD_FRIEND::Result::FAILED) UI::FloatingMessage("AddFriendFaild", {.depth = 99});
  callback(m);
  return true;
}

bool OnRemoveFriend(const PKS_ZC_REMOVE_FRIEND& m) {
  auto [removed, callback] = Friends::state.removing.Take(m.friendUid);
  if (removed && m.result == PKS_ZC_REMOVE_FRIEND::Result::SUCCESS) {
    removed->isMyFriend = removed->isSendHeart = removed->isReceiveHeart = false;
    removed->fDegree = 0;
    Friends::allFriends.Remove(Friends::GetFriend(m.friendUid));
    ChatManager::Inst().SetKnown(m.friendUid, false);
    Friends::Changed();
  }
  callback(m);
  return true;
}

bool OnSendHeart(const PKS_ZC_SEND_HEART& m) {
  auto [receiver, callback] = Friends::state.sending.Take(m.friendUid);
  if (m.result == PKS_ZC_SEND_HEART::RESULT::SUCCESS) {
    if (receiver) receiver->isSendHeart = receiver->isMyFriend = true;
    ++Friends::state.sendHeartCnt;
    PLAYER::UpdateChatter(m.friendUid, m.points, m.pointsToMe);
    Friends::Changed();
  }
  callback(m);
  return true;
}

bool OnReceiveHeart(const PKS_ZC_RECEIVE_HEART& m) {
  auto [sender, callback] = Friends::state.collecting.Take(m.friendUid);
  if (m.result == PKS_ZC_RECEIVE_HEART::RESULT::SUCCESS) {
    if (sender) sender->isReceiveHeart = true;
    ++Friends::state.receiveHeartCnt;
    Friends::IsReceiveAllHeart();
    RedEventManager::Raise(RedEvent::Friend);
    Friends::Changed();
  }
  callback(m);
  return true;
}

bool OnNotiFyHeart(const PKS_ZC_NOTIFY_HEART& m) {
  Friends::state.isShowRedDot = true;
  PLAYER::UpdateChatter(m.senderUid, m.points, m.pointsToMe);
  RedEventManager::Raise(RedEvent::Friend);
  Friends::HeartCame();
  return true;
}

bool OnNewHeart(const PKS_ZC_HAS_NEW_HEART& m) {
  Friends::state.isShowRedDot = m.hasNewHeart;
  return true;
}

bool OnReflushOnLine(const PKS_ZC_STREANGER_LIST& m) {
  for (auto& one : m.strangerList) ChatManager::Inst().UpdateChatter(one.uid, one.level, one.online);
  return true;
}

bool OnNotifyPeeded(const PKS_ZC_NOTIFY_PEEPED& m) {
  UI::FloatingBox(Format(TEXT::MESSAGE("Peeded"), m.name));
  return true;
}

}  // namespace NET::GAME_RES
