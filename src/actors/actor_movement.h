#pragma once
#include <deque>
#include <string>

#include "actors/actor_part.h"
#include "base/ref.h"
#include "config/vec2.h"
#include "engine/core/math.h"

class Actor;

// Where the actor stands, the way it walks and where it looks. Points are x and z of the world.
class ActorMovement : public ActorPart<ActorMovement> {
 public:
  Vec2 Pos() const { return m_position; }
  Vec2 Heading() const;  // the next corner of its way, or its own place if it stands
  engine::Vector3 View_Pos() const { return view_position; }  // as shown: on the ground
  void BindPosition(bool isUpdateInfo);  // moves the model there; true: first to where the server says it is

  // --- the way
  void InitPath(Vec2 from, Vec2 to);
  void InitMoveValue();
  void Move(float deltaTime);
  void OnMove(float deltaTime) { Move(deltaTime); }
  bool CheckMoveEnd();  // true at the end of the way; else it goes on to the next corner when one is reached
  bool CheckArriveRange() const;
  void OnMoveStart();
  void PlayRunAnim();
  void OnMoveEnd();
  void StopAutoPath();  // when it stands where the server led it, the fight for its quest begins
  void OnChaseStart();
  void CheckChase();
  bool OnChase(float deltaTime);                               // true when the chase is over
  void SetDuration(float duration) { m_duration = duration; }  // of the whole way; the player's own has its speed
  void SetSpeedScale(float speed_scale) { m_speed_scale = speed_scale; }

  // --- looking
  void SetForward(const Actor& target);
  void SetForward(Vec2 start, Vec2 end);
  void SetLookAngle();  // at once, as its record says
  void TurnToLookAngle(float seconds);
  static float BearingOf(Vec2 direction);  // degrees clockwise from +y, above 0 up to 360

  bool IsInRange(Ptr<Actor> target, float range) const;  // edge to edge

  Vec2 m_position;
  engine::Vector3 view_position;
  Vec2 m_last_position{-1, -1};  // where the ground was looked for
  std::string movetype;          // "common", "knockfly" or "charge"
  float lookAngle = 0;
  engine::Vector3 forward;                         // how the model is turned; lookAngle is where it is turning to
  std::deque<Vec2> StorePath;                      // all points of the player's own way since it began
  bool Mount_isMove = false, Mount_isStd = false;  // what the mount plays while its rider uses a skill

  // --- nothing in the game calls this
  void OnSkillMoveStart();

 private:
  void BeginWay(Vec2 from, Vec2 to);  // and times its first leg
  void GreetNearestNPC();
  void DigTreasure();

  std::deque<Vec2> m_path;  // corners after the next one
  Vec2 m_move_from, m_move_corner;
  float m_move_factor = 0, m_move_factorSpeed = 0;
  float m_speed_scale = 1, m_duration = 1, m_secondsPerUnit = 0;
};

// Ways of actors that the server leads: straight on, unless a house stands between, since on a slow line they aren't
// quite where the server has them.
namespace NAVMESHUTIL {
inline Vec2 Vector3ToVec2(const engine::Vector3& vec3) { return {vec3.x, vec3.z}; }
inline engine::Vector3 Vec2ToVector3(Vec2 vec2) { return {vec2.x, 0, vec2.y}; }
std::deque<Vec2> GetPath(Vec2 from, Vec2 to);  // the corners, without `from`
float LengthOf(Vec2 from, const std::deque<Vec2>& path);

// --- nothing in the game calls these
engine::Vector3 GetNavMeshPosition(const engine::Vector3& vec3);
engine::Vector3 GetNavMeshPosition(Vec2 vec2);

}  // namespace NAVMESHUTIL
