/*
 * Runs one place of the skill bar: it shows its skill or, when empty, offers one to equip, and
 * turns touches into casts, details or requests. OnInvalidate stores the skill, slot and mode that
 * the touch handlers read, so it has to run before them. A tap on a usable skill goes from Clicked
 * to Cast and on to CastLater, which may wait for the running attack and tests the conditions
 * again before it sends. A hold opens the skill screen instead. The second view only shows a hint
 * chosen by its state.
 */
#include "features/skills/list_item_skill_icon.h"

#include "actors/actor.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/button.h"
#include "engine/controls/drag_item.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/world/collider.h"
#include "features/skills/panel_skill_details.h"
#include "features/skills/panel_skill_op.h"
#include "features/skills/skill_bar.h"
#include "features/skills/skill_inventory.h"
#include "net/requests/combat.h"
#include "player/joystick.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "player/zone_visit.h"
#include "scene/map_manager.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(ListItem_SkillIcon)
COMPONENT(ListItem_SkillLastSlotIcon)

GuideCallBackWrapper ListItem_SkillIcon::GuideDoneList;

void ListItem_SkillIcon::Created() {
  mLabels = UI::GetUIElement<Label>(Child("Skill_Small"));
  mSprites = UI::GetUIElement<Sprite>(Child("Skill_Small"));
  mDrag = object->Get<DragItem>();
  mScale = object->Get<PressScale>();
  mCollider = object->Get<Collider>();
}
void ListItem_SkillIcon::SetEmptySkill() {
  mScale->SetEnabled(false);
  mDrag->SetEnabled(false);
  for (auto& [key, label] : mLabels) label->SetEnabled(false);
  for (auto& [key, sprite] : mSprites) sprite->SetEnabled(key == "empty");
}
void ListItem_SkillIcon::OnInvalidate(Shared<SkillInfo> skill, int slot, bool isInventoryMode) {
  Skill = skill;
  EquippedSlotID = slot;
  mIsEventoryMode = isInventoryMode;
  // -1 means that there is nothing to offer, either because the place is taken or because no skill
  // was found; Equip then does nothing.
  mCanUsedIndex = skill ? -1 : PLAYER::CheckCanUsedEvent();
  // Clears the place first, so that the lines below need only turn on what this skill or offer
  // calls for.
  SetEmptySkill();
  mScale->SetEnabled(skill || mCanUsedIndex != -1);
  mDrag->SetEnabled(skill && isInventoryMode);
  mSprites["icon"]->SetEnabled(bool(skill));
  mSprites["event"]->SetEnabled(mCanUsedIndex != -1);
  if (skill) UI::UpdateItemIconSprite(mSprites["icon"], skill->AtlasName, skill->icon);
}

// Acts only on an empty place: a skill taken away while it cooled down must not leave its flag to
// the next one.
void ListItem_SkillIcon::Process() {
  if (Skill) return;
  mSprites["lock"]->SetEnabled(false);
  mIsCooltime = false;
}
void ListItem_SkillIcon::CoolParts() {
  if (!Skill || !SkillInfo::IsComboSkill(Skill->skillID)) return;
  int ids[2];
  SkillInfo::GetBasicIDsFromComboSkillID(Skill->skillID, ids[0], ids[1]);
  // Parts that the player does not have are passed over.
  for (int id : ids)
    if (auto part = PLAYER::GetSkillInfoByID(id)) part->StartCD();
}
void ListItem_SkillIcon::SetPressStatus(bool isOn) { mScale->SetEnabled(isOn); }
void ListItem_SkillIcon::Lock(bool isLocked) {
  mSprites["lock"]->SetEnabled(isLocked);
  mCollider->SetEnabled(!isLocked);
}
// Read from the collider and not from the lock sprite, because Process and SetEmptySkill switch
// that sprite too.
bool ListItem_SkillIcon::GetLockStatus() const { return !mCollider->IsEnabled(); }

void ListItem_SkillIcon::OnDragDropStart() { SetEmptySkill(); }
void ListItem_SkillIcon::OnDragDropRelease() {
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  // Skill was kept while the place was drawn empty for the drag, so the same values bring its
  // picture back.
  OnInvalidate(Skill, EquippedSlotID, mIsEventoryMode);
}

// --- holding it

void ListItem_SkillIcon::Pressed(bool down) {
  // A hold counts only on a filled place outside inventory mode, and only once the limit for the
  // second skill slot is met.
  mIsLongPress = down && Skill && !mIsEventoryMode && Verification::Verify(LIMIT::SecondSkillSlot);
  mPressStart = Time::Now();
}
void ListItem_SkillIcon::PhysicsStep() {
  // Pressed at 10.0, the place still waits at 10.5 and acts at the first step after that.
  if (!mIsLongPress || Time::Now() - mPressStart <= 0.5f) return;
  // Cleared before anything opens, so one hold acts once. If the finger has slid off the place by
  // now, nothing opens and the hold is spent.
  mIsLongPress = false;
  auto under = Pointer::Touch().under;
  if (under && under->IsBelow(*object)) OpenSkills();
}
void ListItem_SkillIcon::OpenSkills() {
  PLAYER::SkillInventoryMode = PLAYER::InventoryMode::Normal;
  UI::GetPanel<Panel_SkillOP>()->HideMode = true;
  UI::SetVisiblePanel<Panel_SkillOP>(true);
  GuideDoneList.Done();
}

