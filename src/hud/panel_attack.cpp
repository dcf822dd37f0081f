/*
 * Turns touches on the attack panel into blows, skills and medicine. OnAwake collects the buttons,
 * OnInvalidate gives them their skills, and OnUpdate drives the cool-downs and the held attack
 * button. A click queues a blow, while holding sets IsLongPressed on the actor, which StrikeOn
 * reads to begin again whenever the character stands idle. Medicine and breaking free share one
 * skill and thus one cool-down, sent through CastMedicine.
 */
#include "hud/panel_attack.h"

#include "actors/actor.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/sprite.h"
#include "features/mounts/mount_list.h"
#include "features/mounts/pet_info.h"
#include "features/skills/button_effects.h"
#include "features/skills/skill_bar.h"
#include "features/skills/skill_slots.h"
#include "hud/auto_hunt.h"
#include "hud/keep_at.h"
#include "hud/list_item_attack_item.h"
#include "hud/ui_medicine.h"
#include "net/requests/combat.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(Panel_Attack)

constexpr float kLongPress = 0.2f, kRecoverDelta = 2, kBreath = 0.1f;  // seconds

static Vector2 AttackCorner() { return IPanel::GetBottomRight(UI::GetRootPanel()) - Vector2{0, 15}; }

void Panel_Attack::OnAwake() {
  UI::AddPanel(this);
  // The order found here is the slot number, on which OnInvalidate and SetAutoSkill rely.
  for (auto& item : object->AllBelow<ListItem_AttackItem>(true)) mESkillSlots.push_back(item);
  mAttackBtn = Child<Sprite>("Sprite_Atk");
  mHP = Child<UI_Medicine>("Sprite_Medicine");
  mImmune = Child<UI_Immune>("Sprite_Immune");
  Clicks(
      {{"Atk", &Panel_Attack::OnAttackClick}, {"Medicine", &Panel_Attack::OnMC}, {"Immune", &Panel_Attack::OnImmune}});
  // Comes on top of the click: this one reports both the finger going down and its release, which
  // a long press needs.
  Listen(mAttackBtn).press = Bind(this, &Panel_Attack::OnBtnPress);
  SetShowPosition(AttackCorner());
  mHP->OnFinish = Bind(this, &Panel_Attack::HPMedicineDone);
  mHP->object->SetActive(false);
}
void Panel_Attack::OnOpen() {
  if (auto info = PLAYER::CurrentActorInfo()) mAttackBtn->SetSpriteName("job_" + Actor_Info::GetJobItem(info->jobID));
  Invalidate();
}

static Shared<SkillInfo> Medicine() { return PLAYER::GetBasicSkillInfoBySlot(PLAYER::MedicineSlot); }
// How much longer the player's mount makes it immune; below 0 without a mount of its own.
static float ImmuneTime() {
  auto info = PLAYER::CurrentActorInfo();
  auto mount = info && info->mountId > 0 ? PLAYER::GetPetById(info->mountId) : nullptr;
  return mount ? mount->ImmuneTime() + Share::PetInfo::ImmuneTimeExt() : -1;
}

void Panel_Attack::OnInvalidate() {
  for (int slot = 0; auto& button : mESkillSlots) {
    // The slot advances for hidden buttons too, so a gap in the skill bar does not shift the later
    // skills.
    auto skill = PLAYER::GetBasicSkillInfoBySlot(slot++);
    button->object->SetActive(skill != nullptr);
    if (skill) button->Init(skill);
  }
  mImmune->object->SetActive(Medicine() && PLAYER::CurrentActor() && ImmuneTime() > 0);
}
void Panel_Attack::OnUpdate() {
  KeepAt(*this, m_corner, AttackCorner());
  const float passed = Time::Frame();
  // Runs before StrikeOn, so that a long press recognised in this frame already counts there.
  CheckLongPress(passed);
  StrikeOn(passed);
  for (auto& button : mESkillSlots)
    if (button->object->Active() && button->Skill) button->Process(passed);
}

// --- the attack button

static bool IsBusy(const Actor& actor) { return actor.IsPlayingSkill() && !actor.IsCollectFlag; }
// An automatic fighter runs to the next enemy: striking at nobody would hold it up.
static bool IsOnItsWay() { return PLAYER::auto_hunt && !PLAYER::ReachesAnybody(); }

void Panel_Attack::OnAttackClick() {
  auto actor = PLAYER::CurrentActor();
  if (IsBusy(*actor)) return;
  if (actor->isTransformer) return UI::FloatingMessage("TransformerNotUse");
  if (!eff) eff = ButtonEffects::ShowAlways(ButtonEffects::kAttack, mAttackBtn->object, 0.5f);
  // The touch has shown its effect by now, but no blow is queued.
  if (IsOnItsWay()) return;
  actor->isSkillStand = true;
  // Queued before the state is looked at, so a click during a blow is kept for its continuation.
  PLAYER::LocalAtkQueue.push_back(Time::Now());
  const auto state = actor->CurState();  // a blow may be over, and end with this frame
  if (state == CharacterState::ATTACK || state == CharacterState::CHARGE || state == CharacterState::SKILL)
    return;  // what was queued continues it
  // Measured from the start of the row, not from the last click. Clicks that get here at 10, 11.5
  // and 12.5 seconds start a row, continue it and start a new one, as 12.5 - 10 is more than 2.
  if (Time::Now() - mLastPressTime > kRecoverDelta) {
    actor->Info->AttackInfo.BackToFirID();
    mLastPressTime = Time::Now();
  }
  ChangeToAttack();
}
void Panel_Attack::ChangeToAttack() { PLAYER::ChangeToAttackNext(-1); }

