/*
 * Draws the material slots of a piece and the detail of a single material. A slot builds a fresh
 * ReinforceSlot on each refresh, and its Status decides marks, colours and caption; a click goes
 * up to the window above, which opens the detail. MaterialDetail keeps a copy of the slot and
 * turns the status into a caption and a member function, which the confirm button calls later. The
 * same detail also serves a panel of its own, which sets standsAlone.
 */
#include "features/equipment/reinforce_slots.h"

#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/equipment/equip_icon.h"
#include "features/equipment/panel_equip_combine.h"
#include "features/equipment/panel_equip_reinforce_left.h"
#include "features/items/panel_get_material.h"
#include "net/requests/equipment.h"
#include "scene/sound.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(ListItem_EquipReInforceSlot, SlotID)
COMPONENT(MaterialDetail)
COMPONENT(Panel_EquipMaterialDetail)

using SlotStatus = PLAYER::ReinforceSlot::STATUS;

// The material must be one that GetMaterial knows, as its result is dereferenced. The panel is
// filled before it shows.
void ShowWhereToGet(int material) {
  auto ways = UI::GetPanel<Panel_GetMaterial>();
  ways->Init(DropInfo(*PLAYER::GetMaterial(material)), {}, Panel_GetMaterial::Material);
  ways->SetVisible(true);
  ways->SetMaskEnable(true);
}

// --- a slot

void ListItem_EquipReInforceSlot::Created() { Clicks({{"BG", &ListItem_EquipReInforceSlot::OnClickItem}}); }

void ListItem_EquipReInforceSlot::OnInvalidate(const Share::CardInfo& piece) {
  const PLAYER::ReinforceSlot slot(piece, SlotID);
  // A piece may name fewer materials than there are slots; the spare ones disappear.
  object->SetActive(bool(slot.material));
  if (!slot.material) return;
  UpdateSlotInfo(slot);
  UpdateMode(slot.Status());

  if (!slot.IsActive()) return;
  // Reading the flag also clears it, so the sound and effect play once however often the slot is
  // refreshed. The slot is active here, so the entry already exists and the index operator adds
  // none.
  if (std::exchange(PLAYER::ReInforceInven[piece.uid].EffActive.at(static_cast<std::size_t>(SlotID - 1)), false)) {
    SOUND::PlaySound(SOUND_PATH::EquipReinforce_JiHuo);
    EquipLook::PlayEffect("UI_effect_zhuangbeifangru", Child("Sprite_Icon"), 1);
  }
}
void ListItem_EquipReInforceSlot::UpdateSlotInfo(const PLAYER::ReinforceSlot& slot) {
  Child<Label>("Label_Name")->SetText(slot.material.Get("ItemName"));
  Child<Label>("Label_Des")->SetText(slot.attribute.Get("NameCN"));
  Child<Label>("Label_Val")->SetText(COLOR::Plus + ToText(slot.amount));
  EquipLook::ShowIcon(Child<Sprite>("Sprite_Icon"), slot.material);
}
void ListItem_EquipReInforceSlot::UpdateMode(SlotStatus status) {
  using enum SlotStatus;
  constexpr float AlphaVal = 0.5f, FullAlphaVal = 1;
  // A material the player's level doesn't allow yet is not ready, though its caption below reads
  // the same as for a ready one.
  const bool ready = status == ACTIVE || status == REINFORCE;
  Child("Sprite_Enable")->SetActive(ready);
  Child("Sprite_Disable")->SetActive(!ready && status != GOT);
  // The icon stays half transparent until the material is in.
  Child<Sprite>("Sprite_Icon")->SetAlpha(status == GOT ? FullAlphaVal : AlphaVal);
  Child<Label>("Label_Val")->SetColour(status == GOT ? COLOR::LightGreenColor : COLOR::BeigeDarkColor);

  const char* word = status == ACTIVE || status == ACTIVENOLEVEL ? "CanActive" : "CanReInforce";
  auto state = Child<Label>("Label_Status");
  // A material that is in needs no caption. Otherwise the word tells having it from being able to
  // combine it.
  state->SetText(status == GOT ? "" : TEXT::LABEL(status == NOTGOT ? "NotGot" : word));
  state->SetColour(status == NOTGOT ? COLOR::BeigeColor : COLOR::LightGreenColor);
}
void ListItem_EquipReInforceSlot::PlayFireEFF() {
  EquipLook::PlayEffect("UI_effect_huangbeijinjie", Child("Sprite_Icon"), 0.6);
}
void ListItem_EquipReInforceSlot::OnClickItem() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  object->GetAbove<Panel_EquipReInforceLeft>()->ShowDetail(SlotID);
}

