/*
 * Runs the login screen from choosing a server to sending the login request. OnOpen picks a server
 * and connects; OnUpdate watches the connection and repeats the version request until VersionPass
 * is set from outside. OnInvalidate then lets OnChangeState enable the login. OnLoginClick checks
 * the server's state and that flag before it hands over to a typed account, the SDK or the saved
 * account. The chosen server lives in ServerManager, its address in HOST, and both must agree
 * before NET::Reconnect.
 */
#include "login/panel_login.h"

#include "app/game_manager.h"
#include "app/sdk_util.h"
#include "base/format.h"
#include "base/log.h"
#include "base/number.h"
#include "base/text.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/input_field.h"
#include "engine/controls/popup_list.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/tween.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "login/barrack_requests.h"
#include "login/login_backdrop.h"
#include "login/panel_announcement.h"
#include "login/panel_server_list.h"
#include "login/server_manager.h"
#include "login/session.h"
#include "net/host.h"
#include "net/net.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/notices.h"
#include "ui/small_panels.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_Login, OnUserCenter, OnChangeServer, OnQuitGame, UpdateRecommandServer, ForTest)

static bool AccountIsTyped() { return CFG::DebugMode || CFG::LoginInput; }

// --- the screen ---

void Panel_Login::OnAwake() {
  UI::AddPanel(this);
  m_button_login = Child("Button_Login");
  m_label_state = Child<Label>("Label_ConnectState");
  m_input_id = Child<Input>("accGrid/Input_Id");
  m_input_password = Child<Input>("accGrid/Input_Password");
  accGrid = Child<Grid>("accGrid");
  m_popupList_server = Child<PopupList>("Button_Server");
  mServerTitle = Child<Label>("Server/title");
  mUserCenter = Child("UserCenter");
  mLogo = Child("Sprite_Logo");
  auto version = Child<Label>("Label_Version");
  version->SetText(Format(version->Text(), CFG::Version));
  Clicks({{"Button_Anno", &Panel_Login::AnnoBtnClick}, {"Button_Login", &Panel_Login::OnLoginClick}});
  Listen(Child("Server")).click = Bind(this, &Panel_Login::ServerClick);
  m_input_id->change += Bind(this, &Panel_Login::OnChangeLabel);
  for (auto& field : {m_input_id, m_input_password})
    field->submit += Bind(this, [this] {  // the enter key presses the button
      // The enter key would otherwise get past a button that is still hidden.
      if (m_button_login->Active()) OnLoginClick();
    });

  auto server = Child("Server");  // rises to its place
  // The place from the layout is the target; the object starts 24 units below it and takes a
  // second to rise.
  const Vector3 place = server->LocalPosition();
  server->SetLocalPosition(place - Vector3(0, 24, 0));
  Tween::Position(server, 1, place);

  BindServerList();
  // Hidden until DelayTime or SetLoginBtn shows it.
  m_button_login->SetActive(false);
  m_label_state->object->SetActive(true);
  Child("Sprite_Background1")->GetOrAdd<LoginBGScale>();
  mLogo->SetActive(CFG::IsIOSCheck());
  if (!CFG::IsIOSCheck()) {
    // Created only when the iOS check is off, so logoEffObj may be empty and each use tests it.
    logoEffObj = UI::AddEffect(object, "Eff_Ui_LOGO_02", Vector3(-350, 135, 0));
    if (logoEffObj) logoEffObj->SetActive(false);
  }
  SOUND::PlaySound("Sound/system/login_titleappear");
}

void Panel_Login::OnStart() {
  SetVisible(true);
  m_input_id->SetValue(CFG::last_logined_id);
  m_input_password->SetValue(CFG::last_logined_pw);
  BindServerList();
}

void Panel_Login::OnOpen() {
  const bool typed = AccountIsTyped();
  const bool needsPassword = DataListManager::inst.GetData("GameConfig", "EnablePassword").GetInt("default") == 1;
  m_input_id->object->SetActive(typed);
  // The password field needs both: typed accounts and EnablePassword set to 1. TakeTypedAccount
  // later goes by whether this field is active.
  m_input_password->object->SetActive(typed && needsPassword);
  accGrid->Reposition();
  if (logoEffObj) logoEffObj->SetActive(false);
  Start(DelayShowLogo());
  Start(DelayTime());
  mUserCenter->SetActive(false);
  // Must precede UpdateServerIP, which shows and connects to the server chosen here.
  InitServer();
  UpdateServerIP();
  GameManager::LoadingAdvert();
}
Routine Panel_Login::DelayShowLogo() {
  co_await Seconds(0.5f);
  if (logoEffObj) logoEffObj->SetActive(true);
}
Routine Panel_Login::DelayTime() {
  co_await Seconds(2);
  // Set before ShowAnno, which does nothing without it. If the announcements have not come by now,
  // ShowAnno has to be called again once they have.
  isStop = true;
  ShowAnno();
  co_await Seconds(0.4f);
  m_button_login->SetActive(true);
}

