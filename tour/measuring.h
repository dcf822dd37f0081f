#pragma once
#include <cstddef>
#include <functional>
#include <string>

// What the game costs. The tour prints these figures at its end.
namespace tour {

struct Work {
  double seconds = 0;   // of the game's thread
  int allocations = 0;  // not counted under the address sanitizer, which has an allocator of its own
};
Work WorkOf(const std::function<void()>& deed);
Work MeasureFrame();  // lets one pass, with all that drawing needs but the drawing itself

std::size_t BytesInUse();  // of the whole process: servers and the driver's copies of pictures are in it
void TellFigure(std::string line);

}  // namespace tour
