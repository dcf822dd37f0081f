/*
 * Shows the rolled results of a book and lets the player keep one, roll again or leave. Open fills
 * a cell for each entry of the book's tenResults; a tap on a cell sets curSelectedItem, Save sends
 * it through the book, and the answer arrives in OnSaveXiLianResult. While isSaved is false,
 * rolling again or leaving asks first; once it is true, the choice is fixed. m_locks is this
 * screen's copy of the locks, and each change is passed on to the parent.
 */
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
  parentPanel = object->GetAbove<Panel_PetBookChildren>();
  Clicks({{"Save", &Panel_PetXiLian10Times::OnSaveBtnClick}, {"Reset", &Panel_PetXiLian10Times::OnResetBtnClick}});
}

void Panel_PetXiLian10Times::Open(Shared<AbiltyBook> book, const AbiltyBook::Locks& locks) {
  Show();
  myBook = std::move(book);
  m_locks = locks;
  // A choice from the last batch would otherwise count as an index into the new one.
  curSelectedItem.reset();
  auto& results = myBook->tenResults;
  FillList<ListItem_XiLian10Times>(Child("Grid"), results.Count(), [&](auto& cell, int i) {
    cell.Init(results[i], i, Bind(this, &Panel_PetXiLian10Times::OnAttrItemChanged));
  });
  InitAttrs();
  EnableSaveBtn(true);
  UpdateXiLian10TCost();
}

void Panel_PetXiLian10Times::OnClose() {
  // Runs whenever the object is disabled, also together with the host, so the parent is tested
  // first.
  if (parentPanel) parentPanel->ResetAbilityBookPos();
}

void Panel_PetXiLian10Times::InitAttrs() {
  Child<BookCover>("Cover")->Init(myBook);
  // Lock, book line and child of "Lines" share one index. OnLockTogChanged relies on this when it
  // turns a row's place back into a line number.
  for (std::size_t i = 0; i < m_locks.size(); ++i) {
    auto& line = myBook->Lines[i];
    auto part = Child("Lines")->Child(static_cast<int>(i));
    ShowBookLine(*part, *myBook, static_cast<int>(i),
                 Format("{0}{1} + {2}[-]", line.nColor(), line.Name(), line.Count));
    // Set silently, as a change notice would run OnLockTogChanged and report a lock that the
    // player never touched.
    part->GetBelow<Toggle>()->SetSilently(m_locks[i]);
  }
}

void Panel_PetXiLian10Times::EnableSaveBtn(bool unsaved) {
  isSaved = !unsaved;
  mSprites["Save"]->object->SetActive(unsaved);
  mLabels["Save"]->SetText(TEXT::LABEL("PetSaveXiLianResult"));
  mLabels["Reset"]->SetText(TEXT::LABEL(unsaved ? "PetReXiLian10T" : "PetXiLian10T"));
}

void Panel_PetXiLian10Times::UpdateXiLian10TCost() {
  // The price depends on which lines are locked, so it is worked out again after each toggle.
  mLabels["IQValue"]->SetText(ToText(myBook->CostsWith(m_locks).tenTimes));
}

void Panel_PetXiLian10Times::OnLockTogChanged() {
  // A toggle can report before Open has brought a book.
  if (!myBook) return;
  // The toggle sits directly in its row, so the parent's place is the line. A row beyond the locks
  // makes at() throw.
  const int line = Toggle::current->object->Parent()->Index();
  const bool locked = m_locks.at(static_cast<std::size_t>(line)) = Toggle::current->Value();
  UpdateXiLian10TCost();
  parentPanel->LockToggleOnChange(line, locked);
}

void Panel_PetXiLian10Times::OnAttrItemChanged(int result) {
  if (isSaved) return;
  curSelectedItem = result;
  for (auto& cell : Child("Grid")->AllBelow<ListItem_XiLian10Times>()) cell->Mark(result);
}

void Panel_PetXiLian10Times::OnSaveBtnClick() {
  // The first result has index 0, so the choice is tested for being there and not for its value.
  if (!curSelectedItem) return UI::FloatingMessage("PET_CHOOSE_NULL");
  myBook->ChooseAbilityRecast(*curSelectedItem, Bind(this, &Panel_PetXiLian10Times::OnSaveXiLianResult));
}

void Panel_PetXiLian10Times::OnSaveXiLianResult(const PKS_ZC_RecastResult& m) {
  auto refuse = [](const char* key) { UI::MessageBox_YesNo(TEXT::LABEL(key), "MESSAGE_YES", "MESSAGE_NO"); };
  using enum PKS_ZC_RecastResult::RESULT;
  switch (m.result) {
    case CHOOSE_SUCCESS:
      // This also sets isSaved: from here on taps on the cells are ignored, and rolling again or
      // leaving no longer asks. After a refusal nothing changes, and the player can try to save
      // again.
      EnableSaveBtn(false);
      InitAttrs();
      return parentPanel->InvalidateAbilityBook();
    case FAIL_UNKNOWN: return refuse("FAIL_UNKNOWN");
    case NOT_BOOK_EXIST: return refuse("NOT_BOOK_EXIST");
    case NOT_ENOUGH_INTELLIGENCE: return refuse("NOT_ENOUGH_INTELLIGENCE");
    default: break;
  }
}

// Both ask before they drop results of which none was kept.
void Panel_PetXiLian10Times::OnResetBtnClick() {
  if (isSaved) ResetXiLian10T(true);
  else UI::MessageBox_YesNo("DropResultXiLian", Bind(this, &Panel_PetXiLian10Times::ResetXiLian10T));
}
void Panel_PetXiLian10Times::OnButtonClose() {
  if (isSaved) IsExit(true);
  else UI::MessageBox_YesNo("DropResultExit", Bind(this, &Panel_PetXiLian10Times::IsExit));
}
void Panel_PetXiLian10Times::ResetXiLian10T(bool isYes) {
  // Called directly with true when there is nothing to lose, else with the player's answer. The
  // parent makes the request.
  if (isYes) parentPanel->OnXiLian10TBtnClick();
}
void Panel_PetXiLian10Times::IsExit(bool isYes) {
  if (!isYes) return;
  myBook->GiveUpResults();
  Close();
}

void ListItem_XiLian10Times::Init(const PKS_ZC_AbilityBook& result, int id, Callback<void(int)> chosen) {
  ID = id;
  m_chosen = std::move(chosen);
  // No result has the index -1, so this takes the mark off.
  Mark(-1);
  int number = 0;
  // The parts are numbered from 1: A1 goes to "Label_Attr1" and "Sprite_Star1". For an absent
  // attribute the line stays as constructed, yet label and star are still set, so nothing of an
  // earlier result remains.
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
