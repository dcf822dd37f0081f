// Players whose connection is lost, or whose game is closed, at a bad moment.
#include <gtest/gtest.h>

#include "net/messages/camps.h"
#include "net/messages/chat.h"
#include "net/messages/dungeons.h"
#include "net/messages/family.h"
#include "net/messages/family_war.h"
#include "net/messages/friends.h"
#include "net/messages/items.h"
#include "net/messages/mail.h"
#include "net/messages/quests.h"
#include "net/messages/recharge.h"
#include "net/messages/teams.h"
#include "net/messages/wedding.h"
#include "player/player.h"
#include "practice/camps.h"
#include "practice/clock.h"
#include "practice/company.h"
#include "practice/family.h"
#include "practice/family_war.h"
#include "practice/feature.h"
#include "practice/friends.h"
#include "practice/instance.h"
#include "practice/intercept.h"
#include "practice/ledger.h"
#include "practice/monster.h"
#include "practice/numbers.h"
#include "practice/recharge.h"
#include "practice/teams.h"
#include "practice/victory.h"
#include "practice/weddings.h"
#include "practice/zones.h"
#include "tests/practice/other.h"

using namespace practice;

namespace {

// The moment is read relative to the zone's present clock, so "sat 19:55" depends on where the
// test stands. The steps afterwards let the zone and the game act on the new time.
void SkipTo(Game& game, const char* moment) {
  game.There().SetClock(ParseMoment(moment, game.There().Clock()));
  for (int i = 0; i < 25; ++i) game.Step();
}

// Tomorrow's first wedding is theirs.
Slot Engage(Game& game, int groom, int bride) {
  const Slot wedding = SlotsFrom(game.There(), game.There().Clock().AddDays(1), 1)[0];
  // Entered straight into the list of marriages, without a proposal or an answer, so neither of
  // the two has to meet any conditions.
  Marriages(game.There()).push_back({.groom = groom, .bride = bride, .time = wedding.time});
  return wedding;
}
void Arrive(Game& game) {
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = ZoneId(game.Me().zone)});
  // A failed ASSERT in a helper ends only the helper; the test that called it goes on.
  ASSERT_TRUE(game.Until([&] { return game.Me().arrived; }));
}
void GoToWedding(Game& game, DateTime at) {
  // The clock is set first, so that the request to enter is handled at that time. Arriving comes
  // last, when the player already belongs to the instance.
  game.There().SetClock(at);
  NET::Send(PKS_CZ_ENTER_MARRIAGE_DUNGEON{});
  ASSERT_TRUE(game.Until([&] { return InstanceOf(game.Me()) != nullptr; }));
  Arrive(game);
}

}  // namespace

TEST(PracticeAway, APlayerCutOffWhileEnteringStillGetsItsItems) {
  Game game;
  game.Keep<PKS_ZC_ENTER_WORLD, PKS_ZC_VIP_RECHARGE>();
  game.Connect();
  const int uid = game.Login("veteran").character_list[0].uid;
  // The entry is made step by step here instead of with EnterZone, so that the hook can be set
  // between connecting to the zone and asking to enter it.
  game.code = game.ConnectToZone(uid);
  // Breaks the line just when the answer that holds the items is being sent.
  Intercept = [](Guest& to, std::uint32_t id, std::string_view) {
    if (id == PKS_ZC_ENTER_WORLD::messageId) to.stream->Break();
    return false;
  };
  NET::Send(PKS_CZ_ENTER_WORLD{.character_uid = uid, .CAPTCHA = game.code});
  // The zone has had a guest, but the player has none: it was let in and then cut off.
  ASSERT_TRUE(game.Until([&] { return !game.There().Guests().empty() && !game.Me().guest; }));
  // The hook is global. Left in place, it would break the line again when the answer is repeated
  // after the return.
  Intercept = nullptr;
  ComeBack(game);
  EXPECT_FALSE(game.Next<PKS_ZC_ENTER_WORLD>().items_list.empty());
  EXPECT_GT(game.Next<PKS_ZC_VIP_RECHARGE>().accumulate_total, 0);
}

