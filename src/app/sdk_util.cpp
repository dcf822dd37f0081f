/*
 * Connects the game to the channel's plug-in: requests go out by function name, and answers come
 * back as texts with a number. InitSDK() has to come first, as it reads the channel's id and
 * registers UserExternalCall() and IAPExternalCall() as listeners. Account answers store the login
 * token, return to the login server or carry on with the chosen server. A purchase runs from
 * YapForProduct() through the channel's Buy() to IAPExternalCall(), which sends the order id on
 * after success. The channel id, the token and the callback for the end of the start-up are shared
 * by these functions.
 */
#include "app/sdk_util.h"

#include <nlohmann/json.hpp>

#include "actors/actor.h"
#include "app/log_system.h"
#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/log.h"
#include "base/number.h"
#include "base/text.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/core/frame.h"
#include "engine/platform/resource.h"
#include "engine/platform/sdk.h"
#include "features/recharge/vip_manager.h"
#include "login/panel_login.h"
#include "login/server_manager.h"
#include "login/session.h"
#include "net/requests/world.h"
#include "net/written.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "resources/xml_parser.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace SDKUtil {
namespace {
using Texts = ChannelSdk::Texts;

// The token arrives with the answers LoggedIn and AccountSwitched, and Token() reads it from here.
std::string mCurChannelID, mToken;
Callback<void()> mFinishEvent;
const std::string curPluginID;  // empty: the channel's usual one
const char* const yapType = "WX";

// These may be null when the channel lacks that part, so callers test them before use.
ChannelSdk::User* User() { return ChannelSdk::Current().GetUser(); }
ChannelSdk::Pay* Pay() { return ChannelSdk::Current().GetPay(); }
ChannelSdk::Crash* Crash() { return ChannelSdk::Current().GetCrash(); }

bool Supports(const char* function) { return User() && User()->Supports(function); }
// Returns false without calling when there are no accounts or the plug-in doesn't know the
// function. True means only that the call was made; its result comes later, if at all, through
// UserExternalCall().
bool Call(const char* function, const ChannelSdk::Parameter& parameter = {}) {
  if (!Supports(function)) return false;
  User()->Call(function, parameter);
  return true;
}

// The keys that the channel issued for this build lie beside the updater's files. They are never part of the program.
ChannelSdk::Settings ReadSettings() {
  std::string text;
  // A missing file or a missing Channel node gives empty settings, and the start-up goes on with
  // them.
  if (!Resource::Read("XML/Local/Channel.xml", text)) return {};
  auto document = XMLParser::Parse(text);
  auto* channel = document->GetNode("Channel>0");
  if (!channel) return {};
  return {channel->Attribute("appKey"), channel->Attribute("appSecret"), channel->Attribute("privateKey"),
          channel->Attribute("oauthLoginServer")};
}

// "code=2&msg=…&info=…": the number and the message. The message may hold anything, "&" too.
struct Answer {
  // Stays −1 for a text that can't be split, which matches no case in either listener.
  int code = -1;
  std::string msg;
};
// "code=2&msg=a&b&info=x" gives 2 and "a&b". The end is searched from the back, so an "&" inside
// the message does no harm; without "&info=" after it, the message runs to the end of the text.
Answer ParseAnswer(const std::string& text) {
  static constexpr std::string_view kCode = "code=", kMessage = "&msg=", kInfo = "&info=";
  auto code = text.find(kCode), message = text.find(kMessage);
  if (code == text.npos || message == text.npos || message < code) return {};
  auto end = text.rfind(kInfo);
  if (end == text.npos || end < message) end = text.size();
  code += kCode.size();
  auto number = text.substr(code, message - code);
  // The two markers can't overlap, so the end is never before this new start, and "code=7&msg="
  // simply gives an empty message.
  message += kMessage.size();
  return {StrictInt(number), text.substr(message, end - message)};
}

void OnInitSuccuess() {
  LogInfo("SDK Init Success");
  // The callback is taken out before it runs, so the variable is already empty if the callback
  // starts something that looks at it.
  std::exchange(mFinishEvent, nullptr)();
  ShowToolBar(ToolBar::MiddleLeft);
  GetAnnouncementInfo();
}
void BackToBarrack(const char* line) {
  LogInfo(line);
  NET::GAME_REQ::RequestConnectToLogin();
}

// The account as the game's servers know it: "501$name of the channel".
void StoreAccount() {
  Row row = DataListManager::inst.GetData("Channel", mCurChannelID);
  // A channel without a row in the table counts as "tolmar"; without accounts the part before "$"
  // is empty.
  CFG::last_logined_id = (User() ? User()->Id() : "") + "$" + (row ? row.GetString("channel") : "tolmar");
}

// The player has chosen a server in the channel's own list.
void OnChangeServerSuccess() {
  std::string code, name, address;
  if (Supports("getCurrentServer")) {
    // With these arguments a text that isn't JSON gives a discarded value instead of an exception.
    // It is no object, so the three texts stay empty and the current server is kept.
    auto server = nlohmann::json::parse(User()->Ask("getCurrentServer"), nullptr, false);
    auto text = [&](const char* key) {
      return server.is_object() && server.contains(key) && server[key].is_string() ? server[key].get<std::string>()
                                                                                   : "";
    };
    code = text("serverCode");
    name = text("serverName");
    address = text("address");
  }
  if (!code.empty()) {
    auto& servers = ServerManager::Instance();
    // May become null when the code matches no known server, hence the test before its name and
    // address are filled in.
    servers.CurServer = servers.GetHKServer(ToInt(code));
    LogInfo(servers.CurServer ? "CurServer is not null " + std::to_string(servers.CurServer->RealID)
                              : "CurServer is null");
    if (servers.CurServer) {
      servers.CurServer->HKName = name;
      servers.CurServer->HKAddress = address;
    }
  }
  auto login = UI::GetPanel<Panel_Login>();
  // Reads the old value and sets the flag in one step, so the login screen is shown once for each
  // time the flag was cleared.
  if (!std::exchange(PLAYER::InitFinish, true)) {
    login->UpdateServerIP();
    login->SetVisible(true);
    return;
  }
  StoreAccount();
  login->ContinueGame();
}

void QuitWith(const char* line) {
  LogInfo(line);
  engine::Quit();
}
}  // namespace

