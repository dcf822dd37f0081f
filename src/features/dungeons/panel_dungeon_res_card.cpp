/*
 * Runs the lottery after a dungeon: four prizes are shown, turned over, gathered and dealt out
 * again, and the player picks cards, each for the price of its step. A touch goes from the card to
 * the screen, which checks the price and sends the choice; the reply puts the prize on the chosen
 * card and prices on the others. One flag admits touches only after the deal and between replies,
 * and another ends them shortly before time runs out. The count of picks made also serves as the
 * index of the next price.
 */
#include "features/dungeons/panel_dungeon_res_card.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/list_item_dungeon_item.h"
#include "features/dungeons/lottery.h"
#include "features/dungeons/run_rewards.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "net/messages/dungeons.h"
#include "player/coin.h"
#include "player/currencies.h"
#include "scene/slow_motion.h"
#include "scene/sound.h"
#include "ui/item_cell.h"
#include "ui/presentation.h"
#include "ui/purchase.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_DungeonResCard)
COMPONENT(ListItem_DungeonLettery)

static constexpr float HalfTurn = 0.1f;  // seconds

// --- a card

void ListItem_DungeonLettery::Created() {
  m_face = Child("Face");
  m_back = Child("Back");
  m_price = Child("Price");
  m_icon = Child<ItemCell>("Face/slot");
  m_name = Child<Label>("Face/Label_Name");
  m_coin = Child<Sprite>("Price/Sprite_Coin");
  m_cost = Child<Label>("Price/Label_Cost");
  Clicks({{"Bg", &ListItem_DungeonLettery::OnClick}});
}
void ListItem_DungeonLettery::Show(int prize) {
  constexpr int FirstPet = 40000000;
  // The number alone decides the table: from 40000000 up it is looked up among the pets, below
  // that among the cards.
  const bool pet = prize >= FirstPet;
  Row data = DataListManager::inst.GetData(pet ? "Pet" : "Card", prize);
  m_icon->Show(LookOf(data, pet ? ListItem_DungeonItem::PET : ListItem_DungeonItem::ITEM));
  m_name->SetText(data.Get(pet ? "PetName" : "ItemName"));
  m_name->SetColour(COLOR_CARD::GetQualityColor(data.GetInt("Quality")));
}
void ListItem_DungeonLettery::TurnAtOnce(bool faceUp) {
  m_face->SetActive(faceUp);
  m_back->SetActive(!faceUp);
}
void ListItem_DungeonLettery::Turn(bool faceUp) {
  // Narrows the card to nothing, swaps its sides while it can't be seen, and widens it again.
  Tween::Scale(object, HalfTurn, {0, 1, 1})->finished += Bind(this, [this, faceUp] {
    TurnAtOnce(faceUp);
    Tween::Scale(object, HalfTurn, {1, 1, 1});
  });
}
void ListItem_DungeonLettery::ShowPrice(int currency, int amount) {
  m_price->SetActive(true);
  m_coin->SetSpriteName(Coin::QueryCoinIcon(currency));
  m_cost->SetText(ToText(amount));
  const bool enough = PLAYER::HeldCoin(static_cast<CurrenciesType>(currency)) >= amount;
  // A price the player can't pay turns red, but the card can still be touched, which leads to an
  // offer of money.
  m_cost->SetColour(enough ? COLOR::WhiteColor : COLOR::RedColor);
}
void ListItem_DungeonLettery::HidePrice() { m_price->SetActive(false); }
void ListItem_DungeonLettery::RestAWhile() { Child("Sprite_Bg")->GetOrAdd<engine::TapRest>()->AwaitPause(); }
// The card hands itself to the screen above it, since step, prices and waiting are known only
// there.
void ListItem_DungeonLettery::OnClick() { object->GetAbove<Panel_DungeonResCard>()->OnCardClick(*this); }

// --- the screen

