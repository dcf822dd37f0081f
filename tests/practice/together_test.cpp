// Two and more players on one server, and what each of them sees and gets of the others.
#include <gtest/gtest.h>

#include <ranges>

#include "net/messages/arena.h"
#include "net/messages/character.h"
#include "net/messages/chat.h"
#include "net/messages/family.h"
#include "net/messages/family_war.h"
#include "net/messages/friends.h"
#include "net/messages/quests.h"
#include "net/messages/teams.h"
#include "net/messages/wedding.h"
#include "practice/camps.h"
#include "practice/chat.h"
#include "practice/clock.h"
#include "practice/family.h"
#include "practice/family_war.h"
#include "practice/instance.h"
#include "practice/ledger.h"
#include "practice/looks.h"
#include "practice/monster.h"
#include "practice/room.h"
#include "practice/team_run.h"
#include "practice/teams.h"
#include "practice/weddings.h"
#include "practice/zones.h"
#include "temp_folder.h"
#include "tests/practice/other.h"

using namespace practice;

TEST(PracticeTogether, AChallengedArenaRivalPlaysOnUndisturbed) {
  constexpr double LongerThanAnybodyMayBeAway = 300;
  Game game;
  game.Keep<PKS_ZC_JJC_CHALLENGE_RESULT>();
  game.Play();
  Other ben(game, "阿本");
  ben.Asks(PKS_CZ_JJC_ENTER{});
  // A new code, marked as used, stands for a player who is logged in. It is remembered here
  // because setting up the fight mustn't replace it.
  ben.player.character->NewCode();
  const int code = ben.player.character->code;
  ben.player.character->codeUsed = true;
  // The time passes before the challenge, so Ben would be gone by now if his silence were taken
  // for absence.
  game.There().Step(LongerThanAnybodyMayBeAway);
  NET::Send(PKS_CZ_JJC_CHALLENGE_PC{.challenge_uid = ben.player.Uid()});
  ASSERT_TRUE(game.Until([&] { return InstanceOf(game.Me()) != nullptr; }));
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = ZoneId(game.Me().zone)});
  ASSERT_TRUE(game.Until([&] { return game.There().In<Player>(game.Me().zone).size() == 2; }));
  game.Pass(2.5);
  EXPECT_FALSE(game.Has<PKS_ZC_JJC_CHALLENGE_RESULT>()) << "the fight hasn't even begun";
  EXPECT_EQ(ben.player.character->code, code) << "he can come back after a lost connection";
  // The fight's zone holds a second player, yet Ben's uid must still lead to his own object and
  // not to that rival.
  EXPECT_EQ(game.There().FindPlayer(ben.player.Uid()), &ben.player);
}

TEST(PracticeTogether, ACaptainLetsInAllWhoHaveAsked) {
  Game game;
  game.Keep<PKS_ZC_ASK_JOIN_TEAM>();
  game.Play();
  Other ben(game, "阿本"), carl(game, "阿卡", &ben), dora(game, "朵拉", &ben);
  TeamUp(game.Me(), dora.player);
  // Both requests are made before the first is answered, so accepting one must not discard the
  // other.
  for (Other* one : {&ben, &carl}) one->Asks(PKS_CZ_JOIN_TEAM{.memberUid = game.Me().Uid()});
  // Each answer takes its uid from the request just read, so the order in which the two arrive
  // doesn't matter.
  for (int asked = 0; asked < 2; ++asked)
    NET::Send(PKS_CZ_ANSWER_JOIN_TEAM{.applyUid = game.Next<PKS_ZC_ASK_JOIN_TEAM>().applyUid, .agree = true});
  // The captain and Dora were two already, and Ben and Carl make four.
  EXPECT_TRUE(game.Until([&] { return Teammates(game.Me()).size() == 4; }));
}

