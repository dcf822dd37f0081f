// One battle of the families' war. Holding the middle scores; three things lie about that give a family a buff.
#include "net/messages/actors.h"
#include "net/messages/dungeons.h"
#include "net/messages/family_war.h"
#include "practice/camps.h"
#include "practice/company.h"
#include "practice/family_war.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/monster.h"
#include "practice/numbers.h"
#include "practice/room.h"

namespace practice {
namespace {

// Plays one match of the war as an instance and reports its winner back with EndMatch. Enter finds
// or opens the battle, calls Prepare on a new one, and registers a fighter before it goes in;
// whoever isn't in the fighters map watches. From the start time on, Step steers the companions,
// applies the buffs and sends the standing each second, while Collect handles what players pick up
// or score. At the end time Finish closes the battle, and TellResult shows the outcome and pays
// each fighter once.
constexpr const char* MatchStages[] = {"SemiFinalDungeonId1", "SemiFinalDungeonId2", "FinalDungeonId"};
// The values index BuffSources, lying, laid and buffedUntil, and Buffs is their number, so a new
// kind belongs before it.
enum Buff { Life, Might, Luck, Buffs };
constexpr struct {
  // The goods name is what the players' side is told to show; the duration names a setting in
  // milliseconds.
  const char *goods, *duration;
  Point at;
} BuffSources[Buffs] = {{"WarLife", "RestoreLifeBuffMaxTime", {0, 0}},
                        {"WarMight", "AttackBuffMaxTime", {-8, 8}},
                        {"WarLuck", "ScoreBuffMaxTime", {8, -8}}};

struct WarBattle : Instance {
  WarBattle(int match, std::array<int, 2> families) : match(match), families(families) {}
  int match;
  std::array<int, 2> families;  // their places are the two sides, 0 and 1
  std::array<std::string, 2> names;
  std::array<Point, 2> bases;
  std::array<int, 2> scores{};
  // By side and buff, in seconds of the world's running time; a time gone by means no buff.
  std::array<std::array<double, Buffs>, 2> buffedUntil{};
  // An id of 0 means that nothing lies there at the moment.
  std::array<int, Buffs> lying{};  // the units
  std::array<double, Buffs> laid{};
  struct Fighter {
    std::string name;
    int side = 0, score = 0, collected = 0;
    // For a companion this is also moved on while it is away from the middle, see Steer.
    double scored = 0;  // when it last scored
    bool rewarded = false;
  };
  std::map<int, Fighter> fighters;  // by uid; the others watch
  base::DateTime start, end;
  bool begun = false, over = false;

  const Row& Config() const { return world->tables["FamilyConfig"][1]; }
  Point Middle() const { return {Config().Float("CollectPositionX"), Config().Float("CollectPositionY")}; }
  // Once the battle is over no buff works, even with time left on it.
  bool Has(int side, Buff buff) const { return !over && world->now < buffedUntil[side][buff]; }
  Fighter* FighterOf(const Player& player) {
    return fighters.contains(player.Uid()) ? &fighters[player.Uid()] : nullptr;
  }

  // Needs the zone, so it is called after Open, and both families must exist, which Enter has
  // checked.
  void Prepare() {
    constexpr int MostCompanions = 4;
    stays = true;
    start = WarTime(*world, match, "Start");
    end = WarTime(*world, match, "End");
    for (const int side : {0, 1}) {
      const Family& family = Families(*world).at(families[side]);
      names[side] = family.name;
      bases[side] = family.camp == Freedom ? Point{15, 15} : Point{-15, -15};
      int summoned = 0;
      // The count is raised last in the condition, so only members who could come use up the four
      // places. Those beyond that are neither summoned nor entered as fighters.
      for (Player* member : MembersOf(*world, family))
        if (member->Wanders() && IsOnline(*world, member->Uid()) && IsWarFighter(*member, match) &&
            summoned++ < MostCompanions) {
          fighters[member->Uid()] = {member->name, side};
          Summon(*world, member->Uid(), zone, bases[side], Bystanders);
        }
    }
  }

