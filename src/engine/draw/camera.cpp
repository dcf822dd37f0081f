/*
 * Draws the enabled cameras in each frame, from low to high depth, and converts between world,
 * viewport and screen positions. Camera::Draw builds a DrawPass, and DrawInto collects the
 * renderers that the pass meets and draws them. A perspective camera draws a world with shadows
 * and sky; an orthographic one draws flattened models together with the widgets of the painter in
 * g_painter. With bloom, or when widgets hide most of the view, the world first goes into a
 * picture of its own, from which the visible parts are copied. g_screenIsOld makes the first use
 * of the screen in a frame clear it.
 */
#include "engine/draw/camera.h"

#include <epoxy/gl.h>

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/object.h"
#include "engine/draw/canvas.h"
#include "engine/draw/draw_pass.h"
#include "engine/draw/gpu.h"
#include "engine/draw/gpu_device.h"
#include "engine/draw/post.h"
#include "engine/draw/renderer.h"
#include "engine/draw/shader.h"
#include "engine/draw/texture.h"
#include "engine/platform/window.h"
#include "engine/world/figure.h"
#include "engine/world/look.h"
#include "engine/world/shadow_map.h"
#include "engine/world/spots.h"

namespace engine {
namespace {
// Never freed, so that cameras which are disabled while the program ends still find the list. It
// holds plain pointers: Disabled must take out what Enabled put in.
std::vector<Camera*>& Active() {
  static auto* all = new std::vector<Camera*>;
  return *all;
}
}  // namespace

// Counts from 1. A pass that is copied and then changed takes a new number, as in DrawFlat and
// DrawEffects.
long NextPassNumber() {
  static long last = 0;
  return ++last;
}

void Camera::Enabled() { Active().push_back(this); }
void Camera::Disabled() { std::erase(Active(), this); }
base::Ptr<Camera> Camera::Main() {
  for (Camera* c : Active())
    if (c->object->tag == "MainCamera") return c;
  return nullptr;
}
// upper_bound puts a camera behind those of equal depth, so these keep the order in which they
// were enabled. The result is valid until the next call, which rewrites it.
const std::vector<Camera*>& Camera::InOrder() {
  static std::vector<Camera*> order;  // keeps its memory from frame to frame
  order.clear();
  for (Camera* c : Active())
    order.insert(std::upper_bound(order.begin(), order.end(), c, [](auto* a, auto* b) { return a->depth < b->depth; }),
                 c);
  return order;
}

// --- where things are

Rect Camera::PixelArea() const {
  auto width = static_cast<float>(target ? target->Width() : Screen::Width());
  auto height = static_cast<float>(target ? target->Height() : Screen::Height());
  return {area.x * width, area.y * height, area.width * width, area.height * height};
}
float Camera::PixelWidth() const { return PixelArea().width; }
float Camera::PixelHeight() const { return PixelArea().height; }
Matrix Camera::Projection() const {
  Rect pixels = PixelArea();
  float aspect = pixels.height > 0 ? pixels.width / pixels.height : 1;
  return orthographic ? Matrix::Orthographic(size * aspect, size, near, far)
                      : Matrix::Perspective(fieldOfView, aspect, near, far);
}
// The object's scale is left out, so scaling a camera's object doesn't change its picture.
Matrix Camera::View() const { return Matrix::Place(object->Position(), object->Rotation(), {1, 1, 1}).Inverse(); }

Vector3 Camera::WorldToViewport(const Vector3& world) const {
  Vector3 own = object->Rotation().Inverse() * (world - object->Position());  // as View() would, but cheaply
  Vector4 clip = Projection() * Vector4{own.x, own.y, own.z, 1};
  // A point in the camera's own plane has w = 0; the tiny value avoids a division by zero. The
  // returned z is the distance ahead of the camera, negative behind it, and not a depth buffer
  // value.
  float w = std::abs(clip.w) < 1e-6f ? 1e-6f : clip.w;
  return {clip.x / w * 0.5f + 0.5f, clip.y / w * 0.5f + 0.5f, own.z};
}
Vector3 Camera::ViewportToWorld(const Vector3& viewport) const {
  Matrix projection = Projection();
  // Undoes the projection without inverting the matrix: perspective divided by the distance, so it
  // is multiplied back in, while orthographic didn't. With m[0] = 2, viewport x 0.75 at distance
  // 10 gives 0.5 * 10 / 2 = 2.5 to the right. This holds only for a projection centred on the
  // viewing axis.
  float depth = orthographic ? 1 : viewport.z;
  Vector3 own((viewport.x * 2 - 1) * depth / projection.m[0], (viewport.y * 2 - 1) * depth / projection.m[5],
              viewport.z);
  return Matrix::Place(object->Position(), object->Rotation(), {1, 1, 1}).Point(own);
}
Vector3 Camera::WorldToScreen(const Vector3& world) const {
  Rect pixels = PixelArea();
  Vector3 v = WorldToViewport(world);
  return {pixels.x + v.x * pixels.width, pixels.y + v.y * pixels.height, v.z};
}
Vector3 Camera::ScreenToWorld(const Vector3& pixel) const {
  Rect pixels = PixelArea();
  return ViewportToWorld({(pixel.x - pixels.x) / pixels.width, (pixel.y - pixels.y) / pixels.height, pixel.z});
}
Ray Camera::ScreenRay(Vector2 pixel) const {
  // Two points one unit apart in depth give the direction for both kinds of projection. The ray
  // starts on the near plane, not at the camera.
  Vector3 from = ScreenToWorld({pixel.x, pixel.y, near}), to = ScreenToWorld({pixel.x, pixel.y, near + 1});
  return {from, (to - from).Normalised()};
}

// False when the whole box lies behind one of the six sides.
static bool Meets(const Matrix& toClip, const Bounds& box) {
  if (box.Empty()) return false;
  Vector3 middle = box.Centre(), half = box.Size() * 0.5f;
  auto& m = toClip.m;
  for (int side = 0; side < 6; ++side) {
    int row = side / 2;
    float sign = side & 1 ? -1.0f : 1.0f;
    // The matrix is stored by columns. A point is inside when w + x and w - x are both at least 0,
    // and likewise for y and z; each side adds or subtracts one row to or from the w row to get
    // its plane.
    Vector3 normal(m[3] + sign * m[row], m[7] + sign * m[4 + row], m[11] + sign * m[8 + row]);
    // How far the box extends along the normal. Only the sign of the sum below counts, so the
    // normal needs no unit length. A box near a corner of the view may pass although it is
    // outside.
    float reach = std::abs(normal.x) * half.x + std::abs(normal.y) * half.y + std::abs(normal.z) * half.z;
    if (Dot(normal, middle) + m[15] + sign * m[12 + row] + reach < 0) return false;
  }
  return true;
}
bool Camera::Sees(const Bounds& box) const { return Meets(Projection() * View(), box); }

// --- drawing

namespace {
struct Seen {
  const Renderer* renderer;
  int queue;
  float distance;
};
int Queue(const Renderer& r) {
  auto& material = r.SharedMaterial();
  // A material's own queue goes before its shader's; 0 means that it has none. From 2500 on, a
  // queue counts as see-through in the functions below.
  return !material ? 2000 : material->renderQueue ? material->renderQueue : material->UsedShader().queue;
}

// What the pass sees: solid things by shader order, then see-through ones from far to near.
std::vector<Seen> Collect(const DrawPass& pass) {
  std::vector<Seen> seen;
  for (Renderer* r : Renderer::All()) {
    if (!(pass.mask >> r->object->Layer() & 1)) continue;
    Bounds box = r->WorldBounds();
    if (box.Empty()) continue;
    // Half the size is added on each side: a skinned box from 0 to 2 is tested as -1 to 3.
    Vector3 more = box.Size() * 0.5f;  // things that a figure holds reach out of its box
    if (!Meets(pass.toClip, r->IsSkinned() ? Bounds{box.low - more, box.high + more} : box)) continue;
    // The distance is measured along the viewing direction, not straight to the eye.
    seen.push_back({r, Queue(*r), Dot(box.Centre() - pass.eye, pass.forward)});
  }
  std::stable_sort(seen.begin(), seen.end(), [](auto& a, auto& b) {
    if (a.queue != b.queue) return a.queue < b.queue;
    return a.queue >= 2500 && a.distance > b.distance;
  });
  return seen;
}

// Draws a queue's figures together, as similar ones share a draw call.
void DrawSolid(std::span<const Seen> seen, const DrawPass& pass) {
  std::vector<const Figure*> figures;
  // Needs `seen` sorted by queue. The inner loop moves i past one queue; other renderers are drawn
  // on the way, its figures together at the end.
  for (std::size_t i = 0; i < seen.size();) {
    const int queue = seen[i].queue;
    figures.clear();
    for (; i < seen.size() && seen[i].queue == queue; ++i)
      if (auto* figure = dynamic_cast<const Figure*>(seen[i].renderer)) figures.push_back(figure);
      else seen[i].renderer->Draw(pass);
    Figure::DrawAll(figures, pass);
  }
}

std::span<const Seen> Solid(std::span<const Seen> all) {
  // Relies on Collect's order, where everything see-through comes last. The span points into the
  // caller's storage, which must outlive it.
  return all.first(std::ranges::find_if(all, [](auto& s) { return s.queue >= 2500; }) - all.begin());
}

void DrawShadows(DrawPass& pass, std::span<const Seen> seen) {
  const bool anythingSolid = !Solid(seen).empty();  // else nothing shows a shadow
  // Collects anew for the sun's pass, since things outside the camera's view can cast shadows into
  // it. The temporary list lives until DrawSolid has returned.
  if (anythingSolid && !pass.replacement && !pass.parallel && Quality::Settings().shadows == Shadows::Map)
    DrawShadowMap(pass, [&](const DrawPass& sun) { DrawSolid(Solid(Collect(sun)), sun); });
}

// Other cameras draw over the present picture.
bool Fills(const Camera& camera) { return camera.clear == Clear::Sky || camera.clear == Clear::Colour; }

void DrawWorld(const DrawPass& pass, const Camera& camera, std::span<const Seen> seen) {
  const auto solid = Solid(seen);
  DrawSolid(solid, pass);
  if (!pass.replacement && Fills(camera) && Quality::Settings().shadows == Shadows::Spots) {
    std::vector<const Renderer*> standing;
    for (auto& s : solid) standing.push_back(s.renderer);
    DrawSpots(pass, standing);
  }
  // The sky comes after the solid things and before the see-through ones, which have to blend with
  // it.
  if (camera.clear == Clear::Sky && !pass.replacement) DrawSky(*pass.look);
  for (auto& s : seen.subspan(solid.size())) s.renderer->Draw(pass);
}

WidgetPainter* g_painter = nullptr;
constexpr float kRankStep = 6e-7f;  // five of the smallest steps of the depth buffer

// All models below an object with the tag "OneFigure" lie at its depth: a rider with its mount, for example.
const Object& WholeOf(const Object& model) {
  for (auto above = model.Parent(); above; above = above->Parent())
    if (above->tag == "OneFigure") return *above;
  return model;
}

// Models use the near half of the depth range while they are drawn, then lie flat in the far half, with the widgets.
void DrawFlat(const Canvas& canvas, const DrawPass& pass) {
  struct Standing {
    const Renderer* renderer;
    const Object* root;
    float z;
  };
  std::vector<Standing> solid;
  for (auto& s : Collect(pass)) {
    const Object& root = WholeOf(s.renderer->Root());
    // The root's depth stands for the whole model. See-through renderers are only noted here, with
    // their panel; DrawEffects draws them later.
    if (s.queue < 2500) solid.push_back({s.renderer, &root, pass.toClip.Point(root.Position()).z});
    else canvas.effects.push_back({s.renderer, g_painter ? g_painter->PanelOf(*s.renderer->object) : nullptr});
  }
  // From far to near, as a greater z is farther away.
  std::stable_sort(solid.begin(), solid.end(), [](auto& a, auto& b) { return a.z > b.z; });
  DrawPass flat = pass;
  flat.replacement = &Shader::Find("Flat");
  flat.number = NextPassNumber();
  for (std::size_t i = 0; i < solid.size();) {
    auto end = i;
    while (end < solid.size() && solid[end].root == solid[i].root) ++end;
    auto* panel = g_painter ? g_painter->PanelOf(*solid[i].root) : nullptr;
    float rank = panel ? static_cast<float>(g_painter->Rank(*panel)) + 0.5f : -0.5f;
    // Gives the depth that ForPanel gives to widgets: z from -1 to 1 lands in 0.5 to 1, and each
    // rank comes nearer by half a kRankStep. The extra 0.5 puts a model between its panel and the
    // next rank; without a panel it lies behind rank 0.
    float depth = std::clamp(solid[i].z * 0.25f + 0.75f - rank * kRankStep * 0.5f, 0.5f, 1.0f);
    gpu::DepthRange(0, 0.5f);
    // The first drawing uses real depths, so that the model's parts hide each other; the second,
    // with the "Flat" shader, gives the whole model a single depth.
    for (auto k = i; k < end; ++k) solid[k].renderer->Draw(pass);
    gpu::DepthRange(depth, depth);
    for (auto k = i; k < end; ++k) solid[k].renderer->Draw(flat);
    i = end;
  }
  gpu::DepthRange(0, 1);
}
}  // namespace

void WidgetPainter::Use(WidgetPainter* painter) { g_painter = painter; }

// With the full depth range, the buffer gets z * 0.25 + 0.75 - rank * kRankStep / 2, the formula
// of DrawFlat. The two must change together, or models and panels would no longer sort correctly.
Matrix Canvas::ForPanel(int rank) const {
  Matrix squeeze;  // maps the projection's depth to 0…1, the far half of the buffer
  squeeze.m[10] = 0.5f;
  squeeze.m[14] = 0.5f - static_cast<float>(rank) * kRankStep;
  return squeeze * toClip;
}
void Canvas::DrawEffects(const Object* panel) const {
  DrawPass own = pass;
  own.flat = true;
  own.toClip = ForPanel(panel && g_painter ? g_painter->Rank(*panel) : 0);
  own.number = NextPassNumber();
  // Drawing happens inside the predicate, so each effect is drawn once and then leaves the list;
  // those of other panels stay for a later call.
  std::erase_if(effects, [&](auto& e) {
    if (e.panel != panel) return false;
    e.renderer->Draw(own);
    return true;
  });
}

// Splits what is visible into a lower and an upper strip of full width and a left and a right
// piece between them. For 100 by 50 with 60 by 30 hidden at (20, 10), these are 100 by 10 twice
// and 20 by 30 twice. Pieces may be empty; without an overlap the first is the whole area.
std::array<Rect, 4> Around(const Rect& all, const Rect& hidden) {
  const float left = std::clamp(hidden.x, all.x, all.Right()), right = std::clamp(hidden.Right(), left, all.Right());
  const float low = std::clamp(hidden.y, all.y, all.Top()), high = std::clamp(hidden.Top(), low, all.Top());
  if (left >= right || low >= high) return {all};
  return {{{all.x, all.y, all.width, low - all.y},
           {all.x, high, all.width, all.Top() - high},
           {all.x, low, left - all.x, high - low},
           {right, low, all.Right() - right, high - low}}};
}

namespace {
// Whether most of the picture is hidden: then it is enough to redraw the visible border every few frames.
bool IsGlimpse(const Rect& all, const Rect& hidden) { return AreaOf(hidden) > 0.7f * AreaOf(all); }
constexpr long kGlimpseFrames = 6;

// Sets the nearest depth where widgets will hide the picture, so that nothing is drawn there.
void LeaveOut(const Rect& hidden) {
  if (AreaOf(hidden) <= 0) return;
  // The clear depth is lasting GL state, so it goes back to 1 for later clears. The clip stays on
  // `hidden`; DrawInto sets it back.
  glClearDepthf(0);
  gpu::Clip(hidden);
  glClear(GL_DEPTH_BUFFER_BIT);
  glClearDepthf(1);
}
bool Contains(const Rect& all, const Rect& part) {
  return all.x <= part.x && all.y <= part.y && all.Right() >= part.Right() && all.Top() >= part.Top();
}

// The screen is cleared when the first camera draws on it: a shadow map before that costs no change of target.
bool g_screenIsOld = true;
void Begin(const RenderTexture& to) {
  to.Begin();
  // The flag is only reset when the target is the screen, so drawing into a texture first doesn't
  // use up the clearing.
  if (&to != ScreenTarget().Get() || !std::exchange(g_screenIsOld, false)) return;
  // glClear obeys the scissor and the write masks, so both are opened first.
  gpu::NoClip();
  gpu::Use({.blend = gpu::Blend::None, .depth = gpu::Depth::Overwrite});
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}
}  // namespace

void Camera::DrawInto(const RenderTexture& to, DrawPass& pass, const Rect& hidden) const {
  const bool world = !orthographic || pass.replacement;
  std::vector<Seen> seen;
  if (world) {
    seen = Collect(pass);
    // Comes before Begin(to), as the shadow map has a target of its own.
    DrawShadows(pass, seen);
  }
  Begin(to);
  const Rect pixels = PixelArea();
  glViewport(static_cast<int>(pixels.x), static_cast<int>(pixels.y), static_cast<int>(pixels.width),
             static_cast<int>(pixels.height));
  gpu::Clip(pixels);
  gpu::Use({.blend = gpu::Blend::None, .depth = gpu::Depth::Overwrite});
  // Clearing must come before LeaveOut, whose depths it would otherwise wipe out. Cameras that
  // don't fill the picture clear the depth at most.
  if (clear != Clear::Nothing) {
    glClearColor(background.r, background.g, background.b, background.a);
    glClear(Fills(*this) ? GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT : GL_DEPTH_BUFFER_BIT);
  }
  if (world) {
    LeaveOut(hidden);
    gpu::Clip(pixels);
    DrawWorld(pass, *this, seen);
  } else {
    Canvas canvas{*this, pass.toClip, mask, pass, {}};
    DrawFlat(canvas, pass);
    if (g_painter) g_painter->Draw(canvas);
    while (!canvas.effects.empty()) canvas.DrawEffects(canvas.effects.front().panel);
  }
  gpu::NoClip();
}

void Camera::DrawApart(const RenderTexture& like, DrawPass& pass, const Rect& hidden, const Bloom* bloom) {
  auto& [picture, glow, leftOut, until] = m_apart;
  const bool fits = picture && picture->Width() == like.Width() && picture->Height() == like.Height();
  // The old picture serves again while it fits and everything it left out is still hidden. Drawn
  // in frame 100, it is used up to frame 105 and renewed in 106. If the hidden area shrinks or
  // moves, it is redrawn at once.
  if (fits && IsGlimpse(PixelArea(), hidden) && Contains(hidden, leftOut) && Time::FrameCount() < until) return;
  if (!fits) picture = RenderTexture::Make(like.Width(), like.Height(), 24, SamplesOf(like));
  DrawInto(*picture, pass, hidden);
  FinishTarget(*picture);
  glow = bloom ? &GlowOf(*bloom, *picture) : nullptr;
  leftOut = hidden;
  until = Time::FrameCount() + kGlimpseFrames;
}

void Camera::Draw(std::string_view replacement) {
  std::vector<CameraEffect*> hooks;
  for (auto& c : object->Components())
    if (auto* hook = dynamic_cast<CameraEffect*>(c.get()); hook && c->IsActive()) hooks.push_back(hook);
  // Runs before the area, the position and the matrices are read below, so a hook can still change
  // the camera for this frame.
  for (auto* hook : hooks) base::Guarded("BeforeCamera", [&] { hook->BeforeCamera(*this); });
  auto& to = target ? target : ScreenTarget();
  if (!gpu::Available() || !to) return;

  const Rect pixels = PixelArea();
  const Quaternion turn = object->Rotation();
  DrawPass pass{.camera = this,
                .look = orthographic ? &Look::Stage() : &Look::World(),
                .replacement = replacement.empty() ? nullptr : &Shader::Find(replacement),
                .toClip = Projection() * View(),
                .eye = object->Position(),
                .right = turn * Vector3(1, 0, 0),
                .up = turn * Vector3(0, 1, 0),
                .forward = turn * Vector3(0, 0, 1),
                .mask = mask,
                .time = Time::Now(),
                .parallel = orthographic,
                .number = NextPassNumber()};
  // Only a perspective camera on the screen lies behind the widgets. If they cover its whole area,
  // nothing is drawn and the CameraImage hooks aren't called either.
  const bool behind = !orthographic && !target && g_painter;
  const Rect hidden = behind ? g_painter->Covered().value_or(Rect()) : Rect();
  if (Contains(hidden, pixels)) return;

  auto bloom = object->Get<Bloom>();
  const bool glows = bloom && bloom->IsActive() && Quality::Settings().bloom;
  if (!pass.replacement && Fills(*this) && (glows || IsGlimpse(pixels, hidden))) {
    DrawApart(*to, pass, hidden, glows ? bloom.Get() : nullptr);
    Begin(*to);
    for (const Rect& part : Around(pixels, hidden)) {
      if (AreaOf(part) <= 0) continue;
      gpu::Clip(part);
      DrawPicture(*m_apart.picture, m_apart.glow);
    }
    gpu::NoClip();
  } else {
    DrawInto(*to, pass, hidden);
  }
  for (auto* hook : hooks) {
    // One texture shared by all cameras, made anew when the target's size differs. Each hook sees
    // the result of the one before; if it returns false, the picture stays as it was.
    static auto* between = new base::Shared<RenderTexture>;
    if (!*between || (*between)->Width() != to->Width() || (*between)->Height() != to->Height())
      *between = RenderTexture::Make(to->Width(), to->Height(), 0);
    to->Resolve();
    bool filled = false;
    base::Guarded("CameraImage", [&] { filled = hook->CameraImage(*to, *between); });
    // The hook may have drawn into another target, so this one is begun again before the copy.
    to->Begin();
    if (filled) FillTarget(**between);
  }
  if (target) target->Resolve();
}

static const FrameStep g_draw(Step::Draw, [] {
  if (!Window::Draws()) return;
  gpu::Drawn() = {};
  g_screenIsOld = true;
  // IsActive is asked again for each camera, as a hook of an earlier one may have switched it off.
  for (Camera* c : Camera::InOrder())
    if (c->IsActive()) base::Guarded("camera", [&] { c->Draw(); });
  if (auto screen = ScreenTarget()) {
    if (g_screenIsOld) Begin(*screen);  // there was no camera
    FinishTarget(*screen);
  }
});

DESCRIBE(Camera) {
  type.Member("orthographic", &T::orthographic).Member("size", &T::size).Member("fieldOfView", &T::fieldOfView);
  type.Member("near", &T::near).Member("far", &T::far).Member("clear", &T::clear).Member("area", &T::area);
  type.Member("background", &T::background).Member("mask", &T::mask).Member("depth", &T::depth);
}
COMPONENT(Bloom, threshhold, intensity, blurSize, blurIterations)

}  // namespace engine
