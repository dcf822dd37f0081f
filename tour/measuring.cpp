/*
 * Measures the processor time and allocations of a deed by reading a clock and a counter before
 * and after it; the counter is fed by a replacement of the global operator new.
 */
#include "tour/measuring.h"

#include <malloc.h>

#include "engine/widgets/draw_panel.h"
#include "tour/report.h"
#include "tour/stage.h"

// One for each thread, to match the thread's own clock.
static thread_local int g_allocations = 0;

#if !__has_feature(address_sanitizer)
void* operator new(std::size_t size) {
  ++g_allocations;
  // malloc(0) may return null, which would look like a lack of memory.
  if (void* memory = std::malloc(std::max<std::size_t>(size, 1))) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }
#endif

namespace tour {

// What other programs do meanwhile doesn't count.
static double SecondsOfWork() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

Work WorkOf(const std::function<void()>& deed) {
  const Work before{SecondsOfWork(), g_allocations};
  deed();
  return {SecondsOfWork() - before.seconds, g_allocations - before.allocations};
}

Work MeasureFrame() {
  // Must come first: lastFrame is read below.
  Frame();
  const Work meshes = WorkOf([] {
    for (DrawPanel* panel : DrawPanel::InOrder()) panel->Prepare();
  });
  const Work& frame = TheStage().lastFrame;
  return {frame.seconds + meshes.seconds, frame.allocations + meshes.allocations};
}

std::size_t BytesInUse() {
  const auto heap = mallinfo2();
  // Large blocks that malloc maps separately are counted only in hblkhd.
  return heap.uordblks + heap.hblkhd;
}

void TellFigure(std::string line) { Report(TheStage().folder).Add("figure", line); }

}  // namespace tour
