#pragma once
#include <array>
#include <exception>
#include <string>

namespace base {

// The call stack of a place, innermost first.
struct Trace {
  std::array<void*, 24> calls;
  int count = 0;

  void Take();
  // " 0x2b3f10 0x2b41b8 …", as addr2line takes them, wherever the program was loaded. Begins with the caller of the
  // function that took the trace, and leaves out libraries.
  std::string Addresses() const;
};

Trace& LatestThrow();  // of this thread

// The end of a line in the log: ", thrown at 0x2b3f10 0x2b41b8 …". Empty when another exception has been thrown since,
// or when a library has thrown it.
std::string WhereThrown(const std::exception& e);
inline constexpr const char* kThrownAt = ", thrown at";

}  // namespace base
