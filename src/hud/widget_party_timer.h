#pragma once
#include "ui/view.h"

// How long the family's party goes on, and the experience that it has given. Counts while it is enabled.
class Widget_PartyTimer : public View {};
