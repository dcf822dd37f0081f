#pragma once
#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

#include "base/date_time.h"

namespace base {

struct FormatArgument {
  std::variant<std::int64_t, float, double, std::string_view, DateTime, TimeSpan> value;

  template <std::integral T>
  FormatArgument(T v) : value(static_cast<std::int64_t>(v)) {}
  template <class T>
    requires std::is_enum_v<T>
  FormatArgument(T v) : value(static_cast<std::int64_t>(v)) {}
  FormatArgument(bool v) : value(std::string_view(v ? "True" : "False")) {}
  FormatArgument(float v) : value(v) {}
  FormatArgument(double v) : value(v) {}
  FormatArgument(DateTime v) : value(v) {}
  FormatArgument(TimeSpan v) : value(v) {}
  template <std::convertible_to<std::string_view> T>
  FormatArgument(const T& v) : value(std::string_view(v)) {}
};

std::string FormatList(std::string_view pattern, std::initializer_list<FormatArgument> arguments);

// "{0} … {1:f2}", with f1, f2, G3 and D2 for numbers and date patterns for times. Surplus arguments are ignored, a
// placeholder without argument stays as it stands, "{{" prints one brace. Never throws.
template <class... A>
std::string Format(std::string_view pattern, const A&... arguments) {
  return FormatList(pattern, {FormatArgument(arguments)...});
}

}  // namespace base
