#pragma once
#include "ui/panel.h"

// Covers the screen until a zone is ready.
class Panel_Loading : public IPanel {};
