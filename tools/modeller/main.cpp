// modeller OUT [part of a name]: makes all models, or those whose name contains it.
#include <atomic>
#include <chrono>
#include <cstdio>
#include <mutex>
#include <thread>
#include "model.h"

// Runs the registered model functions on several threads and writes a .glb for each chosen one.
// The list is a static inside a function, so it exists as soon as the first Enter object adds to
// it, whichever source file starts up first.
std::vector<Entry>& catalogue() {
  static std::vector<Entry> c;
  return c;
}

int main(int n, char** a) {
  if (n < 2) {
    fprintf(stderr, "modeller OUT [part of a name]\n");
    return 1;
  }
  auto& all = catalogue();
  // Registration order across source files is not fixed; sorting by name makes the order of work
  // so.
  std::sort(all.begin(), all.end(), [](auto& x, auto& y) { return x.name < y.name; });
  std::atomic<size_t> next{0};
  std::mutex lock;
  std::vector<std::thread> crew;
  int total = 0, count = 0, bad = 0;
  auto start = std::chrono::steady_clock::now();
  for (unsigned k = 0; k < std::max(1u, std::thread::hardware_concurrency()); k++)
    crew.emplace_back([&] {
      // The atomic counter gives each index to one thread, so no model is built twice.
      for (size_t i; (i = next++) < all.size();) {
        if (n > 2 && all[i].name.find(a[2]) == std::string::npos) continue;
        Model m(all[i].name);
        all[i].make(m);
        int t = writeGlb(m, std::string(a[1]) + "/" + m.name + ".glb");
        std::lock_guard l(lock);
        printf("%-16s %5d triangles, %2zu parts, %2zu clips\n", m.name.c_str(), t, m.parts.size(), m.clips.size());
        total += t;
        count++;
        // A negative count marks a failed model and makes the exit code 1.
        bad += t < 0;
      }
    });
  for (auto& t : crew) t.join();
  printf("%d models, %d triangles, %.1f s\n", count, total,
         std::chrono::duration<float>(std::chrono::steady_clock::now() - start).count());
  return bad ? 1 : 0;
}
