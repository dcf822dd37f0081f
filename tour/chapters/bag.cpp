// The bag and the workshop: looking at things, using, selling, combining and forging them.
#include "base/format.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/player.h"
#include "player/power.h"
#include "practice/ledger.h"
#include "practice/looks.h"
#include "practice/numbers.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/servers.h"

namespace tour {
namespace {

// Plays through the bag's screens by tapping, and compares counts of items, gold and room before
// and after. What the newcomer lacks is handed out through practice::Give, and in places the
// player's record on the server is changed directly. The steps lean on each other in the order of
// the table at the end: the armour given in ChangeArmour is the one that SellOnePiece must leave
// over, SellWhatIsPlain must spare and TakeApart destroys. Some steps open the bag themselves,
// others begin with it open.
enum {
  WornArmour = 30101,
  BetterArmour = 30103,
  PlainBoots = 30111,
  Potion = 31001,
  Chest = 31101,
  Present = 31103,
  Ruby = 64001,
  Iron = 71031,
  Fang = 72011,
  WeaponScroll = 31201,
};
constexpr int ArmourSlot = 2;

// Works from the open bag as well as from the world: the inventory button is tapped just when the
// bag isn't showing.
void LookAt(int item) {
  if (!Sees("Panel_PackageNew")) Tap("Sprite_Inventory");
  TapItem("Panel_PackageNew", item);
}

void DrinkPotions() {
  const int potions = Owned(Potion);
  Tap("Sprite_Inventory");
  Picture("the bag", 2);
  LookAt(Potion);
  Picture("a potion");
  Tap("Panel_ItemDetail/[使用]");
  Picture("how many potions");
  Tap("Panel_UseItem/Sprite_UseBtn");
  Tap("Panel_MessageBox/[确定]");
  ExpectEqual(
      "potions while nothing hurts", [] { return Owned(Potion); }, potions);
  // Hurt on the server while the panel for using potions is still up: 500 of 500 would become 50.
  // The next tap must take one to three potions, so 20 may drop to 19, 18 or 17.
  OnServer().hp = OnServer().maxHp / 10;
  Tap("Panel_UseItem/Sprite_UseBtn");
  Expect("a few potions heal it all", [&] { return Owned(Potion) < potions && Owned(Potion) >= potions - 3; });
}

void OpenAChest() {
  const int chests = Owned(Chest);
  LookAt(Chest);
  Tap("Panel_ItemDetail/Sprite_Func");
  Tap("Panel_UseItem/Sprite_UseBtn");
  Picture("what was in the chest");
  Expect("a chest is used", [&] { return Owned(Chest) < chests; });
  Expect("the bag stays open", [] { return Sees("Panel_PackageNew"); });
  Wait(3);
  CloseScreens();
  WaveOffNewItems();  // what was in it can wait
  LookAt(Present);
  Picture("something for later");
  TapOutside();
}

void ChangeArmour() {
  // This piece is still owned when SellOnePiece adds a second and sells one of the two.
  practice::Give(OnServer(), BetterArmour, 1);
  LookAt(BetterArmour);
  Picture("armour");
  TapOutside();
  LookAt(WornArmour);
  Picture("what is worn");
  Tap("Panel_EquipDetail/Sprite_Equip");
  Expect("the armour is off", [] { return !PLAYER::equipSlots[ArmourSlot]; });
  Expect("no offer lies over the bag", [] { return !Sees("Panel_EquipFast"); });
  // The offer to dress again must wait until the bag has closed, hence the check before this line
  // and the wait after it.
  CloseScreens();
  WaitFor("Panel_EquipFast");
  Picture("taken off, and offered again");
  // Ten seconds without a tap: the offer must neither run out nor put the armour on by itself.
  Wait(10);
  Expect("the offer waits for the player", [] { return !PLAYER::equipSlots[ArmourSlot] && Sees("Panel_EquipFast"); });
  Tap("Panel_EquipFast/Sprite_Equip");
  Expect("the armour is on again", [] { return PLAYER::equipSlots[ArmourSlot]; });
  Wait(3);
}

// The first tap is already on a tab of the bag, so the bag must be open when this begins.
void LookAround() {
  Tap("Panel_PackageNew/[时装]");
  Picture("things to wear for their looks");
  Tap("Panel_PackageNew/[全部]");
  LookAt(Ruby);
  Tap("Panel_ItemDetail/Sprite_GetWay");
  Picture("where a jewel can be got");
  TapOutside();
  Tap("Panel_PackageNew/Sprite_Add");
  Picture("more room");
  // The room in the bag is counted like a currency, and one purchase must add exactly one to it:
  // 50 becomes 51.
  const int bought = Coins(CurrenciesType::InventoryMaxCount);
  Tap("Panel_MessageBox/Button_Yes");
  ExpectEqual(
      "room that was bought", [] { return Coins(CurrenciesType::InventoryMaxCount); }, bought + 1);
}

// The yield isn't checked, just that there are fewer rubies than before. Combining all at once
// goes as far as its question, which is closed unanswered.
void CombineJewels() {
  const int rubies = Owned(Ruby);
  LookAt(Ruby);
  Tap("Panel_ItemDetail/Sprite_Combine");
  Picture("combining jewels");
  Tap("Panel_ItemOperation/Sprite_RandomIcon1");
  Picture("what goes in");
  TapOutside();
  Tap("Panel_ItemOperation/Sprite_RandomIcon2");
  Picture("what comes out");
  TapOutside();
  Tap("Panel_ItemOperation/Sprite_Third");
  Tap("Panel_ItemOperation/Sprite_RandomCombine");
  Picture("combined");
  Expect("rubies went in", [&] { return Owned(Ruby) < rubies; });
  Tap("Panel_ItemOperation/Sprite_Tips");
  Picture("how it works");
  TapOutside();
  Tap("Panel_ItemOperation/Sprite_RandomCombineAll");
  WaitFor("Panel_RandomCombineTips");
  Picture("all at once");
  CloseScreens();
}

void Forge() {
  practice::Give(OnServer(), WeaponScroll, 1);  // as if it had been found
  WaitFor("Panel_ForgeFast");
  Picture("an offer to forge");
  Tap("Panel_ForgeFast/Sprite_Equip");
  WaitFor("Panel_EquipForge");
  Picture("what it takes");
  constexpr int OfOneKind = 100, Third = 3;
  // The integer division drops the last two digits, and 3 is added: a weapon 20117 gives 20100 and
  // then 20103.
  const int forged = practice::WeaponOf(OnServer().Job()) / OfOneKind * OfOneKind + Third;
  Tap("Panel_EquipForge/Sprite_Forge");
  WaitUntilGone("Panel_EquipForge");
  Expect("a weapon for the player is forged", [=] { return Owned(forged) == 1; });
  CloseScreens();
  practice::Give(OnServer(), {{WeaponScroll, 1}, {Iron, 10}, {Fang, 5}});
  WaitUntil("the scroll is there", [] { return Owned(WeaponScroll) == 1; });
  LookAt(Iron);
  Tap("Panel_ItemDetail/Sprite_Func");
  Picture("forging");
  Tap("Panel_ItemOperation/Sprite_Forge");
  // Two weapons means that the first one is still there; the scroll must be used up.
  Expect("another one is forged", [=] { return Owned(forged) == 2 && Owned(WeaponScroll) == 0; });
  CloseScreens();
}

// The stack is sold as a whole.
void SellAStack() {
  const auto potions = [] { return Owned(Potion); };
  const int gold = Gold(), all = potions(), price = 10 * all;
  LookAt(Potion);
  Tap("Panel_ItemDetail/Sprite_Sell");
  ExpectText("Panel_MessageBox", base::Format("×{0}，获得 {1} 金币", all, price));
  Picture("selling a stack");
  Tap("Panel_MessageBox/Button_Yes");
  ExpectEqual("gold", Gold, gold + price);
  ExpectEqual("potions", potions, 0);
  CloseScreens();
}

void SellOnePiece() {
  const int gold = Gold();
  practice::Give(OnServer(), BetterArmour, 1);
  LookAt(BetterArmour);
  Tap("Panel_EquipDetail/Sprite_Sell");
  // The price isn't known here, so the gold just has to rise. The one piece left over is needed by
  // the next two steps.
  Expect("gold", [=] { return Gold() > gold; });
  ExpectEqual(
      "armour", [] { return Owned(BetterArmour); }, 1);
  CloseScreens();
}

void SellWhatIsPlain() {
  const int gold = Gold(), boots = Owned(PlainBoots);
  Tap("Sprite_Inventory");
  Tap("Panel_PackageNew/Sprite_Sell");
  Picture("selling");
  // No piece is picked by hand. The sum that the panel shows is what the gold must grow by.
  const int price = NumberIn("Panel_ItemOperation/Label_SellGoldValue");
  Tap("Panel_ItemOperation/Sprite_SellConfirm");
  ExpectEqual("gold", Gold, gold + price);
  Expect("the spare boots are sold", [&] { return Owned(PlainBoots) == boots - 1; });
  Expect("the better armour is not", [] { return Owned(BetterArmour) == 1; });
  Tap("Panel_ItemOperation/Sprite_Close");
}

void TakeApart() {
  LookAt(BetterArmour);
  Tap("Panel_EquipDetail/Sprite_Decompose");
  Picture("taking apart");
  Tap("Panel_ItemOperation/Sprite_Combine");
  // The question may or may not come up, so it gets half a second to appear and is answered if it
  // is there.
  Wait(0.5f);
  if (Sees("Panel_MessageBox")) Tap("Panel_MessageBox/Button_Yes");
  Expect("the armour is gone", [] { return Owned(BetterArmour) == 0; });
  CloseScreens();
}

// The game puts it on by itself, and nothing is lost that was put into the old one.
void GrowIntoBetterArmour() {
  practice::Player& me = OnServer();
  PKS_ZC_ITEM& worn = *Ptr(practice::Worn(me, ArmourSlot));  // random touches may have taken it off
  auto& old = *worn.Strengthen;
  // The old piece is refined before the new one is given, so that there is something to pass on.
  // The last check looks for the same values: level 9, nine stars and one jewel.
  old.StrengthenLevel = old.StarLevel = 9;
  old.Mosaics = {Ruby};
  practice::Tell(me, worn);
  practice::Give(me, {{practice::Experience, practice::ExperienceFor(ServerWorld(), 20)}, {BetterArmour, 1}});
  const auto isOn = [] { return PLAYER::GetEquippedCard(ArmourSlot)->type_id == BetterArmour; };
  WaitUntil("the level", [] { return PLAYER::CurrentActorInfo()->level == 20; });
  WaitFor("Panel_PackageNew");
  // The weapon changes first, and the power is read after that. Otherwise the weapon's share could
  // pass for the rise that the armour has to bring.
  WaitUntil("the forged weapon is on", [old = PLAYER::equipSlots[0]] { return PLAYER::equipSlots[0] != old; });
  Wait(0.5f);
  const int power = PLAYER::Power;
  WaitUntil("the better armour is on", isOn);
  Picture("better armour, as refined as the old one", 1);
  Expect("the power has risen", [&] { return PLAYER::Power > power; });
  const auto armour = PLAYER::GetEquippedCard(ArmourSlot);
  Expect("it has all that the old one had",
         [&] { return armour->RefineLevel == 9 && armour->Star == 9 && armour->GetPassedJewelByLevel(1) == 1; });
  CloseScreens();
  Wait(8);
  Expect("nothing is left for another visit", [] { return !Sees("Panel_PackageNew"); });
}

const Chapter chapter("bag", {.player = Newcomer},
                      {{"drinking potions", DrinkPotions},
                       {"opening a chest", OpenAChest},
                       {"changing armour", ChangeArmour},
                       {"looking around", LookAround},
                       {"combining jewels", CombineJewels},
                       {"the forge", Forge},
                       {"selling a stack", SellAStack},
                       {"selling one piece", SellOnePiece},
                       {"selling", SellWhatIsPlain},
                       {"taking apart", TakeApart},
                       {"better armour", GrowIntoBetterArmour}});

}  // namespace
}  // namespace tour
