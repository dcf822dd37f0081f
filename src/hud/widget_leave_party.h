#pragma once
#include "ui/view.h"

// The way out of the family's party.
class Widget_LeaveParty : public View {};
