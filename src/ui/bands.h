#pragma once

class IPanel;

namespace UI {
int DepthOnTop(const IPanel& panel);  // of its band, with the screens that are shown now
bool IsAnyBoxShown();                 // something that waits to be answered or read
}  // namespace UI