// The channel must be installed before this, because the listeners are put on the parts of the
// current one.
void InitSDK(Callback<void()> finish) {
  auto& sdk = ChannelSdk::Current();
  sdk.Initialise(ReadSettings());
  mCurChannelID = sdk.Channel();
  LogInfo("getChannelId" + mCurChannelID);
  if (User()) User()->listener = UserExternalCall;
  if (Pay()) Pay()->listener = IAPExternalCall;
  if (Crash()) Crash()->Call("setLogging", Texts{{"filter", ""}, {"lines", "300"}});
  mFinishEvent = std::move(finish);
  // On this channel the callback runs inside this call, without waiting for the answer InitDone.
  // The tool bar and the announcements, which OnInitSuccuess() asks for, are then not requested
  // here.
  if (mCurChannelID == "999999") std::exchange(mFinishEvent, nullptr)();
}
void Release() {
  if (User()) LogInfo("SDK Release");
}
std::string Channel() { return mCurChannelID; }
bool IsHKChannel() { return mCurChannelID == "800075" || mCurChannelID == "800076"; }

// --- accounts

int Token() { return mToken.empty() ? -1 : ToInt(mToken); }
bool IsLogged() { return User() && User()->IsLogged(); }
bool SendLogIn() {
  LogSystem::Log("Send log in");
  if (!User()) return false;
  User()->Login();
  return true;
}
bool SendExit() {
  LogSystem::Log("Send exit");
  return Call("exit");
}
bool Logout() { return Call("logout"); }
void AccountSwitch() { Call("accountSwitch"); }
void EnterPlatform() { Call("enterPlatform"); }
bool IsSupportUserCenter() { return Supports("enterPlatform"); }
void ChangeServer() { Call("vastrelServerList"); }
void CheckServer(const std::string&) { Call("vastrelCheckServer"); }  // the channel's function takes no parameter
// The channel gets the position as its number in the enum: MiddleLeft is 3.
void ShowToolBar(ToolBar align) { Call("showToolBar", static_cast<int>(align)); }
void RecHideToolBar() { Call("hideToolBar"); }
void GetAnnouncementInfo() { Call("getAnnouncementInfo"); }
void HKLogin() { CheckServer(std::to_string(ServerManager::Instance().CurServer->ID)); }
// The account id is renewed before the login screen goes on, so it belongs to the user who is
// logged in now.
void LoginDirect() {
  StoreAccount();
  ShowToolBar(ToolBar::MiddleLeft);
  UI::GetPanel<Panel_Login>()->ContinueGame();
}
void OnLoginSuccess() { LoginDirect(); }
void OnHKLoginSuccess(const std::string& token) { mToken = token; }

