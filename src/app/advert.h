#pragma once
#include "base/ref.h"

namespace engine {
class Texture;
}

// The picture that greets the player in the world. The login screen has it fetched; it is kept for the next runs.
namespace GameManager {
void LoadingAdvert();
extern Shared<engine::Texture> advertTexture;  // once it is there
}  // namespace GameManager
