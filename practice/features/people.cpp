// Townspeople, doors and things to collect: where they stand, and what they answer when somebody comes to them.
#include "base/format.h"
#include "net/messages/actors.h"
#include "net/messages/world.h"
#include "practice/camps.h"
#include "practice/errands.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/monster.h"
#include "practice/quests.h"
#include "practice/room.h"
#include "practice/walking.h"
#include "practice/zones.h"

namespace practice {
namespace {

void PutInPlace(World& world) {
  auto put = [&](const char* table, Unit::Kind kind, const char* name) {
    for (const Row& place : world.tables[table].rows) {
      auto unit = std::make_unique<Unit>(kind);
      unit->name = place.Text(name);
      unit->angle = 135 + 180;  // towards the camera
      const int zone = world.tables["Zone"][std::string_view(place.Text("zoneName"))].Id();
      world.Add(std::move(unit), zone, {place.Float("genPosX"), place.Float("genPosZ")});
    }
  };
  put("ZoneNPC", Unit::NPC, "name");
  put("ZoneGoods", Unit::GOODS, "goodsName");
}

void Show(Player& player) {
  World& world = *player.world;
  PKS_ZC_NPC_INFOList list;
  for (const Unit* unit : world.In(player.zone)) {
    if (unit->kind == Unit::NPC)
      list.npc_list.push_back({.instance_id = unit->id,
                               .npcName = unit->name,
                               .x = unit->to.x,
                               .y = unit->to.y,
                               .angle = unit->angle % 360});
    if (unit->kind == Unit::GOODS)
      list.goods_list.push_back(
          {.InstanceId = unit->id, .Name = unit->name, .X = unit->to.x, .Y = unit->to.y, .Angle = unit->angle % 360});
  }
  player.Send(Completed(player, list));
}

Unit* Reach(Player& me, int id, Unit::Kind kind) {
  constexpr float Arm = 12;  // the game walks there by itself
  Unit* unit = me.world->Find(id);
  const bool near = unit && unit->zone == me.zone && Distance(unit->to, PlaceOf(me)) < Arm;
  return near && unit->kind == kind && !me.Dead() ? unit : nullptr;
}

// A talk that begins on the way to somebody else ends that walk.
void Stop(Player& me) {
  if (!me.Walks(me.world->now)) return;
  EndWalk(me);
  me.Send(PKS_ZC_CHARACTER_STOP{.instance_id = me.id, .position = PKS_ZC_VEC2{.x = me.to.x, .y = me.to.y}});
}

void TalkTo(Player& me, const PKS_CZ_CHARACTER_TRIGGER& m) {
  Unit* person = Reach(me, m.target_instance_id, Unit::NPC);
  if (!person || GoThrough(me, person->name)) return;
  Stop(me);
  const Row& row = me.world->tables["NPC"][std::string_view(person->name)];
  const int errand = HasQuestFor(me, person->name) ? 0 : TalkOfErrand(me, row);
  const auto* battlefield = InstanceOf<Battlefield>(me);
  PKS_ZC_INTERACTION answer{.sender_instance_id = person->id,
                            .message = "NPC_QuestInfo",
                            .argString = "",
                            .argInt = errand ? errand : row.Int("CommentID")};
  if (row.Text("scName").starts_with("MapID:")) {  // a way into the dungeons: the quest that opens it, the map, the tab
    answer.message = "NPC_DungeonOpen";
    answer.argString = "0";
    answer.argInt = 1;
    answer.argFloat = 1;
  } else if (row.Text("scName") == "NPC_Warp()") {
    answer.message = "Warp";
  } else if (IsWorldBoss(row)) {
    answer.message = "WorldBoss";
  } else if (person->name == "ZhenYZFB" && me.character->camp &&
             (battlefield || (!HasQuestFor(me, person->name) && !CarriesGem(me)))) {
    answer.message = battlefield && battlefield->contest ? "CampBattleNpcNotOpen" : "CampBattleNpc";
  } else if (person->name == "PriestIn") {
    answer.message = "Priest";
  } else if (row.Int("Holiday") == 1) {
    answer.message = "ChristmasGift";
  }
  Did(me, {.what = "TRIGGER", .id = row.Id(), .name = person->name});
  me.Send(answer);
}

void LeadOff(Player& me, Point to, int goal) {
  EndWalk(me);
  Lead(*me.world, me, to);
  me.ledTo = goal;
}

// A player who asks from afar is led there first.
void Collect(Player& me, const PKS_CZ_CHARACTER_COLLECT& m) {
  constexpr float Arm = 3;
  World& world = *me.world;
  const Unit* thing = world.Find(m.TargetId);
  if (!thing || thing->kind != Unit::GOODS || thing->zone != me.zone || me.Dead()) return;
  if (Distance(thing->to, PlaceOf(me)) > Arm)
    return LeadOff(me, Beside(world, me.zone, thing->to).value_or(thing->to), thing->id);
  Stop(me);
  me.Send(PKS_ZC_INTERACTION{.sender_instance_id = thing->id,
                             .message = "Collect",
                             .argString = "",
                             .argInt = me.world->tables["ActivityConfig"][1].Int("SkillID")});
}

void Collected(Player& me, const PKS_CZ_CHARACTER_GOODS& m) {
  if (Unit* thing = Reach(me, m.target_instance_id, Unit::GOODS)) Did(me, {.what = "COLLECT", .name = thing->name});
}

// A line on the screen, from anybody who stands there.
void Refuse(Player& me, const std::string& why) {
  for (const Unit* unit : me.world->In(me.zone))
    if (unit->kind == Unit::NPC)
      return me.Send(PKS_ZC_INTERACTION{.sender_instance_id = unit->id, .message = "MessageLine", .argString = why});
}

// The player has chosen from the list of places that somebody offered; counted from 1.
void Choose(Player& me, const PKS_CZ_INTERACTION& m) {
  const auto& stops = me.world->tables["WARP"].rows;
  if (m.argInt < 1 || m.argInt > static_cast<int>(stops.size())) return;
  const Row& stop = stops[m.argInt - 1];
  const int zone = stop.Int("TargetZone");
  const int level = me.world->ZoneRow(zone).Int("mapLv");
  if (me.level < level) return Refuse(me, base::Format("那边的路不好走，{0} 级再来吧。", level));
  if (!Pay(me, Gold, stop.Int("Gold"))) return Refuse(me, "金币不够，驴也要吃饭。");
  EnterZone(me, zone);
}

// --- the player is led to a person, a monster or a thing

void LeadTo(Player& me, const PKS_CZ_CHARACTER_AUTOPATHFINDING& m) {
  constexpr const char* tables[] = {"ZoneNPC", "ZoneMonster", "ZoneGoods"};
  if (m.targetType < ToPerson || m.targetType > ToThing || me.Dead()) return;
  World& world = *me.world;
  const Row& place = world.tables[tables[m.targetType - ToPerson]][std::string_view(m.targetName)];
  if (!place.Id()) return;
  const bool isHere = std::ranges::any_of(
      world.In(me.zone), [&](const Unit* unit) { return unit->kind == Unit::NPC && unit->name == m.targetName; });
  const int zone = isHere ? me.zone : ZoneNamed(world, place.Text("zoneName"));
  const auto beside = Beside(world, zone, place);
  if (zone != me.zone && InstanceOf(me)) return;  // sent just before the player entered a dungeon, where it wants to be
  if (zone != me.zone) return EnterZone(me, zone, beside);
  const Point at = PlaceOf(me), spot{place.Float("genPosX"), place.Float("genPosZ")};
  const bool isPerson = m.targetType == ToPerson, isMonster = m.targetType == ToMonster;
  Point to = beside && (!isMonster || !world.GroundOf(zone).Free(spot)) ? BesideOthers(me, zone, *beside) : spot;
  // Arriving next to somebody who stood there is near enough.
  if (!isMonster && beside && Distance(at, *beside) < 1.5f && !IsCrowded(world, me)) to = at;
  // The game begins the fight when a walk ends, so a player already there goes a step.
  if (isMonster && Distance(at, to) < 0.7f) to = world.GroundOf(zone).Near(spot, 1.8f, world.chance);
  int goal = Player::APlace;
  for (const Unit* unit : world.In(zone))
    if (unit->kind == (isPerson ? Unit::NPC : Unit::GOODS) && !isMonster && Distance(unit->to, spot) < 0.1f)
      goal = unit->id;
  LeadOff(me, to, goal);
}

void Meet(World& world) {
  for (Player* player : world.Guests()) {
    if (!player->ledTo || player->Walks(world.now)) continue;
    const int goal = std::exchange(player->ledTo, 0);
    Collect(*player, {.TargetId = goal});           // a thing …
    TalkTo(*player, {.target_instance_id = goal});  // … or a person
  }
}

// Now and then one of them says something to nobody in particular: what it wants, until the listener has brought it.
void Chatter(World& world) {
  constexpr double Pause = 9;  // seconds
  if (!world.Every(Pause)) return;
  std::map<int, std::vector<const Unit*>> people;
  for (const Unit* unit : world.In(0))
    if (unit->kind == Unit::NPC && world.tables["NPC"][std::string_view(unit->name)].Text("scLeave").empty())
      people[unit->zone].push_back(unit);
  for (auto& [zone, all] : people) {
    const Unit* speaker = all[world.chance.Index(0, static_cast<int>(all.size()))];
    const Row& row = world.tables["NPC"][std::string_view(speaker->name)];
    for (Player* player : world.Guests(zone))
      if (player->guest && player->sees)
        player->guest->Send(PKS_ZC_INTERACTION_BROADCAST{
            .interaction =
                PKS_ZC_INTERACTION{.sender_instance_id = speaker->id,
                                   .message = WantsSomething(*player, row) ? "QuestCompleteComment" : "NpcComment",
                                   .argString = ""}});
  }
}

const Answers answers{TalkTo, Collect, Collected, Choose, LeadTo};
void Step(World& world) {
  Meet(world);
  Chatter(world);
}

const Feature feature{{.started = PutInPlace, .step = Step, .looks = Show}};

}  // namespace
}  // namespace practice
