// The game playing itself: it walks through everything that is built, against servers of its own, without a window, and
// keeps a picture of each screen. It ends as failed when anything on the way was wrong.
//   vek_tour [--to FOLDER] [STEP …]     only those steps, after the way into the town
#include <unistd.h>

#include "base/log.h"
#include "tour/player.h"
#include "tour/tour.h"

namespace tour {
static auto& Steps() {
  static auto& steps = *new std::vector<const Step*>;
  return steps;
}
Step::Step(int o, const char* n, void (*w)()) : order(o), name(n), walk(w) { Steps().push_back(this); }

// When most of the way is lost, the rest can't be found either.
static void Walk(const std::set<int>& wanted) {
  constexpr int MostLost = 3;  // one after the other
  std::sort(Steps().begin(), Steps().end(), [](auto* a, auto* b) { return a->order < b->order; });
  int lost = 0;
  for (const Step* step : Steps()) {
    constexpr int Town = 50;
    if (lost >= MostLost) break;
    if (!wanted.empty() && step->order > Town && !wanted.contains(step->order)) continue;
    std::printf("%d %s\n", step->order, step->name);
    std::fflush(stdout);
    try {
      Recover();
      step->walk();
      lost = 0;
    } catch (const std::exception& e) {
      ++lost;
      Mistake(std::string(step->name) + ": " + e.what());
      Guarded("the picture of the place", [&] { Picture("lost at " + std::string(step->name)); });
      Guarded("a clear screen", CloseScreens);
    }
  }
}
}  // namespace tour

int main(int count, char** arguments) {
  std::string folder = std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() / "tour";
  std::set<int> steps;
  for (int i = 1; i < count; ++i)
    if (std::string_view(arguments[i]) == "--to" && i + 1 < count) folder = arguments[++i];
    else steps.insert(std::atoi(arguments[i]));
  alarm(600);                             // a tour that hangs fails
  setenv("SDL_AUDIODRIVER", "dummy", 0);  // it is heard by nobody
  const auto start = std::chrono::steady_clock::now();
  if (!tour::Begin(folder)) return 1;
  tour::Walk(steps);
  const auto mistakes = tour::Mistakes();
  tour::End();
  const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
  for (const auto& line : mistakes) std::printf("MISTAKE %s\n", line.c_str());
  std::printf("The tour took %.0f s and found %zu mistakes; its pictures are in %s\n", took.count(), mistakes.size(),
              folder.c_str());
  return !mistakes.empty();
}
