#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "base/list.h"
#include "battle/rules/battle_types.h"

// What a buff keeps for the skill that it makes a unit cast.
struct IBuffMemory {
  int SkillId = 0;
  float InputX = 0, InputY = 0;
  int CasterId = 0;
  int TargetId = 0;
  Util::TYPE TargetType = Util::TYPE::NONE;
};

// A live buff. The host makes it from a row of the table "Buff"; the skill that adds it may change the figures.
struct IBuff {
  int Id = 0;        // of the row
  unsigned uid = 0;  // of this buff
  std::string Key;   // the name of the row
  float DurationTime = 0;
  int Split_Count = 0;    // ticks or casts
  double Split_Tick = 0;  // seconds between them; the radius of a taunt
  float Damage = 0;       // the main figure: damage of a tick, amount of a stat
  int Parameter = 0, ATK = 0, DEF = 0;
  int Param1 = 0, Param2 = 0;  // a base and a step for each level
  bool Switches1 = false;
  int BuffCastSkillNum = 0, BuffCastSkillNum2 = 0;  // skills that the buff casts
  std::optional<Vec2> BuffCastSkillInput;
  int BuffCastSkillTargetID = 0;
  IBuffMemory Memory;
  int StackCount = 1;
  base::List<float> ParamList;

  base::Ptr<IFieldObject> Caster, Target, Owner;  // Owner carries it
  base::Ptr<ISkill> Skill;                        // null for card buffs
  int LevelFirst = 1, LevelLast = 1;              // behaviours scale with the last
};

// What a buff does, made for one buff and dropped with it.
class IBuffWrapper {
 public:
  std::string_view Name;  // of the kind of buff, as in "XuanYun"; empty for one that does nothing
  virtual ~IBuffWrapper() = default;
  virtual void onFirst() = 0;
  virtual void onUpdate(float deltaTime) = 0;
  virtual void onApply(BattleEvent event) = 0;
  virtual void onRemove() = 0;
  virtual void ResetKeepTime() = 0;  // the buff was added again and starts anew
};

namespace BuffControl {

// The behaviour of a buff id for this buff, whose figures must be final. Ids without one get a behaviour that does
// nothing and never ends.
std::unique_ptr<IBuffWrapper> Init(int buffId, IBuff& buff, base::Ptr<IFieldObject> owner);

}  // namespace BuffControl