  std::optional<Point> Start(const Player& player) override {
    const Fighter* fighter = FighterOf(player);
    return fighter ? bases[fighter->side] : Point{3, 3};
  }
  bool Shows(const Player& player) const override { return fighters.contains(player.Uid()); }
  // Fighters stand on side 1 or 2 only while the battle runs; before the start and after the end
  // they are bystanders like the watchers.
  void TakeSide(Player& player) {
    const Fighter* fighter = FighterOf(player);
    player.side = fighter && begun && !over ? fighter->side + 1 : Bystanders;
  }

  void Arrived(Player& me) override {
    TakeSide(me);
    TellStanding();
    // A guest who hadn't settled when the battle finished gets the result here.
    if (over) TellResult(me);
  }
  void Returned(Player&) override { TellStanding(); }

  // --- buffs

  PKS_ZC_ADD_FAMILY_WAR_BUFF DescribeBuff(int side, Buff buff) const {
    return {.sort = side * Buffs + buff + 1, .time = std::max(0.0, buffedUntil[side][buff] - world->now) * 1000};
  }

  void LayOut(Buff buff) {
    // The delayed call from PickUp may come after the end.
    if (over) return;
    auto made = std::make_unique<Unit>(Unit::GOODS);
    made->name = BuffSources[buff].goods;
    const Unit& thing = world->Add(std::move(made), zone, BuffSources[buff].at);
    lying[buff] = thing.id;
    laid[buff] = world->now;
    world->Tell(zone,
                PKS_ZC_NPC_INFOList{
                    .goods_list = {{.InstanceId = thing.id, .Name = thing.name, .X = thing.to.x, .Y = thing.to.y}}});
  }

  // Something must be lying there. The buff goes to the whole side, and the next thing is laid out
  // after the same number of seconds, about when this buff ends: a setting of 30000 gives 30
  // seconds for both.
  void PickUp(Fighter& fighter, Buff buff) {
    const double seconds = Config().Float(BuffSources[buff].duration) / 1000;
    // Told before the exchange below, which sets the id to 0.
    world->Tell(zone, PKS_ZC_CHARACTER_LEAVE{.instance_id_list = {lying[buff]}});
    world->Remove(std::exchange(lying[buff], 0));
    After(seconds, [this, buff] { LayOut(buff); });
    ++fighter.collected;
    buffedUntil[fighter.side][buff] = world->now + seconds;
    world->Tell(zone, DescribeBuff(fighter.side, buff));
  }

  // --- scores

  bool HoldsTheMiddle(const Player& player) const {
    constexpr float Slack = 2;
    return !player.Dead() &&
           Distance(player.At(world->now), Middle()) <= Config().Float("CollectPositionLength") + Slack;
  }
  // Luck doubles what the family gets but not the fighter's own score: with a WarSource of 10 they
  // receive 20 and 10. The fighters' scores therefore needn't add up to the family's.
  void Score(Fighter& fighter) {
    fighter.scored = world->now;
    fighter.score += Config().Int("WarSource");
    scores[fighter.side] += Config().Int("WarSource") * (Has(fighter.side, Luck) ? 2 : 1);
  }

  // The best three, followed by the player who receives the message.
  base::List<PKS_ZC_FAMILY_WAR_ITEM> Best(int Fighter::*by, int reader = 0) const {
    base::List<PKS_ZC_FAMILY_WAR_ITEM> best;
    for (const auto& [uid, fighter] : fighters)
      if (fighter.*by > 0) best.push_back({uid, fighter.name, fighter.*by, families[fighter.side]});
    std::ranges::stable_sort(best, std::greater(), &PKS_ZC_FAMILY_WAR_ITEM::num);
    const auto own = std::ranges::find(best, reader, &PKS_ZC_FAMILY_WAR_ITEM::uid);
    const bool isBehind = own != best.end() && own - best.begin() >= 3;
    // A reader in seventh place is copied from index 6 to index 3, and the list is then cut to
    // four. In fourth place the entry is copied onto itself. A reader of 0 leaves just the best
    // three.
    if (isBehind) best[3] = *own;
    best.resize(std::min(best.Count(), isBehind ? 4 : 3));
    return best;
  }

