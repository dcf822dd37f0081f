/*
 * Fills and drives the two pages that improve a piece of equipment by one level or by one star.
 * The base page does the common work: Init keeps the piece, asks the subclass for its next step
 * and builds both sides and the costs from the answer, while a click runs through a row of checks
 * and ends in the subclass's request. The subclasses supply the price, the improved figures and
 * the words. The click relies on the step and the shortage found by Init, so Init has to run again
 * when the piece or the player's materials have changed.
 */
#include "features/equipment/strength_pages.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "features/equipment/equip_icon.h"
#include "features/equipment/panel_equip_operation.h"
#include "features/items/panel_item_simple_detail.h"
#include "features/items/ways_to_get.h"
#include "net/requests/equipment.h"
#include "player/actor_info.h"
#include "player/inventory.h"
#include "player/job_conditions.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/small_panels.h"
#include "ui/text_format.h"
#include "ui/ui.h"
#include "ui/usable.h"
#include "ui/wait.h"

COMPONENT(ListItem_EquipRefine)
COMPONENT(ListItem_EquipRaiseStar)
static const GuideKeys kKeysOfSteps[] = {{ListItem_EquipRefine::GuideDoneList, "refine_click"},
                                         {ListItem_EquipRaiseStar::GuideDoneList, "equipstar_click"}};

using Share::CardInfo;

void ShowEquipHelp(const std::string& labelKey) {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::SetVisiblePanel<Panel_Instruction>(true)->Init(TEXT::LABEL(labelKey), TEXT::LABEL(labelKey + "Detail"));
}

// --- what both pages do

// The widgets of the costs are numbered: 1 is the gold, the materials follow.
static std::string CostNumber(int material) { return ToText(material + 2); }

void StrengthPage::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Listen(mSprites["Info"]).click = Bind(this, &StrengthPage::OnClickInfo);
  Listen(mSprites[Names().one]).click = Bind(this, [this] { OnClickStep(false); });
  Listen(mSprites[Names().all]).click = Bind(this, [this] { OnClickStep(true); });
  // The icons are found by counting up from Item2 until a number is missing, so a gap in the
  // numbering would leave the icons behind it without a click.
  for (int i = 0; mSprites.Contains("Item" + CostNumber(i)); ++i)
    Listen(mSprites["Item" + CostNumber(i)]).click = Bind(this, [this, i] { OnClickIcon(i); });
}

// An empty m_step means that nothing is left to improve: the right side then shows its end and the
// costs are hidden. InitMaterial has to run before the buttons are set, since it decides
// m_lacking.
void StrengthPage::Init(Shared<CardInfo> cur, bool isCheckCondition) {
  mItems = cur;
  m_step = NextStep();
  Child("Right/Normal")->SetActive(m_step.has_value());
  Child("Right/End")->SetActive(!m_step);
  Child("Material/Item")->SetActive(m_step.has_value());
  InitLeft();
  if (m_step) InitRight();
  InitMaterial();

  bool hasMaterials = m_step && !m_lacking;
  // With a material missing, the buttons stay usable as long as IsGetMaterialEnable holds, because
  // the click then leads to the ways to get it.
  for (auto* button : {Names().one, Names().all})
    UI::SetUsable(mSprites[button], hasMaterials || PLAYER::IsGetMaterialEnable());
  // The order protects m_step: without a step hasMaterials is false, and the gold is not read. A
  // true from CheckMoneyEnough counts as an obstacle, here as in OnClickStep.
  if (isCheckCondition && (!hasMaterials || CheckBeyondLevel(false) || UI::CheckMoneyEnough(m_step->gold, false)))
    GoOnToAnotherPiece(*object->GetAbove<Panel_EquipOperation>());
}

