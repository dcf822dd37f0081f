/*
 * Passes text to the installed logger, which isn't owned and must outlive its use, or drops it.
 */
#include "app/logger.h"

namespace Logger::Log {
static ILogger* installed = nullptr;
void SetGlobalLogger(ILogger* logger) { installed = logger; }
void WarnText(const std::string& text) {
  if (installed) installed->Warn(text);
}
void ErrorText(const std::string& text) {
  if (installed) installed->ErrorLine(text);
}
}  // namespace Logger::Log
