/*
 * Small panels that mostly show a text and close. OnAwake finds the labels and binds the closing
 * clicks, so it has to run before Init, which writes the texts. The panel for rules also rewinds
 * its scroll view there.
 */
#include "ui/small_panels.h"

#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/spring.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "ui/ui.h"

COMPONENT(Panel_Word)
COMPONENT(Panel_Message)
COMPONENT(Panel_MessageConfirm)
COMPONENT(Panel_Instruction)
COMPONENT(Panel_DefaultBack)

void Panel_Word::OnAwake() {
  mText = Child<Label>("Label_Message");
  Listen(Child("Button/Sprite_Btn")).click += Bind(this, &Panel_Word::OnBtnClick);
}
void Panel_Word::Init(std::string_view message) { mText->SetText(message); }

void Panel_Message::OnAwake() {
  mText = Child<Label>("Label_Message");
  Listen(Child("Sprite_Mask")).click += Bind(this, &IPanel::OnButtonClose);
}
void Panel_Message::Init(std::string_view message) { mText->SetText(message); }

void Panel_MessageConfirm::OnAwake() {
  mText = Child<Label>("Label_Message");
  // Assigned rather than added with +=, so it replaces whatever handler click held before.
  Listen(Child("Button_Yes")).click = Bind(this, &IPanel::OnButtonClose);
}
void Panel_MessageConfirm::Init(std::string_view message) { mText->SetText(message); }

void Panel_Instruction::OnAwake() {
  UI::AddPanel(this);
  mTitle = Child<Label>("Label_RuleTitle");
  mDetail = Child<Label>("Scroll View/Label_Detail");
  Clicks(
      {{"Sprite_RuleMask", &Panel_Instruction::OnClickClose}, {"Sprite_RuleClose", &Panel_Instruction::OnClickClose}});
}
void Panel_Instruction::Init(std::string_view title, std::string_view detail) {
  mTitle->SetText(title);
  mDetail->SetText(detail);
  // Back to the start of the text, also while it still glides.
  auto view = Child("Scroll View");
  // The spring goes first, as it would otherwise keep pulling the view away from the position set
  // below.
  engine::Destroy(view->Get<Spring>());
  // Offset and position are opposites, so the clipped window stays in place while the text returns
  // to its start. Change both together.
  view->Get<DrawPanel>()->SetClipOffset({5.3f, 0});
  view->SetLocalPosition({-5.3f, 0, 0});
}

void Panel_DefaultBack::OnAwake() { UI::AddPanel(this); }
