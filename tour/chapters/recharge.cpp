// A first recharge; the veteran's VIP gifts, cards and offers; and every pack of both recharge modes.
#include "base/format.h"
#include "features/mounts/mount_list.h"
#include "features/mounts/pet_info.h"
#include "features/recharge/gift_packs.h"
#include "features/recharge/offers.h"
#include "features/recharge/vip_manager.h"
#include "practice/ledger.h"
#include "practice/numbers.h"
#include "tour/chapter.h"
#include "tour/player.h"
#include "tour/playing.h"
#include "tour/servers.h"
#include "ui/ui.h"

namespace tour {
namespace {

// Plays through paying for diamonds and claiming what it brings, checking balances, item counts,
// mounts and VIP level after the taps. Three chapters share the helpers: a newcomer's first
// payments, a veteran on server 3, and a veteran who is met with offers. The pack pages exist in
// two modes, so the helpers ask for the mode before they name a button or panel. Steps build on
// one another in the order a chapter lists them: many start on the panel that the step before left
// open, so moving one means looking at what its neighbours open and close.
void OpenPacks() { Tap(GiftPacks::IsNewRechargeMode() ? "Sprite_RechargeNew" : "Widget_Function/Sprite_Recharge"); }
std::string Packs() { return GiftPacks::IsNewRechargeMode() ? "Panel_WelfareActivityNew" : "Panel_WelfareActivity"; }
void TurnTo(PackKind kind) { Tap(Format("ListItem_WelfareActivityTog[{0}]", GiftPacks::Get(kind)->Name())); }

// The amount is the whole gain expected, bonus included. The balance is read before the tap, and
// Panel_VIP must already show its products.
void BuyProduct(const char* name, int diamonds) {
  const int before = Diamonds();
  Tap(Format("Panel_VIP/ListItem_VIPItem[{0}]", name));
  ExpectEqual("diamonds", Diamonds, before + diamonds);
}

// --- a newcomer

enum { SlimeThrone = 50027099, SnowBear = 50032099, WhiteDeer = 50035099 };
// The count is of all mounts owned so far, not of those from the last gift, so it grows from call
// to call: 1, 2, 3.
void ExpectMounts(int count, int latest) {
  ExpectEqual("mounts", PLAYER::GetMountCount, count);
  Expect("the mount of the gift", [&] {
    // The lookup may give nothing, and a mount that is found need not be owned yet, so both are
    // asked.
    auto mount = PLAYER::GetPetById(latest);
    return mount && mount->IsHave;
  });
}

void SeeTheFirstOffer() {
  practice::Give(OnServer(), practice::Experience, practice::ExperienceFor(ServerWorld(), 20));
  WaveOffNewItems();
  Tap("Widget_Function/Sprite_Discount");
  Picture("an offer to one who has never paid");
  WaitFor("Panel_Discount/Banner[90 元]");
  Tap("Panel_Discount/Sprite_P1Btn");
  ExpectText("Panel_VIP/ListItem_VIPItem[周卡]/Label_Cost", "90 元");
  Tap("Panel_VIP/close");
}

// Starts in town and ends with the packs still open, where TheFund goes on.
void FirstRecharge() {
  OpenPacks();
  Picture("the first recharge");
  Tap("Sprite_Gift1Pay");
  Picture("products");
  BuyProduct("周卡", 180);
  ExpectEqual(
      "the VIP level, whose gift the offer promises with this card", [] { return VIPManager::VIPLevel; }, 1);
  Tap("Panel_GiftPackPet/close");  // comes with that level
  ExpectText("Panel_VIP/Label_VIP", "1");
  // The same product twice: the first time it pays double, 2 * 300 = 600, and after that a tenth
  // more, 300 + 30 = 330. The two lines can't change places.
  BuyProduct("300 钻石", 600);
  BuyProduct("300 钻石", 330);
  Tap("Panel_VIP/close");
  // Counted after the purchases and right before the claim, so the three chests can only be those
  // of the gift.
  const int chests = Owned(31102);
  Tap("Sprite_Gift1Pay[领取礼包]");
  ExpectEqual(
      "chests", [] { return Owned(31102); }, chests + 3);
  ExpectMounts(1, SlimeThrone);
  WaitUntilGone("ListItem_WelfareActivityTog[首充好礼]");
}

// Doesn't open the packs itself: it needs the panel that FirstRecharge left behind, and closes it
// at the end.
void TheFund() {
  WaveOffNewItems();
  Picture("the fund", 1);
  const int diamonds = Diamonds();
  Tap("Sprite_Gift2Pay");
  ExpectEqual("diamonds", Diamonds, diamonds + 980);
  WaitUntilGone("Sprite_Gift2Pay");
  Tap(Packs() + "/close");
}

// Needs Panel_VIP to be open and leaves it on the page of privileges. Whoever wants to buy a
// product next has to tap Sprite_Return first.
void ClaimTheLevelsGift() {
  Tap("Panel_VIP/Sprite_Power");
  Tap("Panel_VIP/Sprite_Obtain");
  WaitFor("Panel_VIP/Sprite_Taken");
  WaveOffNewItems();
}

void MountsOfHighLevels() {
  Tap("Widget_Function/Sprite_VIP");
  // Doubled as a first purchase, 12960 diamonds. The four further down bring 6480 + 648 = 7128
  // each.
  BuyProduct("6480 钻石", 2 * 6480);
  Picture("a poster of the shop", 3);
  Tap("Panel_Popup/Texture");
  WaitFor("Panel_ShopSystem/ListItem_Shop15");
  Tap("Panel_ShopSystem/Sprite_AddCoin");  // the recharge comes up from under the shop
  ClaimTheLevelsGift();
  ExpectMounts(2, SnowBear);
  Picture("the gift of the fifth level", 2);
  Tap("Panel_VIP/Sprite_Return");
  for (int i = 0; i < 4; ++i) BuyProduct("6480 钻石", 6480 + 648);
  ClaimTheLevelsGift();
  ExpectMounts(3, WhiteDeer);
  CloseScreens();
}

// Comes after a restart, so level, mounts and the claimed gift must have been kept, not just
// shown.
void StillThere() {
  ExpectEqual(
      "the VIP level", [] { return VIPManager::VIPLevel; }, 10);
  ExpectMounts(3, WhiteDeer);
  OpenPacks();
  // Some tab has to be there first. On a list that is still empty, the missing first gift would
  // prove nothing.
  WaitFor("ListItem_WelfareActivityTog");
  Expect("the first gift stays taken", [] { return !Sees("ListItem_WelfareActivityTog[首充好礼]"); });
  Tap(Packs() + "/close");
}

const Chapter first("first_recharge", {.player = Newcomer},
                    {{"the first offer", SeeTheFirstOffer},
                     {"a first recharge", FirstRecharge},
                     {"the fund", TheFund},
                     {"mounts of high levels", MountsOfHighLevels},
                     Restart(),
                     {"all is kept", StillThere}});

// --- every page, with one claim on each

int Claims(const GiftPack& pack) {
  // A slot counts as often as it was claimed, and at least once if it is done. Slots with got 2,
  // with got 0 but Done, and with got 0 and Ready make 2 + 1 + 0 = 3.
  int claims = 0;
  for (auto& slot : pack.giftList) claims += std::max(slot.got, slot.state == SlotState::Done ? 1 : 0);
  return claims;
}

// Used in both modes, so it goes by the packs that the game holds and not by a list of pages. The
// panel stays open for ClaimAll.
void ClaimOnEveryPage() {
  OpenPacks();
  for (auto& pack : GiftPacks::Manager().giftPackList) {
    if (!pack->HasTab()) continue;
    TurnTo(pack->Kind());
    WaveOffNewItems();
    Picture(pack->rules.key, 1);
    // Taken per page just before the tap, as one claim must raise it by exactly one.
    const int claims = Claims(*pack);
    // Two kinds have buttons of their own; the other pages are claimed by a button that says 领取.
    if (pack->Kind() == PackKind::FirstRecharge) Tap("Sprite_Gift1Pay");
    else if (pack->Kind() == PackKind::Privilege) Tap("ListItem_WelfareActivity[贵宾 1]/Sprite_Btn");
    else Tap(Packs() + "/Sprite_Btn[领取]");
    ExpectEqual(
        pack->rules.key, [&] { return Claims(*pack); }, claims + 1);
    if (pack->Kind() == PackKind::Privilege) WaitFor("ListItem_WelfareActivity[贵宾 1]/Sprite_AlreadyBuy");
    if (pack->Kind() == PackKind::DailyCostDiamond) Tap("Panel_ShopSystem/close");  // which this claim opens
  }
}

// Goes on in the panel that ClaimOnEveryPage left open, and closes it.
void ClaimAll() {
  TurnTo(PackKind::AccumulateRecharge);
  Tap("Sprite_Gift4Get");
  Expect("all is claimed", [] { return !GiftPacks::Get(PackKind::AccumulateRecharge)->Any(SlotState::Ready); });
  TurnTo(PackKind::DailyCost);
  WaveOffNewItems();
  Tap(Packs() + "/Sprite_Info");
  Picture("rules", 2);
  Tap("Sprite_DetailOk");
  TurnTo(PackKind::SantoFund);
  Tap("ListItem_WelfareActivity#1/Sprite_Btn[购买]");
  // Read between buying and claiming, so that the ten tickets are those of the claim.
  const int tickets = Owned(50004);
  Tap("ListItem_WelfareActivity#1/Sprite_Btn[领取]");
  ExpectEqual(
      "tickets", [] { return Owned(50004); }, tickets + 10);
  Tap(Packs() + "/close");
}

// On an old server the terms last for years.
void WatchTheTimeRunOut() {
  OpenPacks();
  TurnTo(PackKind::AccumulateRecharge);
  // Texts are compared, not times, so the format of the line doesn't matter as long as two minutes
  // change it.
  const std::string line = Packs() + "/Banner/line2", left = TextOf(line);
  Wait(120);
  Expect("there is less time left than two minutes ago", [&] { return TextOf(line) != left; });
  Tap(Packs() + "/close");
}

// ClaimAll closes the packs, which is why the last step opens them anew.
const Chapter young("recharge_new", {.player = Veteran, .server = 3},
                    {{"every page", ClaimOnEveryPage},
                     {"all at once", ClaimAll},
                     {"the time left", WatchTheTimeRunOut}});

// --- the veteran of an old server

void Offers() {
  // The offers come up one behind the other: bundles, poster, discounts. Each is closed to get at
  // the next, and the last one's button leads to the packs.
  Picture("bundles");
  const int ingots = Owned(71030);
  Tap("Panel_DirectRecharge/item1/Sprite_btn");
  Tap("Panel_MessageBox/[确定]");
  ExpectEqual(
      "ingots", [] { return Owned(71030); }, ingots + 20);
  Tap("Checkbox_ShowToday");
  Tap("Panel_DirectRecharge/close");
  Picture("a poster", 3);
  Tap("Panel_Popup/close");
  Picture("discounts");
  Tap("Panel_Discount/Sprite_Btn");
  ExpectText("Panel_WelfareActivity/Banner", "每日特惠");
  Tap("Panel_WelfareActivity/close");
}

// Opens Panel_VIP and leaves it on the products, where CardsAndOrders starts buying at once.
void Levels() {
  Tap("Widget_Function/Sprite_VIP");
  Tap("Panel_VIP/Sprite_Power");
  Picture("privileges");
  const int gold = Gold();
  Tap("Panel_VIP/Sprite_Obtain");
  ExpectEqual("gold", Gold, gold + 4000);
  WaitFor("Panel_VIP/Sprite_Taken");
  for (int i = 0; i < 2; ++i) Tap("Panel_VIP/Sprite_Right");
  Picture("a level ahead", 2);
  Tap("Panel_VIP/ListItem_ItemNew#0");
  Picture("its mount", 2);
  Tap("Panel_PetPreviewNew/[确定]");
  Tap("Panel_VIP/Sprite_Return");
}

void CardsAndOrders() {
  BuyProduct("周卡", 180);
  // The card is owned now, so the same entry shows the card instead of selling it, and its OK
  // brings 50 diamonds.
  Tap("Panel_VIP/ListItem_VIPItem[周卡]");
  Picture("the week card", 4);
  const int diamonds = Diamonds();
  Tap("MsgPanel/Sprite_OK");
  ExpectEqual("diamonds", Diamonds, diamonds + 50);

  Tap("Panel_VIP/Sprite_Record");
  ExpectEqual(
      "orders", [] { return VIPManager::Records.Count(); }, 10);
  Picture("orders", 2);
  // Rows 4, 6 and 8 are dragged in turn, since more than the first ten orders are there only after
  // scrolling.
  for (int row = 4; row < 10; row += 2) Swipe(Format("ListItem_RechargeRecord#{0}", row), 0, 300);
  Expect("more orders", [] { return VIPManager::Records.Count() > 10; });
  // Counted again after the scrolling, because the button on row 9 must take away one order from
  // the longer list.
  const int orders = VIPManager::Records.Count();
  Tap("ListItem_RechargeRecord#9/Sprite_Btn");
  ExpectEqual(
      "orders", [] { return VIPManager::Records.Count(); }, orders - 1);
  Tap("Panel_VIP/close");
}

// Only looks; the claim is made in Dividend, after the clock has moved on.
void Treasure() {
  Tap("Sprite_BonusTreasure");
  Picture("the bonus treasure");
  Tap("Panel_BonusTreasure/close");
}

// Another offer comes up once the day's packs are bought.
void BuyTheDaysPacks() {
  OpenPacks();
  TurnTo(PackKind::SantoFund);
  const auto packs = GiftPacks::Get(PackKind::SantoFund);
  for (int i = 0; i < packs->giftList.Count(); ++i) {
    const std::string button = Format("ListItem_WelfareActivity#{0}/Sprite_Btn", i);
    // The state is read anew for the second question. A waiting slot is bought and then claimed,
    // one that is already paid for is only claimed, and one that is done, perhaps by ClaimAll,
    // gets neither tap.
    if (packs->giftList[i].state == SlotState::Waiting) Tap(button + "[购买]");
    if (packs->giftList[i].state != SlotState::Done) Tap(button + "[领取]");
  }
  Tap("Panel_WelfareActivity/close");
  WaveOffNewItems();
  Tap("Widget_Function/Sprite_Discount");
  ExpectText("Panel_Discount/4/ListItem_Discount#1", "今日充值满");
  Picture("what a little more brings today");
  Tap("Panel_Discount/close");
}

// Leaves the wheel open, as a restart follows in the chapter.
void TryTheWheel() {
  Picture("the wheel's poster");
  Tap("Panel_Popup/Texture");
  Picture("the wheel");
}

void Dividend() {
  // In the order in which they come up; the treasure's button is tapped once all three are gone.
  for (const std::string offer : {"Panel_DirectRecharge", "Panel_Popup", "Panel_Discount"}) Tap(offer + "/close");
  Tap("Sprite_BonusTreasure");
  const int diamonds = Diamonds();
  Picture("a dividend");
  Tap("Panel_BonusTreasure/Sprite_Btn");
  ExpectEqual("diamonds", Diamonds, diamonds + 40);
  ExpectText("Panel_BonusTreasure/Label_AlreadyGet", "已领取");
  Tap("Panel_BonusTreasure/close");
  Expect("a new day for the cards", [] { return GiftPacks::HasReward("Permanent"); });
}

void BuyAPermanentCard() {
  CloseScreens();
  Tap("Widget_Function/Sprite_VIP");
  // Three taps on one product with three results: 980 for buying it, 120 for the day, and 0 when
  // the day's diamonds are already taken. The message in between has to be closed before the
  // third.
  BuyProduct("永久卡", 980);
  BuyProduct("永久卡", 120);  // it is there now, and a tap brings the day's diamonds
  Tap("MsgPanel/Sprite_OK");
  BuyProduct("永久卡", 0);
  Picture("a permanent card");
}

const Chapter classic("recharge", {.player = Veteran, .greeted = true},
                      {{"offers", Offers},
                       {"every page", ClaimOnEveryPage},
                       {"all at once", ClaimAll},
                       {"levels", Levels},
                       {"cards and orders", CardsAndOrders},
                       {"the bonus treasure", Treasure},
                       {"the day's packs", BuyTheDaysPacks},
                       Restart(),
                       {"the wheel", TryTheWheel},
                       Restart("thu 11:00"),
                       {"a week later", Dividend},
                       {"a permanent card", BuyAPermanentCard}});

// The page is a template argument, so that each instance is a function without parameters, which
// NoWayTo can be given. Init chooses the page before the panel is shown.
template <class Screen, char page>
void ShowPage() {
  UI::GetPanel<Screen>()->Init({page});
  UI::SetVisiblePanel<Screen>(true);
}
// The name and the template arguments say the same thing twice, panel and page, and must be
// changed together.
const NoWayTo pages[] = {NoWayTo("Panel_Discount/3", ShowPage<Panel_Discount, '3'>),
                         NoWayTo("Panel_Popup/1", ShowPage<Panel_Popup, '1'>)};

}  // namespace
}  // namespace tour
