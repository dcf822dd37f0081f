/*
 * Turns a type's compiler name into its bare class name: "game::MapManager" becomes "MapManager".
 */
#include "app/singleton.h"

#include <cxxabi.h>

std::string ClassName(const std::type_info& type) {
  // The function allocates with malloc, so the text must go back through free, not delete. On
  // failure it is null and the raw name is used.
  std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
  std::string text = name ? name.get() : type.name();
  auto end = text.rfind("::");
  return end == std::string::npos ? text : text.substr(end + 2);
}
