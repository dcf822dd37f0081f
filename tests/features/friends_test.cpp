// Friends, their hearts, and duels.
#include "features/friends/friends.h"

#include <gtest/gtest.h>

#include "engine/controls/input_field.h"
#include "engine/widgets/label.h"
#include "features/chat/chat_manager.h"
#include "features/dungeons/dungeon_store.h"
#include "features/friends/friend_actions.h"
#include "features/friends/panel_friends.h"
#include "features/social_world.h"
#include "ui/ui.h"

namespace {
struct FriendsWorld : SocialWorld {
  FriendsWorld() {
    Table(R"(<idspace id="FriendConfig"><row id="1" SentMaxCnt="2" ReceivedMaxCnt="2" FriendMaxCnt="5"/></idspace>)");
  }
};
std::vector<int> UidsOf(const List<Shared<Friend>>& players) {
  std::vector<int> uids;
  for (auto& one : players) uids.push_back(one->uid);
  return uids;
}
}  // namespace

TEST(Friends, ListsAreSorted) {
  FriendsWorld world;
  world.Receive(PKS_ZC_FRIEND_LIST{.friendList = {{.uid = 1, .level = 90},
                                                  {.uid = 2, .level = 10, .power = 5, .isOnline = true},
                                                  {.uid = 3, .level = 10, .power = 9, .isOnline = true},
                                                  {.uid = 4, .level = 20, .isOnline = true}}});
  // Whoever is online comes first, then the higher level, then the greater power. Uid 1 is last in
  // spite of level 90, and 3 stands before 2 with power 9 against 5.
  EXPECT_EQ(UidsOf(Friends::allFriends), (std::vector{4, 3, 2, 1}));
  world.Receive(PKS_ZC_HEART_LIST{.heartList = {{.uid = 1, .received = true, .sentBack = true},
                                                {.uid = 9},
                                                {.uid = 3, .received = true},
                                                {.uid = 2},
                                                {.uid = 4}}});
  // Entries without a received heart lead, with the friends 4 and 2 in their usual order before
  // the unknown 9. Then comes 3, whose heart was received, and last 1, which has also sent one
  // back.
  EXPECT_EQ(UidsOf(Friends::heartList), (std::vector{4, 2, 9, 3, 1}));
  EXPECT_FALSE(Friends::IsShowRedDot());  // no more can be collected today
}

TEST(Friends, NothingInANameIsMarkup) {
  FriendsWorld world;
  // A colour tag and a backslash followed by n, which a label with markup would take for a colour
  // and a line break.
  const std::string typed = "[ff0000]橡\\n木";
  world.Receive(PKS_ZC_FRIEND_LIST{.friendList = {{.uid = 1, .name = typed}}});
  auto label = Object::Make("line")->Add<Label>();
  label->SetText("[00ff00]" + Friends::allFriends[0]->name + "[-]");
  EXPECT_EQ(label->LineCount(), 1);
  const int width = label->Width();
  label->SetMarkup(false);
  label->SetText(typed);
  // With markup off every character is drawn as it stands. The same width means that the name
  // inside the coloured text lost none of its characters.
  EXPECT_EQ(label->Width(), width) << "all of it is seen";
}

