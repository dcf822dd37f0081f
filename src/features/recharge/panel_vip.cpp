/*
 * The screen switches between three pages and draws the player's level above them. TurnTo is the
 * way from one page to another: it sets mState, shows and hides the objects that belong to it,
 * prepares the page and asks for a redraw. OnInvalidate then refreshes the level, the red dot and
 * the current page. Orders come later from the server, and UpdateRecord draws them if their page
 * is still shown.
 */
#include "features/recharge/panel_vip.h"

#include "base/format.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/recharge/vip_pages.h"
#include "features/recharge/vip_products.h"
#include "player/calc.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

COMPONENT(Panel_VIP)

void Panel_VIP::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  mContent = Child<VIPContent>("Content");
  mPreview = Child<VIPPreview>("VIPPreview");
  mRecord = Child<VIPRecord>("Record");
  msgPanel = Child<MsgPanel>("MsgPanel");
  Clicks({{"Power", &Panel_VIP::OnPowerClick},
          {"Sprite_Record", &Panel_VIP::OnRecordClick},
          {"Return", &Panel_VIP::OnReturnClick}});
}

// OnAwake must have run before this, since TurnTo uses the references to the pages. A hidden
// screen is merely prepared here.
void Panel_VIP::Init(State state) {
  TurnTo(state);
  if (IsVisible()) SetVisible(true, true);  // brings it above the screen that led here
}

void Panel_VIP::TurnTo(State state) {
  // Goes first, because UpdateBtn and the redraw both choose by it.
  mState = state;
  UpdateBtn();
  if (state == State::Preview) mPreview->Init();
  if (state == State::Record) {
    // Starts the orders over from page one. The answer isn't waited for; it reaches the page
    // through UpdateRecord.
    VIPManager::RequestFirstPage();
    Child<ScrollView>("Record")->Reset();
  }
  Invalidate();
}

void Panel_VIP::UpdateBtn() {
  for (auto name : {"Sprite_Power", "Sprite_Record", "Content"}) Child(name)->SetActive(mState == State::Normal);
  Child("Sprite_Return")->SetActive(mState != State::Normal);
  mPreview->object->SetActive(mState == State::Preview);
  mRecord->object->SetActive(mState == State::Record);
  // ShowMsgPanel may have left it open, and it shouldn't lie over the next page.
  msgPanel->object->SetActive(false);
}

void Panel_VIP::OnOpen() { Invalidate(); }

void Panel_VIP::OnClose() { Child("MsgPanel")->SetActive(false); }
// The member is emptied before the call, so a callback that sets OnPayFinish anew keeps what it
// has set.
void Panel_VIP::AfterClose() { std::exchange(OnPayFinish, nullptr)(); }

void Panel_VIP::SetPowerEvent(bool enable) { Child("Sprite_Power/Event")->SetActive(enable); }

void Panel_VIP::ShowMsgPanel(const RechargeItem& card) {
  msgPanel->Init(card);
  msgPanel->object->SetActive(true);
}

// A page that comes after the player has left the orders stays behind the page that is shown.
void Panel_VIP::UpdateRecord() {
  if (mState == State::Record) mRecord->Init();
}

void Panel_VIP::ChangeLayerToUI() { VekUtil::ChangeLayersRecursively(object, "UI"); }
void Panel_VIP::ChangeLayerToUI_Overstory() { VekUtil::ChangeLayersRecursively(object, "UI_Overstory"); }

void Panel_VIP::OnInvalidate() {
  UpdateVIPInfo();
  SetPowerEvent(VIPManager::VIPGiftObtainEvent());
  if (mState == State::Normal) mContent->Init();
  else if (mState == State::Preview) mPreview->UpdateTitle(VIPPreview::SameLevel);
  else mRecord->Init();
}

void Panel_VIP::UpdateVIPInfo() {
  const Calc::Level vip = Calc::GetVIPLevelByExp(VIPManager::VIPExp);
  // The second test covers a level without any width. It also keeps the division below from
  // dividing by zero.
  const bool isHighest = vip.level >= VIPManager::MaxLevel || vip.max <= vip.min;
  // vip.cur counts from the start of the level. With min 100, max 300 and cur 50 the span is 200:
  // the text names 150 as missing, the slider stands at 0.25 and its label reads 50/200.
  const int span = vip.max - vip.min;
  Child<Label>("Label_VIP")->SetText(VIPName(vip.level));
  Child<Label>("Label_Ptip")
      ->SetText(isHighest ? TEXT::LABEL("AlreadyMaxLevel")
                          : Format(TEXT::LABEL("VIPRest"), std::int64_t{span} - vip.cur, vip.level + 1));
  const float progress = isHighest ? 1 : static_cast<float>(vip.cur) / static_cast<float>(span);
  Child<Slider>("Progress")->SetValue(progress);
  Child("Progress/fill")->SetActive(progress > 0);
  Child<Label>("Progress/text")->SetText(isHighest ? "" : Format("{0}/{1}", vip.cur, span));
}
