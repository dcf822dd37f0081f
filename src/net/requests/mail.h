/*
 * Declares the mailbox requests; mail ids are int except in Request_EmailGet, which takes 64 bits.
 */
#pragma once
#include <cstdint>

namespace NET::GAME_REQ {

void Request_EmailOpen();
void Request_EmailDetail(int email_id);
void Request_EmailAttachment(int email_id);
void Request_EmailGet(std::uint64_t email_id, bool isAll);

}  // namespace NET::GAME_REQ
