#include "features/chat/chat_message.h"

#include "base/number.h"
#include "features/camps/camp_manager.h"
#include "player/actor_info.h"
#include "player/player.h"

Shared<ChatPlayer> ChatPlayer::Myself() {
  auto me = base::Make<ChatPlayer>();
  if (auto info = PLAYER::CurrentActorInfo()) {
    me->NickName = info->name;
    me->Level = ToText(info->level);
    me->HeadIcon = info->hudIcon;
    me->GameUID = ToText(info->uid);
  }
  me->Camp = PLAYER::campType == Util::CampType::Freedom ? "camp1"
             : PLAYER::campType == Util::CampType::Royal ? "camp2"
                                                         : "";
  me->FaceUrl = PLAYER::faceUrl;
  return me;
}
