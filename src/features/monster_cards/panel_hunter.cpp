/*
 * Runs the two tavern screens: the room, where a hunter sells a card, and the box, which offers
 * four. Both buy in the same order: WonCard notes what the player holds, the request goes out, a
 * routine waits, and the answer's handler stops that routine and shows the won card. In the room
 * the buttons stay off from the purchase until the card has been shown or the deal refused.
 * HunterManager keeps the hunter, the price and the trades left, and its onHunterChanged redraws
 * the room through ChangeHunter.
 */
#include "features/monster_cards/panel_hunter.h"

#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/monster_cards/hunter_manager.h"
#include "features/monster_cards/list_item_ogre_card.h"
#include "features/monster_cards/monster_card_control.h"
#include "features/monster_cards/panel_monster_card_main.h"
#include "features/pet_tree/panel_pet_description.h"
#include "net/messages/monster_cards.h"
#include "player/function_router.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/panel_stack.h"
#include "ui/presentation.h"
#include "ui/purchase.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(WonCard)
COMPONENT(Panel_Hunter)
COMPONENT(Panel_HunterBox)

void WonCard::Expect() {
  // Has to run before the purchase is sent. Taken later, the list could contain the won card
  // already, and Show would announce it as one that the player held before.
  m_heldBefore.clear();
  for (auto& card : MonsterCardControl::AllCards()) m_heldBefore.push_back(card->ID());
}

void WonCard::Show(int cardId, Callback<void()> afterwards) {
  object->SetActive(true);
  // An id without a row leaves the face hidden and the message empty, but the routine still runs,
  // and with it afterwards.
  auto card = MonsterCard_ItemInfo::Of(cardId);
  ListItem_OgreCard::ShowOn(Child("Card"), card);
  const char* news = m_heldBefore.Contains(cardId) ? "HunterAddCardEXP" : "HunterNewCard";
  Child<Label>("Label_Message")->SetText(card ? Format(TEXT::MESSAGE(news), card->Name()) : "");
  // The routine of a card still on show would otherwise hide this one too early.
  StopAll();
  Start(Stay(std::move(afterwards)));
}

// Two seconds at most: half a second of plain waiting, then up to 1.5 for Pause. afterwards runs
// before the object is hidden. The callback is taken by value because the routine outlives the
// call that starts it.
Routine WonCard::Stay(Callback<void()> afterwards) {
  constexpr float Glance = 0.5f, Longest = 2;
  const Presentation show(*object->GetAbove<IPanel>());
  co_await Seconds(Glance);
  co_await show.Pause(Longest - Glance);
  afterwards();
  object->SetActive(false);
}

// --- the room

void Panel_Hunter::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  Clicks({{"Close", &Panel_Hunter::OnButtonClose},
          {"Return", &Panel_Hunter::OnClickReturn},
          {"Buy", &Panel_Hunter::OnBuyCardClick},
          {"AddCnt", &Panel_Hunter::OnAddCntClick},
          {"Invitate", &Panel_Hunter::OnInviteClick},
          {"Box", &Panel_Hunter::OnBoxClick},
          {"Help", &Panel_Hunter::OnHelpClick}});
  Follow([] { return HunterManager::restTradeCnt; });
  InitLabels();
}

void Panel_Hunter::InitLabels() {
  Child<Label>("Sprite_Buy/Label")->SetText(TEXT::LABEL("HunterBuyCard"));
  Child<Label>("Invite/Sprite_Invitate/Label")->SetText(TEXT::LABEL("HunterInvite"));
}

void Panel_Hunter::OnOpen() {
  HunterManager::onHunterChanged = Bind(this, &Panel_Hunter::ChangeHunter);
  EnableUI(true);
  ChangeHunter();
}

void Panel_Hunter::OnClose() { UI::HidePanel<Panel_HunterBox>(); }
void Panel_Hunter::AfterClose() {
  if (!HunterManager::IsHunter()) return;
  HunterManager::Recover();
  UI::RecoverAll(false);
}
void Panel_Hunter::OnClickReturn() {
  OnButtonClose();
  // If the panel is still open after OnButtonClose, the main panel isn't brought up.
  if (IsVisible()) return;
  UI::SetVisiblePanel<Panel_MonsterCardMain>(true);
}

void Panel_Hunter::OnInvalidate() {
  Child<PriceTag>("Invite/InvitePrice")->Show(CurrenciesType::Diamond, HunterManager::InvitePrice());
  UpdateTradeCnt();
  UpdateVerify();
}
void Panel_Hunter::UpdateTradeCnt() {
  Child<Label>("Label_TradeCnt")->SetText(Format(TEXT::MESSAGE("HunterTradeRestCnt"), HunterManager::restTradeCnt));
}
void Panel_Hunter::UpdateVerify() {
  Child("Invite")->SetActive(Verification::Verify(LIMIT::TavernGuests));
  Child("Sprite_Box")->SetActive(Verification::Verify(LIMIT::TavernBox));
}

