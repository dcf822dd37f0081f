/*
 * Shows up to two blocks of suit bonuses, one above the other, for either stars or jewels. Init
 * only stores the mode and the list, so it has to come before the panel opens; OnOpen does the
 * look-up and hands each block to ShowStep. If there is no step to show, the panel hides itself
 * again at once.
 */
#include "features/equipment/panel_equip_info_tip.h"

#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/equipment/jewels.h"
#include "net/messages/records.h"
#include "ui/ui.h"

COMPONENT(Panel_EquipInfoTip)

namespace {
constexpr int FullHeight = 414, HalfHeight = 234;
constexpr float XOffset = -25, YOffset = -6, InlayXOffset = -96, InlayYOffset = -6;

std::string GetStarWord(const Row& step) {
  return Format(TEXT::LABEL("AttachProp"), step.GetInt("EquipNum"), PLAYER::GetStarName(step.GetInt("StarLv")));
}
std::string GetInlayWord(const Row& step) {
  return Format(TEXT::LABEL("AttachInlayProp"), step.GetInt("EquipNum"), step.GetInt("JewelLv"));
}
}  // namespace

void Panel_EquipInfoTip::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
}
void Panel_EquipInfoTip::Init(Mode mode, base::Ptr<const PLAYER::EquipList> list) {
  mMode = mode;
  equipList = list;
  SetShowPosition(mode == Mode::RaiseStar ? Vector2{XOffset, YOffset} : Vector2{InlayXOffset, InlayYOffset});
}

void Panel_EquipInfoTip::OnOpen() {
  bool stars = mMode == Mode::RaiseStar;
  auto suit = stars ? PLAYER::GetRaiseStarExt(equipList) : PLAYER::GetInlayExt(equipList);
  auto open = stars ? PLAYER::GetRasieStartExtBlock(equipList) : PLAYER::GetInlayExtBlock(equipList);
  // Without a reached step and without a first one to aim for, the tip would be empty.
  if (!suit.cur && !open.cur) return SetVisible(false);
  mLabels["Title"]->SetText(TEXT::LABEL(stars ? "StarAttachProp" : "InlayAttachProp"));
  // The upper block holds the reached step; before any is reached, it holds the one that opens the
  // bonuses, with the progress towards it.
  if (suit.cur) ShowStep("Above", suit.cur, suit.above, suit.aboveLimit);
  else ShowStep("Above", open.cur, open.above, open.aboveLimit);
  ShowStep("Below", suit.next, suit.below, suit.belowLimit);
  // After the last step there is no lower block, and the background shrinks from 414 to 234.
  mSprites["Bg"]->SetHeight(suit.next ? FullHeight : HalfHeight);
  Vector3 place = object->LocalPosition();
  object->SetLocalPosition({place.x, place.y, -800});
}
void Panel_EquipInfoTip::OnUpdate() {
  if (InputDevice::NewTouch()) SetVisible(false);
}

void Panel_EquipInfoTip::ShowStep(const std::string& part, const Row& step, int count, int needed) {
  // The block is switched off before the return, so a missing step leaves no texts of an earlier
  // opening in sight.
  Child(part)->SetActive(bool(step));
  if (!step) return;
  mLabels[part + "Title"]->SetText(mMode == Mode::RaiseStar ? GetStarWord(step) : GetInlayWord(step));
  // With 3 pieces of 5 the progress is shown; from 5 of 5 on, the text says that the bonus is
  // active.
  mLabels[part + "Status"]->SetText(count < needed ? Format(TEXT::LABEL("InlayCurNum"), count, needed)
                                                   : TEXT::LABEL("InlayActivity"));
  constexpr const char* Attributes[] = {"PRO_MAX_HP", "PRO_ATK", "PRO_DEF"};
  for (int i = 0; i < 3; ++i)
    mLabels[part + "Prop" + ToText(i + 1)]->SetText("+ " + PLAYER::GetPropCNName(Attributes[i]) + " : " +
                                                    ToText(step.GetInt(Attributes[i])));
  mSprites[part + "Tipbg"]->SetSpriteName(COLOR_CARD::GetQualityTipTitle(step.GetInt("FontColor")) + "_star");
  mLabels[part + "Title"]->SetColour(COLOR_CARD::GetQualityColor(step.GetInt("FontColor")));
}
