#include "features/recharge/panel_vip.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/recharge/gift_packs.h"
#include "features/recharge/member_cards.h"
#include "features/recharge/pack_row.h"
#include "player/calc.h"
#include "ui/list.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_VIP)
COMPONENT(MsgPanel)
COMPONENT(ListItem_VIPItem, OnItemClick)
COMPONENT(ListItem_RechargeRecord, OnRemoveClick)

static std::string VIPName(int level) { return TEXT::LABEL("VIPLabel") + ToText(level); }

static SlotState StateOfCard(const MemberCard& card) {
  auto cards = GiftPacks::Get(PackKind::Cards);
  auto slot = cards ? cards->Find(card.row) : nullptr;
  return slot ? slot->state : SlotState::Waiting;
}

static void ClaimCard(const MemberCard& card) {
  if (auto cards = GiftPacks::Get(PackKind::Cards)) cards->GetReward(card.row);
}

void Panel_VIP::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  Clicks({{"Power", &Panel_VIP::OnPowerClick},
          {"Record", &Panel_VIP::OnRecordClick},
          {"Return", &Panel_VIP::OnReturnClick},
          {"Left", &Panel_VIP::OnLeftClick},
          {"Right", &Panel_VIP::OnRightClick},
          {"Obtain", &Panel_VIP::OnObtainClick}});
  Child<ScrollView>("Record")->dragFinished += Bind(this, &Panel_VIP::OnDragFinish);
}

void Panel_VIP::Init(State state) {
  mState = state;
  mCurLevel = std::max(VIPManager::VIPLevel, 0);
  if (state == State::Record) {
    VIPManager::RequestFirstPage();
    Child<ScrollView>("Record")->Reset();
  }
  Invalidate();
}

void Panel_VIP::OnOpen() {
  m_moneyBar.Show();
  Invalidate();
  CheckValidate();
}

void Panel_VIP::OnClose() {
  Child("MsgPanel")->SetActive(false);
  m_moneyBar.Hide();
  std::exchange(OnPayFinish, nullptr)();
}

void Panel_VIP::SetPowerEvent(bool enable) { Child("Sprite_Power/Event")->SetActive(enable); }
void Panel_VIP::ShowMsgPanel(const MemberCard& card) { Child<MsgPanel>("MsgPanel")->Show(card); }

void Panel_VIP::OnInvalidate() {
  UpdateVIPInfo();
  SetPowerEvent(VIPManager::VIPGiftObtainEvent());
  for (auto name : {"Sprite_Power", "Sprite_Record", "Content"}) Child(name)->SetActive(mState == State::Normal);
  Child("Sprite_Return")->SetActive(mState != State::Normal);
  Child("VIPPreview")->SetActive(mState == State::Preview);
  Child("Record")->SetActive(mState == State::Record);
  if (mState == State::Normal) ShowProducts();
  else if (mState == State::Preview) ShowLevel();
  else ShowRecords();
}

void Panel_VIP::UpdateVIPInfo() {
  const Calc::Level vip = Calc::GetVIPLevelByExp(VIPManager::VIPExp);
  const bool isHighest = vip.level >= VIPManager::MaxLevel || vip.max <= vip.min;
  const int span = vip.max - vip.min;
  mLabels["VIP"]->SetText(VIPName(vip.level));
  mLabels["Ptip"]->SetText(isHighest ? TEXT::LABEL("AlreadyMaxLevel")
                                     : Format(TEXT::LABEL("VIPRest"), span - vip.cur, vip.level + 1));
  const float progress = isHighest ? 1 : static_cast<float>(vip.cur) / static_cast<float>(span);
  Child<Slider>("Progress")->SetValue(progress);
  Child("Progress/fill")->SetActive(progress > 0);
  Child<Label>("Progress/text")->SetText(isHighest ? "" : Format("{0}/{1}", vip.cur, span));
}

// --- products

void Panel_VIP::ShowProducts() {
  auto& items = VIPManager::RechargeItems;
  FillList<ListItem_VIPItem>(Child("Content/Grid"), items.Count(),
                             [&](auto& cell, int i) { cell.Init(items.EntryAt(i).value); });
}

void ListItem_VIPItem::Init(const RechargeItem& item) {
  mItem = item;
  auto card = item.Tag() == RechargeItem::Card ? MemberCard::OfProduct(item.Type()) : nullptr;
  const bool hasBonus = item.Tag() == RechargeItem::Bonus && item.RestTime() > 0;
  const int extra = card ? card->DiamondPerDay() : item.data.GetInt(hasBonus ? "limitExtDiamond" : "ExtDiamond");
  const char* name = !card                             ? "DiamondValue"
                     : item.Type() == MemberCard::Week ? "WeekCard"
                     : card->days                      ? "MonthlyCard"
                                                       : "PermanentCard";
  Child<Label>("Label_Diamond")->SetText(Format(TEXT::LABEL(name), item.Diamond()));
  Child<Label>("Label_Desc")->SetText(Format(item.data.Get("Dec"), extra));
  Child<Label>("Label_Cost")->SetText("$" + ToText(item.data.GetFloat("Dollar")));
  Child<Sprite>("Sprite_Icon")->SetSpriteName(item.data.Get("Icon"));
  Child<Sprite>("bg")->SetSpriteName(card ? "good_card_sale" : "good_card");
  Child("Sprite_First")->SetActive(hasBonus);
  Child("Sprite_Tip")->SetActive(item.Tag() == RechargeItem::Recommended);
}

