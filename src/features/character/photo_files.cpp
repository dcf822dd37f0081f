/*
 * Screens the names and pictures of photos and reads the upload reply; bad input yields false,
 * null or defaults.
 */
#include "features/character/photo_files.h"

#include <nlohmann/json.hpp>

#include "base/number.h"
#include "engine/draw/picture_file.h"

namespace Photos {
bool IsPlainName(std::string_view name) {
  // As unsigned char, bytes from 0x80 up, as in UTF-8 names, pass instead of counting as negative
  // and below 0x20.
  auto forbidden = [](unsigned char c) { return c == '/' || c == '\\' || c < 0x20 || c == 0x7F; };
  return !name.empty() && name != "." && name != ".." && std::ranges::none_of(name, forbidden);
}

base::Shared<engine::Texture> Decode(std::string_view bytes) {
  const auto size = engine::PictureFile::SizeOf(bytes);
  // Measured before unpacking: a side of 4096 passes, 4097 doesn't.
  if (size.Area() == 0 || std::max(size.width, size.height) > kLargestSide) return nullptr;
  auto photo = engine::Texture::Decode(bytes);
  if (photo) photo->mipmaps = true;  // lists show it small
  return photo;
}

}  // namespace Photos

PhotoData PhotoData::Read(std::string_view json) {
  PhotoData data;
  // With false, malformed text throws nothing and fails the object test.
  auto reply = nlohmann::json::parse(json, nullptr, false);
  if (!reply.is_object()) return data;
  // A missing key reads as null and keeps the default.
  if (reply["code"].is_number_integer()) data.code = Saturate(reply["code"].get<std::int64_t>());
  if (reply["message"].is_string()) data.message = reply["message"];
  if (reply["fileName"].is_string()) data.fileName = reply["fileName"];
  return data;
}
