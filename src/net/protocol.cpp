#include "net/protocol.h"

#include "actors/character_manager.h"
#include "actors/roll_call.h"
#include "app/game_manager.h"
#include "base/clock.h"
#include "base/log.h"
#include "battle/local_server/server_entry.h"
#include "login/server_manager.h"
#include "net/costs.h"
#include "net/host.h"
#include "net/local_battle.h"
#include "net/loss.h"
#include "net/messages/actors.h"
#include "net/messages/combat.h"
#include "net/messages/dungeons.h"
#include "net/messages/world.h"
#include "net/questions.h"
#include "net/requests/world.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/wait.h"

namespace {
constexpr float kTryCycle = 1;                // seconds between two attempts to connect
constexpr double kPatience = 240;             // seconds
constexpr int kMostTries = 5;                 // requests to return, over one connection
constexpr double kReturnCycle = 1;            // seconds between them
constexpr std::size_t kMostWaiting = 200;     // requests: no player makes more
constexpr std::size_t kMostMessages = 10000;  // waiting for their handlers; beyond that the server has to wait

double Now() { return Clock::Current().Seconds(); }

// Requests that are worthless seconds later. After a return the player's place and the end of a dungeon are sent again.
bool IsOfTheMoment(std::uint32_t id) {
  static constexpr std::uint32_t kTypes[] = {
      PKS_CZ_OFFLINE_LOGIN::messageId,
      PKS_CZ_MAP_LOADING_DONE::messageId,
      PKS_CZ_HEARTBEAT::messageId,
      PKS_CZ_CHARACTER_MOVE::messageId,
      PKS_CZ_CHARACTER_ATTACK::messageId,
      PKS_CZ_CHARACTER_SKILL::messageId,
      PKS_CZ_SKILL_SKILLREADY::messageId,
      PKS_CZ_SKILL_SKILLSTART::messageId,
      PKS_CZ_SKILL_SKILLPROCESS::messageId,
      PKS_CZ_CHARACTER_AUTOATTACK::messageId,
      PKS_CZ_HOLD::messageId,
      PKS_CZ_DUNGEON_END::messageId,
  };
  return std::ranges::count(kTypes, id) > 0;
}
}  // namespace

Protocol::Protocol() = default;
Protocol::~Protocol() {
  Disconnect();
  m_tcp = nullptr;  // destroyed before the thread that it needs
}

void Protocol::Process(float deltaTime) {
  AttemptEnded();
  OnProcessMessageQueue();
  // Messages that the server sent before it closed are handled first: they may send the client elsewhere.
  if (IsConnected()) WithConnection();
  else if (!HasMessages()) WithoutConnection(deltaTime);
  if (m_tcp) m_tcp->Resume();
}

// --- the phases

void Protocol::Enter(PHASE phase) {
  m_phase = phase;
  m_since = Now();
  m_tries = 0;
}

void Protocol::WithConnection() {
  if (m_phase == CONNECTED && (m_isNew || !m_waiting.empty())) SendWaiting();
  if (m_phase == RETURNING) {
    NET::LOSS::ShowWaiting();
    AskToReturn();
  }
  if (m_phase == GIVEN_UP) BackToBarrack();
}

void Protocol::WithoutConnection(float deltaTime) {
  if (GameManager::CurrentScene() != "Login") {
    if (m_phase == CONNECTED) Lost();
    if (m_phase == GIVEN_UP || Now() - m_since > kPatience) return BackToBarrack();
    if (m_phase == RETURNING) NET::LOSS::ShowWaiting();
  }
  m_tries = 0;
  if (IsClosed()) TryConnect(deltaTime);
}

void Protocol::Lost() {
  Enter(Host == ZONE ? RETURNING : GIVEN_UP);
  m_lostIn = MapManager::zoneID;
  if (m_phase == RETURNING) Callback_OnZoneServerDisconnected();
}

