// Draws effects at several moments, one row for each: effect_sheet FILE.png Common/Hit UI/Eff_UI_ShiBai …
// Those below "UI/" stand on a dark screen, the others around a figure, seen as in the game.
#include <cstdio>
#include <fstream>

#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/draw/mesh.h"
#include "engine/draw/renderer.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/platform/window.h"
#include "engine/templates/template.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/world/figure.h"
#include "engine/world/scenery.h"
#include "ui/ui.h"

namespace {

constexpr int Size = 200;
// Seconds since the effect was made, one column for each. They have to rise, since Draw moves time
// only forward.
constexpr float Moments[] = {0.04f, 0.12f, 0.24f, 0.4f, 0.6f, 0.9f, 1.3f, 1.9f};
constexpr int Count = std::size(Moments);

// The picture of all effects, with four bytes to a pixel. rows has to stand before pixels, whose
// size is worked out from it.
struct Sheet {
  int rows;
  std::vector<std::uint8_t> pixels = std::vector<std::uint8_t>(std::size_t(rows) * Size * Size * Count * 4);
  void Add(const Texture& picture, int column, int row) {  // rows count from the top, pixels from the bottom
    for (int y = 0; y < Size; ++y) {
      const std::size_t to = (std::size_t(rows - 1 - row) * Size + y) * Size * Count + std::size_t(column) * Size;
      std::copy_n(&picture.Pixels()[std::size_t(y) * Size * 4], Size * 4, &pixels[to * 4]);
    }
  }
};

void Draw(const std::string& path, int row, Sheet& sheet, Ptr<Camera> world, Ptr<Camera> screen) {
  const bool onScreen = path.starts_with("UI/") || path.starts_with("Damage");
  auto camera = onScreen ? screen : world;
  auto effect = Instantiate("Effect/" + path, onScreen ? UI::GetRoot() : nullptr, {.parentLayer = onScreen});
  // A missing effect leaves its row blank, and the others are still drawn.
  if (!effect) {
    std::printf("there is no %s\n", path.c_str());
    return;
  }
  if (auto label = effect->GetBelow<Label>(); label && onScreen) label->SetText("1284");
  float now = 0;
  for (int i = 0; i < Count; ++i) {
    // Time runs on from one moment to the next in steps of 0.02 seconds, without starting the
    // effect anew; the first picture comes after 2 frames.
    for (; now < Moments[i]; now += 0.02f) Window::Frame(0.02);
    camera->Draw();
    camera->target->Resolve();
    sheet.Add(*camera->target, i, row);
  }
  Destroy(effect);
  Window::Frame(0.02);
}

Ptr<Camera> NewCamera() {
  auto camera = Object::Make("Sheet")->Add<Camera>();
  camera->SetEnabled(false);
  camera->target = RenderTexture::Make(Size, Size, 24, 4);
  return camera;
}

}  // namespace

int main(int count, char** words) {
  if (count < 3) {
    std::puts("effect_sheet FILE.png EFFECT …");
    return 2;
  }
  Resource::AddShippedContent();
  if (!Window::Open({.width = 1280, .height = 720, .offScreen = true})) return 1;
  UI::MakeRoot();
  UI::InitScene();

  auto world = NewCamera();
  world->clear = Clear::Sky;
  world->fieldOfView = 19;
  world->mask = ~(1 << Layer::UI);
  // The camera stands 11.5 away from a point 1.1 above the origin. This line and the next need the
  // same angles, or it would no longer look at that point.
  world->object->SetPosition(Quaternion::Euler(36, 135, 0) * Vector3(0, 0, -11.5f) + Vector3(0, 1.1f, 0));
  world->object->SetEuler({36, 135, 0});
  Object::Make("Scenery")->Add<Scenery>()->SetZone("Town");
  if (auto figure = Figure::Dress("knight_m", nullptr)) figure->object->SetEuler({0, 135, 0});

  auto screen = NewCamera();
  screen->object->SetParent(UI::GetRoot(), Parenting::KeepLocal);
  screen->object->ResetLocal();
  screen->orthographic = true;
  screen->size = 0.45f;
  screen->near = -10;
  screen->far = 10;
  // The world camera takes the layers other than this one, so neither camera draws what is meant
  // for the other.
  screen->mask = 1 << Layer::UI;
  screen->background = Color::Hex(0x3A2B26);

  Sheet sheet{count - 2};
  for (int i = 2; i < count; ++i) Draw(words[i], i - 2, sheet, world, screen);
  // The stream is a temporary that closes at the end of this statement, so the file is written
  // before the process ends below.
  std::ofstream(words[1], std::ios::binary)
      << Texture::Make(Size * Count, Size * sheet.rows, std::move(sheet.pixels))->ToPng();
  // _Exit runs no destructors and need not flush streams, so messages about missing effects could
  // be lost without this.
  std::fflush(stdout);
  std::_Exit(0);
}
