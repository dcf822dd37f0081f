#pragma once

namespace MonsterCardControl {
int CountOfQuality(int quality);  // worn and kept cards of at least that quality
}
