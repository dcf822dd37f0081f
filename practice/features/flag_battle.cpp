// The daily battle of the camps. The side with more of the three flags at the end wins; holding all for a while wins at
// once.
#include "base/text.h"
#include "net/messages/actors.h"
#include "net/messages/camps.h"
#include "net/messages/world.h"
#include "practice/camps.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/news.h"

namespace practice {
namespace {

using base::DateTime;

// A battle counts as decided when fought equals its start. Decide and DecideOnPaper both set it,
// which keeps one battle from being decided twice.
struct FlagHistory {
  int victor = 2;
  DateTime fought;  // the start of the latest one that was decided
  KEEP(victor, fought)
};
const Kept<FlagHistory> flagHistory("FlagBattles");

const Row& FlagRules(World& world) { return world.tables["CampBattleConfig"][1]; }

// The start of the battle that is due, from the clearing of the map to its end, if there is one.
DateTime PresentStart(World& world) {
  const Row& rules = FlagRules(world);
  const DateTime now = world.Clock();
  const bool weekend = now.DayOfWeek() == 0 || now.DayOfWeek() == 6;
  // The hours stand in one text, divided by "|", with one list for weekends and one for other
  // days.
  for (auto& hour : base::Split(rules.Text(weekend ? "WeekendOpenTime" : "NormalOpenTime"), "|")) {
    const DateTime start = now.Date() + base::TimeSpan::Parse(hour);
    // With CleanDelta 300 and BattleDuring 1200, a battle at 20:00 is present from 19:55 until
    // just before 20:20. The start returned may therefore still lie ahead.
    if (now >= start.AddSeconds(-rules.Int("CleanDelta")) && now < start.AddSeconds(rules.Int("BattleDuring")))
      return start;
  }
  // The empty time counts as false, and callers test for it.
  return {};
}

// The numbers themselves go to the game as the step of the call.
enum Call { ToNobodyYet, ToCelebrities, ToEverybody };
Call CallOfTheHour(World& world) {
  const double ahead = (PresentStart(world) - world.Clock()).TotalSeconds();
  // Once the battle has begun, ahead is negative and the call remains ToEverybody. The nearer
  // limit has to be tested first: with limits of 60 and 300, 200 seconds ahead calls only the
  // celebrities.
  if (ahead <= FlagRules(world).Int("BroadCastNoraml")) return ToEverybody;
  return ahead <= FlagRules(world).Int("BroadCastHallOfFame") ? ToCelebrities : ToNobodyYet;
}

// One battle for three flags. A player's attempt starts with ReachForFlag and ends with TookFlag,
// while Contend does both for companions and breaks off attempts that failed. Areas run from 0 to
// 2 here and from 1 to 3 in messages.
class FlagBattle final : public Contest {
 public:
  FlagBattle(Battlefield& field, DateTime start) : Contest(field), m_world(*field.world), m_start(start) {}

  void Grab(Player& who, int area) {
    // A newcomer displaces whoever is at the flag, and the games hear of that end before the new
    // beginning.
    if (m_grabs[area].by) Interrupt(area);
    // Where the grabber was heading is kept, so that Contend can notice when it moves off.
    m_grabs[area] = {who.id, m_world.now, who.to};
    TellGrab(area, who.side, false, false);
  }
  // Null also when the grabber is no longer in the world, though the attempt is still recorded.
  // Contend clears that up.
  const Unit* Grabber(int area) const { return m_world.Find(m_grabs[area].by); }

  void Take(int area, int camp) {
    m_grabs[area] = {};
    // Has to be set before Held counts below.
    m_field.owners[area] = camp;
    TellGrab(area, camp, true, true);
    m_world.Tell(m_field.zone, PKS_ZC_CAMPBATTLE_AREA_CHANGE{.areaID = area + 1, .owner = camp});
    // The third flag starts the clock for winning at once, and losing one empties it again.
    m_allSince = Held(camp) == 3 ? m_world.Clock() : DateTime();
    if (m_allSince) m_world.Tell(m_field.zone, PKS_ZC_CAMPBATTLE_AREA_ALLDONE{.owner = camp});
  }

  void Describe(PKS_ZC_CAMPBATTLE_INFO& info) const {
    info.freedomKill = KillsOf(Freedom);
    info.royalKill = KillsOf(Royal);
    // This is the moment when one camp came to hold all flags, not a length of time; it is empty
    // if none does.
    info.restTime = m_allSince.ToString();
  }
  void TellOwnKills(Player& me) {
    const int camp = me.character->camp;
    me.Send(PKS_ZC_CAMPBATTLE_KILL{.owner = camp, .num = KillsOf(camp), .isMyself = true, .ownKill = KillsBy(me)});
  }

