// What is left of an item that is taken apart.
#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/widgets/label.h"
#include "features/items/list_item_item_detail.h"
#include "features/items/panel_item_operation.h"
#include "net/messages/items.h"
#include "player/card_info.h"
#include "player/recipes.h"
#include "ui/message_box.h"
#include "ui/notices.h"

using Share::CardInfo;

void Panel_ItemOperation::FillDecompose() {
  auto& recipes = curCard->recipes();
  auto& target = recipes.DecomTarget;
  ShowItem("", 1, curCard, curCard->CurrentCount(), curCard->IsJewel());
  // Multiplied in 64 bits, then held to the range of int: 100000 items giving 30000 each make
  // 3000000000, more than an int can hold. An item may have no target, hence the test before
  // IsJewel.
  ShowItem("", 2, target, Saturate(std::int64_t{curCard->CurrentCount()} * recipes.DecomNeedCnt),
           target && target->IsJewel());
  mLabels["Content1"]->SetText("");
  mLabels["Cost"]->SetText(Format(TEXT::MESSAGE("DecomposeCost"), recipes.DecomCost));
}

void Panel_ItemOperation::DecomposeNow(bool all) {
  if (mItemList.empty() || !curCard) return UI::FloatingMessage("NoDecomItem");
  auto& recipes = curCard->recipes();
  if (!all && !HasRoomFor(*recipes.DecomTarget, 1)) return UI::FloatingMessage("NoDecombineSpace");
  if (!CanPay(recipes.DecomCost)) return;
  curCard->decompAll = all;
  // True means that a question is open and its answer will call CheckDecomposeMsg. Otherwise
  // nothing needs asking, and the same method is called at once as if the player had agreed.
  if (!CheckContainHighEquip(false, {curCard})) CheckDecomposeMsg(true);
}
void Panel_ItemOperation::CheckDecomposeMsg(bool isYes) {
  if (isYes && curCard) curCard->Decompose(Bind(this, &Panel_ItemOperation::OnDecompose));
}

void Panel_ItemOperation::OnDecompose(const PKS_ZC_ITEM_UNRAVEL& m) {
  if (m.result != PKS_ZC_ITEM_UNRAVEL::RESULT::SUCCESS) return;
  Refill();
  UI::TradeSucceeded(TRADE_TYPE::DecomposeSuccess(), SOUND_PATH::GetReward);
}

// Why an item is too good to give up without a question, in that question's words; null for others.
static const char* PreciousAs(const CardInfo& card) {
  // One row for each grade from Orange upwards, with the equipment's key first and the key for
  // other items second.
  constexpr const char* Names[][2] = {
      {"OrangeEquip", "OrangeItem"}, {"GoldEquip", "GoldItem"}, {"PinkEquip", "PinkItem"}, {"RedEquip", "RedItem"}};
  bool isEquipment = card.Type == Share::Equipment;
  int grade = card.Quality() - COLOR_CARD::Orange;
  // Grades above the table give an empty text, not null: the question is still asked, only without
  // a name for the kind. One grade above Orange gives row 1, so "GoldItem" for something that
  // isn't equipment.
  if (grade >= static_cast<int>(std::size(Names))) return "";
  if (grade >= 0) return Names[grade][isEquipment ? 0 : 1];
  // Below Orange, only strengthened equipment is worth a question.
  return isEquipment && card.IsStrengthened() ? "StrengthenedEquip" : nullptr;
}

// Returns true once a question is on the screen, and the caller must then leave the rest to the
// answer. The first precious card ends the search, so a long list brings one question, in the
// words for that card.
bool Panel_ItemOperation::CheckContainHighEquip(bool isSell, const CardList& cards) {
  for (auto& card : cards) {
    const char* precious = PreciousAs(*card);
    if (!precious) continue;
    std::string question = TEXT::MESSAGE(isSell ? "ContainHighEquip" : "DecompContainHighEquip");
    // Late answers may have put another item in its place meanwhile.
    const auto decompose = [this, uid = card->uid](bool isYes) {
      CheckDecomposeMsg(isYes && curCard && curCard->uid == uid);
    };
    UI::MessageBox_YesNo(
        Format(question, *precious ? TEXT::MESSAGE(precious) : ""),
        isSell ? MessageCallback_YesNo(Bind(this, &Panel_ItemOperation::CheckSellMsg)) : Bind(this, decompose));
    return true;
  }
  return false;
}
