#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/math.h"

// Numbers and durations as the screens show them.
namespace STRING {

// --- nothing in the game calls these
std::string ToNumberString(std::int64_t number);  // 1,234,567
std::string ToProfitNumberString(int number);     // +5, 0, -5
std::string ToTime(float totalSeconds);           // 01 : 05, with minutes above 59
std::string ToLeftTimeClock(float totalSeconds);  // 01:02:05, or "2 day(s)"
std::string ToTimeSimply(float totalSeconds);     // 2h, 5m or 59s
engine::Color ToColor(std::string_view text);     // "ff8000"; throws when it isn't one

}  // namespace STRING