// Even while the player is being sent what it has missed, and before it is told that it is back.
TEST(PracticeAway, EachMessageComesOnceWheneverTheLineBreaks) {
  constexpr int Messages = 200;
  Game game({}, /*wanderers=*/0);  // nobody else says anything
  game.Play();
  Player& me = game.Me();
  // Set by hand, since this test leaves the reconnecting to NET itself instead of calling
  // ComeBack.
  PLAYER::current_character_uid = me.Uid();
  PLAYER::CAPTCHA = game.code;
  game.Keep<PKS_ZC_CHAT>();
  game.Forget<PKS_ZC_NEW_INSTANCE_ID>();
  // Plays the game's part in a reconnection: when a new instance id has come, it tells the
  // protocol that it is connected. The id is forgotten first, so that only another one triggers
  // this again.
  const auto step = [&] {
    game.Step();
    if (!game.Has<PKS_ZC_NEW_INSTANCE_ID>()) return;
    game.Forget<PKS_ZC_NEW_INSTANCE_ID>();
    NET::m_protocol->Connected();
  };
  // The fixed seed makes each run lose its lines at the same places.
  base::RandomSource chance(7);
  int losses = 0;
  for (int i = 0; i < Messages; ++i) {
    // Sent through the player and not its guest, so that it also counts while there is no line.
    me.Send(PKS_ZC_CHAT{.message = std::to_string(i)});
    if (me.guest) me.guest->Send(PKS_ZC_CHARACTER_HP{});  // what the zone tells isn't told again
    // 0 breaks the line, 1 closes it, and 2 makes the game reconnect by itself; with other numbers
    // the line is left alone. Losses are counted only when there was a guest to lose.
    const int luck = chance.Range(0, 12);
    if (me.guest && luck < 3) ++losses;
    if (me.guest && luck == 0) me.guest->stream->Break();
    if (me.guest && luck == 1) me.guest->stream->Close();
    if (luck == 2) NET::Reconnect();
    // The number of steps varies and may be 0, so the next message or loss can fall in the middle
    // of a reconnection.
    for (int steps = chance.Range(0, 12); steps > 0; --steps) step();
  }
  // No more messages or losses: time for the last reconnection to finish.
  for (int i = 0; i < 200; ++i) step();
  // Without enough losses the checks below would prove little.
  EXPECT_GT(losses, 10);
  // The texts are the numbers in order, so a gap or a repetition shows at once: if 57 came twice,
  // the second would be read where 58 is expected. Only an extra message at the very end needs the
  // last check.
  for (int i = 0; i < Messages; ++i) ASSERT_EQ(game.Next<PKS_ZC_CHAT>(0).message, std::to_string(i));
  EXPECT_FALSE(game.Has<PKS_ZC_CHAT>());
}

TEST(PracticeAway, AFighterAwayWhenTheFamilyWarEndsIsRewarded) {
  Game game;
  game.Keep<PKS_ZC_FAMILY_WAR_REWARD>();
  game.PlayVeteran();
  SkipTo(game, "sat 19:55");
  // The two semifinals have maps of their own, so the number depends on which of them the player
  // fights in.
  const int match = IsWarFighter(game.Me(), FamilyWar::FirstSemi) ? 22001 : 22002;
  NET::Send(PKS_CZ_ENTER_FAMILY_WAR{match});
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = game.Next<PKS_ZC_ENTER_DUNGEON>().myself->info->zoneID});
  ASSERT_TRUE(game.Until([&] { return game.Me().arrived; }));
  SkipTo(game, "sat 20:19");
  // The line is lost a minute before the end and comes back only after it, so the reward falls due
  // while nobody is there to receive it.
  LoseLine(game);
  SkipTo(game, "sat 20:20");
  ComeBack(game);
  EXPECT_FALSE(game.Next<PKS_ZC_FAMILY_WAR_REWARD>().WarRewards.empty());
}

