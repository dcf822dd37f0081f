/*
 * Shows the stamina held, the purchases used and the time until more comes. Created reads the
 * settings once; OnInvalidate asks for the exchange data and fixes two end times; Frame then draws
 * from these and the coins held. Because the ends are fixed times, Frame only subtracts the clock
 * from them, and after a gain OnInvalidate has to be called to move them on.
 */
#include "hud/widget_physical_recover.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "net/messages/shop.h"
#include "player/currencies.h"
#include "player/player.h"
#include "ui/stamina_offer.h"
#include "ui/ui.h"

COMPONENT(Widget_PhysicalRecover)

enum Offer { Left, Allowed, Price, Gain };  // Ask::args

void Widget_PhysicalRecover::Created() {
  root = Child("root");
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  root->SetActive(false);
  labelGroup1 = Child("root/labelGroup1");
  bottomGroup = Child("root/bottom");
  Clicks({{"add", &Widget_PhysicalRecover::OnAddPhysicalBtnClick}, {"mask", &Widget_PhysicalRecover::OnMaskBtnClick}});
  auto setting = [](const char* name) {
    return DataListManager::inst.GetData("RecoveryConfig", name).GetInt("RecValue");
  };
  physicalMax = setting("Physical_Ceiling");
  interval = setting("Physical_RecoverTime");
  // At least 1, because OnInvalidate divides by it.
  value = std::max(1, setting("Physical_Recover"));
  const int minutes = interval / 60;
  // From a minute up only whole minutes are shown: 360 seconds read as 6 minutes, while 45 stay 45
  // seconds.
  intervalStr = minutes != 0 ? ToText(minutes) + TEXT::LABEL("MINUTES") : ToText(interval) + TEXT::LABEL("Second");
}

void Widget_PhysicalRecover::Show() {
  // Before the root is shown, so that Frame never draws end times from an earlier opening.
  OnInvalidate();
  root->SetActive(true);
}
void Widget_PhysicalRecover::OnMaskBtnClick() { root->SetActive(false); }
void Widget_PhysicalRecover::OnInvalidate() {
  const DateTime now = RefreshTimer::GetSyncTime();
  ask = Exchanger::Exchange(CurrenciesType::Physical);
  // Rounds up the number of gains still needed: with a ceiling of 100, 83 held and 6 points a
  // gain, (100 + 6 - 83 - 1) / 6 is 3. Above the ceiling it can turn negative, hence the max with
  // 0 below.
  const int steps = (physicalMax + value - PLAYER::HeldCoin(CurrenciesType::Physical) - 1) / value;
  nextTime = now.AddSeconds(interval);
  totalTime = now.AddSeconds(static_cast<double>(interval) * std::max(0, steps));
}

void Widget_PhysicalRecover::Frame() {
  // Before the first OnInvalidate there is no ask, and its args can't be read.
  if (!root->Active() || !PLAYER::CurrentActorInfo() || !ask) return;
  constexpr int Height = 102, HeightRecovering = 172;
  constexpr Vector3 Bottom{65, -78.6f, 0}, BottomRecovering{65, -146.9f, 0};
  const int held = PLAYER::HeldCoin(CurrenciesType::Physical), left = ask->args[Left], allowed = ask->args[Allowed];
  // The ask tells how many purchases are left, the label how many are used: 2 left of 5 reads 3/5.
  // The colour changes once none is left.
  mLabels["BuyCnt"]->SetText(TEXT::LABEL("BuyCount") + " " + (left > 0 ? "[79FE54]" : "[FE6854]") +
                             ToText(allowed - left) + "/" + ToText(allowed) + "[-]");
  mLabels["CurPhy"]->SetText(TEXT::LABEL("CurPhysical") + " " + ToText(held) + "/" + ToText(physicalMax));
  const bool recovers = held < physicalMax;
  mSprites["bg"]->SetHeight(recovers ? HeightRecovering : Height);
  labelGroup1->SetActive(recovers);
  bottomGroup->SetLocalPosition(recovers ? BottomRecovering : Bottom);
  if (recovers) ShowRecovery(RefreshTimer::GetSyncTime());
  else mLabels["NextTime"]->SetText(TEXT::LABEL("PhysicalRecoverFinish"));
}
void Widget_PhysicalRecover::ShowRecovery(DateTime now) {
  // Past this time the labels keep their last text until OnInvalidate sets a new one.
  if (nextTime < now) return;
  const auto left = [&](const char* label, DateTime end) {
    return TEXT::LABEL(label) + " " + (end - now).ToString("HH : mm : ss");
  };
  mLabels["NextTime"]->SetText(left("NextPhysicalRecover", nextTime));
  if (totalTime < now) return;
  mLabels["TotalTime"]->SetText(left("TotalPhysicalRecover", totalTime));
  mLabels["Interval"]->SetText(TEXT::LABEL("PhysicalInterval") + intervalStr);
}

void Widget_PhysicalRecover::OnAddPhysicalBtnClick() { UI::OfferStamina(UI::StaminaBox::Exchange); }