// --- its material

void MaterialDetail::Created() {
  Clicks({{"MaskDetail", &MaterialDetail::OnClickMask}, {"BtnConfirm", &MaterialDetail::OnClickConfirm}});
}

void MaterialDetail::Show(const PLAYER::ReinforceSlot& shown) {
  // The copy is stored first, since both updates read it. Its status is worked out in
  // UpdateStatus, so showing the same slot again picks up changes in the bag.
  m_slot = shown;
  UpdateStatus();
  UpdateSlotInfo();
}
bool MaterialDetail::CheckInCombineXML() const {
  return bool(DataListManager::inst.GetData("CardCombin", m_slot.material.ID()));
}
void MaterialDetail::UpdateStatus() {
  using enum SlotStatus;
  const SlotStatus status = m_slot.Status();
  // The first choice applies only to a detail that stands alone with a material that can't be had;
  // there the type column decides. In all other cases a recipe row for the material does.
  const bool hasRecipe = standsAlone && status == NOTGOT ? m_slot.phase.GetInt("type") != 0 : CheckInCombineXML();
  const char* caption = hasRecipe ? "CombineForm" : "GotPath";
  confirmCallBack = hasRecipe ? &MaterialDetail::Combine : &MaterialDetail::GetPath;
  // A material in the bag overrides the recipe choice: the button puts it in instead of combining
  // another.
  if (status == ACTIVE || status == ACTIVENOLEVEL) {
    caption = "Active";
    confirmCallBack = &MaterialDetail::Active;
  } else if (status == GOT) {
    caption = "OK";
    confirmCallBack = nullptr;
  }
  // The two states that lack the level keep their caption, but the button is made unusable.
  UI::SetUsable(Child("Sprite_BtnConfirm"), status != ACTIVENOLEVEL && status != REINFORCENOLEVEL);
  auto labels = UI::GetUIElement<Label>(object);
  labels["Content"]->SetText(TEXT::LABEL(caption));
  // Once the material is in, the level shows green even if the player's level is below it.
  for (auto* key : {"Level", "LevelVal"})
    labels[key]->SetColour(status == GOT || m_slot.LevelReached() ? COLOR::LightGreenColor : COLOR::LightRedColor);
}
void MaterialDetail::UpdateSlotInfo() {
  auto labels = UI::GetUIElement<Label>(object);
  const int held = PLAYER::HeldCount(m_slot.material.ID());
  EquipLook::ShowIcon(Child<Sprite>("Sprite_Icon"), m_slot.material);
  labels["Name"]->SetText(m_slot.material.Get("ItemName"));
  labels["Des"]->SetText(m_slot.material.Get("Description"));
  // Argument 0 is used twice, so the words before and after the count are beige while the count is
  // green, or red at 0.
  labels["OwnVal"]->SetText(Format("{0}{1}[-]{2}{3}[-]{0}{4}[-]", COLOR::NBeige, TEXT::LABEL("Own"),
                                   held > 0 ? COLOR::NGreen : COLOR::NRed, held, TEXT::LABEL("UnitJian")));
  labels["LevelVal"]->SetText(ToText(m_slot.level) + TEXT::LABEL("Lv"));
  labels["PropDes"]->SetText(m_slot.attribute.GetString("NameCN") + ":");
  labels["PropVal"]->SetText("+" + ToText(m_slot.amount));
}

void MaterialDetail::OnClickConfirm() {
  // Closes first, so a panel opened by the action comes up after the detail has gone. With GOT
  // there is no action and closing is all that happens.
  close();
  if (confirmCallBack) (this->*confirmCallBack)();
}
void MaterialDetail::Active() const { NET::GAME_REQ::Request_ItemActive(m_slot.uid, m_slot.number); }
void MaterialDetail::GetPath() const { ShowWhereToGet(m_slot.material.ID()); }
void MaterialDetail::Combine() const {
  auto recipe = UI::GetPanel<Panel_EquipCombine>();
  // Step and ItemID are set before the panel shows, so it can open on this material.
  recipe->Step = 1;
  recipe->ItemID = m_slot.material.ID();
  recipe->SetVisible(true);
}

void Panel_EquipMaterialDetail::OnAwake() {
  UI::AddPanel(this);
  auto detail = Child<MaterialDetail>("Detail");
  // Changes how UpdateStatus looks for a recipe, so it must be set before the first Show.
  detail->standsAlone = true;
  detail->close = Bind(this, &Panel_EquipMaterialDetail::OnButtonClose);
}
