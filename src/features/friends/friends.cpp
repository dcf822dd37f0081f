/*
 * Keeps the friends, the players nearby and the senders of hearts, and carries the talk with the
 * server about them. A question stores its callback and then sends its request. The answer enters
 * through the handlers at the end, which bring the shared records and counters up to date before
 * the callback runs. Questions about lists have one callback slot each, while requests about one
 * player wait by uid. Changed tells the screens that the lists hold something new.
 */
#include "features/friends/friends.h"

#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/format.h"
#include "base/ordered_map.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/chat/chat_manager.h"
#include "features/friends/chatters.h"
#include "features/wedding/lover_info.h"
#include "net/questions.h"
#include "net/requests/friends.h"
#include "net/subjects.h"
#include "net/written.h"
#include "notify/red_event_manager.h"
#include "player/player.h"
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
    Shared<Friend> about;  // null: there was no request
    Callback<void(const Answer&)> callback;
  };
  void Add(Friend& about, Callback<void(const Answer&)> callback) {
    // A record that already has an owner is shared, so the answer changes the very object the
    // caller holds. One without an owner, such as a temporary, is copied because it may be gone by
    // then.
    const bool isShared = about.GetLife()->owners > 0;
    m_waiting.Set(about.uid, {isShared ? Shared<Friend>(&about) : Make<Friend>(about), std::move(callback)});
  }
  Request Take(int uid) {
    // Without a waiting request the result has a null record, which callers must test before using
    // it.
    Request request = m_waiting.Contains(uid) ? m_waiting.At(uid) : Request{};
    // Removed at once, so each request is answered a single time.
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
  std::string sought;    // the name that the player searches for
  Shared<Friend> found;  // … and the player who bears it
  Requests<PKS_ZC_ADD_FRIEND> adding;
  Requests<PKS_ZC_REMOVE_FRIEND> removing;
  Requests<PKS_ZC_SEND_HEART> sending;
  Requests<PKS_ZC_RECEIVE_HEART> collecting;
} state;
// Has to stand after state, from which it is built: globals of one file are initialised in their
// order.
const NET::Subjects ofSearches(state.sought);

int Setting(std::string_view column) { return DataListManager::inst.GetData("FriendConfig", 1).GetInt(column); }
// Keeps a count between 0 and the limit: with a limit of 30, a count of 35 gives 30.
int Within(int count, int limit) { return std::max(0, std::min(count, limit)); }

}  // namespace

Shared<Friend> GetFriend(int uid) {
  auto found = std::ranges::find_if(allFriends, [&](auto& one) { return one->uid == uid; });
  return found == allFriends.end() ? nullptr : *found;
}

void AddFriend(Shared<Friend> record) {
  // The uid decides, so a second record of the same player is not added.
  if (!GetFriend(record->uid)) allFriends.push_back(std::move(record));
}
void RemoveFriend(const Friend& record) { allFriends.Remove(GetFriend(record.uid)); }

// --- questions

void GetAllFriends(Callback<void(const PKS_ZC_FRIEND_LIST&)> answer) {
  // A further call before the answer replaces the waiting callback, as there is one slot for it.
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
  // Stored in the form in which names come back, because FindResult compares it with the name in
  // the answer. The request itself gets the name as typed.
  state.sought = NET::AsShown(name);
  NET::GAME_REQ::Request_SearchFriend(name);
}
void GetDetail(int uid, Callback<void(const PKS_ZC_PLAYER_DETAIL_INFO&)> answer) {
  state.detailCallback = std::move(answer);
  NET::GAME_REQ::Request_FriendDetail(uid);
}
void GetRedDot() {
  // With the dot already lit, no question is needed to light it.
  if (!state.isShowRedDot) NET::GAME_REQ::Request_RedDot();
}

// --- limits

int SendHeartLimit() { return Setting("SentMaxCnt"); }
int ReciveHeartLimit() { return Setting("ReceivedMaxCnt"); }
int FriendsMaxCnt() { return Setting("FriendMaxCnt"); }
int FriendDegree() { return Setting("FriendPoint"); }
int Physical() { return Setting("Physical"); }
bool CanAddFriend() { return allFriends.Count() < FriendsMaxCnt(); }
int UpdateFriendListInterval() { return Setting("UpdateFriendListInterval"); }
bool CanUpdateFriendList() {
  // Only whole minutes count: after 4 minutes and 59 seconds, an interval of 5 has not yet passed.
  return std::trunc((RefreshTimer::GetSyncTime() - state.lastOpenTime).TotalMinutes()) >= UpdateFriendListInterval();
}

