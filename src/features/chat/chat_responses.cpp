// What players say reaches the client as texts.
#include "base/number.h"
#include "engine/platform/storage.h"
#include "features/chat/tab_channel_data_manager.h"
#include "net/handlers.h"
#include "net/messages/chat.h"

static Shared<MsgBase> ParseChatMsg(const PKS_ZC_CHAT_INFO& info) {
  auto sender = base::Make<ChatPlayer>();
  sender->IsMySelf = false;
  sender->NickName = info.name;
  sender->HeadIcon = info.hardFace;
  sender->Level = ToText(info.level);
  sender->GameUID = ToText(info.uid);
  sender->FaceUrl = info.faceUrl;
  if (info.camp == 1 || info.camp == 2) sender->Camp = "camp" + ToText(info.camp);
  auto message = base::Make<TextMsgData>();
  message->playerInfo = sender;
  message->SendTime = message->RecTime = DateTime::Now();
  message->ChatType = static_cast<DEF_CHAT::Type>(info.chatChannel);
  message->text = info.content;
  return Shared<MsgBase>(message.Get());
}

bool NET::GAME_RES::OnTextChatMsg(const PKS_ZC_CHAT_LIST& m) {
  for (auto& info : m.list) {
    if (Store::Has(ToText(info.uid))) continue;  // the player has blocked them
    TabChannelDataManager::QueueNotify(ParseChatMsg(info), true);
  }
  return true;
}
