#pragma once
#include <string>
#include <string_view>

// The channel that sells the game: its accounts, its servers, and what it is told.
namespace SDKUtil {

std::string Channel();  // its id; "" without one
int Token();            // of the account that is logged in there; -1 for none
bool IsLogged();
bool IsHKChannel();  // it chooses the server
bool SendLogIn();    // shows its login; false when there is none
void LoginDirect();  // goes on with the account that is logged in there
void HKLogin();      // asks it about the chosen server
void ChangeServer();  // shows its list of servers
void AccountSwitch();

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
