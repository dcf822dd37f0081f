#pragma once
#include <any>

#include "ui/view.h"

// A widget of the HUD that leaves room for the device's notch, on whichever side it is.
class BesideNotch : public View {
 protected:
  void Created() override;
  void Destroyed() override;
  virtual void NotchMoved() {}
  float iphoneXsideLeft = 0, iphoneXsideRight = 0;

 private:
  void Take(int orientation);
  void OnIPhoneXMask(const std::any& orientation);
};
