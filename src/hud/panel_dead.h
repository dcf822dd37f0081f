#pragma once
#include "ui/panel.h"

// How the player wants to come back to life.
class Panel_Dead : public IPanel {};
