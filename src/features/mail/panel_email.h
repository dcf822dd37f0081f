#pragma once
#include "ui/panel.h"

// The mailbox.
class Panel_Email : public IPanel {};
