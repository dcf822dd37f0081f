#include "features/lucky_draw/turntable_screen.h"

#include <cmath>
#include <numbers>

#include "app/refresh_timer.h"
#include "base/format.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/pets/pet_info_new.h"
#include "notify/red_event_manager.h"
#include "player/card_info.h"
#include "player/inventory.h"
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
  mArrow = Child("Wheel/Sprite_Arrow");
  Clicks({{"Close", &TurntableScreen::OnCloseClick}, {"Switch", &TurntableScreen::OnSwitchClick}});
}

void TurntableScreen::Init(int group) {
  mState = group;
  Stop(kPendingDraw);
  EndRun();
  m_arrow = {};
  mArrow->SetLocalEuler({});
  UpdateInfo();
  SelectTarget(-1);
}

// The back key closes it even while the arrow moves.
void TurntableScreen::OnClose() {
  m_arrow = {};
  EndRun();
  m_moneyBar.Hide();
}

void TurntableScreen::UpdateInfo() {
  const bool isAdvanced = DrawGroup::IsAdvanced(mState);
  UpdateBtn();
  Child("Wheel/normal")->SetActive(!isAdvanced);
  Child("Wheel/advanced")->SetActive(isAdvanced);
  mArrow->Get<Sprite>()->SetSpriteName(isAdvanced ? "draw_arrow1" : "draw_arrow");
  Child<Sprite>("Wheel/Sprite_Switch")->SetSpriteName(isAdvanced ? "circle_center1" : "circle_center");
  Child<Label>("Wheel/Sprite_Switch/caption")->SetText(TEXT::LABEL(isAdvanced ? "DrawToNormal" : "DrawToAdvanced"));

  const auto& slots = Wheels().Slots(mState);
  FillList<ListItem_DrawRewardItem>(Child("Wheel/Rewards"), std::min(slots.Count(), SpinWheel::Sectors),
                                    [&](auto& cell, int i) {
                                      cell.Place(i);
                                      cell.UpdateInfo(slots[i]);
                                    });
  const auto& window = DrawGroup::ForDiamonds(mState) ? Wheels().DiamondWindow : Wheels().RechargeWindow;
  Child<Label>("Label_Time")
      ->SetText(Format(TEXT::LABEL("DrawActivityTime"), window.start.ToString(), window.end.ToString()));
  if (IsAtRest()) m_arrow.Halt(RefreshTimer::GetSyncTime());  // the pause before an automatic draw begins anew
}

void TurntableScreen::SetSwitchEvent(bool enable) { Child("Wheel/Sprite_Switch/event")->SetActive(enable); }

bool TurntableScreen::RefusesWhileBusy() const {
  if (IsBusy()) UI::FloatingMessage("LuckyProcessing");
  return IsBusy();
}
void TurntableScreen::OnSwitchClick() {
  if (!RefusesWhileBusy()) OnSwitch();
}
void TurntableScreen::OnCloseClick() {
  if (!RefusesWhileBusy()) SetVisible(false);
}

// --- a draw

void TurntableScreen::Spin(bool isTen) {
  SelectTarget(-1);
  m_arrow.Begin(RefreshTimer::GetSyncTime());
  Start(kPendingDraw, AskForDraw(isTen));
}

Routine TurntableScreen::AskForDraw(bool isTen) {
  constexpr double Patience = 8;
  co_await Seconds(Wheels().Motion.StartDuring - 1);
  Turntable::RequestStartReward(mState, isTen);
  co_await Seconds(Patience);
  UI::FloatingMessage("LuckyRewardErr");
  GiveUp();
}

void TurntableScreen::GiveUp() {
  if (m_arrow.State() != ArrowState::Start) return;
  Stop(kPendingDraw);
  m_arrow.Halt(RefreshTimer::GetSyncTime());
  EndRun();
  UpdateBtn();
}

void TurntableScreen::OnWon(const Row& slot) {
  Stop(kPendingDraw);
  const int sector = slot.GetInt("Area");
  if (sector >= 0 && sector < SpinWheel::Sectors) m_arrow.StopRouting(sector);
  else m_arrow.Halt(RefreshTimer::GetSyncTime());
  OnDrawn();
  UpdateInfo();
  if (!slot) return;
  Start(AtRest(Bind(this, [name = PLAYER::GetTargetName(slot.GetInt("ItemsID"))] {
    UI::FloatingBox(Format(TEXT::MESSAGE("LuckyObtain"), name), {.soundPath = SOUND_PATH::GetReward});
  })));
}

