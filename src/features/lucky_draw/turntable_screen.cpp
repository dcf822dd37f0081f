/*
 * Runs a wheel screen from the start of a draw to the lit prize. Spin starts the arrow and a
 * routine that sends the request; the answer comes in through StopRouting, which ends that routine
 * and hands the sector to mWheel. OnUpdate moves the arrow until it arrives, then lights the prize
 * and calls OnArrived; at rest it gives each frame to DrawNext instead. The reward box and the
 * winners' list wait in AtRest, so that they don't reveal the prize early. Derived screens supply
 * the buttons, the switching and the automatic runs.
 */
#include "features/lucky_draw/turntable_screen.h"

#include <cmath>
#include <numbers>

#include "base/format.h"
#include "config/color.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/lucky_draw/lasting.h"
#include "features/pets/pet_info_new.h"
#include "player/card_info.h"
#include "player/power.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/rewards.h"
#include "ui/ui.h"

COMPONENT(ListItem_DrawRewardItem)
COMPONENT(ListItem_LuckyDrawReward)

static constexpr const char* kPendingDraw = "draw";

void TurntableScreen::OnAwake() {
  showsMoney = true;
  mArrow = Child("Wheel/Sprite_Arrow");
  Clicks({{"Close", &TurntableScreen::OnButtonClose}, {"Switch", &TurntableScreen::OnSwitchClick}});
}

void TurntableScreen::Init(int group) {
  // The page turns only when the group really changes; opening the same wheel again leaves it.
  if (std::exchange(mState, group) != group) object->Get<engine::NewOnScreen>()->TurnPage();
  Stop(kPendingDraw);
  EndRun();
  // A new SpinWheel rests at angle 0 without a target. The arrow object must be set to match by
  // hand, because OnUpdate doesn't touch it at rest.
  mWheel = {};
  mArrow->SetLocalEuler({});
  UpdateInfo();
  SelectTarget(-1);
}

// The screen may go while the arrow moves.
void TurntableScreen::OnClose() {
  mWheel = {};
  EndRun();
}

void TurntableScreen::UpdateInfo() {
  const bool isAdvanced = DrawGroup::IsAdvanced(mState);
  UpdateBtn();
  Child("Wheel/normal")->SetActive(!isAdvanced);
  Child("Wheel/advanced")->SetActive(isAdvanced);
  mArrow->Get<Sprite>()->SetSpriteName(isAdvanced ? "draw_arrow1" : "draw_arrow");
  Child<Sprite>("Wheel/Sprite_Switch")->SetSpriteName(isAdvanced ? "circle_center1" : "circle_center");
  Child<Label>("Wheel/Sprite_Switch/caption")->SetText(TEXT::LABEL(isAdvanced ? "DrawToNormal" : "DrawToAdvanced"));

  UpdateRewards(Wheels().Slots(mState));
  UpdateTime();
  if (IsAtRest()) ChangeArrowState(ArrowState::Stop);  // the pause before an automatic draw begins anew
}

void TurntableScreen::UpdateRewards(const Turntable::Prizes& prizes) {
  // Prizes beyond the eighth have no sector and are left out.
  FillList<ListItem_DrawRewardItem>(Child("Wheel/Rewards"), std::min(prizes.Count(), SpinWheel::Sectors),
                                    [&](auto& cell, int i) {
                                      cell.Place(i);
                                      cell.UpdateInfo(prizes[i]);
                                    });
}

void TurntableScreen::UpdateTime() {
  const Turntable& wheels = Wheels();
  const auto [start, end] = DrawGroup::ForDiamonds(mState) ? std::pair(wheels.DiamondStartTime, wheels.DiamondEndTime)
                                                           : std::pair(wheels.StartTime, wheels.EndTime);
  Child<Label>("Label_Time")
      ->SetText(IsLastingEvent(start, end) ? TEXT::LABEL("LastingEvent")
                                           : Format(TEXT::LABEL("DrawActivityTime"), start.ToString(), end.ToString()));
}

