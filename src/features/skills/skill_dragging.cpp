/*
 * Lets skills be moved by dragging a copy of their picture. OnDragStart makes the copy, hands it
 * the touch and calls Begin on it, which remembers what was taken; the release then runs on the
 * copy, removes it and turns the surface below into equip requests. Requests and the places of the
 * skill screen count from 1, SkillInfo::Slot and the icons of the zone's bar from 0, hence the +1
 * and -1.
 */
#include "features/skills/skill_dragging.h"

#include "engine/core/describe.h"
#include "engine/templates/template.h"
#include "engine/widgets/sprite.h"
#include "features/quests/guide_hook.h"
#include "features/skills/panel_skill_op.h"
#include "features/skills/panel_skill_slot.h"
#include "features/skills/skill_inventory.h"
#include "features/skills/skill_inventory_cells.h"
#include "net/requests/combat.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "scene/sound.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(DragDropSkillItem)
COMPONENT(DragDropSkillSlot)
COMPONENT(UI_DragDropSkill)
COMPONENT(UI_DragDropSkills)

GuideCallBackWrapper DragDropSkillItem::GuideDoneList, DragDropSkillSlot::GuideDoneList;

int SkillDrag::CalTargetSkillID(const SkillInfo& src, Ptr<const SkillInfo> target) {
  // Only two basic skills join. With an empty place or a combo on either side, the dropped skill
  // simply takes over.
  const bool joins = target && !SkillInfo::IsComboSkill(src.skillID) && !SkillInfo::IsComboSkill(target->skillID);
  return joins ? SkillInfo::CalComboSkillID(src.skillID, target->skillID) : src.skillID;
}
int SkillDrag::GetTargetSkillID(int targetESlotID, const SkillInfo& srcInfo) {
  return CalTargetSkillID(srcInfo, PLAYER::GetEquippedSkill(targetESlotID).Get());
}

void SkillDrag::OnDragStart() {
  if (!Allowed()) return;
  auto copy = engine::Copy(object, object->Parent())->Get<SkillDrag>();
  copy->object->SetLocal(object->LocalPosition() + CopyOffset(), object->LocalRotation(), {1, 1, 1});
  // The touch now belongs to the copy, so moves and the release go there and the original stays
  // where it is.
  Pointer::Touch().pressed = Pointer::Touch().dragged = copy->object;
  copy->Prepare();
  copy->Begin(*this);
}
void SkillDrag::OnDragDropCancel() { engine::Destroy(object); }

template <class Cell>
static Ptr<Cell> CellAt(Ptr<Object> surface) {
  // The surface that is hit is a direct child of the cell, so the cell is looked for exactly one
  // level up.
  auto parent = surface ? surface->Parent() : nullptr;
  return parent ? parent->Get<Cell>() : nullptr;
}
static void Equip(int place, int skill) { PLAYER::Request_SkillInventoryEquipSkill(place, skill); }
static void HideDetails() {
  if (auto screen = UI::GetPanelExist<Panel_SkillOP>()) screen->DisableDetailInfo();
}

// --- from the list

void DragDropSkillItem::Begin(SkillDrag& source) {
  // The shared pointer keeps this skill alive until the drop, even if the cell shows another by
  // then.
  mSkillInfo = source.object->GetAbove<ListItem_SkillInventoryItem>()->Skill;
  SOUND::PlaySound("Sound/system/button_pick_up");
}
void DragDropSkillItem::OnDragDropMove(Vector3 delta) {
  if (auto under = Pointer::Touch().under; under && Verification::Verify(LIMIT::SkillCombining)) {
    auto place = CellAt<ListItem_SkillInventorySlot>(under);
    // Once combining is open, the details stay up only while the finger is over a place that holds
    // a skill.
    if ((!place || !place->Skill) && UI::IsPanelVisible<Panel_SkillOP>()) HideDetails();
  }
  DragItem::OnDragDropMove(delta);
}
void DragDropSkillItem::OnDragDropRelease(Ptr<Object> surface) {
  // Letting go over nothing just closes the details. After a refused drop they stay.
  if (!surface || Drop(CellAt<ListItem_SkillInventorySlot>(surface).Get())) HideDetails();
  engine::Destroy(object);
}

