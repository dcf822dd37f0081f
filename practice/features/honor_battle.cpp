// The camps' battle for honour, twice a week: kills and falls bring points, and a place in the ranking a reward.
#include "base/text.h"
#include "net/messages/camps.h"
#include "practice/camps.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/news.h"

namespace practice {
namespace {

// Runs the camps' battle on a battlefield, ranks the players by their deeds and pays out prizes
// afterwards. DueHonorBattle makes an HonorBattle while the table's times say that one is on; Fell
// counts into the shared HonorRoll, and Step sends the numbers and calls Decide when the time is
// up. The ranking isn't stored but worked out from the deeds at each request. So the ranks and
// prizes of a finished battle stay available until a battle with another end replaces the roll.
struct Deeds {
  int kills = 0, falls = 0;
  bool rewarded = false;
  KEEP(kills, falls, rewarded)
};
struct HonorRoll {
  base::DateTime ends;
  std::map<int, Deeds> deeds;  // by uid, of the present battle or else the latest
  KEEP(ends, deeds)
};
const Kept<HonorRoll> honorRolls("HonorRoll");

const Row& HonorRules(World& world) { return world.tables["CampHonorBattleConfig"][1]; }

// Today's time, from a cell like "3|20:00+6|20:00"; empty without one.
base::DateTime TimeToday(World& world, const char* column) {
  const base::DateTime now = world.Clock();
  const auto parts = base::Split(HonorRules(world).Text(column), "+|");
  // Takes the parts in pairs of day and time: "3|20:00+6|20:00" becomes 3, 20:00, 6, 20:00. The
  // first pair for today wins, and a day without a time after it is ignored. The remainder by 7
  // lets a Sunday written as 7 match day 0.
  for (std::size_t i = 0; i + 1 < parts.size(); i += 2)
    if (std::atoi(parts[i].c_str()) % 7 == now.DayOfWeek()) return now.Date() + base::TimeSpan::Parse(parts[i + 1]);
  return {};
}

// The end of the current battle; empty without one.
base::DateTime PresentEnd(World& world) {
  const auto start = TimeToday(world, "StartTime"), stop = TimeToday(world, "StopTime");
  // The start belongs to the battle and the stop doesn't: from 20:00 to 20:30, the battle is on at
  // 20:00 sharp and over at 20:30 sharp.
  return start <= world.Clock() && world.Clock() < stop ? stop : base::DateTime();
}

void CallToBattle(World& world) {
  constexpr std::pair<const char*, News> Calls[] = {{"FirstNotifyTime", News::HonorBattleInHalfAnHour},
                                                    {"SecondNotifyTime", News::HonorBattleInAQuarter},
                                                    {"ThirdNotifyTime", News::HonorBattleInFiveMinutes}};
  for (const auto& [column, news] : Calls)
    if (world.Strikes(TimeToday(world, column))) TellNews(world, news);
}

using HonorLine = PKS_ZC_CAMP_HONOR_BATTLE_RANK::RankInfo;

// Camp 0: of both.
std::vector<HonorLine> HonorRanking(World& world, int camp) {
  std::vector<HonorLine> lines;
  for (auto& [uid, deeds] : honorRolls(world).deeds)
    if (const Player* one = Somebody(world, uid); one && (!camp || one->character->camp == camp))
      lines.push_back(
          {.uid = uid,
           .name = one->name,
           .job = one->character->job,
           .killCnt = deeds.kills,
           .killedCnt = deeds.falls,
           .score = deeds.kills * HonorRules(world).Int("KillScore") + deeds.falls * HonorRules(world).Int("DeadScore"),
           .faceUrl = ""});
  // Equal scores keep the order of the map, so the lower uid comes first, and no rank is shared.
  // Scores of 50, 80 and 50 for uids 1, 2 and 3 give the ranks 2, 1 and 3.
  std::ranges::stable_sort(lines, std::greater(), &HonorLine::score);
  for (int rank = 0; auto& line : lines) line.rank = ++rank;
  return lines;
}
int SumOf(const std::vector<HonorLine>& lines, int HonorLine::*column) {
  int sum = 0;
  for (auto& line : lines) sum += line.*column;
  return sum;
}

// The deeds live in the HonorRoll and outlast this object; the streaks and the pending update
// belong to it and end with it.
class HonorBattle final : public Contest {
 public:
  HonorBattle(Battlefield& field, base::DateTime ends) : Contest(field), m_world(*field.world) {
    // The end serves as the battle's identity. With the same end, counting goes on from the deeds
    // already there; with another, the roll starts empty, and prizes not yet fetched from the
    // battle before are gone.
    if (honorRolls(m_world).ends != ends) honorRolls(m_world) = {ends};
    for (Player* player : m_world.Guests(m_field.zone)) Arrived(*player);
  }