// --- today's hearts

int SendHeartCnt() { return Within(state.sendHeartCnt, SendHeartLimit()); }
int ReceiveHeartCnt() { return Within(state.receiveHeartCnt, ReciveHeartLimit()); }
// Tests the stored count and not the clamped one. Both give the same verdict, since a count at the
// limit or beyond it is refused either way.
bool CanSendHeart() { return state.sendHeartCnt < SendHeartLimit(); }
bool CanReceiveHeart() { return state.receiveHeartCnt < ReciveHeartLimit(); }

// Negative when a belongs before b. Friends precede strangers, then the higher level and then the
// higher power wins: a friend of level 40 against one of level 30 gives -1. Strangers are equal
// among themselves.
int Compare(const Friend& a, const Friend& b) {
  const auto rank = [](const Friend& one) {
    return one.isMyFriend ? std::tuple(true, one.level, one.power) : std::tuple(false, 0, 0);
  };
  return (rank(a) < rank(b)) - (rank(b) < rank(a));
}

// Hearts still to be collected come first, then those to be returned, then the finished ones.
void SortHearList() {
  enum Stage { ToCollect, ToReturn, Done };
  const auto stageOf = [](const Friend& one) {
    if (!one.isReceiveHeart) return ToCollect;
    return one.isSendHeart ? Done : ToReturn;
  };
  std::ranges::stable_sort(heartList, [&](const Shared<Friend>& a, const Shared<Friend>& b) {
    if (stageOf(*a) != stageOf(*b)) return stageOf(*a) < stageOf(*b);
    // Finished hearts count as equal, so the stable sort leaves them in the order they had.
    return stageOf(*a) != Done && Compare(*a, *b) < 0;
  });
}

bool IsShowRedDot() { return state.isShowRedDot; }
void SetIsShowRedDot(bool isShown) { state.isShowRedDot = isShown; }
void OnHeartListResult(const PKS_ZC_HEART_LIST& msg) {
  // This can light the dot but never puts it out.
  for (auto& heart : msg.heartList) state.isShowRedDot |= !heart.received;
}
bool IsReceiveAllHeart() {
  const auto collected = std::ranges::count_if(heartList, [](auto& one) { return one->isReceiveHeart; });
  // Asking also sets the dot anew, and some callers want only that. With 5 hearts, 3 of them
  // collected and a limit of 30, the dot is lit and the result is false. Reaching the limit puts
  // it out even if hearts remain.
  state.isShowRedDot = collected < heartList.Count() && collected < ReciveHeartLimit();
  return !state.isShowRedDot;
}

}  // namespace Friends

// --- requests about one player

void Friend::AddFriend(Callback<void(const PKS_ZC_ADD_FRIEND&)> answer) {
  // Filed before the request is sent, so that the answer finds it waiting.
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
  // Waiting requests go as well, so a late answer to adding or removing finds no record and is
  // ignored.
  Friends::state = {};
}

// --- the answers

