#pragma once
#include <string_view>

#include "engine/core/component.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// A banner that names a finished quest. Its template gives it its two widgets; no screen shows one.
class QuestCompleteUI final : public Component {
 public:
  Ref<Label> uiName;
  Ref<Sprite> img;
  void SetUI(std::string_view questName, std::string_view imgName);
};