// A name of exactly seven characters stays whole; a longer one keeps its first seven and gets two
// dots.
std::string StrengthPage::ShortName() const {
  constexpr int kLongest = 7;
  std::string name = mItems->Name();
  return TextLength(name) > kLongest ? TextPart(name, 0, kLongest) + ".." : name;
}
void StrengthPage::ShowSide(const std::string& side, std::string_view name, const PropList& attributes,
                            const std::function<std::string(int)>& value, std::string_view score) {
  EquipLook::ShowFramed(mSprites["Equip" + side], mSprites["Equip" + side + "BG"], *mItems);
  mLabels[side + "Name"]->SetText(name);
  mLabels[side + "Name"]->SetColour(COLOR_CARD::GetQualityColor(mItems->Quality()));
  mLabels[side + "Score"]->SetText(score);
  auto attribute = attributes.begin();
  // There are three lines for attributes. Lines left over are switched off before the iterator is
  // read, and a fourth attribute is not shown.
  for (auto line : {"1", "2", "3"}) {
    bool used = attribute != attributes.end();
    mLabels[side + "Prop" + line]->SetEnabled(used);
    mLabels[side + "Val" + line]->SetEnabled(used);
    if (!used) continue;
    auto& [id, info] = *attribute;
    mLabels[side + "Prop" + line]->SetText(info.CName + ":");
    mLabels[side + "Val" + line]->SetText(value(info.Num));
    ++attribute;
  }
}
// The star ratio is written behind the amount, not added to it: 120 with a ratio of 10 reads
// "120+10%", and with a ratio of 0 just "120".
void StrengthPage::ShowPresent(std::string_view name) {
  int ratio = mItems->StarRatio();
  auto value = [ratio](int amount) { return Format(ratio < 1 ? "{0}" : "{0}+{1}%", amount, ratio); };
  ShowSide("Left", name, mItems->BaseProp(), value, ToText(mItems->PowerScore()));
}

// The list has to be emptied first, because its count tells UpdateMaterialItem which widgets to
// fill.
void StrengthPage::InitMaterial() {
  m_materials.clear();
  m_lacking = nullptr;
  if (!m_step) return;
  mLabels["Num1"]->SetText(ToText(m_step->gold));
  mLabels["Num1"]->SetColour(COLOR::CostYellowColor);
  // UpdateMaterialItem stands first in the condition so that it runs for each material, even after
  // a shortage has been found. It also puts the card at the back of the list, where m_lacking
  // picks it up.
  for (auto [item, needed] : m_step->materials)
    if (!UpdateMaterialItem(item, needed) && !m_lacking) m_lacking = m_materials.back();
}
bool StrengthPage::UpdateMaterialItem(int item, int needed) {
  std::string number = CostNumber(m_materials.Count());
  auto held = PLAYER::GetCardByID(item);  // only its first stack counts
  // When the player holds none, a card made from the table still gives the name and icon, and the
  // held count reads 0.
  auto card = held ? held : CardInfo::FromTable(item);
  m_materials.push_back(card);
  mLabels["Name" + number]->SetText(card->Name());
  mLabels["Num" + number]->SetText(UI::HeldOfNeeded(held ? held->pileNum : 0, needed));
  EquipLook::ShowFramed(mSprites["Item" + number], mSprites["Boder" + number], *card);
  return held && held->pileNum >= needed;
}

// The first check that fails ends the click. The level comes before the missing step, so a piece
// stopped by both reports the level; gold comes before materials, so the ways to get a material
// open only when the gold suffices.
void StrengthPage::OnClickStep(bool all) {
  if (!all) Guide().Done();  // even if nothing can be improved, or the guide would never end
  if (!mItems || CheckBeyondLevel(true)) return;
  if (!m_step) return UI::FloatingMessage(Names().noneLeft);
  if (UI::CheckMoneyEnough(m_step->gold)) return;
  if (m_lacking) return UI::ShowWaysToGet(m_lacking->ID(), "Panel_EquipOperation");
  UI::Wait();
  // The piece is recorded here and the screen told before the request is sent, so both are in
  // place by the time a reply can arrive.
  PLAYER::curCard = mItems;
  object->GetAbove<Panel_EquipOperation>()->WorksOnPiece();
  Request(all);
}
void StrengthPage::OnClickIcon(int material) {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  auto tooltip = UI::GetPanel<Panel_ItemSimpleDetail>();
  tooltip->Init(m_materials[material], Panel_ItemSimpleDetail::Mode::Center, true, object->GetAbove<IPanel>());
  tooltip->SetVisible(true);
}
void StrengthPage::OnClickInfo() { ShowEquipHelp(Names().help); }

// Scores the piece as if it had these attributes and this star ratio; the piece itself is not
// changed.
static std::string BetterScore(const CardInfo& card, const PropList& attributes, int starRatio) {
  return Format("[57A957]{0}[-]", CardInfo::GetPowerScore(attributes, starRatio, card.MountProp()));
}

