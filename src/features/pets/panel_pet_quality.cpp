/*
 * Lets the player tick idle pets for one pet to eat, previews the grade and the gold, and shows
 * two states of a pet side by side in a second panel. The ticks live in the list's cells and not
 * in the panel: Chosen() gathers them anew into a Meal each time, and the preview, the gold check
 * and the feeding all start from that. Init has to hand over the pet before the panel opens, since
 * OnOpen and OnInvalidate return at once without one. OnQualityEXP1 refills the list and then
 * redraws, while OnInvalidate alone leaves the cells as they are.
 */
#include "features/pets/panel_pet_quality.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/pets/list_item_pet_item.h"
#include "features/pets/panel_pet_detail.h"
#include "features/pets/pet_widgets.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/list.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/small_panels.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(Panel_PetQuality)
COMPONENT(Panel_PetQualityRes)

static std::int64_t Nourishment(const PetInfoNew& eaten) {
  // Widened to 64 bits before the multiplication, so that a big stack can't overflow. The grade's
  // worth counts per piece, what the pet has gathered counts once: 3 pieces at 20 with 50 gathered
  // give 110.
  return std::int64_t{eaten.EXP()} * eaten.PieceCount + eaten.QualityEXP;
}

// Levels and stars of an eaten pet are lost.
static bool HasGrown(const Shared<PetInfoNew>& eaten) { return eaten->Level > 1 || eaten->Stars > 1; }

void Panel_PetQuality::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  mLabels = UI::GetUIElement<Label>(object);
  table = Child("Scroll View/Table");
  Clicks({{"Close", &Panel_PetQuality::OnButtonClose},
          {"Quality", &Panel_PetQuality::OnQualityClick},
          {"QuickSel", &Panel_PetQuality::OnQuickSelClick},
          {"Info", &Panel_PetQuality::OnInfoClick}});
}

void Panel_PetQuality::Init(Shared<PetInfoNew> pet, bool showDetail) {
  petInfo = std::move(pet);
  // Without showDetail, OnCloseEvent is left as it was.
  if (showDetail) OnCloseEvent = UI::GetPanel<Panel_PetDetail>()->StepAside();
}

void Panel_PetQuality::OnOpen() {
  if (!petInfo) return;
  OnQualityEXP1();
  table->GetAbove<ScrollView>()->Reset();
}

void Panel_PetQuality::OnQualityEXP1() {
  Pets idle = PLAYER::GetIdlePets();
  // Compared by Uid, so a pet is not offered to itself while others of its kind still are.
  std::erase_if(idle, [&](auto& pet) { return pet->Uid == petInfo->Uid || pet->IsPiece(); });
  FillList<ListItem_PetItem>(table, idle.Count(),
                             [&](auto& cell, int i) { cell.Init(idle[i], ListItem_PetItem::Feed); });
  // Has to follow the filling, because the redraw adds up whatever is ticked in the cells.
  OnInvalidate();
}

std::vector<Ptr<ListItem_PetItem>> Panel_PetQuality::Cells() const { return table->AllBelow<ListItem_PetItem>(); }

Panel_PetQuality::Meal Panel_PetQuality::Chosen() const {
  // The sum starts from what the pet already has, so it can be held directly against the cost of
  // its grade. With nothing ticked it equals QualityEXP and the gold is 0.
  Meal meal{.addExpValue = petInfo->QualityEXP};
  for (auto cell : Cells()) {
    if (!cell->isSelected) continue;
    meal.selList.push_back(cell->petInfo);
    meal.addExpValue += Nourishment(*cell->petInfo);
    // The gold comes from the eaten pet's grade, scaled by the CostParam of the one that eats. It
    // is charged once per cell, however many pieces that cell stands for.
    meal.goldCost += cell->petInfo->QualityCost(petInfo->CostParam());
  }
  return meal;
}

bool Panel_PetQuality::CanSelect() const {
  // Asks about the grade with the ticked pets already counted in, so this turns false as soon as
  // the choice itself reaches the highest grade.
  return !PetInfoNew::IsHighestQuality(petInfo->CalcQualityByEXP(Chosen().addExpValue));
}

void Panel_PetQuality::OnInvalidate() {
  if (!petInfo) return;
  const PetInfoNew& pet = *petInfo;
  const Meal meal = Chosen();
  Child<PetPortrait>("Portrait")->ShowWithMarks(pet);
  ShowPetName(mLabels["Name"], pet);
  mLabels["Level"]->SetText(Format("Lv.{0}", pet.Level));
  mLabels["Name1"]->SetText(pet.IsFinalQuality() ? TEXT::LABEL("PetHighestGrade") : pet.NextQualityName());
  mLabels["Name1"]->SetColour(pet.IsFinalQuality() ? pet.GetQualityColor(pet.QualityEXPMax()) : pet.NextQualityColor());
  Child<PriceTag>("Cost")->Show(CurrenciesType::GOLD, meal.goldCost);

  // One meal can carry the pet over several grades, so this may be more than one above the present
  // grade.
  const int grade = pet.CalcQualityByEXP(meal.addExpValue);
  Child<Slider>("Exp/Now")->SetValue(pet.QualityEXPNormalize());
  // Both sliders are measured against the cost of the present grade, even when the meal reaches
  // further. Saturate clamps the 64-bit total where a plain cast could wrap.
  Child<Slider>("Exp/After")
      ->SetValue(PetInfoNew::GetNormalized(Saturate(meal.addExpValue), pet.QualityEXPMax(), 1, 1));
  mLabels["ProcessValue"]->SetText(
      PetInfoNew::IsHighestQuality(grade) ? "MAX EXP" : Format("{0}/{1}", meal.addExpValue, pet.QualityEXPMax()));

  auto bars = Child<PetAptitudes>("Aptitudes");
  if (grade == pet.Quality()) return bars->Show(pet.OwnAptitudes());
  // These are only the gains, while the bars want totals, hence the loop: 120 of its own and a
  // gain of 30 show as 150.
  auto after = pet.GetPropAddiValueByQuality(grade);
  for (std::size_t i = 0; i < after.size(); ++i) after[i] += pet.OwnAptitudes()[i];
  bars->Show(pet.OwnAptitudes(), after);
}