TEST(PracticeTogether, ATeamSeesHowItsMembersFare) {
  Game game;
  game.Keep<PKS_ZC_TEAM_MEMBER_HP>();
  game.Play();
  Other ben(game, "阿本");
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = game.Me().zone});
  TeamUp(game.Me(), ben.player);
  // Reads up to five reports until one lies within the bounds, both included. Reports outside them
  // are skipped, not counted as failures.
  const auto hearsOf = [&](int least, int most) {  // he recovers, so there may be more to hear
    for (int told = 0; told < 5; ++told)
      if (const int hp = game.Next<PKS_ZC_TEAM_MEMBER_HP>().hp; least <= hp && hp <= most) return true;
    return false;
  };
  const int whole = ben.player.maxHp;
  EXPECT_TRUE(hearsOf(whole, whole));
  ben.player.hp = 1;
  // He may have recovered a little before the report is made, so anything from 1 up to half his
  // life will do.
  EXPECT_TRUE(hearsOf(1, whole / 2));
  // Ben is still alive, but in another zone, and for that the team is told 0.
  game.There().Place(ben.player, 2, {});
  EXPECT_TRUE(hearsOf(0, 0)) << "he is too far away to be seen";
}

static std::map<int, int> g_slain;  // by uid
// Counts kills by the uid of each player who is credited with one, through the same hook that the
// server's features use. The map is shared by the whole program, so a test has to clear it before
// counting.
static const Feature witness{{.deed = [](Player& player, const Deed& deed) {
  if (deed.what == "KILL") ++g_slain[player.Uid()];
}}};

TEST(PracticeTogether, AKillCountsForTeammatesNearby) {
  constexpr int Slime = 5001;
  Game game;
  game.Play();
  World& world = game.There();
  Other ben(game, "阿本"), carl(game, "阿卡", &ben), dora(game, "朵拉", &ben);
  for (Other* member : {&ben, &carl}) TeamUp(game.Me(), member->player);
  for (Other* one : {&ben, &carl, &dora}) one->player.character->begun = true;
  const Point place = game.Me().At(world.now);
  // Dora stands beside the slime but is in no team, while Carl is in the team but in zone 2. Each
  // lacks one of the two conditions, so neither may be credited.
  for (Other* near : {&ben, &dora}) world.Place(near->player, 1, place);
  world.Place(carl.player, 2, place);
  g_slain.clear();
  Monster& slime = Spawn(world, Slime, 1, place);
  // The slime is slain by hand and settled in Ben's name, which leaves no room for a fight's
  // chances. The player gets its kill only as his teammate.
  slime.hp = 0;
  Settle(world, slime, ben.player, 1);
  // The whole map is compared, so an extra entry or a kill counted twice fails as well.
  EXPECT_EQ(g_slain, (std::map<int, int>{{game.Me().Uid(), 1}, {ben.player.Uid(), 1}}));
}

TEST(PracticeTogether, CampsFightOnTheirPlainFromTheirOwnGates) {
  constexpr int Plain = 501, ToWorldMap = 4;
  // Indexed by camp - 1, so the camps have to be numbered 1 and 2 in this order.
  constexpr const char* gates[] = {"PVP1OutA", "PVP1OutB"};
  Game game;
  game.PlayVeteran();
  for (const int camp : {Freedom, Royal}) {
    game.Me().character->camp = camp;
    NET::Send(PKS_CZ_QUEST_WRAP{.targetID = Plain, .targetType = ToWorldMap});
    game.Arrive();
    const auto isOwnGate = [&](const Unit* one) { return one->name == gates[camp - 1]; };
    const auto there = game.There().In(Plain);
    const auto gate = std::ranges::find_if(there, isOwnGate);
    ASSERT_NE(gate, there.end());
    EXPECT_LT(Distance(game.Me().to, (*gate)->to), 5) << gates[camp - 1];
    EXPECT_TRUE(game.Until([&] { return game.Me().side == camp; }));
    // Leaving between the rounds clears the side, so the second camp can't pass with what the
    // first one left behind.
    EnterZone(game.Me(), 1);
    game.Arrive();
    EXPECT_EQ(game.Me().side, 0) << "elsewhere they live in peace";
  }
}

// Leads a team of two into a dungeon, from which nothing keeps the other one out.
static void LeadIn(Player& me, Player& other, int stage) {
  other.level = me.level;  // until his next experience
  other.character->camp = me.character->camp;
  // A test may lead the same two in several times, and they stay teammates in between.
  if (Teammates(me).size() < 2) TeamUp(me, other);
  LeadTeamIn(me, me.world->tables["Stage"][stage]);
}

