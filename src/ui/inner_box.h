#pragma once
#include "engine/core/component.h"

// For a box in a window's template that is switched on over the window. The back key switches it off.
class InnerBox final : public Component {};
