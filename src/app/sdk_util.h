#pragma once
#include <string>
#include <string_view>

// What the channel that sells the game is told.
namespace SDKUtil {

void SendCustomEvent(std::string_view key, std::string_view value = {});

struct GameInfo {
  int uid = 0;
  std::string name;
  int level = 0;
  int serverId = 0;
  std::string serverName;
  std::string createTime, levelChange;  // seconds since 1970
  int vip = 0;
};
void SubmitGameInfo(std::string_view type, const GameInfo& info);

}  // namespace SDKUtil