// If the line fails again at once, nothing is ever answered on the new connection, and its loss isn't reported for a
// while: after some tries it is given up for another one.
void Protocol::AskToReturn() {
  if (m_tries > 0 && Now() - m_lastTry < kReturnCycle) return;
  if (m_tries == kMostTries) return m_tcp->Abort();
  // The zone server will list again who is there. It knows nothing of a local battle.
  if (m_tries == 0 && !ServerEntry::inst().IsStart) CharacterManager::RemoveExceptPlayerAndNPC();
  NET::GAME_REQ::SendOfflineLogin(PLAYER::current_character_uid, m_received);
  m_lastTry = Now();
  ++m_tries;
}

void Protocol::BackToBarrack(std::string_view reason) {
  if (m_phase != GIVEN_UP) Enter(GIVEN_UP);
  Forget();
  if (GameManager::NextScene().empty()) NET::LOSS::ShowEnd(reason);
}

void Protocol::OnLogin() {
  Host = BARRACK;
  Forget();
  Enter(CONNECTING);
}

// --- connecting ---

void Protocol::ConnectToBarrack(Callback<void()> connected) {
  ConnectTo(BARRACK, m_onBarrackServerConnected, std::move(connected));
}
void Protocol::ConnectToZoneServer(Callback<void()> connected) {
  ConnectTo(ZONE, m_onZoneServerConnected, std::move(connected));
  m_tryConnectTime = kTryCycle;  // at once: the player waits, and this server hasn't been tried yet
}
void Protocol::ConnectTo(HOST_TYPE host, Callback<void()>& slot, Callback<void()> connected) {
  Disconnect();
  Host = host;
  Forget();
  Enter(CONNECTING);
  slot = std::move(connected);
}

void Protocol::Disconnect() {
  std::lock_guard lock(m_lock);
  m_heard = nullptr;
  m_attempt = {};
  m_unconfirmed.clear();
  if (m_tcp) m_tcp->Disconnect();
}

bool Protocol::IsClosed() {
  if (m_tcp && m_tcp->IsClosed()) m_tcp = nullptr;
  return !m_tcp;
}

void Protocol::OnConnect(Tcp& tcp, bool ok) {
  std::lock_guard lock(m_lock);
  if (&tcp == m_heard) m_attempt = {true, ok};
}

void Protocol::AttemptEnded() {
  Attempt attempt;
  {
    std::lock_guard lock(m_lock);
    std::swap(attempt, m_attempt);
  }
  if (!attempt.ended) return;
  m_isTrying = false;
  if (attempt.ok) {
    m_tryConnectTime = 0;
    m_lastHeard = Now();
    if (m_phase != RETURNING) Connected();
  }
  auto connected = std::exchange(Host == ZONE ? m_onZoneServerConnected : m_onBarrackServerConnected, nullptr);
  Guarded("connected", [&] { connected(); });
}

// Requests that the lost connection didn't deliver go out first. By now the server has sent all messages that it owed.
void Protocol::Connected() {
  m_isNew = true;
  m_isBack = m_phase == RETURNING;
  Enter(CONNECTED);
  std::lock_guard lock(m_lock);
  for (; !m_unconfirmed.empty(); m_unconfirmed.pop_back()) {
    Request& last = m_unconfirmed.back();
    last.zone = m_lostIn;
    if (!IsOfTheMoment(last.data.header.msg)) m_waiting.push_front(std::move(last));
  }
}

void Protocol::TryConnect(float deltaTime) {
  m_tryConnectTime += deltaTime;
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
  m_tcp = std::make_shared<Tcp>(static_cast<TcpOwner&>(*this), m_thread);
  {
    std::lock_guard lock(m_lock);
    m_heard = m_tcp.get();
    if (m_phase != RETURNING) m_received = 0;
  }
  m_isTrying = true;
  m_tcp->Connect(Ip, Port);
}

// --- receiving ---

void Protocol::AddResponser(std::uint32_t id, NET::Responser responser) {
  if (!m_responsers.emplace(id, responser).second)
    throw std::invalid_argument("message " + std::to_string(id) + " has a handler already");
}

bool Protocol::OnMessage(Tcp& tcp, SocketData data) {
  std::lock_guard lock(m_lock);
  if (&tcp == m_heard) {
    m_messageQueue.push_back(std::move(data));
    ++m_received;
  }
  return m_messageQueue.size() < kMostMessages;
}