TEST(PracticeTogether, LatecomersToTheTowerReadTheScore) {
  constexpr int Tower = 23001;
  Game game;
  game.Keep<PKS_ZC_DUNGEON_COUNT_DOWN>();
  game.PlayVeteran();
  Other ben(game, "阿本");
  LeadIn(game.Me(), ben.player, Tower);
  const int zone = ZoneId(game.Me().zone);
  // Ben is the first to finish loading, which starts the countdown. The player is still loading
  // and must not be sent the score yet.
  ben.Asks(PKS_CZ_MAP_LOADING_DONE{.mapId = zone});
  game.Pass(3);
  EXPECT_FALSE(game.Has<PKS_ZC_DUNGEON_COUNT_DOWN>());
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = zone});
  const auto score = game.Next<PKS_ZC_DUNGEON_COUNT_DOWN>();
  EXPECT_EQ(score.Count, 1);
  // The time is in milliseconds: eight seconds less the three that have passed since Ben arrived
  // leave 5000.
  EXPECT_EQ(score.Time, 5000) << "of the eight seconds before the first wave";
  game.Pass(1);
  EXPECT_FALSE(game.Has<PKS_ZC_DUNGEON_COUNT_DOWN>()) << "once is enough";
}

TEST(PracticeTogether, TheGatesDefenceIsPaidForAsOftenAsTheCalendarSays) {
  constexpr int Gate = 14001, CampCoins = 38;
  Game game;
  game.PlayVeteran();
  Other ben(game, "阿本");
  // The first two victories bring 20 coins each and the third brings none.
  for (const bool isPaid : {true, true, false}) {
    const int coins = game.Me().Currency(CampCoins);
    LeadIn(game.Me(), ben.player, Gate);
    auto* run = InstanceOf<TeamRun>(game.Me());
    ASSERT_TRUE(run);
    // Declares the victory directly, so the test is about the payment and needs no fight.
    run->Win();
    EXPECT_EQ(game.Me().Currency(CampCoins), coins + (isPaid ? 20 : 0));
    // Both have to be out again before the next round can lead them into a new run.
    for (Player* member : {&game.Me(), &ben.player}) ReturnToWorld(*member);
  }
}

// Leads both to the gate and waits until the player has arrived, as only its own game reports the
// map as loaded. An ASSERT that fails here ends this helper but not the test that called it.
static void DefendTheGate(Game& game, Other& ben) {
  constexpr int Gate = 14001;
  Player& me = game.Me();
  LeadIn(me, ben.player, Gate);
  ASSERT_TRUE(InstanceOf<TeamRun>(me));
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = ZoneId(me.zone)});
  ASSERT_TRUE(game.Until([&] { return me.arrived; }));
}

TEST(PracticeTogether, MoreMonstersComeToTheGateWhereTheyAreSlain) {
  Game game;
  game.PlayVeteran();
  World& world = game.There();
  Player& me = game.Me();
  Other ben(game, "阿本");
  DefendTheGate(game, ben);
  std::map<int, bool> isMine;  // those that come down the eastern lane are slain at once
  for (int second = 0; second < 15; ++second) {
    game.Pass(1);
    for (Monster* monster : world.In<Monster>(me.zone)) {
      // try_emplace keeps the first entry, so a monster's lane is decided when it is first seen
      // and it is counted once. Those from the other lane are left alive.
      if (!isMine.try_emplace(monster->id, monster->home.x > 0).first->second) continue;
      monster->hp = 0;
      Settle(world, *monster, me, 1);
    }
  }
  // Of ten monsters, six in the eastern lane would pass, while five would be an even split and ten
  // would leave the other lane empty.
  const auto mine = std::ranges::count(isMine | std::views::values, true);
  EXPECT_GT(mine, std::ssize(isMine) / 2);
  EXPECT_LT(mine, std::ssize(isMine)) << "the others have something to do, too";
}

