#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "config/vec2.h"
#include "features/skills/skill_info.h"

class Actor;

// The player that only steers and strikes: one thumb on the stick, the other on the buttons.
namespace tour {

inline constexpr const char* Attack = "Panel_Attack/Sprite_Atk";
inline constexpr float Closer = 0.6f;  // the game looks for enemies that are nearer by half a unit
std::string ButtonOf(int slot);
void WearTheBest();   // the best gear for its level and job
SkillInfo Opening();  // the charge; for a job without one, the first blow

Util::Vec2 Place();
Ref<Actor> NearestFoe();  // however far
bool Runs();              // as the stick is held
bool CanRun();            // one way or the other

void RunTowards(Util::Vec2 there);  // turns the stick, around what stands between
void RunTo(Util::Vec2 there);
void RunInto(Util::Vec2 door, const std::function<bool()>& isThrough);
void RunAgainst(Util::Vec2 there);  // something keeps it out; wherever it pushes, it can turn back
void FightUntil(const std::function<bool()>& isOver);
void FallInBattle(std::string_view screen);  // the screen that reports it

}  // namespace tour