void Panel_Hunter::ChangeHunter() {
  for (Object* cell : Child("grid")->Children()) {
    // curHunterIdx counts from 0, like the cells; the row that DoNPCWords reads is one higher, so
    // cell 0 goes with row 1.
    const bool sells = cell->Index() == HunterManager::curHunterIdx;
    cell->Find("highlight")->SetActive(sells);
    cell->Find("face")->Get<Sprite>()->SetColour(sells ? Color{1, 1, 1} : Color{0.35f, 0.35f, 0.35f});
  }
  auto price = Child<PriceTag>("CardPrice");
  if (HunterManager::curCardPrice > 0) price->Show(CurrenciesType::GOLD, HunterManager::curCardPrice);
  else price->ShowText(TEXT::LABEL("HunterForFree"));
  Child<Costly>("Sprite_Buy")->takes = ToText(HunterManager::curCardPrice);
  OnInvalidate();
  // An older routine still waiting out its three seconds would hide the new hunter's bubble too
  // early.
  Stop("words");
  Start("words", DoNPCWords());
}

Routine Panel_Hunter::DoNPCWords() {
  Ref<Object> bubble = Child("Sprite_NPCWords");
  Row hunter = DataListManager::inst.GetData("TavernDealExchangeRate", HunterManager::curHunterIdx + 1);
  bubble->GetBelow<Label>()->SetText(hunter.Get("Words"));
  bubble->SetLocalPosition(Child("WordPlaces")->Child(HunterManager::curHunterIdx)->LocalPosition());
  bubble->SetActive(true);
  co_await Seconds(3);
  bubble->SetActive(false);
}

void Panel_Hunter::EnableUI(bool on) {
  for (auto button : {"Sprite_Buy", "Invite/Sprite_Invitate", "Sprite_AddCnt", "Sprite_Box"})
    UI::SetUsable(Child(button), on);
}

void Panel_Hunter::OnBuyCardClick() {
  // isIgnoreTradeCnt skips both checks, gold included. Otherwise trades come first: with none left
  // the player is led to buy trades, even if gold is short too.
  if (!HunterManager::isIgnoreTradeCnt) {
    if (HunterManager::restTradeCnt < 1) return OnAddCntClick();
    if (PLAYER::HeldCoin(CurrenciesType::GOLD) < HunterManager::curCardPrice) return OnAddGoldClick();
  }
  Child<WonCard>("GetCardSlot")->Expect();
  HunterManager::BuyMonsterCard(Bind(this, &Panel_Hunter::OnBuyMonsterCard));
  Start("sale", AwaitCard());
}

// Gets to DeleteCard just when OnBuyMonsterCard hasn't stopped it before the wait ends; the next
// hunter is then called and the buttons come back without an answer.
Routine Panel_Hunter::AwaitCard() {
  EnableUI(false);
  co_await Presentation::Await(this, PKS_CZ_CARD_DEAL::messageId);
  DeleteCard();
}

void Panel_Hunter::OnBuyMonsterCard(const PKS_ZC_CARD_DEAL& m) {
  // The wait has to end first, or its DeleteCard could call the next hunter a second time. On
  // success the buttons stay off until WonCard is done; a refusal gives them back at once and
  // keeps the hunter.
  Stop("sale");
  if (m.Result == PKS_ZC_CARD_DEAL::RESULT::Success)
    return Child<WonCard>("GetCardSlot")->Show(m.CardId, Bind(this, &Panel_Hunter::DeleteCard));
  EnableUI(true);
  UI::FloatingMessage("HunterTradeFail");
}

void Panel_Hunter::DeleteCard() {
  HunterManager::CallNextHunter();
  EnableUI(true);
}

void Panel_Hunter::OnAddGoldClick() { PLAYER::ShowGoldBuy(); }

void Panel_Hunter::OnAddCntClick() {
  constexpr int kMostTrades = 5;
  if (HunterManager::restTradeCnt >= kMostTrades) return UI::FloatingMessage("HunterTradeCntFull");
  // Below five trades in hand, the allowance decides: with 3 bought of 3 the player gets the
  // question that leads to the pay box, with 2 of 3 the one that confirms the cost.
  const int bought = PLAYER::HeldCoin(CurrenciesType::HunterBuyFreq), most = HunterManager::TotalTradeCnt();
  if (bought >= most) {
    UI::MessageBox_YesNo(TEXT::LABEL("WonderLandTimeNotEnough"), "CheckAuthority", "MESSAGE_NO", UI::PayBoxCallBack);
    return;
  }
  UI::MessageBoxInfo1(Format(TEXT::MESSAGE("HunterTradeBuyCnt"), HunterManager::TradeCntCost(), bought, most),
                      "MESSAGE_YES", "MESSAGE_NO", false, "UI", Bind(this, &Panel_Hunter::AddCntCallBack));
}
void Panel_Hunter::AddCntCallBack(bool isYes) {
  if (isYes) HunterManager::BuyTradeCnt(Bind(this, &Panel_Hunter::OnBuyTradeCnt));
}

