// Bodies may hold anything: reading one ends in a message or an error, and a message that was read is written so that
// it reads the same again. The first byte picks the type.
#include "net/messages/actors.h"
#include "net/messages/barrack.h"
#include "net/messages/broadcasts.h"
#include "net/messages/character.h"
#include "net/messages/chat.h"

template <class Message>
static void Pass(std::string_view body) try {
  const std::string once = wire::Encode(wire::Decode<Message>(body));
  if (wire::Encode(wire::Decode<Message>(once)) != once) std::abort();
} catch (const wire::Unreadable&) {}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  if (size == 0) return 0;
  const std::string_view body(reinterpret_cast<const char*>(data) + 1, size - 1);
  switch (data[0] % 5) {
    case 0: Pass<PKS_ZC_BROADCAST_LIST>(body); break;
    case 1: Pass<PKS_ZC_LEVELUP>(body); break;
    case 2: Pass<PKS_BC_USER_LOGIN>(body); break;
    case 3: Pass<PKS_ZC_GM_RESPONSE>(body); break;
    case 4: Pass<PKS_CZ_GM_COMMAND>(body); break;
  }
  return 0;
}
