#pragma once

namespace Friends {
void GetRedDot();  // asks the server for the friends' red dots, unless they are known
}
