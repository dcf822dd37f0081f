#pragma once
#include <optional>

#include "engine/core/math.h"

// The place of widgets that belong to a point of the world; empty while a camera is missing.
std::optional<engine::Vector3> OnScreen(const engine::Vector3& point);
