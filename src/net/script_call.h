#pragma once
#include <any>
#include <functional>
#include <string>
#include <vector>

namespace Server {

// Calls a function by the names of its class and itself. Classes register what can be called so.
class CSScript {
 public:
  using Function = std::function<std::any(const std::vector<std::any>& params)>;

  // --- nothing in the game calls these
  static void Add(const std::string& className, const std::string& functionName, Function function);
  // The class "Server.scriptName", or else "scriptName". Nothing when there is no such class or function; what the
  // function throws reaches the caller.
  static std::any Invoke(const std::string& scriptName, const std::string& functionName,
                         const std::vector<std::any>& params);
};

}  // namespace Server
