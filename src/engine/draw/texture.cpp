/*
 * Keeps a picture in one of three places and moves it on when needed: a decode in `m_coming`,
 * bytes in `m_pixels` with `m_waiting` set, or a texture on the card in `m_texture`. AwaitPixels
 * makes the first step, Bind the second, and then frees the bytes. Render textures skip this path:
 * Begin allocates them at first use, and Resolve copies smoothed drawing into the texture that
 * Bind shows. Without a graphics card the drawing calls do nothing, while pixels can still be
 * decoded and read.
 */
#include "engine/draw/texture.h"

#include <epoxy/gl.h>

#include <algorithm>

#include "base/log.h"
#include "engine/draw/gpu.h"
#include "engine/draw/gpu_device.h"
#include "engine/draw/picture_file.h"
#include "engine/platform/background.h"

namespace engine {
namespace {
// The bytes are moved on, so the caller's string is spent afterwards. Pictures loaded this way
// keep straight alpha, Open's default.
const AssetLoader g_textureLoader(typeid(Texture), {".png", ".jpg", ".jpeg"}, [](std::string& bytes, auto&) {
  return base::Shared<Asset>(Texture::Open(std::move(bytes)).Get());
});

// Works on the texture bound at the active unit, so bind first. Bind calls it each time, which
// lets a changed `wrap` take effect at the next drawing.
void SetFilters(Wrap wrap, bool mipmaps = false) {
  int edge = wrap == Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, mipmaps ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
}
}  // namespace

// Sides are at least 1. Without pixels nothing waits for the card: the state of a render texture,
// or of one that Open is about to give a decode.
Texture::Texture(int width, int height, std::vector<std::uint8_t> pixels)
    : m_width(std::max(1, width)), m_height(std::max(1, height)) {
  if (!pixels.empty()) SetPixels(std::move(pixels));
}
base::Shared<Texture> Texture::Make(int width, int height, std::vector<std::uint8_t> pixels) {
  // The constructor ignores an empty vector; four bytes take it through SetPixels, and the result
  // is a transparent picture.
  if (pixels.empty()) pixels.resize(4);  // SetPixels gives it its full size
  return base::Make<Texture>(width, height, std::move(pixels));
}
base::Shared<Texture> Texture::Decode(std::string_view bytes) {
  auto [size, pixels] = PictureFile::Decode(bytes);
  return pixels.empty() ? nullptr : Make(size.width, size.height, std::move(pixels));
}
base::Shared<Texture> Texture::Open(std::string bytes, bool premultiply) {
  constexpr int kWorthAThread = 64 * 64;  // pixels; a list may show dozens of larger faces at once
  // Must come before the bytes are moved into the lambda below.
  const auto size = PictureFile::SizeOf(bytes);
  if (size.Area() == 0) return nullptr;
  auto texture = base::Make<Texture>(size.width, size.height);
  texture->premultiplied = premultiply;
  auto decode = [bytes = std::move(bytes), premultiply] { return PictureFile::Decode(bytes, premultiply).pixels; };
  // Where nothing is drawn, hardly any pixels are ever needed.
  const bool drawn = gpu::Available(), large = size.Area() > kWorthAThread;
  // A deferred decode runs in the thread that first asks for the pixels, and never if nobody does.
  // 64 by 64 is 4096 pixels and still counts as small; 65 by 64 goes to the background.
  texture->m_coming =
      drawn && large ? InBackground(std::move(decode)) : std::async(std::launch::deferred, std::move(decode));
  if (drawn && !large) texture->AwaitPixels();
  return texture;
}
bool Texture::Ready() const { return !IsUnderWay(m_coming); }
void Texture::AwaitPixels() const {
  // get() leaves the future invalid, so a decode is taken in just once.
  if (!m_coming.valid()) return;
  m_pixels = m_coming.get();
  if (m_pixels.empty()) base::LogError("the picture \"" + path + "\" is damaged");
  // A damaged picture turns transparent at its promised size, so row and pixel arithmetic still
  // holds.
  m_pixels.resize(static_cast<std::size_t>(m_width) * static_cast<std::size_t>(m_height) * 4);
  m_waiting = true;
}
const base::Shared<Texture>& Texture::White() {
  // Never deleted, so no destructor touches the card while the program exits.
  static auto* white = new base::Shared<Texture>(Make(1, 1, {255, 255, 255, 255}));
  return *white;
}
const base::Shared<Texture>& Texture::Clear() {
  static auto* clear = new base::Shared<Texture>(Make(1, 1, {0, 0, 0, 0}));
  return *clear;
}
const base::Shared<Texture>& Texture::Dot() {
  static auto* dot = [] {
    constexpr int kSize = 32;
    std::vector<std::uint8_t> pixels;
    for (int i = 0; i < kSize * kSize; ++i) {
      float x = static_cast<float>(i % kSize) + 0.5f - kSize / 2, y = static_cast<float>(i / kSize) + 0.5f - kSize / 2;
      // Beyond the radius max gives 0; a negative base with the power 1.5 would be NaN. A pixel
      // beside the centre lies 0.71 away and gets alpha 238.
      float light = std::pow(std::max(0.0f, 1 - std::hypot(x, y) / (kSize / 2)), 1.5f);
      pixels.insert(pixels.end(), {255, 255, 255, static_cast<std::uint8_t>(light * 255)});
    }
    return new base::Shared<Texture>(Make(kSize, kSize, std::move(pixels)));
  }();
  return *dot;
}
Texture::~Texture() {
  if (m_texture && gpu::Available()) glDeleteTextures(1, &m_texture);
}

void Texture::SetPixels(std::vector<std::uint8_t> pixels) {
  // Short data is filled up with zeros and long data cut, as the upload reads the full size.
  pixels.resize(static_cast<std::size_t>(m_width) * static_cast<std::size_t>(m_height) * 4);
  // Drops a decode still to come, which would otherwise overwrite these pixels later.
  m_coming = {};
  m_pixels = std::move(pixels);
  m_waiting = true;
}
void Texture::SetRows(int first, int count, const std::uint8_t* pixels) {
  // Comes first, or a pending decode would replace the new rows. The rows must lie inside the
  // picture; nothing here checks that.
  AwaitPixels();
  std::size_t row = static_cast<std::size_t>(m_width) * 4;
  if (m_waiting) {
    std::copy_n(pixels, row * static_cast<std::size_t>(count), &m_pixels[row * static_cast<std::size_t>(first)]);
  } else if (m_texture && gpu::Available()) {
    glBindTexture(GL_TEXTURE_2D, m_texture);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, first, m_width, count, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
  }
}
// Once the pixels are on the card they are dropped here; reading them fetches them back.
const std::vector<std::uint8_t>& Texture::Pixels() const {
  AwaitPixels();
  if (m_waiting) return m_pixels;
  // Zeros are the answer when there is nothing to read from. The reference handed out is to
  // `m_pixels` itself, which a later Bind or SetPixels changes.
  m_pixels.assign(static_cast<std::size_t>(m_width) * static_cast<std::size_t>(m_height) * 4, 0);
  if (!gpu::Available() || !m_texture) return m_pixels;
  gpu::TargetKeeper keep;
  unsigned frame = 0;
  glGenFramebuffers(1, &frame);
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_texture, 0);
  glReadPixels(0, 0, m_width, m_height, GL_RGBA, GL_UNSIGNED_BYTE, m_pixels.data());
  glDeleteFramebuffers(1, &frame);
  return m_pixels;
}
Color Texture::Pixel(int x, int y) const {
  auto inside = [this](int at, int size) {
    // % keeps the sign in C++, hence the second one: at -1 with size 4, (-1 + 4) % 4 = 3, the last
    // pixel.
    return wrap == Wrap::Repeat ? (at % size + size) % size : std::clamp(at, 0, size - 1);
  };
  const auto& all = m_pixels.empty() ? Pixels() : m_pixels;  // read back once, not for each pixel
  auto* p = &all[(static_cast<std::size_t>(inside(y, m_height)) * static_cast<std::size_t>(m_width) +
                  static_cast<std::size_t>(inside(x, m_width))) *
                 4];
  return {p[0] / 255.0f, p[1] / 255.0f, p[2] / 255.0f, p[3] / 255.0f};
}
std::string Texture::ToPng() const { return PictureFile::ToPng({m_width, m_height}, Pixels()); }

