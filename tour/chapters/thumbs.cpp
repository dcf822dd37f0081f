// Steering and striking alone lead everywhere: over every map, through every door and past every barrier, open or shut,
// and to the end of the story's dungeons.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/journeys.h"
#include "base/format.h"
#include "config/data_list_manager.h"
#include "hud/auto_hunt.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "practice/instance.h"
#include "practice/ledger.h"
#include "practice/zones.h"
#include "scene/map_manager.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/servers.h"
#include "tour/steering.h"

namespace tour {
namespace {

// --- doors

Ref<Actor> DoorCalled(const char* name) {
  for (auto& [id, actor] : CharacterManager::m_actor_list)
    if (actor && actor->Info->name == name) return actor;
  throw Lost(Format("there is no door {0} in {1}", name, MapManager::zoneName));
}
Vec2 PlaceOf(const char* door) { return DoorCalled(door)->Pos(); }
// The thumb stays on the stick until the player is on the other side, and no longer: the door that leads back is near.
void GoThrough(const char* name) {
  const Ref<Actor> door = DoorCalled(name);
  RunInto(door->Pos(), IsTravelling);
  WaitUntil("it stands on the other side", [door] { return !door && PLAYER::CurrentActor(); });
  LetGoOfStick();
  Arrive();
}
// Pushes at it from all sides, and turns back.
void FindItShut(const char* door) {
  const int zone = MapManager::zoneID;
  RunAgainst(PlaceOf(door));
  if (IsTravelling() || MapManager::zoneID != zone) Mistake(Format("{0} is open to a beginner", door));
}
void GoAsABeginner() {
  FindItShut("通往 雾松林");
  GoThrough("通往 青禾坡");
  FindItShut("通往 旧矿口");
  GoThrough("返回 橡木镇");
}
void GoAsTheVeteran() {
  for (const char* door : {"通往 雾松林", "返回 橡木镇", "通往 青禾坡", "通往 旧矿口"}) GoThrough(door);
  RunInto(PlaceOf("矿洞入口"), [] { return Sees("Panel_DungeonStage"); });
  LetGoOfStick();
  CloseScreens();
  Wait(3);
  for (const char* door : {"返回 青禾坡", "返回 橡木镇"}) GoThrough(door);
}

// Out of the camps' and the bosses' maps, which one comes to in other ways.
void GoOut() {
  constexpr const char* Exits[][2] = {{"PVP_01", "铁卫离场通道"},
                                      {"PVP_01", "教盟离场通道"},
                                      {"PVP_02", "铁卫离场通道"},
                                      {"PVP_02", "教盟离场通道"},
                                      {"WorldBoss", "返回 橡木镇"}};
  for (auto& [zone, exit] : Exits) {
    practice::EnterZone(OnServer(), practice::ZoneNamed(ServerWorld(), zone));
    Arrive();
    GoThrough(exit);
    if (!MapManager::IsTown()) Mistake(Format("{0} of {1} leads to {2}", exit, zone, MapManager::zoneName));
  }
}

// A new arrival who only touches the stick stays: no way back lies beneath it.
void TouchTheStick() {
  for (const char* zone : {"Town", "Field", "Forest", "MineGate", "WorldBoss"}) {
    practice::EnterZone(OnServer(), practice::ZoneNamed(ServerWorld(), zone));
    Arrive();
    Steer(0, 0, 0);
    Wait(4);
    if (IsTravelling()) Arrive();
    if (MapManager::zoneName != zone) Mistake(Format("a touch of the stick leads out of {0}", zone));
  }
}

// --- maps

struct Empty final : practice::Instance {};

// Each as far as can be from all before it.
std::vector<Vec2> FarPlaces(int count) {
  constexpr int Size = 80;
  std::vector<Vec2> places{Place()}, cells;
  for (int x = -Size; x <= Size; ++x)
    for (int y = -Size; y <= Size; ++y)
      if (const Vec2 cell(static_cast<float>(x), static_cast<float>(y)); MapManager::IsWalkable({cell.x, 0, cell.y}))
        cells.push_back(cell);
  const auto room = [&](Vec2 cell) {
    double least = Size * 4;
    for (const Vec2 place : places) least = std::min(least, Vec2::GetRange(cell, place));
    return least;
  };
  while (std::ssize(places) <= count && !cells.empty()) {
    const auto farthest = std::ranges::max_element(cells, {}, room);
    if (MapManager::GetPath(Place(), *farthest)->size() > 1) places.push_back(*farthest);
    cells.erase(farthest);
  }
  return {places.begin() + 1, places.end()};
}

void RunToFarPlaces(const std::function<bool()>& isOver = [] { return false; }) {
  constexpr int Places = 6;
  constexpr double Near = 1;
  for (const Vec2 place : FarPlaces(Places))
    RunInto(place, [&] { return isOver() || Vec2::GetRange(Place(), place) < Near; });
  LetGoOfStick();
}

// Each scene once. In an arena one runs only against somebody.
void RunAllOver() {
  constexpr int Arena = 4;
  std::set<std::string> seen;
  for (Row zone : *DataListManager::inst.GetDataList("Zone")) {
    const bool isBarred = bool(DataListManager::inst.GetData("ZoneLimitArea", zone.ID()));
    if (isBarred || zone.GetInt("PVPType") == Arena || zone.GetInt("mapLv") > Level() ||
        !seen.insert(zone.GetString("fileName")).second)
      continue;
    practice::EnterZone(OnServer(), practice::Open<Empty>(ServerWorld(), zone.ID()).zone);
    Arrive();
    RunToFarPlaces();
  }
}
void RunFromARival() {
  CloseScreens();
  Tap("Widget_Function/Sprite_Arena");
  Tap("Panel_Arena/bottom/5");
  Tap("Panel_ArenaRival/Sprite_Fight");
  Arrive();
  if (PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
  const auto isOver = [] { return Sees("Panel_ArenaResult"); };
  RunToFarPlaces(isOver);
  FightUntil(isOver);
  Tap("Panel_ArenaResult/Sprite_Mask");
  Arrive();
}

// --- the story's dungeons

// The barrier closes the way to the next room until the monsters of this one are dead.
void RunAgainstTheBarrier() {
  const auto& area = MapManager::LimitList[0];
  RunAgainst((area.LeftDown + area.RightUp) * 0.5f);
  if (MapManager::IsClosed({Place().x, 0, Place().y})) Mistake("the barrier has let it in");
}

void WinByHand(Row stage) {
  CloseScreens();
  Tap("Widget_Function/Sprite_Dun");
  Tap("Panel_Battle/Single");
  Tap(Format("Panel_DungeonStage/ListItem_DungeonStages#{0}", stage.GetInt("AreaID") - 1));
  Tap(Format("Panel_DungeonStage/ListItem_Dungeon#{0}", stage.GetInt("StageOrder") - 1));
  Tap("Panel_DungeonEntry/Sprite_Entry");
  WinDungeon("", [] {
    if (PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
    if (!MapManager::LimitList.empty()) RunAgainstTheBarrier();
    FightUntil(IsDungeonOver);
  });
}

void GrowTo(int level) {  // by what a beginner does between the dungeons
  if (Level() >= level) return;
  while (OnServer().level < level) practice::Give(OnServer(), practice::Experience, 100 * OnServer().level);
  WaitUntil("its new level", [=] { return Level() >= level; });
  WearTheBest();
}

void WinArea(int area) {
  constexpr int Ordinary = 1, Later = 3;  // the story comes there so many levels after it could
  for (Row stage : *DataListManager::inst.GetDataList("Stage")) {
    if (stage.GetInt("Type") != Ordinary || stage.GetInt("AreaID") != area) continue;
    GrowTo(stage.GetInt("RoleLv") + Later);
    WinByHand(stage);
  }
}
void WinTheMine() { WinArea(1); }
void WinTheWood() { WinArea(2); }

// --- the other thumb taps

void TapWhileSteering() {
  constexpr const char *Quest = "Widget_QuestItem[会发光的蘑菇]", *Smith = "铁匠 老锤";
  practice::EnterZone(OnServer(), practice::ZoneNamed(ServerWorld(), "Town"));
  Arrive();
  CloseScreens();
  WaveOffNewItems();
  RunTo({7, 2});
  RunTowards({12, 1});  // up to the wall
  Wait(1);
  TapPerson(Smith);
  WaitFor("Panel_Interaction_Info", 5);
  LetGoOfStick();
  HoldStick(0, 1);  // the talk still lies over the world
  HearOut();
  CloseScreens();
  if (!CanRun()) Mistake("the thumb on the stick is deaf after a talk");
  LetGoOfStick();
  HoldStick(0, 1);
  Tap(Quest);
  Arrive();
  if (MapManager::zoneName != "MineGate") Mistake("the quest was tapped, and has led to " + MapManager::zoneName);
  if (!CanRun()) Mistake("the thumb on the stick is deaf after a journey");
  LetGoOfStick();
  practice::EnterZone(OnServer(), practice::ZoneNamed(ServerWorld(), "Town"));
  Arrive();
  Tap(Quest);
  WaitUntil("the hero vanishes", [] {
    const auto hero = PLAYER::CurrentActor();
    return !hero || CharacterManager::IsLeaving(*hero);
  });
  HoldStick(0, 1);
  Arrive();
  if (!CanRun()) Mistake("a thumb that comes down on a journey is deaf at its end");
  LetGoOfStick();
}

void TapWhileAThumbLiesThere() {
  practice::EnterZone(OnServer(), practice::ZoneNamed(ServerWorld(), "Town"));
  Arrive();
  CloseScreens();
  const Vec2 place = Place();
  HoldStick(0, 0);
  Tap("Panel_MiniMap/Sprite_WorldMap");
  Tap("Panel_WorldMap/Map_2");
  WaitFor("Panel_WorldMap/SubMenu/[雾松林]", 3);
  LetGoOfStick();
  Wait(1);
  if (!(Place() == place)) Mistake("the thumb has tapped the ground behind the map");
  CloseScreens();
}

const Chapter beginner("thumbs", {.player = Newcomer, .tours = OrdinaryTour},
                       {{"doors for a beginner", GoAsABeginner},
                        {"the mine", WinTheMine},
                        {"the wood", WinTheWood},
                        {"all maps", RunAllOver}});
const Chapter veteran("thumbs-veteran", {.at = "thu 13:10", .tours = OrdinaryTour},  // between the camps' battles
                      {{"all doors", GoAsTheVeteran},
                       {"the ways out", GoOut},
                       {"a touch of the stick", TouchTheStick},
                       {"the arena", RunFromARival},
                       {"the mine", WinTheMine},
                       {"the wood", WinTheWood},
                       {"all maps", RunAllOver},
                       {"the other thumb", TapWhileSteering},
                       {"a thumb at rest", TapWhileAThumbLiesThere}});

}  // namespace
}  // namespace tour
