/*
 * Lets the player bless the family for gold or diamonds and release frozen contribution for
 * diamonds. Two constant descriptions hold what differs between the blessings, so one loop draws
 * both cards. Amounts held, including the blessings left, are read from the player's coins at each
 * redraw, and changes to them request a new one. Clicks check the price and send a request;
 * nothing is deducted here.
 */
#include "features/family/panel_family_bless.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/family/family_manager.h"
#include "features/family/family_parent.h"
#include "player/coin.h"
#include "ui/purchase.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_FamilyBless)

namespace {

// One way to bless: its card, the coin it costs, the coin type that counts the blessings left, and
// the config columns to read.
struct Blessing {
  const char *card, *button;
  CurrenciesType coin, counter;
  const char *totalColumn, *costColumn, *gainColumn;

  int Left() const { return PLAYER::HeldCoin(counter); }
  int Total() const { return ConstConfig().GetInt(totalColumn); }
  Row Next() const {  // the last row when none is left
    // Rows count the blessings used, starting at 1. With a total of 3, three left give row 1, one
    // left gives row 3, and none left is raised to 1 and gives row 3 too. The inner max keeps the
    // upper bound of clamp from falling below the lower one when the total is 0.
    return DataListManager::inst.GetData("FamilyBlessRest", Total() - std::clamp(Left(), 1, std::max(1, Total())) + 1);
  }
  int Cost() const { return Next().GetInt(costColumn); }
};
constexpr Blessing GoldBlessing{
    "Gold", "Sprite_DailyBless", CurrenciesType::GOLD, CurrenciesType::FamilyBlessGold, "DailyBlessTotal",
    "gold", "goldContributeAdd"};
constexpr Blessing DiamondBlessing{
    "Diamond", "Sprite_DiamondBless", CurrenciesType::Diamond, CurrenciesType::FamilyBlessDiamond, "DiamondBlessTotal",
    "diamond", "diamondContributeAdd"};

// Finds the first row whose range is above the frozen amount and takes its cost. With ranges 100
// and 200, a frozen amount of 100 isn't below the first and gets the second row's cost. Beyond the
// last range the last cost stays, and an empty table gives 0.
int UnfreezingCost() {
  int cost = 0;
  for (Row row : *DataListManager::inst.GetDataList("FamilyBlessUnlock")) {
    cost = row.GetInt("cost");
    if (PLAYER::HeldCoin(CurrenciesType::FamilyFreezeContribution) < row.GetInt("range")) break;
  }
  return cost;
}

}  // namespace

void Panel_FamilyBless::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  Clicks({{"Close", &Panel_FamilyBless::OnButtonClose},
          {"Unlock", &Panel_FamilyBless::OnUnlockClick},
          {"Gold/Sprite_DailyBless", &Panel_FamilyBless::OnGlodBlessClick},
          {"Diamond/Sprite_DiamondBless", &Panel_FamilyBless::OnDiamondBlessClick}});
  Follow(RefreshTimer::Resets);
}

void Panel_FamilyBless::OnOpen() {
  using enum CurrenciesType;
  FamilyParent::MakeWayFor(*this);
  RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::FamilyBlessGoldRest);
  RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::FamilyBlessDiamondRest);
  const auto redraw = Bind(this, [this](int, int) { Invalidate(); });  // in the next frame, when the value is stored
  // Spending and earning both change these counters, so the cards follow the coins instead of the
  // reply to a blessing.
  for (auto counter : {FamilyBlessGold, FamilyBlessDiamond, FamilyContribution, FamilyFreezeContribution})
    PLAYER::RegisterCoinTask(counter, redraw, object->Id());
  Invalidate();
}

void Panel_FamilyBless::OnInvalidate() {
  for (const Blessing& kind : {GoldBlessing, DiamondBlessing}) {
    const auto card = Child(kind.card);
    card->Find("Label_Rest")
        ->Get<Label>()
        ->SetText(Format(TEXT::LABEL("FamilyBlessRest"), Format("[ffe238]{0}[-]", kind.Left()),
                         Format("[e7d9c7]{0}[-]", kind.Total())));
    card->Find("Label_Gain")->Get<Label>()->SetText("+" + ToText(kind.Next().GetInt(kind.gainColumn)));
    card->GetBelow<PriceTag>()->Show(kind.coin, kind.Cost());
    // With none left the card still shows the last row's price and gain, but its button can't be
    // used.
    UI::SetUsable(card->Find(kind.button), kind.Left() > 0);
  }
  const int frozen = PLAYER::HeldCoin(CurrenciesType::FamilyFreezeContribution);
  Child<Label>("Label_Contribution")
      ->SetText(Format("[e7d9c7]{0}[-]", PLAYER::HeldCoin(CurrenciesType::FamilyContribution)) +
                (frozen > 0 ? Format("[52a236]({0})[-]", frozen) : ""));
  // The price of releasing is worked out only while something is frozen; otherwise the whole part
  // is hidden.
  Child("Frozen")->SetActive(frozen > 0);
  if (frozen > 0) Child<PriceTag>("Frozen/Price")->Show(CurrenciesType::Diamond, UnfreezingCost());
}

void Panel_FamilyBless::OnGlodBlessClick() {
  // The request goes out only when the check returns false; true stops the purchase. The cost is
  // read at the click, so it fits the blessings left now.
  if (!UI::CheckMoneyEnough(GoldBlessing.Cost())) FamilyManager::SendGoldBless();
}
void Panel_FamilyBless::OnDiamondBlessClick() {
  if (!UI::CheckDiamondEnough(DiamondBlessing.Cost())) FamilyManager::SendDiamondBless();
}
void Panel_FamilyBless::OnUnlockClick() {
  if (!UI::CheckDiamondEnough(UnfreezingCost())) FamilyManager::SendUnlcok();
}
