#pragma once
#include <string>
#include <vector>

// Notifications that the device shows at set times while the game isn't running: the table "Push".
class PushManager {
 public:
  static PushManager& Inst();
  void GetPushList();  // reads the table
  void UpdatePush();   // hands the list to the device

  struct PushInfo {
    std::string Title, Msg, Time;
  };
  std::vector<PushInfo> List;
};
