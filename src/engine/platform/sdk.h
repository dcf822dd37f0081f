#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "base/callback.h"

namespace engine {

// The channel that publishes the game: accounts, payment, crash reports and tracking. Each of these is an optional
// plug-in, whose functions are called by name. A phone build uses a class of its own; a desktop has no plug-ins, so the
// game does without.
class ChannelSdk {
 public:
  using Texts = std::vector<std::pair<std::string, std::string>>;  // in the order in which they were put in
  using Parameter = std::variant<std::monostate, int, Texts>;
  using Listener = base::Callback<void(const std::string& answer)>;  // always on the main thread

  class Plugin {
   public:
    virtual ~Plugin() = default;
    virtual bool Supports(std::string_view /*function*/) { return false; }
    virtual void Call(std::string_view /*function*/, const Parameter& = {}) {}
    virtual std::string Ask(std::string_view /*function*/) { return ""; }
    Listener listener;
  };
  class User : public Plugin {
   public:
    virtual bool IsLogged() { return false; }
    virtual void Login() {}
    virtual std::string Id() { return ""; }
  };
  class Pay : public Plugin {
   public:
    virtual void ResetState() {}
    virtual void Buy(const Texts& /*product*/, const std::string& /*plugin*/) {}
    virtual std::string OrderId(const std::string& /*plugin*/) { return ""; }
  };
  class Crash : public Plugin {
   public:
    virtual void SetUser(const std::string&) {}
    virtual void Report(const std::string& /*message*/, const std::string& /*exception*/) {}
    virtual void Breadcrumb(const std::string&) {}
  };
  class Tracking {
   public:
    virtual ~Tracking() = default;
    virtual void Login(const Texts&) {}
  };

  // What the channel has handed out for this build.
  struct Settings {
    std::string appKey, appSecret, privateKey, loginServer;
  };

  virtual ~ChannelSdk() = default;
  static ChannelSdk& Current();
  static void Use(ChannelSdk* sdk);  // null: the desktop again

  virtual void Initialise(const Settings&) {}
  virtual std::string Channel() { return "999999"; }  // its id
  virtual User* GetUser() { return nullptr; }
  virtual Pay* GetPay() { return nullptr; }
  virtual Crash* GetCrash() { return nullptr; }
  virtual Tracking* GetTracking() { return nullptr; }
};

}  // namespace engine