TEST(PracticeAway, PaidButUnclaimedRewardsComeByMail) {
  constexpr int SixtyDiamonds = 2, SmallPack = 10;
  Game game;
  game.Play();
  SkipTo(game, "12:00");
  // Each order is booked with the server before the game reports its id.
  for (const int product : {SixtyDiamonds, SmallPack})
    NET::Send(PKS_CZ_SAVE_ORDER{.OrderId = BookOrder(game.There(), game.Me().Uid(), product)});
  // Claims the daily reward, so that it isn't among what is left over for the mail.
  EXPECT_EQ(game.Ask<PKS_ZC_DAILY_REWARD>(PKS_CZ_DAILY_REWARD{}).Result, PKS_ZC_DAILY_REWARD::RESULT::SUCCESS);
  // Keeps only the letters of this one sender, so that other mail doesn't change the counts. The
  // mailbox is asked anew at each call.
  const auto letters = [&] {
    auto all = game.Ask<PKS_ZC_EMAIL_OPENE_BOX>(PKS_CZ_EMAIL_OPENE_BOX{}).Emails;
    std::erase_if(all, [](auto& letter) { return letter.From != "橡木镇商会"; });
    return all;
  };
  EXPECT_TRUE(letters().empty());
  // BeginDay is called directly after the clock is set, so the test doesn't depend on when the
  // zone would notice the new day.
  game.There().SetClock(game.There().Day().AddDays(1));
  BeginDay(game.Me());
  ASSERT_EQ(letters().size(), 1u);
  // Both rewards share one letter. Its entries are id:count, so 4:30 stands for 30 of number 4.
  EXPECT_EQ(letters()[0].Rewards, "4:30|31001:20|71000:40|50004:5") << "the pack's, and those for 30 in one day";
  game.There().SetClock(game.There().Day().AddDays(1));
  BeginDay(game.Me());
  // Another day has begun and there is still one letter: what has been mailed isn't mailed again.
  EXPECT_EQ(letters().size(), 1u);
}

TEST(PracticeAway, ClosingTheGameKeepsTheFreePrizeCard) {
  // Played once without turning a card, when the prize has to come by mail, and once with a card
  // turned, when no such letter may come.
  for (const bool turns : {false, true}) {
    Game game;
    game.Play();
    // The cards are dealt directly, so no dungeon has to be won first.
    DealPrizeCards(game.Me(), game.There().tables["Stage"][1001]);
    if (turns) game.Ask<PKS_ZC_DUNGEON_LOTTERY_REWARD>(PKS_CZ_DUNGEON_LOTTERY{.step = 1});
    const int uid = game.Me().Uid();
    NET::Send(PKS_CZ_LEAVE_WORLD{.is_end_game = true});
    // The old guest must be gone before the game connects again; otherwise the new login could
    // meet a player who is still in the world.
    ASSERT_TRUE(game.Until([&] { return game.There().Guests().empty(); }));
    game.Connect();
    game.Login("anna");
    game.EnterZone(uid);
    const auto letters = game.Ask<PKS_ZC_EMAIL_OPENE_BOX>(PKS_CZ_EMAIL_OPENE_BOX{}).Emails;
    EXPECT_EQ(std::ranges::count(letters, "没有翻开的奖励", &PKS_ZC_EMAIL_ITEM::Title), turns ? 0 : 1);
  }
}

TEST(PracticeAway, NobodyWaitsAloneForADuel) {
  Game game;
  game.Keep<PKS_ZC_ASK_PVP_CHALLENGE, PKS_ZC_ENTER_DUNGEON, PKS_ZC_DUNGEON_REWARD>();
  game.Play();
  Other ben(game, "阿本");
  const PKS_CZ_PVP_CHALLENGE invitation{.destUid = game.Me().Uid()};
  const PKS_CZ_ANSWER_PVP_CHALLENGE yes{.agree = true, .sourceUid = ben.player.Uid()};

  // First case: the one who invited is gone before the answer comes, so no duel may begin.
  ben.Asks(invitation);
  game.Next<PKS_ZC_ASK_PVP_CHALLENGE>();
  ben.IsThere(false);
  NET::Send(yes);
  // Gives the server time, so that a duel that merely started late would be noticed.
  game.Pass(5);
  EXPECT_FALSE(InstanceOf(game.Me()));

  // Second case: the duel is arranged and only then does the other lose the line. The one who did
  // load the ring has to win instead of waiting.
  ben.IsThere(true);
  ben.Asks(invitation);
  game.Next<PKS_ZC_ASK_PVP_CHALLENGE>();
  NET::Send(yes);
  ASSERT_TRUE(game.Until([&] { return InstanceOf(game.Me()) != nullptr; }));
  ben.IsThere(false);  // and never loads the ring
  // Of the zone's number, only the remainder by ZoneIds is reported as the map.
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = game.Me().zone % ZoneIds});
  EXPECT_EQ(game.Next<PKS_ZC_DUNGEON_REWARD>().Result, PKS_ZC_DUNGEON_REWARD::RESULT::SUCCESS);
}