TEST(Friends, EachAnswerFindsItsOwnRequest) {
  FriendsWorld world;
  using Added = PKS_ZC_ADD_FRIEND::Result;
  for (int uid : {1, 2}) {
    auto partner = Make<PersonChat>();
    partner->Uid = uid;
    // An answer without a request must not make anyone a friend.
    world.Receive(PKS_ZC_ADD_FRIEND{Added::SUCCESS, uid});  // nobody has asked
    ChatManager::Inst().UpdateChatter(partner);
  }
  EXPECT_TRUE(Friends::allFriends.empty());
  // Three requests are open at once, and the answers must be matched to them by uid and by kind.
  // Only uid 1 succeeds, so only 1 joins the list.
  Friend(1).AddFriend(nullptr);
  Friend(2).AddFriend(nullptr);
  Friend(3).SendHeart(nullptr);
  world.Receive(PKS_ZC_ADD_FRIEND{Added::SUCCESS, 1});
  world.Receive(PKS_ZC_ADD_FRIEND{Added::FAILED, 2});
  EXPECT_EQ(UidsOf(Friends::allFriends), std::vector{1});
  EXPECT_TRUE(ChatManager::Inst().FindChatter(1)->IsKnown);

  // The chat moves to 2, so the removal has to reach a chatter who isn't the current one.
  ChatManager::Inst().ChangeChatter(2);
  Friend(1).Remove(nullptr);
  world.Receive(PKS_ZC_REMOVE_FRIEND{1, PKS_ZC_REMOVE_FRIEND::Result::SUCCESS});
  EXPECT_TRUE(Friends::allFriends.empty());
  EXPECT_FALSE(ChatManager::Inst().FindChatter(1)->IsKnown);
}

TEST(Friends, AHeartIsMarkedOnANewerListToo) {
  FriendsWorld world;
  const auto lists = [&] {
    // The counts start at the largest int. One more heart would overflow them into a negative
    // number, and the limits would seem far away again.
    world.Receive(PKS_ZC_FRIEND_LIST{.sentHeart = INT_MAX, .friendList = {{.uid = 1}}});
    world.Receive(PKS_ZC_HEART_LIST{.receivedHeart = INT_MAX, .heartList = {{.uid = 1}}});
  };
  lists();
  Friends::GetFriend(1)->SendHeart(nullptr);
  Friends::GetFriend(1)->ReceiveHeart(nullptr);
  // New lists arrive between the requests and their answers. The marks must go to the entries of
  // the current lists, found by uid, and not to the objects that asked.
  lists();
  world.Receive(PKS_ZC_SEND_HEART{PKS_ZC_SEND_HEART::RESULT::SUCCESS, 1});
  world.Receive(PKS_ZC_RECEIVE_HEART{PKS_ZC_RECEIVE_HEART::RESULT::SUCCESS, 1});
  EXPECT_TRUE(Friends::GetFriend(1)->isSendHeart);
  EXPECT_TRUE(Friends::heartList[0]->isReceiveHeart);
  EXPECT_FALSE(Friends::CanSendHeart() || Friends::CanReceiveHeart());
}

TEST(Friends, AReturnedHeartIsMarkedOnTheHeartListToo) {
  FriendsWorld world;
  world.Receive(PKS_ZC_HEART_LIST{.heartList = {{.uid = 1, .received = true}}});
  // The request comes from a temporary Friend that isn't in any list, so the answer has to find
  // the heart's entry by its uid.
  Friend(1).SendHeart(nullptr);
  world.Receive(PKS_ZC_SEND_HEART{PKS_ZC_SEND_HEART::RESULT::SUCCESS, 1});
  EXPECT_TRUE(Friends::heartList[0]->isSendHeart);
}

