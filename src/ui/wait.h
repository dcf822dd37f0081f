#pragma once
#include "ui/message_box.h"

namespace UI {

// Shows the wait indicator until an answer comes, or for 5 seconds.
void Wait(bool autoRelease = true, MessageCallback released = {});
void ReleaseWait();

}  // namespace UI
