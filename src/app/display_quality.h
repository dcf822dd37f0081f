#pragma once

// How finely the game is drawn. The player's choice, or else what suits the device.
namespace CFG {

namespace Quality {
enum : int { High, Medium, Low };  // full screens 1920, 1280 and 1080 wide; Low has simple shadows and no bloom
}
// A Quality. Decided at the first use, from the device when nothing is stored.
int DisplayQuality();
void SetDisplayQuality(int quality);  // until the program ends

}  // namespace CFG