void TurntableScreen::SetSwitchEvent(bool enable) { Child("Wheel/Sprite_Switch/event")->SetActive(enable); }

bool TurntableScreen::RefusesWhileBusy() const {
  if (IsBusy()) UI::FloatingMessage("LuckyProcessing");
  return IsBusy();
}
void TurntableScreen::OnSwitchClick() {
  if (!RefusesWhileBusy()) OnSwitch();
}
void TurntableScreen::OnButtonClose() {
  if (!RefusesWhileBusy()) SetVisible(false);
}

// --- a draw

void TurntableScreen::ChangeArrowState(ArrowState state) { mWheel.ChangeArrowState(state, Time::Now()); }

void TurntableScreen::Spin(bool isTen) {
  if (Wheels().IsOver(mState)) {  // the server would draw for the next event, and take its price
    EndRun();
    UpdateBtn();
    return UI::FloatingMessage("LuckDrawClose");
  }
  SelectTarget(-1);
  ChangeArrowState(ArrowState::Start);
  Start(kPendingDraw, AskForDraw(isTen));
}

Routine TurntableScreen::AskForDraw(bool isTen) {
  // With a StartDuring of 3, the request goes out after 2 seconds. The arrow keeps its speed past
  // the third if the answer is late.
  co_await Seconds(Wheels().Motion.StartDuring - 1);
  Turntable::RequestStartReward(mState, isTen);
  // StopRouting stops this routine when it brings a sector, so getting past this line means that
  // the draw ended without one.
  co_await Until([] { return !Turntable::IsDrawing(); });  // the answer ends this routine
  UI::FloatingMessage("LuckyRewardErr");
  GiveUp();
}

void TurntableScreen::GiveUp() {
  // Only a wheel that still waits is halted: once StopRouting has named a sector, the slowdown
  // goes on to the prize.
  if (mWheel.State() != ArrowState::Start) return;
  Stop(kPendingDraw);
  ChangeArrowState(ArrowState::Stop);
  EndRun();
  UpdateBtn();
}

void TurntableScreen::StopRouting(int sector) {
  // Comes first, or AskForDraw could find the draw over and report an error for one that
  // succeeded.
  Stop(kPendingDraw);
  if (sector >= 0 && sector < SpinWheel::Sectors) mWheel.StopRouting(sector);
  else ChangeArrowState(ArrowState::Stop);
  OnDrawn();
}

void TurntableScreen::ShowRewardDelay(std::string name) {
  Start(AtRest(Bind(this, [name] {
    UI::FloatingBox(Format(TEXT::MESSAGE("LuckyObtain"), name), {.soundPath = SOUND_PATH::GetReward});
  })));
}

void TurntableScreen::OnUpdate() {
  const double now = Time::Now();
  if (IsAtRest()) return DrawNext(mWheel.SecondsInState(now));
  const bool hasArrived = mWheel.Step(now, Wheels().Motion);
  // Turn() grows clockwise and the object's z angle the other way, hence the minus.
  mArrow->SetLocalEuler({0, 0, -mWheel.Turn()});
  if (!hasArrived) return;
  // Step has already entered Stop, so IsAtRest() is true by the time UpdateBtn and OnArrived run.
  SelectTarget(mWheel.Target());
  UpdateBtn();
  OnArrived();
}

void TurntableScreen::SelectTarget(int sector) {
  const bool isAdvanced = DrawGroup::IsAdvanced(mState);
  // Sectors count from 0, so −1 matches no cell and clears every mask.
  for (auto& cell : object->AllBelow<ListItem_DrawRewardItem>()) cell->EnableMask(cell->Area == sector, isAdvanced);
  if (isAdvanced && sector >= 0) SOUND::PlaySound("Sound/system/jjc_huanhu");
}

