/*
 * Fills and places the cards that explain a skill, one kind for a basic skill and one for a combo.
 * OpenSkillDetail picks the card, gives it the skill, places it and opens it, and opening
 * refreshes it. The shared OnInvalidate writes what both kinds have and calls ShowLevels for what
 * differs. The upgrade buttons and the removal from the bar only send requests; nothing here
 * changes the level or the slot by itself.
 */
#include "features/skills/panel_skill_details.h"

#include "config/text.h"
#include "engine/controls/button.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/skills/panel_skill_slot.h"
#include "features/skills/skill_inventory.h"
#include "features/skills/skill_upgrade.h"
#include "net/requests/combat.h"
#include "ui/icons.h"
#include "ui/ui.h"

COMPONENT(Panel_BasicSkillDetail)
COMPONENT(Panel_ComboSkillDetail)

static std::string LevelText(int level) { return "LV " + std::to_string(level); }

void OpenSkillDetail(Shared<SkillInfo> skill, Panel_BaseSkillDetail::STATE state, const Vector3& iconPosition,
                     int iconWidth) {
  // The skill must not be null, and Init has to come before SetVisible: opening invalidates the
  // card, and OnInvalidate reads mSkillInfo without a test.
  Ptr<Panel_BaseSkillDetail> card = UI::GetPanel<Panel_BasicSkillDetail>();
  if (SkillInfo::IsComboSkill(skill->skillID)) card = UI::GetPanel<Panel_ComboSkillDetail>();
  card->Init(skill, state);
  card->InitPos(iconPosition, iconWidth);
  card->SetVisible(true, true);
}

void Panel_BaseSkillDetail::OnAwake() {
  SetShowPosition({0, 0});
  mDetailInfoTransform = Child("DetailInfo");
  // InitPos needs this width before the card is first drawn.
  mWidth = Child<Sprite>("DetailInfo/Sprite_cardBG")->Width();
  mLabels = UI::GetUIElement<Label>(mDetailInfoTransform);
  mSprites = UI::GetUIElement<Sprite>(mDetailInfoTransform);
  Clicks({{"DetailInfo/Button_change", &Panel_BaseSkillDetail::ChangeBtnClick}});
}
void Panel_BaseSkillDetail::Init(Shared<SkillInfo> skill, STATE state) {
  mSkillInfo = skill;
  mState = state;
}
void Panel_BaseSkillDetail::UpdateSkillInfo() { mSkillInfo = PLAYER::GetBasicSkillInfoBySkillID(mSkillInfo->skillID); }

void Panel_BaseSkillDetail::InitPos(const Vector3& iconPosition, int iconWidth) {
  // Half of both widths is the distance between the two middles at which the edges touch. With the
  // screen's left edge at -640, a card of 400 and an icon of 80 at x 100, 700 are free on the
  // left, so the card goes to 100 - 240 = -140. With the icon at -300 only 300 are free, and it
  // goes right, to -60.
  const float left = GetLeft(UI::GetRootPanel()).x, half = static_cast<float>(iconWidth + mWidth) / 2;
  const bool hasRoom = iconPosition.x - static_cast<float>(iconWidth) / 2 - left > static_cast<float>(mWidth);
  const Vector3& at = mDetailInfoTransform->LocalPosition();
  mDetailInfoTransform->SetLocalPosition({iconPosition.x + (hasRoom ? -half : half), at.y, at.z});
}

void Panel_BaseSkillDetail::OnInvalidate() {
  UI::UpdateItemIconSprite(mSprites["icon"], mSkillInfo->AtlasName, mSkillInfo->icon);
  mLabels["skillName"]->SetText(mSkillInfo->skillName);
  mLabels["CD"]->SetText(TEXT::LABEL("Skill_CD") + std::to_string(mSkillInfo->totalCooltime) + TEXT::LABEL("Second"));
  mLabels["description"]->SetText(SkillDescriptionParser::GetDescription(*mSkillInfo));
  ShowLevels();
  ShowChangeButton(mState != STATE::HIDE);
  mLabels["change"]->SetText(TEXT::LABEL(mState == STATE::CHANGE ? "ChangeSkill" : "UnloadSkill"));
}
// Without the button the card is shorter.
void Panel_BaseSkillDetail::ShowChangeButton(bool isShown) {
  constexpr int kGap = 12;
  auto button = Child<Sprite>("DetailInfo/Button_change");
  // The heights below change by a difference, not to a fixed value, so a second call with the same
  // state would grow or shrink the card again.
  if (button->object->Active() == isShown) return;
  button->object->SetActive(isShown);
  const int room = button->Height() + kGap;
  for (auto ground : {Child<Sprite>("DetailInfo/Sprite_cardBG"), Child<Sprite>("DetailInfo/shadow")})
    ground->SetHeight(ground->Height() + (isShown ? room : -room));
}
// The number is the ending of the widgets' names: empty on the basic card, "1" or "2" on the combo
// card. The label names the level to be reached but asks the price by the present one: at level 3
// it shows 4 and the money for 3.
void Panel_BaseSkillDetail::ShowRequirement(const SkillInfo& skill, std::string_view number) {
  static constexpr Color kPossible{212 / 255.f, 193 / 255.f, 106 / 255.f}, kImpossible{0.5f, 0.5f, 0.5f};
  const bool isPossible = PLAYER::JudgeSkillUpgrade(skill) && !skill.IsLocked;
  for (std::string name : {"DetailInfo/Button_upgrade", "DetailInfo/Button_simpleUpgrade"}) {
    auto button = Child<Button>(name + std::string(number));
    button->SetEnabled(isPossible);
    button->object->GetBelow<Label>()->SetColour(isPossible ? kPossible : kImpossible);
  }
  mLabels["needed" + std::string(number)]->SetText(TEXT::LABEL("NeedLevel") + std::to_string(skill.Level + 1) +
                                                   TEXT::LABEL("NeedMoney") +
                                                   std::to_string(PLAYER::GetSkillUpgradeNeededMoney(skill.Level)));
}
void Panel_BaseSkillDetail::ChangeBtnClick() {
  if (mState == STATE::CHANGE) {
    auto bar = UI::GetPanel<Panel_SkillSlot>();
    bar->mIsEventoryMode = true;
    bar->Invalidate();
  } else {
    // Slots count from 0 in the record and from 1 in the request, so slot 0 is sent as 1. HIDE has
    // no button to click, which leaves REMOVE for this branch.
    NET::GAME_REQ::Request_EquipSkillSlot(mSkillInfo->Slot + 1, PLAYER::GetEmptySkillID());
  }
  SetVisible(false);
}

