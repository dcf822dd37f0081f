/*
 * Builds the constant table that leads from a message's id to the code that decodes its body and
 * runs its handler. Each line of handlers.inc becomes one entry with its own instance of Respond.
 */
#include "net/response_table.h"

#include "net/handlers.h"
#include "net/messages/all.h"
#include "net/written.h"

namespace NET {
namespace {

// These messages only report an event, so their bodies aren't read.
template <class Message>
constexpr bool kBodyUnread =
    std::is_same_v<Message, PKS_ZC_HEARTBEAT> || std::is_same_v<Message, PKS_ZC_UPLOAD_FACE_URL> ||
    std::is_same_v<Message, PKS_ZC_PC_EQUIP_INFO>;

// The message lives only for this call, so a handler must copy what it wants to keep.
template <class Message, void (*Handler)(const Message&)>
void Respond(std::string_view body) {
  Message message = kBodyUnread<Message> ? Message{} : wire::Decode<Message>(body);
  ProtectWritten(Message::schema, &message);
  Handler(message);
}

constexpr Response kResponses[] = {
#define HANDLER(owner, name, message) {message::messageId, Respond<message, owner::name>},
#include "net/handlers.inc"
#undef HANDLER
};

}  // namespace

std::span<const Response> Responses() { return kResponses; }

}  // namespace NET
