#include <cmath>

#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/draw_panel.h"
#include "ui/view.h"

// Beside a list that scrolls sideways and ends with a whole cell: its child "mark" is shown while more lies to the
// right, and a tap on it scrolls there.
class MoreMark final : public View {
 public:
  std::string list;  // the name of that list, a sibling

 protected:
  void Created() override { Listen(Child("mark")).click = Bind(this, &MoreMark::OnClick); }
  void Frame() override {
    constexpr float kSome = 32;
    Child("mark")->SetActive(std::abs(Neighbour().Overshoot({-kSome, 0}).x) < 1);
  }

 private:
  ScrollView& Neighbour() const { return *object->Parent()->Find(list)->Get<ScrollView>(); }
  void OnClick() {
    auto& view = Neighbour();
    view.TurnWheel(-view.object->Get<DrawPanel>()->Clip().z / view.wheelStep);
  }
};
COMPONENT(MoreMark, list)
