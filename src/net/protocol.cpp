#include "net/protocol.h"

#include "actors/character_manager.h"
#include "app/game_manager.h"
#include "base/clock.h"
#include "base/log.h"
#include "battle/local_server/server_entry.h"
#include "features/dungeons/dungeon_info.h"
#include "login/server_manager.h"
#include "net/host.h"
#include "net/local_battle.h"
#include "net/net.h"
#include "net/requests/world.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/message_box.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace {
constexpr float kTryCycle = 1;                // seconds between two attempts to connect
constexpr double kMaxWait = 60000;            // seconds
constexpr int kMaxReconnects = 5;             // offline logins
constexpr double kReconnectCycle = 1;         // seconds between them
constexpr double kMaxReconnectTime = 240;     // seconds
constexpr std::size_t kMostMessages = 10000;  // that wait for their handlers before the server has to wait, too

double Now() { return Clock::Current().Seconds(); }

Ref<IPanel> disconnectedBox;

void BackToLogin() {
  GameManager::ClearSaveInfo();
  GameManager::ChangeScene("Login");
}
void ShowDisconnected() {
  constexpr std::string_view kFront = "UI_Overstory";  // also before a loading screen
  if (!disconnectedBox) disconnectedBox = UI::MessageBox("DISCONNECTED", BackToLogin, kFront);
}
}  // namespace

Protocol::Protocol() = default;
Protocol::~Protocol() {
  Disconnect();
  m_tcp = nullptr;  // before the thread that it needs
}

void Protocol::Process(float deltaTime) {
  AttemptEnded();
  OnProcessMessageQueue();
  // What the server sent before it closed comes first: it may say where to go on.
  if (!IsClosed()) KeepReconnecting();
  else if (!HasMessages()) WithoutConnection(deltaTime);
  if (m_tcp) m_tcp->Resume();
}

// --- connecting ---

void Protocol::ConnectToBarrack(Callback<void()> connected) {
  ConnectTo(BARRACK, m_onBarrackServerConnected, std::move(connected));
}
void Protocol::ConnectToZoneServer(Callback<void()> connected) {
  ConnectTo(ZONE, m_onZoneServerConnected, std::move(connected));
}
void Protocol::ConnectTo(HOST_TYPE host, Callback<void()>& slot, Callback<void()> connected) {
  Disconnect();
  Host = host;
  m_isConnecting = true;
  slot = std::move(connected);
}

void Protocol::Disconnect() {
  std::lock_guard lock(m_lock);
  m_heard = nullptr;
  m_attempt = {};
  if (m_tcp) m_tcp->Disconnect();
}

bool Protocol::IsSending() {
  std::lock_guard lock(m_lock);
  return m_tcp && m_tcp->IsConnected() && (!m_tcp->CanSend() || !m_send_queue.empty());
}

bool Protocol::IsClosed() {
  if (m_tcp && m_tcp->IsClosed()) m_tcp = nullptr;
  return !m_tcp;
}

void Protocol::OnConnect(Tcp& tcp, bool ok) {
  std::lock_guard lock(m_lock);
  if (&tcp == m_heard) m_attempt = {true, ok};
}

void Protocol::OnDisconnect(Tcp&) {}  // the next frame finds the connection closed

void Protocol::AttemptEnded() {
  Attempt attempt;
  {
    std::lock_guard lock(m_lock);
    std::swap(attempt, m_attempt);
  }
  if (!attempt.ended) return;
  if (attempt.ok) {
    m_tryConnectTime = 0;
    m_handlesNextLoss = true;
  }
  m_isConnecting = false;
  auto connected = std::exchange(Host == ZONE ? m_onZoneServerConnected : m_onBarrackServerConnected, nullptr);
  Guarded("connected", [&] { connected(); });
}

void Protocol::TryConnect(float deltaTime) {
  m_tryConnectTime += deltaTime;
  // Also when nothing connects yet: requests to a local battle need one, even if it is idle.
  m_tcp = std::make_shared<Tcp>(static_cast<TcpOwner&>(*this), m_thread);
  if (Host == ZONE) {
    Ip = HOST::current_server_ip;
    Port = HOST::zone_port;
  } else {
    auto& server = ServerManager::Instance().CurServer;
    if (!server) return;
    Ip = server->IP;
    Port = HOST::barrack_port;
  }
  if (m_tryConnectTime < kTryCycle) return;
  m_tryConnectTime = 0;
  {
    std::lock_guard lock(m_lock);
    m_heard = m_tcp.get();
  }
  m_tcp->Connect(Ip, Port);
}

// --- losing the connection ---

void Protocol::WithoutConnection(float deltaTime) {
  if (GameManager::CurrentScene() == "Login") {
    TryConnect(deltaTime);
  } else if (m_isConnecting) {
    TryConnect(deltaTime);
    if (m_disconnecttime > kMaxWait) {
      m_isConnecting = false;
      m_disconnecttime = 0;
      ShowDisconnected();
    } else {
      m_disconnecttime += deltaTime;
    }
  } else if (m_handlesNextLoss && Host == ZONE) {
    ZoneLost(deltaTime);
  } else {
    m_handlesNextLoss = false;
    if (GameManager::NextScene().empty()) ShowDisconnected();  // again, when the box has gone with its scene
  }
}

