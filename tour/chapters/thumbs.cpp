// Who only steers and strikes gets everywhere: over every map, through every door and past every barrier, open or shut,
// and to the end of the story's dungeons.
#include "actors/actor.h"
#include "actors/character_manager.h"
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

Vec2 PlaceOf(const char* door) {
  for (auto& [id, actor] : CharacterManager::m_actor_list)
    if (actor && actor->Info->name == door) return actor->Pos();
  throw Lost(Format("there is no door {0}", door));
}
void GoThrough(const char* door) {
  RunInto(PlaceOf(door), IsTravelling);  // with the thumb on the stick until it stands on the other side
  Arrive();
  LetGoOfStick();
}
// It pushes at it from all sides, and turns back.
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

// Each scene once. In an arena one runs only against somebody.
void RunAllOver() {
  constexpr int Places = 6, Arena = 4;
  std::set<std::string> seen;
  for (Row zone : *DataListManager::inst.GetDataList("Zone")) {
    const bool isBarred = bool(DataListManager::inst.GetData("ZoneLimitArea", zone.ID()));
    if (isBarred || zone.GetInt("PVPType") == Arena || zone.GetInt("mapLv") > Level() ||
        !seen.insert(zone.GetString("fileName")).second)
      continue;
    practice::EnterZone(OnServer(), practice::Open<Empty>(ServerWorld(), zone.ID()).zone);
    Arrive();
    for (const Vec2 place : FarPlaces(Places)) RunTo(place);
    LetGoOfStick();
  }
}

// --- the story's dungeons

// What is between it and the next room, until the monsters of this one are dead.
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

const Chapter beginner("thumbs", {.player = Newcomer, .tours = OrdinaryTour},
                       {{"doors for a beginner", GoAsABeginner}, {"the mine", WinTheMine}, {"the wood", WinTheWood}});
const Chapter veteran(
    "thumbs-veteran", {.tours = OrdinaryTour},
    {{"all doors", GoAsTheVeteran}, {"the mine", WinTheMine}, {"the wood", WinTheWood}, {"all maps", RunAllOver}});

}  // namespace
}  // namespace tour
