#pragma once
#include <string>

#include "base/ref.h"

namespace engine {
class Texture;
}

// The picture that greets the player in the world: GameManager::LoadingAdvert has it fetched, and it is kept for the
// next runs.
namespace GameManager {
void FetchAdvert(const std::string& url);      // from that address, or from the copy kept earlier
extern Shared<engine::Texture> advertTexture;  // null until it is loaded
}  // namespace GameManager
