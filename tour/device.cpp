// What the player holds in its hands.
#include "engine/platform/device.h"

#include "app/game_manager.h"
#include "engine/platform/window.h"
#include "tour/stage.h"

namespace tour {
namespace {

struct Phone final : Device {
  int notch = 0;
  bool turned = false;
  int Orientation() override { return turned ? 3 : 1; }
  bool HasNotch() override { return notch > 0; }
  int NotchHeight() override { return notch; }
};
Phone& ThePhone() {
  // Never deleted, so the pointer given to Device::Use stays valid even while the program shuts
  // down.
  static auto& phone = *new Phone;
  return phone;
}

}  // namespace

void TakePhone(int notch) {
  // Without a notch, the device in use stays as it is.
  if (notch <= 0) return;
  ThePhone().notch = notch;
  Device::Use(&ThePhone());
}
void TurnPhone() {
  // Turned first, as the message takes its value from Orientation(): the first call sends "3", the
  // next "1".
  ThePhone().turned = !ThePhone().turned;
  GameManager::OnChangeDeviceOrientation(std::to_string(ThePhone().Orientation()));
}
void ResizeWindow(int width, int height) { Screen::SetResolution(width, height, false); }

}  // namespace tour
