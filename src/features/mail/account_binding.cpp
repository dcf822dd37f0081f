/*
 * Builds the address that names the character by server and uid, and acts on the service's reply.
 * Results 1, −1 and 0 each show a message; only 0 also tells the zone server.
 */
#include "features/mail/account_binding.h"

#include "base/format.h"
#include "base/text.h"
#include "config/rows.h"
#include "engine/platform/http.h"
#include "login/server_manager.h"
#include "net/requests/character.h"
#include "net/written.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/notices.h"

std::string AccountBinding::Address() {
  constexpr const char* GameID = "18";
  const std::string pattern = Replace(ConstConfig().Get("WXBindURL"), "|", "&");
  const int server = ServerManager::Instance().CurServer->RealID;
  const auto player = PLAYER::CurrentActorInfo();
  return Format(pattern, GameID, Format("{0}{1}", server, player->uid), server,
                Http::Encode(NET::AsTyped(player->name)));
}

// The reply is an object of one member: {"result":"0"}.
void AccountBinding::TakeReply(std::string_view text) {
  // For {"result":"0"} the second part is "0"} and, without its quotes, 0}. The closing brace
  // stays, which is why the comparisons below carry it.
  const auto parts = Split(Trim(text), ":");
  const std::string value = parts.size() > 1 ? Replace(parts[1], "\"", "") : "";
  if (value == "1}") UI::FloatingMessage("AlreadyBind");
  if (value == "-1}") UI::FloatingMessage("BindFail");
  if (value != "0}") return;
  UI::FloatingMessage("BindSuccess");
  NET::GAME_REQ::Request_BindQuibWeChat();
}
