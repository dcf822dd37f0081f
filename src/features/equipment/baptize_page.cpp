/*
 * Drives a page on which one grade of a piece is shown, lines are locked and new rolls are asked
 * for. Init takes the piece and settles the grade, and a click on an open grade changes it. Both
 * save the locks under the old piece and grade first and then load those of the new pair, so
 * SaveLocksToPref has to run before cardInfo or curLevel changes. Each changed lock comes back
 * through ShowCost, as the price depends on how many lines are locked.
 */
#include "features/equipment/baptize_page.h"

#include "base/number.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "features/dungeons/item_count.h"
#include "features/equipment/baptize.h"
#include "features/equipment/baptize_results.h"
#include "features/equipment/equip_icon.h"
#include "features/equipment/strength_pages.h"
#include "features/items/ways_to_get.h"
#include "net/messages/records.h"
#include "player/inventory.h"
#include "player/player.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(ListItem_EquipBaptize, OnClickMask)

void ListItem_EquipBaptize::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  m_locks.Find(*Child("Group"), Bind(this, &ListItem_EquipBaptize::ShowCost));
  conditionPanel = Child("Panel_LimitCondition");
  buttonLevels = Child("Grades/Grid");
  // Grades count from 1 and buttons from 0, so the button at index 0 stands for grade 1.
  for (Object* button : buttonLevels->Children())
    Listen(button).click = Bind(this, [this, grade = button->Index() + 1] { OnClickLevel(grade); });
  Listen(mSprites["BaptizeOne"]).click = Bind(this, [this] { OnClickBaptize(false); });
  Listen(mSprites["BaptizeTen"]).click = Bind(this, [this] { OnClickBaptize(true); });
  Clicks({{"Information", &ListItem_EquipBaptize::OnClickInformation},
          {"Add", &ListItem_EquipBaptize::OnClickAdd},
          {"ConditionMask", &ListItem_EquipBaptize::OnClickConditionMask}});
  OnClickConditionMask();
}

// Grade g lies at index g - 1 of baptizeList, so its count is also the highest open grade. Without
// a piece it is 0, which the guards below rely on.
int ListItem_EquipBaptize::OpenGrades() const { return cardInfo ? cardInfo->baptizeList.Count() : 0; }
// Disabled calls this too, so it has to bear having no piece yet or no current actor.
void ListItem_EquipBaptize::SaveLocksToPref() const {
  if (cardInfo && PLAYER::CurrentActorInfo()) m_locks.SaveLocksToPref(*cardInfo, curLevel);
}

// Another kind of piece begins on its highest grade.
void ListItem_EquipBaptize::Init(Shared<Share::CardInfo> item) {
  SaveLocksToPref();
  // Pieces of the same name count as the same kind and keep the chosen grade if they can: with
  // grade 3 chosen, a namesake with 2 open grades goes to 2. With none open curLevel is 1, which
  // is then above OpenGrades().
  bool same = cardInfo && cardInfo->Name() == item->Name();
  cardInfo = std::move(item);
  if (!same || curLevel > OpenGrades()) curLevel = std::max(OpenGrades(), 1);
  m_locks.GetLocksFromPref(*cardInfo, curLevel);
  ShowGrades();
  UpdateAttributes();

  auto conditions = Baptize::NextGradeConditions(*cardInfo);
  for (std::size_t i = 0; i < conditions.size(); ++i) mLabels["Condition" + std::to_string(i)]->SetText(conditions[i]);
  OnClickMask();
}
void ListItem_EquipBaptize::OnClickMask() {
  // OpenGrades() > 0 has to be tested first, as it guards both a null cardInfo and back() on an
  // empty list.
  bool untouched = OpenGrades() > 0 && std::ranges::all_of(cardInfo->baptizeList.back().Natures,
                                                           [](auto& line) { return line.value <= 0; });
  // No button has grade 0, so 0 puts out every effect.
  Highlight(untouched && !UI::IsPanelVisible<Panel_BaptizeTenResult>() ? OpenGrades() : 0);
}

