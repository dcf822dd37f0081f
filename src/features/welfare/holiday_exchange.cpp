/*
 * Trades materials for gift boxes. A row gets a card list with the box at index 0 and its
 * materials after it, an order on which the loops here rely. A tap either shows the ways to the
 * first lacking material or opens the dialog for the number, which hands its choice back through a
 * callback; the row then requests the conversion, and the answer redraws the holiday's screen.
 */
#include "features/welfare/holiday_exchange.h"

#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/dungeons/item_count.h"
#include "features/items/drop_info_new.h"
#include "features/items/list_item_item_new.h"
#include "features/items/ways_to_get.h"
#include "features/welfare/panel_christmas_activity.h"
#include "net/messages/items.h"
#include "player/card_info.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(ListItem_ChristmasExchange)
COMPONENT(Panel_CombineItem)

namespace {

bool HoldsEnoughOf(const Share::CardInfo& material) {
  return PLAYER::GetItemNum(material.ID()) >= material.giftCombineNeedCnt;
}

// Starts at 1 to pass over the box itself. Null means that the materials suffice for at least one
// box.
Shared<Share::CardInfo> FirstLacking(const PLAYER::CardList& group) {
  for (int i = 1; i < group.Count(); ++i)
    if (!HoldsEnoughOf(*group[i])) return group[i];
  return nullptr;
}

void OnConvert(const PKS_ZC_ITEM_CONVERSION&) {
  // The screen may be gone by the time the answer comes, so it is looked up again and not created.
  if (auto screen = UI::GetPanelExist<Panel_ChristmasActivity>()) screen->Invalidate();
}

}  // namespace

void ShowHolidayWays(Shared<DropInfoNew> ways) {
  UI::ShowWaysToGet(std::move(ways), UI::GetPanelExist<Panel_ChristmasActivity>());
}

void ListItem_ChristmasExchange::Created() { Clicks({{"Exchange", &ListItem_ChristmasExchange::OnCombineClick}}); }

void ListItem_ChristmasExchange::Init(PLAYER::CardList group) {
  cardList = std::move(group);
  for (int i = 0; i < cardList.Count(); ++i) {
    const bool isBox = i == 0;
    // Each slot is a list of one cell. Index 0 goes to FinalSlot, index 2 to Slot2, so the prefab
    // needs a slot and a label for each material.
    FillList<ListItem_ItemNew>(Child(isBox ? "Cards/FinalSlot" : "Cards/Slot" + ToText(i)), 1, [&](auto& cell, int) {
      cell.Init(cardList[i], false, !isBox, true);
      cell.ChristmasGiftMode = isBox;
      cell.EnableDrag();
    });
    const char* colour = HoldsEnoughOf(*cardList[i]) ? COLOR::NGreen : COLOR::NRed;
    const int count = cardList[i]->giftCombineNeedCnt;
    if (isBox) Child<Label>("Label_ItemNum")->SetText(Format("x{0}", count));
    else Child<Label>("Label_ItemNum" + ToText(i))->SetText(Format("{0}x{1}{2}", colour, count, COLOR::NEnd));
  }
  auto name = Child<Label>("Label_FinalSlot");
  name->SetText(cardList[0]->CNName());
  name->SetColour(COLOR_CARD::GetQualityColor(cardList[0]->Quality()));
  Child("Sprite_Exchange/red")->SetActive(!FirstLacking(cardList));
}

// The scarcest material decides: 10 held at 3 each pay for 3 boxes, 4 held at 2 each for 2, so the
// answer is 2.
int ListItem_ChristmasExchange::GetMaximumMaterialNum(const PLAYER::CardList& group) {
  std::optional<int> most;
  for (int i = 1; i < group.Count(); ++i) {
    // A need below 1 sets no limit, and dividing by zero must be avoided. If no material counts,
    // the answer is 1.
    if (group[i]->giftCombineNeedCnt < 1) continue;
    const int times = PLAYER::GetItemNum(group[i]->ID()) / group[i]->giftCombineNeedCnt;
    most = std::min(times, most.value_or(times));
  }
  return most.value_or(1);
}

void ListItem_ChristmasExchange::OnCombineClick() {
  if (auto lacking = FirstLacking(cardList)) return ShowHolidayWays(lacking->dropInfo());
  auto dialog = UI::GetPanel<Panel_CombineItem>();
  // The limit has to be in place before the dialog shows, since the number is clamped to it.
  dialog->init(GetMaximumMaterialNum(cardList), Bind(this, &ListItem_ChristmasExchange::ConfirmCombineCallBack));
  dialog->SetVisible(true);
}

void ListItem_ChristmasExchange::ConfirmCombineCallBack(int num) { cardList[0]->Convert(num, OnConvert); }

// --- how many

void Panel_CombineItem::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Mask", &Panel_CombineItem::OnButtonClose},
          {"Close", &Panel_CombineItem::OnButtonClose},
          {"Reduce", &Panel_CombineItem::OnClickReduce},
          {"Add", &Panel_CombineItem::OnClickAdd},
          {"MaxBtn", &Panel_CombineItem::OnClickMax},
          {"CombineBtn", &Panel_CombineItem::OnClickUseSure}});
}

void Panel_CombineItem::init(int most, ConfirmNumDelegate callback) {
  // Never below 1, because std::clamp in SetNum requires its upper bound not to lie under the
  // lower one.
  mMaxNum = std::max(most, 1);
  ConfirmNum = std::move(callback);
}

void Panel_CombineItem::SetNum(int num) {
  mUseNum = std::clamp(num, 1, mMaxNum);
  Child<Label>("Label_CombineNum")->SetText(ToText(mUseNum));
}

void Panel_CombineItem::OnClickUseSure() {
  SetVisible(false);
  // The callback is taken out before it runs, so a confirmation is used once, and a callback that
  // calls init again doesn't have its new one wiped.
  std::exchange(ConfirmNum, nullptr)(mUseNum);
}