TEST(Friends, StrangersAreLookedUp) {
  using enum PKS_ZC_SEARCH_FRIEND_INFO::Result;
  FriendsWorld world;
  const std::string eve = "[x]Eve";  // as she has typed it
  world.Receive(PKS_ZC_HEART_LIST{.heartList = {{.uid = 8, .name = eve}}});
  // A heart from somebody who isn't a friend makes the client look the sender up by itself. The
  // name goes out exactly as typed, without what was done to it for display.
  EXPECT_EQ(world.Sent<PKS_CZ_SEARCH_FRIEND>()->Name, eve);
  world.Receive(PKS_ZC_SEARCH_FRIEND_INFO{STRANGE_SIMPLE_INFO{.uid = 8, .name = eve, .jobId = "QiShi"}, 7, SUCCESS});
  EXPECT_EQ(Friends::heartList[0]->jobId, "QiShi");

  Shared<Friend> found;
  Friends::Find("Kim", Bind(&ChatManager::Inst(), [&](Shared<Friend> who) { found = who; }));
  world.Receive(PKS_ZC_SEARCH_FRIEND_INFO{STRANGE_SIMPLE_INFO{.uid = 9, .name = "Kim", .jobId = "QiShi"}, 7, SUCCESS});
  ASSERT_TRUE(found);
  // The search result doesn't tell whether the player is online, so that is asked for separately,
  // and each reply updates the object already handed to the caller.
  EXPECT_EQ(world.Sent<PKS_CZ_STRANGER_LIST>()->uidList, base::List<std::int32_t>{9});
  for (const bool online : {true, false}) {
    world.Receive(PKS_ZC_STREANGER_LIST{.strangerList = {{9, 30, online}}});
    EXPECT_EQ(found->isLogin, online);
  }

  found->AddFriend(nullptr);
  world.Receive(PKS_ZC_ADD_FRIEND{PKS_ZC_ADD_FRIEND::Result::SUCCESS, 9, "2020-01-01 08:00:00"});
  EXPECT_FALSE(found->isLogin) << "being a friend makes nobody come online";
  Friend(10).AddFriend(nullptr);  // from a place that only knows the uid
  world.Receive(PKS_ZC_ADD_FRIEND{PKS_ZC_ADD_FRIEND::Result::SUCCESS, 10});
  // Added by uid alone, this friend gets the online state from the later list of strangers.
  world.Receive(PKS_ZC_STREANGER_LIST{.strangerList = {{10, 30, true}}});
  EXPECT_TRUE(Friends::GetFriend(10)->isLogin);
}

TEST(Friends, TheLastLoginInWords) {
  FriendsWorld world;
  Friend other;
  // Values are rounded down: 45 days are one month and 1.5 hours one hour. 0.01 hours are 36
  // seconds and count as just now, as does a login that seems to lie three hours ahead because the
  // clocks differ.
  for (auto [hours, words] : {std::pair(45 * 24.0, "1MONTHBEFORE"),
                              {29 * 24.0, "29DAYSBEFORE"},
                              {1.5, "1HOURSBEFORE"},
                              {0.01, "JustNow"},
                              {-3.0, "JustNow"}}) {
    other.lastLogin = DateTime::Now().AddHours(-hours).ToString();
    EXPECT_EQ(other.LastLoginTime(), words);
  }
}

TEST(FriendsScreen, ARemovalIsToldOnlyWhenItHasSucceeded) {
  FriendsWorld world;
  auto screen = world.Open<Panel_Friends>();
  world.Receive(PKS_ZC_FRIEND_LIST{.friendList = {{.uid = 1, .name = "Ben"}}});
  world.Run(0.3f);
  using enum PKS_ZC_REMOVE_FRIEND::Result;
  // The failure goes first, since Ben must still be in the list for the second round. Both answers
  // lead to a fresh request for the list, which the next round expects or the test leaves pending.
  for (auto result : {FAILED, SUCCESS}) {
    EXPECT_TRUE(world.Sent<PKS_CZ_FRIEND_LIST>());  // on opening, and after each answer
    screen.Click("Sprite_Delete");
    world.Frame();
    screen.Click("Sprite_Func");
    world.Run(0.3f);
    world.ui.Click("Button_Yes");
    EXPECT_EQ(world.Sent<PKS_CZ_REMOVE_FRIEND>().value().friend_uid, 1);
    world.Receive(PKS_ZC_REMOVE_FRIEND{1, result});
    world.Frame();
    EXPECT_EQ(world.Shows("RemoveFriendSuccess"), result == SUCCESS);
    EXPECT_EQ(world.Shows("Ben"), result != SUCCESS);
  }
}