void Protocol::ZoneLost(float deltaTime) {
  if (!OnReconnect) {
    Callback_OnZoneServerDisconnected();
    UI::Wait(true);
    m_tryReconnectTime = 0;
    OnReconnect = Bind(this, &Protocol::SendReconnectInfo);
    m_startReconnectTime = Now();
  }
  // The sign goes by itself after a while. Only in a battle of the client's own is there something to play meanwhile.
  if (!PLAYER::IsInDungeonMode() && !UI::IsPanelVisible("Panel_Wait")) UI::Wait(true);
  TryConnect(deltaTime);
  if (Now() - m_startReconnectTime > kMaxReconnectTime) {
    BackToBarrack();
    OnReconnect = nullptr;
  }
}

// The connection is there again, or about to be: asks the zone server to take the player back.
void Protocol::KeepReconnecting() {
  if (!OnReconnect) return;
  if (m_tryReconnectTime == 0) {
    // The zone server tells anew who is there. Of a battle of the client's own it knows nothing.
    if (!ServerEntry::inst().IsStart) CharacterManager::RemoveExceptPlayerAndNPC();
  } else if (Now() - m_lastSendReconnectTime < kReconnectCycle) {
    return;
  }
  if (m_tryReconnectTime < kMaxReconnects) {
    OnReconnect();
  } else {
    BackToBarrack();
    OnReconnect = nullptr;
  }
  m_lastSendReconnectTime = Now();
  ++m_tryReconnectTime;
}

void Protocol::SendReconnectInfo() {
  if (PLAYER::CurrentActorInfo()) NET::GAME_REQ::SendOfflineLogin(PLAYER::CurrentActorInfo()->uid);
}

void Protocol::BackToBarrack() {
  UI::ReleaseWait();
  m_handlesNextLoss = false;
  ShowDisconnected();
}

// --- receiving ---

void Protocol::AddResponser(std::uint32_t id, NET::Responser responser) {
  if (!m_responsers.emplace(id, responser).second)
    throw std::invalid_argument("message " + std::to_string(id) + " has a handler already");
}

bool Protocol::OnMessage(Tcp& tcp, SocketData data) {
  std::lock_guard lock(m_lock);
  if (&tcp == m_heard) m_messageQueue.push_back(std::move(data));
  return m_messageQueue.size() < kMostMessages;
}

bool Protocol::HasMessages() {
  std::lock_guard lock(m_lock);
  return !m_messageQueue.empty();
}

// What comes in meanwhile waits for the next frame. The lock is free while a handler runs, so it may connect elsewhere.
void Protocol::OnProcessMessageQueue() {
  std::size_t count;
  {
    std::lock_guard lock(m_lock);
    count = m_messageQueue.size();
  }
  SocketData data;
  try {
    for (; count > 0; --count) {
      {
        std::lock_guard lock(m_lock);
        data = std::move(m_messageQueue.front());
        m_messageQueue.pop_front();
      }
      Handle(data);
    }
  } catch (...) {  // the others come next frame
    char where[40];
    std::snprintf(where, sizeof where, "[Network] To String 0x%08x", static_cast<unsigned>(data.header.msg));
    LogCurrentException(where);
  }
}

void Protocol::Handle(const SocketData& data) {
  if (m_callback && m_callback_msg_id == data.header.msg) {
    m_callback_msg_id = 0;
    std::exchange(m_callback, nullptr)(data.data);
  }
  OnParseServerMsg(data.header.msg, data.data);
}

bool Protocol::OnParseServerMsg(std::uint32_t id, std::string_view body) {
  auto found = m_responsers.find(id);
  if (found == m_responsers.end()) return false;
  found->second(body);
  return true;
}

// --- sending ---

void Protocol::Send(const wire::Schema& schema, const void* message, NET::Callback_Request callback) {
  if (!m_tcp) return;
  std::string body;
  wire::Encode(schema, message, body);
  if (NET::SendLocally(schema.id, body)) return;
  if (body.size() > SocketData::MaxBody) {
    LogError(std::string(schema.name) + " is too long to be sent: " + std::to_string(body.size()) + " bytes");
    return;
  }
  const SocketData data(schema.id, std::move(body));
  if (callback) {
    m_callback_msg_id = schema.id;
    m_callback = std::move(callback);
  }
  std::lock_guard lock(m_lock);
  if (m_tcp->IsConnected() && !m_tcp->CanSend()) m_send_queue.push_back(data);
  else m_tcp->Write(data);
}

// Frames that were queued on a lost connection go out on the next one, behind the first that is written there.
void Protocol::OnSendComplete(Tcp& tcp) {
  std::lock_guard lock(m_lock);
  tcp.SendCompleted();
  if (&tcp != m_heard || !tcp.IsConnected() || m_send_queue.empty()) return;
  tcp.Write(m_send_queue.front());
  m_send_queue.pop_front();
}