namespace Friends {

static void FriendListResult(const PKS_ZC_FRIEND_LIST& m) {
  // The count of sent hearts comes with the friend list, that of collected ones with the heart
  // list.
  state.sendHeartCnt = m.sentHeart;
  state.lastOpenTime = RefreshTimer::GetSyncTime();
  // The records are replaced, not updated. Whoever still holds an old one no longer sees changes
  // made through the list.
  allFriends.clear();
  for (auto& info : m.friendList) {
    allFriends.push_back(Make<Friend>(info));
    allFriends.back()->isMyFriend = true;
    PLAYER::UpdateChatter(info.uid, info.points, info.pointsToMe);
  }
  const auto lover = WeddingManager::GetLoverInfo();
  std::ranges::stable_sort(allFriends, std::greater(), [&](const Shared<Friend>& one) {
    // Read from left to right, the greater first: the lover leads even when offline, then come
    // those online, then level and power decide.
    return std::tuple(lover && lover->loverUid == one->uid, one->isLogin, one->level, one->power);
  });
  Changed();
  state.friendListCallback(m);
}

static void NearByResult(const PKS_ZC_PLAYER_NEARBY& m) {
  allNearby.clear();
  for (auto& info : m.strangeList) allNearby.push_back(Make<Friend>(info));
  Changed();
  state.nearbyCallback(m);
}

// A heart only names its sender. Strangers are looked up for their faces; the player isn't searching for them.
static void LookUpStrangers() {
  // With no name sought, FindResult won't take the answers to these lookups for the result of a
  // player's search.
  state.sought.clear();
  // An empty job marks a sender of whom only the heart is known. Friends from the list bring
  // theirs along.
  for (auto& heart : heartList)
    if (heart->jobId.empty()) NET::GAME_REQ::Request_SearchFriend(heart->name);
}
static bool ShowSender(const STRANGE_SIMPLE_INFO& info) {  // false: nobody was looked up
  for (auto& heart : heartList)
    if (heart->uid == info.uid && heart->jobId.empty()) {
      // Filling in the job also ends the lookup, since the test above no longer matches this
      // record.
      heart->jobId = info.jobId;
      heart->level = info.level;
      heart->faceurl = info.faceUrl;
      Changed();
      return true;
    }
  return false;
}

static void AskIfOnline(const Friend& one) {
  NET::GAME_REQ::Request_FriendReflushOnline(PLAYER::current_character_uid, {one.uid});
}
static void FindResult(const PKS_ZC_SEARCH_FRIEND_INFO& m) {
  const bool isFound = m.result == PKS_ZC_SEARCH_FRIEND_INFO::Result::SUCCESS && m.info;
  // ShowSender stands before the comparison of names because it fills in the sender's record. If
  // the player is searching for that same name, the answer goes on to serve the search too.
  if (isFound && ShowSender(*m.info) && m.info->name != state.sought) return;
  // Nobody is searching, so a failed lookup of a sender passes without a message.
  if (state.sought.empty()) return;
  state.sought.clear();
  if (!isFound) UI::FloatingMessage("FindFail");
  state.found = isFound ? Make<Friend>(*m.info) : nullptr;
  if (state.found) {
    // The constructor took the player to be online. This holds the flag back until ShowWhoIsOnline
    // brings the real state.
    state.found->isLogin = false;
    AskIfOnline(*state.found);
  }
  // The callback runs for a failed search too, then with null.
  state.findCallback(state.found);
}
static void ShowWhoIsOnline(const PKS_ZC_STREANGER_LIST& m) {
  for (auto& one : m.strangerList) {
    ChatManager::Inst().UpdateChatter(one.uid, one.level, one.online);
    // The found player and the listed friend can be two records of one person, so both are
    // updated.
    for (auto& known : {state.found, GetFriend(one.uid)})
      if (known && known->uid == one.uid) known->isLogin = one.online;
  }
  Changed();
}

static void DetailResult(const PKS_ZC_PLAYER_DETAIL_INFO& m) {
  // The slot holds the callback of the latest question, which must not receive the answer to an
  // earlier one.
  if (!NET::IsOvertaken()) state.detailCallback(m);
}

static void HeartListResult(const PKS_ZC_HEART_LIST& m) {
  state.receiveHeartCnt = m.receivedHeart;
  heartList.clear();
  for (auto& info : m.heartList) {
    auto known = GetFriend(info.uid);
    if (known) known->SetHeartParam(info);
    // A friend's record is shared by both lists, so its heart flags change in one place. Other
    // senders get a record of their own.
    heartList.push_back(known ? known : Make<Friend>(info));
  }
  LookUpStrangers();
  SortHearList();
  // Called for the dot that it sets, which has to be right before the event is raised.
  IsReceiveAllHeart();
  RedEventManager::Raise(RedEvent::Friend);
  Changed();
  state.heartListCallback(m);
}

static void OnAddFriend(const PKS_ZC_ADD_FRIEND& m) {
  auto [added, callback] = state.adding.Take(m.friendUid);
  // Nobody here asked for this, or the character has left since.
  if (!added) return;
  added->AddFriendResult(m);
  if (m.result == PKS_ZC_ADD_FRIEND::Result::SUCCESS) {
    AddFriend(added);
    // The answer arrives later through ShowWhoIsOnline, which finds the record because it is in
    // the list by now.
    if (!added->isLogin) AskIfOnline(*added);  // many records don't know it
    ChatManager::Inst().SetKnown(added->uid, true);
    Changed();
  }
  if (m.result == PKS_ZC_ADD_FRIEND::Result::FAILED) UI::FloatingMessage("AddFriendFaild");
  // A failure is reported as well, so the caller has to look at the result.
  callback(m);
}

static void OnRemoveFriend(const PKS_ZC_REMOVE_FRIEND& m) {
  auto [removed, callback] = state.removing.Take(m.friendUid);
  if (!removed) return;
  removed->RemoveResult(m);
  if (m.result == PKS_ZC_REMOVE_FRIEND::Result::SUCCESS) {
    // Found by uid, because the record that asked may be a copy and not the object in the list.
    RemoveFriend(*removed);
    ChatManager::Inst().SetKnown(m.friendUid, false);
    Changed();
  }
  callback(m);
}

static void OnSendHeart(const PKS_ZC_SEND_HEART& m) {
  auto [receiver, callback] = state.sending.Take(m.friendUid);
  if (receiver) receiver->SendHeartResult(m);
  // The lists may have been replaced meanwhile.
  if (auto listed = GetFriend(m.friendUid)) listed->SendHeartResult(m);
  for (auto& heart : heartList)
    if (heart->uid == m.friendUid) heart->SendHeartResult(m);
  if (m.result == PKS_ZC_SEND_HEART::RESULT::SUCCESS) {
    // Adds to the clamped count: with a limit of 30, a stored 35 becomes 31, which is still shown
    // as 30.
    state.sendHeartCnt = SendHeartCnt() + 1;
    PLAYER::UpdateChatter(m.friendUid, m.points, m.pointsToMe);
    Changed();
  }
  callback(m);
}

static void OnReceiveHeart(const PKS_ZC_RECEIVE_HEART& m) {
  auto [sender, callback] = state.collecting.Take(m.friendUid);
  for (auto& heart : heartList)
    if (heart->uid == m.friendUid) heart->ReceiveHeartResult(m);  // likewise
  if (sender) sender->ReceiveHeartResult(m);
  if (m.result == PKS_ZC_RECEIVE_HEART::RESULT::SUCCESS) {
    state.receiveHeartCnt = ReceiveHeartCnt() + 1;
    // Counts the collected hearts again, so it must follow the loop that marks them.
    IsReceiveAllHeart();
    RedEventManager::Raise(RedEvent::Friend);
    Changed();
  }
  callback(m);
}

static void OnNotifyHeart(const PKS_ZC_NOTIFY_HEART& m) {
  // Only the dot and the points change here. The heart list stays as it is until somebody asks for
  // it.
  state.isShowRedDot = true;
  PLAYER::UpdateChatter(m.senderUid, m.points, m.pointsToMe);
  RedEventManager::Raise(RedEvent::Friend);
  HeartCame();
}

static void OnNewHeart(const PKS_ZC_HAS_NEW_HEART& m) {
  // Unlike a single heart's notice, this message can also put the dot out.
  state.isShowRedDot = m.hasNewHeart;
  RedEventManager::Raise(RedEvent::Friend);
}

}  // namespace Friends

