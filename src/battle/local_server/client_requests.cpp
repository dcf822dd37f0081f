/*
 * Holds the handlers for the requests that the local battle answers itself, and the table that
 * finds them by message id. A handler gets the player and the decoded request, checks whether the
 * player may do this now, and then changes the player or the map. A check that fails ends the
 * handler early. Client uses the same table to decide where a request goes and to run it.
 */
#include "battle/local_server/client_requests.h"

#include "battle/local_server/client.h"
#include "battle/local_server/monster.h"
#include "battle/local_server/player_char.h"
#include "battle/local_server/server_field_map.h"
#include "battle/local_server/skill_library.h"
#include "net/messages/actors.h"
#include "net/messages/world.h"

namespace local_server {

using Util::CharacterState;
using Util::TYPE;

namespace {

void OnResponse_Maploading(PlayerChar& pc, const PKS_CZ_MAP_LOADING_DONE&) { pc.CurrentMap->MapLoadingDone = true; }

void OnResponse_CharacterMove(PlayerChar& pc, const PKS_CZ_CHARACTER_MOVE& request) {
  const Vec2 point(request.x, request.y);
  const Cell cell = Cell::At(point);
  if (!pc.CurrentMap || !pc.CurrentMap->IsWalkableAt(cell.x, cell.y, true)) return;
  // InitPath reads this flag once: the next path is then a single straight segment to the point,
  // without a search on the map.
  pc.FindPathInClient = true;
  if (pc.IsState_Dead()) return;
  pc.SetDestination(point);
  pc.ChangeState(CharacterState::RUN, true);  // begins again if it runs already
}

void OnResponse_CharacterPowerfulProcess(PlayerChar& pc, const PKS_CZ_SKILL_SKILLPROCESS& request) {
  if (pc.IsState_Dead()) return;
  pc.ObjectAngle = pc.Position.GetAngle(request.input_posX, request.input_posZ);
  pc.BroadCastNearby(PKS_ZC_SKILL_SKILLPROCESS{
      .instance_id = request.instance_id,
      .posX = request.posX,
      .posZ = request.posZ,
      .input_posX = request.input_posX,
      .input_posZ = request.input_posZ,
  });
}

// The game stops the player before a blow, but reports that only now.
void EndWalk(PlayerChar& pc) {
  constexpr double Behind = 2;
  // A runner less than 2 units from its goal is put on it: at 1.5 units it jumps there, at 3 it
  // stays where it is.
  if (pc.CurrentState() == CharacterState::RUN && Vec2::GetRange(pc.Position, pc.Destination) < Behind)
    pc.Position = pc.Destination;
}

void OnResponse_CharacterSkill(PlayerChar& pc, const PKS_CZ_CHARACTER_SKILL& request) {
  if (!pc.CurrentMap) return;
  auto skill = pc.GetPcSkill(request.skill_id);
  if (!skill) return;
  // A skill without an expand entry has no level limit.
  if (auto expand = SkillLibrary::GetExpand(skill->Id); expand && pc.GetLevel() < expand->OpenLevel) return;
  const bool isAnimated = skill->AnimBreakTime > 0;  // the medicine is drunk in the middle of a blow
  // With an AnimBreakTime of 0 this check is skipped, so such a skill can be used during another
  // one's animation.
  if (isAnimated && !pc.SkillsManager.CheckPlayAnimTime()) return;
  // Even a skill that is still cooling down locks the others.
  pc.SkillsManager.SetLastAnimTime(skill->AnimBreakTime);
  if (!pc.SkillsManager.CheckCoolTime(skill->Id)) return;
  // The cooldown starts after the last refusal, so asking too early doesn't make the wait longer.
  pc.SkillsManager.SetLastCastTime(skill->Id);
  // This comes before the cast, so that the skill starts from the corrected position.
  EndWalk(pc);
  pc.CastSkill(skill, static_cast<TYPE>(request.target_type), Vec2(request.angleX, request.angleY),
               Vec2(request.posX, request.posY), pc.Instance_id, request.target_instance_id, FieldObject::CastBy::Unit);
}

// The battle freezes. All living monsters pay their rewards and go.
void OnResponse_DungeonEnd(PlayerChar& pc, std::string_view) {
  ServerFieldMap& map = *pc.CurrentMap;
  map.IsEnd = true;
  for (auto& [id, monster] : map.MonsterList) {
    if (monster->CurrentState() == CharacterState::DEAD) continue;  // it has paid
    monster->DropRewards(pc);
    map.RemoveGameObject(TYPE::NONE, id);
    monster->OnDead();
  }
}

struct Entry {
  std::uint32_t id;
  Responser responser;
};
// Wraps a typed handler into the common Responser form. The handler is a template argument, so the
// lambda captures nothing and converts to a plain function pointer.
template <class Request, void (*handle)(PlayerChar&, const Request&)>
constexpr Entry For() {
  return {Request::messageId, [](PlayerChar& pc, std::string_view body) { handle(pc, wire::Decode<Request>(body)); }};
}

// An entry here does two things: NeedSendServer stops sending that id to the zone server, and
// OnServerResponse runs the handler. DUNGEON_END has no message type to decode, so its entry is
// written out by hand.
constexpr Entry serverResponsers[] = {
    For<PKS_CZ_CHARACTER_SKILL, OnResponse_CharacterSkill>(),
    For<PKS_CZ_SKILL_SKILLPROCESS, OnResponse_CharacterPowerfulProcess>(),
    For<PKS_CZ_CHARACTER_MOVE, OnResponse_CharacterMove>(),
    For<PKS_CZ_MAP_LOADING_DONE, OnResponse_Maploading>(),
    {Client::DUNGEON_END, OnResponse_DungeonEnd},
};

}  // namespace

Responser FindResponser(std::uint32_t messageId) {
  for (const Entry& entry : serverResponsers)
    if (entry.id == messageId) return entry.responser;
  return nullptr;
}

}  // namespace local_server
