#pragma once
#include "ui/view.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// The time, the battery and the network.
class Widget_DeviceInfoBar final : public View {
 public:
  void CheckResServerNetWorkReady();     // asks how far away the server is
  static int LevelOf(int milliseconds);  // 0 … 3

 protected:
  void Created() override;
  void Frame() override;

 private:
  Routine PingConnect();
  void ShowLevel(int level);
  void SetBattery();
  void SetTime();

  Ref<Sprite> m_icons[4], battery;
  Ref<Label> time;
  int lastUpdateMin = -1, lastSecond = -1;
};
