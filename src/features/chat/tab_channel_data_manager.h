#pragma once
#include "base/list.h"
#include "features/chat/chat_message.h"

// What is said in the channels, until the HUD has taken it.
namespace TabChannelDataManager {
void QueueNotify(base::Shared<MsgBase> message, bool addLast);
int UnReadCount();
base::List<base::Shared<MsgBase>> NotifyList();  // takes them all, the oldest first
}  // namespace TabChannelDataManager
