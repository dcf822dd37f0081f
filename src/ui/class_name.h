#pragma once
#include <string_view>

namespace UI {

// The name of a class without its namespace, known while compiling: it names the class's template, and its place in the
// registry of panels.
template <class T>
consteval std::string_view NameOf() {
  std::string_view s = __PRETTY_FUNCTION__;  // "… [T = Panel_Shop]"
  s.remove_prefix(s.rfind("T = ") + 4);
  s.remove_suffix(1);
  return s.substr(s.rfind(':') + 1);
}

}  // namespace UI
