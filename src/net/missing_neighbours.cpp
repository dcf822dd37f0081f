// Stand-ins for what the network calls of features that are not there yet.
#include "base/not_built.h"
#include "features/arena/panel_arena.h"

STUB void Arena::MatchMsgBoxTransform(const std::string&) { NOT_BUILT("Arena::MatchMsgBoxTransform"); }
