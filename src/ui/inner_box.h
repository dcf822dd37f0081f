#pragma once
#include "engine/core/component.h"

// On a box in a window's template, which is switched on over that window and off again. The back key does the latter.
class InnerBox final : public Component {};