  void Step() override {
    const DateTime now = m_world.Clock();
    const Row& rules = FlagRules(m_world);
    // Either the time is up, or one camp has held everything for WinAfterAllDone seconds. Nobody
    // can take a flag any more in the step that decides.
    if (now >= m_start.AddSeconds(rules.Int("BattleDuring")) ||
        (m_allSince && now >= m_allSince.AddSeconds(rules.Int("WinAfterAllDone"))))
      return Decide();
    for (int area = 0; area < 3; ++area) Contend(area);
  }

  void Fell(Player& who, Player& by) override {
    // Kept by uid with name and camp, so the kills still count after the fighter has left. A new
    // entry starts at 0 and becomes 1.
    Fighter& fighter = m_fighters[by.Uid()];
    fighter = {by.name, by.side, fighter.kills + 1};
    for (Player* player : m_world.Guests(m_field.zone))
      player->Send(PKS_ZC_CAMPBATTLE_KILL{
          .owner = by.side, .num = KillsOf(by.side), .isMyself = player == &by, .ownKill = fighter.kills});
    // The fallen lets go of any flag it was taking.
    for (int area = 0; area < 3; ++area)
      if (Grabber(area) == &who) Interrupt(area);
  }

 private:
  // Owners hold the number of a camp, so counting equal entries gives the flags held.
  int Held(int camp) const { return static_cast<int>(std::ranges::count(m_field.owners, camp)); }
  int KillsBy(const Player& one) const {
    const auto found = m_fighters.find(one.Uid());
    return found == m_fighters.end() ? 0 : found->second.kills;
  }
  int KillsOf(int camp) const {
    int kills = 0;
    for (auto& [uid, fighter] : m_fighters) kills += fighter.camp == camp ? fighter.kills : 0;
    return kills;
  }

  // Three states arise from the two flags: begun with neither, broken off with ended alone, taken
  // with both.
  void TellGrab(int area, int camp, bool ended, bool done) {
    m_world.Tell(
        m_field.zone,
        PKS_ZC_CAMPBATTLE_AREA_PROCESS{
            .areaID = area + 1, .owner = camp, .flagID = m_field.flags[area]->id, .interrupt = ended, .done = done});
  }
  void Interrupt(int area) {
    m_grabs[area] = {};
    // The flag stays with its owner, whom the message names again.
    TellGrab(area, m_field.owners[area], true, false);
  }

  // One of the company takes a flag when it stands there and has nobody to fight. Players report that they are done,
  // and on a bad line the report may be late.
  void Contend(int area) {
    constexpr float Reach = 4, SamePlace = 1;
    constexpr double Patience = 12;
    const Unit* grabber = Grabber(area);
    // Means something only while somebody is at the flag.
    const double takes = FlagRules(m_world).Int("CollectDuring"), since = m_world.now - m_grabs[area].began;
    auto isFree = [&](const Companion* one) {
      return !one->Dead() && !one->target && Distance(one->At(m_world.now), m_field.flags[area]->to) < Reach;
    };
    if (!m_grabs[area].by) {
      // The first free companion of another camp than the owner's begins, and the rest wait.
      for (Companion* one : m_world.In<Companion>(m_field.zone))
        if (isFree(one) && one->side != m_field.owners[area]) return Grab(*one, area);
    } else if (const auto* one = dynamic_cast<const Companion*>(grabber)) {
      // A companion that dies, gets a target or strays from the flag loses its attempt. Otherwise
      // it finishes by time alone, as it sends no report.
      if (!isFree(one)) Interrupt(area);
      else if (since >= takes) Take(area, one->side);
    } else if (!grabber || grabber->zone != m_field.zone || since > takes + Patience ||
               Distance(grabber->to, m_grabs[area].at) > SamePlace) {
      Interrupt(area);
    }
  }

  base::List<PKS_ZC_CAMPBATTLE_AREA_RESULT::MEMBER_INFO> BestOf(int camp) const {
    base::List<PKS_ZC_CAMPBATTLE_AREA_RESULT::MEMBER_INFO> best;
    for (auto& [uid, fighter] : m_fighters)
      if (fighter.camp == camp) best.push_back({.name = fighter.name, .kill = fighter.kills});
    // Stable, so those with equal kills stay in the order of their uids.
    std::ranges::stable_sort(best, std::greater(), [](auto& one) { return one.kill; });
    // Up to three names; a shorter list isn't filled up.
    best.resize(std::min(best.Count(), 3));
    return best;
  }

