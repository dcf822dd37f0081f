/*
 * The screen is drawn anew from the static state of BonusTreasure at each redraw and keeps nothing
 * itself but its table of labels. OnAwake sets the texts that stay the same. OnInvalidate fills
 * the steps and the slider, then shows either the recharge texts or, through ShowDividend, those
 * of the day's dividend. The one button follows the same split: while recharging runs it leads to
 * paying, otherwise it asks the server for the reward.
 */
#include "app/refresh_timer.h"
#include "base/format.h"
#include "config/text.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/recharge/bonus_treasure.h"
#include "net/requests/recharge.h"
#include "ui/elements.h"
#include "ui/purchase.h"
#include "ui/ui.h"

// The steps of the bonus treasure, how far the player has come, and the day's dividend.
class Panel_BonusTreasure final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override { Invalidate(); }
  void OnInvalidate() override;

 private:
  void ShowSteps();
  void ShowDividend();
  void InvalidateSlider() { Child<Slider>("Progress")->SetValue(BonusTreasure::Progress()); }
  void OnBtnClick();
  void OnClickPay() { UI::PayBoxCallBack(true); }
  void OnGetClick() { NET::GAME_REQ::Request_GetBonusReward(); }

  UI::Elements<Label> mLabels;
};
COMPONENT(Panel_BonusTreasure)

void Panel_BonusTreasure::OnAwake() {
  UI::AddPanel(this);
  // Has to come before the texts below: they, and later each redraw, look their labels up by name
  // in this table.
  mLabels = UI::GetUIElement<Label>(object);
  constexpr std::pair<const char*, const char*> fixedTexts[] = {
      {"Title1", "BonusStep1"},     {"Title2", "BonusStep2"},     {"Title3", "BonusStep3"},
      {"Diamond", "BonusDiamond"},  {"PayTime", "PayTimeLimit"},  {"DailyRate", "DailyRate"},
      {"BonusCycle", "BonusCycle"}, {"Desc2", "BonusDescription"}};
  for (auto [label, key] : fixedTexts) mLabels[label]->SetText(TEXT::LABEL(key));
  Clicks({{"Btn", &Panel_BonusTreasure::OnBtnClick}});
  Follow(RefreshTimer::Minute);  // the time left counts minutes, and a new day brings another dividend
}

void Panel_BonusTreasure::OnInvalidate() {
  using B = BonusTreasure;
  RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::BonusTreasure);
  const bool recharges = B::IsRechargePeriod();
  ShowSteps();
  InvalidateSlider();
  // Emptied at each redraw because ShowDividend writes it just when nothing is due; the note would
  // otherwise still stand there on the next day.
  mLabels["AlreadyGet"]->SetText("");
  // Outside the recharge period the button starts hidden, and ShowDividend below may bring it
  // back. When neither period runs it stays hidden.
  Child("Sprite_Btn")->SetActive(recharges);
  if (recharges) {
    mLabels["Text1"]->SetText(Format(TEXT::LABEL("BonusDesc1"), B::RechargeRestTime(), B::currentTreasure, B::Step()));
    mLabels["Text2"]->SetText(TEXT::LABEL("BonusDesc4"));
    mLabels["Btn"]->SetText(TEXT::LABEL("BonusPay"));
  } else if (B::IsDividendPeriod()) {
    ShowDividend();
  }
}

void Panel_BonusTreasure::ShowSteps() {
  using B = BonusTreasure;
  // The shorter of the two counts ends the loop, so a table with fewer rows than steps isn't read
  // past its end.
  for (int i = 0; i < std::min(B::Steps, B::dataList.Count()); ++i) {
    // The row holds the diamonds of one day, the label shows those of all days: 300 a day over 7
    // days makes 2100. The product is made in 64 bits so that it can't overflow an int.
    const std::int64_t inAll = std::int64_t{B::dataList[i].GetInt("Diamond")} * B::TotalDays();
    mLabels[Format("Money{0}", i + 1)]->SetText(Format(TEXT::LABEL("PayMoney1"), B::dataList[i].GetInt("Money")));
    mLabels[Format("Diamond{0}", i + 1)]->SetText(Format(TEXT::LABEL("ReturnDiamond"), inAll));
    // With two steps reached, i = 0 and i = 1 are marked, which are Step1 and Step2.
    Child(Format("Step{0}/reached", i + 1))->SetActive(i < B::StepsReached());
  }
  auto days = [](DateTime from, DateTime to) {
    return Format(TEXT::LABEL("TimeRange"), from.ToString("yyyy-MM-dd"), to.ToString("yyyy-MM-dd"));
  };
  mLabels["Time1"]->SetText(days(B::StartTime1, B::EndTime1));
  mLabels["Time2"]->SetText(days(B::StartTime2, B::EndTime2));
}

void Panel_BonusTreasure::ShowDividend() {
  using B = BonusTreasure;
  // Taking part needs at least one step reached. A dividend is due while fewer were received than
  // can be had by now: 2 received of 3 leaves the button, 3 of 3 hides it and shows the note.
  const bool takesPart = B::StepsReached() > 0, isDue = B::currentTreasureReceive < B::CanGetCount();
  mLabels["Text1"]->SetText(takesPart ? Format(TEXT::LABEL("BonusDesc2"), B::currentTreasure, B::Step(),
                                               B::EndTime2.ToString(), B::DailyDiamond())
                                      : Format(TEXT::LABEL("BonusDesc3"), B::currentTreasure));
  mLabels["Text2"]->SetText(TEXT::LABEL(takesPart ? "BonusDesc5" : "BonusDesc6"));
  mLabels["Btn"]->SetText(TEXT::LABEL("BonusGet"));
  if (!isDue) mLabels["AlreadyGet"]->SetText(TEXT::LABEL("BonusAlreadyGet"));
  Child("Sprite_Btn")->SetActive(takesPart && isDue);
}

void Panel_BonusTreasure::OnBtnClick() {
  // The period is asked for again at the click, so a click after the recharge period has ended
  // claims instead of paying, even if the screen wasn't redrawn.
  if (BonusTreasure::IsRechargePeriod()) OnClickPay();
  else OnGetClick();
}
