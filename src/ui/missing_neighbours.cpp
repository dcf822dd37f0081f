// Stand-ins until the screens' own code is here.
#include "base/not_built.h"
#include "ui/notices.h"
#include "ui/wait.h"

STUB Ptr<IPanel> UI::MessageBox(std::string_view, MessageCallback) { NOT_BUILT("UI::MessageBox"); return nullptr; }
STUB void UI::FloatingBox(std::string_view, const FloatingOptions&) { NOT_BUILT("UI::FloatingBox"); }
STUB void UI::BeginWait(bool, MessageCallback) { NOT_BUILT("UI::BeginWait"); }
STUB void UI::ReleaseWait() { NOT_BUILT("UI::ReleaseWait"); }