void Panel_DungeonResCard::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  m_time = Child<Label>("Label_Time");
  m_confirm = Child("Sprite_Confirm");
  m_confirm->SetActive(false);
  for (std::size_t i = 0; i < cardGOList.size(); ++i) {
    cardGOList[i] = Child<ListItem_DungeonLettery>("Card" + ToText(static_cast<int>(i) + 1));
    // Remembers where the layout put the cards, because the deal moves them all to the middle and
    // has to find the way back.
    m_places[i] = cardGOList[i]->object->LocalPosition();
  }
  Clicks({{"Confirm", &Panel_DungeonResCard::OnConfirm}});
}
// Items from the left, pets from the right.
void Panel_DungeonResCard::Init(const List<int>& prizes) {
  constexpr int FirstPet = 40000000;
  // The two ends move towards each other. Item, pet, item, pet fill the places 0, 3, 1 and 2; then
  // the ends have crossed, and further prizes are passed over.
  int left = 0, right = 3;
  for (int prize : prizes)
    if (left <= right) cardGOList[static_cast<std::size_t>(prize >= FirstPet ? right-- : left++)]->Show(prize);
}

void Panel_DungeonResCard::OnOpen() {
  SlowMotion::EndAll();
  SOUND::PlaySound("Sound/system/dun_fanpai_start");
  Start(SOUND::PlaySoundDelay("Sound/New_Skill/eff_lightning_01", 2.6f));
  Start(Deal());
  // The last countdown leaves this set, and touches would be refused for the whole of the new
  // showing.
  m_leaving = false;
  Start(DoTimer());
}
void Panel_DungeonResCard::OnClose() {
  step = 0;
  m_open = false;
  // Also tells a late reply that there is no card left to turn.
  curSelCard = nullptr;
  m_confirm->SetActive(false);
  for (auto& card : cardGOList) {
    card->isTurned = false;
    card->HidePrice();
  }
}

// Takes about 3.3 seconds in all, and touches count only from its end.
Routine Panel_DungeonResCard::Deal() {
  // Puts place, size and side back first, since closing doesn't undo what earlier turns and moves
  // did to them.
  for (std::size_t i = 0; i < 4; ++i) {
    cardGOList[i]->object->SetLocalPosition(m_places[i]);
    cardGOList[i]->object->SetLocalScale(1);
    cardGOList[i]->TurnAtOnce(false);
    cardGOList[i]->HidePrice();
  }
  co_await Seconds(0.4);
  for (std::size_t i = 0; i < 4; ++i) {
    cardGOList[i]->Turn(true);
    co_await Seconds(0.1);
  }
  co_await Seconds(1.4);
  for (std::size_t i = 0; i < 4; ++i) {
    cardGOList[i]->Turn(false);
    co_await Seconds(0.05);
  }
  // Lets the last card finish turning its back before all of them start to move.
  co_await Seconds(0.3);
  // Halfway between the outer cards, so with these at x = -300 and 300 they meet at 0.
  const Vector3 middle = (m_places[0] + m_places[3]) * 0.5f;
  for (auto& card : cardGOList) Tween::Position(card->object, 0.2f, middle);
  co_await Seconds(0.3);
  for (std::size_t i = 0; i < 4; ++i) Tween::Position(cardGOList[i]->object, 0.2f, m_places[i]);
  co_await Seconds(0.3);
  m_open = true;
  if (auto screen = object->Get<engine::NewOnScreen>()) screen->isAsked = true;  // by now the cards have been seen
}

// An absent player holds nobody up: the first card is chosen automatically, and then the player is led out.
Routine Panel_DungeonResCard::DoTimer() {
  constexpr int LastCall = 4;
  auto dungeon = PLAYER::CurDungeonInfo;
  const int type = dungeon ? dungeon->DungeonType : 0;
  bool team = false;
  // The listed types get 15 seconds to choose, the others 30.
  for (int one : {9, 10, 11, 12, 14, 15, 18}) team |= type == one;
  for (int left = team ? 15 : 30; left > 0; --left) {
    m_time->SetText(Format(TEXT::MESSAGE("DungeonQuitTime"), left));
    if (left == LastCall) {
      // Reached after 11 or 26 seconds. The automatic choice is made only if none was made before
      // and the first price can be paid, and the 4 seconds left give the reply time to show its
      // prize.
      if (step == 0 && Prices().front().IsMet()) Choose(*cardGOList[0]);
      m_leaving = true;
    }
    co_await Seconds(1);
  }
  LeaveDungeon();
}

