// The player picks what is to be sold, and sees what it brings.
#include "base/number.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/slide.h"
#include "engine/controls/toggle.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/list_item_item_detail.h"
#include "features/items/list_item_item_new.h"
#include "features/items/panel_item_operation.h"
#include "net/messages/items.h"
#include "player/card_info.h"
#include "player/item_replies.h"
#include "ui/notices.h"
#include "ui/ui.h"

using Share::CardInfo;

static bool Holds(const PLAYER::CardList& cards, const auto& test) {
  return std::any_of(cards.begin(), cards.end(), test);
}

// A list of its own, so that callers can remove cells from the grid while they go through it.
std::vector<Ref<ListItem_ItemNew>> Panel_ItemOperation::SellCells() const {
  std::vector<Ref<ListItem_ItemNew>> cells;
  for (Object* child : sellGrid->object->Children()) cells.push_back(child->Get<ListItem_ItemNew>());
  return cells;
}

void Panel_ItemOperation::AddSellItem(Shared<CardInfo> card) {
  // The same uid is taken once, so adding a card again changes nothing.
  if (Holds(sell_list, [&](auto& other) { return other->uid == card->uid; })) return;
  auto cell = UI::CreateListItem<ListItem_ItemNew>(sellGrid->object, {});
  cell->inPackage = true;
  cell->Init(card, false, true, true);
  cell->object->Get<Toggle>()->SetEnabled(false);  // a tap takes it off the list instead
  Listen(cell).click = Bind(this, &Panel_ItemOperation::OnSellItemClick);
  cell->EnableDrag();
  // The card has to be in the list before UpdateSellPrice, which adds up the price from sell_list.
  sell_list.push_back(card);
  UpdateSellPrice();
}

void Panel_ItemOperation::DeselectItem(Ptr<ListItem_ItemNew> cell) {
  if (!cell) return;
  // Kept here because the cell is destroyed before the card's row is looked up.
  auto card = cell->mCardInfo;
  // The old places are noted before the cell goes, and UpdateSellPrice lays out the grid anew.
  // Slide::Begin comes after both, so that the cells left over can move from the old places to the
  // new ones.
  auto before = engine::Slide::RowsOf(*sellGrid->object);
  std::erase(sell_list, card);
  engine::Destroy(cell->object);
  UpdateSellPrice();
  engine::Slide::Begin(*sellGrid->object, std::move(before));
  if (auto row = GetDetailItem(card->uid)) row->ResetHighlight(false);
}
void Panel_ItemOperation::OnSellItemClick(Ptr<Object> cell) { DeselectItem(cell->Get<ListItem_ItemNew>()); }

void Panel_ItemOperation::DeleteSellItem(const CardInfo& card) {
  if (type != OptType::Sell) return;
  for (auto& cell : SellCells())
    if (cell->mCardInfo->uid == card.uid) return DeselectItem(cell);
}

void Panel_ItemOperation::ClearSellGrid() {
  for (auto& cell : SellCells()) engine::Destroy(cell->object);
  sell_list.clear();
  m_sellView->PutBack(originSellSVPos);
  UpdateSellPrice();
}

void Panel_ItemOperation::UpdateSellPrice() {
  // Counted in 64 bits, and widened before the multiplication: 300000 times 9999 is 2999700000,
  // too much for a 32-bit int.
  std::int64_t total = 0;
  for (auto& card : sell_list) total += std::int64_t{card->SellPrice} * card->pileNum;
  mLabels["SellGold"]->SetText(TEXT::MESSAGE("PackageSell"));
  mLabels["SellGoldValue"]->SetText(std::to_string(total));
  sellGrid->Reposition();
  int rows = sellGrid->Lines(sellGrid->object->ChildCount());
  // The background grows with the rows but never gets lower than it was at first. If that was 600,
  // then 7 rows of 100 make it 700, and 2 rows leave it at 600.
  mSprites["SellBg"]->SetHeight(std::max(originSVBgHeight, rows * static_cast<int>(sellGrid->cellHeight)));
}

// --- choosing all that hardly anybody wants to keep, with one tap

void Panel_ItemOperation::OnCheckbox() {
  checkbox->SetSilently(true);
  OnCheckboxValueChanged();
}

// Ticking drops what isn't equipment or has a quality of 4 or more, then adds the junk. Unticking
// takes off every kind found among the junk, even pieces that the player picked by hand.
void Panel_ItemOperation::OnCheckboxValueChanged() {
  constexpr int good = 4;
  auto junk = PLAYER::GetSellEquip();
  auto sameKind = [](const CardInfo& card) { return [&](auto& other) { return other->ID() == card.ID(); }; };
  if (checkbox->Value()) {
    for (auto& cell : SellCells())
      if (cell->mCardInfo->Type != Share::Equipment || cell->mCardInfo->Quality() >= good) DeselectItem(cell);
    // It must be a copy, as AddSellItem makes sell_list grow. With junk of the IDs 7, 7 and 9, and
    // a 9 already picked, both 7s are added and the 9 is not. Checked against sell_list itself,
    // the first 7 would keep out the second.
    CardList chosen = sell_list;  // the player's own choice: no more of these kinds are added
    for (auto& card : junk)
      if (!Holds(chosen, sameKind(*card))) AddSellItem(card);
  } else {
    for (auto& cell : SellCells())
      if (Holds(junk, sameKind(*cell->mCardInfo))) DeselectItem(cell);
  }
  for (auto& card : CardList(sell_list))
    if (auto row = GetDetailItem(card->uid)) row->ResetHighlight(true);
}

// --- selling

void Panel_ItemOperation::OnSellAllClick() {
  if (sell_list.empty()) return UI::FloatingMessage("SelectItemForSell");
  // If this finds something of high value, nothing is sold yet; CheckSellMsg goes on once the
  // player has said yes.
  if (!CheckContainHighEquip(true, sell_list)) SellNow();
}
void Panel_ItemOperation::CheckSellMsg(bool isYes) {
  if (isYes) SellNow();
}
void Panel_ItemOperation::SellNow() {
  PLAYER::curCard = nullptr;  // or the reply would go to that item
  PLAYER::Sell(sell_list, Bind(this, &Panel_ItemOperation::OnSellAll));
}
void Panel_ItemOperation::OnSellAll(const PKS_ZC_CARD_REMOVE& m) {
  if (m.card_uid_list.empty() || !IsVisible()) return;
  PLAYER::InitPackage();
  // Measured before the list is refilled: a view that started at 100 and now stands at 340 is
  // moved by 240 again afterwards.
  const float down = m_listView->object->LocalPosition().y - originSVPos.y;
  RefillList(PLAYER::SellList());
  m_listView->MoveBy({0, down});  // the player goes on selling from there
  m_listView->Scroll(0);
  ClearSellGrid();
  checkbox->SetSilently(false);
  for (auto& row : mItemList) row->SetSellMode(true);
}
