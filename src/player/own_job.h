#pragma once
#include "config/data_list.h"

namespace PLAYER {

// The player's row of the table "Job". Known even between two zones, when the actor is gone and screens are still open.
Row OwnJob();

}  // namespace PLAYER
