// Takes the pictures of people, monsters and places that screens show: portraits CONTENT LIST [part of a name]
// LIST says which; its head explains how.
#include <SDL_image.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/core/math.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/draw/gpu.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/platform/window.h"
#include "engine/world/animator.h"
#include "engine/world/figure.h"
#include "engine/world/look.h"
#include "engine/world/scenery.h"

namespace {
using namespace engine;
namespace fs = std::filesystem;

// Turns each usable line of a list into one picture file. The main function parses a line into an
// order, and Take builds a stage for it, places the camera, draws and saves. The numbers in an
// order change meaning with its kind: for a figure or a map, reach is the extent that fills the
// view, while for a view it is how far the eye stands back. Quality settings are global, so Take
// puts them back to their defaults after each picture.
struct Order {
  std::string file, kind, subject;
  int width = 0, height = 0;
  float centre = 0, reach = 0, yaw = 0, x = 0, z = 0;
};

// Brings colours back from "multiplied by alpha", which is what smooth edges over nothing give.
base::Shared<Texture> Plain(const Texture& picture) {
  std::vector<std::uint8_t> pixels = picture.Pixels();
  // Clear pixels would divide by zero and solid ones need no change. A value of 64 at alpha 128
  // becomes 127; the cap catches values that exceed their alpha.
  for (std::size_t i = 0; i < pixels.size(); i += 4)
    if (const int alpha = pixels[i + 3]; alpha > 0 && alpha < 255)
      for (std::size_t k = i; k < i + 3; ++k) pixels[k] = std::uint8_t(std::min(255, pixels[k] * 255 / alpha));
  return Texture::Make(picture.Width(), picture.Height(), std::move(pixels));
}

// Whole views have no holes, and are much smaller so.
void SaveJpeg(const Texture& picture, const std::string& file) {
  const int row = picture.Width() * 4;
  std::vector<std::uint8_t> pixels;
  // The texture keeps its bottom row first and a JPEG starts at the top, so rows are copied in
  // reverse.
  for (int y = picture.Height() - 1; y >= 0; --y)
    pixels.insert(pixels.end(), &picture.Pixels()[std::size_t(y) * row], &picture.Pixels()[std::size_t(y) * row] + row);
  // The surface borrows these pixels without copying them, so the vector has to outlive it.
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), picture.Width(), picture.Height(), 32, row,
                                                            SDL_PIXELFORMAT_RGBA32);
  if (IMG_SaveJPG(surface, file.c_str(), 88)) throw std::runtime_error(file + ": " + IMG_GetError());
  SDL_FreeSurface(surface);
}

void Take(const Order& order, const fs::path& content) {
  const auto stage = Object::Make("Stage");
  const auto camera = Object::Make("Camera", stage)->Add<Camera>();
  camera->target = RenderTexture::Make(order.width, order.height, 24, 4);
  if (order.kind == "figure") {
    Look::World() = Look::Stage();
    Quality::Settings().shadows = Shadows::None;
    const auto figure = Figure::Dress(order.subject, stage);
    if (!figure) throw std::runtime_error(order.file + ": there is no figure " + order.subject);
    figure->object->SetRotation(Quaternion::Euler(0, 180 - order.yaw, 0));
    if (const auto animator = figure->object->Get<Animator>()) {
      // Sets the pose at once, as the frame run before drawing has no duration.
      animator->Play("std");
      animator->Evaluate();
    }
    // From afar with a long lens, so that noses stay small.
    camera->fieldOfView = 12;
    // Half the reach over the tangent of half the field of view: a reach of 2 puts the camera
    // about 9.5 away. It is raised by .12 of that distance and looks down at the same slope, so it
    // still aims at the centre height.
    const float distance = order.reach / 2 / std::tan(6 * 3.14159265f / 180);
    camera->object->SetPosition({0, order.centre + distance * .12f, -distance});
    camera->object->SetRotation(Quaternion::Look({0, -.12f, 1}));
    camera->far = distance * 3;
  } else {
    const auto scenery = Object::Make("Scenery", stage)->Add<Scenery>();
    scenery->SetZone(order.subject);
    if (order.kind == "map") {  // north, which is +z, is up
      Quality::Settings().fog = false;
      camera->fieldOfView = 2;
      // So narrow a view from so high is almost free of perspective: a reach of 100 gives a height
      // of about 2865. The near and far planes then keep only what lies between 30 above and 10
      // below zero, which also spends the depth range where it counts. Fog is off because of this
      // distance.
      const float distance = order.reach / 2 / std::tan(3.14159265f / 180);
      camera->object->SetPosition({order.x, distance, order.z});
      camera->object->SetRotation(Quaternion::Look({0, -1, 0}, {0, 0, 1}));
      camera->near = distance - 30;
      camera->far = distance + 10;
    } else {
      camera->clear = Clear::Sky;
      camera->fieldOfView = 42;
      const Vector3 forward = Quaternion::Euler(0, order.yaw, 0) * Vector3(0, 0, 1);
      // The eye stands reach behind the point and centre above the ground. With yaw 0, point (10,
      // 20), reach 8 and centre 3 it is at (10, 3, 12) and looks at (10, 1.5, 26).
      const Vector3 eye = Vector3(order.x, 0, order.z) - forward * order.reach + Vector3(0, order.centre, 0);
      camera->object->SetPosition(eye);
      camera->object->SetRotation(Quaternion::Look(Vector3(order.x, 1.5f, order.z) + forward * 6 - eye));
      camera->near = .3f;
      camera->far = 200;
    }
  }
  Window::Frame(0);
  camera->Draw();
  camera->target->Resolve();
  const fs::path file = content / order.file;
  fs::create_directories(file.parent_path());
  if (order.kind == "view") SaveJpeg(*camera->target, file.string() + ".jpg");
  else std::ofstream(file.string() + ".png", std::ios::binary) << Plain(*camera->target)->ToPng();
  Destroy(stage);
  Window::Frame(0);
  // Shadows or fog switched off for this picture must not stay off for the next.
  Quality::Settings() = {};
}
}  // namespace

// An exception ends the whole run with 1, but pictures already written remain. Wrong usage gives
// 2.
int main(int count, char** words) try {
  if (count < 3) {
    std::puts("portraits CONTENT LIST [part of a name]");
    return 2;
  }
  const fs::path content = words[1];
  Resource::AddFolder(content.string());
  if (!Window::Open({.width = 64, .height = 64, .offScreen = true})) return 1;
  std::ifstream list(words[2]);
  int taken = 0;
  for (std::string text; std::getline(list, text);) {
    std::istringstream line(text.substr(0, text.find('#')));
    Order order;
    // Blank lines, pure comments and lines without all seven leading fields are passed over
    // silently.
    if (!(line >> order.file >> order.kind >> order.width >> order.height >> order.centre >> order.reach >> order.yaw))
      continue;
    if (order.kind != "figure") line >> order.x >> order.z;
    // The subject is the rest of the line, so it may contain spaces.
    std::getline(line >> std::ws, order.subject);
    if (count > 3 && order.file.find(words[3]) == std::string::npos) continue;
    Take(order, content);
    ++taken;
  }
  std::printf("%d pictures\n", taken);
  std::fflush(stdout);
  // Leaves without running destructors or flushing streams, hence the flush just before.
  std::_Exit(0);
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
