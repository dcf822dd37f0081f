#pragma once
#include "ui/panel.h"

class Panel_FamilyBattleScoreLoading : public IPanel {};