TEST(PracticeAway, ATeamHearsOfALostLineAndFindsAnotherCaptain) {
  Game game;
  game.Keep<PKS_ZC_TEAM_MEMBER_OFFLINE, PKS_ZC_TEAM_MEMBER_ONLINE>();
  game.Play();
  Other ben(game, "阿本");
  // The team is formed with the other player first; after his loss the message has to name this
  // player as captain.
  TeamUp(ben.player, game.Me());
  ben.IsThere(false);
  const auto lost = game.Next<PKS_ZC_TEAM_MEMBER_OFFLINE>();
  // Compared as a pair, so that a failure shows both uids.
  EXPECT_EQ(std::pair(lost.memberUid, lost.captainUid), std::pair(ben.player.Uid(), game.Me().Uid()));
  ben.IsThere(true);
  EXPECT_EQ(game.Next<PKS_ZC_TEAM_MEMBER_ONLINE>().memberUid, ben.player.Uid());
}

// The server still has the player in the world when its game logs in again.
static void RestartTheGame(Game& game) {
  // The uid is read before the new connection, because game.Me() may no longer be this player
  // afterwards.
  const int uid = game.Me().Uid();
  game.Connect();
  game.Login("veteran");
  game.EnterZone(uid);
}

TEST(PracticeAway, ACrashOfTheGameKeepsTheTeam) {
  Game game;
  game.Keep<PKS_ZC_CREATE_TEAM>();
  game.PlayVeteran();
  Other ben(game, "阿本");
  TeamUp(game.Me(), ben.player);
  game.GetAcross();
  // Drops what was told when the team was formed, so that the next such message can only come from
  // the new login.
  game.Forget<PKS_ZC_CREATE_TEAM>();
  RestartTheGame(game);
  const auto others = game.Next<PKS_ZC_CREATE_TEAM>().memberList;
  // The list leaves out the player itself: it has one entry, while Teammates counts both.
  ASSERT_EQ(others.Count(), 1);
  EXPECT_EQ(others[0].uid, ben.player.Uid());
  game.Step();
  EXPECT_EQ(Teammates(ben.player).size(), 2u);
  // Going away on purpose is the opposite case: here the team has to lose its member.
  NET::Send(PKS_CZ_LEAVE_WORLD{});
  EXPECT_TRUE(game.Until([&] { return Teammates(ben.player).size() < 2; })) << "who leaves doesn't";
}

static Battlefield& EnterTheBattleForTheFlags(Game& game) {
  constexpr int ToWorldMap = 4;
  const int map = game.There().tables["CampBattleConfig"][1].Int("MapID");
  NET::Send(PKS_CZ_QUEST_WRAP{.targetID = map, .targetType = ToWorldMap});
  // EXPECT_TRUE, because ASSERT_TRUE can't be used in a function that returns a value.
  EXPECT_TRUE(game.Until([&] { return InstanceOf<Battlefield>(game.Me()) != nullptr; }));
  game.Arrive();
  auto& field = *InstanceOf<Battlefield>(game.Me());
  // The contest may come later than the battlefield, and callers use it at once.
  EXPECT_TRUE(game.Until([&] { return field.contest != nullptr; }));
  return field;
}

