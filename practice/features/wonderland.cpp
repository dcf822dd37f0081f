// The wonderland: one chain of stages over all its maps, chests for the stars of a map, and prayers on the last map
// that is done.
#include "base/text.h"
#include "net/messages/dungeons.h"
#include "net/messages/world.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/monster.h"
#include "practice/victory.h"

namespace practice {
namespace {

// Runs single stages as instances and keeps what a player has won in them. Enter checks the level,
// the entries and the stamina, Dream fills the zone with monsters, and End books the stars, takes
// the entry and pays the reward. The stars of a map then open its chests, and a victory at the end
// of a map earns a prayer, which goes through Pray, any number of paid Redeems, and Claim. All of
// it works on the one Journey of the player.
constexpr int EntriesBought = 12;  // a currency
constexpr int ChestsOfAMap = 3, BestDegree = 4;

struct Journey {
  std::map<int, Stars> best;            // of the stages that are won
  std::map<int, std::set<int>> chests;  // map → those that are open, from 1
  int entries = 0;                      // left today
  int prayers = 0;                      // one for each victory at the end of a map
  std::string slots;                    // of the prayer in hand: "1" for each monster that it has won
  int redeemed = 0;                     // in that prayer
  KEEP(best, chests, entries, prayers, slots, redeemed)
};
const Kept<Journey> journeys("Wonderland");

const Table& Stages(const Player& me) { return me.world->tables["Wonderland"]; }
const Row& Settings(const Player& me) { return me.world->tables["WonderlandConfig"][1]; }

// The fees are written "_:diamonds".
bool PayFee(Player& me, const std::string& column) {
  const auto fee = base::SplitInts(Settings(me).Text(column), ":");
  return fee.size() > 1 && Pay(me, Diamonds, fee[1]);
}

int StarsOfMap(Player& me, int map) {
  int stars = 0;
  for (const auto [id, best] : journeys(me).best) stars += Stages(me)[id].Int("AreaID") == map ? best.Count() : 0;
  return stars;
}

// The map before that of the next stage; 0: none.
int PrayerMap(Player& me) {
  int reached = 1;
  for (const Row& stage : Stages(me).rows) {
    reached = stage.Int("AreaID");
    if (!journeys(me).best.contains(stage.Id())) break;
  }
  return reached - 1;
}

// One less than the monsters won, held between 1 and 4: "11010" has three and gives 2, and an
// empty prayer gives 1.
int Degree(const Journey& mine) {
  return std::clamp(static_cast<int>(std::ranges::count(mine.slots, '1')) - 1, 1, BestDegree);
}

void Show(Player& me) {
  Journey& mine = journeys(me);
  PKS_ZC_WONDERLAND_STATE state{.ChallengeCount = mine.entries,
                                .MonsterState = mine.slots,
                                .RewardCount = mine.prayers,
                                .PrayDegree = Degree(mine),
                                .RedemptionNumber = mine.redeemed};
  for (const auto [id, stars] : mine.best) {
    const int map = Stages(me)[id].Int("AreaID");
    if (map <= 0) continue;
    // The victories come in order of stage id, so a new group starts whenever the map changes.
    // This needs the ids of a map to follow each other; otherwise the map would be listed twice.
    if (state.Stages.empty() || state.Stages.back().Stage != map) {
      std::string open;
      // With chests 1 and 3 open this becomes "101".
      for (int chest = 1; chest <= ChestsOfAMap; ++chest) open += mine.chests[map].contains(chest) ? '1' : '0';
      state.Stages.push_back({.Stage = map, .BoxReward = open, .TotalStarCount = StarsOfMap(me, map)});
    }
    state.Stages.back().Infos.push_back({.WonderlandId = id, .StarCount = stars.Count(), .StarState = stars.State()});
  }
  me.Send(state);
}

// --- a stage

struct Dream : Instance {
  explicit Dream(const Row& row) : stage(row) {}
  const Row& stage;
  bool filled = false, won = false;

