/*
 * Counts down to the next online reward, then replaces the time with a fixed text, raises the red
 * event and disables itself, so that enabling it again begins a new countdown.
 */
#include "hud/widget_timer.h"

#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/welfare/online_reward.h"
#include "notify/red_event_manager.h"
#include "ui/countdown.h"

COMPONENT(Widget_Timer)

void Widget_Timer::Enabled() {
  object->GetOrAdd<Countdown>()->Begin(PLAYER::RestOnlineTime().TotalSeconds(),
                                       {.finished = Bind(this, &Widget_Timer::OnFinish)});
}
void Widget_Timer::OnFinish() {
  constexpr int TakeIt = 5117;
  object->Get<Label>()->SetText(TEXT::LABEL(TakeIt));
  RedEventManager::Raise(RedEvent::WelfareOnLine);
  SetEnabled(false);
  PLAYER::ShowOnlineGiftOnHud();  // with its dot
}
