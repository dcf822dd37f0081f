// How the player is taken to somebody in this or another zone.
#include "actors/actor.h"
#include "actors/actor_queries.h"
#include "actors/own_way.h"
#include "app/singleton.h"
#include "app/steps.h"
#include "base/log.h"
#include "base/number.h"
#include "config/world_types.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "features/camps/camp_id.h"
#include "features/camps/camp_manager.h"
#include "features/quests/quest_manager.h"
#include "features/skills/skill_bar.h"
#include "hud/auto_hunt.h"
#include "net/requests/world.h"
#include "player/actor_info.h"
#include "player/joystick.h"
#include "player/player.h"
#include "scene/map_manager.h"

namespace MapManager {

// StartToPVPEnd is true while the character walks to BackPos in a PVP map in order to leave it
// from there; CheckNeedWrap() watches that walk and clears the flag. clearPackTip is true for the
// five seconds after StartTipTimer().
bool StartToPVPEnd = false, clearPackTip = false;
std::string TargetNPCName;
int TargetMapID = 0;
Vec2 BackPos;

// Outlives the scenes, like all that is known of the zone.
class Steps : public Singleton<Steps> {
 public:
  Routine TipTimer() {
    clearPackTip = true;
    co_await Seconds(5);
    clearPackTip = false;
  }

 protected:
  void InitAwake() override { Scene::Keep(object); }
  void Frame() override { CheckNeedWrap(); }
};

void StartTipTimer() {
  auto& steps = Steps::inst();
  steps.Start(steps.TipTimer());
}

// Common start of StartMoveToTarget() and Teleport(). Auto hunt and the other automatic movement
// end here, before the caller gives its own order, so that they don't compete with the new
// journey.
void BeginJourney() {
  if (Pointer::Clicked()) PLAYER::RestThumb();  // journeys that begin without a tap leave the stick alone
  PLAYER::DisableAutoHuntMode();
  PLAYER::ResetAuto(false);
  RunSteps(Moment::JourneyOff);
}

// PLAYER::WrapToWorldMapIndex must hold the destination before this is called, as in FlyToTarget()
// and Teleport(). WrapInfo goes back to Start before the state changes, so the WRAP state begins
// with its status already set.
void Vanish() {
  PLAYER::CurrentActorInfo()->WrapInfo = Actor_Info::QuestWrapStatus::Start;
  PLAYER::CurrentActor()->ChangeState(CharacterState::WRAP, true);
}

// The name is taken by value because the routine pauses: a reference could outlive the caller's
// string. The target is stored only after the pause, so a player who has left meanwhile leaves the
// old target untouched. An actor must exist when the routine begins.
Routine StartMoveToTarget(int mapID, std::string npcName) {
  PLAYER::CurrentActor()->ChangeToIdle();
  BeginJourney();
  co_await Seconds(0.2f);
  if (!PLAYER::CurrentActor()) co_return;  // the player has left the zone meanwhile
  TargetMapID = mapID;
  TargetNPCName = npcName;
  StartMoveToNpc();
}

// Chooses by zone. With target map 5 and the player in zone 5, the character walks to the NPC.
// From another zone it flies at once, unless it stands in a PVP map: then it first walks to
// BackPos, and CheckNeedWrap() starts the flight on arrival.
void StartMoveToNpc() {
  if (zoneID == TargetMapID) return MoveToNPC(TargetNPCName);
  if (!InPVPMap()) return FlyToTarget();
  // Called for its effect alone: the walk is watched from the Frame() of this object, so it has to
  // exist before the flag is set.
  Steps::inst();
  StartToPVPEnd = true;
  BackToPVPEnd();
}

void MoveToNPC(std::string_view npcName) {
  NET::GAME_REQ::Request_AutoPathFinding(std::string(npcName), PathTarget::Npc);
}

// Only the Freedom camp uses begin_pos; another camp, or none, gets RoyalBeginPos. The place stays
// in BackPos because CheckNeedWrap() compares the actor's position with it.
void BackToPVPEnd() {
  const auto camp = CampManager::CurCamp();
  const bool first = camp && camp->ID == CampId::Freedom;
  BackPos = {m_ZoneData.GetFloat(first ? "begin_pos_x" : "RoyalBeginPosX"),
             m_ZoneData.GetFloat(first ? "begin_pos_y" : "RoyalBeginPosY")};
  MoveToTarget(BackPos.x, BackPos.y);
}

// The map's y is the world's z; the height is passed as 0.
void MoveToTarget(float x, float y) {
  LogInfo("MoveToTarget x " + ToText(x) + " y " + ToText(y));
  NET::GAME_REQ::WalkTo({x, 0, y});
}

// Arrival is tested before standing still. In the other order a character that has just stopped at
// BackPos would count as having given up and would not fly.
void CheckNeedWrap() {
  if (!StartToPVPEnd) return;
  auto actor = PLAYER::CurrentActor();
  if (!actor) {
    StartToPVPEnd = false;
    return;
  }
  if (actor->Pos().IsInSquareRange(BackPos, 2, 2)) {
    FlyToTarget();
    StartToPVPEnd = false;
  }
  if (!actor->IsMove()) StartToPVPEnd = false;  // the player has given up the walk
}

// Also relies on TargetMapID and TargetNPCName, which StartMoveToTarget() fills in.
void FlyToTarget() {
  PLAYER::WrapToWorldMapIndex = TargetMapID;
  NET::GAME_REQ::HeadFor(TargetNPCName, PathTarget::Npc);
  Vanish();
}

// Goes to a zone without heading for anybody there, so the stored NPC target is neither read nor
// changed.
void Teleport(int mapID) {
  if (!PLAYER::CurrentActor()) return;  // the player has left the world meanwhile
  BeginJourney();
  PLAYER::WrapToWorldMapIndex = mapID;
  Vanish();
}

// Without a trigger for the camp nothing is requested.
void BackTown() {
  if (auto way = CharacterManager::GetTriggerByCamp()) NET::GAME_REQ::Request_Trigger(way->Info->id);
}

}  // namespace MapManager
