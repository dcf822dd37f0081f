// Showing a screen that exists already: a window with a hero, tabs and a bag of 90 items, drawn anew.
#include <benchmark/benchmark.h>

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/platform/resource.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "ui/icons.h"
#include "ui/item_cell.h"
#include "ui/ui.h"

// The screen under test. Its items are made once, on waking, and are public so that the benchmark
// can change one; each invalidation writes them all into the cells again.
class Panel_Bench final : public IPanel {
 public:
  std::vector<ItemLook> items;
  void OnAwake() override {
    for (int i = 0; i < 90; ++i) items.push_back({"Item", "item_sword", 1 + i % 8, std::to_string(i)});
  }
  void OnInvalidate() override {
    // These names must agree with the ones in the template below.
    FillItems(Child("Scroll View/Grid"), items);
    Child<Label>("Label_Power")->SetText("12860");
  }
};
COMPONENT(Panel_Bench)

namespace {
// Serves the panel's template from memory, under this one path, so no file is needed for it.
struct Template final : Resource::Source {
  bool Exists(std::string_view file) const override { return file == "UI/Panel/Panel_Bench.xml"; }
  bool Read(std::string_view file, std::string& bytes) const override {
    bytes = R"(<Window title="背包"><Row gap="16" size="*,*">
        <Panel size="384,*"><Label name="Label_Power" style="number"/></Panel>
        <Column size="*,*">
          <Row><Tab text="全部" on="true"/><Tab text="装备"/><Tab text="药剂"/></Row>
          <List name="Scroll View" size="*,*" columns="5" cellWidth="88" cellHeight="88" first="44,-44"/>
          <Button name="Sprite_Sort" text="整理"/>
        </Column></Row></Window>)";
    return Exists(file);
  }
  std::vector<std::string> Files(std::string_view) const override { return {"UI/Panel/Panel_Bench.xml"}; }
};

void ScreenOpen(benchmark::State& state) {
  Resource::AddShippedContent();
  // Has to come before the panel is asked for, as its template is found nowhere else.
  Resource::AddSource(std::make_shared<Template>());
  auto root = UI::MakeRoot();
  UI::InitScene();
  UI::LoadItemIconAtlas();
  auto panel = UI::GetPanel<Panel_Bench>();
  panel->SetVisible(true);
  // The first showing builds the screen and is not measured. The parts to prepare are collected
  // only after it.
  RunFrame(1.0 / 30);
  auto parts = panel->object->AllBelow<DrawPanel>();
  int turn = 0;
  for (auto _ : state) {
    state.PauseTiming();
    panel->SetVisible(false);
    RunFrame(1.0 / 30);
    // A different count each turn, so there is always something new to show.
    panel->items.front().count = std::to_string(++turn);
    // Called while the panel is hidden, so that the refilling falls into the timed showing.
    panel->Invalidate();
    state.ResumeTiming();
    panel->SetVisible(true);
    RunFrame(1.0 / 30);  // it is filled in its first frame
    for (auto& part : parts) part->Prepare();
  }
  // Clears the scene, as the next run makes a root of its own.
  Destroy(root);
  RunFrame(0);
}
BENCHMARK(ScreenOpen)->Name("screen-open")->Unit(benchmark::kMillisecond);
}  // namespace
