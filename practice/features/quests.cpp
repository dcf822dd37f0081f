// Quests: the main story, one after the other as the table lists them; a few beside it; the daily ones of the camp with
// their stars; and treasure maps. The guide's progress is remembered, too.
#include "practice/quests.h"

#include <set>

#include "net/messages/character.h"
#include "net/messages/items.h"
#include "net/messages/quests.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/monster.h"
#include "practice/room.h"
#include "practice/zones.h"

namespace practice {
namespace {

enum Kind { MainStory = 1, Errand = 2, Favour = 3, CampDaily = 11, TreasureHunt = 12 };
constexpr int MostStars = 5;
constexpr const char* Handful = "GAIN";            // a quest for things that are handed over at its end
constexpr int FreeStarDraws = 29, CampCoins = 38;  // currencies

struct Progress {
  int count = 0, stars = 0;
  KEEP(count, stars)
};
struct Story {
  int guide = 0;
  int main = 0;       // the quest of the main story
  bool told = false;  // the story is over. The game needs a main quest, so the last one stays, but can't be done again
  std::map<int, Progress> held;  // the main quest among them
  std::set<int> beside;          // the side quests that were ever taken
  int map = 0;                   // the map whose treasure is searched for
  int guard = 0;                 // the monster that has to fall for it; it doesn't outlast the server
  KEEP(guide, main, told, held, beside, map)
};
const Kept<Story> stories("Quests");

const Row& RowOf(Player& me, int quest) { return me.world->tables["Quest"][quest]; }
int Goal(const Row& quest) { return std::max(1, quest.Int("prog_arg1")); }

// More stars, more experience, gold and coins of the camp.
Amounts WagesFor(const Player& me, int stars) {
  return {Obtainable(me, {Experience, 2000 * stars}), {Gold, 300 * stars}, {CampCoins, 5 * stars}};
}

PKS_ZC_QUEST Describe(Player& me, int id) {
  const Row& quest = RowOf(me, id);
  const Progress progress = stories(me).held.at(id);
  PKS_ZC_QUEST_DAILY daily;
  if (const Amounts wages = WagesFor(me, progress.stars); progress.stars > 0)
    daily = {.Stars = progress.stars,
             .RewardType1 = wages[0].id,
             .RewardValue1 = wages[0].count,
             .RewardType2 = wages[1].id,
             .RewardValue2 = wages[1].count,
             .RewardType3 = wages[2].id,
             .RewardValue3 = wages[2].count};
  return {.quest_id = id,
          .complete_count = progress.count,
          .is_complete = progress.count >= Goal(quest),
          .Tag = quest.Int("Tag"),
          .Daily = daily};
}

// --- what counts

// A level, a job or a handful of things may have been reached before the quest asks for it.
bool IsReached(Player& me, const Row& quest) {
  const std::string& kind = quest.Text("prog_type1");
  const int wanted = quest.Int("prog_id1");
  return (kind == "LEVEL" && me.level >= wanted) || (kind == "JOB" && me.Job().Int("Level") >= wanted) ||
         (kind == Handful && Held(me, wanted) >= Goal(quest));
}
bool Counts(const Deed& deed, const Row& quest) {
  const std::string& kind = quest.Text("prog_type1");
  if (kind == "DESIGNATED_DUNGEON") return deed.what == "DUNGEON" && deed.id == quest.Int("prog_id1");
  return deed.what == kind && !deed.name.empty() && deed.name == quest.Text("prog_id1");
}

void Take(Player& me, const Row& quest, int stars = 0) {
  stories(me).held[quest.Id()] = {.count = IsReached(me, quest) ? Goal(quest) : 0, .stars = stars};
}

// Things on the battlefields are only for fighters of a camp.
bool IsForCamps(Player& me, const Row& quest) {
  const Row& thing = me.world->tables["ZoneGoods"][std::string_view(quest.Text("prog_id1"))];
  return thing.Id() && me.world->tables["Zone"][std::string_view(thing.Text("zoneName"))].Int("PVPType") > 0;
}
// Daily quests come back each day. A side quest comes once, with its level; if it is only a visit, it comes from the
// person who sends the player there.
bool IsDue(Player& me, const Row& quest, int fromLevel) {
  const int tag = quest.Int("Tag"), level = quest.Int("RoleLv");
  if (level > me.level || (!me.character->camp && IsForCamps(me, quest))) return false;
  if (tag == CampDaily) return level >= fromLevel;
  Story& story = stories(me);
  return (tag == Errand || tag == Favour) && quest.Text("prog_type1") != "TRIGGER" &&
         !story.held.contains(quest.Id()) && story.beside.insert(quest.Id()).second;
}
void TakeWhatIsDue(Player& me, int fromLevel = 1) {
  for (const Row& quest : me.world->tables["Quest"].rows) {
    if (!IsDue(me, quest, fromLevel)) continue;
    Take(me, quest, quest.Int("Tag") == CampDaily ? 1 + quest.Id() % (MostStars - 1) : 0);
    me.Send(Describe(me, quest.Id()));
  }
}

void Count(Player& me, const Deed& deed) {
  Story& story = stories(me);
  if (deed.what == "LEVEL") TakeWhatIsDue(me, deed.id - deed.count + 1);
  for (auto& [id, progress] : story.held) {
    const Row& quest = RowOf(me, id);
    if (progress.count >= Goal(quest) || (id == story.main && story.told)) continue;
    const bool reached = IsReached(me, quest);
    if (!reached && !Counts(deed, quest)) continue;
    progress.count = reached ? Goal(quest) : progress.count + 1;
    me.Send(Describe(me, id));
  }
}

// --- the main story

std::vector<const Row*> MainQuests(World& world) {
  std::vector<const Row*> all;
  for (const Row& quest : world.tables["Quest"].rows)
    if (quest.Int("Tag") == MainStory) all.push_back(&quest);
  return all;
}

void GoOn(Player& me) {
  Story& story = stories(me);
  for (const Row* quest : MainQuests(*me.world)) {
    if (quest->Id() <= story.main) continue;
    story.main = quest->Id();
    return Take(me, *quest);
  }
  story.told = true;
  story.held[story.main] = {};
}

void SkipToTheLastQuest(Player& me) {
  constexpr int PastTheGuide = 99999;
  const Row& last = *MainQuests(*me.world).back();
  stories(me).held.erase(std::exchange(stories(me).main, last.Id()));
  stories(me).guide = PastTheGuide;
  Take(me, last);
  TakeWhatIsDue(me);
}
void BeginTheDay(Player& me) {
  SetCounter(me, FreeStarDraws, me.world->tables["ConstConfig"][1].Int("CampDailyQuestRefreshFreq"));
  TakeWhatIsDue(me);
}

void ShowQuests(Player& me) {
  Story& story = stories(me);
  std::erase_if(story.held, [&](auto& quest) { return !RowOf(me, quest.first).Id(); });  // quests of an older table
  if (!story.held.contains(story.main)) GoOn(me);
  PKS_ZC_QUEST_LIST all;
  for (auto& [id, progress] : story.held) {
    const auto quest = Describe(me, id);
    if (quest.Tag == MainStory) all.MainList.push_back(quest);
    else if (quest.Tag == CampDaily) all.CampDailyList.push_back(quest);
    else if (quest.Tag == TreasureHunt) all.Treasure = quest;
    else all.BranchList.push_back(quest);
  }
  me.Send(Completed(me, all));
  constexpr int FirstStep = 110;  // of the guide
  me.Send(PKS_ZC_GUIDE_INFO{.GuideId = story.guide ? story.guide : FirstStep});
}

void HandIn(Player& me, const PKS_CZ_QUEST_COMPLETE& m) {
  Story& story = stories(me);
  if (!story.held.contains(m.quest_id)) return;
  const auto quest = Describe(me, m.quest_id);
  if (!quest.is_complete) return me.Send(quest);
  const Row& row = RowOf(me, m.quest_id);
  if (row.Text("prog_type1") == Handful && !Pay(me, row.Int("prog_id1"), Goal(row))) {
    story.held[m.quest_id].count = 0;  // the things have been used since
    return me.Send(Describe(me, m.quest_id));
  }
  story.held.erase(m.quest_id);
  Amounts found;
  if (quest.Tag == CampDaily) Give(me, WagesFor(me, quest.Daily->Stars));
  else found = Reward(me, row.Text("Reward"));
  if (quest.Tag != TreasureHunt) found.clear();  // the game has already shown these in a list
  me.Send(PKS_ZC_INTERACTION_UIOPEN{.id = m.quest_id, .RewardIds = IdsOf(found), .RewardNums = CountsOf(found)});
  PKS_ZC_UPDATE_QUESTS news{.RemoveList = {quest}};
  if (m.quest_id == story.main) {
    GoOn(me);
    news.UpdateList.push_back(Describe(me, story.main));
  }
  me.Send(news);
  Did(me, {.what = "QUEST", .id = m.quest_id});
}

// --- stars: a draw is free a few times a day

void SetStars(Player& me, int quest, int stars, const Amounts& price) {
  const auto held = stories(me).held.find(quest);
  if (held == stories(me).held.end()) return;
  if (held->second.stars > 0 && Pay(me, price)) held->second.stars = stars;
  me.Send(Describe(me, quest));
}
Amounts PriceIn(Player& me, const char* column) { return {{Diamonds, me.world->tables["ConstConfig"][1].Int(column)}}; }
void DrawStars(Player& me, const PKS_CZ_REFRESH_DAILY_QUEST_STARS& m) {
  const Amounts price =
      Held(me, FreeStarDraws) > 0 ? Amounts{{FreeStarDraws, 1}} : PriceIn(me, "DailyQuestRefreshCost");
  SetStars(me, m.TaskId, me.world->chance.Range(1, MostStars), price);
}
void BuyStars(Player& me, const PKS_CZ_QUICK_REFRESH_DAILY_QUEST_STARS& m) {
  SetStars(me, m.TaskId, MostStars, PriceIn(me, "QuickDailyQuestRefreshCost"));
}

// --- treasure: some monsters guard it, or nobody does

// Nobody buries anything under the town's paving: a map that is read there leads to the meadow.
int ZoneOfTreasure(const Player& me) {
  const bool isTown = me.world->ZoneRow(me.zone).Text("isTown") == "true";
  return isTown ? ZoneNamed(*me.world, "Field") : me.zone;
}
// Digging begins where a walk ends, so it can't be where the player stands or arrives.
Point HidingPlace(Player& me, int zone) {
  constexpr float Far = 14, AWalk = 4;
  World& world = *me.world;
  const Point from = zone == me.zone ? me.At(world.now) : StartOf(me, zone);
  for (int tries = 0; tries < 50; ++tries)
    if (const Point place = world.GroundOf(zone).Near(from, Far, world.chance); Distance(place, from) > AWalk)
      return place;
  return StartOf(me, zone);
}
// The map is spent when its treasure is found: a player who turns back can use it again.
bool FollowMap(Player& me, const PKS_CZ_ITEM_USE& m) {
  constexpr int Consumable = 3, TreasureMap = 6;
  const PKS_ZC_ITEM* item = FindItem(me, m.Uid);
  const int map = item ? item->type_id : 0;
  const Row& card = me.world->tables["Card"][map];
  if (card.Int("Type") != Consumable || card.Int("ItemType") != TreasureMap) return false;
  stories(me).map = map;
  stories(me).guard = 0;
  me.Send(PKS_ZC_ITEM_USE{.TypeId = map, .InstanceId = me.id});
  const int zone = ZoneOfTreasure(me);
  const Point place = HidingPlace(me, zone);
  me.Send(PKS_ZC_USE_TREASURE{.ZoneId = ZoneId(zone), .PosX = place.x, .PosY = place.y, .ItemId = map});
  return true;
}
void Unearth(Player& me, const Row& event) {
  const int map = std::exchange(stories(me).map, 0);
  if (!map) return;  // the request came twice
  Amounts found;
  if (Pay(me, map, 1)) {
    found = Reward(me, event.Text("Reward"));
    Did(me, {.what = "USE", .id = map});
  }
  me.Send(PKS_ZC_TREASURE_EVENT_REWRD{.Type = event.Id(), .Ids = IdsOf(found), .Nums = CountsOf(found)});
}
enum TreasureEvent { Found = 1, Guarded };
// In the wood, a slime jumps out of the box first.
void Dig(Player& me, const PKS_CZ_TREASURE_RANDOM_EVENT&) {
  constexpr int Slime = 5001;
  World& world = *me.world;
  if (me.zone != ZoneNamed(world, "Forest") || !stories(me).map) return Unearth(me, world.tables["RandomEvent"][Found]);
  Spawn(world, Slime, me.zone, RoomNear(world, me.zone, me.At(world.now), 2));
  stories(me).guard = Slime;
  me.Send(PKS_ZC_TREASURE_KILL_MONSTER{.MonsterId = Slime, .MonsterNum = 1, .EventId = Guarded});
}
// The game reports the guard's fall as well, but only if the player has struck it down, not a pet.
void SlayGuard(Player& me, const Deed& deed) {
  if (deed.what != "KILL" || deed.id != stories(me).guard) return;
  constexpr double Fall = 1;  // seconds in which the fall is seen
  stories(me).guard = 0;
  me.After(Fall, [](Player& me) { Unearth(me, me.world->tables["RandomEvent"][Guarded]); });
}

// The calendar's hunt, a few times a day. Players who are already on one are told of it again.
void TakeHunt(Player& me, const PKS_CZ_GET_ACTIVITY_TREASURE_TASK&) {
  constexpr int Hunt = 5001, HuntsToday = 55;
  if (!stories(me).held.contains(Hunt)) {
    if (me.Currency(HuntsToday) >= me.world->tables["Activity"][1].Int("CountMax")) return;
    AddToCounter(me, HuntsToday);
    Take(me, RowOf(me, Hunt));
  }
  me.Send(Describe(me, Hunt));
}

// The teleport begins where everybody sees it.
void Vanish(Player& me, const PKS_CZ_QUEST_PLAY_WRAP&) {
  me.world->Tell(me.zone, PKS_ZC_PLAY_WRAP{.instanceID = me.id});
}

void Remember(Player& me, const PKS_CZ_SAVE_GUIDE& m) { stories(me).guide = m.GuideId; }

void NoteDeed(Player& me, const Deed& deed) {
  Count(me, deed);
  SlayGuard(me, deed);
}

const Answers answers{HandIn, DrawStars, BuyStars, FollowMap, Dig, TakeHunt, Vanish, Remember};
const Feature feature{{.created = GoOn,
                       .veteran = SkipToTheLastQuest,
                       .newDay = BeginTheDay,
                       .deed = NoteDeed,
                       .entersWorld = ShowQuests}};

}  // namespace

void SkipTheStory(Player& me) { SkipToTheLastQuest(me); }

void GiveQuest(Player& me, int quest) {
  if (stories(me).held.contains(quest)) return;
  Take(me, RowOf(me, quest));
  me.Send(Describe(me, quest));
}

bool HasQuestFor(Player& me, std::string_view person) {
  return std::ranges::any_of(stories(me).held, [&](const auto& held) {
    const Row& quest = RowOf(me, held.first);
    return quest.Text("prog_id1") == person ||
           (quest.Text("complete_trigger") == person && held.second.count >= Goal(quest));
  });
}

}  // namespace practice
