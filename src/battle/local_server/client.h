#pragma once
#include <cstdint>
#include <deque>
#include <string>
#include <string_view>

#include "base/ref.h"
#include "net/wire.h"

namespace local_server {

class PlayerChar;

// The player's connection to the local battle. Requests that the battle handles itself come here instead of going to
// the zone server; its answers reach the ordinary response handlers, in the next frame, like messages of the server.
class Client {
 public:
  static constexpr std::uint32_t DUNGEON_END = 1001;  // a request without a body, which only travels in the client

  Ptr<PlayerChar> Pc;

  static bool NeedSendServer(std::uint32_t id);        // whether that request is for the zone server
  void Read(std::uint32_t id, std::string_view body);  // queues a request, in the form it would have on the wire
  void OnProcessProtocol();                            // handles them all

  void Write(const wire::Schema& schema, const void* message);  // queues an answer as it is now
  void Write(const auto& message) { Write(message.schema, &message); }
  void OnClientProtocol();  // hands them all to the response handlers
  void DropAnswers() { msgClientQueue.clear(); }

  // Where the answers go.
  static void (*OnClientResponse)(std::uint32_t id, std::string_view body);

 private:
  struct Message {
    std::uint32_t id;
    std::string body;
  };
  void OnServerResponse(const Message& request);
  std::deque<Message> msgServerQueue, msgClientQueue;
};

}  // namespace local_server
