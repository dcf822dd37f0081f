// From a cold start to the title scene: window, tables, everything that comes before the login. Run it alone, as the
// second time nothing is cold any more. The moments that the launcher waits on purpose (0.6 s) are not in it,
// nor is drawing.
#include <benchmark/benchmark.h>

#include "app/start.h"
#include "engine/core/scene.h"
#include "engine/platform/window.h"

static void StartToTitle(benchmark::State& state) {
  for (auto _ : state) {
    if (!StartGame({.offScreen = true, .update = false})) return state.SkipWithError("nothing can be drawn here");
    Window::drawing = false;
    while (Scene::Current() != "Title") Window::Frame(1.0 / 30);
  }
}
BENCHMARK(StartToTitle)->Name("start")->Iterations(1)->Unit(benchmark::kMillisecond);
