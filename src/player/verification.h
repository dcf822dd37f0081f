#pragma once
#include "base/ref.h"

// Features open step by step. A row of the table "Limit" lists what a feature requires of a character: its level, its
// rank in its line of jobs, its progress in the main quests, its VIP level.
namespace Util {

enum class PredicateType { Level, JobLevel, Task, VipLevel };

// A character that can be tested.
class Conditions {
 public:
  virtual int Level() const = 0;
  virtual int JobLevel() const = 0;
  virtual int Task() const = 0;  // the id of its main quest
  virtual int VipLevel() const = 0;

 protected:
  ~Conditions() = default;
};

// The first condition that isn't met.
struct IReason {
  PredicateType Type = PredicateType::Level;
  int LimitValue = 0;
};

namespace Verification {
bool Verify(int num, base::Ptr<const Conditions> character, base::Ptr<IReason> reason = nullptr);
bool Verify(int num);  // of the player's own actor
int GetLimitLevel(int id);
int GetLimitTask(int id);
}  // namespace Verification

}  // namespace Util

namespace Verification = Util::Verification;