  // The stage's monster waits at the end of the way, and some small ones in its glades. All are as strong as the
  // stage's level asks.
  void Arrived(Player&) override {
    // Only the first arrival fills the zone; a second one would double the monsters.
    if (std::exchange(filled, true)) return;
    constexpr Point End{13, -11}, Glades[] = {{-3, 13}, {-4, -6}};
    constexpr int Small[] = {5001, 5003, 5004, 5005, 5007, 5008, 5009};
    // At level 20 the life is 6000 + 15 * 400 = 12000 and the attack 500. Each small one then has
    // 1000 and 200.
    const int level = stage.Int("RoleLv"), life = 6000 + 15 * level * level;
    Conjure(base::SplitInts(stage.Text("MonsterID"), ":").at(1), End, life, level * 25);
    for (const Point glade : Glades) {
      const int kind = Small[world->chance.Index(0, std::size(Small))];
      for (const float aside : {-1.5f, 1.5f}) Conjure(kind, {glade.x + aside, glade.y}, life / 12, level * 10);
    }
  }
  void Conjure(int id, Point at, int life, int attack) {
    // Spawn gets the life as a multiple of the kind's usual one: 12000 wanted with 4000 in the
    // table gives 3. The lower bound of 1 prevents a division by zero where the table has no life.
    const float usual = std::max(1.0f, world->tables["Monster"][id].Float("PRO_MAX_HP"));
    Monster& monster = Spawn(*world, id, zone, at, static_cast<float>(life) / usual);
    monster.level = stage.Int("RoleLv");
    monster.attack = attack;
  }
  void Left(Player& me) override { Show(me); }
};

// Pay stands last in the chain, so stamina is taken only when nothing else refuses. The entry is
// merely checked here and is taken by End, so a stage that is left without a victory costs stamina
// but no entry.
bool Enter(Player& me, const PKS_CZ_ENTER_DUNGEON& m) {
  using Result = PKS_ZC_ENTER_DUNGEON::RESULT;
  if (m.Type != PKS_CZ_ENTER_DUNGEON::DungeonIdType::Wonderland) return false;
  const Row& stage = Stages(me)[m.DungeonId];
  PKS_ZC_ENTER_DUNGEON answer{
      .DungeonId = m.DungeonId, .Type = PKS_ZC_ENTER_DUNGEON::DungeonType::Wonderland, .startTime = ""};
  if (!stage.Id()) answer.Result = Result::FAIL_NO_DUNGEON;
  else if (me.level < stage.Int("RoleLv")) answer.Result = Result::FAIL_LEVEL;
  else if (journeys(me).entries < 1) answer.Result = Result::FAIL_NO_NUMBER;
  else if (!Pay(me, Stamina, stage.Int("PowerCost"))) answer.Result = Result::FAIL_NO_STAMINA;
  if (answer.Result != Result::SUCCESS) me.Send(answer);
  else EnterDungeon(me, Open<Dream>(*me.world, stage.Int("Scene"), stage), answer);
  return true;
}

bool End(Player& me, const PKS_CZ_DUNGEON_END& m) {
  Dream* dream = InstanceOf<Dream>(me);
  // A second report of the same victory ends here, before it could pay again or take another
  // entry.
  if (!dream || std::exchange(dream->won, true)) return false;
  const Row &stage = dream->stage, &next = Stages(me)[stage.Int("NextStage")];
  Journey& mine = journeys(me);
  const Stars stars = Stars::Won(m.stars);
  const auto [best, first] = mine.best.try_emplace(stage.Id());
  // An equal count replaces the old stars, too, so the latest of the best results is kept. A first
  // victory is stored even with no stars, which is enough for PrayerMap.
  if (stars.Count() >= best->second.Count()) best->second = stars;
  // A map ends where the next stage belongs to another one, or where a stage names itself as the
  // next. Winning such a stage again earns another prayer.
  const bool endsMap = &next == &stage || next.Int("AreaID") != stage.Int("AreaID");
  mine.prayers += endsMap;
  --mine.entries;
  for (Monster* monster : me.world->In<Monster>(me.zone)) monster->harmless = true;
  me.Send(
      PKS_ZC_DUNGEON_REWARD{.Rewards = AsRewardItems(Reward(me, stage.Text(first ? "FirstReward" : "GeneralReward"))),
                            .StarCount = stars.Count(),
                            .StarState = stars.State(),
                            .PrayCount = endsMap});
  Did(me, {.what = "WONDERLAND", .id = stage.Id()});
  DealPrizeCards(me, stage);
  return true;
}

void BuyEntry(Player& me, const PKS_CZ_ADD_WONDERLAND_C_NUMBER&) {
  using Result = PKS_ZC_ADD_WONDERLAND_C_NUMBER::RESULT;
  // The diamonds are read before the fee is paid, since the answer reports the difference as the
  // cost.
  const int bought = me.Currency(EntriesBought), diamonds = me.Currency(Diamonds);
  if (bought >= me.world->tables["VIP"][me.character->vip].Int("UnrealBuyFreq"))
    return me.Send(PKS_ZC_ADD_WONDERLAND_C_NUMBER{.Result = Result::FAIL_REST_COUNT_MAX});
  // The fee columns count from 1: after two purchases the third one reads "ChallengeFreqFee3".
  if (!PayFee(me, "ChallengeFreqFee" + std::to_string(bought + 1)))
    return me.Send(PKS_ZC_ADD_WONDERLAND_C_NUMBER{.Result = Result::FAIL_NO_DIAMOND});
  AddToCounter(me, EntriesBought);
  me.Send(PKS_ZC_ADD_WONDERLAND_C_NUMBER{.CostDiamond = diamonds - me.Currency(Diamonds),
                                         .Number = ++journeys(me).entries});
}

const Row* RowOfMap(const Table& table, int map, int degree) {
  for (const Row& row : table.rows)
    if (row.Int("AreaID") == map && row.Int("Degree") == degree) return &row;
  return nullptr;
}

void OpenChest(Player& me, const PKS_CZ_AREA_REWARD& m) {
  using Result = PKS_ZC_AREA_REWARD::RESULT;
  const Row* chest = RowOfMap(me.world->tables["UnrealStarReward"], m.Id, m.IndexNum);
  if (!chest || StarsOfMap(me, m.Id) < chest->Int("StarsNum"))
    return me.Send(PKS_ZC_AREA_REWARD{.Result = Result::FAIL_NO_STAR});
  // The set both tests and marks the chest, before anything is given. As the row was found first,
  // only chests of the table get into it.
  if (!journeys(me).chests[m.Id].insert(m.IndexNum).second)
    return me.Send(PKS_ZC_AREA_REWARD{.Result = Result::FAIL_HAS_OPENED});
  Give(me, ReadChest(*chest));
  me.Send(PKS_ZC_AREA_REWARD{});
}

// --- prayers

using Prayer = PKS_ZC_WONDERLAND_PRAYER::RESULT;

void AnswerPrayer(Player& me, Prayer result) {
  const Journey& mine = journeys(me);
  me.Send(PKS_ZC_WONDERLAND_PRAYER{.Result = result,
                                   .MonsterState = mine.slots,
                                   .RewardCount = mine.prayers,
                                   .PrayDegree = Degree(mine),
                                   .RedemptionNumber = mine.redeemed});
}

// Each monster that is still missing may come, and at least one does.
void Call(Player& me) {
  std::string& slots = journeys(me).slots;
  for (const std::string before = slots; slots == before;)
    for (char& slot : slots)
      if (me.world->chance.Range(1, 3) == 1) slot = '1';
}

void Pray(Player& me, const PKS_CZ_WONDERLAND_PRAYER&) {
  Journey& mine = journeys(me);
  const auto isThere = [map = PrayerMap(me)](const Row& stage) { return stage.Int("AreaID") == map; };
  const auto monsters = static_cast<std::size_t>(std::ranges::count_if(Stages(me).rows, isThere));
  if (monsters == 0) return AnswerPrayer(me, Prayer::FAIL_NO_STAGE);
  if (mine.prayers < 1) return AnswerPrayer(me, Prayer::FAIL_NO_RESARD_NUMBER);
  // A prayer in hand is only shown again, without a new draw, so asking twice gains nothing. The
  // count of prayers falls in Claim, not here.
  if (mine.slots.empty()) {
    mine.slots.assign(monsters, '0');
    Call(me);
  }
  AnswerPrayer(me, Prayer::SUCCESS);
}

void Redeem(Player& me, const PKS_CZ_RESET_PRAYER&) {
  Journey& mine = journeys(me);
  // Covers two cases: no prayer in hand, and one to which every monster has already come.
  if (mine.slots.find('0') == mine.slots.npos) return AnswerPrayer(me, Prayer::FAIL_NO_RUN_PRAY);
  // These columns count from 0, unlike those for entries: the first redemption reads
  // "RedemptionFreqFee0".
  if (!PayFee(me, "RedemptionFreqFee" + std::to_string(mine.redeemed)))
    return AnswerPrayer(me, Prayer::FAIL_NO_DIAMOND);
  ++mine.redeemed;
  Call(me);
  AnswerPrayer(me, Prayer::SUCCESS);
}

void Claim(Player& me, const PKS_CZ_GET_PRAYER_REWARD&) {
  using Result = PKS_ZC_GET_PRAYER::RESULT;
  Journey& mine = journeys(me);
  if (mine.slots.empty()) return me.Send(PKS_ZC_GET_PRAYER{.Result = Result::FAIL_NO_RUN_PRAY});
  const Row* reward = RowOfMap(me.world->tables["UnrealPrayReward"], PrayerMap(me), Degree(mine));
  // Without a row for this map and degree nothing is changed, and the prayer stays in hand.
  if (!reward) return me.Send(PKS_ZC_GET_PRAYER{.Result = Result::FAIL_NO_DEGREE});
  Give(me, Times(Roll(me, reward->Text("Reward")), reward->Int("Multiple")));
  --mine.prayers;
  mine.slots.clear();
  // The next prayer begins with the first fee again.
  mine.redeemed = 0;
  me.Send(PKS_ZC_GET_PRAYER{});
}

// In the middle of the sixth map, with stars, chests and prayers left.
void MakeVeteran(Player& me) {
  constexpr int FirstOpen = 128, AllStars = 7, TwoStars = 3;
  Journey& mine = journeys(me);
  // Stages whose id divides by 7, such as 126, get fewer stars, so that some maps are not full.
  for (const Row& stage : Stages(me).rows)
    if (stage.Id() < FirstOpen) mine.best[stage.Id()] = {stage.Id() % 7 ? AllStars : TwoStars};
  for (int map = 1; map <= 4; ++map) mine.chests[map] = {1, 2};
  mine.prayers = 5;
}

// Sets the number and does not add to it: entries left over or bought the day before are lost.
void NewDay(Player& me) { journeys(me).entries = Settings(me).Int("UnrealChalFreq"); }

const Answers answers{Enter, End, BuyEntry, OpenChest, Pray, Redeem, Claim};
const Feature feature{{.veteran = MakeVeteran, .newDay = NewDay, .entersWorld = Show}};

}  // namespace
}  // namespace practice
