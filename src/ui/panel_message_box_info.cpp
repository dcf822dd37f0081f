/*
 * Fills two boxes that ask the player to confirm a purchase, and passes the yes or no to a
 * callback bound separately from the texts. Both buttons of either box end in Answer, which runs
 * that callback through Guarded. The first box is used once: it gives up its callback and is
 * destroyed with the answer. The second is only hidden, keeps its callback and is filled anew by
 * each Init.
 */
#include "ui/panel_message_box_info.h"

#include "base/number.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/ui_label.h"

COMPONENT(Panel_MessageBoxInfo, OnYes, OnNo)
COMPONENT(Panel_MessageBoxInfo2, OnYes, OnNo)

void Panel_MessageBoxInfo::OnAwake() {
  m_label_cost = Child<Label>("Label_Cost");
  m_label_costVal = Child<Label>("Label_CostVal");
  m_label_buy = Child<Label>("Label_Buy");
  m_label_buyVal = Child<Label>("Label_BuyVal");
  m_label_rest = Child<Label>("Label_Rest");
  m_label_restVal = Child<Label>("Label_RestVal");
  m_sprite_cost = Child<Sprite>("Sprite_Cost");
}
void Panel_MessageBoxInfo::SetText(const Ref<Label>& label, std::string_view key) {
  label->object->GetOrAdd<UI_Label>()->SetText(key);
}
void Panel_MessageBoxInfo::SetMessage(MESSAGE_BUYTYPE buy, MESSAGE_TARGETTYPE target, const UI::Offer& offer) {
  SetText(m_label_cost, "COST");
  m_sprite_cost->SetSpriteName(buy == MESSAGE_BUYTYPE::GOLD ? "Glod" : "diamond");
  // For GOLD as the target, the captions of the buy and rest labels and the state of Sprite_Cost1
  // stay as they are; the three values below are set for each target.
  if (target != MESSAGE_TARGETTYPE::GOLD) {
    bool stamina = target == MESSAGE_TARGETTYPE::STAMINA;
    SetText(m_label_buy, stamina ? "BUY_STAMINA" : "BUY_ENTERTIME");
    SetText(m_label_rest, stamina ? "REST_BUYTIME" : "REST_RESETTIME");
    Child("Sprite_Cost1")->SetActive(stamina);
  }
  m_label_costVal->SetText(ToText(offer.costVal));
  // A target value of 0 gives an empty text, while a cost or rest of 0 is still written out.
  m_label_buyVal->SetText(offer.targetVal < 1 ? "" : ToText(offer.targetVal));
  m_label_restVal->SetText(ToText(offer.restTimeVal));
}
void Panel_MessageBoxInfo::Answer(bool isYes) {
  // The member is emptied before the call, so a callback that leads back here can't be run twice.
  Guarded("answer", [&] { std::exchange(m_callback_yesno, nullptr)(isYes); });
  engine::Destroy(object);
}
void Panel_MessageBoxInfo::AfterClose() {
  // Closing isn't taken as a No: m_callback_yesno isn't called on this path.
  Guarded("box closed", [&] { std::exchange(m_callback, nullptr)(); });
  engine::Destroy(object);
}

void Panel_MessageBoxInfo2::Init(const Exchange& e) {
  // Answer switches the object off, so each Init has to switch it on again.
  object->SetActive(true);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  mLabels["Message"]->SetText(e.message);
  mLabels["Message1"]->SetText(e.message1);
  auto yes = mLabels["Yes"];
  if (e.isCanBuy) {
    mSprites["Coin1"]->SetSpriteName(e.icon1);
    // Only the picture is renamed; SetPrice below still gets "fashion", which is the key in its
    // colour table.
    mSprites["Coin2"]->SetSpriteName(e.icon2 == "fashion" ? "coin_fashion" : e.icon2);  // not the wardrobe's feather
    mSprites["Arrow"]->SetSpriteName(e.icon2 == "Virtue" ? "arrow3" : "arrow1");
    SetPrice("Price1", e.icon1, e.price1);
    SetPrice("Price2", e.icon2, e.price2);
    yes->SetText(TEXT::LABEL("OK"));
  } else {
    mLabels["Msg1"]->SetText(TEXT::LABEL("BuyCntUseUp"));
    mLabels["Msg2"]->SetText(TEXT::LABEL("GetMoreBuyCnt"));
    yes->SetText(TEXT::LABEL("CheckAuthority"));
  }
  // The button's caption is set here, not by key.
  if (auto byKey = yes->object->Get<UI_Label>()) byKey->SetEnabled(false);
  // Both groups are set each time, so a box that was last filled with isCanBuy false changes back.
  object->Find("CoinGroup")->SetActive(e.isCanBuy);
  object->Find("VIPGroup")->SetActive(!e.isCanBuy);
}
void Panel_MessageBoxInfo2::SetPrice(std::string_view label, std::string_view icon, int price) {
  static const std::map<std::string_view, Color> colours{
      {"Glod", COLOR::Coin_GlodColor},       {"diamond", COLOR::Coin_diamondColor},
      {"fashion", COLOR::Coin_FashionColor}, {"Physical", COLOR::Coin_PhysicalColor},
      {"Virtue", COLOR::Coin_VirtueColor},   {"IQ", COLOR::Coin_IqColor}};
  // An icon that isn't listed gets the default colour, for the text and its effect alike.
  auto it = colours.find(icon);
  Color colour = it == colours.end() ? COLOR::Coin_DefaultColor : it->second;
  auto text = mLabels[label];
  text->SetText(ToText(price));
  text->SetColour(colour);
  text->SetEffectColour(colour);
}
void Panel_MessageBoxInfo2::Answer(bool isYes) {
  // The callback is called in place and stays bound, ready for the next Init.
  Guarded("answer", [&] { m_callback_yesno(isYes); });
  object->SetActive(false);
}
