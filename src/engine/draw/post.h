#pragma once

namespace engine {
class Bloom;
class Texture;
struct Look;

void DrawSky(const Look& look);                              // where nothing else is
void DrawBloom(const Bloom& bloom, const Texture& picture);  // the light of the picture over the target

}  // namespace engine
