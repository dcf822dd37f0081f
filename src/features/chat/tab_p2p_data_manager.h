#pragma once
#include "features/chat/msg_queue.h"

// Every private line comes in and goes out here.
namespace tabP2PDataManager {

void Init();  // listens to the voice service

void QueueNotify(base::Shared<MsgBase> notify, bool addLast);  // under its sender, who becomes a partner
void QueueToAutoPlay(const base::Shared<MsgBase>& target);     // when it is speech

// A text counts as delivered inside the call. needTimeOut: without an answer it gives up after two minutes.
void SendP2PMessage(base::Shared<ChatPlayer> chatOp, base::Shared<MsgBase> msg, bool needTimeOut,
                    SendCallback callback);

extern ChatRecord chatHistory;
void SaveToHistory(base::Shared<MsgBase> msg);

// --- nothing in the game calls this
inline void Create() {}

}  // namespace tabP2PDataManager
