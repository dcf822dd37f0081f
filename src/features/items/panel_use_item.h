#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
}
namespace Share {
class CardInfo;
}

// Asks how many of a stack are to be used.
class Panel_UseItem final : public IPanel {
 public:
  Shared<Share::CardInfo> Item;   // set before it is shown
  Callback<void()> OnUseSuccess;  // set once it is shown, for that time

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnClickMask() { SetVisible(false); }
  void OnClickReduce();
  void OnClickAdd();
  void OnClickMax();
  void OnClickUseSure();

 private:
  void UpdateNum();
  int Held();
  void OnHeldChanged();
  void OnUse(const Share::CardInfo& used);
  int mUseNum = 1, mMaxNum = 1;
  UI::Elements<Label> mLabels;
};
