#pragma once
#include <deque>
#include <string>
#include <vector>

#include "ui/view.h"

// A comment that flies across the ceremony, from right to left.
struct BarrageInfo {
  static constexpr int Typed = -1;
  std::string name, msg;
  int camp = 0;
  int speed = 0;      // UI units in a second
  int frame = Typed;  // else the number of the gift or the firework
};

class Widget_Barrage final : public View {
 public:
  void Init(const BarrageInfo& info);
  int TextWidth() const;
};

// All comments. They wait for one of the channels, which lie one below the other; only one at a time enters a channel.
class Barrage {
 public:
  void InitBarrageSystem();  // forgets all, and reads the settings
  void AddToBarrageQueue(const std::string& name, const std::string& message, int camp, int frame);
  int GetBarrageSpeed(std::string_view msg) const;  // longer ones fly more slowly
  // A frame of their flight. They begin at `area` and are gone when they have crossed that width.
  void Update(Ptr<Object> area, int width, float seconds);

  std::deque<BarrageInfo> allBarrageQueue;
  int barrageMaxWordCount = 30, barrageSendInterval = 10;

 private:
  struct Flying {
    Ref<Widget_Barrage> panel;
    int speed = 0, width = 0;
    float Way() const { return -panel->object->LocalPosition().x; }
  };
  void Launch(Ptr<Object> area);
  std::vector<std::vector<Flying>> allChannelBarrage;  // the oldest first
  int barrageLineDistance = 40, maxSpeed = 200, minSpeed = 80;
};

namespace WeddingManager {
extern Barrage barrage;
}
