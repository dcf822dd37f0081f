#pragma once
#include "base/ref.h"
#include "features/chat/chat_channels.h"

class PersonChat;

// The ways into the chat for other features.
void ShowChat(DEF_CHAT::Type channel);
void ShowPrivateChat();                               // with whoever has written last
void ShowPrivateChat(base::Shared<PersonChat> with);  // Uid, Name, Level, Hud and IsOnline say who that is
void ShowCommunicate(base::Shared<PersonChat> with);  // what one can do with that player