  // Where neither flags nor kills decide, the last victor stays.
  void Decide() {
    over = true;
    // Breaks off what is still going on, so that no game keeps showing an attempt.
    for (int area = 0; area < 3; ++area)
      if (Grabber(area)) Interrupt(area);
    FlagHistory& history = flagHistory(m_world);
    // Set even for a draw, so that DueFlagBattle doesn't start this battle again and DecideOnPaper
    // leaves it alone.
    history.fought = m_start;
    // Pairs compare flags first and kills only when flags are equal: 2 flags with 5 kills beat 1
    // flag with 40.
    const std::pair first(Held(Freedom), KillsOf(Freedom)), second(Held(Royal), KillsOf(Royal));
    if (first != second) history.victor = first > second ? Freedom : Royal;
    victor = history.victor;
    // A draw ends here, without news or rewards.
    if (first == second) return m_world.TellEachGuest(m_field.zone, PKS_ZC_CAMPBATTLE_EQUAL{.winner = history.victor});
    TellNews(m_world, News::CampBattleIsWon, {SignOf(victor)});
    for (Player* player : m_world.Guests(m_field.zone)) {
      const int kills = KillsBy(*player);
      const bool won = player->character->camp == history.victor;
      // With 4 kills a winner gets 200 + 40 = 240 Prestige and 100 CampCoin, a loser 80 + 40 = 120
      // and 40.
      Give(*player, {{Prestige, (won ? 200 : 80) + 10 * kills}, {CampCoin, won ? 100 : 40}});
      if (won) Give(*player, Gold, FlagRules(m_world).Int("GoldReward"));
      Did(*player, {.what = "BATTLE", .name = "Camp"});
      player->Send(PKS_ZC_CAMPBATTLE_AREA_RESULT{.winner = history.victor,
                                                 .area1 = m_field.owners[0],
                                                 .area2 = m_field.owners[1],
                                                 .area3 = m_field.owners[2],
                                                 .freeTop = BestOf(Freedom),
                                                 .royalTop = BestOf(Royal),
                                                 .freeKill = first.second,
                                                 .royalKill = second.second,
                                                 .kill = kills});
    }
  }