  void Arrived(Player& player) override {
    // The lookup adds an entry of zeros for a newcomer, so whoever arrives is ranked even without
    // a kill or a fall.
    const Deeds deeds = honorRolls(m_world).deeds[player.Uid()];
    player.Send(
        PKS_ZC_CAMP_HONOR_BATTLE_ALL_INFO{.killCnt = deeds.kills, .killedCnt = deeds.falls, .battleInfo = Standing()});
    player.Send(Standing());
  }

  // The game counts a player's own deeds when it sees them; the numbers follow a moment later, to put that right.
  void Fell(Player& who, Player& by) override {
    ++honorRolls(m_world).deeds[who.Uid()].falls;
    ++honorRolls(m_world).deeds[by.Uid()].kills;
    TellOfStreaks(who, by);
    // The first fall sets the time and later ones don't put it off: falls at 10 and 11 are both
    // told at 12. Without the minimum, steady fighting would hold the numbers back.
    m_tellAt = std::min(m_tellAt, m_world.now + 2);
  }

  void Step() override {
    // The end goes by the world's date and time, the delayed update by its running seconds.
    // Deciding comes first, and Decide sends the last numbers itself, so a pending update isn't
    // lost.
    if (m_world.Clock() >= honorRolls(m_world).ends) return Decide();
    if (m_world.now < m_tellAt) return;
    m_tellAt = Never;
    for (Player* player : m_world.Guests(m_field.zone)) Arrived(*player);
  }

 private:
  PKS_ZC_CAMP_HONOR_BATTLE_NOTIFY Standing() const {
    PKS_ZC_CAMP_HONOR_BATTLE_NOTIFY standing{
        .freedomKillCnt = SumOf(HonorRanking(m_world, Freedom), &HonorLine::killCnt),
        .royalKillCnt = SumOf(HonorRanking(m_world, Royal), &HonorLine::killCnt)};
    // Lists the best three of both camps together, or fewer while not enough have scored. Somebody
    // can be dereferenced here because HonorRanking has left out every uid it couldn't find.
    for (auto& line : HonorRanking(m_world, 0))
      if (line.rank <= 3 && line.score > 0)
        standing.rankList.push_back({.camp = Somebody(m_world, line.uid)->character->camp,
                                     .name = line.name,
                                     .score = line.score,
                                     .rank = line.rank});
    return standing;
  }

  void Decide() {
    over = true;
    // Gives everyone still on the field a place in the ranking, and with it a prize. Deeds already
    // counted stay as they are.
    for (Player* one : m_world.In<Player>(m_field.zone)) honorRolls(m_world).deeds.try_emplace(one->Uid());
    PKS_ZC_CAMP_HONOR_BATTLE_END result;
    for (const int camp : {Freedom, Royal}) {
      const auto lines = HonorRanking(m_world, camp);
      (camp == Freedom ? result.freedomScore : result.royalScore) = SumOf(lines, &HonorLine::score);
      for (auto& line : lines)
        if (line.rank <= 3)
          (camp == Freedom ? result.freedomRankList : result.royalRankList)
              .push_back({line.name, line.score, line.rank});
    }
    // A tie goes to Freedom: 120 against 120 makes it the winner.
    result.winnerCamp = victor = result.freedomScore >= result.royalScore ? Freedom : Royal;
    for (Player* player : m_world.Guests(m_field.zone)) {
      Arrived(*player);
      Give(*player, Prestige, player->character->camp == result.winnerCamp ? 300 : 120);
      Did(*player, {.what = "BATTLE", .name = "Honor"});
      player->Send(result);
    }
  }

