#include "engine/core/describe.h"
#include "engine/widgets/sprite.h"

// On creation, switches its object, or the sprite on it, on or off.
class ObjectSetActive final : public Component {
 public:
  enum class ObjType { GameOBJ, SpriteOBJ };
  bool bActive = false;
  ObjType obj = ObjType::GameOBJ;

 private:
  void Created() override {
    if (obj == ObjType::GameOBJ) object->SetActive(bActive);
    else if (auto sprite = object->Get<Sprite>()) sprite->SetEnabled(bActive);
  }
};
COMPONENT(ObjectSetActive, bActive, obj)
