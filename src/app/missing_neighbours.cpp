// Stand-ins for what the application core calls of features that are not there yet.
#include "base/not_built.h"
#include "features/chat/chat_manager.h"
#include "player/player.h"
#include "scene/sound.h"

STUB void SOUND::CheckBGMOn(bool) { NOT_BUILT("SOUND::CheckBGMOn"); }
STUB void PLAYER::CheckMaskALL(bool) { NOT_BUILT("PLAYER::CheckMaskALL"); }
STUB void PLAYER::CheckMaskEff(bool) { NOT_BUILT("PLAYER::CheckMaskEff"); }
STUB void PLAYER::CheckDisplayTeam(bool) { NOT_BUILT("PLAYER::CheckDisplayTeam"); }

STUB ChatManager& ChatManager::Inst() {
  static ChatManager manager;
  return manager;
}
STUB void ChatManager::UpdateChatter(Shared<PersonChat> chat) {
  NOT_BUILT("ChatManager::UpdateChatter");
  ChatterList.Set(chat->Uid, chat);
}
