/*
 * Refreshes the battery, the clock and the signal bars. Frame sets the pace, and each round starts
 * a ping that runs on as a routine and colours the bars when it ends or takes too long.
 */
#include "hud/widget_device_info_bar.h"

#include "base/date_time.h"
#include "base/number.h"
#include "engine/core/describe.h"
#include "engine/platform/http.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "net/host.h"
#include "ui/vek_util.h"

COMPONENT(Widget_DeviceInfoBar)

void Widget_DeviceInfoBar::Created() {
  for (int i = 0; i < 4; ++i) m_icons[i] = Child<Sprite>("Icon" + ToText(i + 1));
  battery = Child<Sprite>("BatteryImage");
  time = Child<Label>("TimeLabel");
}

// Every five seconds of the clock.
void Widget_DeviceInfoBar::Frame() {
  constexpr int Pause = 5;
  const int second = DateTime::Now().Second();
  // The first frame passes because lastSecond is -1. At the turn of the minute 58 and 0 differ by
  // 58, which passes too, so the clock changes without a wait of five seconds.
  if (lastSecond >= 0 && std::abs(second - lastSecond) < Pause) return;
  lastSecond = second;
  CheckResServerNetWorkReady();
  SetBattery();
  if (int minute = DateTime::Now().Minute(); std::exchange(lastUpdateMin, minute) != minute) SetTime();
}
void Widget_DeviceInfoBar::SetBattery() { battery->SetFillAmount(VekUtil::GetBatteryLevel()); }
void Widget_DeviceInfoBar::SetTime() { time->SetText(DateTime::Now().ToString("HH:mm")); }

// --- the network

void Widget_DeviceInfoBar::CheckResServerNetWorkReady() {
  // An older ping that still waits is stopped, or its late result could replace the newer one.
  Stop("ping");
  Start("ping", PingConnect());
}
Routine Widget_DeviceInfoBar::PingConnect() {
  // 22 waits of 0.1 seconds give up after about 2.2 seconds, with level 0.
  constexpr int MostWaits = 22;
  auto ping = Network::Ping(HOST::current_server_ip);
  for (int waits = 0; !ping->Done(); ++waits) {
    if (waits == MostWaits) {
      ShowLevel(0);
      co_return;
    }
    co_await Seconds(0.1);
  }
  ShowLevel(LevelOf(ping->milliseconds));
}
int Widget_DeviceInfoBar::LevelOf(int milliseconds) {
  // A negative time counts as no connection. The upper bounds belong to the better level: 100
  // gives 3, 150 gives 2, 250 gives 1 and 251 gives 0.
  if (milliseconds < 0 || milliseconds > 250) return 0;
  return milliseconds <= 100 ? 3 : milliseconds <= 150 ? 2 : 1;
}
void Widget_DeviceInfoBar::ShowLevel(int level) {
  static constexpr struct {
    int bars;
    std::uint32_t colour;
  } Looks[] = {{1, 0xFA4122}, {2, 0xF5AC20}, {3, 0x57A957}, {4, 0x57A957}};
  for (int i = 0; i < 4; ++i) m_icons[i]->SetColour(Color::Hex(i < Looks[level].bars ? Looks[level].colour : 0xFFFFFF));
}
