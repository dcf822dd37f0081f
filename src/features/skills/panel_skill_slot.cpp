/*
 * Keeps as many skill icons as the player's limits allow, fills them from the equipped skills, and
 * turns presses of the attack button into attacks. OnInvalidate first fits the number of icons and
 * then refreshes each by its index. A tap ends in OnBtnClick, which queues its time and starts an
 * attack unless one is already running. A hold is recognised by CheckAttackLongPress, run from
 * OnUpdate, and IsLongPressed then stays set until the release clears it.
 */
#include "features/skills/panel_skill_slot.h"

#include "actors/actor.h"
#include "actors/actor_queries.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/sprite.h"
#include "features/skills/skill_bar.h"
#include "features/skills/skill_slots.h"
#include "net/requests/combat.h"
#include "net/requests/world.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "player/verification.h"
#include "scene/map_manager.h"
#include "ui/icons.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_SkillSlot)

static constexpr float kLongPress = 0.2f;

void Panel_SkillSlot::OnAwake() {
  UI::AddPanel(this);
  SetShowPosition(GetRight(UI::GetRootPanel()));
  mEquipSlotRoot = Child("EquipSlotRoot");
  mLockBtn = Child<Sprite>("Sprite_LockBtn");
  Clicks({{"LockBtn", &Panel_SkillSlot::OnBtnClick}});
  Listen(mLockBtn).press = Bind(this, &Panel_SkillSlot::OnBtnPress);
}

static int UnlockedSlots() {  // the first rows of the table "Limit" open them
  // Counts down, so the highest number that passes wins: if 3 passes, 2 and 1 are not checked. The
  // start value must not exceed the number of entries in kPlaces.
  for (int count = 3; count > 0; --count)
    if (Verification::Verify(count)) return count;
  return 0;
}
void Panel_SkillSlot::UpdateSkillSlotCnt() {
  static constexpr Vector3 kPlaces[] = {{-30, 80, 0}, {-30, -20, 0}, {-30, -120, 0}};
  const int count = UnlockedSlots();
  // An unchanged count keeps the icons and whatever state they hold; any other count rebuilds all
  // of them.
  if (count == std::ssize(mESkillSlots)) return;
  // The exchange empties the list before the objects go, so no entry is left pointing at a
  // destroyed icon.
  for (auto& icon : std::exchange(mESkillSlots, {})) engine::Destroy(icon->object);
  for (int i = 0; i < count; ++i)
    mESkillSlots.push_back(UI::CreateListSkill<ListItem_SkillIcon>(mEquipSlotRoot, kPlaces[i], nullptr));
}
void Panel_SkillSlot::OnInvalidate() {
  UpdateSkillSlotCnt();
  for (int i = 0; i < std::ssize(mESkillSlots); ++i)
    Icon(i)->OnInvalidate(PLAYER::GetEquippedSkill(i), i, mIsEventoryMode);
  UpdateState();
}
void Panel_SkillSlot::UpdateState() {
  mLockBtn->SetSpriteName(MapManager::IsTown() ? "skillslot_btn_npc" : "skillslot_btn_monster");
}

Ptr<ListItem_SkillIcon> Panel_SkillSlot::Icon(int slot) const {
  return slot >= 0 && slot < std::ssize(mESkillSlots) ? mESkillSlots[static_cast<std::size_t>(slot)] : nullptr;
}
void Panel_SkillSlot::SetEquipSlotSkillIsCooltime(int skillID) {
  for (auto& icon : mESkillSlots) {
    if (!icon->Skill || icon->Skill->skillID != skillID) continue;
    icon->SetIsOnCD(true);
    icon->SetPressStatus(false);
    icon->Skill->StartCD();
    icon->CoolParts();
  }
}
void Panel_SkillSlot::EndCooling(int slot) {
  if (auto icon = Icon(slot)) icon->SetIsOnCD(false);
}
void Panel_SkillSlot::OnCleanClick() {
  // The request counts places from 1, while Icon() counts from 0. All three are emptied, even if
  // fewer are open.
  for (int slot = 1; slot <= 3; ++slot) NET::GAME_REQ::Request_EquipSkillSlot(slot, PLAYER::GetEmptySkillID());
  UI::Wait();
}
void Panel_SkillSlot::LockSkillIcon(int slot, bool isLocked) {
  if (auto icon = Icon(slot)) icon->Lock(isLocked);
}
bool Panel_SkillSlot::GetIconLock(int slot) const {
  auto icon = Icon(slot);
  return icon && icon->GetLockStatus();
}

void Panel_SkillSlot::SearchNPC() {
  constexpr float kSight = 20;
  auto player = PLAYER::CurrentActor();
  auto npc = CharacterManager::GetNearestNPCInRange(player->Pos(), kSight);
  if (!npc || npc->isTriggerWarp) return UI::MessageLine(TEXT::MESSAGE("NO_N_NEARBY"));
  NET::GAME_REQ::Request_Trigger(npc->Info->id);
  player->SetTarget(npc->Info);
}

// --- the attack button: a tap attacks once, holding it goes on

void Panel_SkillSlot::OnBtnPress(Ptr<Object>, bool isPressed) {
  // Press and release both reset the clock. A release within kLongPress also clears mCheckBeign,
  // so the hold is never reported.
  mPressTime = 0;
  mCheckBeign = isPressed;
  if (!isPressed) PLAYER::CurrentActorInfo()->AttackInfo.IsLongPressed = false;
}
void Panel_SkillSlot::OnUpdate() {
  CheckAttackLongPress();
  for (auto& icon : mESkillSlots)
    if (icon->IsOnCD()) icon->Process();
}
void Panel_SkillSlot::CheckAttackLongPress() {
  // Time adds up only while the button is held and not yet reported. With frames of 0.06 s the
  // sums are 0.06, 0.12, 0.18 and 0.24, so the fourth frame passes 0.2.
  if (!mCheckBeign || (mPressTime += Time::Frame()) < kLongPress) return;
  mCheckBeign = false;
  PLAYER::CurrentActorInfo()->AttackInfo.IsLongPressed = true;
  if (!PLAYER::CurrentActor()->Is(CharacterState::ATTACK)) PLAYER::ChangeToAttackNext(-1);
}
void Panel_SkillSlot::OnBtnClick() {
  auto actor = PLAYER::CurrentActor();
  // A tap before the hit is finished is dropped without being queued.
  if (!actor->IsHitFinish) return;
  actor->isSkillStand = true;
  // Queued before the state check, so that a tap during a running attack is kept for
  // TakeAttackTaps.
  PLAYER::LocalAtkQueue.push_back(Time::Now());
  for (auto state : {CharacterState::ATTACK, CharacterState::CHARGE, CharacterState::SKILL})
    if (actor->Is(state)) return;  // what was queued continues it
  PLAYER::ChangeToAttackNext(-1);
}
