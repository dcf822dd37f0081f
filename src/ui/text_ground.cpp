#include "engine/core/component.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"

// Lies behind the text above it in the tree, where that would be hard to read on the world: always a little larger than
// the text, and hidden with it.
class TextGround final : public Component {
 public:
  Vector2 margin{52, 10};

 protected:
  void LateFrame() override {
    const auto text = object->Parent()->Get<Label>();
    const auto ground = object->Get<Sprite>();
    const Rect area = text->Area();
    ground->SetEnabled(!text->Text().empty());
    ground->SetSize(static_cast<int>(area.width + 2 * margin.x), static_cast<int>(area.height + 2 * margin.y));
    object->SetLocalPosition({area.x + area.width / 2, area.y + area.height / 2, 0});
  }
};
COMPONENT(TextGround, margin)