TEST(PracticeAway, AfterACrashTheFlagBattleKeepsItsScore) {
  Game game;
  game.Keep<PKS_ZC_CAMPBATTLE_KILL>();
  game.PlayVeteran();
  SkipTo(game, "thu 12:31");
  // Reports a fall at the player's hands directly to the contest, so no fight has to be played.
  EnterTheBattleForTheFlags(game).contest->Fell(*CompanyNear(game.There(), 60, 1)[0], game.Me());
  RestartTheGame(game);
  // After the restart the player has to enter again; the kill must have stayed with the battle.
  EnterTheBattleForTheFlags(game);
  // Only a count that is told from now on is of interest.
  game.Forget<PKS_ZC_CAMPBATTLE_KILL>();
  NET::Send(PKS_CZ_CAMPBATTLE_INFO{});
  EXPECT_EQ(game.Next<PKS_ZC_CAMPBATTLE_KILL>().ownKill, 1);
}

TEST(PracticeAway, AFlagIsTakenDespiteALostLine) {
  constexpr int Middle = 1;
  Game game;
  game.Keep<PKS_ZC_INTERACTION>();
  game.PlayVeteran();
  SkipTo(game, "thu 12:31");
  const Battlefield& field = EnterTheBattleForTheFlags(game);
  NET::Send(PKS_CZ_CHARACTER_COLLECT{.TargetId = field.flags[Middle]->id});
  // The flag is being grabbed, which takes time; the line is lost during that time.
  EXPECT_EQ(game.Next<PKS_ZC_INTERACTION>().message, "Grab");
  LoseLine(game);
  // Only the zone moves on for these nine seconds, and the game doesn't step.
  for (int second = 0; second < 9; ++second) game.There().Step(1);
  ComeBack(game);
  // The game ends the grab only after its return, and the flag has to change hands all the same.
  NET::Send(PKS_CZ_CHARACTER_GOODS{.target_instance_id = field.flags[Middle]->id});
  game.GetAcross();
  EXPECT_EQ(field.owners[Middle], game.Me().character->camp);
}

TEST(PracticeAway, CompanionsFollowAReturningPlayer) {
  constexpr int Slime = 5001;
  Game game;
  game.Play();
  World& world = game.There();
  Companion& friendly = Summon(world, FirstCompanion, 1, game.Me().to);
  friendly.follows = game.Me().id;
  Monster& slime = Spawn(world, Slime, 1, {game.Me().to.x + 40, 0});  // where nobody else strikes it
  // Harmless, so that the fight can't end before the target is checked.
  slime.harmless = true;
  slime.target = game.Me().id;
  // Twice, since the first return could leave behind something that only the second one stumbles
  // over.
  for (int losses = 0; losses < 2; ++losses) {
    LoseLine(game);
    ComeBack(game);
  }
  // Looked up by the id that the companion holds now, so the test also holds if the player's id
  // changes on its return, as long as the follower's changes with it.
  EXPECT_EQ(world.Find(friendly.follows), &game.Me());
  EXPECT_EQ(slime.target, game.Me().id);
}

TEST(PracticeAway, AReturningWeddingGuestHearsOfThePoolAndItsLots) {
  Game game;
  game.Keep<PKS_ZC_LOVER_SELECT>();
  game.PlayVeteran();
  GoToWedding(game, Engage(game, game.Me().Uid(), FirstCompanion).stagesBegin.AddSeconds(1));
  // Passes over what is told about other guests. A Uid of 0 counts as well as the player's own.
  const auto hearOfOneself = [&] {
    for (;;)
      if (auto told = game.Next<PKS_ZC_LOVER_SELECT>(); told.Uid == game.Me().Uid() || told.Uid == 0) return told;
  };
  EXPECT_TRUE(hearOfOneself().Nums.empty());
  NET::Send(PKS_CZ_LOVER_SELECT{.SelectIndex = 1});
  EXPECT_EQ(hearOfOneself().Nums.Count(), 2);
  LoseLine(game);
  ComeBack(game);
  game.Forget<PKS_ZC_LOVER_SELECT>();  // what was told before, once more
  // The return makes the player load the map again, and on that arrival it has to hear its two
  // lots and the pool once more.
  Arrive(game);
  const auto told = hearOfOneself();
  EXPECT_EQ(told.Nums.Count(), 2);
  EXPECT_GT(told.TotalDiamond, 0);
  EXPECT_EQ(told.RewardNum, 0);
}

