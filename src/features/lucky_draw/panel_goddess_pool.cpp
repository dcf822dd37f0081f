/*
 * Shows the current pool: what it takes, what it has given and how much time is left. OnInvalidate
 * fills the panel from GoddessPool's state and starts the countdowns, whose ends call EnableBtn
 * and OnLifeOver. A tap goes to GoddessPool::Get; the panel itself holds no more than the glow on
 * the button.
 */
#include "features/lucky_draw/panel_goddess_pool.h"

#include "base/format.h"
#include "base/text.h"
#include "config/text.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/lucky_draw/goddess_pool.h"
#include "ui/countdown.h"
#include "ui/icons.h"
#include "ui/rewards.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_GoddessPool)

static constexpr std::string_view kPoolEffects = "Effect/New_Effect/effect/xitong/eff_ui/";

// Drops whole days, so 26 hours leave 7200 seconds; the wait is shown as HH:mm:ss, which has no
// place for days.
static double WithoutDays(TimeSpan span) { return (span - TimeSpan::FromDays(span.Days())).TotalSeconds(); }

// The name serves as folder and as file: "eff_ui_tourukuang" ends the path as
// eff_ui_tourukuang/eff_ui_tourukuang.
static Ptr<Object> PoolEffect(std::string_view name, Ptr<Object> parent) {
  return OBJ::CreateObject(Format("{0}{1}/{1}", kPoolEffects, name), parent, true);
}

void Panel_GoddessPool::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  Clicks({{"Close", &Panel_GoddessPool::OnButtonClose}, {"Btn", &Panel_GoddessPool::OnClickBtn}});
  // A backslash followed by an n in the text is two characters; the label needs a real line break.
  Child<Label>("Label_title")->SetText(Replace(TEXT::LABEL("GoddessPoll"), "\\n", "\n"));
}

void Panel_GoddessPool::OnOpen() {
  Invalidate();
  UI::AddEffect(Child("water"), "Eff_UI_XuYuanChi");
}

void Panel_GoddessPool::OnInvalidate() {
  if (!GoddessPool::curData) return;
  const bool waits = GoddessPool::NeedStartTimer(), isPut = GoddessPool::state == GoddessPool::PutIn;
  Child<Label>("Label_Text")->SetText(GoddessPool::Text1());
  Child<Label>("Sprite_Btn/Label_Btn")->SetText(GoddessPool::BtnText());
  if (isPut) Child<Costly>("Sprite_Btn")->StandForTheSame();  // a player who has paid wants the result
  Child<Label>("Label_LeaveTile")->SetText(TEXT::MESSAGE(waits ? "GoddessGetTile" : "GoddessLeaveTile"));
  FillRewards(Child("Put"), {{GoddessPool::CurrencyID(), GoddessPool::CurPutNum()}});
  FillRewards(Child("Take"), {{GoddessPool::CurrencyID(), GoddessPool::curGetNum}});
  Child("Take")->SetActive(isPut);
  Child("Unknown")->SetActive(!isPut);
  ShowGlow(isPut);

  DoTimerLeave(waits ? GoddessPool::GetTime() : GoddessPool::PoolLevaeTime());
  Child("Label_Timer")->SetActive(waits);
  if (waits) {
    DoTimer(GoddessPool::GetTime());
    DisableBtn();
  } else {
    // A countdown left from a waiting pool has to end here, or it would later call EnableBtn and
    // put Text3 over the text now shown. The button may still be disabled from that wait too.
    Child<Countdown>("Label_Timer")->End();
    UI::SetUsable(Child("Sprite_Btn"), true);
  }
}

void Panel_GoddessPool::DoTimer(TimeSpan ts) {
  // Text2 carries a plain {0}; giving it the time format here lets the countdown fill in hours,
  // minutes and seconds.
  Child<Countdown>("Label_Timer")
      ->Begin(WithoutDays(ts), {.format = Replace(GoddessPool::Text2(), "{0}", "{0:HH:mm:ss}"),
                                .finished = Bind(this, &Panel_GoddessPool::EnableBtn)});
}

void Panel_GoddessPool::DoTimerLeave(TimeSpan ts) {
  Child<Countdown>("Label_LeaveTime")->Begin(WithoutDays(ts), {.finished = Bind(this, &Panel_GoddessPool::OnLifeOver)});
}

void Panel_GoddessPool::ShowGlow(bool shown) {
  // The test of btnEff keeps repeated refreshes from stacking glows on the button.
  if (shown && !btnEff) btnEff = PoolEffect("eff_ui_tourukuang", Child("Sprite_Btn"));
  if (!shown && btnEff) engine::Destroy(btnEff);
}

void Panel_GoddessPool::DisableBtn() { UI::SetUsable(Child("Sprite_Btn"), false); }

void Panel_GoddessPool::EnableBtn() {
  Child("Label_Timer")->SetActive(false);
  Child<Label>("Label_Text")->SetText(GoddessPool::Text3());
  UI::SetUsable(Child("Sprite_Btn"), true);
}

// A pool that pays on the next day can be emptied from now on; any other is gone.
void Panel_GoddessPool::OnLifeOver() {
  if (GoddessPool::NeedStartTimer()) Child<Label>("Label_LeaveTime")->SetText("点击下方按钮领取");
  else GoddessPool::CheckVisible();
}

// The last pool stays on the screen for a moment after it has closed.
void Panel_GoddessPool::OnClickBtn() {
  if (GoddessPool::isOpen) GoddessPool::Get();
}

void Panel_GoddessPool::PlayGeteff() {
  if (auto effect = PoolEffect("eff_ui_tianshiguang", Child("water"))) engine::Destroy(effect, 1.2);
}
