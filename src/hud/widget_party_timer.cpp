/*
 * Counts down the family's party and adds up its experience, which is worked out here by formula
 * in step with the synchronised clock. Enabled starts both, Disabled stops both and sets the sum
 * back to 0, so a widget enabled again counts from nothing.
 */
#include "hud/widget_party_timer.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "battle/rules/integration_manager.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "features/family/family_party.h"
#include "features/family/family_party_rewards.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/countdown.h"
#include "ui/notices.h"

COMPONENT(Widget_PartyTimer)

void Widget_PartyTimer::Created() {
  timerLabel = Child<Label>("Label_RestTime");
  expLabel = Child<Label>("Label_EXP");
  Child<Label>("Label_RTName")->SetText(TEXT::LABEL("LimitSurvive"));
  Child<Label>("Label_EXPName")->SetText(TEXT::LABEL("EXPIncome"));
}

void Widget_PartyTimer::Enabled() {
  const DateTime now = RefreshTimer::GetSyncTime();
  auto begin = GameManager::familyPartyDic.Find(now.DayOfWeek());
  if (!begin) return;  // none today
  // A period of 0 must not get through: the routine divides by it and would loop without a pause.
  if (GameManager::updateEXPPeriod > 0) Start("experience", RefreshFamilyPartyEXP());
  // With a start at 20:00 and 1800 seconds, 20:10 leaves 20 minutes. Before the start the wait is
  // counted in as well.
  const TimeSpan left = now.Date() + *begin + TimeSpan::FromSeconds(GameManager::partySeconds) - now;
  if (left > TimeSpan())
    timerLabel->object->GetOrAdd<Countdown>()->Begin(left.TotalSeconds(), {.format = "[57A957]{0:mm : ss}[-]"});
}
void Widget_PartyTimer::Disabled() {
  curExp = 0;
  StopAll();
  if (auto countdown = timerLabel->object->Get<Countdown>()) countdown->End();
}

// The server gives experience at every full period of its clock.
Routine Widget_PartyTimer::RefreshFamilyPartyEXP() {
  const int period = GameManager::updateEXPPeriod;
  // Joins the clock in mid-period: at second 40 with a period of 15, 10 have passed, so the first
  // grant comes after 5. That one shows no floating box.
  if (const int passed = RefreshTimer::GetSyncTime().Second() % period; passed != 0) {
    co_await Seconds(period - passed);
    Grant();
  }
  while (true) {
    co_await Seconds(period);
    UI::FloatingBox(Format(TEXT::MESSAGE("ResourceExp"), Grant()));
  }
}
int Widget_PartyTimer::Grant() {
  auto player = PLAYER::CurrentActorInfo();
  const int level = player ? player->level : 1;
  const int amount =
      IntegrationManager::SCP_FAMILY_BAR_EXP(level, GameManager::updateEXPPeriod, GameManager::partySeconds);
  // The shared copy is what Widget_LeaveParty shows in its reward panel.
  PLAYER::FamilyPartyExp = curExp += amount;
  expLabel->SetText(ToText(curExp));
  return amount;
}
