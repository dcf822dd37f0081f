#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

// Reading Ogg Vorbis. Safe to call from any thread.
namespace engine::Ogg {

float SecondsOf(std::string_view bytes);  // without decoding; −1 for damaged bytes

// Left and right in turn; empty for damaged bytes.
std::vector<std::int16_t> Decode(std::string_view bytes, int rate);

}  // namespace engine::Ogg