TEST(PracticeTogether, FriendsWhoAllHoldOneLaneOfTheGateWin) {
  constexpr int CampCoins = 38;
  constexpr double ToSlayOne = 1.4;
  constexpr Point InTheEast{8, 15};
  Game game;
  game.PlayVeteran();
  World& world = game.There();
  Player& me = game.Me();
  Other ben(game, "阿本");
  DefendTheGate(game, ben);
  auto* run = InstanceOf<TeamRun>(me);
  ASSERT_TRUE(run);
  const int coins = me.Currency(CampCoins);
  for (Player* one : {&me, &ben.player}) world.Place(*one, me.zone, InTheEast);
  // At most 60 rounds of 1.4 seconds, 84 seconds in all, unless the run ends sooner.
  for (int slain = 0; slain < 60 && !run->over; ++slain) {
    game.Pass(ToSlayOne);
    // Restores the player's life each round, so that the outcome depends on the lane and not on
    // its survival.
    me.hp = me.maxHp;
    for (Monster* monster : world.In<Monster>(me.zone)) {
      // Only living monsters within 8 of the friends' place can be slain. Whatever comes down
      // elsewhere is left to the gate.
      if (monster->Dead() || Distance(monster->At(world.now), InTheEast) > 8) continue;
      monster->hp = 0;
      Settle(world, *monster, me, 1);
      // One monster a round keeps to the pace set by ToSlayOne.
      break;
    }
  }
  // The run may also be over because it was lost, so the coins are what proves the victory.
  EXPECT_GT(me.Currency(CampCoins), coins) << "the gate was lost";
}

TEST(PracticeTogether, OthersReadANewNameAtOnce) {
  Game game;
  game.Keep<PKS_ZC_CHARACTER_CHANGEJOB_BROADCAST>();
  game.Play();
  Other ben(game, "阿本");
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = game.Me().zone});
  // The player has to be in the zone before Ben changes his name, since the news is for those
  // around him.
  ASSERT_TRUE(game.Until([&] { return game.Me().arrived; }));
  Give(ben.player, Diamonds, 1000);
  ben.Asks(PKS_CZ_CHANGE_NAME{.name = "阿木"});
  // The new name comes with the message for a changed job, whose info holds the name too.
  EXPECT_EQ(game.Next<PKS_ZC_CHARACTER_CHANGEJOB_BROADCAST>().info->name, "阿木");
}

TEST(PracticeTogether, TheServerIsEmptyOnceAllHaveLeft) {
  Game game;
  EXPECT_TRUE(game.server->IsEmpty());
  game.Play();
  EXPECT_FALSE(game.server->IsEmpty());
  // Losing the line leaves the player in the world, where it can be taken up again. Only leaving
  // the world, as below, empties the server.
  LoseLine(game);
  EXPECT_FALSE(game.server->IsEmpty()) << "the player will be back";
  ComeBack(game);
  NET::Send(PKS_CZ_LEAVE_WORLD{.is_end_game = true});
  EXPECT_TRUE(game.Until([&] { return game.server->IsEmpty(); }));
}

TEST(PracticeTogether, NobodyArrivesInsideAnother) {
  constexpr int Slime = 5001;
  Game game;
  game.Play();
  // A slime takes the player's starting point beforehand, so even the first to arrive may find it
  // occupied.
  Spawn(game.There(), Slime, 1, StartOf(game.Me(), 1));
  Other ben(game, "阿本"), carl(game, "阿卡", &ben);
  for (Player* one : {&game.Me(), &ben.player, &carl.player}) EnterZone(*one, 1);
  const Point mine = game.Me().to, bens = ben.player.to, carls = carl.player.to;
  // All three pairs are measured. They have to keep more than 0.7 apart but stay within 5, so
  // nobody is sent far off to make room.
  for (const float apart : {Distance(mine, bens), Distance(mine, carls), Distance(bens, carls)}) {
    EXPECT_GT(apart, 0.7f);
    EXPECT_LT(apart, 5);
  }
  for (const Player* one : game.There().Guests(1)) EXPECT_FALSE(IsCrowded(game.There(), *one));
}

// What somebody has said in that channel, or "" when nothing comes.
static std::string Heard(Game& game, int speaker, Channel channel) {
  // Empties the waiting chat lists before each of up to 200 steps. Lines from others or in other
  // channels are used up on the way, and an answer of "" comes only after the full wait.
  for (int i = 0; i < 200; ++i, game.Step())
    while (game.Has<PKS_ZC_CHAT_LIST>())
      for (auto& line : game.Next<PKS_ZC_CHAT_LIST>().list)
        if (line.uid == speaker && line.chatChannel == int(channel)) return line.content;
  return "";
}