// Shows the open grades, and the next one with a lock on it.
void ListItem_EquipBaptize::ShowGrades() {
  // With 2 open grades, 5 in all and 5 buttons, 3 are shown and the third wears the lock.
  const int shown = std::min({OpenGrades() + 1, Baptize::Grades(), buttonLevels->ChildCount()});
  for (Object* button : buttonLevels->Children()) {
    int grade = button->Index() + 1;
    button->SetActive(grade <= shown);
    button->Find("Lock")->SetActive(grade > OpenGrades());
    button->Find("Checkmark")->SetActive(grade == curLevel && grade <= OpenGrades());
  }
  auto spacing = static_cast<int>(buttonLevels->Get<Grid>()->cellWidth);
  // The bars span the gaps between buttons, one fewer than the buttons. With 3 shown, 2 open and
  // cells of 100, the background is 200 wide and the foreground 100; max keeps the width from
  // going below 0.
  Child<Sprite>("Grades/Background")->SetWidth(spacing * std::max(shown - 1, 0));
  Child<Sprite>("Grades/Foreground")->SetWidth(spacing * std::max(std::min(OpenGrades(), shown) - 1, 0));
}
void ListItem_EquipBaptize::Highlight(int grade) {
  for (Object* button : buttonLevels->Children()) button->Find("Effect")->SetActive(button->Index() + 1 == grade);
}
void ListItem_EquipBaptize::OnClickLevel(int grade) {
  if (grade > OpenGrades()) return OnClickNotOpenLevel();
  SaveLocksToPref();
  curLevel = grade;
  m_locks.GetLocksFromPref(*cardInfo, curLevel);
  ShowGrades();
  UpdateAttributes();
}

void ListItem_EquipBaptize::UpdateAttributes() {
  if (!cardInfo) return;
  for (int line = 0; line < 3; ++line)
    mLabels["Attribute" + ToText(line)]->SetText(
        BaptizedLine(*cardInfo, curLevel, line, Baptize::Line::Full).value_or(TEXT::LABEL("BaptizeEmpty")));
  for (auto* button : {"BaptizeOne", "BaptizeTen"}) UI::SetUsable(mSprites[button], OpenGrades() > 0);
  ShowCost();
}
void ListItem_EquipBaptize::ShowRoll() {
  UpdateAttributes();
  // Only the button for a single roll gets the rest; the one for ten is left alone.
  if (IsBestUnlocked()) mSprites["BaptizeOne"]->object->GetOrAdd<engine::TapRest>()->Begin(1.5f);
}
// Whether an unlocked line is at its best. The player has to see that before the next roll loses it.
bool ListItem_EquipBaptize::IsBestUnlocked() const {
  // Without an open grade curLevel is still 1, and the index below would lie outside the list.
  if (curLevel > OpenGrades()) return false;
  const auto locked = m_locks.Flags();
  const auto& lines = cardInfo->baptizeList[curLevel - 1].Natures;
  // Each line is asked about by itself, so that a locked line at its best can't make the answer
  // true.
  for (std::size_t i = 0; i < std::min(lines.size(), locked.size()); ++i)
    if (!locked[i] && Baptize::GetMaxValueAttributeNum({lines[static_cast<int>(i)]}, curLevel) > 0) return true;
  return false;
}
// Needs only curLevel and the locks, not the piece, so a toggle may call it before the first Init.
void ListItem_EquipBaptize::ShowCost() {
  auto cost = Baptize::CostOf(curLevel, m_locks.Count());
  for (auto* icon : {"PropLogo", "PropLogo1", "PropLogo10"}) EquipLook::ShowIcon(mSprites[icon], ItemRow(cost.item));
  mLabels["Num1"]->SetText(ToText(cost.one));
  mLabels["Num10"]->SetText(ToText(cost.ten));
  mLabels["PropNum"]->SetText(ToText(PLAYER::GetItemNum(cost.item)));
}

void ListItem_EquipBaptize::OnClickBaptize(bool ten) {
  // The test for open grades also covers a missing piece, which Roll would dereference.
  if (OpenGrades() > 0 && m_locks.CanRoll(curLevel, ten, "Panel_EquipOperation"))
    m_locks.Roll(*cardInfo, curLevel, ten);
}
void ListItem_EquipBaptize::OnClickAdd() {
  UI::ShowWaysToGet(Baptize::CostOf(curLevel, m_locks.Count()).item, "Panel_EquipOperation");
}
void ListItem_EquipBaptize::OnClickInformation() {
  ShowEquipHelp("BaptizeInstruction");
  ResetAllLevelEffect();
}

void ListItem_EquipBaptize::CheckNeedToShowTempBaptize() {
  // The flag is lowered first, and ShowResults raises it again if the sheet does open. The stored
  // list goes in by reference, so ShowResults must not empty tempBaptizeNatureList before it has
  // read its results.
  if (std::exchange(PLAYER::isNeedToShowTenBaptize, false))
    Panel_BaptizeTenResult::ShowResults(PLAYER::tempBaptizeUid, PLAYER::tempBaptizeNatureList);
}
