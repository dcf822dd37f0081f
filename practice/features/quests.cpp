// Quests: the main story, one after the other as the table lists them; a lost sheep; the daily ones of the camp with
// their stars; and treasure maps. The introduction is remembered, too.
#include "practice/quests.h"

#include "net/messages/quests.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/zones.h"

namespace practice {
namespace {

enum Kind { MainStory = 1, Branch = 3, CampDaily = 11 };
constexpr int LostSheep = 2002, MostStars = 5;

struct Side {
  int count = 0, stars = 2;
  KEEP(count, stars)
};
struct Story {
  int guide = 0;                  // how far the introduction has come
  int quest = 0, questCount = 0;  // of the main story, and how much of it is done
  std::map<int, Side> sides;      // the quests beside it
  KEEP(guide, quest, questCount, sides)
};
const Kept<Story> stories("Story");

const Row& RowOf(Player& player, int quest) { return player.world->tables["Quest"][quest]; }
std::map<int, Side>& SidesOf(Player& player) { return stories(player).sides; }

void LoseSheep(Player& me) { SidesOf(me)[LostSheep] = {}; }
void HandOutDailies(Player& me) {
  for (const Row& quest : me.world->tables["Quest"].rows)
    if (quest.Int("Tag") == CampDaily) SidesOf(me)[quest.Id()] = {.stars = 1 + quest.Id() % MostStars};
}
void SkipToTheLastQuest(Player& me) {
  constexpr int PastTheGuide = 99999;
  stories(me).guide = PastTheGuide;
  for (const Row& quest : me.world->tables["Quest"].rows)
    if (quest.Int("Tag") == MainStory) stories(me).quest = quest.Id();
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
  return Describe(player, stories(player).quest, stories(player).questCount);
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
  bool found = stories(player).quest == 0;
  for (const Row& quest : player.world->tables["Quest"].rows) {
    if (quest.Int("Tag") != MainStory) continue;
    if (found) {
      stories(player).quest = quest.Id();
      stories(player).questCount = 0;
      return;
    }
    found = quest.Id() == stories(player).quest;
  }
}

void ShowQuests(Player& player) {
  if (!RowOf(player, stories(player).quest).Id()) Next(player);
  PKS_ZC_QUEST_LIST all{.MainList = {DescribeMain(player)}};
  for (auto& [id, side] : SidesOf(player)) {
    auto quest = DescribeSide(player, id);
    (quest.Tag == CampDaily ? all.CampDailyList : all.BranchList).push_back(quest);
  }
  player.Send(all);
  constexpr int FirstStep = 110;  // of the introduction
  player.Send(PKS_ZC_GUIDE_INFO{.GuideId = stories(player).guide ? stories(player).guide : FirstStep});
}

void HandIn(Player& me, const PKS_CZ_QUEST_COMPLETE& m) {
  auto& mine = SidesOf(me);
  const bool main = m.quest_id == stories(me).quest;
  if (!main && !mine.count(m.quest_id)) return;
  const auto quest = main ? DescribeMain(me) : DescribeSide(me, m.quest_id);
  if (!quest.is_complete) return;
  Reward(me, RowOf(me, m.quest_id).Text("Reward"));
  me.Send(PKS_ZC_INTERACTION_UIOPEN{.id = m.quest_id});
  PKS_ZC_UPDATE_QUESTS news{.RemoveList = {quest}};
  if (main) {
    Next(me);
    if (stories(me).quest != m.quest_id) news.UpdateList.push_back(DescribeMain(me));
  } else {
    mine.erase(m.quest_id);
  }
  me.Send(news);
  Did(me, {.what = "QUEST", .id = m.quest_id});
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
  Give(me, Gold, 800);
  me.Send(PKS_ZC_TREASURE_EVENT_REWRD{.Type = m.EventId, .Ids = {3}, .Nums = {800}});
}

// The teleport begins where everybody sees it.
void Vanish(Player& me, const PKS_CZ_QUEST_PLAY_WRAP&) {
  me.world->Tell(me.zone, PKS_ZC_PLAY_WRAP{.instanceID = me.id});
}

void Remember(Player& me, const PKS_CZ_SAVE_GUIDE& m) { stories(me).guide = m.GuideId; }

void Progress(Player& player, const Deed& deed) {
  auto advance = [&](int id, int& count) {
    const Row& quest = RowOf(player, id);
    if (quest.Text("prog_type1") != deed.what || quest.Text("prog_id1") != deed.name) return false;
    if (count >= std::max(1, quest.Int("prog_arg1"))) return false;
    ++count;
    return true;
  };
  if (advance(stories(player).quest, stories(player).questCount)) player.Send(DescribeMain(player));
  for (auto& [id, side] : SidesOf(player))
    if (advance(id, side.count)) player.Send(DescribeSide(player, id));
}

const Answers answers{HandIn, DrawStars, BuyStars, Dig, SlainForTreasure, Vanish, Remember};
const Feature feature{{.created = LoseSheep,
                       .veteran = SkipToTheLastQuest,
                       .newDay = HandOutDailies,
                       .deed = Progress,
                       .entersWorld = ShowQuests}};

}  // namespace

void HideTreasure(Player& me, int map) {
  constexpr float Far = 14;
  World& world = *me.world;
  const Point place = world.GroundOf(me.zone).Near(me.At(world.now), Far, world.chance);
  me.Send(PKS_ZC_USE_TREASURE{.ZoneId = ZoneId(me.zone), .PosX = place.x, .PosY = place.y, .ItemId = map});
}

}  // namespace practice
