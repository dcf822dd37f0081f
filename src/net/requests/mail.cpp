/*
 * Sends the mailbox requests: opening the box, reading a mail, and two separate messages for
 * taking what is attached.
 */
#include "net/requests/mail.h"

#include "net/messages/mail.h"
#include "net/net.h"

namespace NET::GAME_REQ {

void Request_EmailOpen() { Send(PKS_CZ_EMAIL_OPENE_BOX{}); }
void Request_EmailDetail(int email_id) { Send(PKS_CZ_EMAIL_READ{.Uid = email_id}); }
void Request_EmailAttachment(int email_id) { Send(PKS_CZ_PICKUP_ATTACHMENT{.Uid = email_id}); }
// The flag travels as a number, 1 for all and 0 otherwise; email_id is sent in both cases.
void Request_EmailGet(std::uint64_t email_id, bool isAll) {
  Send(PKS_CZ_GET_EMAILITEMS{.IsGetAll = isAll ? 1 : 0, .ItemUid = email_id});
}

}  // namespace NET::GAME_REQ
