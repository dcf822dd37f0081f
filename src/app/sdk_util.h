#pragma once
#include <string>
#include <string_view>

#include "base/callback.h"

// The channel that publishes the game: its accounts, its payment and its reports. Without a plug-in for something,
// its functions do nothing, and those that return a flag return false: the caller then uses the game's own way.
namespace SDKUtil {

// The callback runs once, when the channel is ready.
void InitSDK(Callback<void()> finish);
void Release();
std::string Channel();  // its id
bool IsHKChannel();     // it shows a server list of its own

// --- accounts
int Token();  // of the login; −1 while there is none
bool IsLogged();
bool SendLogIn();
bool SendExit();  // the channel asks the player itself
bool Logout();
void AccountSwitch();
void LoginDirect();    // goes on with the account that is logged in
void EnterPlatform();  // the channel's user centre
bool IsSupportUserCenter();
void ChangeServer();  // the channel's own server list
void HKLogin();
void CheckServer(const std::string& serverId);
enum class ToolBar { TopLeft = 1, TopRight, MiddleLeft, MiddleRight, BottomLeft, BottomRight };
void ShowToolBar(ToolBar align);
void GetAnnouncementInfo();

// --- reports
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
GameInfo PlayersInfo(std::string levelChange = "-1");  // of the character that plays
void SubmitGameInfo(std::string_view type, const GameInfo& info);
void AdTrackingOnLogin(int uid, int serverId, const std::string& name, int level);

// --- purchases. The goods come from the zone server, never from here.
struct Product {
  std::string id, name;
  int price = 0;
  std::string serverId;
  int restDiamond = 0;     // what the player holds
  std::string playerName;  // this and the next two: those of the current character when empty or 0
  int playerId = 0, playerLevel = 0;
  int count = 1;
  std::string coinName = "Diamond";
  int rate = 10;
};
void YapForProduct(const Product& product);
void ResetPayState();
std::string GetOrderId();

// --- what the channel calls, with a text such as "code=2&msg=…"
void UserExternalCall(const std::string& answer);
void IAPExternalCall(const std::string& answer);

// --- nothing in the game calls these
void RecHideToolBar();
void setUserIdentifier(const std::string& identifier);
void reportException(const std::string& message, const std::string& exception);
void leaveBreadcrumb(const std::string& bread);
void OnHKLoginSuccess(const std::string& token);
void OnLoginSuccess();

}  // namespace SDKUtil
