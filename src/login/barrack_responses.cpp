/*
 * Handles the barrack's answers, from the version check through servers and login to the move to a
 * zone server. The handlers keep shared state up to date, such as the character list,
 * ServerManager and PLAYER, and then refresh the panels that are open. A successful login fills
 * the character list and changes the scene; a created character goes straight on to the zone.
 * OnConnectToZone stores the zone's address and connects, or shows the place in the queue, which
 * OnReflushWaitPage then updates.
 */
#include "login/barrack_responses.h"

#include "app/game_manager.h"
#include "app/sdk_util.h"
#include "base/log.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/platform/device.h"
#include "hud/auto_hunt.h"
#include "login/barrack_requests.h"
#include "login/panel_check_version.h"
#include "login/panel_login.h"
#include "login/panel_message_wait.h"
#include "login/panel_server_list.h"
#include "login/server_manager.h"
#include "net/host.h"
#include "net/messages/barrack.h"
#include "net/net.h"
#include "notify/notice_manager.h"
#include "player/player.h"
#include "resources/tables.h"
#include "ui/delayed_refresh.h"
#include "ui/message_box.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace NET::BARRACK_RES {
namespace {
// Replaced at each successful login and kept in step when a character is created or deleted.
// Callers of GetCharacterArray get this very list, not a copy.
List<PKS_BC_CHARACTER_INFO> m_list_character;

// The text for this refusal, or else `otherwise`.
template <class Result>
std::string_view Reason(Result result, std::initializer_list<std::pair<Result, std::string_view>> reasons,
                        std::string_view otherwise) {
  // The first match wins. The views point to literals, so they remain valid after the temporary
  // list of pairs is gone.
  for (auto& [reason, key] : reasons)
    if (reason == result) return key;
  return otherwise;
}
}  // namespace

// The player's last known place in the queue.
int WaitCount = 0;
List<PKS_BC_CHARACTER_INFO>& GetCharacterArray() { return m_list_character; }

// --- version and announcements ---

void OnRecVersionInfo(const PKS_BC_CHECK_VERSION& m) {
  // On a refusal VersionPass isn't set, and the player gets the notice that leads to the market.
  if (m.Result != PKS_BC_CHECK_VERSION::RESULT::SUCCESS) return ShowCheckVersion(m.Message);
  auto login = UI::GetPanel<Panel_Login>();
  login->VersionPass = true;
  login->Invalidate();
}

static Row ChannelRow() { return DataListManager::inst.GetData("Channel", SDKUtil::Channel()); }
static void ToMarket() {
  LogInfo("Check btn Clicked");
  const Row channel = ChannelRow();
  const std::string market = channel.GetString("market"), uri = channel.GetString("uri");
  // One of the two is enough. With neither, the button only quits the game.
  if (!market.empty() || !uri.empty()) {
    LogInfo("OpenMarket");
    Device::Current().OpenMarket(market, uri);
  }
  Quit();
}
void ShowCheckVersion(std::string_view message) {
  std::string text = UI::MessageText(message);
  // If the table has a row for this channel, its download text replaces the server's message.
  if (Row channel = ChannelRow()) text = channel.Get("download");
  auto notice = UI::SetVisiblePanel<Panel_CheckVersion>(true);
  notice->SetMessage(VERSION_MSG_TYPE::INFO, text);
  notice->BindCallback(VersionCallback(ToMarket));
}
void IOSCheckVersion(const std::string& address) {
  Device::Current().OpenAddress(address);
  Quit();
}

void OnAnnoucement(const PKS_BC_ANNOUNCEMENT& m) {
  constexpr int kClosed = 1;
  // A single notice of type 1 closes the servers; an empty list leaves them open.
  ServerManager::Instance().IsOpen =
      std::none_of(m.list.begin(), m.list.end(), [](auto& notice) { return notice.type == kClosed; });
  // The state above is kept even when the login panel is not there to show it.
  if (!UI::IsPanelVisible<Panel_Login>()) return;
  auto login = UI::GetPanel<Panel_Login>();
  login->SetLoginBtn(true);
  if (Scene::Current() == "Login") login->ShowAnno();
}
void SortAnnounceByOder(List<AnnounceInfo>& list) {
  // Notices of equal order keep their sequence: 2, 1, 2 becomes the 1, then the first 2, then the
  // second.
  std::stable_sort(list.begin(), list.end(), [](auto& a, auto& b) { return a.order < b.order; });
}

