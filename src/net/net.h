#pragma once
#include "base/ref.h"
#include "net/protocol.h"
#include "net/wire.h"

// The network as the game sees it. Requests go out with the senders of NET::GAME_REQ and NET::BARRACK_REQ
// (net/requests/), answers reach the handlers listed in handlers.inc.
namespace NET {

extern base::Shared<Protocol> m_protocol;  // null before Init and after Terminate

void Init();
void Process(float deltaTime);
void Terminate();
void Reconnect();             // drops the connection; the next frames make a new one
bool IsConnectedToBarrack();  // or to a zone server
bool IsOnline();              // requests go out at once. After a loss they wait until the player is back

// Runs the handler of a message that didn't come through the connection; false when the message has none.
bool ParseServerMsg(std::uint32_t id, std::string_view body);

// Sends a request; after a lost connection, once the player is back in the same zone. The callback runs once, when a
// message with the same id comes back, unless a later request's callback has replaced it.
void Send(const wire::Schema& schema, const void* message, Callback_Request callback);
template <class Message>
void Send(const Message& message, Callback_Request callback = {}) {
  Send(Message::schema, &message, std::move(callback));
}
// Called for every request, with or without a connection; it can't change or stop the request.
extern void (*OnSend)(std::uint32_t id, std::string_view body);

// --- nothing in the game calls this
void OnDisconnect(base::Callback<void()> lost);  // runs whenever the zone connection is lost

}  // namespace NET
