// 自动 finds somebody to fight wherever one arrives, and nobody attacks an idle player.
#include "base/format.h"
#include "practice/monster.h"
#include "practice/open_world.h"
#include "practice/zones.h"
#include "tour/chapter.h"
#include "tour/servers.h"

namespace tour {
namespace {

// Brings a player to one place after another, by coach, gate, map or the server's hand, and lets
// the automatic hunt run there until experience or level changes, for 20 seconds at most. The same
// toggle starts and stops the hunt, so Hunt must find it off and leaves it off. The newcomer's
// chapter also checks that standing idle costs no life.
void Hunt(const std::string& from) {
  constexpr int Longest = 20;  // seconds
  Wait(1);
  CloseScreens();  // a quest of the camp may have been done on the last hunt
  const int experience = Coins(CurrenciesType::Exp), level = Level();
  Tap("Toggle_AutoHunt");
  // A kill noticed after the third wait ends the loop at 3; 20 means that the time ran out.
  int second = 0;
  while (second < Longest && Coins(CurrenciesType::Exp) == experience && Level() == level) Wait(1), ++second;
  if (second == Longest) Mistake("自动 slays nobody " + from);
  Wait(1);  // sooner, the two taps would count as a double tap
  Tap("Toggle_AutoHunt");
}

void StandThere(const std::string& from) {
  const int life = OnServer().hp;
  Wait(15);
  if (OnServer().hp < life) Mistake("who only stands there is bitten " + from);
}
void TakeTheCoach() {
  TalkTo("车夫 老驴", "Panel_Interaction_WarpList");
  Tap("Panel_Interaction_WarpList/[青禾坡]");
  Tap("Panel_Interaction_WarpList/Sprite_Warp");
  Arrive();
  // Standing idle comes before the hunt, since a fight would cost life by itself.
  StandThere("at the coach's stop");
  Picture("the coach's stop");
  Hunt("at the coach's stop");
}
void GoThroughTheGate() {
  // Back to the town by the first gate and out again by the second. The player must start on the
  // coach's map, so this step follows TakeTheCoach.
  for (const char* gate : {"返回 橡木镇", "通往 青禾坡"}) {
    TapPerson(gate);
    Arrive();
  }
  StandThere("behind the gate");
  Hunt("behind the gate");
}

void ChooseOnTheMap() {
  constexpr std::pair<const char*, const char*> ways[] = {
      {"Map_2", "雾松林"}, {"Map_3", "旧矿口"}, {"Map_4", "青禾坡"}};
  for (const auto& [island, map] : ways) {
    Tap("Panel_MiniMap/Sprite_WorldMap");
    Tap(Format("Panel_WorldMap/{0}", island));
    Tap(Format("Panel_WorldMap/SubMenu/[{0}]", map));
    Arrive();
    Hunt(Format("where the map leads to in {0}", map));
  }
}
// Its doors, and where quests lead.
void ArriveEverywhereElse() {
  practice::World& world = ServerWorld();
  for (const practice::Row& zone : world.tables["Zone"].rows) {
    // Without monsters a hunt could only run out of time.
    if (!practice::IsOpenWorld(zone) || world.In<practice::Monster>(zone.Id()).empty()) continue;
    for (const practice::Point at : practice::ArrivalsIn(world, zone.Id())) {
      // The server moves the player, with no tap on the screen; Arrive then lets the game catch
      // up.
      practice::EnterZone(OnServer(), zone.Id(), at);
      Arrive();
      Hunt(Format("at {0:F0}, {1:F0} in {2}", at.x, at.y, zone.Name()));
    }
  }
}

const Chapter newcomer("hunting-newcomer", {.player = Newcomer, .mortal = true},
                       {{"the coach", TakeTheCoach}, {"a gate", GoThroughTheGate}});
const Chapter veteran("hunting", {}, {{"the map", ChooseOnTheMap}, {"everywhere else", ArriveEverywhereElse}});

}  // namespace
}  // namespace tour