  struct Attempt {
    // 0 means that nobody is at the flag.
    int by = 0;  // a unit
    double began = 0;
    Point at;
  };
  struct Fighter {
    std::string name;
    int camp = 0, kills = 0;
  };
  World& m_world;
  // The second is empty unless one camp holds all three flags.
  DateTime m_start, m_allSince;
  std::array<Attempt, 3> m_grabs;
  std::map<int, Fighter> m_fighters;  // by uid
};

// Null outside a battlefield and also on one where no such battle is going on.
FlagBattle* FlagBattleOf(Player& me) {
  const auto* field = InstanceOf<Battlefield>(me);
  return field ? dynamic_cast<FlagBattle*>(field->contest.get()) : nullptr;
}
// −1: that is no flag of the player's battlefield.
int AreaOf(Player& me, int flag) {
  const auto* field = InstanceOf<Battlefield>(me);
  // Without a battlefield the loop doesn't run at all, so any area from 0 up also proves that
  // there is one.
  for (int area = 0; field && area < std::ssize(field->flags); ++area)
    if (field->flags[area]->id == flag) return area;
  return -1;
}

// True means that the target was a flag here, even if the attempt is refused; false, that it is
// something else.
bool ReachForFlag(Player& me, const PKS_CZ_CHARACTER_COLLECT& m) {
  const int area = AreaOf(me, m.TargetId);
  if (area < 0) return false;
  auto say = [&](const char* message, const char* text, int number = 0) {
    me.Send(
        PKS_ZC_INTERACTION{.sender_instance_id = m.TargetId, .message = message, .argString = text, .argInt = number});
    return true;
  };
  FlagBattle* battle = FlagBattleOf(me);
  if (!battle) return say("MessageLine", "阵营战开始后才能夺旗。");
  if (me.Dead()) return true;
  // One's own flag can't be taken, so the player only gets a message.
  if (InstanceOf<Battlefield>(me)->owners[area] == me.side)
    return say(me.side == Freedom ? "FreedomProcess" : "RoyalProcess", "");
  battle->Grab(me, area);
  return say("Grab", "", me.world->tables["ActivityConfig"][1].Int("SkillID"));
}

bool TookFlag(Player& me, const PKS_CZ_CHARACTER_GOODS& m) {
  const int area = AreaOf(me, m.target_instance_id);
  FlagBattle* battle = FlagBattleOf(me);
  // Counts only while the player is still the grabber. A report that comes after the attempt was
  // broken off changes nothing.
  if (area >= 0 && battle && battle->Grabber(area) == &me) battle->Take(area, me.side);
  return area >= 0;
}

void TellStanding(Player& me, const PKS_CZ_CAMPBATTLE_INFO&) {
  const auto* field = InstanceOf<Battlefield>(me);
  // Elsewhere than on a battlefield all three areas show 0.
  const auto owners = field ? field->owners : std::array<int, 3>{};
  const DateTime start = PresentStart(*me.world);
  PKS_ZC_CAMPBATTLE_INFO info{.area1 = owners[0],
                              .area2 = owners[1],
                              .area3 = owners[2],
                              .isEnd = start && start == flagHistory(*me.world).fought,
                              .restTime = DateTime().ToString()};
  FlagBattle* battle = FlagBattleOf(me);
  // Replaces the empty restTime and adds the kills, so it must come before sending.
  if (battle) battle->Describe(info);
  me.Send(info);
  if (battle) battle->TellOwnKills(me);  // a restarted game has forgotten them
}

void ShowOwners(Player& me, PKS_ZC_NPC_INFOList& things) {
  for (auto& goods : things.goods_list)
    if (const int area = AreaOf(me, goods.InstanceId); area >= 0)
      goods.CAMPOWNER = InstanceOf<Battlefield>(me)->owners[area];
}

// The last call a player got: for which battle, and at which step.
struct Called {
  DateTime to;
  int step = 0;
  KEEP(to, step)
};
const Kept<Called> calls("CalledToBattle");

// Without players the company fights it out among itself.
void DecideOnPaper(World& world, DateTime start) {
  FlagHistory& history = flagHistory(world);
  // A battle fought on the field has already set this time, and its result stands.
  if (history.fought == start) return;
  // The victor is drawn by lot, and marking the start as fought keeps DueFlagBattle from opening
  // it afterwards.
  history = {.victor = world.chance.Range(Freedom, Royal), .fought = start};
  ShowVictor(world, history.victor);
  TellNews(world, News::CampBattleIsWon, {SignOf(history.victor)});
}

void Begin(World& world, DateTime start) {
  constexpr double UntilItIsDecided = 5;
  TellNews(world, News::CampBattleBegins);
  // The five extra seconds let a running battle reach its own decision first.
  world.After(FlagRules(world).Int("BattleDuring") + UntilItIsDecided,
              [&world, start] { DecideOnPaper(world, start); });
}

// Each player gets each call once, where it can follow it.
void CallUp(World& world) {
  const DateTime start = PresentStart(world);
  // Stands before the return below, which would otherwise skip it once the start has come.
  if (world.Strikes(start)) Begin(world, start);
  if (!world.Every(1) || start <= world.Clock()) return;
  const int step = CallOfTheHour(world);
  for (Player* player : world.Guests()) {
    Called& called = calls(*player);
    // A new step or a new start makes a new call. Those who are loading or in an instance are
    // passed over without being marked, so they can still be called later in the same step.
    if (!player->arrived || InstanceOf(*player) || (called.to == start && called.step == step)) continue;
    if (!player->character->camp || !MayEnterBattlefield(*player)) continue;
    // Noted only after all tests, so that a player who joins a camp in time isn't left out.
    called = {start, step};
    player->Send(PKS_ZC_NOTIFY_CAMP_BATTLE_START{.step = step});
  }
}

const Answers answers{ReachForFlag, TookFlag, TellStanding};
const Additions additions{ShowOwners};
const Feature feature{{.step = CallUp}};

}  // namespace

int LastVictor(World& world) { return flagHistory(world).victor; }

bool MayEnterBattlefield(Player& player) {
  const Call call = CallOfTheHour(*player.world);
  // At ToNobodyYet even celebrities must wait.
  return call == ToEverybody || (call == ToCelebrities && IsCelebrity(player));
}

std::unique_ptr<Contest> DueFlagBattle(Battlefield& field) {
  World& world = *field.world;
  const DateTime start = PresentStart(world);
  // Nothing is due while the map is being cleared, nor after the battle has been decided, though
  // its time may still run.
  if (!start || world.Clock() < start || start == flagHistory(world).fought) return nullptr;
  // Every battle begins with flags that belong to nobody, whatever the last one left behind.
  field.owners = {};
  for (const Unit* flag : field.flags)
    world.Tell(field.zone, PKS_ZC_CAMPBATTLE_AREA_PROCESS{.flagID = flag->id, .done = true});
  return std::make_unique<FlagBattle>(field, start);
}

}  // namespace practice
