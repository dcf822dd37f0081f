/*
 * Logs an info line, at most once for each name.
 */
#include "base/not_built.h"

#include "base/log.h"

namespace base {
void ReportNotBuilt(const char* name) { LogOnce(LogLevel::Info, std::string("not built yet: ") + name); }
}  // namespace base
