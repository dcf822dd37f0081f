#pragma once
#include <string>

#include "engine/platform/voice.h"

struct Actor_Info;

struct YunvaUserInfo {
  int UserId = 0;  // 0 until a login has been answered
  std::string OpenId, NickName, IconUrl, ThirdUserId, ThirdUserName, UserLevel, VipLevel;
};

// The player's account at the voice service.
namespace LoginDataManager {
extern YunvaUserInfo userInfo;
// As a character of this game, and into its channels: each of the two has its answer.
void CPLogin(const Actor_Info& playerInfo, engine::Voice::OnAccount cb, engine::Voice::OnAnswer loginCb);

// --- nothing in the game calls this
void AccountLogin(int uid, const std::string& password, const std::string& wildcard, engine::Voice::OnAccount callback);
}  // namespace LoginDataManager
