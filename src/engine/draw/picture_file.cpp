/*
 * Turns PNG or JPEG bytes into RGBA pixels with the bottom row first, and such pixels back into a
 * PNG. Decode asks SizeOf first, which reads the headers by hand, so input that is damaged or too
 * large is refused before the library unpacks it. Read then lets SDL_image decode, and the rows
 * are copied in reverse, with colours multiplied by alpha on request. ToPng reverses the rows
 * again before it saves.
 */
#include "engine/draw/picture_file.h"

#include <SDL2/SDL_image.h>

namespace engine::PictureFile {
namespace {
using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
constexpr std::size_t kPngSignature = 8;

// The most significant byte comes first: 00 00 01 2C gives 300. Without the cast, bytes from 80 up
// would be negative where char is signed and spoil the higher bits.
std::size_t BigEndian(std::string_view bytes, std::size_t at, std::size_t count) {
  std::size_t value = 0;
  for (char byte : bytes.substr(at, count)) value = value << 8 | static_cast<unsigned char>(byte);
  return value;
}
// A few kilobytes may unpack to more than memory holds.
Size Checked(std::size_t width, std::size_t height) {
  // 8192 × 8192 is exactly 1 << 26 and passes; 65535 × 1025 has sides that pass but too many
  // pixels. As the sides are tested first, the product can't overflow.
  constexpr std::size_t kLongest = 0xFFFF, kMostPixels = 1 << 26;  // a camera's 64 megapixels
  if (width > kLongest || height > kLongest || width * height > kMostPixels) return {};
  return {static_cast<int>(width), static_cast<int>(height)};
}

// The library never returns when a part of a PNG reaches past the end of the data.
bool IsWholePng(std::string_view bytes) {
  constexpr std::size_t kAround = 12;  // length, name and checksum of a part
  if (!bytes.starts_with("\x89PNG")) return false;
  for (std::size_t at = kPngSignature; at + kAround <= bytes.size();) {
    const std::size_t length = BigEndian(bytes, at, 4);
    // The loop's condition keeps this subtraction from going below zero.
    if (length > bytes.size() - at - kAround) return false;
    if (bytes.substr(at + 4, 4) == "IEND") return true;
    // An IHDR of 13 bytes at 8 leads to the next part at 8 + 12 + 13 = 33.
    at += kAround + length;
  }
  return false;
}
Size SizeOfPng(std::string_view bytes) {
  // The width begins at 16, after the signature (8), the length (4) and the name (4); the height
  // ends at 24.
  if (bytes.size() < 24 || bytes.substr(kPngSignature + 4, 4) != "IHDR") return {};
  return Checked(BigEndian(bytes, 16, 4), BigEndian(bytes, 20, 4));
}

bool IsJpeg(std::string_view bytes) { return bytes.starts_with("\xFF\xD8"); }
// Segments begin with FF, their kind and their length. One of them, before the pixels, holds the size.
Size SizeOfJpeg(std::string_view bytes) {
  // Starts behind FF D8. Nine bytes must remain, since the width ends at at + 8. A segment's
  // length counts its own two bytes but not the marker: a length of 16 at 2 leads to 2 + 2 + 16 =
  // 20.
  for (std::size_t at = 2; at + 9 <= bytes.size() && BigEndian(bytes, at, 1) == 0xFF;) {
    const std::size_t kind = BigEndian(bytes, at + 1, 1);
    // C4, C8 and CC lie within the range of frame headers but aren't any.
    const bool tellsSize = kind >= 0xC0 && kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC;
    // JPEG stores the height before the width.
    if (tellsSize) return Checked(BigEndian(bytes, at + 7, 2), BigEndian(bytes, at + 5, 2));
    if (kind == 0xFF) ++at;                                             // padding
    else if (kind < 0xC0 || (kind >= 0xD0 && kind <= 0xDA)) return {};  // can't come before the size
    else at += 2 + BigEndian(bytes, at + 2, 2);
  }
  return {};
}

void StartLibrary() {
  [[maybe_unused]] static const int once = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);  // not by two threads at a time
}

// Gives null on failure. The stream reads from the caller's bytes without copying them, and is
// closed here, not by the loaders.
Surface Read(std::string_view bytes) {
  StartLibrary();
  const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> stream(
      SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), SDL_RWclose);
  Surface read(nullptr, SDL_FreeSurface);
  if (stream && IsWholePng(bytes)) read.reset(IMG_LoadPNG_RW(stream.get()));
  else if (stream && IsJpeg(bytes)) read.reset(IMG_LoadJPG_RW(stream.get()));
  // RGBA32 means the bytes R, G, B, A in memory on every platform, which Decode and Premultiply
  // count on.
  if (read && read->format->format != SDL_PIXELFORMAT_RGBA32)
    read.reset(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0));
  return read;
}

// Rounds down: 200 at alpha 128 becomes 100.
void Premultiply(std::vector<std::uint8_t>& pixels) {
  for (std::uint8_t *p = pixels.data(), *end = p + pixels.size(); p < end; p += 4) {
    const int alpha = p[3];
    if (alpha == 255) continue;
    for (int k = 0; k < 3; ++k) p[k] = static_cast<std::uint8_t>(p[k] * alpha / 255);
  }
}
}  // namespace

Size SizeOf(std::string_view bytes) {
  if (IsWholePng(bytes)) return SizeOfPng(bytes);
  return IsJpeg(bytes) ? SizeOfJpeg(bytes) : Size();
}

Decoded Decode(std::string_view bytes, bool premultiply) {
  if (SizeOf(bytes).Area() == 0) return {};
  const Surface picture = Read(bytes);
  if (!picture || picture->w <= 0 || picture->h <= 0) return {};
  Decoded decoded{{picture->w, picture->h}, {}};
  const std::size_t row = static_cast<std::size_t>(picture->w) * 4;
  decoded.pixels.reserve(row * static_cast<std::size_t>(picture->h));
  // The surface's pitch may be longer than a row of pixels, so only `row` bytes of each are taken.
  // y is signed so that the loop can end below 0.
  for (std::ptrdiff_t y = picture->h - 1; y >= 0; --y) {
    const auto* from = static_cast<const std::uint8_t*>(picture->pixels) + y * picture->pitch;
    decoded.pixels.insert(decoded.pixels.end(), from, from + row);
  }
  if (premultiply) Premultiply(decoded.pixels);
  return decoded;
}

// Expects width × height × 4 bytes, bottom row first, and gives an empty string on failure.
std::string ToPng(Size size, const std::vector<std::uint8_t>& pixels) {
  StartLibrary();
  const std::size_t row = static_cast<std::size_t>(size.width) * 4, height = static_cast<std::size_t>(size.height);
  std::vector<std::uint8_t> turned(pixels.size());
  for (std::size_t y = 0; y < height; ++y) std::copy_n(&pixels[y * row], row, &turned[(height - 1 - y) * row]);
  // The surface borrows the memory of `turned`, which must outlive it.
  Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(turned.data(), size.width, size.height, 32, static_cast<int>(row),
                                                     SDL_PIXELFORMAT_RGBA32),
                  SDL_FreeSurface);
  std::string bytes(turned.size() + 100'000, '\0');  // more than any PNG of it needs
  auto* stream = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
  // The 0 keeps the stream open, because its position then tells how many bytes were written.
  const bool good = surface && IMG_SavePNG_RW(surface.get(), stream, 0) == 0;
  bytes.resize(good ? static_cast<std::size_t>(SDL_RWtell(stream)) : 0);
  SDL_RWclose(stream);
  return bytes;
}

}  // namespace engine::PictureFile
