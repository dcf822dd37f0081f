#pragma once
#include <cstdint>

#include "engine/core/object.h"

namespace UI {

// What is used up leaves its list, and the others slide under a finger that has aimed before. Who taps just then means
// what lay there.
//   const auto before = Things();      // each with its row
//   …                                  // the list is filled anew
//   m_slide.Begin(before, Things());
// And for a tap on a row:
//   if (auto meant = m_slide.MeantBy(*row.object, Things())) …
class Slide {
 public:
  struct Thing {
    Thing(std::uint64_t what, Object& itsRow);
    std::uint64_t uid;
    Ref<Object> row;
    Vector3 place;  // on its screen
    bool operator==(const Thing& o) const { return uid == o.uid && place == o.place; }
  };
  using Things = std::vector<Thing>;
  void Begin(const Things& before, const Things& after);
  // The other row that was meant; none: the tapped one.
  Ptr<Object> MeantBy(Object& tapped, const Things& now);

 private:
  Things m_before;
  double m_end = 0;  // by then one goes by what there is
};

}  // namespace UI
