#include "net/response_table.h"

#include "net/handlers.h"
#include "net/messages/all.h"

namespace NET {
namespace {

template <class Message, bool (*Handler)(const Message&)>
bool Respond(std::string_view body) {
  return Handler(wire::Decode<Message>(body));
}

constexpr Response kResponses[] = {
#define HANDLER(owner, name, message) {message::messageId, Respond<message, owner::name>},
#include "net/handlers.inc"
#undef HANDLER
};

}  // namespace

std::span<const Response> Responses() { return kResponses; }

}  // namespace NET
