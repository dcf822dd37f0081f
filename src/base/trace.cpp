#include "base/trace.h"

#include <execinfo.h>
#include <link.h>

#include <cstdint>
#include <cstdio>
#include <typeinfo>

extern "C" const char __executable_start, etext;  // set by the linker: the program's own code lies between them

namespace base {
namespace {
struct Throw {
  Trace trace;
  const void* exception = nullptr;
  const std::type_info* type = nullptr;
};
thread_local Throw g_latest;
}  // namespace

[[gnu::noinline]] void Trace::Take() {
  calls = {};
  count = backtrace(calls.data(), static_cast<int>(calls.size()));
}

std::string Trace::Addresses() const {
  std::string text;
  // The first two are Take and its caller. Each is the address after the call.
  for (int i = 2; i < count; ++i) {
    const char* call = static_cast<const char*>(calls[i]) - 1;
    if (call < &__executable_start || call >= &etext) continue;
    char address[24];
    std::snprintf(address, sizeof address, " %#zx", reinterpret_cast<std::uintptr_t>(call) - _r_debug.r_map->l_addr);
    text += address;
  }
  return text;
}

Trace& LatestThrow() { return g_latest.trace; }

std::string WhereThrown(const std::exception& e) {
  // Memory is reused: an exception from a library may lie where the latest one was.
  const bool isLatest = g_latest.exception == dynamic_cast<const void*>(&e) && *g_latest.type == typeid(e);
  return isLatest ? kThrownAt + g_latest.trace.Addresses() : "";
}

}  // namespace base

// The linker redirects every throw of the program to __wrap___cxa_throw.
extern "C" [[noreturn]] void __real___cxa_throw(void* thrown, void* type, void (*destroy)(void*));
extern "C" [[noreturn]] void __wrap___cxa_throw(void* thrown, void* type, void (*destroy)(void*)) {
  base::g_latest.trace.Take();
  base::g_latest.exception = thrown;
  base::g_latest.type = static_cast<const std::type_info*>(type);
  __real___cxa_throw(thrown, type, destroy);
}
