/*
 * Turns the rectangles of each panel's PanelMesh into draw calls for one camera. Draw goes through
 * the panels twice: first FitScale and Prepare settle what each mesh holds, then, after the glyphs
 * are uploaded, DrawOne clips, fades and draws it. The two passes and the widgets talk through
 * flags in the mesh: FitScale sets reorder, while DrawOne takes upload and seen and resets them.
 * What lies behind the largest cover is left out, and ProgramFor picks the smallest shader that
 * can read a call's textures.
 */
#include "engine/core/object.h"
#include "engine/draw/camera.h"
#include "engine/draw/canvas.h"
#include "engine/draw/texture.h"
#include "engine/platform/window.h"
#include "engine/text/glyph_cache.h"
#include "engine/widgets/cover.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/panel_mesh.h"
#include "engine/widgets/widget.h"
#include "engine/widgets/widget_anchors.h"

namespace engine {
namespace {
const char* const kVertex = R"(
precision highp float;
layout(location = 0) in vec3 place;
layout(location = 1) in vec2 pictureAt;
layout(location = 2) in vec4 tint;
layout(location = 3) in uvec2 kind;
uniform mat4 toClip;
uniform float alpha;
out vec2 at;
out vec4 colour;
flat out uvec2 use;
void main() {
  gl_Position = toClip * vec4(place, 1.0);
  at = pictureAt;
  colour = vec4(tint.rgb * tint.a, tint.a) * alpha;
  use = kind;
}
)";
// One draw call shows parts of several textures. The bits of use.y are UiMesh::Look.
const char* const kFragment = R"(
precision highp float;
uniform sampler2D picture0, picture1, picture2, picture3, picture4, picture5, picture6, picture7;
in vec2 at;
in vec4 colour;
flat in uvec2 use;
out vec4 result;
const float sharp = -0.4;  // a smaller copy only where the picture is drawn at half its size or less
vec4 Read() {
#ifdef ONE
  return texture(picture0, at, sharp);
#else
  if (use.x == 0u) return texture(picture0, at, sharp);
  if (use.x == 1u) return texture(picture1, at, sharp);
#ifdef EIGHT
  if (use.x == 4u) return texture(picture4, at, sharp);
  if (use.x == 5u) return texture(picture5, at, sharp);
  if (use.x == 6u) return texture(picture6, at, sharp);
  if (use.x == 7u) return texture(picture7, at, sharp);
#endif
  return use.x == 2u ? texture(picture2, at, sharp) : texture(picture3, at, sharp);
#endif
}
void main() {
  vec4 c = (use.y & 4u) != 0u ? vec4(1.0) : Read();
  if ((use.y & 1u) != 0u) c.rgb *= c.a;
#ifndef SQUARE
  if ((use.y & 2u) != 0u) {
    float far = length(at - 0.5);
    c *= clamp((0.5 - far) / max(fwidth(far), 0.0001), 0.0, 1.0);
  }
#endif
  result = c * colour;
}
)";

// Each variant is built at its first use and kept until the program ends. One texture gives ONE,
// three give the variant with four samplers, five give EIGHT. square is for callers with a single
// texture and no circles, so it wins over the count.
const gpu::Program& ProgramFor(std::size_t textures, bool square = false) {
  static gpu::Program* programs[4];
  int kind = square ? 3 : textures <= 1 ? 0 : textures <= 4 ? 1 : 2;
  gpu::Program*& program = programs[kind];
  if (program) return *program;
  static const char* options[] = {"ONE", "", "EIGHT", "ONE SQUARE"};
  program = new gpu::Program("widgets", kVertex, kFragment, options[kind]);
  // The sampler numbers belong to the program and never change, so they are set once, while it is
  // in use.
  program->Use();
  for (int i = 0; i < 8; ++i) program->Set("picture" + std::to_string(i), i);
  return *program;
}

// A panel opens with all its pictures. After that, drawing doesn't wait for a picture that is still being read: it
// appears a moment later.
const Texture& AtHand(const Texture& texture, bool opens) {
  // Without a shown window nobody would see the picture appear later, so the real one is used even
  // if it isn't ready.
  return opens || texture.Ready() || !Window::IsShown() ? texture : *Texture::Clear();
}

