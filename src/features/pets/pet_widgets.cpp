/*
 * Fills the small parts that the pet screens are built from: portraits, fighting slots, aptitude
 * bars, stat rows and the standing figure. Each finds its children by name or position, so the
 * templates must keep both. Data goes one way, from a pet's record or a table row into sprites,
 * labels and sliders. As the parts are used again for other pets, they clear, hide or replace what
 * was shown before.
 */
#include "features/pets/pet_widgets.h"

#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/world/animator.h"
#include "engine/world/figure.h"
#include "features/pets/pet_list.h"
#include "scene/eff_ctrl.h"
#include "ui/icons.h"
#include "ui/preview_model.h"

COMPONENT(PetPortrait)
COMPONENT(PetFightSlot)
COMPONENT(PetAptitudes)
COMPONENT(PetStats)
COMPONENT(PetFigure, room)
COMPONENT(PetTabGrid)
COMPONENT(PetUIEffect)

void PetPortrait::Show(std::string_view atlas, std::string_view icon, std::string_view border) {
  // Only Icon and Border are set below. Without clearing, the Type and Star marks of the pet shown
  // before would remain.
  Clear();
  UI::UpdateItemIconSprite(Child<Sprite>("Icon"), atlas, icon);
  Child<Sprite>("Border")->SetSpriteName(border);
}

void PetPortrait::ShowWithMarks(const PetInfoNew& pet) {
  // Must come first, since it clears the marks that are set next.
  Show(pet);
  Child<Sprite>("Type")->SetSpriteName(pet.TypeIcon());
  // Pieces and pets that are not alive keep the empty star left by Clear.
  if (pet.IsPet() && pet.IsAlive()) Child<Sprite>("Star")->SetSpriteName(pet.StarIconName());
}

void PetPortrait::Clear() {
  for (auto part : {"Icon", "Border", "Type", "Star"}) Child<Sprite>(part)->SetSpriteName("");
}

Shared<PetInfoNew> PetFightSlot::Show(int slot) {
  auto& roster = PLAYER::m_pet_list;
  const bool open = PLAYER::IsPetSlotOpen(slot);
  // A slot number is a position in the roster, so this relies on the fighting pets standing at its
  // front. With one fighter, roster[1] is not equipped and slot 1 shows as vacant. The count is
  // tested before the roster is indexed.
  auto pet = open && slot < roster.Count() && roster[slot]->IsEquip() ? roster[slot] : nullptr;
  auto portrait = Child<PetPortrait>("Portrait");
  if (pet) portrait->Show(*pet);
  else portrait->Clear();
  Child("Lock")->SetActive(!open);
  // A locked slot never has a pet, so just one of lock, vacant sign and portrait shows.
  Child("Vacant")->SetActive(open && !pet);
  Child<Label>("Unlock")->SetText(open ? "" : Format(TEXT::LABEL("PetUnLock"), PLAYER::GetPetSlotUnlockLevel(slot)));
  return pet;
}

void PetAptitudes::Show(const PetInfoNew::Aptitudes& now) { Draw(now, now, false); }
void PetAptitudes::Show(const PetInfoNew::Aptitudes& now, const PetInfoNew::Aptitudes& after) {
  Draw(now, after, true);
}

void PetAptitudes::Draw(const PetInfoNew::Aptitudes& now, const PetInfoNew::Aptitudes& after, bool withGain) {
  constexpr const char* names[] = {"PetFerity", "PetAgility", "PetSurvival"};
  // Both bars share the scale of the later values, so they can be compared: with a longest of 200,
  // going from 120 to 150 draws 0.6 and 0.75. Without a gain, both sets are the same.
  const int longest = PetInfoNew::GetMaxPropLength(after);
  for (std::size_t i = 0; i < now.size(); ++i) {
    const std::string row = Format("Prop{0}/", static_cast<int>(i) + 1);
    Child<Label>(row + "Name")->SetText(TEXT::LABEL(names[i]));
    Child<Slider>(row + "Now")->SetValue(PetInfoNew::GetNormalized(now[i], longest, 1, 1));
    Child<Slider>(row + "After")->SetValue(withGain ? PetInfoNew::GetNormalized(after[i], longest, 1, 1) : 0);
    Child<Label>(row + "Value")->SetText(withGain ? WithGain(now[i], after[i] - now[i]) : ToText(now[i]));
  }
}

void PetStats::SetRow(int index, std::string_view icon, std::string_view name, std::string_view value) {
  Ptr<Object> row = object->Child(index);
  row->SetActive(true);
  row->Find("Icon")->Get<Sprite>()->SetSpriteName(icon);
  row->Find("Name")->Get<Label>()->SetText(name);
  row->Find("Value")->Get<Label>()->SetText(value);
}

