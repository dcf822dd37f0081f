/*
 * Draws the scene's depth as the sun sees it into one square texture, made on first use. The map
 * covers a circle of ground ahead of the camera, and the caller's draw function fills it using a
 * changed copy of the pass. The matrix and a flag are then put into the caller's own pass, so this
 * must run before whatever is to receive the shadows.
 */
#include "engine/world/shadow_map.h"

#include <epoxy/gl.h>

#include "engine/draw/draw_pass.h"
#include "engine/draw/gpu.h"
#include "engine/draw/gpu_device.h"
#include "engine/draw/shader.h"
#include "engine/world/look.h"

namespace engine {
namespace {
constexpr int kSize = 1024;
unsigned g_texture = 0, g_target = 0;

void Create() {
  glGenTextures(1, &g_texture);
  glActiveTexture(GL_TEXTURE0 + kShadowUnit);
  glBindTexture(GL_TEXTURE_2D, g_texture);
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT24, kSize, kSize);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  // Reading the texture gives the result of a depth comparison, not the depth.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  glGenFramebuffers(1, &g_target);
  glBindFramebuffer(GL_FRAMEBUFFER, g_target);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, g_texture, 0);
  unsigned none = GL_NONE;
  glDrawBuffers(1, &none);
}

struct Place {
  Vector3 middle;
  float reach;
};
// A circle on the ground, centred a little beyond the point that the camera looks at.
Place Seen(const DrawPass& pass) {
  // How far along the view the ground at height 0 lies: from 10 up with a fall of 0.5 it is 20,
  // which gives a reach of 23. A level or rising view counts as 30.
  float fall = -pass.forward.y, distance = fall > 0.05f ? pass.eye.y / fall : 30;
  distance = std::clamp(distance, 6.0f, 30.0f);
  Vector3 ahead = Vector3(pass.forward.x, 0, pass.forward.z).Normalised();
  return {pass.eye + pass.forward * distance + ahead * (distance * 0.33f), distance * 1.15f};
}
}  // namespace

void DrawShadowMap(DrawPass& pass, const std::function<void(const DrawPass&)>& draw) {
  gpu::TargetKeeper keep;
  if (!g_target) Create();
  glBindFramebuffer(GL_FRAMEBUFFER, g_target);
  glViewport(0, 0, kSize, kSize);
  auto [middle, reach] = Seen(pass);
  Quaternion turn = Quaternion::Look(-pass.look->toSun);
  // Moves by whole pixels of the map, or the edges would swim.
  float pixel = 2 * reach / kSize;
  // Rounded in the sun's own axes, where x and y run along the map; z is depth and needs no
  // rounding.
  Vector3 own = turn.Inverse() * middle;
  middle = turn * Vector3(std::floor(own.x / pixel) * pixel, std::floor(own.y / pixel) * pixel, own.z);
  DrawPass sun = pass;
  // The sun's eye stands 40 from the middle, so depths 1 to 80 take in 39 towards the sun and 40
  // beyond.
  sun.toClip = Matrix::Orthographic(reach, reach, 1, 80) *
               Matrix::Place(middle + pass.look->toSun * 40, turn, {1, 1, 1}).Inverse();
  sun.onlyDepth = true;
  sun.replacement = &Shader::Find("Depth");
  sun.number = NextPassNumber();
  gpu::NoClip();
  // Comes before the clearing, which has no effect while depth writing is off.
  gpu::Use({.blend = gpu::Blend::None, .depth = gpu::Depth::Write});
  glClear(GL_DEPTH_BUFFER_BIT);
  glEnable(GL_POLYGON_OFFSET_FILL);
  // Pushes depths back a little, more on slopes, or lit surfaces would shadow themselves in
  // stripes.
  glPolygonOffset(1.5f, 3);
  draw(sun);
  glDisable(GL_POLYGON_OFFSET_FILL);
  glActiveTexture(GL_TEXTURE0 + kShadowUnit);
  glBindTexture(GL_TEXTURE_2D, g_texture);
  glActiveTexture(GL_TEXTURE0);  // a texture made later mustn't be bound in its place
  pass.toSun = sun.toClip;
  pass.shadowMap = true;
}

}  // namespace engine