void Panel_Login::OnUpdate() {
  // At 0.1 a frame the button rests for about 50 frames, is enlarged for about 20 and then shrinks
  // back.
  mTime += 0.1f;  // a pulse of the button, counted in frames
  if (mTime > 7) {
    mTime = 0;
    Tween::Scale(m_button_login, 0.2f, {1, 1, 1});
  } else if (mTime > 5) {
    Tween::Scale(m_button_login, 0.2f, {1.2f, 1.2f, 1.2f});
  }
  constexpr float kPatience = 5;  // seconds, for the answer without which nobody can log in
  // CheckVersion returns at once when offline or already accepted, so this repeats the request
  // about every five seconds just while an answer is missing.
  if (Time::Now() > m_asked + kPatience) CheckVersion();
  // Below this line the connection has changed since the last frame; flipping the flag brings it
  // level again.
  if (m_connected == NET::IsConnectedToBarrack()) return;
  m_connected = !m_connected;
  Invalidate();
}

// The only way to OnChangeState: once VersionPass is set, the login is enabled at the next
// invalidation. Typing in the account field invalidates too.
void Panel_Login::OnInvalidate() {
  m_label_state->SetText(TEXT::MESSAGE(m_connected ? "LOGIN_CONNECTED" : "LOGIN_CONNECTING"));
  CheckVersion();
  if (VersionPass) OnChangeState();
}
void Panel_Login::CheckVersion() {
  if (!m_connected || VersionPass) return;
  NET::BARRACK_REQ::Request_CheckVersion(CFG::Version);
  m_asked = Time::Now();
}
void Panel_Login::OnChangeState() {
  // m_enable_login follows the connection only after the version is accepted. A lost connection
  // turns it off again and brings the state label back.
  if (m_enable_login != m_connected) {
    m_enable_login = m_connected;
    m_label_state->object->SetActive(!m_enable_login);
  }
  if (m_connected) AutoLogin();
}
bool Panel_Login::AutoLogin() {
  // The flag is cleared as it is read, so a later reconnect does not log in a second time.
  if (!std::exchange(PLAYER::NeedAutoLogin, false)) return false;
  SDKUtil::LoginDirect();
  return true;
}

// --- announcements ---

void Panel_Login::SetLoginBtn(bool show) {
  // Hiding the button leaves isShow as it was: announcements that have come still count.
  if (!show) return m_button_login->SetActive(false);
  isShow = true;
  // Before the first moment is over the button stays hidden; DelayTime shows it then.
  if (isStop) m_button_login->SetActive(true);
}
void Panel_Login::ShowAnno() {
  if (!isShow || !isStop) return;
  UI::GetPanel<Panel_Announcement>()->Init(NoticeManager::Inst().AnnounceList);
  UI::SetVisiblePanel<Panel_Announcement>(true);
}

// --- logging in ---

void Panel_Login::OnLoginClick() {
  // SkipLogin::canSkip passes a closed or locked server, but not a login that is not enabled yet.
  // That last case ends without a message.
  auto server = ServerManager::Instance().CurServer;
  if (!ServerManager::Instance().IsOpen && !SkipLogin::canSkip) {
    auto note = UI::GetPanel<Panel_MessageConfirm>();
    note->Init(server ? server->Note : ServerManager::ClosedNote());
    note->SetVisible(true);
    return;
  }
  if (server && server->StateInfo == ServerItem::State::Lock && !SkipLogin::canSkip)
    return UI::FloatingMessage("ServerStop");
  if (!m_enable_login) return;
  if (AccountIsTyped()) {
    if (TakeTypedAccount()) NET::BARRACK_REQ::Request_Login(CFG::last_logined_id, SDKUtil::Token());
  } else if (!SDKUtil::Channel().empty()) {
    SDKUtil::HKLogin();  // its answer continues
  } else if (!SDKUtil::SendLogIn()) {
    // Reached with no typed account, an empty channel and a SendLogIn that returned false: the
    // saved account is used.
    ContinueGame();
  }
}
bool Panel_Login::TakeTypedAccount() {
  constexpr int kShortest = 6;
  if (m_input_password->object->Active()) {
    // A length of 5 is refused, 6 passes. The check comes before anything is stored, so a refused
    // entry leaves the saved id and password alone.
    if (TextLength(m_input_password->Value()) < kShortest) {
      UI::FloatingBox("密码太短");
      return false;
    }
    CFG::last_logined_pw = m_input_password->Value();
  }
  CFG::last_logined_id = m_input_id->Value();
  return true;
}
void Panel_Login::ContinueGame() {
  NET::BARRACK_REQ::Request_Login(CFG::last_logined_id, SDKUtil::Token());
  LogInfo("login of " + CFG::last_logined_id + " on server " + CFG::last_logined_ip);
}
void Panel_Login::OnUserCenter() { SDKUtil::AccountSwitch(); }
void Panel_Login::OnQuitGame() { Quit(); }