void PetStats::ShowOwn(const PetInfoNew& pet, bool withNextStar) {
  using enum NatureType;
  // The order here is the order of the rows on screen, and each entry needs a child at its
  // position. The names are also the keys of the NatureORM rows that supply icon and label.
  constexpr std::pair<NatureType, const char*> stats[] = {
      {PRO_ATK, "PRO_ATK"}, {PRO_TENACITY, "PRO_TENACITY"}, {PRO_DEF, "PRO_DEF"},      {PRO_DODGE, "PRO_DODGE"},
      {PRO_HIT, "PRO_HIT"}, {PRO_CRIT, "PRO_CRIT"},         {PRO_MAX_HP, "PRO_MAX_HP"}};
  int index = 0;
  for (auto [stat, name] : stats) {
    Row row = DataListManager::inst.GetData("NatureORM", name);
    SetRow(index++, row.Get("iconName"), row.Get("NameCN"),
           withNextStar ? WithGain(pet.nature[stat], pet.Addition(stat)) : ToText(pet.nature[stat]));
  }
}

void PetStats::ShowLent(const PetInfoNew& pet) {
  auto& lent = pet.helpNatureList;
  // Goes through the rows rather than the list, so rows left from a longer list are hidden. With
  // seven rows and three stats, rows 3 to 6 go dark; SetRow turns them on again when needed.
  for (int i = 0; i < object->ChildCount(); ++i) {
    if (i < lent.Count()) SetRow(i, lent[i].iconName, lent[i].nameCN, ToText(lent[i].value));
    else object->Child(i)->SetActive(false);
  }
}

void PetFigure::Show(int typeId) {
  const std::string name = ToText(typeId);
  // The figure carries its type id as its name, which is what makes this comparison work.
  if (petObj && petObj->name == name) return;
  Clear();
  petObj = VekUtil::MakePreviewPet(name, object, true, true);
  if (!petObj) return;
  auto figure = petObj->GetBelow<Figure>();
  const Bounds box = figure && figure->GetModel() ? figure->GetModel()->box : Bounds();
  const Vector3 size = box.Size();
  // The smallest of an upper limit, the fit in height and the fit in width. A model 2 high and 1
  // wide in a room of 440 by 290 gives 280, 145 and 440, so 145 is used. Depth counts as width
  // because the figure stands turned, and the 0.1 prevents division by zero.
  const float scale = std::min({280.f, room.y / std::max(size.y, 0.1f), room.x / std::max({size.x, size.z, 0.1f})});
  petObj->SetLocalScale(scale);
  // Puts the bottom of the box at height 0. A model 2 high with its centre at 3 has its bottom at
  // 2, so at scale 100 it moves by -200.
  petObj->SetLocalPosition({0, (size.y / 2 - box.Centre().y) * scale, 0});  // those that fly come down to the stand
  petObj->SetLocalEuler({0, 30, 0});
}

void PetFigure::Clear() { engine::Destroy(petObj); }

float PetFigure::PlayAnim(std::string_view anim, float fade) {
  auto animator = petObj ? petObj->GetBelow<Animator>() : nullptr;
  // Without the state nothing is played, and the 0 tells callers that there is nothing to wait
  // for.
  if (!animator || !animator->HasState(anim)) return 0;
  animator->CrossFade(anim, fade);
  return animator->Controller()->ClipLength(anim);
}

void PetTabGrid::Reposition() {
  auto tabs = object->Children();
  // Compares only the last character, so "Tab10" would sort with the zeros. Tabs without a name
  // count as 0, and ties keep their order.
  std::ranges::stable_sort(tabs, {}, [](Object* tab) { return tab->name.empty() ? '0' : tab->name.back(); });
  // The new child order must be in place before the base class lays the grid out.
  for (std::size_t i = 0; i < tabs.size(); ++i) tabs[i]->SetIndex(static_cast<int>(i));
  Grid::Reposition();
}

void PetUIEffect::Started() {
  for (auto part : {"Xyz/Glo01", "Xyz/Rin01"}) Child(part)->GetOrAdd<EffCtrl>();
}

void ShowPetName(Ptr<Label> label, const PetInfoNew& pet) {
  label->SetText(pet.Name_CN());
  label->SetColour(pet.QualityColor());
}

std::string WithGain(std::int64_t value, std::int64_t gain) {
  // A negative gain brings its own minus sign, so only zero and above get a plus: 120 and 15 give
  // "+15" inside the colour marks, 120 and -5 give "-5".
  return Format("{0} [2F7D32]{1}{2}[-]", value, gain < 0 ? "" : "+", gain);
}
