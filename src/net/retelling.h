#pragma once
#include <deque>
#include <vector>

#include "net/frame.h"

// After a lost connection the server first tells what it doesn't know to have arrived, from the last confirmed message
// on: that stands between PKS_ZC_OFFLINE_LOGIN and PKS_ZC_NEW_INSTANCE_ID. The beginning may have arrived and been
// handled all the same, and mustn't count twice.
class Retelling {
 public:
  bool Holds(const SocketData& message);  // it belongs to the retelling, and waits for its end
  std::vector<SocketData> End();          // what has waited, without what had been heard
  void Heard(const SocketData& message);  // it is being handled

 private:
  std::deque<SocketData> m_heard;  // the latest that could be told once more
  std::vector<SocketData> m_retold;
  bool m_isOn = false;
};
