// Stand-ins for what the skill screens need of features that are not there yet.
#include "base/not_built.h"
#include "features/items/ways_to_get.h"

STUB void UI::ShowWaysToGet(int, std::string_view) { NOT_BUILT("UI::ShowWaysToGet"); }
