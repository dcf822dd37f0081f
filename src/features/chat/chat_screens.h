#pragma once
#include "features/chat/chat_channels.h"
#include "ui/panel.h"

// The chat with its channels.
class Panel_ChatAbove : public IPanel {};

// Private talks.
class Panel_ChatPerson : public IPanel {};

// Open them; whoever builds the screens defines these.
void ShowChat(DEF_CHAT::Type channel);
void ShowPrivateChat();