  // Sent each second, so that it is soon right again after a bad line.
  void TellStanding() {
    PKS_ZC_FAMILY_WAR_BUFFS buffs;
    for (const int side : {0, 1})
      for (const Buff buff : {Life, Might, Luck}) buffs.Buffs.push_back(DescribeBuff(side, buff));
    // Counts the guests in the zone who aren't fighters.
    const auto watchers = std::ranges::count_if(world->Guests(zone), [&](auto* guest) { return !FighterOf(*guest); });
    for (Player* guest : world->Guests(zone)) {
      if (!guest->arrived || !guest->guest) continue;
      guest->guest->Send(buffs);
      // Built anew for each guest, because both lists may end with the reader's own entry.
      guest->guest->Send(PKS_ZC_FAMILY_WAR_SORCE{families[0], names[0], scores[0], families[1], names[1], scores[1],
                                                 static_cast<int>(watchers), Best(&Fighter::score, guest->Uid()),
                                                 Best(&Fighter::collected, guest->Uid())});
    }
  }

  // --- its course

  // The company makes for the middle. It is slower than a player to score, and picks up only what is left lying.
  void Steer(Companion& who, Fighter& fighter) {
    constexpr double Patience = 25;
    // Away from the middle the wait starts over, so a companion must hold it for four times
    // SourceCollectCD without a break. With a setting of 3 that is 12 seconds, while Collect lets
    // a player score after 2.
    if (!HoldsTheMiddle(who)) fighter.scored = world->now;
    else if (world->now >= fighter.scored + 4 * Config().Float("SourceCollectCD")) Score(fighter);
    if (who.Dead()) return;
    // A thing has to lie for 25 seconds before a companion nearby may take it, and then only on a
    // lucky draw, which leaves players time to get there first.
    for (const Buff buff : {Life, Might, Luck})
      if (lying[buff] && world->now > laid[buff] + Patience && Distance(who.At(world->now), BuffSources[buff].at) < 3 &&
          world->chance.Range(1, 10) == 1)
        PickUp(fighter, buff);
    if (who.route.empty() && !HoldsTheMiddle(who)) who.route = {RoomNear(*world, zone, Middle(), 3, &who)};
  }

  void Step() override {
    if (over || !world->Every(1)) return;
    if (world->Clock() >= end) return Finish();
    if (world->Clock() < start) return;
    // The exchange lets this happen in the first step after the start only; later things come from
    // PickUp.
    if (!std::exchange(begun, true))
      for (const Buff buff : {Life, Might, Luck}) LayOut(buff);
    for (Player* player : world->In<Player>(zone)) {
      // Repeated each second, which also moves those who came in early from bystanders to their
      // side.
      TakeSide(*player);
      Fighter* fighter = FighterOf(*player);
      if (!fighter) continue;
      // Done each second because a buff runs out by time alone, with nothing to announce it.
      Recount(*player);  // the buff Might changes its attack
      // A 25th of the full health each second: 200 of 5000.
      if (Has(fighter->side, Life)) Heal(*player, player->maxHp / 25);
      if (auto* companion = dynamic_cast<Companion*>(player)) Steer(*companion, *fighter);
    }
    TellStanding();
  }

  // Side 1 has to be ahead; a tie, even at 0 to 0, goes to side 0.
  int Winner() const { return scores[1] > scores[0]; }

  void Finish() {
    // Set before all else, since TakeSide, Has and RunningBattle go by it.
    over = true;
    stays = false;
    EndMatch(*world, match, families[Winner()]);
    for (Player* player : world->In<Player>(zone)) TakeSide(*player);
    for (Player* guest : world->Guests(zone))
      if (guest->settled) TellResult(*guest);
  }

