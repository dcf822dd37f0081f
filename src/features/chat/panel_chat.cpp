#include "features/chat/panel_chat.h"

#include "engine/core/describe.h"
#include "hud/widget_chat.h"
#include "ui/ui.h"

COMPONENT(Panel_Chat)

void Panel_Chat::OnAwake() {
  UI::AddPanel(this);
  SetShowPosition({0, GetBottom(UI::GetRootPanel()).y});
  Child<Widget_Chat>("Widget_Chat")->OnInit();
}
