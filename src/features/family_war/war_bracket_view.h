#pragma once
#include <array>
#include <string>

// The week's bracket as the war's screen draws it, in the present state of the war.
struct WarBracketView {
  struct Slot {
    std::string text;  // a family, or what stands there until there is one
    bool advanced = false, lost = false;
  };
  std::array<Slot, 4> semi;  // the first meets the third, the second the fourth
  std::array<Slot, 2> finalists;
  bool finalIsSet = false;
  std::string champion;

  static WarBracketView Current();
};
