#pragma once
#include <string>
#include <string_view>

#include "base/format.h"

// The battle rules log to whatever logger the program installs.
namespace Logger {

class ILogger {
 public:
  virtual ~ILogger() = default;
  virtual void Warn(const std::string& text) = 0;
  virtual void ErrorLine(const std::string& text) = 0;
};

namespace Log {
void SetGlobalLogger(ILogger* logger);  // null: logs nothing
void WarnText(const std::string& text);
void ErrorText(const std::string& text);
template <class... A>
void Warn(std::string_view format, const A&... args) {
  WarnText(base::Format(format, args...));
}
template <class... A>
void ErrorLine(std::string_view format, const A&... args) {
  ErrorText(base::Format(format, args...));
}
}  // namespace Log

}  // namespace Logger

// Discards everything: the one that the game installs.
class LOGGER final : public Logger::ILogger {
 public:
  void Warn(const std::string&) override {}
  void ErrorLine(const std::string&) override {}
};
