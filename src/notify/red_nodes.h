#pragma once
#include "notify/red_event_manager.h"

base::OrderedMap<std::string, UIRedInfo> MakeRedNodes();  // all of them, unlit
