#pragma once
#include <initializer_list>
#include <string_view>

namespace engine {

// Reads an enum by the names of its values, in their order.
template <class E>
bool ParseName(std::string_view text, E& out, std::initializer_list<std::string_view> names) {
  int number = 0;
  for (auto name : names) {
    if (name == text) {
      out = static_cast<E>(number);
      return true;
    }
    ++number;
  }
  return false;
}

}  // namespace engine
