/*
 * Draws one skill as an entry of a list, with a single state deciding which labels and sprites
 * show and whether the icon can be dragged. Both forms of OnInvalidate store the skill, set the
 * state and run Draw, which first switches all parts on or off and then lets the state adjust
 * them. A touch on the entry or on its icon opens the skill's card, placed by the icon's position.
 */
#include "features/skills/list_item_skill_drag_icon.h"

#include "base/format.h"
#include "config/text.h"
#include "engine/controls/drag_item.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/world/collider.h"
#include "features/skills/panel_skill_details.h"
#include "features/skills/skill_inventory.h"
#include "features/skills/skill_upgrade.h"
#include "ui/icons.h"

COMPONENT(ListItem_SkillDragIcon)

void ListItem_SkillDragIcon::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  mCollider = object->Get<Collider>();
  mDrag = mSprites["icon"]->object->Get<DragItem>();
  Listen(object).click = Bind(this, &ListItem_SkillDragIcon::OnBtnClick);
  Clicks({{"icon", &ListItem_SkillDragIcon::OnBtnClick}});
}

ListItem_SkillDragIcon::ICONSTATE ListItem_SkillDragIcon::StateOf(const SkillInfo* skill, bool isCombo) {
  if (!skill) return ICONSTATE::NONE;
  // Combo is asked before the lock, so a combo skill is drawn as COMBO even if it is marked as
  // locked.
  if (isCombo) return ICONSTATE::COMBO;
  if (skill->IsLocked) return ICONSTATE::BASIC_LOCK;
  return skill->IsEquipped() ? ICONSTATE::BASIC_EQUIPPED : ICONSTATE::BASIC_UNEQUIPPED;
}
void ListItem_SkillDragIcon::OnInvalidate(Shared<SkillInfo> skill, bool isCombo) {
  Skill = skill;
  mState = StateOf(skill.Get(), isCombo);
  Draw();
}
// The skill must not be null here: the state is set without looking at it, and Draw reads the
// skill in every state but NONE.
void ListItem_SkillDragIcon::OnInvalidate(Shared<SkillInfo> skill, std::string_view secSkillName) {
  Skill = skill;
  mState = ICONSTATE::BASIC_UNEQUIPPED;
  Draw();
  // These changes must follow Draw, which for BASIC_UNEQUIPPED hides the status, clears the grey
  // cover and allows dragging.
  ShowStatus(Format(TEXT::LABEL("SkillDragIcon_SecSkillName"), secSkillName));
  mSprites["gray"]->SetEnabled(true);
  mDrag->SetEnabled(false);
}

void ListItem_SkillDragIcon::Draw() {
  const bool isEmpty = mState == ICONSTATE::NONE;
  // Comparing the two conditions gives both cases at once: an empty entry shows only the "empty"
  // sprite, a filled one shows every sprite except that.
  for (auto& [key, sprite] : mSprites) sprite->SetEnabled(isEmpty == (key == "empty"));
  for (auto& [key, label] : mLabels) label->SetEnabled(!isEmpty);
  mCollider->SetEnabled(!isEmpty);
  mDrag->SetEnabled(mState == ICONSTATE::BASIC_UNEQUIPPED || mState == ICONSTATE::COMBO);
  // NONE goes with a null skill, so it has to leave before DrawCommon reads it.
  if (isEmpty) return;
  DrawCommon();
  switch (mState) {
    case ICONSTATE::BASIC_LOCK:
      mLabels["level"]->SetEnabled(false);
      ShowStatus(Format(TEXT::LABEL("SkillDragIcon_UnlockLevel"), Skill->UnLockLevel));
      break;
    case ICONSTATE::BASIC_EQUIPPED:
      ShowStatus(TEXT::LABEL("SkillDragIcon_Equipped"));
      CheckEvent();
      break;
    case ICONSTATE::BASIC_UNEQUIPPED:
      mLabels["status"]->SetEnabled(false);
      CheckEvent();
      break;
    // Only COMBO arrives here, since NONE has already returned.
    default: DrawCombo();
  }
}
void ListItem_SkillDragIcon::DrawCommon() {
  for (auto key : {"icon", "gray"}) UI::UpdateItemIconSprite(mSprites[key], Skill->AtlasName, Skill->icon);
  mSprites["gray"]->SetEnabled(mState == ICONSTATE::BASIC_LOCK || mState == ICONSTATE::BASIC_EQUIPPED);
  // Off by default; CheckEvent turns it on again, and locked and combo skills do not call that.
  mSprites["event"]->SetEnabled(false);
  mLabels["skillName"]->SetText(Skill->skillName);
  mLabels["skillDescription"]->SetText(SkillDescriptionParser::GetDescription(*Skill));
  ShowTime();
}
void ListItem_SkillDragIcon::ShowTime() {
  mLabels["CD"]->SetText(Format(TEXT::LABEL("SkillDragIcon_CDTime"), Skill->totalCooltime));
}
void ListItem_SkillDragIcon::ShowStatus(const std::string& text) {
  mLabels["status"]->SetEnabled(true);
  mLabels["status"]->SetText(text);
}
void ListItem_SkillDragIcon::ShowLevel(int level) { mLabels["level"]->SetText("LV " + std::to_string(level)); }
void ListItem_SkillDragIcon::CheckEvent() {
  mIsEvent = PLAYER::JudgeSkillUpgrade(*Skill);
  mSprites["event"]->SetEnabled(mIsEvent);
  // The level label doubles as the upgrade hint, so a skill that can be raised does not show its
  // level.
  if (mIsEvent) mLabels["level"]->SetText(TEXT::LABEL("SkillDragIcon_Upgrade"));
  else ShowLevel(Skill->Level);
}
void ListItem_SkillDragIcon::DrawCombo() {
  int first, second;
  SkillInfo::GetBasicIDsFromComboSkillID(Skill->skillID, first, second);
  auto a = PLAYER::GetSkillInfoByID(first), b = PLAYER::GetSkillInfoByID(second);
  ShowStatus("[" + a->skillName + " + " + b->skillName + "]");
  ShowLevel(PLAYER::PresentLevel(Skill->skillID));
}

// mState is left alone, so the next Draw settles the grey cover and the dragging from the state
// again.
void ListItem_SkillDragIcon::EnableSkillIcon() {
  Skill->StartCD();
  ShowTime();
  mSprites["gray"]->SetEnabled(false);
  mDrag->SetEnabled(true);
}
// False for an empty entry, whose icon Draw has switched off.
bool ListItem_SkillDragIcon::CanDrag() const { return mSprites["icon"]->IsEnabled(); }

// In the coordinates of the screen on which the list lies.
Vector3 ListItem_SkillDragIcon::GetIconUIPosition() const {
  return object->GetAbove<IPanel>() ? object->GetAbove<IPanel>()->object->ToLocal(object->Position())
                                    : object->LocalPosition();
}
void ListItem_SkillDragIcon::OnBtnClick() {
  if (Skill) OpenSkillDetail(Skill, Panel_BaseSkillDetail::STATE::HIDE, GetIconUIPosition(), mSprites["icon"]->Width());
}
