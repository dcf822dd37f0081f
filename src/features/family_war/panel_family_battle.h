#pragma once
#include "ui/panel.h"

// What the player sees of the families' war while taking part.
class Panel_FamilyBattle : public IPanel {
 public:
  enum class VoiceBtnState { Commander, ListenEnable, ListenDisable };
  VoiceBtnState VBState = VoiceBtnState::ListenEnable;
};
