#pragma once
#include <array>
#include <exception>
#include <string>

namespace base {

// The calls that led to a place, from the inside.
struct Trace {
  std::array<void*, 24> calls;
  int count = 0;

  void Take();
  // " 0x2b3f10 0x2b41b8 …", as addr2line takes them, wherever the program was loaded to. It begins with who called the
  // function that took them, and leaves out what lies in libraries.
  std::string Addresses() const;
};

Trace& LatestThrow();  // of this thread

// What a line of the log ends with: ", thrown at 0x2b3f10 0x2b41b8 …". Empty when another exception has been thrown
// since, or when a library has thrown it.
std::string WhereThrown(const std::exception& e);
inline constexpr const char* kThrownAt = ", thrown at";

}  // namespace base