// --- one skill

void Panel_BasicSkillDetail::OnAwake() {
  UI::AddPanel(this);
  Panel_BaseSkillDetail::OnAwake();
  for (auto name : {"DetailInfo/Button_upgrade", "DetailInfo/Button_simpleUpgrade"})
    Child<Button>(name)->click = Bind(this, &Panel_BasicSkillDetail::UpgradeBtnClick);
}
void Panel_BasicSkillDetail::ShowLevels() {
  mLabels["level"]->SetText(LevelText(mSkillInfo->Level));
  ShowRequirement(*mSkillInfo, "");
}
void Panel_BasicSkillDetail::UpgradeBtnClick() { NET::GAME_REQ::Request_SkillUpgrade(mSkillInfo->skillID); }

// --- a combo

void Panel_ComboSkillDetail::OnAwake() {
  UI::AddPanel(this);
  Panel_BaseSkillDetail::OnAwake();
  // Both parts share the same handlers, so these take the clicked object and PartOf reads the part
  // from its name.
  for (std::string number : {"1", "2"}) {
    for (std::string name : {"DetailInfo/Button_upgrade", "DetailInfo/Button_simpleUpgrade"})
      Listen(Child(name + number)).click = Bind(this, &Panel_ComboSkillDetail::UpgradeBtnClick);
    Listen(Child("DetailInfo/Sprite_basicicon" + number)).click =
        Bind(this, &Panel_ComboSkillDetail::ShowBasicSkillInfo);
  }
}
void Panel_ComboSkillDetail::OnInvalidate() {
  int ids[2];
  SkillInfo::GetBasicIDsFromComboSkillID(mSkillInfo->skillID, ids[0], ids[1]);
  // The parts must be there before the shared OnInvalidate runs, because it calls ShowLevels,
  // which reads them. The same goes for the combo's level, which is asked anew at each refresh.
  for (int i : {0, 1}) m_parts[i] = PLAYER::GetBasicSkillInfoBySkillID(ids[i]);
  mSkillInfo->Level = PLAYER::PresentLevel(mSkillInfo->skillID);
  Panel_BaseSkillDetail::OnInvalidate();
}
void Panel_ComboSkillDetail::ShowLevels() {
  mLabels["levelBase"]->SetText(LevelText(mSkillInfo->Level));
  mLabels["comboName"]->SetText("[" + m_parts[0]->skillName + " + " + m_parts[1]->skillName + "]");
  for (int i : {0, 1}) {
    const std::string number = std::to_string(i + 1);
    UI::UpdateItemIconSprite(mSprites["basicicon" + number], m_parts[i]->AtlasName, m_parts[i]->icon);
    mLabels["level" + number]->SetText(LevelText(m_parts[i]->Level));
    ShowRequirement(*m_parts[i], number);
  }
}
Shared<SkillInfo> Panel_ComboSkillDetail::PartOf(const Object& named) const {
  // The test serves as the index: "Button_upgrade2" gives 1, the second part, and any other ending
  // gives 0.
  return m_parts[named.name.ends_with('2')];
}
void Panel_ComboSkillDetail::UpgradeBtnClick(Ptr<Object> button) {
  // ShowRequirement disables the button of a part that can't be raised, so its state is tested
  // before a request goes out.
  if (button->Get<Button>()->IsEnabled()) NET::GAME_REQ::Request_SkillUpgrade(PartOf(*button)->skillID);
}
void Panel_ComboSkillDetail::ShowBasicSkillInfo(Ptr<Object> picture) {
  // This card stands in for the icon: with its own middle and width, the basic card lands beside
  // it instead of on it.
  OpenSkillDetail(PartOf(*picture), STATE::HIDE, mDetailInfoTransform->LocalPosition(), mWidth);
}
void Panel_ComboSkillDetail::ChangeBtnClick() {
  Panel_BaseSkillDetail::ChangeBtnClick();
  // The basic card may have been opened from a part's picture, and would otherwise stay behind
  // alone.
  if (auto card = UI::GetPanelExist<Panel_BasicSkillDetail>()) card->SetVisible(false);
}