// Rectangles that don't overlap give a width or height of 0, never a negative one, so callers can
// test the size.
Rect Meet(const Rect& a, const Rect& b) {
  float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(0.0f, std::min(a.Right(), b.Right()) - x), std::max(0.0f, std::min(a.Top(), b.Top()) - y)};
}
}  // namespace

// Draws all panels for a camera, in their order.
class PanelPainter final : public WidgetPainter {
 public:
  PanelPainter() { Use(this); }

  const Object* PanelOf(const Object& object) const override {
    auto panel = object.GetAbove<DrawPanel>();
    return panel ? panel->object.Get() : nullptr;
  }
  // The same number that Draw counts up for this panel, as both follow DrawPanel::InOrder. A panel
  // that isn't in the list gets 0, like the first one.
  int Rank(const Object& panel) const override {
    auto& all = DrawPanel::InOrder();
    auto it = std::find_if(all.begin(), all.end(), [&](auto* p) { return p->object.Get() == &panel; });
    return it == all.end() ? 0 : static_cast<int>(it - all.begin());
  }

  std::optional<Rect> Covered() const override {
    auto cover = Cover::Largest();
    return cover ? std::optional(cover->pixels) : std::nullopt;
  }

  void Draw(const Canvas& canvas) override {
    FollowAnchors();
    float w = canvas.camera.PixelWidth(), h = canvas.camera.PixelHeight();
    const Rect& area = canvas.camera.area;
    // The whole screen in pixels, seen from the camera's corner. A camera with area.x 0.5,
    // area.width 0.5 and 960 pixels gives x = 960 and a width of 960.
    Rect pixels{area.x * w / std::max(area.width, 1e-6f), area.y * h / std::max(area.height, 1e-6f), w, h};
    auto& panels = DrawPanel::InOrder();
    for (DrawPanel* panel : panels) {
      // The scale comes before Prepare, so that a new one is already in the mesh when the panel is
      // prepared.
      FitScale(*panel->m_mesh, canvas.toClip * panel->object->World(), pixels);
      panel->Prepare();
    }
    // Once for all panels: preparing any of them may add letters, and none may be drawn before
    // these are in the texture.
    GlyphCache::Upload();
    auto cover = Cover::Largest();
    // A cover hides only what its own camera draws.
    if (cover && cover->camera != &canvas.camera) cover.reset();
    int rank = 0;
    for (DrawPanel* panel : panels) {
      const bool covering = cover && cover->by->Panel().Get() == panel;
      // Panels before the covering one lie below it with all their rectangles, the covering panel
      // only with those before the cover's own. Afterwards the cover is reset, so later panels get
      // 0 and are drawn whole.
      const int below = covering ? panel->m_mesh->FirstOf(*cover->by) : cover ? All(*panel->m_mesh) : 0;
      DrawOne(canvas, *panel, rank++, pixels, {below, cover ? cover->pixels : Rect()});
      if (covering) cover.reset();
      // DrawOne may leave its last clip set, which would cut the effects too.
      gpu::NoClip();
      canvas.DrawEffects(*panel->object);
    }
  }