void Panel_Attack::OnBtnPress(Ptr<Object> /*button*/, bool pressed) {
  auto actor = PLAYER::CurrentActor();
  if (!actor) return;  // the finger has stayed while the character left the zone
  if (actor->isTransformer) return UI::FloatingMessage("TransformerNotUse");
  mPressTime = 0;
  mCheckBeign = pressed;
  if (!pressed) actor->Info->AttackInfo.IsLongPressed = false;
}
void Panel_Attack::CheckLongPress(float seconds) {
  if (!mCheckBeign) return;
  mPressTime += seconds;
  auto actor = PLAYER::CurrentActor();
  // The press stays pending while something blocks it: held through a skill, it takes effect in
  // the first free frame.
  if (mPressTime < kLongPress || !actor || IsBusy(*actor) || IsOnItsWay()) return;
  mCheckBeign = false;
  actor->Info->AttackInfo.IsLongPressed = true;
  // During an attack the flag alone is enough, and no second change of state is forced.
  if (!actor->Is(CharacterState::ATTACK)) ChangeToAttack();
}
// A hit ends a blow and the row of blows. While the button is held, it begins again, unless the character walks.
void Panel_Attack::StrikeOn(float seconds) {
  auto actor = PLAYER::CurrentActor();
  const bool stands = actor && actor->Info->AttackInfo.IsLongPressed && actor->Is(CharacterState::IDLE);
  // Any frame in which the character is not idle, or the button is not held, sets this back to
  // zero. With frames of 0.03 seconds the fourth one reaches 0.12 and strikes.
  mIdleTime = stands && !IsBusy(*actor) ? mIdleTime + seconds : 0;
  if (mIdleTime > kBreath) ChangeToAttack();
}

// --- the medicine, with which the player also breaks free

void Panel_Attack::SetMedicineStatus(bool on) {
  if (auto skill = Medicine()) {
    if (on) skill->StartCD();
    else skill->EndCD();
  }
}
void Panel_Attack::CastMedicine(SkillInfo& skill) {
  // Starts before the request goes out, without waiting for the server's answer.
  skill.StartCD();
  const Vector3 forward = PLAYER::CurrentActor()->object->Forward();
  NET::GAME_REQ::Request_Skill(0, ActorType::NONE, skill.skillID, forward.x, forward.z, 0, 0, {});
}
void Panel_Attack::OnMC() {
  auto skill = Medicine();
  if (!skill) return;
  CastMedicine(*skill);
  mHP->Delta = 0.02f;
  mHP->CurValue = 0;
  // A cool-down of 30 gives an Interval of 0.6. When the run finishes, HPMedicineDone ends the
  // skill's cool-down.
  mHP->Interval = static_cast<float>(skill->totalCooltime) * mHP->Delta;
  mHP->Run();
}
void Panel_Attack::OnImmune() {
  if (mImmune->IsRunning()) return;
  if (PLAYER::CurrentActorInfo()->IsDizzy()) return UI::FloatingMessage("DizzyForSkill");
  auto skill = Medicine();
  if (!skill) return;
  if (!eff) eff = ButtonEffects::ShowAlways(ButtonEffects::kPressed, mImmune->object, 0.6f);
  CastMedicine(*skill);
  mImmune->Delta = 0.01f;
  mImmune->CurValue = 0;
  // ImmuneTime is -1 without a mount, and the max keeps that from shortening the run. A cool-down
  // of 20 then gives 0.2, and with 5 seconds of immunity 0.25.
  mImmune->Interval = (static_cast<float>(skill->totalCooltime) + std::max(0.0f, ImmuneTime())) * mImmune->Delta;
  mImmune->Run();
}

// --- automatic skills, and the server's answer

void Panel_Attack::SetAutoSkill(int index, bool isMedicine) {
  // The index does not matter for the medicine, so this comes before the range check.
  if (isMedicine) return OnMC();
  if (index < 0 || index >= static_cast<int>(mESkillSlots.size())) return;
  // A hidden button has no skill in its slot, or still holds an earlier one, and must not cast.
  if (auto& button = mESkillSlots[static_cast<std::size_t>(index)]; button->object->Active()) button->AutoCastSkill();
}
void Panel_Attack::SetEquipSlotSkillIsCooltime(int skillid) {
  auto skill = PLAYER::GetSkillInfoByID(skillid);
  // Skills whose slot has no button on this panel are left alone.
  if (skill && skill->Slot >= 0 && skill->Slot < static_cast<int>(mESkillSlots.size())) skill->StartCD();
}