void Panel_PetQuality::playEff() { UI::AddEffect(Child("Portrait"), "Eff_UI_ChongWu_jinjie"); }

void Panel_PetQuality::OnQualityClick() {
  constexpr int precious = 8;
  const Meal meal = Chosen();
  if (PLAYER::HeldCoin(CurrenciesType::GOLD) < meal.goldCost) return UI::OfferGold();
  // The player is asked first if CheckQuality reports a ticked pet for this limit, or if just one
  // of them is past its first level or star.
  const bool isLoss = PLAYER::CheckQuality(meal.selList, precious) || std::ranges::any_of(meal.selList, HasGrown);
  if (!isLoss) return Feed();
  UI::MessageBox_YesNo("QualityPetConfirm", Bind(this, [this](bool isYes) {
                         // The answer comes later, when the panel may have been closed. Feed()
                         // gathers the ticks again instead of relying on the meal from before the
                         // question.
                         if (isYes && IsVisible()) Feed();
                       }));
}

void Panel_PetQuality::Feed() {
  const Meal meal = Chosen();
  // Returns before the guide is told, so an empty choice doesn't complete its step.
  if (meal.selList.empty() || meal.addExpValue == 0) return UI::FloatingMessage("PetNotEnough");
  petInfo->AddQualityEXP1(meal.selList);
  GuideDoneList.Done();
}

// Ticks what is left of the first row that has something to tick, and brings that row to the top.
void Panel_PetQuality::OnQuickSelClick() {
  if (!CanSelect()) return UI::FloatingMessage("PetHighestQualityEXP");
  const auto cells = Cells();
  // The first cell without a tick decides the row: with 4 per line and that cell at index 6, the
  // row is 1 and cells 4 to 7 are gone through. The last row may be shorter, so the loop also
  // stops at the end of the cells.
  const auto first = std::ranges::find_if(cells, [](auto cell) { return !cell->isSelected; });
  if (first != cells.end()) {
    auto grid = table->Get<Grid>();
    const int row = static_cast<int>(first - cells.begin()) / grid->perLine;
    std::int64_t total = Chosen().addExpValue;
    for (int i = row * grid->perLine; i < std::min<int>((row + 1) * grid->perLine, std::ssize(cells)); ++i) {
      if (cells[i]->isSelected) continue;
      // Checked before each tick, so the pet that carries the total over the limit is still ticked
      // and the next one is not.
      if (PetInfoNew::IsExceedMaxExp(total)) break;
      cells[i]->Select();
      total += Nourishment(*cells[i]->petInfo);
    }
    auto view = table->GetAbove<ScrollView>();
    // Back to the top first, because MoveBy is relative: row 2 with cells 100 high then moves by
    // 200.
    view->Reset();
    view->MoveBy({0, row * grid->cellHeight});
    view->Scroll(0);
    Invalidate();
  }
  // Reached as well when every cell was ticked already, so the guide can't get stuck on a full
  // list.
  GuideDoneList.Done();
}

void Panel_PetQuality::OnInfoClick() {
  UI::SetVisiblePanel<Panel_Instruction>(true)->Init(TEXT::LABEL(5221), TEXT::LABEL(5222));
}

// --- before and after

void Panel_PetQualityRes::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_PetQualityRes::OnButtonClose}, {"Exit", &Panel_PetQualityRes::OnButtonClose}});
}

void Panel_PetQualityRes::OnOpen() {
  SOUND::PlaySound("Sound/system/skill_window_open");
  SOUND::PlaySound("Sound/system/sys_levelup");
}

void Panel_PetQualityRes::Init(const PetInfoNew& petInfo, const PetInfoNew& nextPetInfo) {
  // Both halves of the box have children of the same names, so only the prefix changes.
  for (auto [side, pet] :
       {std::pair<std::string, const PetInfoNew*>("Box/Before/", &petInfo), {"Box/After/", &nextPetInfo}}) {
    Child<PetPortrait>(side + "Portrait")->Show(*pet);
    ShowPetName(Child<Label>(side + "Name"), *pet);
    Child<Label>(side + "Level")->SetText(Format("Lv.{0}", pet->Level));
    Child<Label>(side + "Score")->SetText(Format(TEXT::LABEL("PetPower"), pet->Score()));
  }
  // The one set of bars serves both halves and takes totals for each, not the difference.
  Child<PetAptitudes>("Box/Aptitudes")->Show(petInfo.OwnAptitudes(), nextPetInfo.OwnAptitudes());
}
