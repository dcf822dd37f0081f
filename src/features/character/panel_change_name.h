#pragma once
#include "engine/controls/input_field.h"
#include "ui/panel.h"

// A new name for diamonds: typed, or thrown with a die.
class Panel_ChangeName final : public IPanel {
 public:
  static std::string RandomName(bool man);
  void OnAwake() override;

 private:
  void OnRandomClick();
  Routine RollDie();
  void OnConfirmClick();
  void OnCancelClick();

  Ref<Input> mNameInput;
};