TEST(FriendsScreen, ASearchIsTrimmedAndChecked) {
  FriendsWorld world;
  auto screen = world.Open<Panel_Friends>();
  world.Receive(PKS_ZC_FRIEND_LIST{.friendList = {{.uid = 1, .name = "[x]Ben"}}});
  world.Run(0.3f);
  screen.Click("Sprite_Find");
  // Gives the name that was sent, or "nothing" if the search was refused before reaching the
  // server.
  const auto search = [&](const char* text) {
    screen["FindFriend"].Get<Input>()->SetValue(text);
    screen.Click("Sprite_FindOK");
    const auto sent = world.Sent<PKS_CZ_SEARCH_FRIEND>();
    return sent ? std::string(sent->Name) : "nothing";
  };
  // Refused are a blank text, the player's own name and somebody who is already a friend. The last
  // is compared as typed, although its brackets look like markup.
  for (auto refused : {"  ", "Anna", "[x]Ben"}) EXPECT_EQ(search(refused), "nothing") << refused;
  // The spaces go first, then the 13 letters are cut to 10.
  EXPECT_EQ(search(" abcdefghijklm "), "abcdefghij");
  world.Receive(PKS_ZC_SEARCH_FRIEND_INFO{.result = PKS_ZC_SEARCH_FRIEND_INFO::Result::FAILED});
  EXPECT_TRUE(screen["Label_Msg"].Shown());
}

TEST(Duels, OnlyBetweenLevelsThatAreNear) {
  FriendsWorld world;
  // The two checks differ at the ends: levels 15 and 40 can still be asked directly, but the list
  // offers only 16 to 39.
  const struct {
    int level;
    bool isSent, fromTheList;
  } cases[] = {{14, false, false}, {15, true, false}, {16, true, true},
               {39, true, true},   {40, true, false}, {41, false, false}};
  for (auto& c : cases) {
    Friend(1, c.level).AskFight();
    EXPECT_EQ(world.Sent<PKS_CZ_PVP_CHALLENGE>().has_value(), c.isSent) << c.level;
    EXPECT_EQ(MayChallenge(Friend(1, c.level)), c.fromTheList) << c.level;
  }
}

TEST(Duels, EveryInvitationGetsOneAnswer) {
  FriendsWorld world;
  // Takes one answer from what was sent; uid 0 means that there was none. Asking twice therefore
  // shows whether an invitation was answered more than once.
  const auto answered = [&] {
    const auto sent = world.Sent<PKS_CZ_ANSWER_PVP_CHALLENGE>();
    return sent ? std::pair(sent->sourceUid, sent->agree) : std::pair(0, false);
  };
  world.Receive(PKS_ZC_ASK_PVP_CHALLENGE{.sourceUid = 1});
  world.Run(20);
  // The newer invitation takes the place of the open one, and uid 1 is refused at once instead of
  // being left waiting.
  world.Receive(PKS_ZC_ASK_PVP_CHALLENGE{.sourceUid = 2});
  EXPECT_EQ(answered(), std::pair(1, false));
  // The time counts from the second invitation: nothing after 29 seconds, a refusal by 31.
  world.Run(29);
  EXPECT_EQ(answered(), std::pair(0, false));
  world.Run(2);
  EXPECT_EQ(answered(), std::pair(2, false));
  EXPECT_FALSE(world.Shows("InviteFun"));

  world.Receive(PKS_ZC_ASK_PVP_CHALLENGE{.sourceUid = 3});
  world.Run(0.3f);
  world.ui.Click("Button_Yes");
  // An invitation from somebody on the black list is passed over without an answer. Waiting 31
  // seconds also shows that no late refusal follows the yes given to uid 3.
  PLAYER::FunBlackUIDList.push_back(4);
  world.Receive(PKS_ZC_ASK_PVP_CHALLENGE{.sourceUid = 4});
  world.Run(31);
  EXPECT_EQ(answered(), std::pair(3, true));
  EXPECT_EQ(answered(), std::pair(0, false));

  for (int asked = 0; asked < 2; ++asked) {  // the other one is impatient
    world.Receive(PKS_ZC_ASK_PVP_CHALLENGE{.sourceUid = 5});
    world.Run(0.3f);
  }
  world.ui.Click("Button_Yes");
  // Long enough for a timer left over from the first of the two invitations to run out, which must
  // not add a refusal to the yes.
  world.Run(31);
  EXPECT_EQ(answered(), std::pair(5, true));
  EXPECT_EQ(answered(), std::pair(0, false));
}