 private:
  struct Under {
    int count;    // the panel's first rectangles, which lie below a cover …
    Rect hidden;  // … and are hidden there
  };
  // Four vertices make one rectangle.
  static int All(const PanelMesh& mesh) { return static_cast<int>(mesh.vertices.size() / 4); }
  static void DrawOne(const Canvas& canvas, DrawPanel& panel, int rank, const Rect& pixels, const Under& under) {
    PanelMesh& mesh = *panel.m_mesh;
    mesh.CheckLayers();
    // One bit for each layer: a mask of 5 shows layers 0 and 2.
    auto shown = [&](const PanelMesh::Call& c) { return c.count > 0 && (canvas.mask >> c.layer & 1); };
    // This and the returns below come before upload and seen are taken, so a panel that isn't
    // visible keeps both for the first time it is really drawn.
    if (std::none_of(mesh.calls.begin(), mesh.calls.end(), shown)) return;
    float alpha = panel.FinalAlpha();
    if (alpha <= 0.002f) return;
    Rect visible = pixels;
    // Every clipping panel above narrows the area as well, so a panel can't show outside its
    // parents.
    for (const DrawPanel* p = &panel; p; p = p->Above())
      if (p->Clipping()) visible = Meet(visible, ClipOf(*p, canvas, pixels));
    if (visible.width < 0.5f || visible.height < 0.5f) return;

    Matrix toClip = canvas.ForPanel(rank) * panel.object->World();
    SnapToPixels(toClip, pixels);
    if (std::exchange(mesh.upload, false)) Upload(mesh);
    gpu::Use({.blend = gpu::Blend::Premultiplied, .depth = gpu::Depth::Test});
    const auto begin = [&](std::size_t textures, bool square = false) {
      const gpu::Program& program = ProgramFor(textures, square);
      program.Use();
      program.Set("toClip", toClip);
      program.Set("alpha", alpha);
    };
    const bool opens = !std::exchange(mesh.seen, true);
    // Draws the rectangles from…end inside one part of the screen. A call may lie on both sides of
    // the limit: with 10 rectangles below the cover, a call with first 6 and count 8 is drawn as
    // 6…10 and then as 10…14.
    const auto draw = [&](int from, int end, const Rect& part) {
      if (AreaOf(part) <= 0) return;
      gpu::Clip(part);
      for (auto& call : mesh.calls) {
        const int first = std::max(from, call.first), last = std::min(end, call.first + call.count);
        if (!shown(call) || first >= last) continue;
        if (gpu::ByProcessor()) {
          DrawApart(mesh, call, first, last, opens, [&](bool square) { begin(1, square); });
          continue;
        }
        begin(call.textures.size());
        for (std::size_t i = 0; i < call.textures.size(); ++i)
          AtHand(*call.textures[i], opens).Bind(static_cast<int>(i));
        mesh.geometry.Draw(first * 6, (last - first) * 6);
      }
    };
    // The lower rectangles go first, once for each strip around the hidden area, to keep the
    // drawing order. The rest then use the full visible area.
    if (under.count > 0)
      for (const Rect& part : Around(visible, under.hidden)) draw(0, under.count, part);
    draw(under.count, All(mesh), visible);
  }

  // A processor would read every texture of the call for each pixel, and compute a circle that isn't needed. So it gets
  // a call for each run with the same texture and shape.
  static void DrawApart(const PanelMesh& mesh, const PanelMesh::Call& call, int first, int last, bool opens,
                        auto begin) {
    // -1 means that the run hasn't needed a texture yet. Plain rectangles read none, so they join
    // any run. If rectangle 0 is plain, 1 and 2 read texture 3, and 3 reads texture 5, there are
    // two draws: 0…3 and 3…4.
    int texture = -1;
    bool square = true;
    const auto draw = [&](int end) {
      // Nothing has gathered yet, for example when the very first rectangle is round and differs
      // from the starting value of square.
      if (first >= end) return;
      begin(square);
      if (texture >= 0) AtHand(*call.textures[static_cast<std::size_t>(texture)], opens).Bind(0);
      mesh.geometry.Draw(first * 6, (end - first) * 6);
      // first is this function's own copy and moves on to where the next run starts.
      first = end;
    };
    for (int i = first; i < last; ++i) {
      const UiVertex& corner = mesh.vertices[static_cast<std::size_t>(i) * 4];
      if (corner.colour[3] == 0) continue;
      const bool reads = !(corner.look & UiMesh::Plain), even = !(corner.look & UiMesh::Round);
      const bool other = reads && corner.texture != texture;
      if (!other && even == square) continue;
      // If only plain rectangles came before and the shape is the same, the run goes on and takes
      // this texture.
      if (texture >= 0 || even != square) draw(i);
      if (reads) texture = corner.texture;
      square = even;
    }
    draw(last);
  }

