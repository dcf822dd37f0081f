/*
 * Runs one skill button, from its icon and cool-down to the cast. Init ties it to a skill and must
 * come before Process, which reads Skill unchecked and redraws the cool-down. A click and an
 * automatic cast both end in OnClickNormalSkill, which tests cool-down and actor before
 * SearchAndMove picks an enemy and sends the skill. Between frames m_seconds carries the state: -1
 * means that no cool-down is being drawn.
 */
#include "hud/list_item_attack_item.h"

#include "actors/actor.h"
#include "app/refresh_timer.h"
#include "base/format.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/skills/button_effects.h"
#include "features/skills/skill_bar.h"
#include "player/joystick.h"
#include "player/player.h"
#include "ui/icons.h"
#include "ui/notices.h"

COMPONENT(ListItem_AttackItem)

void ListItem_AttackItem::Created() {
  mIcon = Child<Sprite>("Sprite_Icon");
  mCD = Child<Sprite>("Sprite_CD");
  mLockTitle = Child<Label>("Label_Lock");
  m_ring = Child<Sprite>("ring");
  m_time = Child<Label>("time");
}

void ListItem_AttackItem::Init(Shared<SkillInfo> skill) {
  Skill = skill;
  const bool locked = skill->IsLocked;
  UI::UpdateItemIconSprite(mIcon, skill->AtlasName, locked ? "Skill_Icon_1100" : std::string_view(skill->icon));
  mLockTitle->SetText(locked ? Format(TEXT::LABEL("SkillUnlock"), skill->OpenLevel) : "");
  mCD->SetEnabled(false);
  m_ring->SetFillAmount(0);
  m_time->SetText("");
  m_seconds = -1;
  auto& click = Listen(mIcon).click;
  // Init can run again on the same button, so a locked skill must also remove the handler that an
  // earlier one left.
  if (locked) click = nullptr;
  else click = Bind(this, &ListItem_AttackItem::SkillIconClick);
}

void ListItem_AttackItem::Process(float /*deltaTime*/) {
  if (!Skill->IsOnCD() && m_seconds < 0) return;  // its end is drawn once, however late the frame
  const float all = static_cast<float>(Skill->totalCooltime);
  const float passed =
      Skill->IsOnCD() ? static_cast<float>((RefreshTimer::GetSyncTime() - Skill->LastTime).TotalSeconds()) : all;
  // With 2 of 8 seconds passed, done is 0.25: the cover is at 0.75, the ring at 0.25 and the text
  // says 6. A total of zero counts as done.
  const float done = all > 0 ? std::clamp(passed / all, 0.0f, 1.0f) : 1;
  mCD->SetEnabled(true);
  mCD->SetFillAmount(1 - done);
  m_ring->SetFillAmount(done < 1 ? done : 0);
  // Rounded up, so 5.2 seconds left read 6 and the text vanishes only at the end. It is set only
  // when the number changes.
  if (int seconds = static_cast<int>(std::ceil(std::max(0.0f, all - passed))); seconds != m_seconds) {
    m_seconds = seconds;
    m_time->SetText(seconds > 0 ? std::to_string(seconds) : "");
  }
  if (passed < all) return;
  // Makes the next call return at the top once the skill is off its cool-down.
  m_seconds = -1;
  if (!m_ready) m_ready = ButtonEffects::Show(ButtonEffects::kReady, object, 1);
}

// --- casting

void ListItem_AttackItem::OnClickNormalSkill() {
  if (Skill->IsOnCD()) return UI::MessageLine(TEXT::MESSAGE("SkillIsCD"));
  auto actor = PLAYER::CurrentActor();
  if (actor->IsPlayingSkill() && !actor->IsCollectFlag) return;
  if (actor->isTransformer) return UI::FloatingMessage("TransformerNotUse");
  Start("press", Press());
  ButtonEffects::Show(ButtonEffects::kPressed, object, 0.6f);
  actor->isSkillStand = true;
  // Must be set before SearchAndMove, which sends this id and not that of the row it is given.
  PLAYER::selectSkill = Skill->skillID;
  SearchAndMove(Skill->Info);
}
Routine ListItem_AttackItem::Press() {
  Tween::Scale(mIcon->object, 0.2f, {0.85f, 0.85f, 1});
  co_await Seconds(0.2);
  Tween::Scale(mIcon->object, 0.2f, {1, 1, 1});
}
void ListItem_AttackItem::SearchAndMove(const Row& skill) {
  auto enemy = PLAYER::SkillSearchEnemy(skill.GetFloat("Pan"), skill.GetFloat("CastRange"));
  // With nobody in range an empty skill is requested, and the target stays as it was.
  if (!enemy) return PLAYER::Request_EmptySkill(skill.ID());
  auto actor = PLAYER::CurrentActor();
  actor->SetTarget(enemy->Info);
  PLAYER::lastSelectedActor = actor->TargetActor();
  PLAYER::searchMonster = false;
  PLAYER::SendSkill(PLAYER::selectSkill);
}

void ListItem_AttackItem::AutoCastSkill() {
  auto actor = PLAYER::CurrentActor();
  if (!actor || actor->Is(CharacterState::DEAD) || !Skill) return;
  PLAYER::DisableJoystick(true);
  actor->isSkillStand = true;
  float delay = 0;
  // If the attack lasts 1.5 seconds, may be broken off at 0.6 of that and has run for 0.4, the
  // wait is 0.9 - 0.4 = 0.5. A negative result casts without waiting.
  if (actor->DeltaAnimTime > 0) delay = actor->BreakAnimTime * actor->GetAttackTime() - actor->DeltaAnimTime;
  if (object->ActiveInScene()) Start(OnClickSkill_Delay(delay));
}
Routine ListItem_AttackItem::OnClickSkill_Delay(float delaytime) {
  if (delaytime > 0) co_await Seconds(delaytime);
  OnClickNormalSkill();
}
