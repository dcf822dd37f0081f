#include "features/chat/tab_channel_data_manager.h"

#include "config/data_list_manager.h"

static List<Shared<MsgBase>> notifyQueue;

void TabChannelDataManager::QueueNotify(Shared<MsgBase> message, bool /*addLast*/) {
  if (message->Source == MsgSouce::Daily_Normal) return;
  const int most = DataListManager::inst.GetData("ChatConfig", "Front").GetInt("showCnt");
  if (notifyQueue.Count() > std::max(0, most)) notifyQueue.erase(notifyQueue.begin());
  notifyQueue.push_back(message);
}
int TabChannelDataManager::UnReadCount() { return notifyQueue.Count(); }
List<Shared<MsgBase>> TabChannelDataManager::NotifyList() { return std::exchange(notifyQueue, {}); }
