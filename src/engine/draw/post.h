#pragma once

namespace engine {
class Bloom;
class Texture;
struct Look;

void DrawSky(const Look& look);  // where nothing else was drawn
// The bright light of a picture, blurred; valid until the next call.
const Texture& GlowOf(const Bloom& bloom, const Texture& picture);
// Lays a picture over the target, inside the clip, with its glow if there is one.
void DrawPicture(const Texture& picture, const Texture* glow);

}  // namespace engine