void TurntableScreen::OnUpdate() {
  const DateTime now = RefreshTimer::GetSyncTime();
  if (IsAtRest()) return DrawNext(m_arrow.SecondsInState(now));
  const bool hasArrived = m_arrow.Step(now, Wheels().Motion);
  mArrow->SetLocalEuler({0, 0, -m_arrow.Turn()});
  if (!hasArrived) return;
  SelectTarget(m_arrow.Target());
  UpdateBtn();
}

void TurntableScreen::SelectTarget(int sector) {
  const bool isAdvanced = DrawGroup::IsAdvanced(mState);
  for (auto& cell : object->AllBelow<ListItem_DrawRewardItem>()) cell->EnableMask(cell->Area == sector, isAdvanced);
  if (isAdvanced && sector >= 0) SOUND::PlaySound("Sound/system/jjc_huanhu");
}

Routine TurntableScreen::AtRest(Callback<void()> then) {
  constexpr double Longest = 10;
  const DateTime end = RefreshTimer::GetSyncTime().AddSeconds(Longest);
  while (!IsAtRest() && RefreshTimer::GetSyncTime() < end) co_await NextFrame();
  then();
}

// --- winners

void TurntableScreen::OnRefreshMsg(const List<LuckDrawMsg>& winners) {
  FillList<ListItem_LuckyDrawReward>(Child("Winners/Grid"), winners.Count(), [&](auto& row, int i) {
    row.UpdateInfo(winners[winners.Count() - 1 - i], i % 2 == 0);
  });
  Child("Label_NoWinner")->SetActive(winners.empty());
}

void TurntableScreen::DelayUpdateRewardList(const Turntable& wheels) {
  Start(AtRest(Bind(this, [this, &wheels, group = mState] { OnRefreshMsg(wheels.Winners(group)); })));
}

void ListItem_LuckyDrawReward::UpdateInfo(const LuckDrawMsg& winner, bool isShaded) {
  Child("shade")->SetActive(isShaded);
  Child<Label>("Label_Msg")->SetText(winner.Text());
  FillRewards(Child("Prize"), {{winner.slot.GetInt("ItemsID")}}, {.tooltips = false});
}

// --- a prize

static Color ColourOfPrize(const Row& slot) {
  const int id = slot.GetInt("ItemsID");
  if (slot.Get("Type") == "pet" && PetInfoNew::RowOf(id)) return Make<PetInfoNew>(id)->QualityColor();
  if (slot.Get("Type") != "card") return COLOR::Coin_GlodColor;
  const auto card = Make<Share::CardInfo>(DataListManager::inst.GetData("Card", id));
  return COLOR_CARD::GetQualityColor(card->Quality(), card->IsJewel());
}

void ListItem_DrawRewardItem::Place(int sector) {
  constexpr float FromHub = 158;
  Area = sector;
  const float turn = SpinWheel::GetTargetAngle(sector), radians = turn * std::numbers::pi_v<float> / 180;
  object->SetLocalPosition({std::round(FromHub * std::sin(radians)), std::round(FromHub * std::cos(radians)), 0});
  Child("Sprite_BgMask")->SetLocalEuler({0, 0, -turn});
}

void ListItem_DrawRewardItem::UpdateInfo(const Row& slot) {
  const int id = slot.GetInt("ItemsID");
  FillRewards(Child("Prize"), {{id, slot.GetInt("Num")}});
  auto name = Child<Label>("Label_Name");
  name->SetText(PLAYER::GetTargetName(id));
  const Color grade = ColourOfPrize(slot);  // paler, or it would be lost on its sector
  name->SetColour({(grade.r + 1) / 2, (grade.g + 1) / 2, (grade.b + 1) / 2});
  Child("Sprite_RedTip")->SetActive(!slot.Get("TipLabel").empty());
  Child<Label>("Sprite_RedTip/Label")->SetText(slot.Get("TipLabel"));
  if (PLAYER::GetCombineMaterialIDs().Contains(id)) RedEventManager::Raise(RedEvent::ChristmasExchange);
}

void ListItem_DrawRewardItem::EnableMask(bool enable, bool isAdvanced) {
  Child<Sprite>("Sprite_BgMask")->SetSpriteName(isAdvanced ? "select_bg1" : "select_bg");
  Child("Sprite_BgMask")->SetActive(enable);
}
