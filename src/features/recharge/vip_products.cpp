/*
 * Sells diamonds and members' cards, and shows a card that the player already holds. The grid
 * makes a cell of each product in VIPManager::RechargeItems; a tap either starts the payment or
 * opens MsgPanel over the products. Whether today's diamonds can be claimed comes from the Cards
 * pack in GiftPacks, where a card is found by its row, while its product is found by type.
 * MsgPanel settles in Refresh what its button will do, and the click carries that out.
 */
#include "features/recharge/vip_products.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/recharge/gift_packs.h"
#include "features/recharge/member_cards.h"
#include "features/recharge/panel_vip.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(VIPContent)
COMPONENT(ListItem_VIPItem, OnItemClick)
COMPONENT(MsgPanel)

static SlotState StateOfCard(const MemberCard& card) {
  // Waiting also stands for a pack that isn't there or has no slot for this card, so callers
  // needn't tell these cases apart.
  auto cards = GiftPacks::Get(PackKind::Cards);
  auto slot = cards ? cards->Find(card.row) : nullptr;
  return slot ? slot->state : SlotState::Waiting;
}

static void ClaimCard(const MemberCard& card) {
  if (StateOfCard(card) != SlotState::Ready) return;  // the server wouldn't answer
  // The pack can't be null here: Ready is only ever read from a slot found in it.
  GiftPacks::Get(PackKind::Cards)->GetReward(card.row);
}

static Ptr<const MemberCard> CardOf(const RechargeItem& item) {
  return item.Tag() == RechargeItem::Card ? MemberCard::OfProduct(item.Type()) : nullptr;
}

static std::string ProductTitle(const RechargeItem& item) {
  switch (item.Type()) {
    case MemberCard::Week: return TEXT::LABEL("WeekCard");
    case MemberCard::Month: return TEXT::LABEL("MonthlyCard");
    case MemberCard::Permanent: return TEXT::LABEL("PermanentCard");
    default: return Format(TEXT::LABEL("DiamondValue"), item.Diamond());
  }
}

void VIPContent::Init() {
  auto& items = VIPManager::RechargeItems;
  FillList<ListItem_VIPItem>(Child("Grid"), items.Count(),
                             [&](auto& cell, int i) { cell.Init(items.EntryAt(i).value); });
}

void ListItem_VIPItem::Init(const RechargeItem& item) {
  mItem = item;
  auto card = CardOf(item);
  // The larger extra lasts while purchases with it are left. With LimitExt 60 and Ext 10, the cell
  // promises 60 and shows the first-purchase mark until the bonus is used up, then 10 without the
  // mark.
  const bool hasBonus = item.Tag() == RechargeItem::Bonus && !item.Charged();
  const int extra = hasBonus ? item.LimitExt() : item.Ext();
  Child<Label>("Label_Diamond")->SetText(ProductTitle(item));
  Child<Label>("Label_Desc")->SetText(Format(item.Dec(), card ? card->DiamondPerDay() : extra));
  Child<Label>("Label_Cost")->SetText(item.Price());
  Child<Sprite>("Sprite_Icon")->SetSpriteName(item.Icon());
  Child<Sprite>("bg")->SetSpriteName(card ? "good_card_sale" : "good_card");
  Child<Label>("Sprite_Tip/Label_Tip")->SetText(TEXT::LABEL("RecommandValue"));
  Child("Sprite_First")->SetActive(hasBonus);
  Child("Sprite_Tip")->SetActive(item.Tag() == RechargeItem::Recommended);
}

void ListItem_VIPItem::OnItemClick() {
  if (mItem.Tag() == RechargeItem::Bonus) return mItem.Pay();
  auto card = CardOf(mItem);
  if (!card) return;
  if (!card->days) ClaimCard(*card);
  // A card with days is held while some are left; one without days has no end to count, so its
  // slot tells instead, and anything but Waiting means it is owned.
  const bool isHeld = card->days ? card->DaysLeft() != 0 : StateOfCard(*card) != SlotState::Waiting;
  if (isHeld) UI::GetPanel<Panel_VIP>()->ShowMsgPanel(mItem);
  else mItem.Pay();
}

void MsgPanel::Created() { Clicks({{"OK", &MsgPanel::OnButtonClick}, {"Mask", &MsgPanel::OnClickOk}}); }

void MsgPanel::Init(const RechargeItem& card) {
  myItem = card;
  Refresh();
}

void MsgPanel::Refresh() {
  // Needs the product of a card, as the result is used unchecked; OnItemClick returns early for
  // products without one.
  const MemberCard& card = *MemberCard::OfProduct(myItem.Type());
  const SlotState state = StateOfCard(card);
  const char* caption = "OK";
  std::string advice = card.days ? Format(TEXT::MESSAGE("CardTip"), card.NotifyDays()) : "";
  m_role = Role::Close;
  // Claiming goes before renewal: a card that runs out with today's diamonds still waiting offers
  // them first and only advises to renew. Once they are taken (Done), the same card offers the
  // payment. In all other cases the button just closes the panel.
  if (state == SlotState::Ready) {
    m_role = Role::Claim;
    caption = "BtnObtain";
    if (card.RunsOut()) advice = TEXT::LABEL("RenewalAfterObtain");
  } else if (state == SlotState::Done && card.RunsOut()) {
    m_role = Role::Renew;
    caption = "Pay";
    advice.clear();
  }
  const std::string key = card.days ? std::string(card.name) + "Msg1" : "ForeverCardMsg1";
  Child<Sprite>("Sprite_Card")->SetSpriteName(Format("card{0}", card.row));
  Child<Label>("Label_Text1")->SetText(Format(TEXT::LABEL(key), card.DiamondPerDay()));
  Child<Label>("Label_Text2")
      ->SetText(card.days ? Format(TEXT::LABEL("MonthCardRestDay"), card.DaysLeft(), card.days) : "");
  Child<Label>("Label_Text3")->SetText(advice);
  Child<Label>("Sprite_OK/Label")->SetText(TEXT::LABEL(caption));
}

void MsgPanel::OnButtonClick() {
  OnClickOk();
  const std::string product = ToText(myItem.Type());  // a renewal has this as its id and its name
  // ClaimCard looks at the slot again, so if it is no longer Ready since Refresh chose the role,
  // nothing is sent.
  if (m_role == Role::Claim) ClaimCard(*MemberCard::OfProduct(myItem.Type()));
  if (m_role == Role::Renew) VIPManager::PayForProduct(product, product, myItem.Cost());
}
