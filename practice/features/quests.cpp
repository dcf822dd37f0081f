// Quests: the main story, one after the other as the table lists them; a lost sheep; the daily ones of the camp with
// their stars; and treasure maps. The introduction is remembered, too.
#include "practice/quests.h"

#include "base/text.h"
#include "net/messages/quests.h"
#include "practice/feature.h"
#include "practice/zones.h"

namespace practice {
namespace {

enum Kind { MainStory = 1, Branch = 3, CampDaily = 11 };
constexpr int LostSheep = 2002, MostStars = 5;

// Beside the main story. They begin anew with every start of the server.
struct Side {
  int count = 0, stars = 2;
};
std::map<int, std::map<int, Side>> sides;  // by character and quest

const Row& RowOf(Player& player, int quest) { return player.world->tables["Quest"][quest]; }
std::map<int, Side>& SidesOf(Player& player) {
  auto [mine, isNew] = sides.try_emplace(player.character->uid);
  if (!isNew) return mine->second;
  mine->second[LostSheep] = {};
  for (const Row& quest : player.world->tables["Quest"].rows)
    if (quest.Int("Tag") == CampDaily) mine->second[quest.Id()] = {.stars = 1 + quest.Id() % MostStars};
  return mine->second;
}

PKS_ZC_QUEST Describe(Player& player, int id, int count) {
  const Row& quest = RowOf(player, id);
  return {.quest_id = id,
          .complete_count = count,
          .is_complete = count >= std::max(1, quest.Int("prog_arg1")),
          .Tag = quest.Int("Tag"),
          .Daily = PKS_ZC_QUEST_DAILY{}};
}
PKS_ZC_QUEST DescribeMain(Player& player) {
  return Describe(player, player.character->quest, player.character->questCount);
}
// More stars, more experience, gold and coins of the camp.
PKS_ZC_QUEST DescribeSide(Player& player, int id) {
  const Side& side = SidesOf(player)[id];
  auto quest = Describe(player, id, side.count);
  if (quest.Tag == CampDaily)
    quest.Daily = PKS_ZC_QUEST_DAILY{.Stars = side.stars,
                                     .RewardType1 = 1,
                                     .RewardValue1 = 200 * side.stars,
                                     .RewardType2 = 3,
                                     .RewardValue2 = 300 * side.stars,
                                     .RewardType3 = 38,
                                     .RewardValue3 = 5 * side.stars};
  return quest;
}

void Next(Player& player) {
  bool found = player.character->quest == 0;
  for (const Row& quest : player.world->tables["Quest"].rows) {
    if (quest.Int("Tag") != MainStory) continue;
    if (found) {
      player.character->quest = quest.Id();
      player.character->questCount = 0;
      return;
    }
    found = quest.Id() == player.character->quest;
  }
}

void ShowQuests(Player& player) {
  if (!RowOf(player, player.character->quest).Id()) Next(player);
  PKS_ZC_QUEST_LIST all{.MainList = {DescribeMain(player)}};
  for (auto& [id, side] : SidesOf(player)) {
    auto quest = DescribeSide(player, id);
    (quest.Tag == CampDaily ? all.CampDailyList : all.BranchList).push_back(quest);
  }
  player.Send(all);
  constexpr int FirstStep = 110;  // of the introduction
  player.Send(PKS_ZC_GUIDE_INFO{.GuideId = player.character->guide ? player.character->guide : FirstStep});
}

// Its reward is a list of id:_:least:most:chance.
void Reward(Player& me, int quest) {
  constexpr int Items = 100;  // from this id on
  for (const auto& reward : base::Split(RowOf(me, quest).Text("Reward"), "|", base::EmptyParts::Drop)) {
    const auto parts = base::SplitInts(reward, ":");
    if (parts.size() > 2 && parts[0] < Items) me.Give(parts[0], parts[2]);
  }
}
void HandIn(Player& me, const PKS_CZ_QUEST_COMPLETE& m) {
  auto& mine = SidesOf(me);
  const bool main = m.quest_id == me.character->quest;
  if (!main && !mine.count(m.quest_id)) return;
  const auto quest = main ? DescribeMain(me) : DescribeSide(me, m.quest_id);
  if (!quest.is_complete) return;
  Reward(me, m.quest_id);
  me.Send(PKS_ZC_INTERACTION_UIOPEN{.id = m.quest_id});
  PKS_ZC_UPDATE_QUESTS news{.RemoveList = {quest}};
  if (main) {
    Next(me);
    if (me.character->quest != m.quest_id) news.UpdateList.push_back(DescribeMain(me));
  } else {
    mine.erase(m.quest_id);
  }
  me.Send(news);
}

// --- stars

void SetStars(Player& me, int quest, int stars) {
  auto& mine = SidesOf(me);
  auto side = mine.find(quest);
  if (side == mine.end()) return;
  side->second.stars = stars;
  me.Send(DescribeSide(me, quest));
}
void DrawStars(Player& me, const PKS_CZ_REFRESH_DAILY_QUEST_STARS& m) {
  SetStars(me, m.TaskId, me.world->chance.Range(1, MostStars));
}
void BuyStars(Player& me, const PKS_CZ_QUICK_REFRESH_DAILY_QUEST_STARS& m) { SetStars(me, m.TaskId, MostStars); }

// --- treasure: some monsters guard it, or nobody does

void Dig(Player& me, const PKS_CZ_TREASURE_RANDOM_EVENT&) {
  constexpr int Slime = 5001;
  if (me.zone == ZoneNamed(*me.world, "Forest"))
    me.Send(PKS_ZC_TREASURE_KILL_MONSTER{.MonsterId = Slime, .MonsterNum = 2, .EventId = 2});
  else me.Send(PKS_ZC_TREASURE_EVENT_REWRD{.Type = 1, .Ids = {3, 31001}, .Nums = {500, 3}});
}
void SlainForTreasure(Player& me, const PKS_CZ_TREASURE_KILL_MONSTER& m) {
  me.Give(3, 800);
  me.Send(PKS_ZC_TREASURE_EVENT_REWRD{.Type = m.EventId, .Ids = {3}, .Nums = {800}});
}

// The teleport begins where everybody sees it.
void Vanish(Player& me, const PKS_CZ_QUEST_PLAY_WRAP&) {
  me.world->Tell(me.zone, PKS_ZC_PLAY_WRAP{.instanceID = me.id});
}

void Remember(Player& me, const PKS_CZ_SAVE_GUIDE& m) { me.character->guide = m.GuideId; }

const Answers answers{HandIn, DrawStars, BuyStars, Dig, SlainForTreasure, Vanish, Remember};
const Feature feature{{.entersWorld = ShowQuests}};

}  // namespace

void HideTreasure(Player& me, int map) {
  constexpr float Far = 14;
  World& world = *me.world;
  const Point place = world.GroundOf(me.zone).Near(me.At(world.now), Far, world.chance);
  me.Send(PKS_ZC_USE_TREASURE{.ZoneId = me.zone, .PosX = place.x, .PosY = place.y, .ItemId = map});
}

void Progress(Player& player, std::string_view what, std::string_view name) {
  auto advance = [&](int id, int& count) {
    const Row& quest = RowOf(player, id);
    if (quest.Text("prog_type1") != what || quest.Text("prog_id1") != name) return false;
    if (count >= std::max(1, quest.Int("prog_arg1"))) return false;
    ++count;
    return true;
  };
  if (advance(player.character->quest, player.character->questCount)) player.Send(DescribeMain(player));
  for (auto& [id, side] : SidesOf(player))
    if (advance(id, side.count)) player.Send(DescribeSide(player, id));
}

}  // namespace practice
