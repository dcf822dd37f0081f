#pragma once
#include "ui/panel.h"

// Rising to a new job.
class Panel_JobChangingNew : public IPanel {};
