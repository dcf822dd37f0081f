#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

// Reading Ogg Vorbis. Safe to call from any thread.
namespace engine::Ogg {

float SecondsOf(std::string_view bytes);  // without decoding; −1 for damaged bytes

// 16 bits a sample, left and right in turn; empty for damaged bytes. The mixer could do this too, but falls silent
// meanwhile.
std::vector<std::uint8_t> Decode(std::string_view bytes, int rate);

}  // namespace engine::Ogg
