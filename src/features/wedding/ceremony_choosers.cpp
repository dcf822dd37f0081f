/*
 * Runs the two boxes in which wedding gifts and fireworks are bought. Each fills its three cells
 * from the wedding settings and lets Offer show as many as there are things to choose. On Sure,
 * Chosen gives the index, which also finds the price in the stored costs; AffordsAtWedding
 * compares that with the player's diamonds before the request is sent. Init or OnOpen must
 * therefore run before a click, as they store those costs.
 */
#include "features/wedding/ceremony_choosers.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/wedding/wedding_manager.h"
#include "features/wedding/wedding_schedule.h"
#include "player/currencies.h"
#include "ui/notices.h"
#include "ui/rewards.h"
#include "ui/ui.h"

COMPONENT(Panel_WeddingSelectHostItem)
COMPONENT(Panel_ChooseFirework)

static constexpr int kWeddingChoices = 3;

bool AffordsAtWedding(std::string_view cost) {
  // Holding exactly the price is enough. This only compares; nothing is deducted here.
  const bool enough = PLAYER::HeldCoin(CurrenciesType::Diamond) >= WeddingManager::PriceIn(cost);
  if (!enough) UI::FloatingBox(TEXT::LABEL("DiamondNotEnough"));
  return enough;
}

// The cells of the things that lie in a choice are toggles, too, but stand alone.
std::vector<Ref<Toggle>> WeddingChooser::Choices() const {
  std::vector<Ref<Toggle>> choices;
  for (auto& toggle : object->AllBelow<Toggle>(true))
    if (toggle->group != 0) choices.push_back(toggle);
  return choices;
}

void WeddingChooser::Offer(int count) {
  // With a count of 2, the first two choices are shown and the third is hidden. With 0, the first
  // is marked but hidden, and Chosen answers -1.
  for (int i = 0; auto& choice : Choices()) {
    choice->object->SetActive(i < count);
    choice->SetSilently(i++ == 0);
  }
}

int WeddingChooser::Chosen() const {
  for (int i = 0; auto& choice : Choices()) {
    // A hidden toggle may still be marked, so both are asked. Those passed over are counted, which
    // keeps the index equal to the place in the lists.
    if (choice->object->Active() && choice->Value()) return i;
    ++i;
  }
  return -1;
}

// --- a gift

void Panel_WeddingSelectHostItem::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Sure", &Panel_WeddingSelectHostItem::OnClickSure}, {"Close", &Panel_WeddingSelectHostItem::OnButtonClose}});
}

void Panel_WeddingSelectHostItem::Init(bool isGroom, int stage) {
  using namespace WeddingManager;
  const auto labels = UI::GetUIElement<Label>(object);
  const auto items = isGroom ? GetGroomGiftList(stage) : GetBrideGiftList(stage);
  const auto icons = ListIn(isGroom ? StageAt(stage).groomGiftIcon : StageAt(stage).brideGiftIcon);
  // Kept for OnClickSure, so that the check uses the prices on display.
  cost = GetHostGiftCostList(stage);
  Offer(static_cast<int>(items.size()));
  for (int i = 0; i < kWeddingChoices; ++i) {
    const int price = PriceIn(EntryOf(cost, i));
    // The names of the widgets count differently: gift 0 has its name in Name1 and its picture in
    // Toggle1, but its price in Cost0.
    labels["Name" + ToText(i + 1)]->SetText(EntryOf(items, i));
    const std::string icon = EntryOf(icons, i);
    // Without an icon in the settings, gift 0 shows item_gift_1.
    object->FindDeep("Toggle" + ToText(i + 1))
        ->Find("icon")
        ->Get<Sprite>()
        ->SetSpriteName(icon.empty() ? "item_gift_" + ToText(i + 1) : icon);
    // Red when the player holds too little, by the same comparison as in AffordsAtWedding. The
    // gift can still be marked; the click on Sure is what stops it.
    labels["Cost" + ToText(i)]->SetText(
        PLAYER::HeldCoin(CurrenciesType::Diamond) < price ? Format("[ff0000]{0}[-]", price) : ToText(price));
  }
}

void Panel_WeddingSelectHostItem::UpdateRemainTime(std::string_view time) {
  Child<Label>("Label_RemianTime")->SetText(time);
}

void Panel_WeddingSelectHostItem::OnClickSure() {
  const int index = Chosen();
  // The index is tested first, because -1 has no price. Either way the box stays open for another
  // choice.
  if (index < 0 || !AffordsAtWedding(WeddingManager::EntryOf(cost, index))) return;
  WeddingManager::SendSelectWeddingItem(index);
  SetVisible(false);
}

// --- a firework

void Panel_ChooseFirework::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Sure", &Panel_ChooseFirework::OnClickSure},
          {"Mask", &Panel_ChooseFirework::OnButtonClose},
          {"Close", &Panel_ChooseFirework::OnButtonClose}});
}

void Panel_ChooseFirework::OnOpen() {
  fireworkCosts = WeddingManager::GetFireworkCosts();
  UpdateItems(WeddingManager::GetFireworkIDs(), fireworkCosts, WeddingManager::GetFireworkNames());
}

void Panel_ChooseFirework::UpdateItems(const std::vector<int>& ids, const std::vector<std::string>& costs,
                                       const std::vector<std::string>& names) {
  using namespace WeddingManager;
  const auto labels = UI::GetUIElement<Label>(object);
  // The names decide how many choices there are; ids and costs are matched to them by position.
  Offer(static_cast<int>(names.size()));
  for (int i = 0; i < kWeddingChoices; ++i) {
    std::vector<UI::Reward> item;
    // A cell without an id is filled with an empty list.
    if (i < std::ssize(ids)) item.push_back({ids[i], 1});
    FillRewards(object->FindDeep("Item" + ToText(i)), item, {.counts = false, .tooltips = false});
    labels["MusicName" + ToText(i)]->SetText(EntryOf(names, i));
    labels["FreDiamond" + ToText(i)]->SetText(ToText(PriceIn(EntryOf(costs, i))));
  }
}

void Panel_ChooseFirework::OnClickSure() {
  // With nothing chosen, Sure just closes the box, unlike the one for gifts; with a firework that
  // is too dear, it stays open.
  if (const int index = Chosen(); index >= 0) {
    if (!AffordsAtWedding(WeddingManager::EntryOf(fireworkCosts, index))) return;
    WeddingManager::Request_SendFirework(index);
  }
  SetVisible(false);
}