void Protocol::OnUnconfirmed(Tcp& tcp, SocketData data, bool hasGoneOut) {
  std::lock_guard lock(m_lock);
  if (&tcp == m_heard) m_unconfirmed.push_back({.data = std::move(data), .mayHaveArrived = hasGoneOut});
}

bool Protocol::HasMessages() {
  std::lock_guard lock(m_lock);
  return !m_messageQueue.empty();
}

// Messages that arrive now wait for the next frame. No lock is held while a handler runs, so it may connect elsewhere.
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
  } catch (...) {  // the other messages come next frame
    char where[40];
    std::snprintf(where, sizeof where, "[Network] To String 0x%08x", static_cast<unsigned>(data.header.msg));
    LogCurrentException(where);
  }
}

void Protocol::Handle(const SocketData& data) {
  const double silence = Silence();
  NET::EndSilence(silence);
  CharacterManager::EndSilence(silence);
  m_lastHeard = Now();
  if (m_callback && m_callback_msg_id == data.header.msg) {
    m_callback_msg_id = 0;
    std::exchange(m_callback, nullptr)(data.data);
  }
  OnParseServerMsg(data.header.msg, data.data);
  if (m_phase != CONNECTED || Host != ZONE) return;
  CharacterManager::OnWord();
}

double Protocol::Silence() const { return Now() - m_lastHeard; }

bool Protocol::OnParseServerMsg(std::uint32_t id, std::string_view body) {
  auto found = m_responsers.find(id);
  if (found == m_responsers.end()) return false;
  const NET::Answering answering(id, body);
  found->second(body);
  return true;
}

// --- sending ---

void Protocol::Send(SocketData request, NET::Callback_Request callback) {
  const std::uint32_t id = request.header.msg;
  if (NET::SendLocally(id, request.data)) return;
  if (callback) {
    m_callback_msg_id = id;
    m_callback = std::move(callback);
  }
  const bool isHeard = m_phase != RETURNING || id == PKS_CZ_OFFLINE_LOGIN::messageId;
  const bool waits = !IsOfTheMoment(id);
  if (IsConnected() && isHeard && ((m_waiting.empty() && !m_isNew) || !waits)) m_tcp->Write(std::move(request));
  else if (waits && m_phase != GIVEN_UP && m_waiting.size() < kMostWaiting)
    m_waiting.push_back({std::move(request), MapManager::zoneID});
}

// After a return, unanswered requests go out again even if they had arrived: the server may have ended before it read
// them. Equal ones in a row go out once: the player tapped again because nothing happened. A server can't tell that a
// request is a repeated one, so what costs something and may have arrived isn't repeated: at worst the player has to
// ask once more, and has paid nothing.
void Protocol::SendWaiting() {
  auto requests = std::exchange(m_waiting, {});
  const auto isAgain = [](const Request& a, const Request& b) { return a.data == b.data; };
  requests.erase(std::unique(requests.begin(), requests.end(), isAgain), requests.end());
  std::vector<SocketData> again;
  if (std::exchange(m_isBack, false))
    for (SocketData& request : NET::Unanswered())
      if (!IsOfTheMoment(request.header.msg) && !std::ranges::count(requests, request, &Request::data))
        again.push_back(std::move(request));
  for (Request& request : requests) {
    if (request.mayHaveArrived && NET::Costs(request.data))
      base::LogInfo("may have arrived before the loss: " + std::to_string(request.data.header.msg));
    else if (request.zone == MapManager::zoneID) again.push_back(std::move(request.data));
  }
  m_isNew = false;
  NET::ForgetAllBut(again);
  if (again.empty() && GameManager::CurrentScene() == "Login") UI::ReleaseWait();  // the player has to log in again
  for (SocketData& request : again) m_tcp->Write(std::move(request));
}

void Protocol::Forget() {
  m_waiting.clear();
  m_isNew = m_isBack = false;
  NET::ForgetAllBut({});
}