// --- servers ---

void OnRecLastLoginServer(const PKS_BC_LAST_MAIN_IDS& m) {
  UI::ReleaseWait();
  auto& servers = ServerManager::Instance();
  // The whole list is replaced, also when the login panel is closed and nothing is drawn.
  servers.RecentList.assign(m.lastMainIds.begin(), m.lastMainIds.end());
  if (!UI::IsPanelVisible<Panel_Login>()) return;
  UI::GetPanel<Panel_ServerList>()->InitUI();
  if (UI::IsWanted<Panel_ServerList>()) UI::SetVisiblePanel<Panel_ServerList>(true);
}

// The message tells of one tab without naming it: it is the tab of its first server.
static Shared<ServerGroup> GroupOf(const PKS_BC_SERVER_LIST& m) {
  for (auto& [name, group] : ServerManager::Instance().Groups) {
    // The recent tab is skipped, so that a server is found in its own tab.
    if (group->ID == ServerGroup::Recent) continue;
    if (m.list.empty()) {
      // An empty message has no first server to go by and is taken to mean the tab with ID 1.
      if (group->ID == 1) return group;
      continue;
    }
    for (auto& [itemName, item] : group->Items)
      if (item->ID == m.list[0].mainid) return group;
  }
  return nullptr;
}
void OnServerList(const PKS_BC_SERVER_LIST& m) {
  UI::ReleaseWait();
  auto target = GroupOf(m);
  if (!target) return LogError("Wrong Server List");
  auto& servers = ServerManager::Instance();
  for (auto& [name, item] : target->Items) {
    auto state = std::find_if(m.list.begin(), m.list.end(), [&](auto& s) { return s.mainid == item->ID; });
    // A server of this tab that the message leaves out is hidden; one that it names gets its
    // state.
    if (state == m.list.end()) item->Hide = true;
    else item->StateInfo = static_cast<ServerItem::State>(state->state);
    // Written for each item of the tab, which also clears the mark of an earlier recommendation.
    item->Recommand = item->ID == m.recommendMainId;
  }
  servers.RecommandId = m.recommendMainId;
  // The recommended server may belong to another tab, so it is looked up among all servers as
  // well; an unknown id finds nothing.
  if (auto* recommended = servers.Items.Find(m.recommendMainId)) (*recommended)->Recommand = true;
  // Comes after the items are changed, because the panel is handed the same group.
  if (UI::IsPanelVisible<Panel_ServerList>()) UI::GetPanel<Panel_ServerList>()->UpdateGroup(*target, m.recommendMainId);
  servers.OnRecServerList();
}

// --- accounts and characters ---

void OnLogin(const PKS_BC_USER_LOGIN& m) {
  using enum PKS_BC_USER_LOGIN::RESULT;
  // Takes down the sign of Request_Login, whatever the result.
  UI::ReleaseWait();
  if (m.result != SUCCESS) {
    UI::MessageBox(Reason(m.result,
                          {{FAILED_WRONG_VERSION, "LOGIN_WRONG_VERSION"},
                           {FAILED_NO_CERTIFIED, "LOGIN_NO_CERTIFIED"},
                           {FAILED_NOTFOUND_ID, "LOGIN_WRONG_ID"},
                           {FAILED_CREATE_ACCOUNT, "LOGIN_FAILED_CREATE_ACCOUNT"},
                           {BAD_WORD, "BARRACK_CREATE_FAILED_BAD_WORD"},
                           {SERVER_NOT_OPEN, "SERVER_NOT_OPEN"}},
                          "LOGIN_FAILED_UNKNOWN"));
    return;
  }
  PLAYER::account_uid = m.account_uid;
  PLAYER::account_id = m.account_id;
  m_list_character = m.character_list;
  // The remembered character may be gone or belong to another account. Then the current uid
  // becomes 0 and none is chosen in advance.
  const bool lastOneIsThere = std::any_of(m_list_character.begin(), m_list_character.end(),
                                          [](auto& c) { return c.uid == CFG::last_play_character_uid; });
  PLAYER::current_character_uid = lastOneIsThere ? CFG::last_play_character_uid : 0;
  PLAYER::DisableAutoHuntMode();
  PLAYER::ResetAuto(false);
  // An account without characters goes directly to creating one.
  GameManager::ChangeScene(m_list_character.empty() ? "CreateCharacter" : "SelectCharacter");
  // Asked only while the list is empty, so a later login doesn't repeat the request.
  if (ServerManager::Instance().RecentList.empty()) BARRACK_REQ::Request_LastLoginServer();
}