TEST(PracticeAway, WeddingPrizesComeByMail) {
  Game game;
  game.Keep<PKS_ZC_LOVER_REWARD_NUMBER>();
  game.PlayVeteran();
  int won = 0;
  // This player isn't engaged here and goes as a guest, to one wedding after another until its
  // lots win.
  for (const Slot& wedding : SlotsFrom(game.There(), game.There().Clock().AddDays(1), 1)) {  // until the lots have luck
    GoToWedding(game, wedding.start.AddSeconds(1));
    for (int stage = 0; stage < 7; ++stage) {
      // A stage lasts 45 seconds and the choice falls 21 seconds into it: at 21 seconds in the
      // first stage and at 291 in the last.
      game.There().SetClock(wedding.stagesBegin.AddSeconds(45 * stage + 21));
      NET::Send(PKS_CZ_LOVER_SELECT{.SelectIndex = 2});
      game.GetAcross();
    }
    // Counted after the last choice and before the draw, so that winnings paid straight into the
    // purse would show.
    const int diamonds = Held(game.Me(), Diamonds);
    game.There().SetClock(wedding.stagesBegin.AddSeconds(45 * 7));
    const auto draw = game.Next<PKS_ZC_LOVER_REWARD_NUMBER>();
    // Lots times prize: two lots at 50 and one at 20 would add 120. The loop ends at the first
    // win, so the sum is that of a single wedding and of a single letter.
    for (int prize = 0; prize < 3; ++prize) won += draw.MyCounts[prize] * draw.Diamonds[prize];
    EXPECT_EQ(Held(game.Me(), Diamonds), diamonds);
    if (won > 0) break;
    // Back to the world first, so that the next wedding is entered from there.
    ReturnToWorld(game.Me());
    Arrive(game);
  }
  EXPECT_GT(won, 0);
  const auto letters = game.Ask<PKS_ZC_EMAIL_OPENE_BOX>(PKS_CZ_EMAIL_OPENE_BOX{}).Emails;
  EXPECT_EQ(letters.back().Rewards, "4:" + std::to_string(won));
}

TEST(PracticeAway, TheBridesChoiceReachesAPlayerAfterASilentLoss) {
  constexpr int Bride = 2;
  Game game;
  game.Keep<PKS_ZC_LOVER_SELECT>();
  game.PlayVeteran();
  World& world = game.There();
  const Slot wedding = Engage(game, game.Me().Uid(), FirstCompanion);
  // Lets a second pass and then reads what has come, up to the first message about the bride.
  const auto hearsOfHer = [&] {
    game.Pass(1);
    while (game.Has<PKS_ZC_LOVER_SELECT>())
      if (game.Next<PKS_ZC_LOVER_SELECT>().Identity == Bride) return true;
    return false;
  };
  GoToWedding(game, wedding.stagesBegin.AddSeconds(-5));
  // Closes the stream itself five seconds before the stages begin. The bride then chooses while
  // the server may still take the line for a working one.
  game.Me().guest->stream->Close();
  world.SetClock(wedding.stagesBegin.AddSeconds(1));
  // Only the zone steps, so nothing can be read at the game's end meanwhile.
  for (int second = 0; second < 15; ++second) world.Step(1);
  ComeBack(game);
  Arrive(game);
  EXPECT_TRUE(hearsOfHer());
  LeaveZone(game.Me());  // a new arrival has been told nothing yet
  Arrive(game);
  EXPECT_TRUE(hearsOfHer());
}

TEST(PracticeAway, ALateBrideOrGroomIsCalledToTheWedding) {
  Game game;
  game.Keep<PKS_ZC_LOVER_NOTIFY_PARTIES>();
  game.Play();
  Other ben(game, "阿本");
  // The other has no game that would report a loaded map.
  ben.player.arrived = true;
  const Slot wedding = Engage(game, ben.player.Uid(), game.Me().Uid());
  // Lost before the wedding starts, so the call goes out while the player is away. It has to be
  // repeated when the map is loaded after the return.
  LoseLine(game);
  game.There().SetClock(wedding.start.AddSeconds(1));
  for (int i = 0; i < 50; ++i) game.Step();
  ComeBack(game);
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = game.Me().zone});
  EXPECT_EQ(game.Next<PKS_ZC_LOVER_NOTIFY_PARTIES>().Uid1, ben.player.Uid());
}