bool DragDropSkillItem::Drop(ListItem_SkillInventorySlot* place) {
  const int id = mSkillInfo->skillID;
  const bool isCombo = SkillInfo::IsComboSkill(id);
  auto there = place ? place->Skill : nullptr;
  // Until combining is open, a filled place refuses each skill, so only empty ones can be used.
  if (there && !Verification::Verify(LIMIT::SkillCombining)) {
    UI::FloatingBox("Skill Combine is unlock");
    return false;
  }
  if (isCombo && PLAYER::CheckSubSkillIsOnCD(id)) {
    UI::FloatingMessage("Subskill_is_on_CD");
    return false;
  }
  // Let go beside the places: nothing is sent, but it isn't a refusal, so the details close.
  if (!place) return true;
  if (there && there->IsOnCD()) {
    UI::FloatingBox("can't equip when skill is on CD");
    // Nothing is equipped here either, yet true lets the details close.
    return true;
  }
  const int slot = place->EquippedSlotID;
  const bool joins = there && PLAYER::MakeCombo(*there, *mSkillInfo);
  // The old skill is taken off first. For a combo both parts then come back under one ID.
  if (there) Equip(slot, PLAYER::GetEmptySkillID());
  Equip(slot, joins ? SkillInfo::CalComboSkillID(there->skillID, id) : id);
  if (isCombo || joins) {
    SOUND::PlaySound("Sound/system/skill_combo_equip");
    place->PlaySkillCombo();
  } else {
    SOUND::PlaySound("Sound/system/item_equip");
  }
  // The guide's step counts when an empty place was filled or a combo made, not when one skill
  // replaced another.
  if (!there || joins) GuideDoneList.Done();
  if (auto bar = there ? UI::GetPanelExist<Panel_SkillSlot>() : nullptr) bar->EndCooling(slot - 1);
  return true;
}

// --- between the places of the skill screen

void DragDropSkillSlot::Begin(SkillDrag& source) {
  mSkillInfo = source.object->GetAbove<ListItem_SkillInventorySlot>()->Skill;
}
void DragDropSkillSlot::OnDragDropRelease(Ptr<Object> surface) {
  engine::Destroy(object);
  if (!surface) return;
  const int from = mSkillInfo->Slot + 1, id = mSkillInfo->skillID, none = PLAYER::GetEmptySkillID();
  auto place = CellAt<ListItem_SkillInventorySlot>(surface);
  if (!place) {
    // Dropped on something that isn't a place, the skill is taken off. Without any surface it
    // stays where it was.
    Equip(from, none);
    SOUND::PlaySound("Sound/system/pickup");
    GuideDoneList.Done();
    return;
  }
  const int to = place->EquippedSlotID, other = place->Skill ? place->Skill->skillID : none;
  if (PLAYER::SkillInventoryMode == PLAYER::InventoryMode::JJC) {
    // Here one request carries both changes, so no place is emptied in between.
    PLAYER::Request_SkillInventoryEquipSkill(from, other, to, id);
  } else {  // a skill can't be in two places at once
    // With A in 1 and B in 2, dragging A to 2 empties 1, empties 2, puts B into 1 and then A into
    // 2. A skill dropped on its own place ends up there again.
    Equip(from, none);
    if (place->Skill) {
      Equip(to, none);
      Equip(from, other);
    }
    Equip(to, id);
  }
  SOUND::PlaySound("Sound/system/pickup");
  UI::Wait();
}

// --- on the skill bar of the zone

void UI_DragDropSkill::Begin(SkillDrag& source) {
  mBaseSkillIcon = source.object->Get<ListItem_SkillIcon>();
  auto sprites = UI::GetUIElement<Sprite>(object->Find("Skill_Small"));
  sprites["empty"]->SetEnabled(false);
  sprites["lock"]->SetEnabled(false);
  mBaseSkillIcon->OnDragDropStart();
}
void UI_DragDropSkill::OnDragDropRelease(Ptr<Object> surface) {
  engine::Destroy(object);
  if (!mBaseSkillIcon) return;  // the bar was made anew meanwhile
  auto& from = *mBaseSkillIcon;
  auto to = surface ? surface->Get<ListItem_SkillIcon>() : nullptr;
  // Comes before the checks, so that the icon's drag ends even when the exchange is refused.
  from.OnDragDropRelease();
  const int none = PLAYER::GetEmptySkillID();
  if (to && to->IsOnCD()) {
    UI::MessageBox("不能在CD时调换技能");
    return;
  }
  if (to) NET::GAME_REQ::Request_EquipSkillSlot(to->EquippedSlotID + 1, from.Skill->skillID);
  // The first place gets what the other one held. If the skill was let go outside the bar, it gets
  // the empty skill, which takes it off.
  const int other = to && to->Skill ? to->Skill->skillID : none;
  NET::GAME_REQ::Request_EquipSkillSlot(from.EquippedSlotID + 1, other);
  UI::Wait();
}

void UI_DragDropSkill::OnDragDropCancel() {
  SkillDrag::OnDragDropCancel();
  if (mBaseSkillIcon) mBaseSkillIcon->OnDragDropRelease();
}

void UI_DragDropSkills::OnDragDropRelease(Ptr<Object>) { engine::Destroy(object); }
