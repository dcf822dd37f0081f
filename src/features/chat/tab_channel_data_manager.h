#pragma once
#include "features/chat/msg_queue.h"

struct ChannelInfo;

// Every line of the channels comes in and goes out here.
namespace TabChannelDataManager {

void Init();  // listens to the voice service

// A line of another player or of a feature: for its channel, the channel All and the HUD.
void QueueNotify(base::Shared<MsgBase> notify, bool addLast);
int UnReadCount();      // for the HUD
MsgList NotifyList();   // takes these, the oldest first
MsgList FBVoiceList();  // the same for what is spoken in the families' war

// A text counts as delivered inside the call. needTimeOut: without an answer it gives up after two minutes.
void SendChannelMessage(base::Shared<MsgBase> msg, bool needTimeOut, SendCallback callback, ChannelInfo& channel);
int SendChannelMessage(base::Shared<MsgBase> msg, ChannelInfo& channelInfo);  // and forgets it; 0: it is on its way

extern ChatRecord chatHistory;
void SaveToHistory(base::Shared<MsgBase> msg);
void ClearHistory();
void Clear();  // that, and what waits for the HUD and the war

}  // namespace TabChannelDataManager