  // Every third victory in a row is announced, and so is the end of a long streak.
  void TellOfStreaks(const Player& who, const Player& by) {
    constexpr int Notable = 3, Greatest = 24;
    // The fall sets the loser's streak back to zero and keeps its old length for the news, which
    // is told from 6 upwards.
    const int ended = std::exchange(m_streaks[who.Uid()], 0), streak = ++m_streaks[by.Uid()];
    if (ended >= 2 * Notable) TellNews(m_field, News::StreakIsOver, {by, who, ended});
    // Streaks of 3, 6 and so on up to 24 pick the News values from Streak + 0 to Streak + 7, so
    // those eight must stay consecutive in the enum. Beyond 24 nothing is announced.
    if (streak % Notable == 0 && streak <= Greatest)
      TellNews(m_field, static_cast<News>(static_cast<int>(News::Streak) + streak / Notable - 1), {by, std::string()});
  }

  static constexpr double Never = 1e300;
  World& m_world;
  std::map<int, int> m_streaks;  // by uid
  double m_tellAt = Never;
};

void ShowHonorRanks(Player& me, const PKS_CZ_CAMP_HONOR_BATTLE_RANK& m) {
  constexpr int PerPage = 20;
  const auto lines = HonorRanking(*me.world, m.camp);
  PKS_ZC_CAMP_HONOR_BATTLE_RANK page{.uid = me.Uid(),
                                     .camp = m.camp,
                                     .myRank = HonorLine{.name = me.name, .job = "", .rank = -1, .faceUrl = ""},
                                     .rankCount = static_cast<int>(lines.size())};
  for (auto& line : lines) {
    // Pages count from 0: rank 20 gives 19 / 20 = 0, and rank 21 gives 1.
    if ((line.rank - 1) / PerPage == m.page) page.rankList.push_back(line);
    // The player's own line is filled in whichever page was asked for. The rank stays -1 for
    // somebody who isn't in this ranking, such as that of the other camp.
    if (line.uid == me.Uid()) page.myRank = line;
  }
  me.Send(page);
}

// The table CampHonorBattleConfig lists the same rewards.
const char* HonorPrize(int rank) {
  return rank == 1 ? "4:200|38:500" : rank <= 3 ? "4:100|38:300" : rank <= 10 ? "4:50|38:200" : "38:100";
}

void RewardHonor(Player& me, const PKS_CZ_CAMP_HONOR_BATTLE_REWARD&) {
  enum { Given = 1, NotRanked = 65, TakenBefore = 66 };
  World& world = *me.world;
  // Ranked within the player's own camp, as in the lists Decide sends, so each camp has its own
  // first place.
  const auto lines = HonorRanking(world, me.character->camp);
  const auto own = std::ranges::find(lines, me.Uid(), &HonorLine::uid);
  if (own == lines.end() || world.Clock() < honorRolls(world).ends)
    return me.Send(PKS_ZC_CAMP_HONOR_BATTLE_REWARD{.result = NotRanked});
  // Marks the reward as taken before it is given and reads the old mark in the same step, so a
  // repeated request gets TakenBefore.
  if (std::exchange(honorRolls(world).deeds[me.Uid()].rewarded, true))
    return me.Send(PKS_ZC_CAMP_HONOR_BATTLE_REWARD{.result = TakenBefore});
  PKS_ZC_CAMP_HONOR_BATTLE_REWARD answer{.result = Given};
  for (const Amount& amount : Reward(me, HonorPrize(own->rank))) answer.rewards.push_back({amount.id, amount.count});
  me.Send(answer);
}

// Before anybody has played one, the company has fought among itself.
void RememberAnOldBattle(Player& one) {
  HonorRoll& roll = honorRolls(*one.world);
  // Stops once a real battle has set the end, and that battle's fresh roll drops these entries.
  // The numbers follow from level and uid: level 30 and uid 100 give 10 + 2 = 12 kills and 3 + 500
  // % 11 = 8 falls.
  if (!roll.ends && one.level >= 20)
    roll.deeds[one.Uid()] = {.kills = one.level / 3 + one.Uid() % 7, .falls = 3 + one.Uid() * 5 % 11};
}

const Answers answers{ShowHonorRanks, RewardHonor};
const Feature feature{{.step = CallToBattle, .companion = RememberAnOldBattle}};

}  // namespace

// Null while no battle is on. A battlefield opened halfway through gets the same end, and so
// carries on with the deeds counted so far.
std::unique_ptr<Contest> DueHonorBattle(Battlefield& field) {
  const base::DateTime ends = PresentEnd(*field.world);
  return ends ? std::make_unique<HonorBattle>(field, ends) : nullptr;
}

}  // namespace practice
