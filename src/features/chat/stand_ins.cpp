// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_screens.h"
#include "features/chat/voice_item.h"

MISSING(void, ShowChat(DEF_CHAT::Type))
MISSING(void, ShowPrivateChat())
MISSING(void, ShowPrivateChat(Shared<PersonChat>))
MISSING(void, ShowCommunicate(Shared<PersonChat>))
MISSING(void, VoiceItem::StopCurrent())
