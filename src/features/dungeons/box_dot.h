#pragma once

namespace PLAYER {
bool SingleDunRedDot();  // a box of any area can be opened
}
