#pragma once

// Stand-ins for what a feature that is not there yet will define. They stand in that feature's stand_ins.cpp:
//   MISSING(int, PLAYER::Foo(int), 0)
//   MISSING_VALUE int PLAYER::bar = 0;
// The real definition replaces them by itself. tools/not-built lists what a program still holds in the two sections.
#define STUB __attribute__((weak, section("not_built")))
#define MISSING_VALUE __attribute__((weak, section("not_built_values")))
#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }

namespace base {
void ReportNotBuilt(const char* name);  // one log line for each name
}
#define NOT_BUILT(name) ::base::ReportNotBuilt(name)