void OnCreateCharacter(const PKS_BC_CREATE_CHARACTER& m) {
  using enum PKS_BC_CREATE_CHARACTER::Result;
  if (m.result != SUCCESS) {
    // Only a failure takes the sign down here; on success, Request_ConnectToZone puts up its own.
    UI::ReleaseWait();
    UI::MessageBox(Reason(
        m.result,
        {{FAILED_EXIST_ID, "BARRACK_CREATE_FAILED_EXISTNAME"}, {FAILED_BAD_WORD, "BARRACK_CREATE_FAILED_BAD_WORD"}},
        "BARRACK_CREATE_FAILED_KNOWN"));
    return;
  }
  // Must come before Request_ConnectToZone, which searches this list for the character's job. The
  // character is read only after a success.
  m_list_character.push_back(*m.character);
  PLAYER::current_character_uid = m.character->uid;
  BARRACK_REQ::Request_ConnectToZone(1, m.character->uid);
  SDKUtil::SendCustomEvent("af_level_achieved", "1");
  UI::Delay(UI::DelayType::NOTIFY_SDK_CREATE);
}

void OnDeleteCharacter(const PKS_BC_DELETE_CHARACTER& m) {
  UI::ReleaseWait();
  if (m.result == PKS_BC_DELETE_CHARACTER::Result::SUCCESS) {
    auto gone = std::find_if(m_list_character.begin(), m_list_character.end(),
                             [&](auto& c) { return c.uid == m.deleted_char_uid; });
    // A uid that isn't in the list changes nothing there, but the choice below is cleared all the
    // same.
    if (gone != m_list_character.end()) m_list_character.erase(gone);
    PLAYER::current_character_uid = CFG::last_play_character_uid = 0;
  } else if (m.result == PKS_BC_DELETE_CHARACTER::Result::FAILED_NOTFOUND_UID) {
    UI::MessageBox("BARRACK_REMOVE_FAILED_NOEXIST");
  }
}

// --- to the zone server ---

void OnConnectToZone(const PKS_BC_TO_ZONE& m) {
  using enum PKS_BC_TO_ZONE::RESULT;
  if (m.result == WAIT) {  // the sign is only for players on their way in: for others, nothing would remove it
    const bool waits = UI::IsWaiting() || UI::IsPanelVisible<Panel_MessageWait>();
    if (waits && m_protocol->Host == Protocol::BARRACK) UI::WaitInLine();
    return;
  }
  if (m.result != SUCCESS) UI::ReleaseWait();  // else it stays until the world is there
  switch (m.result) {
    case SUCCESS:
      // ConnectToZoneServer is given only a callback, so the address, the port and the code are
      // stored before it is called.
      HOST::current_server_ip = m.ip;
      HOST::zone_port = m.port;
      PLAYER::CAPTCHA = m.tempmima;
      m_protocol->ConnectToZoneServer(OnConnectedZone);
      break;
    case ALREADY_LOGIN: UI::MessageBox("ALREADY_LOGIN"); break;
    case SERVER_CLOSE: UI::MessageBox("SERVER_CLOSE"); break;
    case FULL:
      // The panel gets its number before it appears, so it doesn't open with an old one.
      WaitCount = m.currentlinenum;
      UI::GetPanel<Panel_MessageWait>()->Init(WaitCount);
      UI::SetVisiblePanel<Panel_MessageWait>(true);
      break;
    default: break;
  }
}
// Runs on the game manager's host, so the wait for the tables doesn't depend on a login panel
// staying open.
void OnConnectedZone() { GameManager::Host().Start(ResManager::WaitParseXMLDone()); }

void OnReflushWaitPage(const PKS_BC_WAIT_QUEUE& m) {
  UI::ReleaseWait();
  // The number is kept even if the panel is closed; an update doesn't open it again.
  WaitCount = m.num;
  if (UI::IsPanelVisible<Panel_MessageWait>()) UI::GetPanel<Panel_MessageWait>()->Init(WaitCount);
}

}  // namespace NET::BARRACK_RES
