// Dungeons and the wonderland. Ordinary dungeons are fought inside the game: the server opens them, says what their
// monsters carry, and hands out the reward at the end. The others are filled with monsters here.
#include "net/messages/dungeons.h"

#include <bit>

#include "base/date_time.h"
#include "base/text.h"
#include "net/messages/world.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/ledger.h"
#include "practice/monster.h"
#include "practice/zones.h"

namespace practice {
namespace {

constexpr int Wonderland = 4;  // the kind of dungeon
constexpr int Prizes[] = {30302, 71000, 31001, 30301};

// Gold, experience and treasure, and the currencies that count their entries.
constexpr int FirstDaily = 6;
constexpr int DailyEntries(int kind) { return 26 + kind - FirstDaily; }

struct Today {
  std::map<int, int> stars;                 // of the finished dungeons
  std::map<int, int> entered;               // stage → how often
  std::map<int, std::map<int, int>> boxes;  // kind → area → how many are open
  int wonderland = 3, prayers = 2, redeemed = 0;
  std::string won;  // the prayer's monsters, "1" for each that was won
  KEEP(stars, entered, boxes, wonderland, prayers, redeemed, won)
};
const Kept<Today> TodayOf("Dungeons");

struct Run : Instance {
  explicit Run(int id) : dungeon(id) {}
  const int dungeon;
};

struct Stars {
  int count;
  std::string state;  // one character each, the first for the victory itself
};
Stars ReadMask(int mask) {
  mask |= 1;
  std::string state;
  for (int star = 0; star < 3; ++star) state += mask >> star & 1 ? '1' : '0';
  return {std::popcount(static_cast<unsigned>(mask & 7)), state};
}
Stars OfCount(int count) { return {count, std::string(static_cast<std::size_t>(std::clamp(count, 0, 3)), '1')}; }

// --- progress

bool IsWonderland(World& world, int id) { return !world.tables["Stage"][id].Id(); }

void ShowStages(Player& player) {
  World& world = *player.world;
  Today& today = TodayOf(player);
  PKS_ZC_DUNGEONSTATES states;
  for (auto [id, stars] : TodayOf(player).stars)
    if (!IsWonderland(world, id))
      states.DungeonStates.push_back({.DungeonUid = id,
                                      .CurrentNumber = world.tables["Stage"][id].Int("EnterCount") - today.entered[id],
                                      .StarCount = stars,
                                      .StarState = OfCount(stars).state,
                                      .ResetNum = 1});
  for (auto [area, open] : today.boxes[1]) states.normalAreaReward.push_back({area, open});
  for (auto [area, open] : today.boxes[2]) states.eliteAreaReward.push_back({area, open});
  player.Send(states);
}
void SendStages(Player& me, const PKS_CZ_GET_DUNGEONSTATE&) { ShowStages(me); }

void ShowWonderland(Player& player) {
  World& world = *player.world;
  Today& today = TodayOf(player);
  PKS_ZC_WONDERLAND_STATE state{.ChallengeCount = today.wonderland,
                                .MonsterState = today.won,
                                .RewardCount = today.prayers,
                                .RedemptionNumber = today.redeemed};
  for (auto [id, stars] : TodayOf(player).stars) {
    const int map = world.tables["Wonderland"][id].Int("AreaID");
    if (map <= 0) continue;
    const int open = today.boxes[Wonderland][map];
    PKS_ZC_WONDERLAND_STAGE stage{.Stage = map, .BoxReward = std::string(3, '0'), .TotalStarCount = stars};
    for (int box = 0; box < 3; ++box) stage.BoxReward[static_cast<std::size_t>(box)] = open >> box & 1 ? '1' : '0';
    stage.Infos.push_back({.WonderlandId = id, .StarCount = stars, .StarState = OfCount(stars).state});
    state.Stages.push_back(stage);
  }
  player.Send(state);
}
void ShowAll(Player& player) {
  ShowStages(player);
  ShowWonderland(player);
}

// --- a run

const Row& StageRow(World& world, int id) { return world.tables[IsWonderland(world, id) ? "Wonderland" : "Stage"][id]; }

// What each monster of the dungeon will drop, in any order.
PKS_ZC_DUNGEON_MONSTER_REWARDS Drops(World& world, const Row& zone) {
  PKS_ZC_DUNGEON_MONSTER_REWARDS drops;
  for (const Row& place : world.tables["ZoneMonster"].rows) {
    if (place.Text("zoneName") != zone.Name()) continue;
    const Row& monster = world.tables["Monster"][std::string_view(place.Text("monsterName"))];
    for (int i = 0; i < std::min(place.Int("max"), 50); ++i)
      drops.monsterRewardList.push_back(
          {.monsterTypeId = monster.Id(),
           .itemList = {{.RewardId = 1, .Number = std::max(1, monster.Int("EXP"))},
                        {.RewardId = 3, .Number = monster.Int("level") * world.chance.Range(4, 9) + 5}}});
  }
  return drops;
}

void Enter(Player& me, const PKS_CZ_ENTER_DUNGEON& m) {
  using Result = PKS_ZC_ENTER_DUNGEON::RESULT;
  using Type = PKS_ZC_ENTER_DUNGEON::DungeonType;
  World& world = *me.world;
  const bool wonderland = m.Type == PKS_CZ_ENTER_DUNGEON::DungeonIdType::Wonderland;
  const Row& stage = world.tables[wonderland ? "Wonderland" : "Stage"][m.DungeonId];
  const Row& zone = world.ZoneRow(stage.Int("Scene"));
  auto refuse = [&](Result why) {
    me.Send(PKS_ZC_ENTER_DUNGEON{.Result = why, .DungeonId = m.DungeonId, .startTime = ""});
  };
  if (!stage.Id() || !zone.Id()) return refuse(Result::FAIL_NO_DUNGEON);
  if (me.level < stage.Int("RoleLv")) return refuse(Result::FAIL_LEVEL);
  if (wonderland && TodayOf(me).wonderland < 1) return refuse(Result::FAIL_NO_NUMBER);
  if (!Pay(me, Stamina, stage.Int("PowerCost"))) return refuse(Result::FAIL_NO_STAMINA);
  EnterDungeon(me, Open<Run>(world, zone.Id(), m.DungeonId),
               {.DungeonId = m.DungeonId, .Type = wonderland ? Type::Wonderland : Type::Dungeon});
  if (!wonderland && stage.Int("Type") <= 2) me.Send(Drops(world, zone));
}
void Refresh(Player& me, const PKS_CZ_REFRESH_MONSTER&) {
  if (InstanceOf<Run>(me)) FillZone(*me.world, me.zone);
}

void End(Player& me, const PKS_CZ_DUNGEON_END& m) {
  World& world = *me.world;
  const Run* run = InstanceOf<Run>(me);
  if (!run || m.DungeonId != run->dungeon) return;
  const Row& stage = StageRow(world, run->dungeon);
  const Stars stars = ReadMask(m.stars);
  int& best = TodayOf(me).stars[run->dungeon];
  std::string list = stage.Text("Reward") + stage.Text("GeneralReward") + (best ? "" : "|" + stage.Text("FirstReward"));
  best = std::max(best, stars.count);
  ++TodayOf(me).entered[run->dungeon];
  if (IsWonderland(world, run->dungeon)) --TodayOf(me).wonderland;
  if (const int kind = stage.Int("Type"); kind >= FirstDaily && kind < FirstDaily + 3) {
    AddToCounter(me, DailyEntries(kind), -1);
  }
  me.Send(PKS_ZC_DUNGEON_REWARD{
      .Rewards = AsRewardItems(Reward(me, list)), .StarCount = stars.count, .StarState = stars.state});
  Did(me, {.what = IsWonderland(world, stage.Id()) ? "WONDERLAND" : "DUNGEON", .id = stage.Id()});
  me.Send(PKS_ZC_DUNGEON_LOTTERY_LIST{.itemList = {Prizes[0], Prizes[1], Prizes[2], Prizes[3]}});
}
void TurnCard(Player& me, const PKS_CZ_DUNGEON_LOTTERY& m) {
  me.Send(PKS_ZC_DUNGEON_LOTTERY_REWARD{.itemId = Prizes[me.world->chance.Index(0, 4)], .step = m.step});
}
void Leave(Player& me, const PKS_CZ_LEAVE_DUNGEON&) {
  if (InstanceOf(me)) ReturnToWorld(me);
}

// --- without playing

void Sweep(Player& me, const PKS_CZ_DUNGEON_RAIDS& m) {
  using Result = PKS_ZC_DUNGEON_RAIDS::RESULT;
  const Row& stage = me.world->tables["Stage"][m.DungeonId];
  const int times = std::clamp(m.Count, 1, 10), cost = times * std::max(0, stage.Int("PowerCost"));
  if (!stage.Id()) return me.Send(PKS_ZC_DUNGEON_RAIDS{.Result = Result::FAIL_NO_DUNGEON});
  if (me.Currency(Stamina) < cost) return me.Send(PKS_ZC_DUNGEON_RAIDS{.Result = Result::FAIL_NO_STAMINA});
  AddToCounter(me, Stamina, -cost);
  PKS_ZC_DUNGEON_RAIDS runs;
  for (int i = 0; i < times; ++i)
    runs.Raids.push_back(
        PKS_ZC_DUNGEON_REWARD{.Rewards = AsRewardItems(Reward(me, stage.Text("Reward"))), .StarState = ""});
  TodayOf(me).entered[m.DungeonId] += times;
  me.Send(runs);
}
void BuyEntries(Player& me, const PKS_CZ_RESET_DUNGEON_NUMBER& m) {
  AddToCounter(me, Diamonds, -20);
  TodayOf(me).entered[m.DungeonId] = 0;
  me.Send(PKS_ZC_RESET_DUNGEON_NUMBER{.ResetNum = 0, .DungeonId = m.DungeonId});
}
void OpenBox(Player& me, const PKS_CZ_DUNGEON_AREA_REWARD& m) {
  using Result = PKS_ZC_DUNGEON_AREA_REWARD::RESULT;
  int& open = TodayOf(me).boxes[m.dungeonType][m.areaId];
  const bool next = m.step == open + 1;
  if (next) open = m.step;
  if (next) AddToCounter(me, Diamonds, 20 * m.step);
  me.Send(PKS_ZC_DUNGEON_AREA_REWARD{.result = next ? Result::SUCCESS : Result::STEP_FAIL,
                                     .step = open,
                                     .dungeonType = m.dungeonType,
                                     .areaId = m.areaId});
}
void BuyBenefit(Player& me, const PKS_CZ_BUY_BENEFIT_DUGEON_COUNT& m) {
  AddToCounter(me, Diamonds, -20);
  if (m.dungeonType < FirstDaily || m.dungeonType >= FirstDaily + 3) return;
  AddToCounter(me, DailyEntries(m.dungeonType), 1);
  me.Send(PKS_ZC_BUY_BENEFIT_DUGEON_COUNT{.dungeonType = m.dungeonType,
                                          .result = PKS_ZC_BUY_BENEFIT_DUGEON_COUNT::RESULT::SUCCESS});
}

// --- the wonderland

void BuyWonderland(Player& me, const PKS_CZ_ADD_WONDERLAND_C_NUMBER& m) {
  AddToCounter(me, Diamonds, -50);
  TodayOf(me).wonderland += m.Number;
  me.Send(PKS_ZC_ADD_WONDERLAND_C_NUMBER{.CostDiamond = 50, .Number = TodayOf(me).wonderland});
}
void OpenWonderlandBox(Player& me, const PKS_CZ_AREA_REWARD& m) {
  TodayOf(me).boxes[Wonderland][m.Id] |= 1 << (m.IndexNum - 1);
  me.Send(PKS_ZC_AREA_REWARD{});
}
void Answer(Player& me) {
  const Today& today = TodayOf(me);
  me.Send(PKS_ZC_WONDERLAND_PRAYER{
      .MonsterState = today.won, .RewardCount = today.prayers, .PrayDegree = 2, .RedemptionNumber = today.redeemed});
}
void Pray(Player& me, const PKS_CZ_WONDERLAND_PRAYER&) {
  TodayOf(me).won = "0";
  Answer(me);
}
void Redeem(Player& me, const PKS_CZ_RESET_PRAYER&) {
  TodayOf(me).won = "1";
  ++TodayOf(me).redeemed;
  Answer(me);
}
void TakePrayer(Player& me, const PKS_CZ_GET_PRAYER_REWARD&) {
  TodayOf(me).won.clear();
  --TodayOf(me).prayers;
  me.Send(PKS_ZC_GET_PRAYER{});
}

const Answers answers{SendStages, Enter,      Refresh,   End,        TurnCard,      Leave,
                      Sweep,      BuyEntries, OpenBox,   BuyBenefit, BuyWonderland, OpenWonderlandBox,
                      Pray,       Redeem,     TakePrayer};
const Feature feature{{.entersWorld = ShowAll}};

}  // namespace
}  // namespace practice
