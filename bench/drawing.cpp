// What a picture costs where a processor draws it: CPU time of all threads. In turn with it the world is drawn in the
// plainest way, which tells how busy the machine is. The frames stand still. "low" is what players get there.
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include <ctime>

#include "engine/draw/gpu.h"
#include "engine/world/look.h"
#include "features/items/panel_package_new.h"
#include "scene/drawn_zone.h"

namespace {
constexpr int kFrames = 6;  // behind a window, a picture of the world serves so long

double CpuSeconds() {
  timespec now{};
  clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}
template <class T>
double CostOf(T draw) {
  const double before = CpuSeconds();
  draw();
  glFinish();
  return CpuSeconds() - before;
}

void Drawing(benchmark::State& state, int map, int crowd, bool bag, bool low) {
  Resource::AddShippedContent();
  if (!Window::Open({.offScreen = true, .samples = 1})) return state.SkipWithError("nothing can be drawn here");
  DrawnZone zone(map);
  if (crowd) zone.Crowd(crowd);
  if (bag) UI::SetVisiblePanel<Panel_PackageNew>(true);
  zone.Frame(30);
  if (low) Quality::Settings() = Quality::Low();
  auto world = Camera::Main();
  const auto aside = RenderTexture::Make(Screen::Width(), Screen::Height());  // no window covers it
  Window::drawing = true;
  for (int i = 0; i < 3; ++i) Window::Frame(0);  // programs are compiled, pictures go to the card
  std::vector<double> frames, plain, clock;
  for (auto _ : state) {
    const auto start = std::chrono::steady_clock::now();
    const double cost = CostOf([] {
      for (int i = 0; i < kFrames; ++i) Window::Frame(0);
    });
    frames.push_back(cost / kFrames);
    clock.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() / kFrames);
    world->target = aside;
    plain.push_back(CostOf([&] { world->Draw("renderlightmap"); }));
    world->target = nullptr;
    state.SetIterationTime(frames.back());
  }
  const auto middle = [](std::vector<double>& all) {
    std::ranges::sort(all);
    return all[all.size() / 2] * 1000;
  };
  char label[120];
  std::snprintf(label, sizeof label, "median %.0f ms; plainest %.0f ms; by the clock %.0f ms; %d calls", middle(frames),
                middle(plain), middle(clock), gpu::Drawn().calls);
  state.SetLabel(label);
}
void Measure(const std::string& name, int map, int crowd, bool bag) {
  for (bool low : {false, true})
    benchmark::RegisterBenchmark(("drawing/" + name + (low ? "/low" : "")).c_str(), Drawing, map, crowd, bag, low)
        ->Unit(benchmark::kMillisecond)
        ->UseManualTime()
        ->Iterations(12);
}
const int g_scenes = [] {
  Measure("town", 1, 0, false);
  Measure("fighting", 2, 200, false);
  Measure("bag", 1, 0, true);
  Measure("dungeon", 101, 12, false);
  return 0;
}();
}  // namespace
