#pragma once
// The post, for other features. It also reaches characters whose players are away (see Somebody), and is kept for a
// week.
#include "practice/ledger.h"

namespace practice {

//   SendMail(me, {.from = "竞技场", .title = "排名奖励", .body = "…", .attached = {{Gold, 500}}});
struct Letter {
  std::string from, title, body;
  Amounts attached;
  KEEP(from, title, body, attached)
};
void SendMail(Player& to, Letter letter);
void SendMailIfAway(Player& to, Letter letter);           // about something that its game shows a player who is there
void MailItems(Player& to, Amount pile, int reason = 1);  // without a letter; the reason is a row of "EmailItem"

}  // namespace practice