TEST(PracticeTogether, AWhisperWaitsForAnAbsentPlayer) {
  // The characters need a file to outlast the restart. The folder is declared before the game and
  // is therefore removed after it.
  const TempFolder folder;
  Game game(folder.path + "/characters.xml");
  game.Keep<PKS_ZC_CHAT_LIST>();
  game.Play();
  const int uid = game.Me().Uid();
  // Held by pointer, so that Ben can be taken away before the server restarts.
  auto ben = std::make_unique<Other>(game, "阿本");
  // His uid is still needed after he is gone, so it is copied here.
  const int bens = ben->player.Uid();
  const auto whisper = [&](const char* text) {
    ben->Asks(PKS_CZ_CHAT{.chatChannel = int(Channel::Personal), .hardFace = "", .content = text, .param = uid});
  };
  // First absence: the line is lost, but the player's character is still known to the running
  // server.
  LoseLine(game);
  whisper("你掉线了？");
  ComeBack(game);
  EXPECT_EQ(Heard(game, bens, Channel::Personal), "你掉线了？");

  // Second absence: the player has left the world, and the server restarts before it returns. The
  // whisper has to come through the saved characters this time.
  NET::Send(PKS_CZ_LEAVE_WORLD{.is_end_game = true});
  ASSERT_TRUE(game.Until([&] { return !game.There().FindPlayer(uid); }));
  whisper("明天见");
  ben.reset();
  game.Restart();
  game.Connect();
  game.Login("anna");
  game.EnterZone(uid);
  EXPECT_EQ(Heard(game, bens, Channel::Personal), "明天见");
  EXPECT_EQ(Heard(game, bens, Channel::Personal), "") << "once is enough";
}

TEST(PracticeTogether, PlayersHearWhoComesAndGoes) {
  Game game;
  game.Keep<PKS_ZC_STREANGER_LIST, PKS_ZC_LOVER_CHAR_INFO>();
  game.Play();
  Other ben(game, "阿本");
  // Entered in the list directly, without a wedding, so that Ben's coming and going also concerns
  // a spouse.
  Marriages(game.There()).push_back({.groom = game.Me().Uid(), .bride = ben.player.Uid()});
  // Ben is there from the start, so he goes first and comes back second.
  for (const bool comes : {false, true}) {
    // He is made present before entersWorld is called, but absent only after leavesWorld. Both
    // hooks thus run while he is still in the world.
    if (comes) ben.IsThere(true);
    Each(comes ? &Moments::entersWorld : &Moments::leavesWorld, ben.player);
    ben.IsThere(comes);
    const auto news = game.Next<PKS_ZC_STREANGER_LIST>().strangerList;
    ASSERT_EQ(news.Count(), 1);
    EXPECT_EQ(std::pair(news[0].uid, news[0].online), std::pair(ben.player.Uid(), comes));
    EXPECT_EQ(game.Next<PKS_ZC_LOVER_CHAR_INFO>().isOnline, comes);
  }
}

TEST(PracticeTogether, PlayersInADungeonAreNotAskedForADuel) {
  Game game;
  game.Keep<PKS_ZC_PVP_CHALLENGE, PKS_ZC_ASK_PVP_CHALLENGE>();
  game.Play();
  Other ben(game, "阿本");
  // Ben is merely placed in the instance's zone, so where he is has to be enough for the refusal.
  game.There().Place(ben.player, Open<Instance>(game.There(), 2).zone, {});
  NET::Send(PKS_CZ_PVP_CHALLENGE{.destUid = ben.player.Uid()});
  // Ben has answered nothing. The server refuses on his behalf, with agree set to false.
  EXPECT_FALSE(game.Next<PKS_ZC_PVP_CHALLENGE>().agree);
}

