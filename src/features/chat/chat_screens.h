#pragma once
#include "features/chat/chat_channels.h"
#include "ui/panel.h"

// The chat with its channels.
class Panel_ChatAbove : public IPanel {
 public:
  void Show(bool enable, DEF_CHAT::Type channel);  // slides in or out
};

// Private talks.
class Panel_ChatPerson : public IPanel {};
