#pragma once
#include <deque>
#include <string>
#include <vector>

#include "ui/view.h"

class Widget_Barrage;

// A comment that flies across the ceremony, from right to left.
struct BarrageInfo {
  static constexpr int Typed = -1;
  enum class State { Start, Initializing, Process, Done };  // it waits; enters; flies; is out of sight
  std::string name, msg;
  int camp = 0;
  int speed = 0;      // UI units in a second
  int frame = Typed;  // else the number of the gift or the firework
  State state = State::Start;
  int channel = 0;
  Ref<Widget_Barrage> panel;
};

// One comment on its way.
class Widget_Barrage final : public View {
 public:
  void Init(const BarrageInfo& info);
  void UpdateBarrage(int campId);
  int TextWidth() const;

 private:
  std::string initMessage;
};

// All comments. They wait for one of the channels, which lie one below the other; only one at a time enters a channel.
class Barrage {
 public:
  using State = BarrageInfo::State;
  enum class ChannelState { Idle, Initializing };

  void InitBarrageSystem();  // forgets all, and reads the settings
  void AddToBarrageQueue(const std::string& name, const std::string& message, int camp, int frame);
  int GetBarrageSpeed(std::string_view msg) const;  // longer ones fly more slowly
  std::vector<int> GetAvailableBarrageChannel() const;
  bool AddToBrrageChannel(BarrageInfo info, int randChannel);  // false: that one isn't idle
  Vector3 GetChannelTransform(int channel) const;              // where its comments begin

  std::deque<BarrageInfo> allBarrageQueue;
  std::vector<std::vector<BarrageInfo>> allChannelBarrage;  // the oldest first
  std::vector<ChannelState> allChannelState;
  int barrageMaxLineNo = 11, barrageMaxWordCount = 30, barrageSendInterval = 10;

 private:
  int barrageLineDistance = 40, maxSpeed = 200, minSpeed = 80;
};

namespace WeddingManager {
extern Barrage barrage;
int GetRandomInt(int min, int max);  // below max
}  // namespace WeddingManager
