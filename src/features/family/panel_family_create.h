#pragma once
#include "ui/panel.h"

namespace engine {
class Input;
}

// Founding a family: its name and its declaration.
class Panel_FamilyCreate final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void ResetName();

 private:
  void OnCreateClick();
  Ref<Input> mTitleInput, mWordInput;
};

inline constexpr int LongestFamilyDeclaration = 25;