// --- refining

std::optional<StrengthPage::Step> ListItem_EquipRefine::NextStep() const {
  const int level = mItems->RefineLevel;
  // The row of the present level holds the price of leaving it: a piece at level 3 pays from row
  // 3. Row 4 has to exist too, so the end of the table is a limit besides MaxRefineLevel.
  const Row cost = DataListManager::inst.GetData("EquipRefine", level);
  if (!cost || !DataListManager::inst.GetData("EquipRefine", level + 1) || level >= mItems->MaxRefineLevel()) return {};
  return Step{cost.GetInt("Cost"),
              {{cost.GetInt("ItemID1"), cost.GetInt("Num1")}, {cost.GetInt("ItemID2"), cost.GetInt("Num2")}}};
}
void ListItem_EquipRefine::InitLeft() {
  ShowPresent(mItems->RefineLevel > 0 ? Format("{0} +{1}", ShortName(), mItems->RefineLevel) : mItems->Name());
}
// Refining changes the base attributes and leaves the star ratio, so the amounts are those of the
// next level with the present percentage.
void ListItem_EquipRefine::InitRight() {
  const int level = mItems->RefineLevel + 1, ratio = mItems->StarRatio();
  const PropList attributes = mItems->GetBaseProp(level);
  auto value = [ratio](int amount) {
    return Format(ratio < 1 ? "[57A957]{0}[-]" : "[57A957]{0}[-][937160]+{1}%[-]", amount, ratio);
  };
  ShowSide("Right", Format("{0} +{1}", ShortName(), level), attributes, value, BetterScore(*mItems, attributes, ratio));
}
// The refine level may reach the player's level but not pass it: for a player at level 30, a piece
// at 29 can go on and one at 30 cannot.
bool ListItem_EquipRefine::CheckBeyondLevel(bool isMsgBox) const {
  bool beyond = mItems->RefineLevel >= PLAYER::CurrentActorInfo()->level;
  if (beyond && isMsgBox) UI::FloatingMessage("RefineLevelBeyond");
  return beyond;
}
void ListItem_EquipRefine::Request(bool all) { NET::GAME_REQ::Request_EquipRefine(mItems->uid, all); }
void ListItem_EquipRefine::GoOnToAnotherPiece(Panel_EquipOperation& screen) const { screen.GetEnoughEquip_Refine(); }

// --- stars

std::optional<StrengthPage::Step> ListItem_EquipRaiseStar::NextStep() const {
  // Unlike refining, this asks for no row of the next star; the present row and the piece's own
  // maximum decide.
  const Row cost = DataListManager::inst.GetData("EquipRaiseStar", mItems->Star);
  if (!cost || mItems->Star >= mItems->MaxRaiseStarLevel()) return {};
  return Step{cost.GetInt("Cost"), {{cost.GetInt("ItemID"), cost.GetInt("Num")}}};
}
void ListItem_EquipRaiseStar::InitLeft() {
  ShowPresent(mItems->Name());
  EquipLook::ShowStars(*Child("Left/Equip/StarLeft"), mItems->Star);
}
void ListItem_EquipRaiseStar::InitRight() {
  // Here the attributes stay and the ratio moves: a piece with 2 stars shows its present amounts
  // with the percentage for 3.
  const int ratio = CardInfo::GetStarRatio(mItems->Star + 1);
  const PropList attributes = mItems->BaseProp();
  auto value = [ratio](int amount) {
    return Format(ratio < 1 ? "[70513E]{0}[-]" : "[70513E]{0}+[-][49a445]{1}%[-]", amount, ratio);
  };
  ShowSide("Right", ShortName(), attributes, value, BetterScore(*mItems, attributes, ratio));
  EquipLook::ShowStars(*Child("Right/Normal/Equip/StarRight"), mItems->Star + 1);
}
void ListItem_EquipRaiseStar::Request(bool all) { NET::GAME_REQ::Request_EquipRaiseStar(mItems->uid, all); }
void ListItem_EquipRaiseStar::GoOnToAnotherPiece(Panel_EquipOperation& screen) const {
  screen.GetEnoughEquip_RaiseStar();
}