namespace NET::GAME_RES {

// These handlers only pass each message on to Friends, where the state lives.
void OnFriendListResult(const PKS_ZC_FRIEND_LIST& m) { Friends::FriendListResult(m); }
void OnNearByResult(const PKS_ZC_PLAYER_NEARBY& m) { Friends::NearByResult(m); }
void OnFindFriendResult(const PKS_ZC_SEARCH_FRIEND_INFO& m) { Friends::FindResult(m); }
void OnFriendDetail(const PKS_ZC_PLAYER_DETAIL_INFO& m) { Friends::DetailResult(m); }
void OnHeartListResult(const PKS_ZC_HEART_LIST& m) { Friends::HeartListResult(m); }
void OnAddFriend(const PKS_ZC_ADD_FRIEND& m) { Friends::OnAddFriend(m); }
void OnRemoveFriend(const PKS_ZC_REMOVE_FRIEND& m) { Friends::OnRemoveFriend(m); }
void OnSendHeart(const PKS_ZC_SEND_HEART& m) { Friends::OnSendHeart(m); }
void OnReceiveHeart(const PKS_ZC_RECEIVE_HEART& m) { Friends::OnReceiveHeart(m); }
void OnNotiFyHeart(const PKS_ZC_NOTIFY_HEART& m) { Friends::OnNotifyHeart(m); }
void OnNewHeart(const PKS_ZC_HAS_NEW_HEART& m) { Friends::OnNewHeart(m); }

void OnReflushOnLine(const PKS_ZC_STREANGER_LIST& m) { Friends::ShowWhoIsOnline(m); }

void OnNotifyPeeded(const PKS_ZC_NOTIFY_PEEPED& m) { UI::FloatingBox(Format(TEXT::MESSAGE("Peeded"), m.name)); }

}  // namespace NET::GAME_RES