void Panel_Hunter::OnBuyTradeCnt(const PKS_ZC_ADD_DEALNUM& m) {
  if (m.Result == PKS_ZC_ADD_DEALNUM::RESULT::FAIL_NO_DIAMOND) UI::FloatingMessage("NOTENOUGH_DIAMOND");
  if (m.Result == PKS_ZC_ADD_DEALNUM::RESULT::Success) UI::FloatingMessage("HunterTradeBought");
  Invalidate();
}

void Panel_Hunter::OnInviteClick() {
  if (!UI::CheckDiamondEnough(HunterManager::InvitePrice()))
    HunterManager::InvitateHunter(Bind(this, &Panel_Hunter::OnInvite));
}
void Panel_Hunter::OnInvite(const PKS_ZC_INVITE_HUNTER& m) {
  if (m.Result == PKS_ZC_INVITE_HUNTER::RESULT::HUNTER_ID_ERROR) UI::FloatingMessage("HunterInvited");
}

void Panel_Hunter::OnBoxClick() {
  // A limit of its own: UpdateVerify shows the box by TavernBox, so it can be in sight before it
  // can be opened.
  if (!Verification::Verify(LIMIT::TavernKeys)) return UI::FloatingMessage("HunterVIPLevel");
  HunterManager::OpenBox(Bind(this, &Panel_Hunter::OnBoxOpen));
}
void Panel_Hunter::OnBoxOpen(const PKS_ZC_TAVERN_BOX_INFO& m) {
  if (!IsVisible()) return;
  UI::SetVisiblePanel<Panel_HunterBox>(true)->Init(m);
}

void Panel_Hunter::OnHelpClick() {
  Child<Panel_PetDescription>("Description")->Open(TEXT::LABEL("HunterHelpTitle"), TEXT::LABEL("HunterHelpText"));
}

// --- the box

void Panel_HunterBox::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  Clicks({{"Close", &Panel_HunterBox::OnButtonClose},
          {"Refresh", &Panel_HunterBox::OnClickRefresh},
          {"Buy", &Panel_HunterBox::OnClickCardBuy},
          {"Help", &Panel_HunterBox::OnHelpClick}});
  Child<Label>("Sprite_Buy/Label")->SetText(TEXT::LABEL("buy"));
  Child<Label>("Sprite_Refresh/Label")->SetText(TEXT::LABEL("Refresh"));
}

// Serves the first opening and each refresh, since both answers have the same form. The special
// card takes the fourth place, and an id without a row hides the face there.
void Panel_HunterBox::Init(const PKS_ZC_TAVERN_BOX_INFO& m) {
  int place = 0;
  for (int id : {m.Card1, m.Card2, m.Card3, m.SpecialCard})
    ListItem_OgreCard::ShowOn(Child("CardGrid")->Child(place++), MonsterCard_ItemInfo::Of(id));
  Row prices = DataListManager::inst.GetData("TavernConfig", 1);
  Child<PriceTag>("RefreshPrice")->Show(CurrenciesType::Diamond, prices.GetInt("RefreshNum"));
  Child<PriceTag>("BuyPrice")->Show(CurrenciesType::Diamond, prices.GetInt("GetBoxNum"));
}

void Panel_HunterBox::OnClickRefresh() { HunterManager::RefreshBox(Bind(this, &Panel_HunterBox::Init)); }

void Panel_HunterBox::OnClickCardBuy() {
  Child<WonCard>("ReceivedCard")->Expect();
  HunterManager::BuyBoxCard(Bind(this, &Panel_HunterBox::OnCardBuy));
  Start("draw", Presentation::Await(this, PKS_CZ_GET_TAVERN_BOX::messageId));
}
void Panel_HunterBox::OnCardBuy(const PKS_ZC_GET_TAVERN_BOX& m) {
  // Stopped whatever the result, and before the card is shown. A card won after the panel was
  // closed isn't announced.
  Stop("draw");
  if (m.Result == PKS_ZC_GET_TAVERN_BOX::RESULT::Success && IsVisible()) Child<WonCard>("ReceivedCard")->Show(m.CardId);
}

void Panel_HunterBox::OnHelpClick() {
  Child<Panel_PetDescription>("Description")->Open(TEXT::LABEL("HunterBoxHelpTitle"), TEXT::LABEL("HunterBoxHelpText"));
}
