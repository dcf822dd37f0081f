#pragma once
#include <string>
#include <string_view>

#include "engine/draw/texture.h"

// Photos and their names come from other players. This is what makes them safe to use.
namespace Photos {

inline constexpr int kLargestSide = 4096;

bool IsPlainName(std::string_view name);  // can't lead out of the folder that it is put behind
// Null for what is no PNG or JPEG, and for one with a longer side than kLargestSide, which is never unpacked.
base::Shared<engine::Texture> Decode(std::string_view bytes);

}  // namespace Photos

// What the photo service answers to an upload.
struct PhotoData {
  int code = 0;
  std::string message, fileName;

  static PhotoData Read(std::string_view json);  // what is missing or of another kind stays as above
  bool Accepted() const { return code == 1; }
};
