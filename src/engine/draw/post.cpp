// Passes over the whole picture: the sky, copying, bloom.
#include <epoxy/gl.h>

#include "engine/draw/camera.h"
#include "engine/draw/gpu.h"
#include "engine/draw/gpu_device.h"
#include "engine/draw/post.h"
#include "engine/draw/shader_sources.h"
#include "engine/draw/texture.h"
#include "engine/world/look.h"

namespace engine {
namespace {

// Shader programs: compiled when first used, then kept.
const gpu::Program& Whole(const char* name, const char* pixels) {
  // The name alone is the key: `pixels` counts only at the first call with that name, so two
  // sources need two names. The program is in use on return, ready for Set.
  static auto* all = new std::map<std::string, std::unique_ptr<gpu::Program>>;
  auto& program = (*all)[name];
  if (!program) program = std::make_unique<gpu::Program>(name, source::kWhole, pixels);
  program->Use();
  return *program;
}
// One triangle without any vertex buffer. OpenGL's core profile still wants a vertex array bound,
// so an empty one is made once.
void DrawWhole() {
  static unsigned none = 0;
  if (!none) glGenVertexArrays(1, &none);
  glBindVertexArray(none);
  glDrawArrays(GL_TRIANGLES, 0, 3);
}
}  // namespace

void FillTarget(const Texture& from) {
  if (!gpu::Available()) return;
  // DrawPicture stays inside the clip, so it must be lifted first to reach the whole target.
  gpu::NoClip();
  DrawPicture(from, nullptr);
}
void DrawPicture(const Texture& picture, const Texture* glow) {
  auto& program = glow ? Whole("glowing", source::kGlowing) : Whole("copy", source::kCopy);
  // Without blending the picture replaces what the target held, even where it is transparent.
  gpu::Use({.blend = gpu::Blend::None});
  picture.Bind(0);
  program.Set("picture", 0);
  if (glow) {
    glow->Bind(1);
    program.Set("glow", 1);
  }
  DrawWhole();
}

void DrawSky(const Look& look) {
  auto& program = Whole("sky", source::kSky);
  // Tested against the depth already there, so whatever should hide the sky must be drawn before
  // it.
  gpu::Use({.blend = gpu::Blend::None, .depth = gpu::Depth::Test});
  program.Set("low", Vector3(look.fog.r, look.fog.g, look.fog.b));
  program.Set("high", Vector3(look.zenith.r, look.zenith.g, look.zenith.b));
  program.Set("tilt", look.tilt);
  DrawWhole();
}

// The light goes from the picture to `bright` at a quarter of its size, then to and fro between
// the two `blurred` at an eighth. The result belongs to these kept targets, which the next call
// draws over.
const Texture& GlowOf(const Bloom& bloom, const Texture& picture) {
  static auto* bright = new base::Shared<RenderTexture>;
  static auto* blurred = new std::array<base::Shared<RenderTexture>, 2>;  // horizontally, then in both directions
  gpu::TargetKeeper keep;
  gpu::NoClip();
  // Expects the program in use with its other inputs set. A target is made anew only when its size
  // changes: 1920 × 1080 with part 8 needs 240 × 135, and a tiny picture still gets 1 × 1.
  const auto pass = [&](const gpu::Program& program, const Texture& from, base::Shared<RenderTexture>& to, int part) {
    const int width = std::max(1, picture.Width() / part), height = std::max(1, picture.Height() / part);
    if (!to || to->Width() != width || to->Height() != height) to = RenderTexture::Make(width, height, 0);
    to->Begin();
    gpu::Use({.blend = gpu::Blend::None});
    from.Bind(0);
    program.Set("picture", 0);
    DrawWhole();
  };
  auto& light = Whole("bright", source::kBright);
  light.Set("threshold", bloom.threshhold);
  light.Set("strength", bloom.intensity);
  pass(light, picture, *bright, 4);
  const Texture* from = bright->Get();
  for (int i = 0; i < std::clamp(bloom.blurIterations, 1, 4); ++i)
    for (std::size_t way : {0u, 1u}) {
      auto& blur = Whole("blur", source::kBlur);
      // Each round reaches further: with blurSize 1 the stride is 4 pixels, then 8. Divided by the
      // picture's size it becomes a texture coordinate, so it doesn't depend on the smaller
      // target.
      const float size = 4 * bloom.blurSize * static_cast<float>(i + 1);  // pixels of the picture
      blur.Set("stride", Vector4{way ? 0 : size / static_cast<float>(picture.Width()),
                                 way ? size / static_cast<float>(picture.Height()) : 0, 0, 0});
      pass(blur, *from, (*blurred)[way], 8);
      // Each pass reads what the one before wrote. With two targets in turn, none reads the one it
      // draws into.
      from = (*blurred)[way].Get();
    }
  return *from;
}

}  // namespace engine
