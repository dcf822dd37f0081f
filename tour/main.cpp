// The game playing itself: it walks through everything that is built, against servers of its own, without a window, and
// keeps a picture of each screen. It ends as failed when anything on the way was wrong.
//   vek_tour [--to FOLDER] [--from FIRST STEP] [LAST STEP]
// With a first step it goes there straight from the town.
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
static int Walk(int first, int last) {
  constexpr int InTown = 50;
  constexpr int MostLost = 3;
  std::sort(Steps().begin(), Steps().end(), [](auto* a, auto* b) { return a->order < b->order; });
  int lost = 0;
  for (const Step* step : Steps()) {
    if (step->order > InTown && step->order < first) continue;
    if (step->order > last || lost >= MostLost) break;
    std::printf("%d %s\n", step->order, step->name);
    std::fflush(stdout);
    try {
      step->walk();
    } catch (const std::exception& e) {
      ++lost;
      Mistake(std::string(step->name) + ": " + e.what());
      Guarded("the picture of the place", [&] { Picture("lost at " + std::string(step->name)); });
    }
  }
  return lost;
}
}  // namespace tour

int main(int count, char** arguments) {
  tour::Options options{.folder = std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() / "tour"};
  int first = 0, last = std::numeric_limits<int>::max();
  for (int i = 1; i < count; ++i)
    if (std::string_view(arguments[i]) == "--to" && i + 1 < count) options.folder = arguments[++i];
    else if (std::string_view(arguments[i]) == "--from" && i + 1 < count) first = std::atoi(arguments[++i]);
    else last = std::atoi(arguments[i]);
  alarm(600);                             // a tour that hangs fails
  setenv("SDL_AUDIODRIVER", "dummy", 0);  // it is heard by nobody
  const auto start = std::chrono::steady_clock::now();
  if (!tour::Begin(options)) return 1;
  tour::Walk(first, last);
  const auto mistakes = tour::Mistakes();
  tour::End();
  const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
  for (const auto& line : mistakes) std::printf("MISTAKE %s\n", line.c_str());
  std::printf("The tour took %.0f s and found %zu mistakes; its pictures are in %s\n", took.count(), mistakes.size(),
              options.folder.c_str());
  return !mistakes.empty();
}
