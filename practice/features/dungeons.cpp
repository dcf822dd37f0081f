// The dungeons of one player. Ordinary and elite ones are fought inside the game: the server opens them, sends what
// their monsters carry, and gives that out with the reward at the end. Those for gold, experience and treasure are
// filled with monsters here. The game reports the victory.
#include "net/messages/dungeons.h"

#include "net/messages/world.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/monster.h"
#include "practice/victory.h"
#include "practice/zones.h"

namespace practice {
namespace {

enum Kind { Ordinary = 1, Elite = 2 };

struct Benefit {
  int kind;
  int entries, bought;        // the currencies that count them
  const char *limit, *price;  // the columns of VIP and DungeonCost
};
constexpr Benefit Benefits[] = {{6, 26, 23, "CoinDungeonBuyFreq", "Coin_stage"},
                                {7, 27, 24, "ExpDungeonBuyFreq", "Exp_stage"},
                                {8, 28, 25, "TreasureDungeonBuyFreq", "Gem_stage"}};
const Benefit* BenefitOf(int kind) {
  const auto* found = std::ranges::find(Benefits, kind, &Benefit::kind);
  return found == std::end(Benefits) ? nullptr : found;
}

struct Progress {
  std::map<int, Stars> best;                 // of the stages that are won
  std::map<int, std::map<int, int>> chests;  // kind → area → how many are open
  std::map<int, int> entered, renewed;       // stage → how often today
  KEEP(best, chests, entered, renewed)
};
const Kept<Progress> progressOf("Dungeons");

const Row& StageRow(const Player& me, int id) { return me.world->tables["Stage"][id]; }
int Allowed(const Player& me, std::string_view column) {
  return me.world->tables["VIP"][me.character->vip].Int(column);
}

int EntriesLeft(Player& me, const Row& stage) {
  if (const Benefit* benefit = BenefitOf(stage.Int("Type"))) return me.Currency(benefit->entries);
  return stage.Int("EnterCount") - progressOf(me).entered[stage.Id()];
}
int RenewalsLeft(Player& me, int stage) { return Allowed(me, "OutstandingBuyFreq") - progressOf(me).renewed[stage]; }

void CountRuns(Player& me, const Row& stage, int runs) {
  if (const Benefit* benefit = BenefitOf(stage.Int("Type"))) AddToCounter(me, benefit->entries, -runs);
  else progressOf(me).entered[stage.Id()] += runs;
  Did(me, {.what = "DUNGEON", .id = stage.Id(), .count = runs});
}

void ShowStages(Player& me) {
  Progress& mine = progressOf(me);
  PKS_ZC_DUNGEONSTATES states;
  for (const auto [id, stars] : mine.best)
    if (const Row& stage = StageRow(me, id); stage.Id() && !BenefitOf(stage.Int("Type")))
      states.DungeonStates.push_back({.DungeonUid = id,
                                      .CurrentNumber = EntriesLeft(me, stage),
                                      .StarCount = stars.Count(),
                                      .StarState = stars.State(),
                                      .ResetNum = RenewalsLeft(me, id)});
  for (const auto [area, open] : mine.chests[Ordinary]) states.normalAreaReward.push_back({area, open});
  for (const auto [area, open] : mine.chests[Elite]) states.eliteAreaReward.push_back({area, open});
  me.Send(states);
}
void SendStages(Player& me, const PKS_CZ_GET_DUNGEONSTATE&) { ShowStages(me); }

// --- a run

// Kept, since the game fights on while the server restarts.
struct Fight {
  int stage = 0;              // 0: none
  Amounts loot;               // of the monsters that the game fights by itself
  std::size_t nextPlace = 0;  // in the table ZoneMonster
  bool won = false;
  PKS_ZC_DUNGEON_REWARD verdict;
  KEEP(stage, loot, nextPlace, won, verdict)
};
const Kept<Fight> fightOf("Fight");

struct Run : Instance {
  Run(const Row& row, Fight& f) : stage(row), fight(f) {}
  const Row& stage;
  Fight& fight;
  bool filled = false;
  bool goesOn = false;  // it began before the server's restart