// The second one has agreed before its game knew of the duel.
TEST(PracticeTogether, TwoWhoChallengeEachOtherHaveOneDuel) {
  Game game;
  game.Keep<PKS_ZC_ASK_PVP_CHALLENGE, PKS_ZC_PVP_CHALLENGE, PKS_ZC_ENTER_DUNGEON, PKS_ZC_CHAT_LIST>();
  game.Play();
  Other ben(game, "阿本");
  const int mine = game.Me().Uid(), bens = ben.player.Uid();
  // Both challenges are under way before either is answered, so each of the two has one to agree
  // to.
  ben.Asks(PKS_CZ_PVP_CHALLENGE{.destUid = mine});
  NET::Send(PKS_CZ_PVP_CHALLENGE{.destUid = bens});
  game.GetAcross();
  // Ben's agreement is sent first and starts the duel. The player's then comes for a challenge
  // that has been settled, and must neither open a second duel nor end the first.
  ben.Asks(PKS_CZ_ANSWER_PVP_CHALLENGE{.agree = true, .sourceUid = mine});
  NET::Send(PKS_CZ_ANSWER_PVP_CHALLENGE{.agree = true, .sourceUid = bens});
  game.GetAcross();
  ASSERT_TRUE(InstanceOf(game.Me()));
  EXPECT_EQ(InstanceOf(game.Me()), InstanceOf(ben.player));
  // Uid 0 stands for the server itself, whose line in this channel would announce that the duel is
  // off.
  EXPECT_EQ(Heard(game, 0, Channel::System), "") << "it isn't called off";
}

TEST(PracticeTogether, AFamilyHearsWhoHasQuit) {
  Game game;
  game.Keep<PKS_ZC_CHAT_LIST>();
  game.PlayVeteran();
  Other ben(game, "阿本");
  // Takes Ben in directly. The veteran's character has a family already, which this line relies
  // on.
  TakeIn(*FamilyOf(game.Me()), ben.player, {});
  ben.Asks(PKS_CZ_QUIT_FAMILY{});
  // The line bears Ben's uid as its speaker, although he is no longer one of the family.
  EXPECT_EQ(Heard(game, ben.player.Uid(), Channel::Family), "阿本 离开了家族");
}

TEST(PracticeTogether, ATeamOfOneEndsUnlessItLooksForOthers) {
  constexpr int Vault = 302;
  // Four games: with and without a published team, and with Ben leaving of his own will or being
  // kicked. The way he leaves must make no difference.
  for (const bool isPublished : {false, true})
    for (const bool isKicked : {false, true}) {
      Game game;
      game.Keep<PKS_ZC_QUIT_TEAM, PKS_ZC_CREATE_TEAM>();
      game.Play();
      Other ben(game, "阿本");
      TeamUp(game.Me(), ben.player);
      // Giving the team a scene is what publishes it as looking for others.
      if (isPublished) PartyOf(game.Me())->scene = Vault;
      if (isKicked) NET::Send(PKS_CZ_KICK_TEAM_MEMBER{.kickUid = ben.player.Uid()});
      else ben.Asks(PKS_CZ_QUIT_TEAM{});
      // Waits for Ben to be out, then grants one more second in which the remaining team may end.
      ASSERT_TRUE(game.Until([&] { return !PartyOf(ben.player); }));
      game.Pass(1);
      EXPECT_EQ(PartyOf(game.Me()) != nullptr, isPublished);
      EXPECT_EQ(game.Has<PKS_ZC_QUIT_TEAM>(), !isPublished) << "its game shows none either";
    }
}

