// What a picture costs where a processor draws it: CPU time of all threads, with the world's camera drawing once more
// in the plainest way, in turn, as a measure of how busy the machine is. The frames stand still.
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include <ctime>

#include "engine/draw/gpu.h"
#include "features/items/panel_package_new.h"
#include "scene/drawn_zone.h"

namespace {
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

void Drawing(benchmark::State& state, int map, int crowd, bool bag) {
  Resource::AddShippedContent();
  if (!Window::Open({.offScreen = true, .samples = 1})) return state.SkipWithError("nothing can be drawn here");
  DrawnZone zone(map);
  if (crowd) zone.Crowd(crowd);
  if (bag) UI::SetVisiblePanel<Panel_PackageNew>(true);
  zone.Frame(30);
  Window::drawing = true;
  for (int i = 0; i < 3; ++i) Window::Frame(0);  // programs are compiled, pictures go to the card
  std::vector<double> frames, plain, clock;
  for (auto _ : state) {
    const auto start = std::chrono::steady_clock::now();
    frames.push_back(CostOf([] { Window::Frame(0); }));
    clock.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    plain.push_back(CostOf([] { Camera::Main()->Draw("renderlightmap"); }));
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
void Measure(const char* name, int map, int crowd, bool bag) {
  benchmark::RegisterBenchmark(name, Drawing, map, crowd, bag)
      ->Unit(benchmark::kMillisecond)
      ->UseManualTime()
      ->Iterations(30);
}
const int g_scenes = [] {
  Measure("drawing/town", 1, 0, false);
  Measure("drawing/fighting", 2, 200, false);
  Measure("drawing/bag", 1, 0, true);
  Measure("drawing/dungeon", 101, 12, false);
  return 0;
}();
}  // namespace
