#pragma once
#include <array>
#include <cstdint>
#include <string_view>

// The colours to choose from for a new character, besides the model's own. That comes first, and also serves where a
// character's looks aren't known.
struct Dyes {
  std::string_view ink;  // of the model
  std::array<std::uint32_t, 3> colours;
};
inline constexpr Dyes kHairDyes{"hair", {0xE8BE62, 0xB8472F, 0xCFD6E4}};
inline constexpr Dyes kEyeDyes{"eyes", {0x3F7FD0, 0x3E9A5C, 0x9A55C8}};
