#pragma once
#include "config/data_list.h"

namespace PLAYER {

// Of the table "Job". It is known also on the way to another zone, when the actor is gone and screens are still open.
Row OwnJob();

}  // namespace PLAYER