// --- a tap

void ListItem_SkillIcon::Clicked() {
  mIsLongPress = false;
  if (!Skill) return Equip();
  if (mIsEventoryMode) return ShowDetails();
  // While a guide callback is set, a tap casts nothing; OpenSkills, reached by holding, is what
  // runs it for a filled place.
  if (GuideDoneList.Done || MapManager::IsTown()) return;
  if (mIsCooltime) return UI::MessageLine(TEXT::MESSAGE("SkillIsCD"));
  if (!PLAYER::CurrentActor()->isNotSkill) Cast();
}
void ListItem_SkillIcon::ShowDetails() {
  OpenSkillDetail(Skill, Panel_BaseSkillDetail::STATE::REMOVE,
                  object->LocalPosition() + object->Parent()->LocalPosition(), mSprites["icon"]->Width());
}
void ListItem_SkillIcon::Equip() {
  if (mCanUsedIndex == -1) return;
  // Slots count from 0 here and from 1 in the request, so the first place is sent as 1.
  NET::GAME_REQ::Request_EquipSkillSlot(EquippedSlotID + 1, mCanUsedIndex);
  SOUND::PlaySound("Sound/system/item_equip");
  GuideDoneList.Done();
}

void ListItem_SkillIcon::AutoCastSkill() {
  auto actor = PLAYER::CurrentActor();
  if (!actor || actor->Is(CharacterState::DEAD)) return;
  // An empty place marks itself as cooling, so IsOnCD is true for it until Process clears the
  // flag.
  if (Skill) Cast();
  else mIsCooltime = true;
}
// The running blow may be broken off at a certain point; the skill begins there.
void ListItem_SkillIcon::Cast() {
  auto actor = PLAYER::CurrentActor();
  PLAYER::DisableJoystick(true);
  actor->isSkillStand = true;
  PLAYER::SkillAndFindTouchTime = Time::Now();
  float delay = 0;
  // BreakAnimTime is a share of the attack's length. With 0.6 of a 1.0 second attack and 0.2
  // seconds gone, the wait is 0.4 seconds; with 0.8 gone the result is negative and the skill
  // begins without waiting.
  if (actor->DeltaAnimTime > 0) delay = actor->BreakAnimTime * actor->GetAttackTime() - actor->DeltaAnimTime;
  Start(CastLater(delay));
}
Routine ListItem_SkillIcon::CastLater(float delay) {
  if (delay > 0) co_await Seconds(delay);
  // The wait may have outlived the town check, the skill or the cooldown state, and AutoCastSkill
  // comes here without Clicked's tests, so all of them are made again.
  if (MapManager::IsTown() || !Skill) co_return;
  if (mIsCooltime) {
    UI::MessageLine(TEXT::MESSAGE("SkillIsCD"));
    co_return;
  }
  auto actor = PLAYER::CurrentActor();
  // If an attack is running at this moment the cast is dropped, not put off again.
  if (actor->DeltaAnimTime > 0 || actor->isNotSkill) co_return;
  PLAYER::selectSkill = Skill->skillID;
  PLAYER::SendSkill(Skill->skillID);
}

// --- the last place of a list

void ListItem_SkillLastSlotIcon::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  mCollider = object->Get<Collider>();
}
void ListItem_SkillLastSlotIcon::SetState(int state) {
  // Accepts 0 to 3, so BASIC_LOCK has to stay the last enumerator; -1 or 4 keeps the present
  // state.
  if (state >= 0 && state <= static_cast<int>(ICONSTATE::BASIC_LOCK)) mState = static_cast<ICONSTATE>(state);
}
void ListItem_SkillLastSlotIcon::SetClickable(bool isClickable) { mCollider->SetEnabled(isClickable); }
void ListItem_SkillLastSlotIcon::OnInvalidate() {
  const bool isEmpty = mState == ICONSTATE::NONE;
  // Empty and locked places take no touches.
  SetClickable(mState == ICONSTATE::BASIC || mState == ICONSTATE::COMBO);
  if (isEmpty)
    for (auto& [key, sprite] : mSprites) sprite->SetEnabled(key == "empty");
  for (auto& [key, label] : mLabels) label->SetEnabled(!isEmpty && key == "description");
  // A locked place uses the basic hint as well, only wrapped in a colour tag below.
  std::string hint = TEXT::LABEL(mState == ICONSTATE::COMBO ? "SkillComboSlotHint" : "SkillBasicSlotHint");
  if (mState == ICONSTATE::BASIC_LOCK) hint = "[c0c0c0]" + hint + "[-]";
  mLabels["description"]->SetText(hint);
}