Routine TurntableScreen::AtRest(Callback<void()> then) {
  // After 10 seconds then() runs even if the arrow still moves, so the wait can't go on for ever.
  constexpr double Longest = 10;
  const double end = Time::Now() + Longest;
  while (!IsAtRest() && Time::Now() < end) co_await NextFrame();
  then();
}

// --- winners

void TurntableScreen::OnRefreshMsg(const List<LuckDrawMsg>& winners) {
  // Holds pointers into winners, so it must not outlive this call.
  List<const LuckDrawMsg*> shown;  // the newest on top
  for (int i = winners.Count() - 1; i >= 0; --i)
    if (winners[i].Show) shown.push_back(&winners[i]);
  FillList<ListItem_LuckyDrawReward>(Child("Winners/Grid"), shown.Count(),
                                     [&](auto& row, int i) { row.UpdateInfo(*shown[i], i % 2 == 0); });
  Child("Label_NoWinner")->SetActive(shown.empty());
}

void TurntableScreen::DelayUpdateRewardList(Turntable& wheels) {
  // The group is taken now, since mState may be another wheel by the time the arrow rests; wheels
  // is held by reference and must live until then.
  Start(AtRest(Bind(this, [&wheels, group = mState] { wheels.OnUpdateRewardList(group); })));
}

void ListItem_LuckyDrawReward::UpdateInfo(const LuckDrawMsg& winner, bool isShaded) {
  Child("shade")->SetActive(isShaded);
  Child<Label>("Label_Msg")->SetText(winner.Text());
  FillRewards(Child("Prize"), {{winner.ItemId}}, {.tooltips = false});
}

// --- a prize

static Color ColourOfPrize(const LuckyDrawRewardInfo& prize) {
  const int id = prize.Id;
  // A pet without a row falls through to the coin colour, since its type isn't "card" either.
  if (prize.Type == "pet" && PetInfoNew::RowOf(id)) return Make<PetInfoNew>(id)->QualityColor();
  if (prize.Type != "card") return COLOR::Coin_GlodColor;
  const auto card = Share::CardInfo::FromTable(id);
  return COLOR_CARD::GetQualityColor(card->Quality(), card->IsJewel());
}

void ListItem_DrawRewardItem::Place(int sector) {
  constexpr float FromHub = 158;
  Area = sector;
  // The angle runs clockwise from the top, so x takes the sine and y the cosine. Sector 0, at
  // 202.5 degrees, lands at (−60, −146), to the lower left.
  const float turn = SpinWheel::GetTargetAngle(sector), radians = turn * std::numbers::pi_v<float> / 180;
  object->SetLocalPosition({std::round(FromHub * std::sin(radians)), std::round(FromHub * std::cos(radians)), 0});
  Child("Sprite_BgMask")->SetLocalEuler({0, 0, -turn});
}

void ListItem_DrawRewardItem::UpdateInfo(const LuckyDrawRewardInfo& prize) {
  const int id = prize.Id;
  FillRewards(Child("Prize"), {{id, prize.Num}});
  auto name = Child<Label>("Label_Name");
  name->SetText(PLAYER::GetTargetName(id));
  const Color grade = ColourOfPrize(prize);  // paler, or it would be lost on its sector
  // Halfway to white: a channel of 0.2 becomes 0.6.
  name->SetColour({(grade.r + 1) / 2, (grade.g + 1) / 2, (grade.b + 1) / 2});
  Child("Sprite_RedTip")->SetActive(!prize.TipLabel.empty());
  Child<Label>("Sprite_RedTip/Label")->SetText(prize.TipLabel);
}

void ListItem_DrawRewardItem::EnableMask(bool enable, bool isAdvanced) {
  Child<Sprite>("Sprite_BgMask")->SetSpriteName(isAdvanced ? "select_bg1" : "select_bg");
  Child("Sprite_BgMask")->SetActive(enable);
}
