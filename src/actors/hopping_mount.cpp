#include "config/game_constants.h"
#include "engine/core/describe.h"
#include "engine/core/object.h"

// On the template of a mount that hops: keeps its rider in the saddle. Riders of other mounts sit still.
class HoppingMount final : public Component {
 public:
  float cushion = 0;  // its height

 protected:
  void LateFrame() override {  // both are posed by now
    const auto rider = object->Parent(), body = rider->Find(DEF::DUMMY_BIP001);
    if (!body) return;  // nobody rides it
    const auto seat = body->FindDeep(DEF::DUMMY_Mount), saddle = object->FindDeep(DEF::DUMMY_Mount);
    const Vector3 way = rider->ToLocal(saddle->Position()) - rider->ToLocal(seat->Position());
    body->SetLocalPosition(body->LocalPosition() + way + Vector3{0, cushion, 0});
  }
};
COMPONENT(HoppingMount, cushion)
