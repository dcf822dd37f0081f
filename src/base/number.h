#pragma once
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>
#include <type_traits>

namespace base {

// Every divisor that comes from a table or a message goes through Div: it throws on 0 and on the one overflow.
std::int32_t Div(std::int32_t a, std::int32_t b);
std::int64_t Div(std::int64_t a, std::int64_t b);
double Div(double a, double b);
float Div(float a, float b);

// Whole numbers from text: white space around, sign, decimal digits, 32-bit range; no point, no thousands.
bool TryParse(std::string_view text, std::int32_t& out);
bool TryParse(std::string_view text, std::int64_t& out);
// Also a fraction, an exponent and "," between thousands; "." is the point in every language of the system.
bool TryParse(std::string_view text, float& out);
bool TryParse(std::string_view text, double& out);
// Unreadable texts give the default.
std::int32_t ToInt(std::string_view text, std::int32_t otherwise = 0);
std::int64_t ToLong(std::string_view text, std::int64_t otherwise = 0);
float ToFloat(std::string_view text, float otherwise = 0);
// Unreadable texts throw std::invalid_argument.
std::int32_t StrictInt(std::string_view text);

// Cuts toward zero and stays inside the range; not-a-number gives 0.
template <class To = std::int32_t>
To Saturate(double value) {
  if (!(value == value)) return 0;
  constexpr double low = static_cast<double>(std::numeric_limits<To>::min());
  constexpr double high = static_cast<double>(std::numeric_limits<To>::max());
  if (value <= low) return std::numeric_limits<To>::min();
  if (value >= high) return std::numeric_limits<To>::max();
  return static_cast<To>(value);
}
template <class To = std::int32_t>
To Saturate(std::int64_t value) {
  if (value < std::numeric_limits<To>::min()) return std::numeric_limits<To>::min();
  if (value > std::numeric_limits<To>::max()) return std::numeric_limits<To>::max();
  return static_cast<To>(value);
}
int Nearest(double value);  // halves go to the even neighbour

// The shortest text with at most 7 significant digits: 2.5, 30, 33.33334.
std::string ToText(float value);
std::string ToText(double value);
std::string ToText(std::int64_t value);
inline std::string ToText(int value) { return ToText(static_cast<std::int64_t>(value)); }
std::string FixedText(double value, int decimals);           // 2.50
std::string SignificantText(double value, int significant);  // G3: 1.23, 123, 1.23E+04

}  // namespace base
