/*
 * Keeps functions under a class name and a function name, so that they can be called by text. Add
 * fills the map that Invoke searches; neither takes a lock.
 */
#include "net/script_call.h"

namespace Server {

// Created at first use, so Add also works during the initialization of other static objects.
static auto& Classes() {
  static std::map<std::string, std::map<std::string, CSScript::Function>> classes;
  return classes;
}

// A second function under the same two names replaces the first.
void CSScript::Add(const std::string& className, const std::string& functionName, Function function) {
  Classes()[className][functionName] = std::move(function);
}

std::any CSScript::Invoke(const std::string& scriptName, const std::string& functionName,
                          const std::vector<std::any>& params) {
  auto type = Classes().find("Server." + scriptName);
  if (type == Classes().end()) type = Classes().find(scriptName);
  if (type == Classes().end()) return {};
  auto function = type->second.find(functionName);
  return function == type->second.end() ? std::any() : function->second(params);
}

}  // namespace Server