// The numbers are the channel's, so they must not be renumbered. Those without a case, −1 for an
// unreadable answer among them, are ignored.
void UserExternalCall(const std::string& answer) {
  enum Code {
    InitDone = 0,
    InitFailed = 1,
    LoggedIn = 2,
    LoginNetworkError = 3,
    LoginFailed = 5,
    LoginCancelled = 6,
    LoggedOut = 7,
    LogoutFailed = 8,
    ExitPage = 12,
    AccountSwitched = 15,
    SwitchFailed = 16,
    ServerChecked = 50002,
    ServerChosen = 50004,
    LoggedInWithServer = 50005
  };
  Answer a = ParseAnswer(answer);
  LogInfo("UserExternalCall " + std::to_string(a.code));  // without the message, which may be a login token
  switch (a.code) {
    case InitDone: return OnInitSuccuess();
    case InitFailed: return QuitWith("SDK Init Failed");
    // Only keeps the token; nothing here carries the login further.
    case LoggedIn: mToken = a.msg; return;
    case LoginNetworkError:
    case LoginFailed:
    case LoginCancelled: return LogInfo("Login Failed");
    case LoggedOut: return BackToBarrack("Logout Success");
    case LogoutFailed: return LogInfo("Logout Failed");
    case ExitPage: return QuitWith("Game Exit");
    // The new token replaces the old one before the connection to the login server is requested.
    case AccountSwitched: mToken = a.msg; return BackToBarrack("Switch success ");
    case SwitchFailed: return LogInfo("Switch failed");
    // Clearing the flag makes OnChangeServerSuccess() show the login screen, where the other two
    // answers leave the flag as it is.
    case ServerChosen: PLAYER::InitFinish = false; [[fallthrough]];
    case ServerChecked:
    case LoggedInWithServer: return OnChangeServerSuccess();
    default: return;
  }
}

// --- reports

void SendCustomEvent(std::string_view key, std::string_view value) {
  LogInfo("SendCustomEvent:" + std::string(key));
  Texts texts{{"key", std::string(key)}};
  // An empty value is left out altogether, so the channel gets only the key.
  if (!value.empty()) texts.emplace_back("value", value);
  Call("sendCustomEvent", texts);
}
// Needs a current character, as its info is read without a test. The default "-1" for the level
// change is passed on as it stands.
GameInfo PlayersInfo(std::string levelChange) {
  auto player = PLAYER::CurrentActorInfo();
  return {.uid = player->uid,
          .name = NET::AsTyped(player->name),
          .level = player->level,
          .serverId = PLAYER::GameServerID,
          .serverName = PLAYER::GameServerName,
          .createTime = RefreshTimer::GetUnixTimeStampSeconds(PLAYER::createPlayerTime),
          .levelChange = std::move(levelChange),
          .vip = VIPManager::VIPLevel};
}
void SubmitGameInfo(std::string_view type, const GameInfo& info) {
  // Tested here although Call() tests it too, so that nothing is logged for a report that won't be
  // sent.
  if (!Supports("submitLoginGameRole")) return;
  LogInfo(Format("SubmitGameInfo {0} {1} {2} {3} {4} {5} {6} {7}", type, info.uid, info.name, info.level, info.serverId,
                 info.serverName, info.createTime, info.levelChange));
  Call("submitLoginGameRole", Texts{{"dataType", std::string(type)},
                                    {"roleId", std::to_string(info.uid)},
                                    {"roleName", info.name},
                                    {"roleLevel", std::to_string(info.level)},
                                    {"zoneId", std::to_string(info.serverId)},
                                    {"zoneName", info.serverName},
                                    {"roleCTime", info.createTime},
                                    {"roleLevelMTime", info.levelChange},
                                    {"balance", "0"},
                                    {"vipLevel", std::to_string(info.vip)},
                                    {"partyName", "无"}});
}
void AdTrackingOnLogin(int uid, int serverId, const std::string& name, int level) {
  auto* tracking = ChannelSdk::Current().GetTracking();
  // Needs the channel's accounts as well as its tracking; with either one missing, nothing is
  // reported.
  if (!User() || !tracking) return;
  try {
    tracking->Login({{"User_Id", std::to_string(uid)},
                     {"Role_Id", std::to_string(serverId)},
                     {"Role_Name", name},
                     {"Level", std::to_string(level)}});
  } catch (const std::exception&) {  // the game goes on without the report
  }
}
void setUserIdentifier(const std::string& identifier) {
  // Written to the game's log even when the channel has no crash reports; the same goes for the
  // two functions below.
  LogInfo("setUserIdentifier " + identifier);
  if (Crash()) Crash()->SetUser(identifier);
}
void reportException(const std::string& message, const std::string& exception) {
  LogInfo("reportException " + message + " exce " + exception);
  if (Crash()) Crash()->Report(message, exception);
}
void leaveBreadcrumb(const std::string& bread) {
  LogInfo("leaveBreadcrumb " + bread);
  if (Crash()) Crash()->Breadcrumb(bread);
}

