// One screen of 1,500 widgets, with all that is needed to draw it except the drawing itself.
#include <benchmark/benchmark.h>

#include "base/format.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/platform/resource.h"
#include "engine/templates/template.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/ui_root.h"

namespace {
// Reads an atlas from a text. No picture is loaded for it here; at scale 2, the 128 pixels of
// "row" make a size of 64. The cast is unchecked, so Read has to give an Atlas, and its result
// lives until the outer Shared is built.
Shared<Atlas> SomeAtlas() {
  return Shared<Atlas>(static_cast<Atlas*>(Atlas::Read(R"(<atlas scale="2"><page file="none.png" size="512 512"/>
    <sprite name="row" page="0" rect="4 4 128 128" size="64 64" border="12 12 12 12"/>
    <sprite name="coin" page="0" rect="200 4 64 64" size="32 32"/></atlas>)",
                                                       "bench")
                                               .Get()));
}

// A row: its frame, two icons and two texts.
void FillRow(Ptr<Object> row, const Shared<Atlas>& atlas, int number) {
  auto frame = row->Add<Sprite>();
  frame->SetSprite(atlas, "row");
  frame->SetSize(400, 72);
  for (int i = 0; i < 2; ++i) {
    auto icon = Object::Make("icon", row)->Add<Sprite>();
    icon->SetSprite(atlas, "coin");
    // Icons lie above the frame and texts above the icons.
    icon->SetDepth(1);
    icon->object->SetLocalPosition({static_cast<float>(i * 40), 0});
    auto label = Object::Make("label", row)->Add<Label>();
    label->SetText(Format("战力 {0}", 1000 + number));
    label->SetDepth(2);
    label->object->SetLocalPosition({100, static_cast<float>(i * 24)});
  }
}

// A screen for as long as the benchmark runs. The constructor makes the rows and runs a first
// step, so building them is not in the timed loops; the destructor clears the scene for the next
// run.
struct Screen {
  Ptr<DrawPanel> panel;
  std::vector<Ptr<Label>> labels;
  explicit Screen(int rows) {
    auto root = Object::Make("UI Root")->Add<UiRoot>();
    panel = Object::Make("screen", root->object)->Add<DrawPanel>();
    auto atlas = SomeAtlas();
    for (int i = 0; i < rows; ++i) {
      auto row = Object::Make("row", panel->object);
      row->SetLocalPosition({0, static_cast<float>(-80 * i)});
      FillRow(row, atlas, i);
    }
    // Two per row, so 300 rows give 600.
    labels = panel->object->AllBelow<Label>();
    Step();
  }
  // The frame comes first, so that Prepare works on what it has changed.
  void Step() {
    RunFrame(1.0 / 30);
    panel->Prepare();
  }
  ~Screen() {
    // Found by its name, which must be the one given in the constructor.
    Destroy(Scene::Find("UI Root"));
    RunFrame(0);
  }
};

void UiFrame(benchmark::State& state) {
  Screen screen(300);
  int number = 1000;
  for (auto _ : state) {
    // Every twelfth label, which is one in every sixth row. The last index is 588, so the screen
    // needs at least 295 rows. The number only rises, so each text differs from the one before.
    for (std::size_t i = 0; i < 50; ++i) screen.labels[i * 12]->SetText(Format("战力 {0}", ++number));
    screen.Step();
  }
}
// The same screen with nothing changed; what UiFrame takes beyond this is the cost of 50 new
// texts.
void UiIdle(benchmark::State& state) {
  Screen screen(300);
  for (auto _ : state) screen.Step();
}
// A real screen of some 300 widgets, made again from its template.
void ScreenMake(benchmark::State& state) {
  Resource::AddShippedContent();
  auto root = Object::Make("UI Root")->Add<UiRoot>();
  Instantiate("UI/Sample/Sample_Bag", root->object)->Get<DrawPanel>()->Prepare();  // files are read only once
  // The copy just made is the last child.
  Destroy(root->object->Child(root->object->ChildCount() - 1));
  for (auto _ : state) {
    auto screen = Instantiate("UI/Sample/Sample_Bag", root->object);
    screen->Get<DrawPanel>()->Prepare();
    // Counting and clearing away are not timed. The empty frame lets the destroyed screen go
    // before the next is made.
    state.PauseTiming();
    state.counters["widgets"] = static_cast<double>(screen->AllBelow<Widget>(true).size());
    Destroy(screen);
    RunFrame(0);
    state.ResumeTiming();
  }
}
BENCHMARK(UiFrame)->Name("ui-frame")->Unit(benchmark::kMillisecond);
BENCHMARK(UiIdle)->Name("ui-idle")->Unit(benchmark::kMillisecond);
BENCHMARK(ScreenMake)->Name("screen-make")->Unit(benchmark::kMillisecond);
}  // namespace
