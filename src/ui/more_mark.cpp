#include <cmath>

#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "ui/view.h"

// Beside a list that scrolls sideways and ends with a whole cell: its child "mark" is shown while more lies to the
// right.
class MoreMark final : public View {
 public:
  std::string list;  // the name of its neighbour

 protected:
  void Frame() override {
    constexpr float kSome = 32;
    auto view = object->Parent()->Find(list)->Get<ScrollView>();
    Child("mark")->SetActive(std::abs(view->Overshoot({-kSome, 0}).x) < 1);
  }
};
COMPONENT(MoreMark, list)