  // In the other kinds the server sends the monsters, place by place, as strong as the stage's level asks.
  void NextWave() {
    std::size_t& next = fight.nextPlace;
    const auto& places = world->tables["ZoneMonster"].rows;
    while (next < places.size() && places[next].Text("zoneName") != world->ZoneRow(zone).Name()) ++next;
    if (next < places.size()) FillPlace(*world, places[next++], zone, stage.Float("RoleLv") / 10);
  }
  void Fill() {
    if (!std::exchange(filled, true)) NextWave();
  }
  // A game that runs the fight itself reports no arrival, so a player who arrives was on its way out.
  void Arrived(Player& me) override {
    if (!goesOn) return;
    if (BenefitOf(stage.Int("Type"))) Fill();
    else ReturnToWorld(me);
  }
  void Fell(Unit&, Unit&) override {
    if (!fight.won && std::ranges::all_of(world->In<Monster>(zone), &Unit::Dead)) NextWave();
  }
  void Left(Player& me) override {
    fight = {};
    ShowStages(me);  // the game knows only this run's result, not the best one
  }
};

// What each monster of the dungeon will drop, in any order.
void DealLoot(Player& me, Run& run) {
  constexpr int MostOfOnePlace = 50;
  World& world = *me.world;
  PKS_ZC_DUNGEON_MONSTER_REWARDS told;
  for (const Row& place : world.tables["ZoneMonster"].rows) {
    if (place.Text("zoneName") != world.ZoneRow(run.zone).Name()) continue;
    const Row& monster = world.tables["Monster"][std::string_view(place.Text("monsterName"))];
    for (int i = 0; i < std::min(place.Int("max"), MostOfOnePlace); ++i) {
      const Amounts loot = LootOf(me, monster);
      told.monsterRewardList.push_back({.monsterTypeId = monster.Id(), .itemList = AsRewardItems(loot)});
      run.fight.loot.insert(run.fight.loot.end(), loot.begin(), loot.end());
    }
  }
  me.Send(told);
}

void Enter(Player& me, const PKS_CZ_ENTER_DUNGEON& m) {
  using Result = PKS_ZC_ENTER_DUNGEON::RESULT;
  const auto refuse = [&](Result why) {
    me.Send(PKS_ZC_ENTER_DUNGEON{.Result = why, .DungeonId = m.DungeonId, .startTime = ""});
  };
  const Row& stage = StageRow(me, m.DungeonId);
  const int kind = stage.Int("Type");
  if (kind != Ordinary && kind != Elite && !BenefitOf(kind)) return refuse(Result::FAIL_NO_DUNGEON);
  if (me.level < stage.Int("RoleLv")) return refuse(Result::FAIL_LEVEL);
  if (EntriesLeft(me, stage) < 1) return refuse(Result::FAIL_NO_NUMBER);
  if (!Pay(me, Stamina, stage.Int("PowerCost"))) return refuse(Result::FAIL_NO_STAMINA);
  Run& run = Open<Run>(*me.world, stage.Int("Scene"), stage, fightOf(me));
  EnterDungeon(me, run, {.DungeonId = stage.Id(), .canQuickFinish = progressOf(me).best.contains(stage.Id())});
  run.fight = {.stage = stage.Id()};
  if (!BenefitOf(kind)) DealLoot(me, run);
}

// After a restart of the server: the game may still be in there.
void GoOn(Player& me) {
  Fight& fight = fightOf(me);
  const Row& stage = StageRow(me, fight.stage);
  if (!stage.Id()) return;
  Run& run = Open<Run>(*me.world, stage.Int("Scene"), stage, fight);
  run.goesOn = run.isDungeon = true;
  if (fight.nextPlace > 0) --fight.nextPlace;  // that wave is gone, and comes again
  me.world->Place(me, run.zone, StartOf(me, run.zone));
  me.entrance = ReturnToWorld;  // a game that was never told of the dungeon stays outside
}

void Fill(Player& me, const PKS_CZ_REFRESH_MONSTER&) {
  if (Run* run = InstanceOf<Run>(me)) run->Fill();
}

void Win(Player& me, Run& run, Stars stars) {
  Amounts rewards = run.fight.loot;
  const auto [best, first] = progressOf(me).best.try_emplace(run.stage.Id());
  if (stars.Count() >= best->second.Count()) best->second = stars;
  for (const Amount& amount : Roll(me, run.stage.Text("Reward") + (first ? "|" + run.stage.Text("FirstReward") : "")))
    rewards.push_back(amount);
  for (Monster* monster : me.world->In<Monster>(run.zone)) monster->harmless = true;
  Give(me, rewards);
  CountRuns(me, run.stage, 1);
  run.fight.won = true;
  run.fight.verdict = {
      .Rewards = AsRewardItems(Summed(rewards)), .StarCount = stars.Count(), .StarState = stars.State()};
  me.Send(run.fight.verdict);
  DealPrizeCards(me, run.stage);
}

// The game repeats its request when the answer was lost.
void RepeatVictory(Player& me, const Run& run) {
  me.Send(run.fight.verdict);
  ShowPrizeCards(me);
}

void RefuseEnd(Player& me, PKS_ZC_DUNGEON_REWARD::RESULT why) {
  me.Send(PKS_ZC_DUNGEON_REWARD{.Result = why, .StarState = ""});
}

void End(Player& me, const PKS_CZ_DUNGEON_END& m) {
  Run* run = InstanceOf<Run>(me);
  if (!run || m.DungeonId != run->stage.Id()) return RefuseEnd(me, PKS_ZC_DUNGEON_REWARD::RESULT::FAIL_NO_DUNGEON);
  if (run->fight.won) return RepeatVictory(me, *run);
  Win(me, *run, Stars::Won(m.stars));
}

// A dungeon won once needn't be fought again.
void EndAtOnce(Player& me, const PKS_CZ_QUICK_FINISH_DUNGEON&) {
  Run* run = InstanceOf<Run>(me);
  if (!run || !progressOf(me).best.contains(run->stage.Id()))
    return RefuseEnd(me, PKS_ZC_DUNGEON_REWARD::RESULT::FAIL_NO_PASS);
  if (run->fight.won) return RepeatVictory(me, *run);
  Win(me, *run, progressOf(me).best[run->stage.Id()]);
}

// Also for a player who is no longer in a dungeon, as after a restart of the server.
void Leave(Player& me, const PKS_CZ_LEAVE_DUNGEON&) { ReturnToWorld(me); }

// --- without playing

void Sweep(Player& me, const PKS_CZ_DUNGEON_RAIDS& m) {
  using Result = PKS_ZC_DUNGEON_RAIDS::RESULT;
  const auto refuse = [&](Result why) { me.Send(PKS_ZC_DUNGEON_RAIDS{.Result = why}); };
  constexpr int MostAtOnce = 10;
  const Row& stage = StageRow(me, m.DungeonId);
  if (!progressOf(me).best.contains(stage.Id())) return refuse(Result::FAIL_NO_DUNGEON);
  if (m.Count < 1 || m.Count > std::min(MostAtOnce, EntriesLeft(me, stage))) return refuse(Result::FAIL_NO_NUMBER);
  const int ticket = me.world->tables["DungeonConfig"][1].Int("RaidLottery");
  const Amounts price = Times({{Stamina, stage.Int("PowerCost")}, {ticket, 1}}, m.Count);
  if (!Pay(me, price))
    return refuse(Lacking(me, price) == ticket ? Result::FAIL_NO_RAID_LOTTERY : Result::FAIL_NO_STAMINA);
  PKS_ZC_DUNGEON_RAIDS runs;
  for (int i = 0; i < m.Count; ++i)
    runs.Raids.push_back({.Rewards = AsRewardItems(Reward(me, stage.Text("Reward"))), .StarState = ""});
  CountRuns(me, stage, m.Count);
  me.Send(runs);
}

// The price rises with each purchase; beyond the table the last one stays.
void RenewEntries(Player& me, const PKS_CZ_RESET_DUNGEON_NUMBER& m) {
  using Result = PKS_ZC_RESET_DUNGEON_NUMBER::RESULT;
  const auto answer = [&](Result result) {
    me.Send(PKS_ZC_RESET_DUNGEON_NUMBER{.Result = result,
                                        .Number = EntriesLeft(me, StageRow(me, m.DungeonId)),
                                        .ResetNum = RenewalsLeft(me, m.DungeonId),
                                        .DungeonId = m.DungeonId});
  };
  Progress& mine = progressOf(me);
  if (StageRow(me, m.DungeonId).Int("Type") != Elite)
    return me.Send(PKS_ZC_RESET_DUNGEON_NUMBER{.Result = Result::FAIL_NO_DUNGEON});
  if (mine.entered[m.DungeonId] == 0) return answer(Result::FAIL_NUMBER_MAX);
  if (RenewalsLeft(me, m.DungeonId) < 1) return answer(Result::FAIL_REST_COUNT_MAX);
  std::string price;
  for (int number = mine.renewed[m.DungeonId] + 1; number > 0 && price.empty(); --number)
    price = me.world->tables["DungeonConfig"][1].Text("EliteFreqFee" + std::to_string(number));
  if (!Pay(me, Roll(me, price))) return answer(Result::FAIL_NO_DIAMOND);
  mine.entered[m.DungeonId] = 0;
  ++mine.renewed[m.DungeonId];
  answer(Result::SUCCESS);
}

void BuyBenefit(Player& me, const PKS_CZ_BUY_BENEFIT_DUGEON_COUNT& m) {
  using Result = PKS_ZC_BUY_BENEFIT_DUGEON_COUNT::RESULT;
  const auto answer = [&](Result result) {
    me.Send(PKS_ZC_BUY_BENEFIT_DUGEON_COUNT{.dungeonType = m.dungeonType, .result = result});
  };
  const Benefit* benefit = BenefitOf(m.dungeonType);
  if (!benefit) return answer(Result::COUNT);
  const int bought = me.Currency(benefit->bought);
  const Row& prices = me.world->tables["DungeonCost"][bought + 1];
  if (!prices.Id() || bought >= Allowed(me, benefit->limit)) return answer(Result::COUNT);
  if (!Pay(me, Diamonds, prices.Int(benefit->price))) return answer(Result::DIAMOND);
  AddToCounter(me, benefit->bought);
  AddToCounter(me, benefit->entries);
  answer(Result::SUCCESS);
}

// The game reads the answer as the number of open chests in the area, so all chests before this one open with it.
void OpenChest(Player& me, const PKS_CZ_DUNGEON_AREA_REWARD& m) {
  using Result = PKS_ZC_DUNGEON_AREA_REWARD::RESULT;
  const auto answer = [&](Result result) {
    me.Send(
        PKS_ZC_DUNGEON_AREA_REWARD{.result = result, .step = m.step, .dungeonType = m.dungeonType, .areaId = m.areaId});
  };
  std::vector<const Row*> chests;
  for (const Row& chest : me.world->tables["StageStarReward"].rows)
    if (chest.Int("AreaID") == m.areaId && chest.Int("StageType") == m.dungeonType) chests.push_back(&chest);
  if (m.step < 1 || m.step > std::ssize(chests)) return answer(Result::STEP_FAIL);
  int& open = progressOf(me).chests[m.dungeonType][m.areaId];
  if (m.step <= open) return answer(Result::STEP_FAIL);
  int stars = 0;
  for (const auto [id, best] : progressOf(me).best)
    if (const Row& stage = StageRow(me, id); stage.Int("Type") == m.dungeonType && stage.Int("AreaID") == m.areaId)
      stars += best.Count();
  if (stars < chests[static_cast<std::size_t>(m.step) - 1]->Int("StarsNum")) return answer(Result::STAR_FAIL);
  while (open < m.step) Give(me, ReadChest(*chests[static_cast<std::size_t>(open++)]));
  answer(Result::SUCCESS);
}

// Nearly all is won; the last elite stage, some stars and most of the chests are left.
void MakeVeteran(Player& me) {
  constexpr int LastElite = 2006, AllStars = 7, TwoStars = 3;
  Progress& mine = progressOf(me);
  for (const Row& stage : me.world->tables["Stage"].rows)
    if (const int kind = stage.Int("Type");
        (kind <= Elite && stage.Id() != LastElite) || (BenefitOf(kind) && stage.Int("StageOrder") <= 3))
      mine.best[stage.Id()] = {stage.Id() == LastElite - 1 ? TwoStars : AllStars};
  mine.chests[Ordinary][1] = 2;
}

void EnterWorld(Player& me) {
  fightOf(me) = {};  // the game has forgotten it
  ShowStages(me);
}

void NewDay(Player& me) {
  progressOf(me).entered.clear();
  progressOf(me).renewed.clear();
}
// A higher VIP level allows more renewals, and the game works out the number of used ones from what is left.
void CountAnew(Player& me, const Deed& deed) {
  if (deed.what == "RECHARGE") ShowStages(me);
}

const Answers answers{SendStages, Enter, Fill, End, EndAtOnce, Leave, Sweep, RenewEntries, BuyBenefit, OpenChest};
const Feature feature{
    {.veteran = MakeVeteran, .newDay = NewDay, .deed = CountAnew, .entersWorld = EnterWorld, .playsOn = GoOn}};

}  // namespace
}  // namespace practice
