// Three items of one kind make one of the next.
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
#include "ui/notices.h"

void Panel_ItemOperation::FillCombine() {
  auto& recipes = curCard->recipes();
  contentStr = Format(TEXT::LABEL("CombineReq"), recipes.CombineNeedCnt);
  ShowItem("", 1, curCard, curCard->CurrentCount(), curCard->IsJewel());
  // Shows how many can be made from everything owned, in whole items: 7 owned with 3 needed gives
  // 2.
  ShowItem("", 2, recipes.CombineTarget, Div(curCard->CurrentCount(), recipes.CombineNeedCnt), curCard->IsJewel());
  mLabels["Content1"]->SetText(contentStr);
  mLabels["Cost"]->SetText(Format(TEXT::MESSAGE("CombineCost"), recipes.CombineCost));
}

void Panel_ItemOperation::CombineNow(bool all) {
  // A card without a next kind stops here, so the target can be dereferenced below.
  if (!curCard || !curCard->recipes().CombineTarget) return;
  auto& recipes = curCard->recipes();
  if (!CanPay(recipes.CombineCost) || !HasEnough(recipes.CombineNeedCnt)) return;
  // Room is tested only for a single combination; with "all" the request goes out without this
  // test.
  if (!all && !HasRoomFor(*recipes.CombineTarget, recipes.CombineNeedCnt)) return UI::FloatingMessage("NoCombineSpace");
  // Combine takes nothing but the callback, so the flag on the card has to be set before it.
  curCard->combineAll = all;
  curCard->Combine(Bind(this, &Panel_ItemOperation::OnCombine));
}

void Panel_ItemOperation::OnCombine(const PKS_ZC_ITEM_COMBIN& m) {
  if (m.result != PKS_ZC_ITEM_COMBIN::RESULT::SUCCESS) return;
  // A success changes what the player owns, so the page is filled again; a failure leaves it as it
  // was.
  Refill();
  UI::TradeSucceeded(TRADE_TYPE::CombineSuccess(), SOUND_PATH::GetReward);
}
