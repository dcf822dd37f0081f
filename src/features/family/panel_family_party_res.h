#pragma once
#include "ui/panel.h"

// What the family's party has brought; the way out of it.
class Panel_FamilyPartyRes : public IPanel {};
