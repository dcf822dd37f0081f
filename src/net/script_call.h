#pragma once
#include <any>
#include <functional>
#include <string>
#include <vector>

namespace Server {

// Calls a function by its class's name and its own. Classes register the functions that can be called like this.
class CSScript {
 public:
  using Function = std::function<std::any(const std::vector<std::any>& params)>;

  // --- nothing in the game calls these
  static void Add(const std::string& className, const std::string& functionName, Function function);
  // The class "Server.scriptName", or else "scriptName". The result is empty when there is no such class or function;
  // an exception of the function reaches the caller.
  static std::any Invoke(const std::string& scriptName, const std::string& functionName,
                         const std::vector<std::any>& params);
};

}  // namespace Server
