// The ranked arena: one ladder of the company and all who have entered. A player who beats a better one swaps ranks
// with it. Each evening the ranks are paid by mail.
#include "net/messages/arena.h"

#include <algorithm>

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "net/messages/world.h"
#include "practice/clock.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/fight_script.h"
#include "practice/instance.h"
#include "practice/looks.h"
#include "practice/mail.h"
#include "practice/news.h"
#include "practice/pets.h"
#include "practice/ring.h"
#include "practice/teams.h"

namespace practice {
namespace {

constexpr int ArenaStage = 3001, ArenaCoins = 37, ChallengesBought = 11;
constexpr int PauseSeconds = 120;

// A rank is the index in uids plus one, and each uid stands here once: RankOf adds only those that
// are missing.
struct Ladder {
  std::vector<int> uids;  // the best first
  KEEP(uids)
};
const Kept<Ladder> ladders("ArenaLadder");

// A fight as one of the two sides saw it. Settle writes it twice, with won and change reversed for
// the defender, so change is negative for places lost.
struct PastFight {
  int index = 0, opponent = 0;
  bool attacked = false, won = false;
  int change = 0;  // places gained
  base::DateTime time;
  KEEP(index, opponent, attacked, won, change, time)
};
struct Standing {
  int highest = 0, yesterday = 0;  // 0: it has never entered
  int challenged = 0;              // today, minus those that were bought
  bool hasNews = false;
  base::DateTime pauseEnds, paid;
  std::deque<PastFight> fights;  // the latest first
  // Left out of KEEP, as it only serves to make the next draw differ from this one.
  std::vector<int> rivals;       // the ranks that were offered last
  KEEP(highest, yesterday, challenged, hasNews, pauseEnds, paid, fights)
};
const Kept<Standing> standings("Arena");

const Row& Rules(const Player& me) { return me.world->tables["Jjc"].rows.at(0); }

// --- the ladder

std::vector<int>& LadderOf(World& world) {
  std::vector<int>& uids = ladders(world).uids;
  // Characters that no longer exist are dropped at each access, and those below them move up.
  // Callers can therefore dereference Somebody for any uid they have just read from here.
  std::erase_if(uids, [&](int uid) { return !Somebody(world, uid); });
  // An empty ladder is filled with those who wander, in the order in which Everybody lists them.
  // The caller gets the kept vector itself, so its changes last.
  if (uids.empty())
    for (const Player* player : Everybody(world))
      if (player->Wanders()) uids.push_back(player->Uid());
  return uids;
}
// Ranks count from 1. A rank below that or beyond the foot of the ladder makes at() throw.
Player& AtRank(World& world, int rank) {
  return *Somebody(world, LadderOf(world).at(static_cast<std::size_t>(rank - 1)));
}

// A newcomer begins at the foot.
int RankOf(Player& player) {
  std::vector<int>& uids = LadderOf(*player.world);
  // Asking for a rank can thus change the ladder: a player who isn't on it is appended.
  if (!std::ranges::count(uids, player.Uid())) uids.push_back(player.Uid());
  return static_cast<int>(std::ranges::find(uids, player.Uid()) - uids.begin()) + 1;
}

Standing& Enrolled(Player& me) {
  Standing& mine = standings(me);
  // The assignment replaces the whole standing, so past fights and counts are cleared as well.
  // Setting paid to the present keeps PayRank from paying evenings before the player entered.
  if (mine.highest == 0) mine = {.highest = RankOf(me), .yesterday = RankOf(me), .paid = me.world->Clock()};
  return mine;
}

void Note(Player& player, PastFight fight) {
  constexpr std::size_t MostKept = 10;
  if (player.Wanders()) return;
  Standing& its = standings(player);
  // Numbers go on rising after old fights are dropped: the eleventh fight gets 11 and pushes out
  // number 1. Replay finds a fight by this number.
  fight.index = its.fights.empty() ? 1 : its.fights.front().index + 1;
  its.fights.push_front(fight);
  if (its.fights.size() > MostKept) its.fights.pop_back();
  // Only the defender needs news of a fight; the attacker was there.
  if (fight.attacked) return;
  its.hasNews = true;
  player.Send(PKS_ZC_JJC_NEW{.New = 1});
}

void Settle(Player& attacker, Player& defender, bool won, base::DateTime time) {
  // Both ranks are read before the swap, and RankOf may append either side first. An attacker at
  // 27 who beats rank 23 gains 4 places and the defender drops to 27. A win over somebody lower,
  // or a defeat, gives 0 and leaves the ladder alone.
  const int from = RankOf(attacker), to = RankOf(defender), change = won ? std::max(0, from - to) : 0;
  std::vector<int>& uids = LadderOf(*attacker.world);
  if (change > 0) std::swap(uids[static_cast<std::size_t>(from - 1)], uids[static_cast<std::size_t>(to - 1)]);
  if (change > 0 && to == 1) TellNews(*attacker.world, News::FirstInArena, {attacker, defender});
  Note(attacker, {.opponent = defender.Uid(), .attacked = true, .won = won, .change = change, .time = time});
  Note(defender, {.opponent = attacker.Uid(), .won = !won, .change = -change, .time = time});
}

// --- its lists

CHALLENGER_INFO AsChallenger(World& world, int rank) {
  Player& player = AtRank(world, rank);
  const auto looks = Describe(player);
  auto pets = FightersOf(player);
  // Pads with zeros or cuts to exactly three, so that the indices below exist.
  pets.resize(3);
  return {.uid = player.Uid(),
          .name = player.name,
          .jobId = looks.jobID,
          .power = player.power,
          .level = player.level,
          .rank = rank,
          .headTop = looks.dummyHeadTop,
          .headMiddle = looks.dummyHeadMiddle,
          .weapon = looks.dummyBLWeapon,
          .petId1 = pets[0],
          .petId2 = pets[1],
          .petId3 = pets[2],
          .root = looks.dummyRoot,
          .campId = looks.camp,
          .lastMount = looks.lastMount};
}

// Three of the nine ranks above the player, other ones than last time; near the top, some below it as well.
base::List<CHALLENGER_INFO> Rivals(Player& me) {
  constexpr int Range = 9, Offered = 3;
  World& world = *me.world;
  const int mine = RankOf(me);
  std::vector<int> ranks;
  // At rank 20 this collects 11 to 19. At rank 2 it starts at 1, skips the player and goes on
  // below until there are three: 1, 3 and 4.
  for (int rank = std::max(1, mine - Range); rank < mine || std::ssize(ranks) < Offered; ++rank)
    if (rank != mine) ranks.push_back(rank);
  // Strikes out ranks at random until three are left, so the rest stay in ascending order.
  const auto draw = [&](std::vector<int> from) {
    while (std::ssize(from) > Offered) from.erase(from.begin() + world.chance.Index(0, static_cast<int>(from.size())));
    return from;
  };
  // The new draw is stored and the former one kept for comparison. The loop below redraws only if
  // there are more than three ranks to choose from; with just three, every draw would be the same
  // and it would never end.
  const std::vector<int> last = std::exchange(standings(me).rivals, draw(ranks));
  while (std::ssize(ranks) > Offered && standings(me).rivals == last) standings(me).rivals = draw(ranks);
  base::List<CHALLENGER_INFO> rivals;
  for (const int rank : standings(me).rivals) rivals.push_back(AsChallenger(world, rank));
  return rivals;
}

int PauseLeft(Player& me) {
  base::DateTime& ends = standings(me).pauseEnds;
  // Conclude never sets an end further ahead than PauseSeconds, so a later one is discarded
  // instead of locking the player out.
  if (ends > me.world->Clock().AddSeconds(PauseSeconds)) ends = {};  // the clock has been set back
  return ends ? std::max(0, static_cast<int>((ends - me.world->Clock()).TotalSeconds())) : 0;
}

void Enter(Player& me, const PKS_CZ_JJC_ENTER&) {
  // Enrolling comes first, because it fills in the highest rank and yesterday's for a newcomer.
  const Standing& mine = Enrolled(me);
  World& world = *me.world;
  me.Send(PKS_ZC_JJC_ENTER{.uid = me.Uid(),
                           .rank = RankOf(me),
                           .yesterdayRank = mine.yesterday,
                           .highestRank = mine.highest,
                           .boughtTime = me.Currency(ChallengesBought),
                           .challengedTime = mine.challenged,
                           .challengeCD = PauseLeft(me),
                           .topList = {AsChallenger(world, 1), AsChallenger(world, 2), AsChallenger(world, 3)},
                           .challengerList = Rivals(me)});
}

void Enable(Player& me, const PKS_CZ_JJC_ENABLE&) {
  using Result = PKS_ZC_JJC_ENABLE::RESULT;
  // Has to be read before Enrolled, which sets highest and would make everybody look enrolled
  // already.
  const bool isNew = standings(me).highest == 0;
  Enrolled(me);
  me.Send(PKS_ZC_JJC_ENABLE{.result = isNew ? Result::SUCCESS : Result::ALREADY_EXIST, .Rank = RankOf(me)});
}

void OtherRivals(Player& me, const PKS_CZ_JJC_REFRESH_CHALLENGER&) {
  me.Send(PKS_ZC_JJC_REFRESH_CHALLENGER{.uid = me.Uid(), .challengerList = Rivals(me)});
}

void ShowRanks(Player& me, const PKS_CZ_JJC_SHOW_RANK&) {
  // The ladder must be at least this long, since AtRank throws beyond its foot.
  constexpr int Listed = 50;
  PKS_ZC_JJC_SHOW_RANK list;
  for (int rank = 1; rank <= Listed; ++rank) {
    const auto looks = Describe(AtRank(*me.world, rank));
    list.rank_info_list.push_back({looks.uid, looks.name, looks.level, looks.jobID, looks.dummyRoot, looks.faceUrl});
  }
  me.Send(list);
}

void ShowFights(Player& me, const PKS_CZ_JJC_SHOW_VS_RECORD&) {
  // Sent in place of 0 for a fight that was won without gaining places, to tell it from a defeat
  // that cost none.
  constexpr int WonWithoutChange = 100000;
  PKS_ZC_JJC_SHOW_VS_RECORD list{.uid = me.Uid()};
  // Opening the list counts as having read the news, which TellOfNewFights would otherwise report
  // at the next entry.
  standings(me).hasNews = false;
  for (const PastFight& fight : standings(me).fights) {
    Player* opponent = Somebody(*me.world, fight.opponent);
    if (!opponent) continue;
    const auto looks = Describe(*opponent);
    list.recordList.push_back({fight.index, looks.level, looks.name, fight.time.ToString(),
                               fight.won && fight.change == 0 ? WonWithoutChange : fight.change, looks.dummyRoot,
                               looks.jobID, looks.uid, looks.faceUrl});
  }
  me.Send(list);
}

// The attacker stands on the left. An unknown fight is sent without fighters, which the game takes as a refusal.
void Replay(Player& me, const PKS_CZ_JJC_VIDEO& m) {
  FightScript script;
  // WriteFight takes the attacker first and whether the attacker won. If this player defended,
  // both the order and the result are turned round.
  for (const PastFight& fight : standings(me).fights)
    if (Player* other = Somebody(*me.world, fight.opponent); other && fight.index == m.index)
      script =
          fight.attacked ? WriteFight(me, *other, fight.won, m.index) : WriteFight(*other, me, !fight.won, m.index);
  me.Send(PKS_ZC_JJC_VIDEO{script.info1, script.info2, script.script1, script.script2});
}

// --- a challenge

void Conclude(Player& me, int opponent, bool won) {
  constexpr int DiamondsForAPlace = 5;
  Standing& mine = standings(me);
  // The opponent is looked up again, as it may have been deleted during the bout. Then no ranks
  // change, but the pause and the prize remain.
  if (Player* other = Somebody(*me.world, opponent)) Settle(me, *other, won, me.world->Clock());
  mine.pauseEnds = me.world->Clock().AddSeconds(PauseSeconds);
  // A smaller number is a better rank, and Settle must have run before. With a highest of 27 and a
  // new rank of 23, gained is 4, highest becomes 23 and the letter carries 20 diamonds.
  if (const int gained = mine.highest - RankOf(me); gained > 0) {
    mine.highest -= gained;
    SendMail(me, {.from = "竞技场",
                  .title = "新的最高排名",
                  .body = base::Format("你的最高排名上升了 {0} 位，现在是第 {1} 名。", gained, mine.highest),
                  .attached = {{Diamonds, gained * DiamondsForAPlace}}});
  }
  // A defeat still brings 10 coins and 1000 gold; a victory doubles both.
  const Amounts prize = Times({{ArenaCoins, 10}, {Gold, 1000}}, won ? 2 : 1);
  Give(me, prize);
  Did(me, {.what = "ARENA"});
  TellEnd(me, PKS_ZC_JJC_CHALLENGE_RESULT{.isWin = won, .Ids = IdsOf(prize), .Nums = CountsOf(prize)});
}

void Challenge(Player& me, const PKS_CZ_JJC_CHALLENGE_PC& m) {
  using enum PKS_ZC_JJC_CHALLENGE_RESULT::RESULT;
  const auto refuse = [&](PKS_ZC_JJC_CHALLENGE_RESULT::RESULT why) {
    me.Send(PKS_ZC_JJC_CHALLENGE_RESULT{.result = why});
  };
  Standing& mine = Enrolled(me);
  if (m.challenge_uid == me.Uid() || !std::ranges::count(LadderOf(*me.world), m.challenge_uid))
    return refuse(WRONG_UID);
  if (InstanceOf(me)) return refuse(ERROR);
  if (PartyOf(me)) return refuse(IN_TEAM);
  if (mine.challenged >= Rules(me).Int("ChallengeTimePerDay")) return refuse(CHALLENGED_TIME);
  if (PauseLeft(me) > 0) return refuse(STILL_CD);
  // Counted when the bout begins, not when it is decided, so breaking it off doesn't give the
  // challenge back.
  ++mine.challenged;
  // The callback keeps the opponent's uid rather than a reference, because the Player may be gone
  // by the time the bout is decided.
  BeginBout(me, *Somebody(*me.world, m.challenge_uid),
            {.stage = ArenaStage,
             .type = PKS_ZC_ENTER_DUNGEON::DungeonType::Arena,
             .absent = true,
             .decided = [opponent = m.challenge_uid](Player& me, bool won) { Conclude(me, opponent, won); }});
}

// The game's countdown may lag behind: players never pay more than the price that they were shown.
void EndPause(Player& me, const PKS_CZ_JJC_CHALLENGE_NOW& m) {
  using Result = PKS_ZC_JJC_CHALLENGE_NOW::RESULT;
  // Whole minutes plus one are charged: 59 seconds cost one minute, 60 cost two and the full 120
  // cost three. Once the pause is over the price is 0.
  const int left = PauseLeft(me), price = left > 0 ? Rules(me).Int("ImmediateCostPerMin") * (left / 60 + 1) : 0;
  if (m.cost_diamond < price) return me.Send(PKS_ZC_JJC_CHALLENGE_NOW{Result::WRONG_COST_DIAMOND});
  if (!Pay(me, Diamonds, price)) return me.Send(PKS_ZC_JJC_CHALLENGE_NOW{Result::NOT_ENOUGH_DIAMOND});
  standings(me).pauseEnds = {};
  me.Send(PKS_ZC_JJC_CHALLENGE_NOW{Result::SUCCESS});
}

void Buy(Player& me, const PKS_CZ_JJC_BUY_CHALLENGE& m) {
  using Result = PKS_ZC_JJC_BUY_CHALLENGE::RESULT;
  const auto answer = [&](Result result) { me.Send(PKS_ZC_JJC_BUY_CHALLENGE{result}); };
  // The column depends on how many were bought: after two purchases it is FreqFee3, and the price
  // is the part after the first colon. A column without a price means that the limit is reached.
  const auto fee = base::Split(Rules(me).Text(base::Format("FreqFee{0}", me.Currency(ChallengesBought) + 1)), ":");
  if (fee.size() < 2) return answer(Result::IS_BUY_LIMIT);
  if (m.cost_diamond != base::ToInt(fee[1])) return answer(Result::WRONG_COST_DIAMOND);
  if (!Pay(me, Diamonds, m.cost_diamond)) return answer(Result::NOT_ENOUGH_DIAMOND);
  AddToCounter(me, ChallengesBought);
  // Buying lowers the count instead of raising the daily limit, so it can go below zero: from 0 to
  // -1, which leaves room for one more than the limit.
  --Enrolled(me).challenged;
  answer(Result::SUCCESS);
}

// --- as the days pass

// Missed evenings are paid as well, up to the time for which a letter is kept.
void PayRank(Player& me) {
  constexpr int Hour = 21, MostEvenings = 7;
  static const std::map<std::string, int> Ids{{"gold", Gold}, {"diamond", Diamonds}, {"coin37", ArenaCoins}};
  Standing& mine = standings(me);
  const base::DateTime now = me.world->Clock();
  // The latest evening whose hour has struck: at 20:15 on the 5th it is the 4th at 21:00, at 21:05
  // it is the 5th at 21:00.
  const base::DateTime latest = now.Date().AddDays(now.Hour() < Hour ? -1 : 0).AddSeconds(Hour * 3600);
  KeepInThePast(*me.world, mine.paid);
  if (mine.highest == 0 || latest <= mine.paid) return;
  const int rank = RankOf(me);
  Letter letter{.from = "竞技场", .title = "每日排名奖励"};
  for (const Row& band : me.world->tables["JJCReward"].rows) {
    // Both ends of a band are included.
    if (const auto ends = base::SplitInts(band.Text("Rank"), "|"); rank < ends.at(0) || rank > ends.at(1)) continue;
    for (const auto& entry : base::Split(band.Text("Reward"), "|")) {
      const auto parts = base::Split(entry, ":");
      letter.attached.push_back({Ids.at(parts.at(0)), base::ToInt(parts.at(1))});
    }
  }
  // Goes from the oldest evening to the latest, one letter for each. If paid is the 3rd at 21:30
  // and it is now the 5th at 22:00, letters go out for the 4th and the 5th, both with the present
  // rank.
  for (int ago = MostEvenings - 1; ago >= 0; --ago) {
    const base::DateTime evening = latest.AddDays(-ago);
    if (evening <= mine.paid) continue;
    letter.body = base::Format("{0} 月 {1} 日晚，你排在第 {2} 名。", evening.Month(), evening.Day(), rank);
    SendMail(me, letter);
  }
  mine.paid = now;
}

void Step(World& world) {
  // Only players in the world are looked at; the others get their missed evenings when they
  // return.
  if (world.Every(10))
    for (Player* player : world.Guests()) PayRank(*player);
}

// Overnight the next one below challenges the player.
void NewDay(Player& me) {
  Standing& mine = standings(me);
  mine.challenged = 0;
  if (mine.highest == 0) return;
  World& world = *me.world;
  // Taken before the overnight challenge, so it is the rank with which the day ended. At the foot
  // there is no next one, and AtRank would throw.
  mine.yesterday = RankOf(me);
  if (mine.yesterday == std::ssize(LadderOf(world))) return;
  // The challenger wins only with greater power; at equal power the player keeps the place. A
  // defeat costs exactly one rank.
  if (Player& next = AtRank(world, mine.yesterday + 1); next.Wanders())
    Settle(next, me, next.power > me.power, world.Day());
}

// The veteran has climbed a little in the last two days, and was challenged an hour ago.
void MakeVeteran(Player& me) {
  constexpr int Start = 27;
  World& world = *me.world;
  std::vector<int>& uids = LadderOf(world);
  // Removed first so that the uid can't stand on the ladder twice; the insertion then puts it at
  // rank 27, which needs at least 26 others.
  std::erase(uids, me.Uid());
  uids.insert(uids.begin() + Start - 1, me.Uid());
  // Must come before the fights, because enrolling resets the standing and would wipe them.
  Enrolled(me);
  const auto ago = [&](double hours) { return world.Clock().AddSeconds(-hours * 3600); };
  // The order matters, as each fight starts from the ranks that the last one left: 27 to 23, a
  // defeat by rank 8 without change, then 23 to 20.
  Settle(me, AtRank(world, Start - 4), true, ago(50.2));
  Settle(me, AtRank(world, 8), false, ago(26.5));
  Settle(me, AtRank(world, Start - 7), true, ago(3.1));
  // Set by hand to 20, because only Conclude raises it, and that would send mail and prizes. The
  // last fight then drops the veteran to 22.
  standings(me).highest = RankOf(me);
  Settle(AtRank(world, Start - 5), me, true, ago(1.3));
}

void TellOfNewFights(Player& me, PKS_ZC_ENTER_WORLD& entry) { entry.challangeHasNew = standings(me).hasNews; }

// All take a Player, so a request from a guest who isn't in the world ends in Call without
// reaching them.
const Answers answers{Enter, Enable, OtherRivals, ShowRanks, ShowFights, Replay, Challenge, EndPause, Buy};
const Additions additions{TellOfNewFights};
const Feature feature{{.step = Step, .veteran = MakeVeteran, .newDay = NewDay}};

}  // namespace
}  // namespace practice
