#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/math.h"
#include "engine/core/object.h"

namespace engine {

// What is used up leaves its list, and the others slide under a finger that has aimed before. Who taps just then, or
// goes on without a look, means what lay there. A function that fills such a list anew begins with
//   const Sliding<ListItem_Pet> sliding(*grid);
// Its rows have a function What(), which tells what they show; 0: nothing.
namespace Slides {
struct Row {
  Row(std::uint64_t shown, Object& itsObject);
  bool operator==(const Row& o) const { return what == o.what && area == o.area; }
  std::uint64_t what;
  base::Ref<Object> object;
  Rect area;  // in pixels
};
using Rows = std::vector<Row>;
void Begin(Rows before, Rows now);
// What a finger means that comes down on `there`, which may be nothing.
base::Ptr<Object> MeantAt(Vector2 position, base::Ptr<Object> there);
}  // namespace Slides

template <class T>
class Sliding {
 public:
  explicit Sliding(Object& list) : m_list(&list), m_before(Rows()) {}
  ~Sliding() { Slides::Begin(std::move(m_before), Rows()); }

 private:
  Slides::Rows Rows() const {
    Slides::Rows rows;
    for (auto& row : m_list->AllBelow<T>())
      if (row->object->Active() && row->What()) rows.emplace_back(row->What(), *row->object);
    return rows;
  }
  base::Ref<Object> m_list;
  Slides::Rows m_before;
};

}  // namespace engine
