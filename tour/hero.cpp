#include "tour/hero.h"

#include "actors/actor.h"
#include "base/format.h"
#include "battle/local_server/client.h"
#include "battle/local_server/player_char.h"
#include "battle/local_server/server_entry.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "features/arena/jjc_manager.h"
#include "features/pets/pet_help.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_hud_player.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "player/power.h"
#include "tour/outages.h"
#include "tour/servers.h"
#include "tour/stage.h"
#include "ui/ui.h"

namespace tour {
namespace {

// Ordinary dungeons are fought inside the game.
int LifeOnServer() {
  const auto& battle = ServerEntry::inst();
  return battle.IsStart && battle.Client ? battle.Client->Pc->Nature[NatureType::CAL_HP] : OnServer().hp;
}

// What the first assisting pets add is only shown once the player has seen them.
int ShownPower() { return PLAYER::isFirstInitPetHelp ? OnServer().power : PLAYER::Power; }

// What the player reads, not the record behind it.
int ShownLife() {
  if (PLAYER::isFirstInitPetHelp) return LifeOnServer();
  const auto hud = UI::Hud();
  const auto card = hud && hud->IsVisible() ? hud->player_hud->object->FindDeep("Label_hp") : nullptr;
  return card && card->ActiveInScene() ? std::atoi(card->Get<Label>()->Text().c_str()) : PLAYER::CurrentActorInfo()->hp;
}

struct Vital {
  const char* name;
  int (*shown)();
  int (*real)();
  std::map<int, double> lately = {};  // its latest values on the server, and when each was last true
  double right = 0;                   // when the game last showed one of these
};
Vital vitals[] = {{"life", ShownLife, LifeOnServer},
                  {"level", [] { return PLAYER::CurrentActorInfo()->level; }, [] { return OnServer().level; }},
                  {"power", ShownPower, [] { return OnServer().power; }}};

bool CanCompare() {
  return !TheStage().frail && ServersRun() && IsInWorld() && IsOnline() && !IsLineInOutage() && !IsTapOnABadLine() &&
         OnServer().arrived && !PLAYER::MapTransforming && PLAYER::CurrentActor() && PLAYER::CurrentActorInfo() &&
         !JJCManager::IsReplay() && TheStage().clock.seconds > TheStage().slowUntil;
}

// The server is told each place where the hero comes to rest, whatever has brought it there. If it gathers something on
// a late line, just short of its way's end, it reports that afterwards. After a loss the server has a long way to go.
void WatchPlace(bool canCompare) {
  constexpr float SamePlace = 1;
  const double Moment = TheStage().options.mishap == Mishap::Losses ? 15 : 2;
  static double agreed = 0;
  const double now = TheStage().clock.seconds;
  const auto hero = PLAYER::CurrentActor();
  const bool isSlowMotion = Time::Scale() != 1;  // of a victory
  const bool rests = canCompare && !isSlowMotion && !ServerEntry::inst().IsStart && !PLAYER::isAutoPathfinding &&
                     hero->State() == CharacterState::IDLE && !hero->IsPlayingSkill();
  const practice::Point there = rests ? OnServer().At(ServerWorld().now) : practice::Point();
  const Vec2 here = rests ? hero->Pos() : Vec2();
  if (Vec2::GetRange(here, {there.x, there.y}) < SamePlace) agreed = now;
  if (now - agreed < Moment) return;
  Mistake(Format("the hero rests at {0}, and the server has it at {1}, {2}", here.ToString(), there.x, there.y));
  agreed = now;
}

}  // namespace

// The game may be a little behind: a blow is seen when it lands, and answers take their time.
void WatchHero() {
  const Options& options = TheStage().options;
  const double Behind = 2 + (options.mishap == Mishap::LateAnswers ? options.late : 0);
  const double now = TheStage().clock.seconds;
  const bool canCompare = CanCompare();
  WatchPlace(canCompare);
  for (Vital& vital : vitals) {
    if (!canCompare) {
      vital.lately.clear();
      vital.right = now + Behind;  // what comes in late lands later still
      continue;
    }
    const int real = vital.real(), shown = vital.shown();
    vital.lately[real] = now;
    if (const auto found = vital.lately.find(shown); found != vital.lately.end() && now - found->second < Behind)
      vital.right = now;
    if (now - vital.right < Behind) continue;
    Mistake(Format("the hero's {0} is {1} on the server, and the game shows {2}", vital.name, real, shown));
    vital.right = now;
  }
}

}  // namespace tour
