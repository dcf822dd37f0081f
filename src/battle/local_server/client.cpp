/*
 * Passes messages between the client and the local battle through two queues of ids and encoded
 * bodies. Read and Write just append, and the two protocol methods later empty the queues.
 * Requests go to the handler that FindResponser returns, and answers go to the replaceable
 * OnClientResponse.
 */
#include "battle/local_server/client.h"

#include "base/callback.h"
#include "battle/local_server/client_requests.h"
#include "net/net.h"

namespace local_server {

void (*Client::OnClientResponse)(std::uint32_t id, std::string_view body) =
    [](std::uint32_t id, std::string_view body) { NET::ParseServerMsg(id, body); };

bool Client::NeedSendServer(std::uint32_t id) { return !FindResponser(id); }

void Client::Read(std::uint32_t id, std::string_view body) { msgServerQueue.push_back({id, std::string(body)}); }

void Client::OnServerResponse(const Message& request) {
  auto responser = FindResponser(request.id);
  // A request without a handler, or one that comes while Pc is null, is dropped without an answer.
  if (responser && Pc) responser(*Pc, request.body);
}

void Client::Write(const wire::Schema& schema, const void* message) {
  msgClientQueue.push_back({schema.id, {}});
  wire::Encode(schema, message, msgClientQueue.back().body);
}

// Messages that come while a queue is emptied are handled, too.
void Client::OnProcessProtocol() {
  while (!msgServerQueue.empty()) {
    // The message leaves the queue before its handler runs, so the handler may add to the queue,
    // and a failing message isn't tried again.
    const Message request = std::move(msgServerQueue.front());
    msgServerQueue.pop_front();
    Guarded("request to the local battle", [&] { OnServerResponse(request); });
  }
}

void Client::OnClientProtocol() {
  while (!msgClientQueue.empty()) {
    const Message answer = std::move(msgClientQueue.front());
    msgClientQueue.pop_front();
    Guarded("answer of the local battle", [&] { OnClientResponse(answer.id, answer.body); });
  }
}

}  // namespace local_server
