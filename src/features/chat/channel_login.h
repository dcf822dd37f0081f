#pragma once
#include <cstdint>
#include <deque>
#include <string>

#include "features/chat/chat_channels.h"

// Into the channels of the voice service and out of them, one step at a time: each waits for its answer. Texts don't
// depend on any of this; they go over the zone server.
namespace PLAYER {

enum class ChannelType {
  AccountIn,
  AllIn,
  TeamIn,
  TeamOut,
  FamilyIn,
  FamilyOut,
  CampIn,
  CampOut,
  MapIn,
  MapOut,
  AllOut
};
struct ChannelMsg {
  ChannelType Type;
  std::string Param;  // the wildcard of the channel
};
enum class LogChannelState { Error, Processing, Done };  // after an error nothing more is tried in this run

extern std::deque<ChannelMsg> LogChannelQue;
extern LogChannelState LogChannelStateInfo;
extern int ChatReLogin;  // failures in a row
inline constexpr int MaxTryLogin = 5;

void ProcessLogChannelQue();                      // every frame in a zone
void UpdateLogChannelQue(const ChannelMsg& msg);  // takes that step

std::uint32_t GetChatID(int uid);  // what the voice service calls that player

}  // namespace PLAYER
