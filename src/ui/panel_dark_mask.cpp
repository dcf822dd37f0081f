/*
 * Closes the two skill details and itself on a touch of its background; once it is hidden,
 * AfterClose also closes a visible job preview and asks the job screen to refresh.
 */
#include "ui/panel_dark_mask.h"

#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "ui/ui.h"

COMPONENT(Panel_DarkMask)

void Panel_DarkMask::OnAwake() {
  UI::AddPanel(this);
  Listen(Child("_FrameBG")).click += Bind(this, &Panel_DarkMask::OnClickBG);
}
void Panel_DarkMask::OnClickBG() {
  for (auto name : {"Panel_BasicSkillDetail", "Panel_ComboSkillDetail"})
    if (auto detail = UI::FindPanel(name)) detail->SetVisible(false);
  SetVisible(false);
}
void Panel_DarkMask::AfterClose() {
  if (!UI::IsPanelVisible("Panel_JobPreview")) return;
  UI::FindPanel("Panel_JobPreview")->OnButtonClose();
  if (auto jobs = UI::FindPanel("Panel_JobChangingSystem")) jobs->Invalidate();
}
