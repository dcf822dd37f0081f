#pragma once
#include <cstdint>
#include <span>
#include <string_view>

namespace NET {

// Reads the body of a received message and runs its handler; throws what either throws.
using Responser = void (*)(std::string_view body);

struct Response {
  std::uint32_t id;
  Responser responser;
};
std::span<const Response> Responses();  // one for each line of handlers.inc

}  // namespace NET
