#pragma once
#include "ui/view.h"

// Ends a dungeon of benefits at once.
class Widget_PassNow final : public View {
 public:
  void UpdateInfo();  // with every zone: whether the player may

 protected:
  void Created() override;

 private:
  void OnPassClick();
  void OnLockClick();
  Ref<Object> mPass;
};
