#pragma once
#include <string>
#include <string_view>

#include "base/callback.h"
#include "engine/widgets/picture.h"

// The faces of players.
namespace ChangeIconManager {

using IconCallback = base::Callback<void(base::Shared<engine::Texture>)>;
// The photo behind faceUrl, or without one the picture that every character has: faceName, such as "face_knight_m".
void UpdateFaceIcon(base::Ptr<engine::Picture> faceIcon, const std::string& faceUrl, std::string_view faceName,
                    IconCallback callBack = nullptr, bool isNewIcon = false);

}  // namespace ChangeIconManager
