#pragma once

class IPanel;

namespace UI {
int DepthOnTop(const IPanel& panel);  // the depth that puts the panel above the shown screens of its band
bool IsAnyBoxShown();                 // a box that waits to be answered or read
}  // namespace UI
