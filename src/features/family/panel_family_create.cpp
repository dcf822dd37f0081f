/*
 * Founds a family from a typed name and declaration. Each opening clears both inputs and shows the
 * price; the create button checks money, name width, declaration length and wording in that order,
 * and only input that passes all four goes to FamilyManager.
 */
#include "features/family/panel_family_create.h"

#include "base/text.h"
#include "config/text.h"
#include "engine/controls/input_field.h"
#include "engine/core/describe.h"
#include "features/family/family_manager.h"
#include "player/calc.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

COMPONENT(Panel_FamilyCreate)

void Panel_FamilyCreate::OnAwake() {
  UI::AddPanel(this);
  mTitleInput = Child<Input>("Input_Title");
  mWordInput = Child<Input>("Input_Word");
  mTitleInput->SetHint(TEXT::LABEL("FamilyCreateInput"));
  // The label's text holds a backslash followed by n, which becomes a real line break here.
  mWordInput->SetHint(Replace(TEXT::LABEL("FamilyCreateWordInput"), "\\n", "\n"));
  Clicks({{"Create", &Panel_FamilyCreate::OnCreateClick}, {"Close", &Panel_FamilyCreate::OnButtonClose}});
}

void Panel_FamilyCreate::OnOpen() {
  ResetName();
  mWordInput->SetValue("");
  Child<PriceTag>("Price")->Show(CurrenciesType::GOLD, FamilyManager::GetCreateCost());
}
void Panel_FamilyCreate::ResetName() { mTitleInput->SetValue(""); }

void Panel_FamilyCreate::OnCreateClick() {
  // Limits are in units of Calc::GetWordLen, where a Chinese character counts two: three of them
  // give 6 and pass, six give 12 and are refused. The declaration is measured by TextLength
  // instead.
  constexpr int Narrowest = 4, Widest = 10;  // two to five Chinese characters
  const std::string &name = mTitleInput->Value(), &declaration = mWordInput->Value();
  if (UI::CheckMoneyEnough(FamilyManager::GetCreateCost())) return;
  if (const int width = Calc::GetWordLen(name); width < Narrowest || width > Widest)
    return UI::FloatingMessage("FamilyNameLenError");
  if (TextLength(declaration) > LongestFamilyDeclaration) return UI::FloatingMessage("FamilyContentError");
  if (VekUtil::CheckWord(declaration) || VekUtil::CheckWord(name))
    return UI::FloatingMessage("BARRACK_CREATE_FAILED_BAD_WORD");
  FamilyManager::SendCreateInfo(name, declaration);
}