  // Called from Finish and again for late arrivals, so the rewarded flag guards the payment.
  // Watchers see the same result without rewards, though IsWin is true for them as well if their
  // family won.
  void TellResult(Player& me) {
    constexpr const char* ForThePlace[] = {"4:100|71001:3", "4:60|71001:2", "4:30|71001:1"};
    // First index: semi-final or final; second: lost or won.
    constexpr const char* ForTheFamily[2][2] = {{"3:10000|53:100", "3:20000|53:200"},
                                                {"3:30000|53:300|31501:3", "3:50000|53:500|31501:5"}};
    PKS_ZC_FAMILY_WAR_REWARD result{
        names[0], scores[0], names[1], scores[1], Best(&Fighter::score), Best(&Fighter::collected)};
    result.IsWin = families[Winner()] == me.character->family;
    if (Fighter* fighter = FighterOf(me); fighter && !std::exchange(fighter->rewarded, true)) {
      result.Source = fighter->score;
      result.Count = fighter->collected;
      // Best was asked without a reader and returns at most three entries, so the place fits
      // ForThePlace. A fighter without any score has no place.
      for (int place = 0; place < result.SourceItems.Count(); ++place)
        if (result.SourceItems[place].uid == me.Uid())
          result.SourceRewards = AsRewardItems(Reward(me, ForThePlace[place]));
      result.WarRewards = AsRewardItems(Reward(me, ForTheFamily[match == FamilyWar::Final][result.IsWin]));
      Did(me, {.what = "BATTLE", .id = Config().Int(MatchStages[match])});
    }
    me.Send(result);
  }
};

// Without a match given, each battle is compared with its own number, so the first one still
// running is returned.
WarBattle* RunningBattle(World& world, std::optional<int> match = {}) {
  for (auto& [zone, instance] : world.instances)
    if (auto* battle = dynamic_cast<WarBattle*>(instance.get());
        battle && !battle->over && match.value_or(battle->match) == battle->match)
      return battle;
  return nullptr;
}

// Fighters come in from the end of the preparation on, watchers once it has begun.
void Enter(Player& me, const PKS_CZ_ENTER_FAMILY_WAR& m) {
  using enum PKS_ZC_ENTER_FAMILY_WAR::RESULT;
  World& world = *me.world;
  const auto stageOf = [&](const char* column) { return world.tables["FamilyConfig"][1].Int(column); };
  // The position among the settings is the match number. An unknown stage ends up at 3, past the
  // final, and is refused before it is used further.
  const auto match = static_cast<int>(std::ranges::find(MatchStages, m.DungeonId, stageOf) - MatchStages);
  if (match > FamilyWar::Final) return me.Send(PKS_ZC_ENTER_FAMILY_WAR{DUNGEON_ERROR});
  const auto sides = WarOf(world).Sides(match);
  const bool fights = IsWarFighter(me, match);
  // An undecided semi-final puts 0 on the final's side, which is no family, so the final can't be
  // entered yet.
  if (world.Clock() < WarTime(world, match, fights ? "PrepareEnd" : "Start") ||
      world.Clock() >= WarTime(world, match, "End") || !Families(world).contains(sides[0]) ||
      !Families(world).contains(sides[1]))
    return me.Send(PKS_ZC_ENTER_FAMILY_WAR{DUNGEON_ERROR});

  WarBattle* battle = RunningBattle(world, match);
  if (!battle) {
    battle = &Open<WarBattle>(world, world.tables["Stage"][m.DungeonId].Int("Scene"), match, sides);
    battle->Prepare();
  }
  // A fighter who returns keeps its scores, as try_emplace leaves an existing entry alone. This
  // has to come before EnterDungeon, since Start looks the fighter up to choose its base. The
  // comparison gives side 0 or 1.
  if (fights) battle->fighters.try_emplace(me.Uid(), WarBattle::Fighter{me.name, me.character->family == sides[1]});
  me.Send(PKS_ZC_ENTER_FAMILY_WAR{SUCCESS});
  EnterDungeon(me, *battle, {.DungeonId = m.DungeonId});
  me.side = Bystanders;
}

void Collect(Player& me, const PKS_CZ_COLLECT_ITEM& m) {
  using enum PKS_ZC_COLLECT_ITEM::RESULT;
  constexpr int Thing = 1;
  constexpr float Arm = 12;
  World& world = *me.world;
  const auto answer = [&](auto result, int sort = 0) { me.Send(PKS_ZC_COLLECT_ITEM{result, m.type, sort}); };
  auto* battle = InstanceOf<WarBattle>(me);
  auto* fighter = battle ? battle->FighterOf(me) : nullptr;
  if (!fighter || !battle->begun || battle->over || me.Dead()) return answer(TIME_ERROR);
  if (m.type == Thing) {
    const auto buff = static_cast<Buff>(std::ranges::find(battle->lying, m.instanceId) - battle->lying.begin());
    // An id of 0 is refused first, as it would match a place where nothing lies. An id that isn't
    // found gives Buffs, which must not reach BuffSources as an index.
    if (!m.instanceId || buff == Buffs || Distance(me.At(world.now), BuffSources[buff].at) > Arm)
      return answer(POSITION_ERROR);
    battle->PickUp(*fighter, buff);
    return answer(SUCCESS, battle->DescribeBuff(fighter->side, buff).sort);
  }
  if (!battle->HoldsTheMiddle(me)) return answer(POSITION_ERROR);
  // One second of grace on the waiting time: with a setting of 3, a player may score again after 2
  // seconds.
  if (world.now < fighter->scored + battle->Config().Float("SourceCollectCD") - 1) return answer(TIME_ERROR);
  battle->Score(*fighter);
  answer(SUCCESS);
}

// Once for the semi-finals and once for the final.
void RewardWatcher(Player& me, const PKS_CZ_GET_FAMILY_WAR_OBSERVER_REWARD&) {
  using enum PKS_ZC_GET_FAMILY_WAR_OBSERVER_REWARD::RESULT;
  // The same counter as WatchersReward in the war's weekly code, which sets it back to 0 after a
  // new draw.
  constexpr int Taken = 67;
  auto* battle = InstanceOf<WarBattle>(me);
  // The counter holds the highest round taken. A semi-final sets 1, which refuses the other
  // semi-final but still allows the final; the final sets 2 and closes both.
  const int round = battle && battle->match == FamilyWar::Final ? 2 : 1;
  if (!battle || battle->FighterOf(me) || me.Currency(Taken) >= round)
    return me.Send(PKS_ZC_GET_FAMILY_WAR_OBSERVER_REWARD{ERROR, ""});
  SetCounter(me, Taken, round);
  me.Send(PKS_ZC_GET_FAMILY_WAR_OBSERVER_REWARD{SUCCESS, AsRewardText(Reward(me, "3:5000|31501:1"))});
}

void MarkWatcher(Player& me, PKS_ZC_CHARACTER_INFO& looks) {
  if (auto* battle = InstanceOf<WarBattle>(me)) looks.IsObserver = !battle->FighterOf(me);
}

// Half of the bare attack on top: 900 gains 450. It is added while the fighter's side has Might,
// and Step has the numbers recounted each second.
void AddMight(Player& me, Numbers& numbers) {
  auto* battle = InstanceOf<WarBattle>(me);
  if (auto* fighter = battle ? battle->FighterOf(me) : nullptr; fighter && battle->Has(fighter->side, Might))
    numbers.Add("PRO_ATK", BareNumbersOf(me)["PRO_ATK"] / 2);
}

const Answers answers{Enter, Collect, RewardWatcher};
const Additions additions{MarkWatcher};
const Feature feature{{.numbers = AddMight}};

}  // namespace

// True from the opening of a battle until Finish marks it as over. DecideWhatIsOver waits for that
// before it settles matches on paper.
bool IsWarBattleRunning(World& world) { return RunningBattle(world); }

}  // namespace practice
