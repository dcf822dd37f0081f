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

// Programs live as long as the program; compiled when first used.
const gpu::Program& Whole(const char* name, const char* pixels) {
  static auto* all = new std::map<std::string, std::unique_ptr<gpu::Program>>;
  auto& program = (*all)[name];
  if (!program) program = std::make_unique<gpu::Program>(name, source::kWhole, pixels);
  program->Use();
  return *program;
}
void DrawWhole() {
  static unsigned none = 0;
  if (!none) glGenVertexArrays(1, &none);
  glBindVertexArray(none);
  glDrawArrays(GL_TRIANGLES, 0, 3);
}
}  // namespace

void FillTarget(const Texture& from) {
  if (!gpu::Available()) return;
  gpu::NoClip();
  DrawPicture(from, nullptr, 0);
}
void DrawPicture(const Texture& picture, const Texture* glow, float strength) {
  auto& program = glow ? Whole("glowing", source::kGlowing) : Whole("copy", source::kCopy);
  gpu::Use({.blend = gpu::Blend::None});
  picture.Bind(0);
  program.Set("picture", 0);
  if (glow) {
    glow->Bind(1);
    program.Set("glow", 1);
    program.Set("strength", strength);
  }
  DrawWhole();
}

void DrawSky(const Look& look) {
  auto& program = Whole("sky", source::kSky);
  gpu::Use({.blend = gpu::Blend::None, .depth = gpu::Depth::Test});
  program.Set("low", Vector3(look.fog.r, look.fog.g, look.fog.b));
  program.Set("high", Vector3(look.zenith.r, look.zenith.g, look.zenith.b));
  program.Set("tilt", look.tilt);
  DrawWhole();
}

const Texture& GlowOf(const Bloom& bloom, const Texture& picture) {
  static auto* small = new std::array<base::Shared<RenderTexture>, 2>;
  int width = std::max(1, picture.Width() / 4), height = std::max(1, picture.Height() / 4);
  {
    gpu::TargetKeeper keep;
    for (auto& target : *small)
      if (!target || target->Width() != width || target->Height() != height)
        target = RenderTexture::Make(width, height, 0);
    gpu::NoClip();
    auto pass = [&](const gpu::Program& program, const Texture& from, const RenderTexture& to) {
      to.Begin();
      gpu::Use({.blend = gpu::Blend::None});
      from.Bind(0);
      program.Set("picture", 0);
      DrawWhole();
    };
    auto& bright = Whole("bright", source::kBright);
    bright.Set("threshold", bloom.threshhold);
    pass(bright, picture, *(*small)[0]);
    for (int i = 0; i < std::clamp(bloom.blurIterations, 1, 4); ++i)
      for (std::size_t way : {0u, 1u}) {
        auto& blur = Whole("blur", source::kBlur);
        float size = bloom.blurSize * static_cast<float>(i + 1);
        blur.Set("stride", Vector4{way ? 0 : size / static_cast<float>(width),
                                   way ? size / static_cast<float>(height) : 0, 0, 0});
        pass(blur, *(*small)[way], *(*small)[1 - way]);
      }
  }
  return *(*small)[0];
}

}  // namespace engine
