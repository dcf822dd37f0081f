#include "features/character/photo_files.h"

#include <nlohmann/json.hpp>

#include "base/number.h"

namespace Photos {
namespace {
std::uint32_t BigEndian(std::string_view bytes, std::size_t at, std::size_t count) {
  std::uint32_t value = 0;
  for (char byte : bytes.substr(std::min(at, bytes.size()), count))
    value = value << 8 | static_cast<unsigned char>(byte);
  return value;
}

// The longer side, as the head of the file tells it; 0 when it doesn't.
std::uint32_t LongerSide(std::string_view bytes) {
  if (bytes.starts_with("\x89PNG") && bytes.size() >= 24 && bytes.substr(12, 4) == "IHDR")
    return std::max(BigEndian(bytes, 16, 4), BigEndian(bytes, 20, 4));
  if (!bytes.starts_with("\xFF\xD8")) return 0;
  for (std::size_t at = 2; BigEndian(bytes, at, 1) == 0xFF;) {
    std::uint32_t marker = BigEndian(bytes, at + 1, 1);
    bool frame = marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC;
    if (frame) return std::max(BigEndian(bytes, at + 5, 2), BigEndian(bytes, at + 7, 2));
    if (marker == 0xFF) ++at;                                                // filling
    else if (marker < 0xC0 || (marker >= 0xD0 && marker <= 0xDA)) return 0;  // has no business before the frame
    else at += 2 + BigEndian(bytes, at + 2, 2);
  }
  return 0;
}
}  // namespace

bool IsPlainName(std::string_view name) {
  auto forbidden = [](unsigned char c) { return c == '/' || c == '\\' || c < 0x20 || c == 0x7F; };
  return !name.empty() && name != "." && name != ".." && std::ranges::none_of(name, forbidden);
}

base::Shared<engine::Texture> Decode(std::string_view bytes) {
  std::uint32_t side = LongerSide(bytes);
  if (side == 0 || side > kLargestSide) return nullptr;
  auto photo = engine::Texture::Decode(bytes);
  if (photo) photo->mipmaps = true;  // lists show it small
  return photo;
}

}  // namespace Photos

PhotoData PhotoData::Read(std::string_view json) {
  PhotoData data;
  auto reply = nlohmann::json::parse(json, nullptr, false);
  if (!reply.is_object()) return data;
  if (reply["code"].is_number_integer()) data.code = Saturate(reply["code"].get<std::int64_t>());
  if (reply["message"].is_string()) data.message = reply["message"];
  if (reply["fileName"].is_string()) data.fileName = reply["fileName"];
  return data;
}
