// Friends, their daily hearts, a look at another player, and invitations to duels.
#include "practice/friends.h"

#include "net/messages/friends.h"
#include "practice/chat.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/ledger.h"
#include "practice/looks.h"

namespace practice {
namespace {

// Keeps a Circle for each player, with friends, the day's hearts and the time last seen, and
// answers the game's messages about them. Most handlers find the other player by uid, test the
// limits of FriendConfig, change the circle and send a result. A heart touches two circles:
// SendHeart writes the sender's, HeartArrives the receiver's. MorningHearts empties the day's
// sets, so the limits start afresh. Duels use one field of the circle, challenger: InviteToDuel
// sets it, AnswerInvitation checks and clears it, and AnswerDuel calls beginDuel, which stays null
// until a Duels object is made.
struct Friendship {
  int points = 0, pointsToMe = 0;  // for hearts sent, and for hearts received
  KEEP(points, pointsToMe)
};
struct Circle {
  std::map<int, Friendship> friends;
  std::set<int> sent;          // today
  std::map<int, bool> hearts;  // received today: uid → whether it is collected
  base::DateTime lastSeen;
  KEEP(friends, sent, hearts, lastSeen)
  int challenger = 0;  // who waits for an answer

  // Counted afresh from the flags, so there is no second number to keep in step with hearts: {5:
  // true, 7: false, 9: true} gives 2.
  int Collected() const {
    return static_cast<int>(std::ranges::count_if(hearts, [](auto& h) { return h.second; }));
  }
};
const Kept<Circle> circles("Friends");

int FriendRule(const Player& me, const char* column) { return me.world->tables["FriendConfig"][1].Int(column); }
// Somebody already on the list always fits, so a full list doesn't stop hearts between friends.
// With FriendMaxCnt at 50 and 50 friends, only a new uid is refused.
bool HasRoomFor(Player& me, int uid) {
  return AreFriends(me, uid) || std::ssize(circles(me).friends) < FriendRule(me, "FriendMaxCnt");
}
// Null for the player's own uid as well as for an unknown one, so callers refuse both with a
// single test.
Player* AnotherThan(Player& me, int uid) { return uid == me.Uid() ? nullptr : Somebody(*me.world, uid); }

std::string LastSeen(Player& other) {
  World& world = *other.world;
  if (IsOnline(world, other.Uid())) return world.Clock().ToString();
  // The uid picks a fixed distance between 1.5 and 97.5 hours, so it stays the same from one list
  // to the next: uid 100 gives 100 % 97 + 1.5 = 4.5 hours ago.
  if (other.Wanders())
    return world.Clock().AddHours(-(other.Uid() % 97 + 1.5)).ToString();  // at a full hour the shown time would flicker
  // Whoever has never left the world still has the default lastSeen; the later of the two is then
  // the day the character was born.
  return std::max(circles(other).lastSeen, other.character->born).ToString();
}

STRANGE_SIMPLE_INFO AsStranger(Player& other) {
  const auto looks = Describe(other);
  return {other.Uid(), other.name, other.character->job, other.level, looks.dummyRoot, other.power, looks.faceUrl};
}

// --- the list

void TellFriends(Player& me) {
  Circle& circle = circles(me);
  PKS_ZC_FRIEND_LIST list{.uid = me.Uid(), .sentHeart = static_cast<int>(circle.sent.size())};
  // Must come before the loop, which dereferences Somebody without a test. The entries are gone
  // for good, together with their points.
  std::erase_if(circle.friends, [&](auto& entry) { return !Somebody(*me.world, entry.first); });  // deleted since
  for (const auto& [uid, friendship] : circle.friends) {
    Player& other = *Somebody(*me.world, uid);
    const auto who = AsStranger(other);
    list.friendList.push_back({uid, who.name, who.jobId, who.level, who.root, who.power, circle.sent.contains(uid),
                               LastSeen(other), IsOnline(*me.world, uid), friendship.points, friendship.pointsToMe,
                               who.faceUrl});
  }
  me.Send(list);
}
void ListFriends(Player& me, const PKS_CZ_FRIEND_LIST&) { TellFriends(me); }

void ListNearby(Player& me, const PKS_CZ_PLAYER_NEARBY&) {
  PKS_ZC_PLAYER_NEARBY answer;
  for (Player* other : me.world->In<Player>(me.zone))
    if (other != &me && !AreFriends(me, other->Uid())) answer.strangeList.push_back(AsStranger(*other));
  me.Send(answer);
}

// Looks up with Somebody and not AnotherThan, so players can find themselves by name.
void SearchPlayer(Player& me, const PKS_CZ_SEARCH_FRIEND& m) {
  using enum PKS_ZC_SEARCH_FRIEND_INFO::Result;
  Player* found = Somebody(*me.world, std::string_view(m.Name));
  me.Send(PKS_ZC_SEARCH_FRIEND_INFO{
      .info = found ? AsStranger(*found) : STRANGE_SIMPLE_INFO{.name = "", .jobId = "", .faceUrl = ""},
      .uid = me.Uid(),
      .result = found ? SUCCESS : FAILED});
}

void SayWhoIsOnline(Player& me, const PKS_CZ_STRANGER_LIST& m) { TellWhoIsOnline(me, m.uidList); }

// Tells strangers as well: they may be talking in private.
void TellOthers(Player& me, bool isOnline) {
  // The uid of the message is the receiver's own; the player who comes or goes is the one entry in
  // its list.
  for (Player* other : me.world->Guests())
    if (other != &me)
      other->Send(PKS_ZC_STREANGER_LIST{.uid = other->Uid(), .strangerList = {{me.Uid(), me.level, isOnline}}});
}
void Comes(Player& me) {
  TellFriends(me);
  TellOthers(me, true);
}
void Goes(Player& me) {
  // While the player is online LastSeen shows the clock instead, so this stamp only begins to
  // matter now.
  circles(me).lastSeen = me.world->Clock();
  TellOthers(me, false);
}

// --- hearts

void HeartArrives(Player& to, const Player& from) {
  Circle& circle = circles(to);
  // One heart a day from each sender: if the uid is already there, nothing is added and no message
  // goes out. That also holds for hearts MorningHearts has put in.
  if (!circle.hearts.try_emplace(from.Uid(), false).second) return;
  // Stays at zero for a sender who isn't a friend. Such a heart can still be collected, but it
  // brings no points and doesn't put the sender on the receiver's list.
  Friendship now;
  if (circle.friends.contains(from.Uid())) {
    circle.friends[from.Uid()].pointsToMe += FriendRule(to, "FriendPoint");
    now = circle.friends[from.Uid()];
  }
  to.Send(PKS_ZC_NOTIFY_HEART{.points = now.points, .pointsToMe = now.pointsToMe, .senderUid = from.Uid()});
}

// The heart a companion sends in return. The lambda carries the uid and looks the sender up again
// when it runs, instead of holding a reference across the delay.
void CompanySendsHeart(Player& me, const Player& other) {
  if (other.Wanders() && IsOnline(*me.world, other.Uid()))
    me.AfterAMoment([uid = other.Uid()](Player& me) { HeartArrives(me, *Somebody(*me.world, uid)); });
}

void SendHeart(Player& me, const PKS_CZ_SEND_HEART& m) {
  using enum PKS_ZC_SEND_HEART::RESULT;
  Circle& circle = circles(me);
  Player* other = AnotherThan(me, m.friend_uid);
  // The insertion has to stay last: it runs only when the other tests have passed, so a refused
  // heart uses up nothing of SentMaxCnt. A second heart to the same uid on one day fails on the
  // insertion itself.
  if (!other || !HasRoomFor(me, m.friend_uid) || std::ssize(circle.sent) >= FriendRule(me, "SentMaxCnt") ||
      !circle.sent.insert(m.friend_uid).second)
    return me.Send(PKS_ZC_SEND_HEART{.result = FAILED, .friendUid = m.friend_uid});
  // Only the sender's list can grow here, and HasRoomFor has already made sure of the place. The
  // entry must exist before CompanySendsHeart, so that the heart in return counts towards
  // pointsToMe.
  Friendship& friendship = circle.friends[m.friend_uid];  // returning a stranger's heart makes a friend
  friendship.points += FriendRule(me, "FriendPoint");
  me.Send(PKS_ZC_SEND_HEART{SUCCESS, m.friend_uid, friendship.points, friendship.pointsToMe});
  HeartArrives(*other, me);
  CompanySendsHeart(me, *other);
  Did(me, {.what = "FRIEND", .id = m.friend_uid});
}

void CollectHeart(Player& me, const PKS_CZ_RECEIVE_HEART& m) {
  using enum PKS_ZC_RECEIVE_HEART::RESULT;
  Circle& circle = circles(me);
  const auto heart = circle.hearts.find(m.friend_uid);
  // Refused when no heart came from this uid today, when it is already collected, or when the
  // day's limit is reached. With ReceivedMaxCnt at 20, the twentieth is still given and the
  // twenty-first is not.
  if (heart == circle.hearts.end() || heart->second || circle.Collected() >= FriendRule(me, "ReceivedMaxCnt"))
    return me.Send(PKS_ZC_RECEIVE_HEART{FAILED, m.friend_uid});
  heart->second = true;
  Give(me, Stamina, FriendRule(me, "Physical"));
  me.Send(PKS_ZC_RECEIVE_HEART{SUCCESS, m.friend_uid});
}

void ListHearts(Player& me, const PKS_CZ_HEART_LIST&) {
  const Circle& circle = circles(me);
  PKS_ZC_HEART_LIST answer{.receivedHeart = circle.Collected(), .uid = me.Uid()};
  // Hearts from players who no longer exist are left out of the list. The last value of an entry
  // tells whether a heart went back to the sender today.
  for (const auto [uid, isCollected] : circle.hearts)
    if (const Player* sender = Somebody(*me.world, uid))
      answer.heartList.push_back({uid, sender->name, isCollected, circle.sent.contains(uid)});
  me.Send(answer);
}

void TellOfNewHearts(Player& me, const PKS_CZ_HAS_NEW_HEART&) {
  const Circle& circle = circles(me);
  // Hearts beyond the limit don't count as new: with 25 received, a limit of 20 and 20 collected,
  // 20 < 20 is false. With 5 received and 3 collected it is true.
  const int most = std::min(static_cast<int>(circle.hearts.size()), FriendRule(me, "ReceivedMaxCnt"));
  me.Send(PKS_ZC_HAS_NEW_HEART{.hasNewHeart = circle.Collected() < most});
}

// Every other friend from the company has sent a heart by then.
void MorningHearts(Player& me) {
  Circle& circle = circles(me);
  circle.sent.clear();
  circle.hearts.clear();
  for (auto& [uid, friendship] : circle.friends) {
    if (uid < FirstCompanion || uid % 2 || !IsOnline(*me.world, uid)) continue;
    // Written directly and not through HeartArrives, so no notice is sent. A heart from the same
    // companion later in the day then finds this entry and adds no more points.
    circle.hearts[uid] = false;
    friendship.pointsToMe += FriendRule(me, "FriendPoint");
  }
}

// --- adding and removing

void AddFriend(Player& me, const PKS_CZ_ADD_FRIEND& m) {
  using enum PKS_ZC_ADD_FRIEND::Result;
  Player* other = AnotherThan(me, m.friend_uid);
  // Adding somebody who is already a friend succeeds again: HasRoomFor lets it pass, and Befriend
  // leaves the existing points alone.
  if (!other || !HasRoomFor(me, m.friend_uid)) return me.Send(PKS_ZC_ADD_FRIEND{FAILED, m.friend_uid, ""});
  // Goes out before Befriend, which sends the whole list, so the game hears the result first.
  me.Send(PKS_ZC_ADD_FRIEND{SUCCESS, m.friend_uid, LastSeen(*other)});
  Befriend(me, *other);
  CompanySendsHeart(me, *other);
}

void RemoveFriend(Player& me, const PKS_CZ_REMOVE_FRIEND& m) {
  using enum PKS_ZC_REMOVE_FRIEND::Result;
  // One-sided: the other keeps this player on their list. The points are lost, but sent and hearts
  // stay, so removing and adding again doesn't allow a second heart today.
  me.Send(PKS_ZC_REMOVE_FRIEND{m.friend_uid, circles(me).friends.erase(m.friend_uid) ? SUCCESS : FAILED});
}

// --- a look at somebody

void ShowDetails(Player& me, const PKS_CZ_PLAYER_DETAIL_INFO& m) {
  Player* other = Somebody(*me.world, m.uid);
  if (!other) return;
  const Character& character = *other->character;
  const auto looks = Describe(*other);
  PKS_ZC_PLAYER_DETAIL_INFO details{.applyUid = me.Uid(),
                                    .uid = m.uid,
                                    .power = other->power,
                                    .level = other->level,
                                    .camp = character.camp,
                                    .name = other->name,
                                    .jobId = character.job,
                                    .familyName = character.familyName,
                                    .lastMount = looks.dummyMount,
                                    .dummyHeadTop = looks.dummyHeadTop};
  // A negative equip_index marks an item that isn't worn; those don't go into the details.
  for (const PKS_ZC_ITEM& item : character.items)
    if (item.equip_index >= 0) details.equipList.push_back({item.type_id, item.equip_index, item.Strengthen});
  me.Send(Completed(*other, details));
  if (other != &me) other->Send(PKS_ZC_NOTIFY_PEEPED{.name = me.name});
}

// --- duels

void (*beginDuel)(Player&, Player&) = nullptr;

void AnswerDuel(Player& challenger, Player& challenged, bool agree) {
  // Tested at the moment of the answer, since either may have entered a dungeon after the
  // invitation. A yes then reaches the challenger as a no.
  if (InstanceOf(challenger) || InstanceOf(challenged)) agree = false;  // nobody has time in a dungeon
  challenger.Send(PKS_ZC_PVP_CHALLENGE{.destName = challenged.name, .agree = agree});
  if (agree && beginDuel) beginDuel(challenger, challenged);
}

void InviteToDuel(Player& me, const PKS_CZ_PVP_CHALLENGE& m) {
  Player* other = AnotherThan(me, m.destUid);
  if (!other) return me.Send(PKS_ZC_PVP_CHALLENGE{.destName = "", .agree = false});
  if (!IsOnline(*me.world, m.destUid) || InstanceOf(*other)) return AnswerDuel(me, *other, false);
  // A companion agrees after a moment. AnswerDuel still turns that into a refusal if one of the
  // two is in a dungeon by then.
  if (other->Wanders())
    return me.AfterAMoment([uid = m.destUid](Player& me) { AnswerDuel(me, *Somebody(*me.world, uid), true); });
  // There is room for one challenger. A later invitation replaces an earlier one, and an answer to
  // the earlier is then passed on as a refusal.
  circles(*other).challenger = me.Uid();
  other->Send(PKS_ZC_ASK_PVP_CHALLENGE{me.Uid(), me.name, me.level});
}

void AnswerInvitation(Player& me, const PKS_CZ_ANSWER_PVP_CHALLENGE& m) {
  const bool wasInvited = circles(me).challenger == m.sourceUid;
  // Cleared at the first answer, so one invitation can't be accepted twice.
  if (wasInvited) circles(me).challenger = 0;
  Player* challenger = me.world->FindPlayer(m.sourceUid);
  // When two have challenged each other, the first yes puts both into one instance. The second
  // answer finds them there and is dropped, or the challenger would get a refusal in the middle of
  // the duel.
  const bool areAtIt = challenger && InstanceOf(me) && InstanceOf(me) == InstanceOf(*challenger);
  if (areAtIt) return;  // each had challenged the other
  // Comes before the dungeon test, which dereferences challenger.
  if (wasInvited && m.agree && !IsOnline(*me.world, m.sourceUid)) return SystemLine(me, "对方已经离线，切磋取消了");
  if (wasInvited && m.agree && InstanceOf(*challenger)) return SystemLine(me, "对方进了副本，切磋取消了");
  if (challenger) AnswerDuel(*challenger, me, m.agree && wasInvited);
}

void VeteransFriends(Player& me) {
  int points = 0;
  for (const Player* other : CompanyNear(*me.world, me.level, 9)) {
    // Each friend is 35 points ahead of the one before: 35 and 15, then 70 and 50, then 105 and
    // 85.
    points += 35;
    circles(me).friends[other->Uid()] = {points, points - 20};
  }
  // Comes after the loop because it goes through the friends just made to hand out the first
  // hearts.
  MorningHearts(me);
}

const Answers answers{ListFriends,  ListNearby,   SearchPlayer,    SayWhoIsOnline,  SendHeart,
                      CollectHeart, ListHearts,   AddFriend,       TellOfNewHearts, RemoveFriend,
                      ShowDetails,  InviteToDuel, AnswerInvitation};
const Feature feature{{.veteran = VeteransFriends, .newDay = MorningHearts, .entersWorld = Comes, .leavesWorld = Goes}};

}  // namespace

// Their lists are sent at once: a friend who was added by uid alone would otherwise have no name in the game.
void Befriend(Player& one, Player& other) {
  for (auto [who, whom] : {std::pair(&one, &other), std::pair(&other, &one)}) {
    // Each side is tested by itself: if one list is full, the friendship exists only on the other.
    // try_emplace keeps the points of a friend already there.
    if (HasRoomFor(*who, whom->Uid())) circles(*who).friends.try_emplace(whom->Uid());
    if (who->HasEars()) TellFriends(*who);
  }
}

// Looks only at this player's own list; asked the other way round, the answer can differ.
bool AreFriends(Player& player, int uid) { return circles(player).friends.contains(uid); }

void TellWhoIsOnline(Player& me, const std::vector<int>& others) {
  PKS_ZC_STREANGER_LIST answer{.uid = me.Uid()};
  // Unknown uids are skipped, so the answer can be shorter than the question.
  for (int uid : others)
    if (Player* other = Somebody(*me.world, uid))
      answer.strangerList.push_back({uid, other->level, IsOnline(*me.world, uid)});
  me.Send(answer);
}

int FriendshipPoints(Player& player, int uid) {
  // Needed before the lookup below, where operator[] would make a friend of any uid asked about.
  if (!AreFriends(player, uid)) return 0;
  const Friendship& friendship = circles(player).friends[uid];
  return friendship.points + friendship.pointsToMe;
}

Duels::Duels(void (*begin)(Player&, Player&)) { beginDuel = begin; }

}  // namespace practice
