/*
 * Shows one monster card with its abilities and offers what its Mode allows: wear, take off,
 * upgrade or find a source. Init stores the card and the mode, and the click handlers act on them
 * later. Wearing and taking off go out with a callback; a successful answer is passed to the
 * board's static handlers for redraw and sound, after which this panel may close. ShowAbility also
 * serves the panel that compares a card before and after an upgrade.
 */
#include "features/monster_cards/panel_ogre_detail.h"

#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/draw/atlas.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/panel_get_material.h"
#include "features/monster_cards/list_item_ogre_card.h"
#include "features/monster_cards/monster_card_control.h"
#include "features/monster_cards/panel_monster_card_main.h"
#include "features/monster_cards/panel_monster_card_upgrade.h"
#include "net/messages/monster_cards.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_OgreDetail)

GuideCallBackWrapper Panel_OgreDetail::GuideDoneList;

// Returns the icon so that the two ShowAbility overloads can set the picture in their own way. It
// also makes the row visible, on which ShowAbilities relies.
static Ptr<Sprite> WriteAbility(Object& row, const std::string& text, bool bright) {
  row.SetActive(true);
  auto label = row.Find("text")->Get<Label>();
  label->SetText(text);
  label->SetColour(bright ? Color{1, 1, 0.53f} : Color{0.56f, 0.54f, 0.47f});
  auto icon = row.Find("icon")->Get<Sprite>();
  icon->SetAlpha(bright ? 1 : 0.4f);
  return icon;
}
void ShowAbility(Object& row, const MonsterProperty& property, const std::string& text, bool bright) {
  WriteAbility(row, text, bright)->SetSprite(Atlas::Common(), property.SpriteName());
}
void ShowAbility(Object& row, const MonsterBuff& buff, const std::string& text, bool bright) {
  UI::UpdateItemIconSprite(WriteAbility(row, text, bright), buff.AtlasName(), buff.Icon());
}

void Panel_OgreDetail::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"BackBtn", &Panel_OgreDetail::OnButtonClose},
          {"Btn1", &Panel_OgreDetail::OnClickMain},
          {"Btn2", &Panel_OgreDetail::OnClickUpgrade}});
}

void Panel_OgreDetail::Init(MonsterCard card, Mode mode) {
  constexpr int kMostStars = 6;
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  mMonsterCard = std::move(card);
  m_mode = mode;
  ListItem_OgreCard::ShowOn(Child("CardPosition"), mMonsterCard);
  Child<Label>("Label_CardName")->SetText(mMonsterCard->Name());
  Child<Label>("Label_CardFetter")->SetText(mMonsterCard->CombinDescription());
  ShowAbilities();

  // Kept wears, Worn takes off and HandBook leads to the ways of getting the card. Final hides the
  // main button, so the caption set for it is not seen.
  const char* caption = mode == Kept ? "EquipOgre" : "UniOgre";
  Child<Label>("Sprite_Btn1/Label")->SetText(TEXT::LABEL(mode == HandBook ? "PetGetResTitle" : caption));
  Child("Sprite_Btn1")->SetActive(mode != Final);
  UI::SetGold(Child("Sprite_Btn1"), mode != Worn);
  // A card with six stars has no upgrade button. Where the button is shown, a failed Verify leaves
  // it in place but not usable.
  Child("Sprite_Btn2")->SetActive((mode == Kept || mode == Worn) && mMonsterCard->Star() != kMostStars);
  UI::SetUsable(Child("Sprite_Btn2"), Verification::Verify(LIMIT::CardUpgrade));
}

// An empty place shows a later ability; a tap on it says with which colour that comes.
void Panel_OgreDetail::ShowAbilities() {
  auto& card = *mMonsterCard;
  for (std::size_t i = 0; i < 4; ++i) {
    auto& row = *Child("Ability" + std::to_string(i + 1));
    // Rows 0 and 1 are properties, rows 2 and 3 buffs, so row 3 reads Buff[1]. A place not yet
    // filled falls back on PropertyEx or BuffEx.
    const bool present = i < 2 ? card.Property[i].has_value() : card.Buff[i - 2].has_value();
    // Hidden first, so that a row with nothing to show does not keep the text of the previous
    // card.
    row.SetActive(false);
    if (i < 2) {
      auto property = present ? card.Property[i] : card.PropertyEx();
      const bool active = present && property->IsEnable;
      // An active value of 12 ends in "+12"; a later or disabled property shows question marks
      // instead of its value.
      if (property)
        ShowAbility(row, *property, property->Name() + "+" + (active ? ToText(property->Value) : "???"), active);
    } else if (auto buff = present ? card.Buff[i - 2] : card.BuffEx(i - 2)) {
      ShowAbility(row, *buff, buff->Caption(), present && buff->IsEnable);
    }
    // The handler copies present and i and is set anew by each Init, so a tap answers for the card
    // now shown.
    Listen(&row).click = Bind(this, [this, present, i] {
      if (!present) OnClickPropORBuff(i);
    });
  }
}

void Panel_OgreDetail::OnClickPropORBuff(std::size_t row) {
  // Indexed by row from 0: the second property takes 蓝色, the two buffs 紫色 and 金色.
  static constexpr const char* kOpensWith[] = {"", "蓝色", "紫色", "金色"};
  UI::FloatingBox(Format(TEXT::MESSAGE("MonsterPropOpenCondition"), kOpensWith[row]));
}

void Panel_OgreDetail::OnClickMain() {
  if (m_mode == Kept) OnClickEquip();
  else if (m_mode == Worn) OnClickUni();
  else OnClickGetRes();
}

void Panel_OgreDetail::OnClickEquip() {
  const int slot = MonsterCardControl::FirstFreeSlot();
  if (slot < 0) UI::FloatingBox(TEXT::LABEL("SlotFull"));
  else mMonsterCard->Equip(slot, Bind(this, &Panel_OgreDetail::OnEquip));
  // Reported on the tap itself, without waiting for the answer, and also when no slot was free.
  GuideDoneList.Done();
}
void Panel_OgreDetail::OnEquip(const PKS_ZC_MONSTERCARD_EQUIP& m) {
  // Returning here also keeps the board's handler from adding a second message for SameOne.
  if (m.Result != PKS_ZC_MONSTERCARD_EQUIP::RESULT::Success) return UI::FloatingMessage("EquipFail");
  Panel_MonsterCardMain::OnEquip(m);
  CloseOverAnswered();
}

void Panel_OgreDetail::OnClickUni() { mMonsterCard->Unequip(Bind(this, &Panel_OgreDetail::OnUnequip)); }
void Panel_OgreDetail::OnUnequip(const PKS_ZC_MONSTERCARD_UNEQUIP& m) {
  Panel_MonsterCardMain::OnUnequip(m);
  CloseOverAnswered();
}
// The screen may show the next card by now.
void Panel_OgreDetail::CloseOverAnswered() {
  // When the control's current card is not the one on screen, the panel stays open.
  if (MonsterCardControl::CurMonsterCard == mMonsterCard) SetVisible(false);
}

void Panel_OgreDetail::OnClickGetRes() {
  SetVisible(false);
  auto ways = UI::GetPanel<Panel_GetMaterial>();
  ways->Init({}, {}, Panel_GetMaterial::MonsterCard);
  ways->SetVisible(true);
  ways->SetMaskEnable(true);
}

void Panel_OgreDetail::OnClickUpgrade() {
  SetVisible(false);
  // The member still holds the card after the panel is hidden, so it can be handed on here.
  UI::SetVisiblePanel<Panel_MonsterCardUpgrade>(true)->Init(mMonsterCard);
  GuideDoneList.Done();
}
