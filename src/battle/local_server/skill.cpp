/*
 * Turns a row of the skill table into a skill and answers what a cast needs to know: whether it is
 * ready, whom it may touch, which units it reaches and where a charge ends. The constructor reads
 * the columns once, and later calls work on those fields. GetTargetList picks an area search of
 * the caster's map by splash shape and side, while CanHit and CanHelp judge a pair of units by the
 * PVP type of the map. The cool-down has two separate starting points, m_lastCast and mLastCD,
 * each with its own check.
 */
#include "battle/local_server/skill.h"

#include "app/refresh_timer.h"
#include "base/clock.h"
#include "base/number.h"
#include "battle/local_server/player_char.h"
#include "battle/local_server/server_field_map.h"
#include "config/data_list_manager.h"
#include "config/world_types.h"

namespace local_server {

using Util::PVPType;
using Util::TYPE;

namespace {

// The names stand in the order of the enum, since the index is cast to it: "Cross" is at 4. Other
// text is read as a number, so "4" means Cross too.
Skill::SplashType ReadSplash(const std::string& text) {
  static const char* const names[] = {"None", "Circle", "Square", "Pan", "Cross", "Map"};
  for (int i = 0; i < 6; ++i)
    if (text == names[i]) return static_cast<Skill::SplashType>(i);
  return static_cast<Skill::SplashType>(StrictInt(text));
}

// Text other than the two names, an empty cell included, means Position.
Skill::StartType ReadStart(std::string_view text) {
  return text == "Target" ? Skill::StartType::Target
         : text == "This" ? Skill::StartType::This
                          : Skill::StartType::Position;
}

// The first two digits of a skill's id.
const char* JobOf(int id) {
  constexpr std::pair<int, const char*> Jobs[] = {{10, "JianShi"},      {11, "QiShi"},          {12, "ShiZiJ"},
                                                  {13, "QiShi_ShiZiJ"}, {20, "GongJianS"},      {21, "LieRen"},
                                                  {22, "ShaShou"},      {23, "LieRen_ShaShou"}, {30, "MoFaS"},
                                                  {31, "HuoFaS"},       {32, "BingFaS"},        {33, "HuoFaS_BingFaS"}};
  // Works for ids of different lengths: 2105 and 210512 both give 21 and "LieRen". An id whose
  // head is not listed belongs to "All".
  const int head = StrictInt(ToText(id).substr(0, 2));
  for (auto [digits, job] : Jobs)
    if (digits == head) return job;
  return "All";
}

}  // namespace

Skill::Skill(Row row) : SkillData(row) {
  // These columns read 0 where other missing cells read -7.
  const auto size = [&](const char* column) {
    const float value = row.GetFloat(column);
    return value == -7 ? 0 : value;
  };
  // Only 1 switches a flag on, so a missing cell that reads -7 counts as off.
  const auto isSet = [&](const char* column) { return row.GetInt(column) == 1; };
  Splash = ReadSplash(row.GetString("SplashType"));
  UseFsm = row.Get("AnimationName") != "None";
  // Whatever is not "Enemy" reaches allies.
  Reaches = row.Get("Target") == "Enemy" ? TargetType::Enemy : TargetType::Ally;
  Start = ReadStart(row.Get("Start"));
  // Needs Splash and Start from the lines above. It is false just for a circle or cross around the
  // caster, which can be cast without aiming at a unit.
  IsRequiredTarget = Start != StartType::This || (Splash != SplashType::Circle && Splash != SplashType::Cross);
  Id = row.ID();
  Name = row.Name();
  Job = JobOf(Id);
  CoolTime = row.GetFloat("CoolTime");
  CastingTime = row.GetFloat("CastingTime");
  HoldTime = row.GetFloat("HoldTime");
  // Here a missing cell counts as yes, because -7 is not 0.
  IsNeedTarget = row.GetInt("IsNeedTarget") != 0;
  // An empty cell means that the target is included; leaving it out takes a written 0.
  ContainTarget = row.Get("ContainTarget").empty() ? 1 : row.GetInt("ContainTarget");
  CastRange = size("CastRange");
  Range = size("SplashRange");
  Width = size("Width");
  Pan = row.GetInt("Pan") == -7 ? 0 : row.GetInt("Pan");
  MoveType = row.GetString("MoveType");
  IsWhim = isSet("IsWhim");
  IsPowerful = isSet("IsPowerful");
  IsSplit = isSet("IsSplit");
  IsLasting = isSet("IsLasting");
  IsCasting = isSet("IsCasting");
  LastingTime = row.GetFloat("LastingTime");
  PowerTime = row.GetFloat("PowerTime");
  Split_Count = row.GetInt("Split_Count");
  Split_Tick = row.GetFloat("Split_Tick");
  EnergyPoint = row.GetInt("EnergyPoint");
  NotSkillBreakType = row.GetInt("NotSkillBreakType");
  KnockFlyBreakType = row.GetInt("KnockFlyBreakType");
  AtkParam = row.GetFloat("AtkParam");
  PureAtkParam = row.GetFloat("PureAtkParam");
  DamageParam = row.GetFloat("DamageParam");
  SkillParam1 = row.GetFloat("SkillParam1");
  SkillParam2 = row.GetFloat("SkillParam2");
  DamageLimitCnt = row.GetInt("DamageLimitCnt");
  AnimBreakTime = row.GetFloat("BreakAnimTime");
}

// A charge first plays its run-up, so PreAnimTime is added: 200 held and 300 of run-up give 500.
float Skill::ImpactTime() const {
  return IsCharge() ? HoldTime + DataListManager::inst.GetData("SkillSpecial", Id).GetFloat("PreAnimTime") : HoldTime;
}

// Carries a moment of the synchronised time over to the local clock by its age. With the clock at
// 1000 and a cast 8 seconds ago, m_lastCast becomes 992. An empty time has the age 0.
void Skill::SetLastCastTime(DateTime time) {
  const double ago = time ? (RefreshTimer::GetSyncTime() - time).TotalSeconds() : 0;
  m_lastCast = Clock::Current().Seconds() - ago;
}

// Checks and starts in one call, so do not use it just to look. With CoolTime 5 and the last start
// at 100, a call at 104 is refused and changes nothing; one at 105 passes and moves the start to
// 105. The start value Never lets the first call through.
bool Skill::CheckCD() {
  if (CoolTime <= 0) return true;
  const double now = Clock::Current().Seconds();
  if (now - mLastCD - CoolTime < 0) return false;
  mLastCD = now;
  return true;
}

// Changes nothing, and measures from m_lastCast, which SetLastCastTime sets, not from the start
// that CheckCD keeps.
bool Skill::CheckCoolTime() const { return CoolTime <= 0 || Clock::Current().Seconds() - m_lastCast >= CoolTime; }

namespace {

// Whose side counts: the caster or its owner.
const IFieldObject* Acting(const IFieldObject& unit) {
  switch (unit.type) {
    case TYPE::PC:
    case TYPE::MONSTER:
    case TYPE::JPC: return &unit;
    case TYPE::DERIVE:
    case TYPE::PET:
    case TYPE::APC:
    // Pets, derived objects and the like count as their owner. Without an owner there is no side,
    // and both CanHit and CanHelp refuse.
    case TYPE::JPCDERIVE: return unit.Owner.Get();
    default: return nullptr;
  }
}

// Derived objects can act for their owner but cannot be hit or helped themselves.
const IFieldObject* ActedOn(const IFieldObject& unit) {
  return unit.type == TYPE::DERIVE || unit.type == TYPE::JPCDERIVE ? nullptr : Acting(unit);
}

// The casts hold for players only. Callers must have checked that both units are of type PC.
bool SameCamp(const IFieldObject& a, const IFieldObject& b) {
  return static_cast<const PlayerChar&>(a).Camp == static_cast<const PlayerChar&>(b).Camp;
}

}  // namespace

// Compares the acting sides, not the units: under Person, a player's own pet resolves to that
// player, so a equals b and the hit is refused. Under None, everything may be hit except a
// player's side by another player's or its own.
bool Skill::CanHit(const IFieldObject& caster, const IFieldObject& target, const ServerFieldMap& map) {
  const IFieldObject *a = Acting(caster), *b = ActedOn(target);
  if (!a || !b) return false;
  const bool players = a->type == TYPE::PC && b->type == TYPE::PC;
  switch (map.PVPType) {
    case PVPType::None: return !players;
    case PVPType::Camp:
    case PVPType::CampFamily: return !players || !SameCamp(*a, *b);
    case PVPType::Person: return a != b;
    default: return false;
  }
}

// Help passes between player sides only, so monsters neither give nor get it. Under None and
// Person it stays with the player and its own pets.
bool Skill::CanHelp(const IFieldObject& caster, const IFieldObject& target, const ServerFieldMap& map) {
  const IFieldObject *a = Acting(caster), *b = ActedOn(target);
  if (!a || !b || a->type != TYPE::PC || b->type != TYPE::PC) return false;
  switch (map.PVPType) {
    case PVPType::None:
    case PVPType::Person: return a == b;
    case PVPType::Camp: return SameCamp(*a, *b);
    case PVPType::Family: return false;
    default: return true;
  }
}

bool Skill::CanDeal(const IFieldObject& caster, const IFieldObject& target, const ServerFieldMap& map) const {
  return Reaches == TargetType::Ally ? CanHelp(caster, target, map) : CanHit(caster, target, map);
}

List<Ptr<IFieldObject>> Skill::GetTargetList(FieldObject& caster, Vec2 input, TYPE kind, int targetId,
                                             int limit) const {
  if (!caster.CurrentMap) return {};
  const ServerFieldMap& map = *caster.CurrentMap;
  // ContainTarget 0 leaves out the unit aimed at when Start is Target, and the caster otherwise.
  // Any other value passes -1, which excludes nobody.
  const int leftOut = ContainTarget != 0 ? -1 : Start == StartType::Target ? targetId : caster.Instance_id;
  const bool isEnemy = Reaches == TargetType::Enemy;
  const Vec2 look = caster.ObjectAngle;
  switch (Splash) {
    case SplashType::None: {
      // Without a splash there is one candidate at most, so leaving it out leaves nothing.
      if (ContainTarget == 0 || limit <= 0) return {};
      // A skill that does not start at a target falls on the caster, with no check of sides.
      if (Start != StartType::Target) return {&caster};
      auto target = caster.GetNearbyFieldObject(kind, targetId);
      return target && CanDeal(caster, *target, map) ? UnitList{target} : UnitList();
    }
    case SplashType::Circle:
      return isEnemy ? map.GetEnemyInRange(caster, input, Range, leftOut, limit, true)
                     : map.GetAllyInRange(caster, input, Range, leftOut, limit, true);
    case SplashType::Square:
      return isEnemy ? map.GetEnemyInSqure(caster, input, look, Range, Width, leftOut, limit)
                     : map.GetAllyInSqure(caster, input, look, Range, Width, leftOut, limit);
    case SplashType::Cross:
      return isEnemy ? map.GetEnemyInCross(caster, input, look, Range, Width, leftOut, limit)
                     : map.GetAllyInCross(caster, input, look, Range, Width, leftOut, limit);
    case SplashType::Pan: {
      const auto pan = static_cast<float>(Pan);
      return isEnemy ? map.GetEnemyInPan(caster, input, look, Range, pan, leftOut, limit)
                     : map.GetAllyInPan(caster, input, look, Range, pan, leftOut, limit);
    }
    default: return {};
  }
}

// Goes the full range towards the point, even past it: from (0,0) towards (3,4) with range 10, the
// distance is 5 and the end is (6,8). Only the end cell is tested, on the smaller grid; if it is
// not walkable, the caster stays where it is.
Vec2 Skill::GetSkillTargetDestination(const FieldObject& caster, Vec2 point, float range) const {
  const Vec2 from = caster.Position;
  const double distance = Vec2::GetRange(from, point);
  // Without a distance there is no direction, and the division below would fail.
  if (distance == 0 || !caster.CurrentMap) return from;
  const double x = from.x + (point.x - from.x) * range / distance, y = from.y + (point.y - from.y) * range / distance;
  const Vec2 end(static_cast<float>(x), static_cast<float>(y));
  const Cell cell = Cell::At(end);
  return caster.CurrentMap->IsWalkableAt(cell.x, cell.y, false) ? end : from;
}

// The input gives only the direction. It is first moved to exactly Range away, then the walkable
// check decides between that point and staying.
Vec2 Skill::GetSkillDestination(const FieldObject& caster, Vec2 input) const {
  return GetSkillTargetDestination(caster, GetSkillTargetDestination2(caster, input, Range), Range);
}

Vec2 Skill::GetSkillTargetDestination2(const FieldObject& caster, Vec2 input, double range) const {
  const Vec2 from = caster.Position;
  // An input on the caster itself gives the angle 0, so the point lies along the positive x axis.
  // From (1,1) towards (1,5) with range 2 the result is (1,3).
  const double angle = std::atan2(double{input.y} - from.y, double{input.x} - from.x);
  return {from.x + static_cast<float>(std::cos(angle) * range), from.y + static_cast<float>(std::sin(angle) * range)};
}

}  // namespace local_server
