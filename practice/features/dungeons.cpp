// Ordinary dungeons are fought inside the game. The server opens them, says what their monsters carry, and hands out
// the reward at the end.
#include "net/messages/dungeons.h"
#include "base/date_time.h"
#include "base/text.h"
#include "practice/feature.h"
#include "practice/looks.h"
#include "practice/zones.h"

namespace practice {
namespace {

constexpr int Stamina = 2;

void ShowStages(Player& player) {
  PKS_ZC_DUNGEONSTATES states;
  for (auto [id, stars] : player.character->stages)
    states.DungeonStates.push_back({.DungeonUid = id,
                                    .CurrentNumber = player.world->tables["Stage"][id].Int("EnterCount"),
                                    .StarCount = stars,
                                    .StarState = std::string(static_cast<std::size_t>(stars), '1'),
                                    .ResetNum = 1});
  player.Send(states);
}

void SendStages(Player& me, const PKS_CZ_GET_DUNGEONSTATE&) { ShowStages(me); }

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
  World& world = *me.world;
  const Row& stage = world.tables["Stage"][m.DungeonId];
  const Row& zone = world.ZoneRow(stage.Int("Scene"));
  auto refuse = [&](Result why) {
    me.Send(PKS_ZC_ENTER_DUNGEON{.Result = why, .DungeonId = m.DungeonId, .startTime = ""});
  };
  if (m.Type != PKS_CZ_ENTER_DUNGEON::DungeonIdType::Dungeon || !stage.Id() || !zone.Id() || stage.Int("Type") > 2)
    return refuse(Result::FAIL_NO_DUNGEON);
  if (me.level < stage.Int("RoleLv")) return refuse(Result::FAIL_LEVEL);
  if (me.Currency(Stamina) < stage.Int("PowerCost")) return refuse(Result::FAIL_NO_STAMINA);
  me.Give(Stamina, -stage.Int("PowerCost"));
  if (!me.dungeon) {
    me.zoneBefore = me.zone;
    me.before = me.At(world.now);
  }
  LeaveZone(me);
  world.Place(me, zone.Id(), {zone.Float("begin_pos_x"), zone.Float("begin_pos_y")});
  me.dungeon = m.DungeonId;
  me.hp = me.maxHp;
  me.Send(PKS_ZC_ENTER_DUNGEON{.DungeonId = m.DungeonId,
                               .Channel = 1,
                               .DungeonUid = me.id,
                               .myself = DescribeFully(me),
                               .startTime = base::DateTime::Now().ToString()});
  me.Send(Drops(world, zone));
}

// Its reward is a list of id:_:least:most:chance in ten-thousandths.
void End(Player& me, const PKS_CZ_DUNGEON_END& m) {
  World& world = *me.world;
  if (!me.dungeon || m.DungeonId != me.dungeon) return;
  const Row& stage = world.tables["Stage"][me.dungeon];
  const int stars = std::clamp(m.stars, 1, 3);
  int& best = me.character->stages[me.dungeon];
  PKS_ZC_DUNGEON_REWARD reward{.StarCount = stars, .StarState = std::string(static_cast<std::size_t>(stars), '1')};
  const std::string list = stage.Text("Reward") + (best ? "" : "|" + stage.Text("FirstReward"));
  best = std::max(best, stars);
  for (const auto& entry : base::Split(list, "|", base::EmptyParts::Drop)) {
    const auto parts = base::SplitInts(entry, ":");
    if (parts.size() < 5 || world.chance.Range(1, 10000) > parts[4]) continue;
    const int count = world.chance.Range(parts[2], parts[3]);
    reward.Rewards.push_back({.RewardId = parts[0], .Number = count});
    if (parts[0] < 100) me.Give(parts[0], count);
  }
  me.Send(reward);
  me.Send(PKS_ZC_DUNGEON_LOTTERY_LIST{.itemList = {30302, 71000, 31001}});
}

void TurnCard(Player& me, const PKS_CZ_DUNGEON_LOTTERY& m) {
  constexpr int cards[] = {30302, 71000, 31001};
  me.Send(PKS_ZC_DUNGEON_LOTTERY_REWARD{.itemId = cards[me.world->chance.Index(0, 3)], .step = m.step});
}

void Leave(Player& me, const PKS_CZ_LEAVE_DUNGEON&) {
  if (!me.dungeon) return;
  BindNumbers(*me.world, me);
  me.hp = me.maxHp;
  EnterZone(me, me.zoneBefore, me.before);
}

const Answers answers{SendStages, Enter, End, TurnCard, Leave};
const Feature feature{{.entersWorld = ShowStages}};

}  // namespace
}  // namespace practice
