#pragma once

class IPanel;

namespace UI {
int DepthOnTop(const IPanel& panel);  // of its band, with the screens that are shown now
}