// --- the server ---

void Panel_Login::InitServer() {
  if (SDKUtil::IsHKChannel()) return;
  // Despite its name, last_logined_ip is read as a server's number: "12" looks up item 12. If it
  // is empty or unknown, the recommended server is taken, and LastLogin is null.
  auto* last =
      CFG::last_logined_ip.empty() ? nullptr : ServerManager::Instance().Items.Find(ToInt(CFG::last_logined_ip));
  ServerManager::Instance().LastLogin = last ? *last : nullptr;
  ServerManager::Instance().CurServer = last ? *last : ServerManager::Instance().GetRecommand();
  if (ServerManager::Instance().CurServer) HOST::current_server_ip = ServerManager::Instance().CurServer->IP;
}
// The address has to be in HOST before the reconnect, so the order matters.
void Panel_Login::UpdateServerIP() {
  UpdateServerInfo();
  NET::Reconnect();
}
void Panel_Login::UpdateServerInfo() {
  auto server = ServerManager::Instance().CurServer;
  mServerTitle->object->SetLocalPosition({});
  if (!server) {
    mServerTitle->SetText(TEXT::LABEL("ServerItem") + "  " + TEXT::LABEL("ClickChange"));
    // Without a chosen server the default address still allows a connection.
    HOST::current_server_ip = HOST::default_server_ip;
    return LogInfo("no server is chosen");
  }
  // Players see HKName where there is one; debug mode always shows Name.
  ShowServer(CFG::DebugMode || server->HKName.empty() ? server->Name : server->HKName);
}
// Needs a CurServer, which both callers make sure of. It also copies the server's ids to PLAYER,
// so title, address and ids change together.
void Panel_Login::ShowServer(const std::string& name) {
  auto& server = *ServerManager::Instance().CurServer;
  HOST::current_server_ip = server.IP;
  mServerTitle->SetText(name + "  [C1B5A6]" + TEXT::LABEL("ClickChange") + "[-]");
  PLAYER::ChatServerID = server.ChatServerID;
  PLAYER::PayServerID = server.PayServerID;
  PLAYER::GameServerID = server.ID;
  PLAYER::GameServerName = server.HKName;
}

void Panel_Login::ServerClick() {
  if (SDKUtil::IsHKChannel()) SDKUtil::ChangeServer();
  else OpenServerList();
}
void Panel_Login::OpenServerList() {
  auto& servers = ServerManager::Instance();
  // With no chosen server the list opens directly, since waiting for an answer would not end.
  if (servers.RecentList.empty() && servers.CurServer) {  // its answer opens the list; only a chosen server gives one
    NET::BARRACK_REQ::Request_LastLoginServer();
    return UI::Wait();
  }
  UI::GetPanel<Panel_ServerList>()->InitUI();
  UI::SetVisiblePanel<Panel_ServerList>(true);
}
// Changes the choice, title and address but does not reconnect. An unknown RecommandId changes
// nothing.
void Panel_Login::UpdateRecommandServer() {
  auto* recommended = ServerManager::Instance().Items.Find(ServerManager::Instance().RecommandId);
  if (!recommended) return;
  ServerManager::Instance().CurServer = *recommended;
  UpdateServerInfo();
}
void Panel_Login::ForTest() {
  auto review = ServerManager::Instance().GetHKServer(999);
  if (!review) return;
  ServerManager::Instance().CurServer = review;
  review->HKName = "ReviewServer";
  ShowServer(review->HKName);
}

// --- servers for development ---

void Panel_Login::BindServerList() {
  m_popupList_server->object->SetActive(CFG::DebugMode);
  // OnAwake and OnStart both fill the list; without clearing, each entry would appear twice.
  m_popupList_server->items.clear();
  for (auto& [key, address] : HOST::server_list) m_popupList_server->items.push_back(key);
  m_popupList_server->SetValue(HOST::current_server_key);
  UpdateCurrentServer();
}
void Panel_Login::UpdateCurrentServer() {
  HOST::current_server_key = m_popupList_server->Value();
  // A key that is not in the list leaves the address as it was.
  if (auto* address = HOST::server_list.Find(HOST::current_server_key)) HOST::current_server_ip = *address;
}
void Panel_Login::OnChangeServer() {
  UpdateCurrentServer();
  NET::Reconnect();
}
