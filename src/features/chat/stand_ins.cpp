// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/chat/chat_channels.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_screens.h"

MISSING(void, PLAYER::LogChatSystem(DEF_CHAT::Type))
MISSING(void, ChatManager::SendMessage(Shared<TextMsgData>))
STUB ChatManager& ChatManager::Inst() {
  static ChatManager manager;
  return manager;
}
STUB void ChatManager::UpdateChatter(Shared<PersonChat> chat) {
  NOT_BUILT("ChatManager::UpdateChatter");
  ChatterList.Set(chat->Uid, chat);
}
MISSING(void, ChatManager::ChangeChatter(int))
MISSING(void, ShowChat(DEF_CHAT::Type))
MISSING(void, ShowPrivateChat())
