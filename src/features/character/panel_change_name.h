#pragma once
#include "base/list.h"
#include "engine/controls/input_field.h"
#include "ui/panel.h"

// A new name for diamonds: typed, or thrown with a die.
class Panel_ChangeName final : public IPanel {
 public:
  using Words = List<std::string>;
  static std::string GetName(const Words& x_Names, const Words& m_Names, const Words& o_Names);  // one of x, o and m
  void OnAwake() override;
  void OnButtonClose() override { OnCancelClick(); }

 private:
  void OnRandomClick();
  Routine Do();  // the die rolls
  void OnConfirmClick();
  void OnCancelClick();

  Ref<Input> mNameInput;
  Words o_o_Names, g_x_Names, g_m_Names, b_x_Names, b_m_Names;  // for all, for women, for men
};