// What the second one answers was sent before its game knew of the team.
TEST(PracticeTogether, TwoWhoInviteEachOtherBecomeOneTeam) {
  for (const bool agree : {true, false}) {
    SCOPED_TRACE(agree);
    Game game;
    game.Keep<PKS_ZC_ASK_INVITE_JOIN_TEAM, PKS_ZC_CREATE_TEAM, PKS_ZC_TEAM_MEMBER, PKS_ZC_JOIN_TEAM,
              PKS_ZC_ANSWER_INVITE_JOIN_TEAM>();
    game.Play();
    Other ben(game, "阿本");
    // Both invitations are open before either is answered.
    InviteToTeam(game.Me(), ben.player);
    InviteToTeam(ben.player, game.Me());
    const PKS_CZ_ANSWER_INVITE_JOIN_TEAM mine{.captainUid = ben.player.Uid(), .agree = true};
    // If Ben agrees, his answer goes first and makes the team, so the player's own comes when it
    // has one already. If he refuses, he does so only after the player's agreement has made the
    // team, and his refusal must not undo it or be reported.
    if (agree) ben.Asks(PKS_CZ_ANSWER_INVITE_JOIN_TEAM{.captainUid = game.Me().Uid(), .agree = true});
    NET::Send(mine);
    game.GetAcross();
    if (!agree) ben.Asks(PKS_CZ_ANSWER_INVITE_JOIN_TEAM{.captainUid = game.Me().Uid(), .agree = false});
    game.GetAcross();
    ASSERT_TRUE(PartyOf(game.Me()));
    EXPECT_EQ(PartyOf(game.Me()), PartyOf(ben.player));
    EXPECT_FALSE(game.Has<PKS_ZC_JOIN_TEAM>()) << "no team was missing";
    EXPECT_FALSE(game.Has<PKS_ZC_ANSWER_INVITE_JOIN_TEAM>()) << "nobody has refused";
  }
}

// To its game a battlefield is no dungeon.
TEST(PracticeTogether, OnlyADungeonKeepsATeamAsItIs) {
  for (const bool isDungeon : {false, true}) {
    SCOPED_TRACE(isDungeon);
    Game game;
    game.Keep<PKS_ZC_JOIN_TEAM, PKS_ZC_QUIT_TEAM, PKS_ZC_KICK_TEAM_MEMBER, PKS_ZC_INVITE_JOIN_TEAM, PKS_ZC_CREATE_TEAM,
              PKS_ZC_TEAM_MEMBER, PKS_ZC_MEMBER_QUIT_TEAM, PKS_ZC_TEAM_MEMBER_HP, PKS_ZC_ENTER_DUNGEON>();
    game.Play();
    Other ben(game, "阿本"), dora(game, "朵拉", &ben);
    Player& me = game.Me();
    Instance& place = Open<Instance>(game.There(), 2);
    // Both rounds use the same instance and differ only in how the player enters it, so every
    // different result below comes from its being a dungeon or not.
    if (isDungeon) EnterDungeon(me, place, {});
    else EnterZone(me, place.zone);
    // Asks to join Ben's team by its id and tells whether the player has a team afterwards. It
    // must have none before, or the result says nothing.
    const auto join = [&] {
      NET::Send(PKS_CZ_JOIN_TEAM{.teamID = PartyOf(ben.player)->id, .help = true});
      game.GetAcross();
      return PartyOf(me) != nullptr;
    };

    TeamUp(ben.player, dora.player);
    EXPECT_EQ(join(), !isDungeon);
    // In a dungeon the request has just failed, so the player is put into the team directly.
    // Otherwise there would be nothing to quit.
    if (isDungeon) TeamUp(ben.player, me);
    NET::Send(PKS_CZ_QUIT_TEAM{});
    game.GetAcross();
    EXPECT_EQ(!PartyOf(me), !isDungeon);

    // These calls act on the teams directly and work in a dungeon too. They clear away what the
    // last check has left, which differs between the rounds.
    LeaveTeam(me);
    LeaveTeam(dora.player);
    TeamUp(me, dora.player);
    NET::Send(PKS_CZ_KICK_TEAM_MEMBER{.kickUid = dora.player.Uid()});
    game.GetAcross();
    EXPECT_EQ(!PartyOf(dora.player), !isDungeon);

    LeaveTeam(dora.player);
    NET::Send(PKS_CZ_INVITE_JOIN_TEAM{.inviteUid = dora.player.Uid()});
    game.GetAcross();
    // Dora agrees in both rounds. In a dungeon the invitation never reached her, and her answer
    // alone must not make a team.
    dora.Asks(PKS_CZ_ANSWER_INVITE_JOIN_TEAM{.captainUid = me.Uid(), .agree = true});
    EXPECT_EQ(PartyOf(dora.player) != nullptr, !isDungeon);

    LeaveTeam(me);
    TeamUp(ben.player, dora.player);
    // Now it is the other way round: a member of the team is in the instance while the player
    // stands outside and asks to join.
    game.There().Place(dora.player, place.zone, {});
    ReturnToWorld(me);
    EXPECT_EQ(join(), !isDungeon) << "its members are on their way";
  }
}

