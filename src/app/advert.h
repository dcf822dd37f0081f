#pragma once
#include <string>

#include "base/ref.h"

namespace engine {
class Texture;
}

// The picture that greets the player in the world. The login screen has it fetched; it is kept for the next runs.
namespace GameManager {
void LoadingAdvert();                     // the one of these days
void FetchAdvert(const std::string& url);  // from there, or what is kept of it
extern Shared<engine::Texture> advertTexture;  // once it is there
}  // namespace GameManager
