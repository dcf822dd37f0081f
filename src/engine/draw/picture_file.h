#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Reading PNG and JPEG, and writing PNG. Safe to call from any thread.
namespace engine::PictureFile {

struct Size {
  int width = 0, height = 0;
  std::int64_t Area() const { return std::int64_t{width} * height; }
};
Size SizeOf(std::string_view bytes);  // read without decoding; 0 × 0 when it is damaged or too large

struct Decoded {
  Size size;
  std::vector<std::uint8_t> pixels;  // as a Texture holds them; empty when it is damaged or too large
};
Decoded Decode(std::string_view bytes, bool premultiply = false);
std::string ToPng(Size size, const std::vector<std::uint8_t>& pixels);

}  // namespace engine::PictureFile
