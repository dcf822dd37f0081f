#pragma once
#include <string>

#include "engine/core/component.h"

namespace engine {
class Label;
}

// Gives its object's label the text of a key of the table "String_UILabel". Templates say key="MESSAGE_YES".
class UI_Label final : public Component {
 public:
  std::string key;
  void SetText(std::string_view key);  // a key without a row leaves the text as it is

 protected:
  void Started() override;

 private:
  Ref<Label> m_label;
};
