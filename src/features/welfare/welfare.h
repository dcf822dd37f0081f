#pragma once

namespace PLAYER {
void CheckZeroOclock();  // asks the server for the rewards of a new day
}
