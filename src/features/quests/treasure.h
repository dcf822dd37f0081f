#pragma once

namespace GameManager {
void DoFindTreasure();  // walks to the place on the treasure map
}