// --- choosing

bool Panel_DungeonResCard::Price::IsMet() const {
  // Currency 0 marks a free choice, whatever the amount says.
  return currency == 0 || PLAYER::HeldCoin(static_cast<CurrenciesType>(currency)) >= amount;
}
std::vector<Panel_DungeonResCard::Price> Panel_DungeonResCard::Prices() const {
  std::vector<Price> prices;
  Row row = DataListManager::inst.GetData("DungeonLotteryConfig", PLAYER::RunStage().storeGroup);
  // Reads pairs of currency and amount, one for each step: "0:0|2:20" makes the first choice free
  // and asks 20 of currency 2 for the second. An entry without both numbers is dropped, and those
  // after it move up a step.
  for (auto& entry : Split(row.Get("cost"), "|", EmptyParts::Drop))
    if (auto parts = SplitInts(entry, ":"); parts.size() > 1) prices.push_back({parts[0], parts[1]});
  // The list is never empty, which the countdown relies on when it takes the first price.
  if (prices.empty()) prices.push_back({});
  return prices;
}

void Panel_DungeonResCard::OnCardClick(ListItem_DungeonLettery& card) {
  if (!m_open || m_leaving) return;
  auto prices = Prices();
  if (step >= static_cast<int>(prices.size())) return;  // no further one is for sale
  auto& price = prices[static_cast<std::size_t>(step)];
  if (price.IsMet()) Choose(card);
  else OfferMoney(price);
}
void Panel_DungeonResCard::Choose(ListItem_DungeonLettery& card) {
  SOUND::PlaySound("Sound/system/dun_fanpai");
  // Refuses further touches until the reply, so that one choice is under way at a time and the
  // reply belongs to this card.
  m_open = false;
  curSelCard = &card;
  // The step is raised before it is sent, so the first choice goes out as 1, and the next touch
  // already looks at the second price.
  PLAYER::SelectLottery(++step, Bind(this, &Panel_DungeonResCard::OnCardSelect));
  // Started under a name so that the reply can stop it.
  Start("prize", Presentation::Await(this, PKS_CZ_DUNGEON_LOTTERY::messageId));
}
void Panel_DungeonResCard::OfferMoney(const Price& price) {
  if (price.currency == static_cast<int>(CurrenciesType::Diamond)) UI::OfferDiamonds();
  if (price.currency == static_cast<int>(CurrenciesType::GOLD)) UI::OfferGold();
}

void Panel_DungeonResCard::OnCardSelect(const PKS_ZC_DUNGEON_LOTTERY_REWARD& reply) {
  UI::ReleaseWait();
  Stop("prize");
  if (!curSelCard) return;  // the screen has closed meanwhile
  curSelCard->isTurned = true;
  curSelCard->HidePrice();
  curSelCard->Show(reply.itemId);
  curSelCard->Turn(true);
  auto prices = Prices();
  // The step in the reply is the index of the next price. With three prices, step 1 puts the
  // second price on the cards still face down, and step 3 finds none left and hides them all. The
  // check for negative numbers has to come before the conversion to an unsigned index.
  const bool more = reply.step >= 0 && reply.step < static_cast<int>(prices.size());
  for (auto& card : cardGOList) {
    if (more && !card->isTurned)
      card->ShowPrice(prices[static_cast<std::size_t>(reply.step)].currency,
                      prices[static_cast<std::size_t>(reply.step)].amount);
    else card->HidePrice();
    card->RestAWhile();
  }
  // Leaving by the button becomes possible once a prize has been shown; until then only the
  // countdown leads out.
  m_confirm->SetActive(true);
  m_open = true;
}

void Panel_DungeonResCard::OnConfirm() {
  // A press that still finds something to hurry along is used up by that, and the player stays;
  // otherwise it leaves.
  if (!Presentation::Hurry(*this)) LeaveDungeon();
}
void Panel_DungeonResCard::LeaveDungeon() {
  PLAYER::SendDungeonLeave();
  if (auto hud = UI::Hud()) hud->action->CheckCharEvent();
  SetVisible(false);
}
