/*
 * Parses, divides, rounds and prints numbers. Both parsers trim the text, read it with
 * std::from_chars, which ignores the locale, and set the result only when the whole text is a
 * number in range. Div throws MissingValue for a divisor of 0. Shortest does the printing for
 * SignificantText and for ToText of fractions, while FixedText rounds by itself.
 */
#include "base/number.h"

#include <charconv>
#include <cmath>
#include <stdexcept>

#include "base/ref.h"

namespace base {
namespace {
std::string_view Trimmed(std::string_view s) {
  auto blank = [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); };
  while (!s.empty() && blank(s.front())) s.remove_prefix(1);
  while (!s.empty() && blank(s.back())) s.remove_suffix(1);
  return s;
}

template <class T>
bool ParseWhole(std::string_view text, T& out) {
  text = Trimmed(text);
  if (text.starts_with('+')) {
    text.remove_prefix(1);
    // from_chars reads a minus but no plus, so the plus is cut off here; without this check "+-5"
    // would pass as -5.
    if (text.starts_with('-')) return false;
  }
  T value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  out = value;
  return true;
}

template <class T>
bool ParseReal(std::string_view text, T& out) {
  text = Trimmed(text);
  if (text.starts_with('+')) {
    text.remove_prefix(1);
    if (text.starts_with('-')) return false;
  }
  std::string plain;
  if (text.find(',') != text.npos) {  // thousands: only before the point
    // This is npos without a point or exponent, and commas may then stand anywhere but first.
    // "1,234.5" reads as 1234.5; ",5" and "1.2,3" fail.
    auto point = text.find_first_of(".eE");
    for (std::size_t i = 0; i < text.size(); ++i) {
      if (text[i] != ',') plain += text[i];
      else if (i == 0 || i > point) return false;
    }
    text = plain;
  }
  double value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(value)) return false;
  // For float this refuses what only a double can hold, such as 1e300.
  if (std::abs(value) > static_cast<double>(std::numeric_limits<T>::max())) return false;
  out = static_cast<T>(value);
  return true;
}

template <class T>
T DivideWhole(T a, T b) {
  if (b == 0) throw MissingValue("division by 0");
  // The negative side reaches one further: -2147483648 / -1 would be 2147483648, past the 32-bit
  // maximum.
  if (b == -1 && a == std::numeric_limits<T>::min()) throw MissingValue("division overflows");
  return a / b;
}

// Lets to_chars round to the wanted digits in scientific form, then places the point itself. 1200
// gives mantissa "12" and exponent 3: that makes 4 places before the point, so 2 zeros follow the
// mantissa.
std::string Shortest(double value, int digits) {
  if (value == 0) return "0";
  char text[40];
  auto [end, error] = std::to_chars(text, text + sizeof text, value, std::chars_format::scientific, digits - 1);
  std::string s(text, end);
  // digits and exponent apart: d.ddddde±xx
  auto e = s.find('e');
  if (e == s.npos) return s;  // infinite or not a number
  int exponent = 0;
  std::from_chars(s.data() + e + (s[e + 1] == '+' ? 2 : 1), s.data() + s.size(), exponent);
  std::string sign = s[0] == '-' ? "-" : "", mantissa;
  for (char c : s.substr(0, e))
    if (c >= '0' && c <= '9') mantissa += c;
  while (mantissa.size() > 1 && mantissa.back() == '0') mantissa.pop_back();
  int count = static_cast<int>(mantissa.size());
  // 0.00001 is still written out, 0.000001 becomes 1E-06; with 3 digits, 12345 becomes 1.23E+04.
  if (exponent < -5 || exponent >= digits) {
    if (count > 1) mantissa.insert(1, ".");
    char tail[8];
    std::snprintf(tail, sizeof tail, "E%c%02d", exponent < 0 ? '-' : '+', std::abs(exponent));
    return sign + mantissa + tail;
  }
  // 0.00025 has exponent -4, so 3 zeros go between the point and "25".
  if (exponent < 0) return sign + "0." + std::string(-exponent - 1, '0') + mantissa;
  if (count <= exponent + 1) return sign + mantissa + std::string(exponent + 1 - count, '0');
  return sign + mantissa.insert(exponent + 1, ".");
}
}  // namespace

std::int32_t Div(std::int32_t a, std::int32_t b) { return DivideWhole(a, b); }
std::int64_t Div(std::int64_t a, std::int64_t b) { return DivideWhole(a, b); }
double Div(double a, double b) {
  if (b == 0) throw MissingValue("division by 0");
  return a / b;
}
float Div(float a, float b) {
  if (b == 0) throw MissingValue("division by 0");
  return a / b;
}

bool TryParse(std::string_view text, std::int32_t& out) { return ParseWhole(text, out); }
bool TryParse(std::string_view text, std::int64_t& out) { return ParseWhole(text, out); }
bool TryParse(std::string_view text, float& out) { return ParseReal(text, out); }
bool TryParse(std::string_view text, double& out) { return ParseReal(text, out); }
std::int32_t ToInt(std::string_view text, std::int32_t otherwise) {
  // A failed parse leaves its target alone, so the default survives in otherwise.
  TryParse(text, otherwise);
  return otherwise;
}
std::int64_t ToLong(std::string_view text, std::int64_t otherwise) {
  TryParse(text, otherwise);
  return otherwise;
}
float ToFloat(std::string_view text, float otherwise) {
  TryParse(text, otherwise);
  return otherwise;
}
std::int32_t StrictInt(std::string_view text) {
  std::int32_t value = 0;
  if (!TryParse(text, value)) throw std::invalid_argument("not a whole number: \"" + std::string(text) + "\"");
  return value;
}

int Nearest(double value) {
  double whole = std::floor(value), rest = value - whole;
  // 2.5 has the even floor 2 and stays there, 3.5 goes up to 4, and -2.5 has the odd floor -3 and
  // goes up to -2.
  bool up = rest > 0.5 || (rest == 0.5 && std::fmod(whole, 2) != 0);
  return Saturate<int>(whole + (up ? 1 : 0));
}

std::string ToText(float value) { return Shortest(value, 7); }
std::string ToText(double value) { return Shortest(value, 15); }
std::string ToText(std::int64_t value) { return std::to_string(value); }
std::string FixedText(double value, int decimals) {
  // Halves are rounded away from zero, as a reader expects of 0.125 with two decimals.
  double scale = std::pow(10.0, decimals), scaled = std::abs(value) * scale;
  // 0.125 with two decimals: 12.5 + 0.5 is cut to 13, which gives 0.13. From 1e15 on a double has
  // hardly any places left for a fraction, so the value goes to snprintf unchanged.
  if (scaled < 1e15) value = std::copysign(std::floor(scaled + 0.5) / scale, value);
  char text[400];
  std::snprintf(text, sizeof text, "%.*f", decimals, value);
  bool zero = std::string_view(text).find_first_of("123456789") == std::string_view::npos;
  // Drops the sign of a rounded zero: -0.001 with two decimals gives "0.00", not "-0.00".
  return zero && text[0] == '-' ? text + 1 : text;
}
std::string SignificantText(double value, int significant) { return Shortest(value, significant); }

}  // namespace base