void ListItem_VIPItem::OnItemClick() {
  if (mItem.Tag() == RechargeItem::Bonus) return mItem.Pay();
  auto card = mItem.Tag() == RechargeItem::Card ? MemberCard::OfProduct(mItem.Type()) : nullptr;
  if (!card) return;
  if (!card->days) ClaimCard(*card);  // the server answers only when something is due
  const bool isHeld = card->days ? card->DaysLeft() != 0 : StateOfCard(*card) != SlotState::Waiting;
  if (isHeld) UI::GetPanel<Panel_VIP>()->ShowMsgPanel(*card);
  else mItem.Pay();
}

void MsgPanel::Created() { Clicks({{"OK", &MsgPanel::OnClickOk}, {"Mask", &MsgPanel::OnClickMask}}); }

void MsgPanel::Show(const MemberCard& card) {
  const SlotState state = StateOfCard(card);
  const bool claims = state == SlotState::Ready, renews = state == SlotState::Done && card.RunsOut();
  const std::string key = card.days ? std::string(card.name) + "Msg1" : "ForeverCardMsg1";
  std::string advice = card.days && !renews ? Format(TEXT::MESSAGE("CardTip"), card.NotifyDays()) : "";
  if (claims && card.RunsOut()) advice = TEXT::LABEL("RenewalAfterObtain");
  Child<Sprite>("Sprite_Card")->SetSpriteName(Format("card{0}", card.row));
  Child<Label>("Label_Text1")->SetText(Format(TEXT::LABEL(key), card.DiamondPerDay()));
  Child<Label>("Label_Text2")
      ->SetText(card.days ? Format(TEXT::LABEL("MonthCardRestDay"), card.DaysLeft(), card.days) : "");
  Child<Label>("Label_Text3")->SetText(advice);
  Child<Label>("Sprite_OK/Label")->SetText(TEXT::LABEL(claims ? "BtnObtain" : renews ? "Pay" : "OK"));
  m_action = Bind(this, [&card, claims, renews] {
    if (claims) ClaimCard(card);
    else if (renews) VIPManager::RechargeItems.At(card.product).Pay();
  });
  object->SetActive(true);
}

void MsgPanel::OnClickOk() {
  object->SetActive(false);
  m_action();
}

// --- the gift of one level

void Panel_VIP::Turn(int levels) {
  mCurLevel = std::clamp(mCurLevel + levels, 0, VIPManager::MaxLevel);
  Invalidate();
}

void Panel_VIP::ShowLevel() {
  const int level = mCurLevel;
  mLabels["MiddleTitle"]->SetText(Format(TEXT::LABEL("VIPLevelPower"), level));
  mLabels["MiddleDec"]->SetText(TEXT::LABEL(Format("VIP{0}Dec", level)));
  mLabels["ValueLeft"]->SetText(VIPName(level - 1));
  mLabels["ValueRight"]->SetText(VIPName(level + 1));
  Child<ScrollView>("VIPPreview/Scroll View")->Reset();
  Child("VIPPreview/Sprite_Left")->SetActive(level > 0);
  Child("VIPPreview/Sprite_Right")->SetActive(level < VIPManager::MaxLevel);
  Child("VIPPreview/Sprite_Left/Sprite_RedL")->SetActive(VIPManager::LeftRed(level));
  Child("VIPPreview/Sprite_Right/Sprite_RedR")->SetActive(VIPManager::RightRed(level));

  const VIPInfo* info = VIPManager::VIP.Find(level);
  const bool isTaken = info && info->Obtain;
  FillRewards(Child("VIPPreview/Gift"), PackRewards(info ? info->Rewards : ""), {.centred = true, .shimmer = true});
  Child("VIPPreview/Sprite_Taken")->SetActive(isTaken);
  Child("VIPPreview/Sprite_Obtain")->SetActive(!isTaken);
  UI::SetUsable(Child("VIPPreview/Sprite_Obtain"), info && level <= VIPManager::VIPLevel);
}

// --- orders

void Panel_VIP::ShowRecords() {
  auto& records = VIPManager::Records;
  FillList<ListItem_RechargeRecord>(Child("Record/Grid"), records.Count(),
                                    [&](auto& row, int i) { row.InitWidget(records.EntryAt(i).value); });
}

// Pulled past its end, the list asks for more.
void Panel_VIP::OnDragFinish() {
  if (Child<ScrollView>("Record")->Overshoot().y < -1) VIPManager::RequestNextPage();
}

void ListItem_RechargeRecord::InitWidget(const RechargeRecord& record) {
  constexpr const char* states[] = {"RecordSuccess", "RecordFailed", "RecordProcess"};
  m_order = record.ID;
  auto show = [&](const char* label, const char* key, const auto& value) {
    Child<Label>(label)->SetText(Format(TEXT::LABEL(key), value));
  };
  show("Label_Status", "RecordStatus", TEXT::LABEL(states[static_cast<int>(record.StateInfo)]));
  show("Label_Cost", "RechargeValue", record.Cost);
  show("Label_Id", "RechargeID", record.ID);
  show("Label_Time", "RechargeTime", record.Time);
}
