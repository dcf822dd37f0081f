// What the whole game costs while the veteran plays: time in a crowd, allocations at rest, memory over a long visit.
#include "actors/character_manager.h"
#include "base/format.h"
#include "base/log.h"
#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/draw/atlas.h"
#include "engine/draw/texture.h"
#include "engine/widgets/sprite.h"
#include "practice/company.h"
#include "practice/looks.h"
#include "practice/monster.h"
#include "practice/zones.h"
#include "tour/chapter.h"
#include "tour/measuring.h"
#include "tour/servers.h"
#include "ui/ui.h"

namespace tour {
namespace {

constexpr const char* Measures = "it measures a game that nothing disturbs";

enum Zone { Town = 1, Meadow = 2 };
void BeTakenTo(Zone zone) {
  practice::EnterZone(OnServer(), zone);
  Arrive();
}

// Sixty players, every third on a mount and every second with a pet, fight as many monsters as make 200 in all.
void GatherACrowd() {
  constexpr int Crowd = 200, Slime = 5001, Stag = 50001001, Dragon = 40002005, FirstPet = 800'000;
  constexpr float Tough = 1000;
  practice::World& world = ServerWorld();
  practice::Player& me = OnServer();
  int count = 0;
  const auto place = [&] {
    const practice::Point ahead{me.to.x + static_cast<float>(count % 9 - 4), me.to.y - static_cast<float>(count % 7)};
    return world.GroundOf(me.zone).Near(ahead, 3, world.chance);
  };
  for (practice::Player* one : practice::Company(world)) {
    practice::Companion& companion = practice::Summon(world, one->Uid(), me.zone, place());
    companion.hp = companion.maxHp = 100'000'000;
    if (++count % 3 == 0) {
      auto looks = practice::Describe(companion);
      looks.dummyMount = looks.lastMount = Stag;
      me.Send(looks);
    }
    if (count % 2 == 0)
      me.Send(PKS_ZC_PET_SIMPLE_INFO{{{.instance_id = FirstPet + count,
                                       .type_id = Dragon,
                                       .hp = 100,
                                       .hp_max = 100,
                                       .level = 1,
                                       .pos = {{.x = companion.to.x + 1, .y = companion.to.y}},
                                       .owner_instance_id = companion.id,
                                       .isExist = 1}}});
  }
  Wait(1);
  for (int missing = Crowd - CharacterManager::m_actor_list.Count(); missing > 0; --missing, ++count)
    practice::Spawn(world, Slime, me.zone, place(), Tough).attack = 1;
  Wait(5);
}

void FightInACrowd() {
  BeTakenTo(Meadow);
  GatherACrowd();
  Tap("Toggle_AutoHunt");
  for (int i = 0; i < 150; ++i) MeasureFrame();  // letters and effects are made once
  constexpr int Frames = 300;
  double seconds = 0;
  for (int i = 0; i < Frames; ++i) seconds += MeasureFrame().seconds;
  TellFigure(Format("A frame among {0} actors, with the veteran's HUD: {1:F2} ms",
                    CharacterManager::m_actor_list.Count(), seconds / Frames * 1000));
  Picture("two hundred", 0);
}
const Chapter crowd("crowd", {.tours = OrdinaryTour, .spared = Measures}, {{"a fight of two hundred", FightInACrowd}});

// Clocks tick and people say something once in a while; in the frames between, nothing may be allocated.
void StandInTown() {
  ServerWorld().wanderers = 0;
  for (practice::Companion* other : ServerWorld().In<practice::Companion>(0)) practice::Dismiss(*other);
  Wait(30);
  constexpr int Frames = 300, MostBusy = Frames / 10;
  for (int i = 0; i < Frames; ++i) MeasureFrame();  // the digits of the clocks are drawn once
  int busy = 0;
  for (int i = 0; i < Frames; ++i) busy += MeasureFrame().allocations > 0;
  TellFigure(Format("Standing in town: {0} of {1} frames allocate", busy, Frames));
  if (busy > MostBusy) Mistake("frames in which nothing changes allocate");
}
const Chapter rest("rest", {.tours = OrdinaryTour, .spared = Measures}, {{"standing in town", StandInTown}});

std::size_t BytesAtRest(const char* picture) {
  CloseScreens();
  Picture(picture, 5);
  return BytesInUse();
}

// Makes and destroys all screens, as no player would. What they have loaded stays, as after playing.
void MakeEveryScreen() {
  for (const std::string& name : ComponentType::Names()) {
    if (!name.starts_with("Panel_") || !UI::HasPanel(name) || UI::FindPanel(name)) continue;
    const auto screen = UI::MadePanel(name);
    for (auto& sprite : screen->object->AllBelow<Sprite>(true))
      if (const AtlasSprite* picture = sprite->Picture()) sprite->Atlas()->Page(picture->page);
    screen->Destroy();
  }
}

void WanderLong() {
  constexpr double Megabyte = 1 << 20, MostGrowth = 1.1;
  const auto first = static_cast<double>(BytesAtRest("the first zone"));
  MakeEveryScreen();
  const auto most = static_cast<double>(BytesInUse());
  for (int round = 0; round < 3; ++round) {
    BeTakenTo(Meadow);
    BeTakenTo(Town);
  }
  const auto last = static_cast<double>(BytesAtRest("back again"));
  TellFigure(Format("Memory: {0:F0} MB in the first zone, {1:F0} MB with every screen, {2:F0} MB six zones later",
                    first / Megabyte, most / Megabyte, last / Megabyte));
  if (last > first * MostGrowth) Mistake("memory is not given back");
}
const Chapter memory("memory", {.tours = OrdinaryTour, .spared = Measures},
                     {{"every screen and six zones", WanderLong}});

}  // namespace
}  // namespace tour
