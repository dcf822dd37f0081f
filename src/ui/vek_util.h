#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "config/vec2.h"
#include "engine/core/object.h"

// Small services that screens, actors and battles share. The builders of preview models are in preview_model.h.
namespace VekUtil {

bool CheckWord(std::string_view word);  // holds a word that players may not use

float GetDistancePower(const Util::Vec2& pos1, const Util::Vec2& pos2);  // squared
float GetDistance(const Util::Vec2& pos1, const Util::Vec2& pos2);

void ChangeLayersRecursively(Ptr<Object> trans, std::string_view name);
void ChangeLayersRecursively(Ptr<Object> trans, int layer);
std::vector<Ref<Object>> GetChildrenWithTag(Ptr<Object> trans, std::string_view tag, bool includeInactive);

std::string GetCachePath();
int MoneyChangDiamond(int money);
int GetDeviceOrientation();
float GetBatteryLevel();

// --- nothing in the game calls these
bool IsInRange(const Vector3& myPos, const Vector3& targetPos, float range);  // the range counts tenths
bool IsInRange(const Util::Vec2& org, const Util::Vec2& target, float range);
bool GetBatteryCharge();

}  // namespace VekUtil