void Texture::Bind(int unit) const {
  if (!gpu::Available()) return;
  AwaitPixels();
  glActiveTexture(GL_TEXTURE0 + static_cast<unsigned>(unit));
  if (!m_texture) {
    // White has pixels or a texture of its own, so this goes only one step deep.
    if (!m_waiting) return White()->Bind(unit);  // a render texture that nobody has drawn into
    glGenTextures(1, &m_texture);
  }
  glBindTexture(GL_TEXTURE_2D, m_texture);
  if (m_waiting) {
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, m_width, m_height, 0, GL_RGBA, GL_UNSIGNED_BYTE, m_pixels.data());
    if (mipmaps) {
      glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 2);  // smaller copies would mix the sprites of an atlas
      glGenerateMipmap(GL_TEXTURE_2D);
    }
    m_pixels = std::vector<std::uint8_t>();  // frees the memory, too
    m_waiting = false;
  }
  SetFilters(wrap, mipmaps);
}

// --- render textures

base::Shared<RenderTexture> RenderTexture::Make(int width, int height, int depthBits, int samples) {
  return base::Make<RenderTexture>(width, height, depthBits, samples);
}
RenderTexture::RenderTexture(int width, int height, int depthBits, int samples)
    : Texture(width, height), m_depthBits(depthBits), m_samples(samples) {
  premultiplied = true;  // blending leaves premultiplied colours
}
// Release zeroes `m_texture`, so the base destructor doesn't delete it again.
RenderTexture::~RenderTexture() { Release(); }
// OpenGL ignores the name 0, so parts that were never made need no check. A zero `m_target` is
// what makes Begin allocate anew.
void RenderTexture::Release() {
  if (gpu::Available()) {
    glDeleteFramebuffers(1, &m_target);
    glDeleteFramebuffers(1, &m_resolved);
    glDeleteRenderbuffers(1, &m_colour);
    glDeleteRenderbuffers(1, &m_depth);
    glDeleteTextures(1, &m_texture);
  }
  m_target = m_resolved = m_colour = m_depth = m_texture = 0;
}
void RenderTexture::Create() const {
  glGenTextures(1, &m_texture);
  glBindTexture(GL_TEXTURE_2D, m_texture);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, m_width, m_height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  SetFilters(wrap);
  glGenFramebuffers(1, &m_target);
  glBindFramebuffer(GL_FRAMEBUFFER, m_target);
  // Smoothed drawing goes into a renderbuffer, which can't be sampled; the texture stays behind
  // until Resolve.
  if (m_samples > 1) {
    glGenRenderbuffers(1, &m_colour);
    glBindRenderbuffer(GL_RENDERBUFFER, m_colour);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, m_samples, GL_RGBA8, m_width, m_height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, m_colour);
  } else {
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_texture, 0);
  }
  if (m_depthBits) {
    glGenRenderbuffers(1, &m_depth);
    glBindRenderbuffer(GL_RENDERBUFFER, m_depth);
    // Depth must have as many samples as colour, or the framebuffer is incomplete.
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, m_samples > 1 ? m_samples : 0,
                                     m_depthBits > 16 ? GL_DEPTH_COMPONENT24 : GL_DEPTH_COMPONENT16, m_width, m_height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, m_depth);
  }
  // New storage holds undefined contents, and glClear obeys the clip and the depth mask, so both
  // are set before it.
  gpu::NoClip();
  gpu::Use({.depth = gpu::Depth::Overwrite});
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}
void RenderTexture::Begin() const {
  if (!gpu::Available()) return;
  if (!m_target) Create();
  glBindFramebuffer(GL_FRAMEBUFFER, m_target);
  glViewport(0, 0, m_width, m_height);
}
void CopyTexture(const Texture& from, const base::Shared<RenderTexture>& to) {
  gpu::TargetKeeper keep;
  to->Begin();
  FillTarget(from);
}
// Asks the driver, which may grant another number than requested. A plain target reports 0, which
// becomes 1.
int SamplesOf(const RenderTexture& target) {
  gpu::TargetKeeper keep;
  target.Begin();
  int samples = 0;
  glGetIntegerv(GL_SAMPLES, &samples);
  return std::max(1, samples);
}
void FinishTarget(const RenderTexture& target) {
  gpu::TargetKeeper keep;
  const int samples = SamplesOf(target);
  // SamplesOf has put the former target back, so this one is bound again.
  target.Begin();
  const unsigned depth = GL_DEPTH_ATTACHMENT, colour = GL_COLOR_ATTACHMENT0;
  glInvalidateFramebuffer(GL_FRAMEBUFFER, 1, &depth);
  target.Resolve();
  // Only after Resolve has copied the colours. With one sample the attachment is the texture
  // itself, and discarding it would lose the picture.
  if (samples > 1) glInvalidateFramebuffer(GL_FRAMEBUFFER, 1, &colour);
}
void RenderTexture::Resolve() const {
  // Forgets pixels read back earlier, also for targets with one sample, so that Pixel fetches what
  // was drawn since.
  m_pixels = {};
  if (!gpu::Available() || !m_target || m_samples <= 1) return;
  gpu::TargetKeeper keep;
  if (!m_resolved) {
    glGenFramebuffers(1, &m_resolved);
    glBindFramebuffer(GL_FRAMEBUFFER, m_resolved);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_texture, 0);
  }
  // A blit is cut by the clip as well.
  gpu::NoClip();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, m_target);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, m_resolved);
  glBlitFramebuffer(0, 0, m_width, m_height, 0, 0, m_width, m_height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

}  // namespace engine
