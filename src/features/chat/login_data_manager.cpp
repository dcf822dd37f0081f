/*
 * Logs the player in at the voice service and keeps the account it answers with in the shared
 * userInfo. Each login parks the caller's callback in a static, starts the request, and a plain
 * function takes the answer: it fills userInfo on success only, then passes the answer on, failed
 * or not. Each kind of login has a single slot, so a second one started before the answer replaces
 * the callback that waits.
 */
#include "features/chat/login_data_manager.h"

#include <nlohmann/json.hpp>

#include "base/number.h"
#include "features/chat/channel_login.h"
#include "features/chat/chat_manager.h"
#include "login/session.h"
#include "player/actor_info.h"

namespace LoginDataManager {

YunvaUserInfo userInfo;
static Voice::OnAccount accountWaits, ticketWaits;  // each is called once

static void TakeAccount(const Voice::Account& answer) {
  userInfo.UserId = answer.userId;
  userInfo.NickName = answer.nickName;
  userInfo.IconUrl = answer.iconUrl;
}
static void AccountLoginEventCb(const Voice::Account& answer) {
  if (answer.result == 0) TakeAccount(answer);
  // The slot is emptied before the call, so a callback that starts another login doesn't have its
  // new entry wiped.
  std::exchange(accountWaits, nullptr)(answer);
}
static void CPLoginEventCb(const Voice::Account& answer) {
  if (answer.result == 0) {
    TakeAccount(answer);
    userInfo.ThirdUserId = answer.thirdUserId;
    userInfo.ThirdUserName = answer.thirdUseName;
  }
  std::exchange(ticketWaits, nullptr)(answer);
}

void AccountLogin(int uid, const std::string& password, const std::string& wildcard, Voice::OnAccount callback) {
  accountWaits = std::move(callback);
  Voice::Current().ReportVolume(true);
  Voice::Current().AccountLogin(uid, password, wildcard, AccountLoginEventCb);
}

void CPLogin(const Actor_Info& playerInfo, Voice::OnAccount cb, Voice::OnAnswer loginCb) {
  using Json = nlohmann::ordered_json;
  const Json ticket = {{"nickname", playerInfo.name},
                       {"uid", std::to_string(PLAYER::GetChatID(playerInfo.uid))},
                       {"iconUrl", playerInfo.hudIcon},
                       {"level", playerInfo.level},
                       {"vip", 0},
                       {"ext", ""}};
  ticketWaits = std::move(cb);
  Voice::Current().ReportVolume(true);
  // Invalid UTF-8 in a name is replaced here; the default handler of dump would throw.
  Voice::Current().TicketLogin({.ticket = ticket.dump(-1, ' ', false, Json::error_handler_t::replace),
                                .server = ToText(PLAYER::ChatServerID),
                                .wildcards = ChatManager::Inst().GetWildCardArray()},
                               CPLoginEventCb, std::move(loginCb));
}

}  // namespace LoginDataManager
