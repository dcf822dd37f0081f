#pragma once
#include <string>

#include "base/date_time.h"
#include "base/list.h"
#include "battle/rules/field_object.h"
#include "battle/rules/skill.h"
#include "config/data_list.h"

namespace local_server {

class FieldObject;
class ServerFieldMap;

// A skill as the local battle knows it: the figures of its row in the table "Skill", its level and its cool-down.
// The library holds one of each for everybody; a unit's own skills are further ones with their own level.
class Skill : public ISkill {
 public:
  enum class SplashType : int { None, Circle, Square, Pan, Cross, Map };
  enum class TargetType : int { Enemy, Ally };
  enum class StartType : int { Target, This, Position };  // where the splash lies: on the target, the caster, the aim

  explicit Skill(Row row);  // throws for a row that cannot be a skill
  int GetInt(std::string_view column) const override { return SkillData.GetInt(column); }

  Row SkillData;
  std::string Name;
  std::string Job = "All";
  int Level = 1;
  SplashType Splash = SplashType::None;  // its size is Range, the length or radius
  TargetType Reaches = TargetType::Enemy;
  StartType Start = StartType::Position;
  float Width = 0;
  int Pan = 0;          // degrees
  float CastRange = 0;  // how far away it may be aimed
  float CoolTime = 0, HoldTime = 0, CastingTime = 0, LastingTime = 0, PowerTime = 0;
  float AnimBreakTime = 0;  // for so long the caster starts no other skill
  float PureAtkParam = 0;
  int DamageLimitCnt = 0;  // the most units that one cast reaches
  int ContainTarget = 1;   // 0: it leaves out the unit aimed at, or the caster
  bool IsNeedTarget = true;
  bool IsRequiredTarget = true;
  bool UseFsm = true;
  std::string MoveType;
  int Split_Count = 0;
  float Split_Tick = 0;
  int EnergyPoint = 0;
  bool IsWhim = false, IsCasting = false, IsLasting = false, IsPowerful = false, IsSplit = false;

  bool IsCharge() const { return MoveType == "charge"; }
  float ImpactTime() const;  // from the start of the cast until the blow is seen

  // Cool-down, by a clock that nobody can change.
  void SetLastCastTime(DateTime time = {});  // default: now
  bool CheckCD();                            // true when it is ready; then it starts anew

  // Whether one unit may hurt or help another on that map. Pets act and suffer for their owners.
  static bool CanHit(const IFieldObject& caster, const IFieldObject& target, const ServerFieldMap& map);
  static bool CanHelp(const IFieldObject& caster, const IFieldObject& target, const ServerFieldMap& map);
  bool CanDeal(const IFieldObject& caster, const IFieldObject& target, const ServerFieldMap& map) const;

  // The units that a cast reaches.
  List<Ptr<IFieldObject>> GetTargetList(FieldObject& caster, Vec2 input, Util::TYPE kind, int targetId,
                                        int limit) const;

  // Where a charge ends.
  Vec2 GetSkillDestination(const FieldObject& caster, Vec2 input) const;  // its full range, if one can stand there
  Vec2 GetSkillTargetDestination(const FieldObject& caster, Vec2 point, float range) const;
  Vec2 GetSkillTargetDestination2(const FieldObject& caster, Vec2 input, double range) const;  // walkable or not

  // --- nothing in the game calls these
  void TakeOver(const Skill& before) {
    Level = before.Level;
    m_lastCast = before.m_lastCast;
  }
  bool CheckCoolTime() const;

 private:
  static constexpr double Never = -1e9;
  double m_lastCast = Never, mLastCD = Never;
};

}  // namespace local_server
