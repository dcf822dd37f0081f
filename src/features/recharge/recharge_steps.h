#pragma once

namespace PLAYER {
extern bool FinishFirRecharge, FinishSecRecharge;  // the player has bought something, and the growth fund
}
