#pragma once
#include "ui/panel.h"

// The boss for teams: when it comes, and what it leaves.
class Panel_WorldBoss : public IPanel {};
