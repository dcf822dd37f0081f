#pragma once
#include <string>
#include <vector>

// Notes that the device shows at their times while the game isn't running: the rows of the table "Push".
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
