#include "features/pet_tree/panel_pet_xi_lian_10_times.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/pet_tree/book_cover.h"
#include "features/pet_tree/panel_pet_ability_book.h"
#include "ui/list.h"
#include "ui/message_box.h"
#include "ui/notices.h"

COMPONENT(Panel_PetXiLian10Times, OnLockTogChanged)
COMPONENT(ListItem_XiLian10Times)

void Panel_PetXiLian10Times::OnAwake() {
  Clicks({{"Save", &Panel_PetXiLian10Times::OnSaveBtnClick},
          {"Reset", &Panel_PetXiLian10Times::OnResetBtnClick},
          {"Close", &Panel_PetXiLian10Times::OnCloseBtnClick}});
}

void Panel_PetXiLian10Times::Open(const List<PKS_ZC_AbilityBook>& results, Shared<AbiltyBook> book,
                                  Ptr<Panel_PetAbilityBook> screen) {
  Show();
  myBook = std::move(book);
  m_screen = screen;
  isSaved = false;
  curSelectedItem.reset();
  FillList<ListItem_XiLian10Times>(Child("Grid"), results.Count(), [&](auto& cell, int i) {
    cell.Init(results[i], i, Bind(this, &Panel_PetXiLian10Times::Choose));
  });
  ShowBook();
  ShowButtons();
}

void Panel_PetXiLian10Times::OnClose() {
  if (m_screen) m_screen->SetInView(true);
}

void Panel_PetXiLian10Times::ShowBook() {
  Child<BookCover>("Cover")->Show(myBook);
  const auto locks = m_screen->Locks();
  for (std::size_t i = 0; i < locks.size(); ++i) {
    auto& line = myBook->Lines[i];
    const bool open = i == 0 || line.CanCast();
    auto part = Child("Lines")->Child(static_cast<int>(i));
    std::string text = TEXT::LABEL(open ? "PetPropEmpty" : "PetPropDisabled");
    if (line.IsRolled()) text = Format("{0}{1} + {2}[-]", line.nColor(), line.Name(), line.Count);
    part->Find("text")->Get<Label>()->SetText(text);
    part->Find("star")->SetActive(line.IsPerfect());
    part->Find("lock")->SetActive(open);
    part->GetBelow<Toggle>()->SetSilently(locks[i]);
  }
}

void Panel_PetXiLian10Times::ShowButtons() {
  mSprites["Save"]->object->SetActive(!isSaved);
  mLabels["Save"]->SetText(TEXT::LABEL("PetSaveXiLianResult"));
  mLabels["Reset"]->SetText(TEXT::LABEL(isSaved ? "PetXiLian10T" : "PetReXiLian10T"));
  mLabels["IQValue"]->SetText(ToText(myBook->CostLockX10(m_screen->Locks())));
}

void Panel_PetXiLian10Times::OnLockTogChanged() {
  if (!m_screen) return;
  m_screen->LockToggleOnChange(Toggle::current->object->Parent()->Index(), Toggle::current->Value());
  ShowButtons();
}

void Panel_PetXiLian10Times::Choose(int result) {
  if (isSaved) return;
  curSelectedItem = result;
  for (auto& cell : Child("Grid")->AllBelow<ListItem_XiLian10Times>()) cell->Mark(result);
}

void Panel_PetXiLian10Times::OnSaveBtnClick() {
  if (!curSelectedItem) return UI::FloatingMessage("PET_CHOOSE_NULL");
  myBook->ChooseAbilityRecast(*curSelectedItem, Bind(this, &Panel_PetXiLian10Times::OnSaveXiLianResult));
}

// Only a choice that has worked comes here.
void Panel_PetXiLian10Times::OnSaveXiLianResult(const PKS_ZC_RecastResult&) {
  isSaved = true;
  m_screen->OnInvalidate();
  ShowBook();
  ShowButtons();
}

void Panel_PetXiLian10Times::UnlessUnsaved(const char* question, Callback<void()> then) {
  if (isSaved) return then();
  UI::MessageBox_YesNo(question, Bind(this, [then](bool isYes) {
                         if (isYes) then();
                       }));
}
void Panel_PetXiLian10Times::OnResetBtnClick() {
  UnlessUnsaved("DropResultXiLian", Bind(m_screen.Get(), &Panel_PetAbilityBook::OnXiLian10TBtnClick));
}
void Panel_PetXiLian10Times::OnCloseBtnClick() { UnlessUnsaved("DropResultExit", Bind(this, &TreePopup::Close)); }

void ListItem_XiLian10Times::Init(const PKS_ZC_AbilityBook& result, int id, Callback<void(int)> chosen) {
  ID = id;
  m_chosen = std::move(chosen);
  Mark(-1);
  int number = 0;
  for (auto* rolled : {&result.A1, &result.A2, &result.A3}) {
    AbiltyAttribute line;
    if (*rolled) line.Recast(**rolled);
    const std::string key = ToText(++number), full = line.IsPerfect() ? TEXT::LABEL("PetXiLianFull") : "";
    auto label = Child<Label>("Label_Attr" + key);
    label->SetText(line.IsRolled() ? Format("{0}+{1}{2}", line.Name(), line.Count, full) : "");
    label->SetColour(line.Color());
    Child("Sprite_Star" + key)->SetActive(line.IsPerfect());
  }
}
