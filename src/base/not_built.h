#pragma once

// A stand-in for an operation whose feature is not there yet:
//   STUB int PLAYER::Foo() { NOT_BUILT("PLAYER::Foo"); return 0; }
// The real definition replaces it by itself. tools/not-built lists what a program still holds in the section.
#define STUB __attribute__((weak, section("not_built")))

namespace base {
void ReportNotBuilt(const char* name);  // one log line for each name
}
#define NOT_BUILT(name) ::base::ReportNotBuilt(name)
