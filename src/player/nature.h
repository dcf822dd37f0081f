#pragma once
#include "config/nature_type.h"
#include "player/watched_values.h"

// An actor's attributes, as the server sends them.
class Nature : public WatchedValues {};
