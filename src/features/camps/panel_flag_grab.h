#pragma once
#include "ui/panel.h"

// How far the player has come with taking a flag.
class Panel_FlagGrab : public IPanel {};
