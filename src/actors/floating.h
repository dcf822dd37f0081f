#pragma once
#include <optional>

#include "engine/core/math.h"

// Where widgets stand that belong to a point of the world; nothing while a camera is missing.
std::optional<engine::Vector3> OnScreen(const engine::Vector3& point);
