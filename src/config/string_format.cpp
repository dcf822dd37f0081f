/*
 * Turns numbers and durations into display text, and six hex digits into a colour. The duration
 * functions round down to whole units with floor and pass the counts through Saturate before
 * printing them as integers.
 */
#include "config/string_format.h"

#include <charconv>
#include <cmath>
#include <stdexcept>

#include "base/format.h"
#include "base/number.h"

namespace STRING {

std::string ToNumberString(std::int64_t number) {
  std::string text = std::to_string(number);
  int start = number < 0 ? 1 : 0;
  // Stops before the first digit, so no comma follows the minus sign: -123456 gets one at 4 and
  // becomes -123,456.
  for (int i = static_cast<int>(text.size()) - 3; i > start; i -= 3) text.insert(i, ",");
  return text;
}
std::string ToProfitNumberString(int number) { return (number > 0 ? "+" : "") + ToNumberString(number); }

static std::string TwoDigits(float number) {
  int whole = Saturate(number);
  // Pads but never cuts: 5 gives "05", 125 stays "125".
  return (whole <= 9 ? "0" : "") + std::to_string(whole);
}

std::string ToTime(float totalSeconds) {
  float minutes = std::floor(totalSeconds / 60);
  return TwoDigits(minutes) + " : " + TwoDigits(std::floor(totalSeconds - minutes * 60));
}

std::string ToLeftTimeClock(float totalSeconds) {
  float left = totalSeconds > 0 ? totalSeconds : 0;
  // Takes the whole units out of what is left, so calls must go from the largest unit to the
  // smallest.
  auto take = [&](float unit) {
    float count = std::floor(left / unit);
    left -= count * unit;
    return count;
  };
  if (float days = take(86400); days >= 1) return std::to_string(Saturate(days)) + " day(s)";
  // Separate variables fix the order of the two calls; inside one sum of strings it would be
  // unspecified.
  std::string hours = TwoDigits(take(3600)), minutes = TwoDigits(take(60));
  return hours + ":" + minutes + ":" + TwoDigits(std::floor(left));
}

// Shows just the largest unit that fits: 3599 seconds give "59m", 3600 give "1h".
std::string ToTimeSimply(float totalSeconds) {
  float minutes = std::floor(totalSeconds / 60);
  if (float hours = std::floor(totalSeconds / 3600); hours >= 1) return std::to_string(Saturate(hours)) + "h";
  if (minutes >= 1) return std::to_string(Saturate(minutes)) + "m";
  return std::to_string(Saturate(std::floor(totalSeconds - minutes * 60))) + "s";
}

engine::Color ToColor(std::string_view text) {
  std::uint32_t rgb = 0;
  // Characters after the sixth are ignored. from_chars stops at the first one that is no hex
  // digit, which the test of end catches.
  std::string_view digits = text.substr(0, 6);
  auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), rgb, 16);
  if (digits.size() < 6 || error != std::errc() || end != digits.data() + 6)
    throw std::invalid_argument("not a colour: " + std::string(text));
  return engine::Color::Hex(rgb);
}

}  // namespace STRING
