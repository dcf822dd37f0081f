#pragma once

namespace PLAYER {
extern bool isFirstInitPetHelp;   // the slots of helping pets are about to open for the first time …
extern bool isPetHelpAnimFinish;  // … and the player has seen it
}  // namespace PLAYER
