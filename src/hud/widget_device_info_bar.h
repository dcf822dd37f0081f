#pragma once
#include "ui/view.h"

// The time, the battery and the network.
class Widget_DeviceInfoBar : public View {};
