#pragma once
#include <initializer_list>
#include <utility>

#include "engine/core/object.h"

namespace UI {
// Gives labels their texts of "StringLabel":  SetCaptions(object, {{"RuleTitle", "JJCRuleTitle"}});  // Label_RuleTitle
void SetCaptions(Ptr<Object> root, std::initializer_list<std::pair<const char*, const char*>> labelsAndKeys);
}  // namespace UI