// Asks for the mailbox each time, so letters that came since the last call are included.
static std::vector<std::string> LettersOf(Game& game) {
  std::vector<std::string> titles;
  for (auto& letter : game.Ask<PKS_ZC_EMAIL_OPENE_BOX>(PKS_CZ_EMAIL_OPENE_BOX{}).Emails) titles.push_back(letter.Title);
  return titles;
}

TEST(PracticeAway, AnAbsentPlayerReadsOfAnEngagementOrDivorce) {
  Game game;
  game.Keep<PKS_ZC_LOVER_GET_LOVER_CARDINFO>();
  game.Play();
  Other ben(game, "阿本");
  World& world = game.There();
  const int uid = game.Me().Uid();
  for (Player* one : {&game.Me(), &ben.player}) Give(*one, Experience, ExperienceFor(world, 40));
  ben.player.character->job = "ChuXinZ2";
  // Gives exactly what the table asks for, so the test still holds when the price changes.
  Give(game.Me(), Roll(game.Me(), world.tables["WeddingConfig"][1].Text("MaterialRequire")));
  const auto slots = SlotsFrom(world, world.Clock(), 2);
  // The first slots of today may have passed already; only one that still lies ahead will do.
  const auto next = std::ranges::find_if(slots, [&](auto& slot) { return slot.start > world.Clock(); });
  Propose(game.Me(), ben.player, next->time);
  NET::Send(PKS_CZ_LEAVE_WORLD{.is_end_game = true});
  // The answer has to find the player gone from the world, so the test waits for that.
  ASSERT_TRUE(game.Until([&] { return !world.FindPlayer(uid); }));
  ben.Asks(PKS_CZ_LOVER_GET_MARRIED_ANSWER{.Answer = PKS_CZ_LOVER_GET_MARRIED_ANSWER::ANSWER::AGREE});
  ASSERT_TRUE(MarriageOf(world, uid));
  game.Connect();
  game.Login("anna");
  game.EnterZone(uid);
  EXPECT_TRUE(std::ranges::count(LettersOf(game), "求婚成功"));

  Give(ben.player, Diamonds, 10000);
  ben.Asks(PKS_CZ_LOVER_DIVORCE{});
  // This time the player is there: it is told at once, by an empty card id, and gets a letter as
  // well.
  ASSERT_FALSE(MarriageOf(world, uid));
  EXPECT_EQ(game.Next<PKS_ZC_LOVER_GET_LOVER_CARDINFO>().loverCardId, "");
  EXPECT_TRUE(std::ranges::count(LettersOf(game), "姻缘已解除"));
}

// Leaves, and is back after that; then game.Me() may be somebody else.
static void BeAway(Game& game, int uid, const std::function<void()>& meanwhile) {
  // The uid is handed in and used throughout, because game.Me() can't be relied on after the new
  // login. What happens meanwhile runs only when the player has really left the world.
  NET::Send(PKS_CZ_LEAVE_WORLD{.is_end_game = true});
  ASSERT_TRUE(game.Until([&] { return !game.There().FindPlayer(uid); }));
  meanwhile();
  game.Connect();
  game.Login("anna");
  game.EnterZone(uid);
  ASSERT_TRUE(game.Until([&] { return game.There().FindPlayer(uid); }));
}

TEST(PracticeAway, AnAbsentPlayerReadsOfARefusedProposal) {
  Game game;
  game.Play();
  Other ben(game, "阿本");
  Propose(game.Me(), ben.player, "2027.3.14:2");
  BeAway(game, game.Me().Uid(),
         [&] { ben.Asks(PKS_CZ_LOVER_GET_MARRIED_ANSWER{.Answer = PKS_CZ_LOVER_GET_MARRIED_ANSWER::ANSWER::REFUSE}); });
  EXPECT_TRUE(std::ranges::count(LettersOf(game), "求婚被婉拒"));
}