// --- purchases

void YapForProduct(const Product& p) {
  SendCustomEvent("enter_payment");
  // Ends the wait of an earlier purchase that got no answer, before a new one starts below.
  ResetPayState();
  if (!Pay()) return;
  auto info = PLAYER::CurrentActorInfo();
  auto actor = PLAYER::CurrentActor();
  // Empty or 0 stands for the current character: a playerId of 0 sends info->uid, while 42 sends
  // "42". The VIP level always comes from the current actor, and is 0 without one.
  Texts product{{"Product_Price", std::to_string(p.price)},
                {"Product_Id", p.id},
                {"Product_Name", p.name},
                {"Product_Desc", p.name},
                {"Product_Count", std::to_string(p.count)},
                {"Coin_Name", p.coinName},
                {"Coin_Rate", std::to_string(p.rate)},
                {"Yap_Type", yapType},
                {"Server_Id", p.serverId},
                {"Role_Id", std::to_string(p.playerId ? p.playerId : info->uid)},
                {"Role_Name", NET::AsTyped(p.playerName.empty() ? info->name : p.playerName)},
                {"Role_Grade", std::to_string(p.playerLevel ? p.playerLevel : info->level)},
                {"Role_Balance", std::to_string(p.restDiamond)},
                {"Server_Name", PLAYER::GameServerName},
                {"Party_Name", "无"},
                {"Vip_Level", std::to_string(actor ? actor->VipLevel() : 0)},
                {"EXT", PLAYER::IDFA}};
  LogInfo(Format("YapForProduct {0} {1} {2}", p.id, p.name, p.price));
  // Has to come before Buy(), which may answer before it returns, as PracticePay does with code 7.
  // IAPExternalCall() would then release the wait first, and one begun afterwards would stay up.
  UI::Wait();
  Pay()->Buy(product, curPluginID);
}
void ResetPayState() {
  if (!Pay()) return;
  UI::ReleaseWait();
  Pay()->ResetState();
}
std::string GetOrderId() { return Pay() ? Pay()->OrderId(curPluginID) : ""; }

void IAPExternalCall(const std::string& answer) {
  static constexpr std::pair<int, const char*> kMessages[] = {{0, "PayCommitSuc"},   {1, "PayCommitFailed"},
                                                              {2, "PayCancel"},      {3, "PayTimeout"},
                                                              {4, "PayInfoNotFull"}, {7, "PayProcessing"}};
  // Only the number counts; the message of the answer isn't used.
  int code = ParseAnswer(answer).code;
  // A number that isn't listed, such as 5 or −1, shows no message and leaves the wait as it is.
  for (auto& [number, message] : kMessages) {
    if (number != code) continue;
    UI::ReleaseWait();
    UI::FloatingBox(TEXT::MESSAGE(message));
    // The order id is asked for at this moment, so a payment must have it ready before it reports
    // 0.
    if (code == 0) VIPManager::SendOrderId(GetOrderId());
  }
}

}  // namespace SDKUtil
