#pragma once
#include <cstdint>
#include <future>
#include <vector>

#include "engine/core/math.h"
#include "engine/platform/resource.h"

namespace engine {

enum class Wrap : std::uint8_t { Clamp, Repeat };

// A picture, 32 bits a pixel: red, green, blue, alpha. The first row is the lowest one, as in texture coordinates.
class Texture : public Asset {
 public:
  Texture(int width, int height, std::vector<std::uint8_t> pixels = {});
  static base::Shared<Texture> Make(int width, int height, std::vector<std::uint8_t> pixels);
  static base::Shared<Texture> Decode(std::string_view bytes);  // PNG or JPEG; null for damaged bytes
  // The same, but the pixels of a large picture are read by another thread; whoever needs them earlier waits.
  static base::Shared<Texture> Open(std::string bytes, bool premultiply = false);
  static const base::Shared<Texture>& White();  // one white pixel
  static const base::Shared<Texture>& Clear();  // one transparent pixel
  static const base::Shared<Texture>& Dot();    // a soft round one, for sparks and smoke
  ~Texture() override;

  int Width() const { return m_width; }
  int Height() const { return m_height; }
  bool Ready() const;  // false while another thread reads its pixels
  const std::vector<std::uint8_t>& Pixels() const;
  Color Pixel(int x, int y) const;  // outside the picture `wrap` decides
  void SetPixels(std::vector<std::uint8_t> pixels);
  void SetRows(int first, int count, const std::uint8_t* pixels);  // replaces some rows
  std::string ToPng() const;

  Wrap wrap = Wrap::Clamp;
  bool premultiplied = false;  // already multiplied by alpha
  bool mipmaps = false;        // keeps it clean when drawn much smaller; set before it is first drawn

  void Bind(int unit) const;  // for drawing

 protected:
  int m_width = 0, m_height = 0;
  mutable unsigned m_texture = 0;
  mutable bool m_waiting = false;  // its pixels aren't on the card yet
  mutable std::vector<std::uint8_t> m_pixels;

 private:
  void AwaitPixels() const;
  mutable std::future<std::vector<std::uint8_t>> m_coming;
};

// A texture that cameras draw into.
class RenderTexture final : public Texture {
 public:
  // samples > 1 smooths the edges; Resolve() then brings the picture into the texture.
  RenderTexture(int width, int height, int depthBits, int samples);
  static base::Shared<RenderTexture> Make(int width, int height, int depthBits = 24, int samples = 1);
  ~RenderTexture() override;
  void Release();  // frees its memory at once; drawing into it allocates it again

  void Begin() const;    // from here on everything is drawn into it
  void Resolve() const;  // what was drawn can be read as a texture

 private:
  void Create() const;
  int m_depthBits, m_samples;
  mutable unsigned m_target = 0, m_resolved = 0, m_colour = 0, m_depth = 0;
};
void CopyTexture(const Texture& from, const base::Shared<RenderTexture>& to);  // stretched to its size

}  // namespace engine
