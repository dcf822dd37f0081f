#pragma once
#include <string>
#include <string_view>

#include "base/callback.h"
#include "engine/widgets/picture.h"

// The faces of players.
namespace ChangeIconManager {

using IconCallback = base::Callback<void(base::Shared<engine::Texture>)>;
// The photo behind faceUrl, or without one the picture that every character has: faceName, such as "face_knight_m".
// A photo may take a while, or not be had at all; until then the widget shows that picture, or what it did without one.
void UpdateFaceIcon(base::Ptr<engine::Picture> faceIcon, const std::string& faceUrl, std::string_view faceName,
                    IconCallback callBack = nullptr, bool isNewIcon = false);
void ClearFaceIcon(base::Ptr<engine::Picture> faceIcon);      // shows nothing, and no longer waits for a photo
void FaceIconPreview(base::Shared<engine::Texture> texture);  // for the face screen, when it is open

}  // namespace ChangeIconManager
