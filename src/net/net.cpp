/*
 * Owns the one Protocol and passes the game's calls to it. Init creates it and registers the
 * handlers, Process drives it, and Terminate drops it. Send encodes a message, lets Ask stop it,
 * reports it to OnSend and only then gives it to the connection.
 */
#include "net/net.h"

#include "base/log.h"
#include "net/questions.h"

namespace NET {

Shared<Protocol> m_protocol;
void (*OnSend)(std::uint32_t id, std::string_view body) = nullptr;

void Init() {
  m_protocol = Make<Protocol>();
  for (auto& response : Responses()) m_protocol->AddResponser(response.id, response.responser);
}

void Process(float deltaTime) {
  if (auto keep = m_protocol) keep->Process(deltaTime);  // held: a handler may end the network
}

// The last request, often the one to leave, is still sent.
void Terminate() {
  if (!m_protocol) return;
  constexpr int kMostWaits = 50;
  // Waits at most 50 times 10 ms, half a second, so a dead connection can't hold up the end for
  // longer.
  for (int i = 0; i < kMostWaits && m_protocol->IsSending(); ++i)
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  m_protocol->Disconnect();
  m_protocol = nullptr;
}

void Reconnect() {
  if (m_protocol) m_protocol->Disconnect();
}
bool IsConnectedToBarrack() { return m_protocol && m_protocol->IsConnected(); }
bool IsOnline() { return m_protocol && m_protocol->IsConnected() && m_protocol->Phase() == Protocol::CONNECTED; }
// Call this only between Init and Terminate, as it needs the Protocol.
void OnDisconnect(Callback<void()> lost) { m_protocol->Callback_OnZoneServerDisconnected += std::move(lost); }

bool ParseServerMsg(std::uint32_t id, std::string_view body) {
  return m_protocol && m_protocol->OnParseServerMsg(id, body);
}

void Send(const wire::Schema& schema, const void* message, Callback_Request callback) {
  std::string body;
  wire::Encode(schema, message, body);
  if (body.size() > SocketData::MaxBody)
    return base::LogError(std::string(schema.name) + " is too long to be sent: " + std::to_string(body.size()) +
                          " bytes");
  SocketData request(schema.id, std::move(body));
  request.about = AskingAbout::Now();
  if (!Ask(schema, request)) return;  // first: a local battle answers at once
  // Has to come before the request is moved away below, since it reads the body.
  if (OnSend) OnSend(schema.id, request.data);
  if (m_protocol) m_protocol->Send(std::move(request), std::move(callback));
}

}  // namespace NET