// A game whose line was lost before the answer repeats its request.
TEST(PracticeAway, ARepeatedYesStillConfirmsTheEngagement) {
  Game game;
  game.Keep<PKS_ZC_LOVER_FAIL, PKS_ZC_LOVER_CHAR_INFO>();
  game.Play();
  // The engagement exists already, as it does when the first yes arrived but its answer was lost.
  Engage(game, game.Me().Uid(), FirstCompanion);
  game.Forget<PKS_ZC_LOVER_CHAR_INFO>();
  NET::Send(PKS_CZ_LOVER_GET_MARRIED_ANSWER{.Answer = PKS_CZ_LOVER_GET_MARRIED_ANSWER::ANSWER::AGREE});
  // The repeated yes is confirmed like the first and isn't refused for want of an open proposal.
  EXPECT_EQ(game.Next<PKS_ZC_LOVER_CHAR_INFO>().loverUid, FirstCompanion);
  EXPECT_FALSE(game.Has<PKS_ZC_LOVER_FAIL>());
}

TEST(PracticeAway, InvitedGuestsReadThatAWeddingIsCancelled) {
  Game game;
  game.Play();
  Other ben(game, "阿本"), dora(game, "朵拉", &ben);
  Engage(game, ben.player.Uid(), dora.player.Uid());
  // Being a friend of the groom is what gets this player an invitation.
  Befriend(ben.player, game.Me());
  Give(ben.player, Diamonds, 10000);
  // Invitation and divorce both fall into one absence, so both letters must be waiting.
  BeAway(game, game.Me().Uid(), [&] {
    ben.Asks(PKS_CZ_LOVER_SEND_WEDDINGINVITATION{});
    ben.Asks(PKS_CZ_LOVER_DIVORCE{});
  });
  const auto letters = LettersOf(game);
  for (const char* title : {"婚礼请柬", "婚礼取消"}) EXPECT_TRUE(std::ranges::count(letters, title)) << title;
}

TEST(PracticeAway, AnAbsentPlayerReadsOfJoiningOrLosingAFamily) {
  Game game;
  game.Play();
  Other ben(game, "阿本");
  Family& family = Families(game.There()).begin()->second;
  // The family's chief steps down first, so that it has one leader, who may decide about members.
  family.members[family.Chief()].title = Family::Plain;
  TakeIn(family, ben.player, {.title = Family::Leader});
  const int uid = game.Me().Uid();
  // Entered directly as an applicant, with the present time.
  family.applicants[uid] = game.There().Clock();
  BeAway(game, uid, [&] { ben.Asks(PKS_CZ_FAMILY_APPLICATION_AGREE{.agree = true, .applyUid = uid}); });
  EXPECT_TRUE(family.members.contains(uid));
  EXPECT_TRUE(std::ranges::count(LettersOf(game), "欢迎加入"));
  // A second absence, this time to be put out of the family that the first one led into.
  BeAway(game, uid, [&] { ben.Asks(PKS_CZ_KICK_FAMILY_MEMBER{.memberUid = uid}); });
  EXPECT_TRUE(std::ranges::count(LettersOf(game), "离开家族"));
}

TEST(PracticeAway, ATeamDoesntTakeInAPlayerWhoHasLeft) {
  Game game;
  game.Play();
  Other ben(game, "阿本"), dora(game, "朵拉", &ben);
  TeamUp(ben.player, dora.player);
  const int uid = game.Me().Uid();
  NET::Send(PKS_CZ_JOIN_TEAM{.memberUid = ben.player.Uid()});
  // The answer is of use only when the application has reached the team.
  ASSERT_TRUE(game.Until([&] { return PartyOf(ben.player)->applicants.contains(uid); }));
  BeAway(game, uid, [&] { ben.Asks(PKS_CZ_ANSWER_JOIN_TEAM{.applyUid = uid, .agree = true}); });
  EXPECT_EQ(Teammates(ben.player).size(), 2u);
  // The player is looked up by uid, since it has come back through a new login.
  EXPECT_FALSE(PartyOf(*game.There().FindPlayer(uid)));
}
