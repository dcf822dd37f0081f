/*
 * Plays parts of the game through the stage's taps, waits and expectations: the guide, a dungeon,
 * a talk, the cards for new items. WinDungeon is the longest path: it arrives, has FollowTheGuide
 * clear the way, fights until IsDungeonOver, then goes past prizes and buttons to the exit.
 * Failure travels as Lost, which WinDungeon and BeSpokenTo throw, and DoOnTheWay catches to give
 * its work a second try.
 */
#include "tour/playing.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "base/format.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/quests/guide_manager.h"
#include "hud/auto_hunt.h"
#include "net/messages/actors.h"
#include "player/actor_info.h"
#include "player/own_job.h"
#include "tour/outages.h"
#include "tour/servers.h"
#include "tour/stage.h"
#include "ui/panel_stack.h"

namespace tour {

// The cell lists ids, and the first one counts: "12|13" gives the row of job 12.
Row NextJob() { return DataListManager::inst.GetData("Job", SplitInts(PLAYER::OwnJob().Get("NextJob"), "|").at(0)); }

bool FollowTheGuide(int until) {
  if (!GuideManager::HoldsScreens()) return false;
  while (GuideManager::HoldsScreens()) {
    const int id = GuideManager::CurGuideID;
    // Asked anew each time instead of being kept, as the current step may change or begin again
    // between two waits.
    const auto step = [] { return GuideManager::CurGuideInfo->CurStep; };
    const auto isOver = [&] { return !GuideManager::HoldsScreens() || GuideManager::CurGuideID != id; };
    WaitUntil(
        Format("step {0} of the guide finds its target", id), [&] { return isOver() || step().OpItemSet; }, 10);
    // The guide moved on or let go during the wait, so the loop looks at it afresh.
    if (isOver()) continue;
    // That step is left untapped, with its target set, for the caller to go on from.
    if (id == until) break;
    Picture(Format("guide {0}", id));  // this may reshape the window, so that the step begins again
    WaitUntil(
        Format("step {0} of the guide has its target, pointer and tip", id),
        [&] { return step().OpItemSet && step().OperationItem[0] && step().Eff1 && step().Tip; }, 10);
    if (Sees("Panel_Battle")) {  // the back key leaves the screen that the guide points into
      PressBack();
      Wait(0.5f);
      Expect("the guide's screen is still open", [] { return Sees("Panel_Battle") && !Sees("Panel_Quit"); });
    }
    Tap(step().OperationItem[0]);
    WaitUntil(Format("step {0} of the guide ends", id), isOver, 10);
    Wait(0.2f);
  }
  return true;
}

bool IsDungeonOver() {
  return Sees("Panel_DungeonRes") || Sees("Panel_WonderLandRes") || Sees("Panel_DungeonFail") || Sees("Panel_Dead");
}

// Entries without an actor are passed over, and a boss with AlreadyOnDead set no longer counts.
bool StandsABoss() {
  for (auto& [id, actor] : CharacterManager::m_actor_list)
    if (actor && actor->Info->isBoss && !actor->AlreadyOnDead) return true;
  return false;
}

void WinDungeon(const std::string& name, const std::function<void()>& fight) {
  // Without a name there is no picture, but the time still passes.
  const auto look = [&](const char* what, float after) {
    if (name.empty()) Wait(after);
    else Picture(name + ", " + what, after);
  };
  Arrive();
  // This comes before the fight, as the guide lets no touch through except to its own target.
  FollowTheGuide();
  if (fight) {
    fight();
  } else {
    // It is a toggle: a tap while it is on would switch it off.
    if (!PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
    look("the fight", 6);
  }
  WaitUntil("the end of the dungeon", IsDungeonOver, 400);
  // IsDungeonOver is also true for a defeat, which has no prizes to wait for.
  if (Sees("Panel_DungeonFail") || Sees("Panel_Dead")) throw Lost("the dungeon is lost");
  look("the victory", 4);

  const auto leaves = [] { return IsTravelling(); };
  WaitUntil("a way out", [&] { return leaves() || Sees("Panel_DungeonResCard") || CanTap("Sprite_Confirm"); });
  if (Sees("Panel_DungeonResCard")) {
    look("four prizes", 1.3f);
    Wait(4);
    Tap("Panel_DungeonResCard/Card2");
    WaitUntil("the prize", [&] { return CanTap("Sprite_Confirm") || !Sees("Panel_DungeonResCard"); });
    look("the prize", 0.6f);
  }
  // The game may begin to leave during this wait, so leaves() is asked again below.
  AwaitTheLine();
  if (!leaves() && CanTap("Sprite_Confirm")) Tap("Sprite_Confirm");  // it doesn't wait for a bad line
  Arrive();
}

void ExpectTheWorld(const std::string& when) {
  Wait(0.5f);
  DeclineACall();
  Expect(when + ", the player stands in the world", UI::IsWorldUncovered);
  Expect(when + ", no money lies over it", [] { return !Sees("Panel_Resources"); });
}

// The server sends the talk itself, so nobody has to walk there. Without that NPC in the player's
// zone it throws Lost.
void BeSpokenTo() {
  for (const practice::Unit* unit : ServerWorld().In(OnServer().zone)) {
    if (unit->kind != practice::Unit::NPC || unit->name != "ZhenZhang") continue;
    const int line = ServerWorld().tables["NPC"][std::string_view(unit->name)].Int("CommentID");
    OnServer().Send(PKS_ZC_INTERACTION{
        .sender_instance_id = unit->id, .message = "NPC_QuestInfo", .argString = "", .argInt = line});
    return WaitFor("Panel_Interaction_Info");
  }
  throw Lost("nobody is there to talk to");
}

void DoOnTheWay(const std::function<void()>& something) {
  try {
    something();
  } catch (const Lost&) {
    // Without a talk on the screen the failure has another cause and goes on to the caller, as
    // does a second failure.
    if (!Sees("Panel_Interaction_Info")) throw;
    PressBack();
    something();
  }
}

void WaveOffNewItems() {
  Wait(1);
  // The first card is looked for again at the end, as another may have come up while the others
  // were closed.
  for (const char* close :
       {"Panel_EquipFast/Sprite_Close", "Panel_ForgeFast/Sprite_Close", "Panel_EquipFast/Sprite_Close"})
    while (CanTap(close)) Tap(close);
}

}  // namespace tour
