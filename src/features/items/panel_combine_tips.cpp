/*
 * Fills two small text panels about combining, each closed by a tap on its mask. OnAwake finds the
 * labels, so it must have run before Init writes to them. In the panel for results, ShowThings
 * adds the pictures above the texts that Init sets.
 */
#include "features/items/panel_combine_tips.h"

#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_CombineTips)
COMPONENT(Panel_RandomCombineTips)

void Panel_CombineTips::OnAwake() {
  UI::AddPanel(this);
  mTitle = Child<Label>("Label_Rule");
  mDetail = Child<Label>("Label_Des");
  Clicks({{"Mask", &IPanel::OnButtonClose}});
}
void Panel_CombineTips::Init() {
  mTitle->SetText(TEXT::LABEL("CombineTipsTitle"));
  mDetail->SetText(TEXT::LABEL("CombineTipsDes"));
}

void Panel_RandomCombineTips::OnAwake() {
  UI::AddPanel(this);
  mTitle = Child<Label>("Label_Rule");
  mSucceed = Child<Label>("Label_Succeed");
  mFail = Child<Label>("Label_Fail");
  Clicks({{"Mask", &IPanel::OnButtonClose}});
}
void Panel_RandomCombineTips::Init(std::string_view succeed, std::string_view fail) {
  mTitle->SetText(TEXT::LABEL("CombineTotalTitle"));
  mSucceed->SetText(succeed);
  mFail->SetText(fail);
}
void Panel_RandomCombineTips::ShowThings(UI::Reward made, UI::Reward others) {
  auto show = [&](const char* cell, const UI::Reward& thing) {
    FillRewards(Child(cell), {{thing.id, 0}});  // the line below says how many
    // A result that did not occur keeps its picture but turns grey, so both cells are filled in
    // either case.
    UI::SetGrey(Child(cell), thing.count == 0);
  };
  show("Made", made);
  show("Others", others);
}
