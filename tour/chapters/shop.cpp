// Buying in the shops and at the baker's, refreshing goods, trying a costume on, and exchanging diamonds.
#include "features/shop/shop.h"
#include "base/format.h"

#include "features/family/family_manager.h"
#include "player/currencies.h"
#include "tour/chapter.h"
#include "tour/player.h"
#include "tour/playing.h"
#include "tour/servers.h"

namespace tour {
namespace {

// Sends a veteran through the shops, checking after a purchase that the goods came and that the
// right sum went. Balances are read just before the taps, and what is expected is worked out from
// them, so the steps don't depend on what the veteran owns at the start. BuyPotions opens the shop
// and the steps up to FamilyShop carry on inside it; the baker and the last days of the offer are
// then visited from outside. Promotions leaves the pet unbought and buys the gift, and TheLastDays
// relies on both after the restart.
constexpr int Potion = 31001;

void OpenShop() { Tap("Widget_Function/Sprite_Shop"); }
void CloseShop() { Tap("Panel_ShopSystem/close"); }

// The number names both the button and the shop. Goods have to be there before it returns, since
// BuyTheFirst takes the first one without asking.
void GoTo(const char* button, int shop) {
  Tap(Format("Panel_ShopSystem/{0}/{1}", button, shop));
  WaitUntil("the goods", [&] { return !PLAYER::GetShop(shop)->Goods.empty(); });
}

// The first good of the shop that is shown, which must be an item.
void BuyTheFirst(int shop) {
  auto good = PLAYER::GetShop(shop)->Goods[0];
  const auto isPlain = [](auto& one) { return !IsPetGoods(one->ID()) && one->TypeForFrame() != 4; };
  // Stops changing at the first plain good that isn't owned yet. From a pet, an owned item and two
  // new items it goes to the owned one, then to the first new one, and stays. If all plain ones
  // are owned it ends on the last of them.
  for (auto& other : PLAYER::GetShop(shop)->Goods)
    if (isPlain(other) && (!isPlain(good) || good->HaveNum() > 0)) good = other;
  // CoinCnt is the balance in the currency of this good, so one function does for shops with
  // different currencies.
  const int owned = Owned(good->ID()), coins = good->CoinCnt();
  Tap(Format("Panel_ShopSystem/ListItem_Shop[{0}]", good->ItemName()));
  Tap("Panel_ShopChildren/Sprite_Buy");
  ExpectEqual(
      "what was bought of " + good->ItemName(), [&] { return Owned(good->ID()); }, owned + good->Num());
  ExpectEqual(
      "its currency", [&] { return good->CoinCnt(); }, coins - good->Price());
  WaveOffNewItems();
}

void BuyPotions() {
  const int gold = Gold(), potions = Owned(Potion);
  OpenShop();
  WaitFor("ListItem_Shop[治疗药剂]");
  Picture("items");
  Tap("ListItem_Shop[治疗药剂]");
  // The amount starts at one: 1 + 3 - 1 = 3 potions, for 3 * 120 = 360 gold.
  for (int i = 0; i < 3; ++i) Tap("Panel_ShopDetail/Sprite_Btn+");
  Tap("Panel_ShopDetail/Sprite_Btn-");
  Picture("three potions");
  Tap("Panel_ShopDetail/Sprite_Buy");
  ExpectEqual("gold", Gold, gold - 3 * 120);
  ExpectEqual(
      "potions", [] { return Owned(Potion); }, potions + 3);
  WaveOffNewItems();
}

void BuyGold() {
  const int gold = Gold(), diamonds = Diamonds();
  Tap("Panel_Resources/Sprite_goldAdd");
  Picture("gold for diamonds");
  Tap("Panel_BuyCoin/Sprite_Buy");
  ExpectEqual("diamonds", Diamonds, diamonds - 20);
  Tap("Panel_BuyCoin/Sprite_BuyRepeat");
  Picture("a series");
  Tap("Panel_BuyCoin/Sprite_Yes1");
  // Counted from the start of the step: 20 for the single purchase and 80 for the series.
  ExpectEqual("diamonds", Diamonds, diamonds - 100);
  // A lower bound, whereas the diamonds are checked to the last one.
  Expect("gold has come", [&] { return Gold() >= gold + 50000; });
  Picture("gold that was bought", 3);
  Tap("Panel_BuyCoin/Sprite_Close");
}

void Promotions() {
  GoTo("TabGroup", SHOP::Promotion);
  Picture("promotions");
  const int diamonds = Diamonds();
  // These are sums so far, not prices: 40, then 40 + 60 = 100, then 100 + 80 = 180.
  for (int paid : {40, 100, 180}) {  // the second costs half as much again, the third twice as much
    Tap("ListItem_Shop15[高级精炼石]");
    if (paid == 100) Picture("a rising price");
    Tap("Panel_ShopDetail/Sprite_Buy");
    ExpectEqual("diamonds", Diamonds, diamonds - paid);
    WaveOffNewItems();
  }
  ExpectText("ListItem_Shop15[高级精炼石]/Price", "80");  // it is sold out, not free
  Tap("ListItem_Shop15[降临包]");
  Picture("a pet on offer");
  Tap("Panel_GiftPackPet/close");

  Tap("ListItem_Shop15[成长礼盒]");
  Picture("a gift on offer");
  // Read before the purchase, as the gold expected below comes from two claims together.
  const int stones = Owned(71000), gold = Gold();
  Tap("Panel_GiftPack/Sprite_Buy");
  ExpectEqual(
      "stones", [] { return Owned(71000); }, stones + 20);
  WaveOffNewItems();
  // The second part can be taken only when enough has been spent. Once it is taken, both the panel
  // and the offer have to go.
  WaitFor("Panel_GiftPack/[累计消费达成]");
  Tap("Panel_GiftPack/Sprite_Btn");
  ExpectEqual("gold of the gift and of the diamonds spent", Gold, gold + 150000);
  WaitUntilGone("Panel_GiftPack");
  WaitUntilGone("ListItem_Shop15[成长礼盒]");
  Expect("the shop keeps its money bar", [] { return Sees("Panel_Resources"); });
  WaveOffNewItems();
}

void EveryShop() {
  for (int shop : {SHOP::Gem, SHOP::Reel1}) {
    GoTo("BtmGrid", shop);
    Picture(shop == SHOP::Gem ? "jewels" : "scrolls", 2);
    BuyTheFirst(shop);
  }
  // These are tabs within the scrolls, so they come after Reel1, the last shop of the loop above.
  for (int shop : {SHOP::Reel2, SHOP::Reel3, SHOP::Reel4}) {
    GoTo("TabGroup", shop);
    BuyTheFirst(shop);
  }
  for (int shop : {SHOP::Wonderland, SHOP::Challenge, SHOP::Camp}) {
    GoTo("BtmGrid", shop);
    BuyTheFirst(shop);
  }
  Picture("sold out", 2);
}

// Works on the shop that EveryShop showed last. Something was just bought there, so there is a
// sold-out mark to lose.
void Refresh() {
  const int diamonds = Diamonds();
  Tap("Panel_ShopSystem/Sprite_Refresh");
  Picture("other goods");
  Tap("Panel_MessageBoxInfo1/[确定]");
  ExpectEqual("diamonds", Diamonds, diamonds - 10);
  Expect("nothing is sold out", [] { return !Sees("ListItem_Shop/Sprite_State"); });
  Tap("Panel_ShopSystem/Sprite_AddCoin");
  Picture("how to earn it");
  PressBack();
}

void TryOnACostume() {
  // The server's record decides. The costume for the other sex is tried first and must be refused,
  // then the fitting one is bought.
  const bool isMan = OnServer().Job().Text("Gender") == "m";
  const int costume = isMan ? 30421 : 30422;
  if (!Sees("Panel_ShopSystem")) OpenShop();
  GoTo("BtmGrid", SHOP::Fashion);
  Picture("fashion");
  GoTo("TabGroup", SHOP::FashionCostume);
  Tap(isMan ? "ListItem_Shop[春日礼服（女）]" : "ListItem_Shop[春日礼服（男）]");
  TapAndRead("Panel_ShopPreview/Sprite_Buy", "[性别不符，不能使用]");
  Tap("Panel_ShopPreview/Sprite_Close");
  Tap(isMan ? "ListItem_Shop[春日礼服（男）]" : "ListItem_Shop[春日礼服（女）]");
  Picture("a costume tried on");
  Tap("Panel_ShopPreview/Sprite_Buy");
  Tap("Panel_MessageBox/[确定]");
  // Rounded up to whole batches of 500. With 1200 coins, 5600 are missing, and 6099 / 500 gives 12
  // batches, or 6000 coins. It counts on having fewer than 6800.
  const int coins = Coins(CurrenciesType::FashionCoin), batches = (6800 - coins + 499) / 500;
  // Starts at 1 because the panel already offers one batch.
  for (int i = 1; i < batches; ++i) Tap("Panel_FashionBuy/Sprite_Add");
  Picture("fashion coins");
  Tap("Panel_FashionBuy/Sprite_Ok");
  ExpectEqual(
      "fashion coins", [] { return Coins(CurrenciesType::FashionCoin); }, coins + 500 * batches);
  const int costumes = Owned(costume);
  // The first tap on this button only led to buying coins; this one buys the costume.
  Tap("Panel_ShopPreview/Sprite_Buy");
  ExpectEqual(
      "costumes", [&] { return Owned(costume); }, costumes + 1);
  WaveOffNewItems();
}

void FamilyShop() {
  Tap("Panel_ShopSystem/BtmGrid/13");
  // Without a family, -1, the shop answers with a message instead of goods. Either way the shop is
  // closed, as the next step walks through the town.
  if (FamilyManager::RealTimeFamilyId == -1) WaitFor("[请先加入家族]");
  else Picture("the family's shop", 2);
  CloseShop();
}

void AtTheBakers() {
  TalkTo("面包师 小麦", "Panel_Interaction_Info");
  // CanTap is asked once, so the panel gets a second to show its buttons.
  Wait(1);
  if (!CanTap("Panel_Interaction_Info/[买卖]")) {  // a quest comes to its end there first
    HearOut();
    TalkTo("面包师 小麦", "Panel_Interaction_Info");
  }
  Tap("Panel_Interaction_Info/[买卖]");
  WaitFor("Panel_ShopNew/ListItem_Shop[羽毛帽]");
  const int coins = Coins(CurrenciesType::FashionCoin);
  Tap("Panel_ShopNew/Sprite_AddCoin");
  Picture("the exchange");
  Tap("Panel_BuyCoin/Button_Yes");
  ExpectEqual(
      "fashion coins", [] { return Coins(CurrenciesType::FashionCoin); }, coins + 500);
  // The other shelf of the same shop, with the potions; here one is bought, the amount that the
  // panel starts with.
  Tap("Panel_ShopNew/Sprite_Toggle1");
  WaitFor("Panel_ShopNew/ListItem_Shop[治疗药剂]");
  Picture("at the baker's", 2);
  const int potions = Owned(Potion);
  Tap("Panel_ShopNew/ListItem_Shop[治疗药剂]");
  Tap("Panel_ShopDetail/Sprite_Buy");
  ExpectEqual(
      "potions", [] { return Owned(Potion); }, potions + 1);
  Tap("Panel_ShopNew/close");
}

// The pet's offer ends within two days now.
void TheLastDays() {
  WaveOffNewItems();
  // At the entry the tip came and went behind the offers; it comes again in the next zone.
  Tap("Panel_MiniMap/Sprite_WorldMap");
  Tap("Panel_WorldMap/Map_2");
  Tap("Panel_WorldMap/SubMenu/[雾松林]");
  Arrive();
  WaitFor("ListItem_ShopTip");
  // Taken quickly, because the tip doesn't stay and is tapped next.
  Picture("a sale ends", 0.2f);
  Tap("ListItem_ShopTip/Sprite_Tip");
  // The pet's offer shows that the goods are there; only then does the absence of the gift mean
  // anything.
  WaitFor("ListItem_Shop15[降临包]");
  Expect("the gift that was bought stays away", [] { return !Sees("ListItem_Shop15[成长礼盒]"); });
  const int diamonds = Diamonds();
  Tap("ListItem_Shop15[降临包]");
  Tap("Panel_GiftPackPet/Sprite_Buy");
  ExpectEqual("diamonds", Diamonds, diamonds - 288);
  CloseShop();
}

// The restart moves the clock to the last days of the offer and closes what was open, so
// TheLastDays finds its own way back to the shop through the tip.
const Chapter chapter("shop", {.player = Veteran},
                      {{"buying potions", BuyPotions},
                       {"gold from the money bar", BuyGold},
                       {"promotions", Promotions},
                       {"every shop", EveryShop},
                       {"a refresh", Refresh},
                       {"a costume", TryOnACostume},
                       {"the family's shop", FamilyShop},
                       {"at the baker's", AtTheBakers},
                       Restart("sat 12:00"),
                       {"the last days of an offer", TheLastDays}});

// The refresh above is confirmed in Panel_MessageBoxInfo1, not in this dialog.
const NoWayTo refreshDialog("Panel_ShopRefreshDialog");

}  // namespace
}  // namespace tour
