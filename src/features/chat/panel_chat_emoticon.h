#pragma once
#include "ui/panel.h"

namespace engine {
class Input;
}

// The faces that can stand in a line of the chat.
class Panel_ChatEmoticon final : public IPanel {
 public:
  void OnAwake() override;
  void ShowFor(Ptr<Input> field, Ptr<Object> opener, const Object& bar);  // above that bar

 private:
  void Insert(const std::string& sequence);
  void OnDeleteClick();
  Ref<Input> input;
  std::vector<std::string> m_sequences;
};

// The faces that the player's character can make, for everybody near to see.
class Panel_Emoticon final : public IPanel {
 public:
  void OnAwake() override;
};

// One face of either.
class ListItem_Emoticon final : public View {
 public:
  void Init(std::string_view spriteName, Callback<void()> click);
};
