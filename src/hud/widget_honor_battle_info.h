#pragma once
#include "ui/view.h"

// The board of the battle for honour.
class Widget_HonorBattleInfo : public View {};