TEST(PracticeTogether, ARefusedInvitationSaysWhoIsInADungeon) {
  enum { Busy = 8, InDungeon = 20 };
  Game game;
  game.Play();
  Other ben(game, "阿本");
  Instance& place = Open<Instance>(game.There(), 2);
  // Nobody enters by EnterDungeon here, so the instance has to be marked by hand.
  place.isDungeon = true;
  const auto refusal = [&] {
    return game.Ask<PKS_ZC_INVITE_JOIN_TEAM>(PKS_CZ_INVITE_JOIN_TEAM{.inviteUid = ben.player.Uid()}).result;
  };
  // With only Ben inside, the answer is that he is busy. Once the inviter is inside too, the
  // answer is about the dungeon, although Ben hasn't moved.
  game.There().Place(ben.player, place.zone, {});
  EXPECT_EQ(refusal(), Busy);
  game.There().Place(game.Me(), place.zone, {});
  EXPECT_EQ(refusal(), InDungeon);
}

TEST(PracticeTogether, PlayersTeamsAreListedBeforeTheCompanys) {
  constexpr int Vault = 302;
  Game game;
  game.PlayVeteran();
  const auto teams = [&] { return game.Ask<PKS_ZC_TEAM_TYPE_LIST>(PKS_CZ_TEAM_TYPE_LIST{.teamType = Vault}).teamList; };
  // The company's teams are counted before the players' team exists, so exactly one more is
  // expected afterwards.
  const auto companys = teams().size();
  Other ben(game, "阿本"), dora(game, "朵拉", &ben);
  TeamUp(ben.player, dora.player);
  // The team is listed for this scene only once it has been set.
  PartyOf(ben.player)->scene = Vault;
  const auto all = teams();
  EXPECT_GT(companys, 0u);
  EXPECT_EQ(all.size(), companys + 1);
  EXPECT_EQ(all.at(0).captainUid, ben.player.Uid());
}

TEST(PracticeTogether, FightersDontSeeSpectatorsOfTheFamilyWar) {
  Game game;
  game.Keep<PKS_ZC_CHAR_SIMPLE_INFO, PKS_ZC_CHARACTER_ENTERList>();
  game.PlayVeteran();
  Other ben(game, "阿本");
  game.There().SetClock(ParseMoment("sat 20:01", game.There().Clock()));
  game.Pass(1);
  // Picks the battle in which the player is a fighter, 22001 for the first semi-final and 22002
  // otherwise. Ben enters the same one as a spectator.
  const PKS_CZ_ENTER_FAMILY_WAR enter{IsWarFighter(game.Me(), FamilyWar::FirstSemi) ? 22001 : 22002};
  ben.Asks(enter);
  ASSERT_TRUE(InstanceOf(ben.player));
  ben.Asks(PKS_CZ_MAP_LOADING_DONE{.mapId = ZoneId(ben.player.zone)});
  // Drops the lists sent so far, so the one read below is from the player's own entry, with Ben
  // already in the zone.
  game.Forget<PKS_ZC_CHARACTER_ENTERList>();
  NET::Send(enter);
  const auto isBen = [&](const PKS_ZC_CHAR_SIMPLE_INFO& one) { return one.uid == ben.player.Uid(); };
  EXPECT_TRUE(std::ranges::none_of(game.Next<PKS_ZC_CHARACTER_ENTERList>().character_list, isBen));
  ASSERT_EQ(game.Me().zone, ben.player.zone);

  game.Forget<PKS_ZC_CHAR_SIMPLE_INFO>();
  // Makes Ben's next loading message count as a new arrival. This time the player is there before
  // him, so news of his coming would show in its messages.
  ben.player.arrived = false;
  ben.Asks(PKS_CZ_MAP_LOADING_DONE{.mapId = ZoneId(ben.player.zone)});
  // Sends his looks once more, a second way by which the player might learn of him.
  TellLooks(ben.player);
  game.Pass(1);
  while (game.Has<PKS_ZC_CHAR_SIMPLE_INFO>()) EXPECT_FALSE(isBen(game.Next<PKS_ZC_CHAR_SIMPLE_INFO>()));
}