  // Clip space runs from -1 to 1, so 0 lands in the middle of pixels. A w near 0 is replaced by 1
  // to avoid dividing by it.
  static Vector2 ToPixel(const Matrix& toClip, const Vector3& p, const Rect& pixels) {
    Vector4 c = toClip * Vector4{p.x, p.y, p.z, 1};
    float w = std::abs(c.w) < 1e-6f ? 1 : c.w;
    return {pixels.x + (c.x / w + 1) / 2 * pixels.width, pixels.y + (c.y / w + 1) / 2 * pixels.height};
  }
  // FinalClip holds a centre in x and y and a full size in z and w, hence the corners at ±0.5. The
  // result is the box around them, so a turned panel clips to more than its own shape.
  static Rect ClipOf(const DrawPanel& panel, const Canvas& canvas, const Rect& pixels) {
    Vector4 clip = panel.FinalClip();
    Matrix m = canvas.toClip * panel.object->World();
    Bounds box;
    for (float x : {-0.5f, 0.5f})
      for (float y : {-0.5f, 0.5f}) box.Add(ToPixel(m, {clip.x + clip.z * x, clip.y + clip.w * y}, pixels));
    return {box.low.x, box.low.y, box.Size().x, box.Size().y};
  }

  // Letters are drawn for the pixels of the screen, so the panel must lie on whole ones.
  static bool Upright(const Matrix& toClip) {
    // Neither turned nor in perspective. Otherwise no single shift could put the whole panel on
    // whole pixels.
    const float* m = toClip.m;
    return std::abs(m[1]) + std::abs(m[4]) < 1e-6f && std::abs(m[15] - 1) < 1e-6f;
  }
  static void SnapToPixels(Matrix& toClip, const Rect& pixels) {
    if (!Upright(toClip)) return;
    Vector2 origin = ToPixel(toClip, {}, pixels);
    // Clip space is 2 wide, so a pixel is 2 / width. An origin at 100.3 on 1920 pixels moves by
    // -0.3 * 2 / 1920.
    toClip.m[12] += (std::round(origin.x) - origin.x) * 2 / pixels.width;
    toClip.m[13] += (std::round(origin.y) - origin.y) * 2 / pixels.height;
  }
  // While a panel grows or shrinks its letters are stretched; they are redrawn when it rests.
  static void FitScale(PanelMesh& mesh, const Matrix& toClip, const Rect& pixels) {
    const float* m = toClip.m;
    // The length in pixels of one panel unit along each axis, of which the larger counts. With
    // m[0] = 0.002 and 1920 pixels, x gives 1.92.
    float scale = std::max(std::hypot(m[0] * pixels.width, m[1] * pixels.height),
                           std::hypot(m[4] * pixels.width, m[5] * pixels.height)) /
                  2;
    // A mesh without an earlier scale takes its first one at once. With scales 1, 1.1, 1.2, 1.2 in
    // a row, 1.2 is taken at its second appearance, when nothing moves any more. Scales under 0.01
    // are ignored, so a panel that shrinks away keeps its letters.
    bool rests = mesh.seenScale == 0 || std::abs(scale - mesh.seenScale) < 1e-4f * scale;
    mesh.seenScale = scale;
    if (!rests || scale < 0.01f || std::abs(scale - mesh.scale) < 1e-4f * scale) return;
    mesh.scale = scale;
    mesh.reorder = true;
  }
  static void Upload(PanelMesh& mesh) {
    mesh.geometry.SetVertices(mesh.vertices.data(), mesh.vertices.size() * sizeof(UiVertex), gpu::Usage::Dynamic);
    auto indices = static_cast<int>(mesh.vertices.size() / 4 * 6);
    if (indices <= mesh.geometry.Count()) return;
    // The indices depend only on a rectangle's number, so all meshes share one list that only
    // grows: 0 1 2 0 2 3, then 4 5 6 4 6 7. A mesh may get more than it has vertices for; DrawOne
    // draws only ranges that exist.
    static std::vector<std::uint32_t> order;
    for (auto i = static_cast<std::uint32_t>(order.size() / 6 * 4); order.size() < static_cast<std::size_t>(indices);
         i += 4)
      order.insert(order.end(), {i, i + 1, i + 2, i, i + 2, i + 3});
    mesh.geometry.SetIndices(std::span<const std::uint32_t>(order), gpu::Usage::Static);
  }
};
// Nothing here calls it by name; its constructor hands it over through Use.
static PanelPainter g_painter;

}  // namespace engine
