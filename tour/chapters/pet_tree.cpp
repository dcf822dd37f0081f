// The pet tree: the harvest, a new pet, a new form, and a book from its empty place to ten re-rolls.
#include "features/pet_tree/pet_tree.h"

#include "features/mounts/mount_list.h"
#include "features/pet_tree/ability_book.h"
#include "features/pet_tree/panel_pet_tree_children.h"
#include "features/shop/shop.h"
#include "player/goods.h"
#include "practice/ledger.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/servers.h"
#include "ui/ui.h"

namespace tour {
namespace {

// Plays the veteran through the pet tree's screens in two chapters, reading a purse or a bag
// before the taps and comparing it afterwards. GoToTheTree opens the way for the steps, whatever
// the one before has left on the screen. In the first chapter the steps build on each other: the
// new form, the kept line of the book and ten unsaved results must outlive the restart into the
// next day. The second chapter arranges the veteran's goods on the server, or opens a pop-up
// directly, to reach screens the first one doesn't.
enum { Rooster = 50002001, MoonStag = 50001003, Essence = 61103, WolfsSecondBook = 5 };

// The currency that re-rolls of a book are paid with; WriteABook follows it from price to price.
int TreeCoins() { return Coins(CurrenciesType::WisdomValue); }
void GoToTheTree() {
  // Steps may call this with the tree already open; the long way through the talk and the mounts
  // would then fail to find its first screen.
  if (Sees("Panel_PetTree")) return;
  TalkTo("马夫 阿铃", "Panel_Interaction_Info");
  Tap("Panel_Interaction_Info/Sprite_Btn2");
  Tap("Panel_Mount/Sprite_TreeBtn");
}

void TakeTheHarvest() {
  GoToTheTree();
  Picture("the tree");
  const int coins = TreeCoins();
  Tap("Panel_PetTree/Sprite_GetAssets");
  Picture("the harvest", 2);
  Expect("the pets have brought coins", [&] { return TreeCoins() > coins; });
  Tap("Panel_PetRewards/Sprite_OK");
  // The harvest sets this flag, and TheTreeHasKeptIt expects it to be cleared on the next day.
  Expect("once a day", [] { return PetTree::IsGetEveryday(); });
  Tap("Panel_PetTree/Sprite_Help");
  Picture("help");
  Tap("Panel_PetDescription/close");
}

void ObtainATreePet() {
  GoToTheTree();
  const int essence = Owned(Essence);
  Tap("ListItem_PetTreeNode[彩羽斗鸡]/Texture_Icon");
  Picture("the next pet");
  Tap("Panel_PetGet/Sprite_AddVirtue");
  Picture("ways to virtue");
  Tap("Panel_GetMaterial/[返回]");
  Tap("Panel_PetGet/Sprite_GetPet");
  WaitUntilGone("Panel_PetGet");
  if (!Sees("ListItem_PetTreeNode[彩羽斗鸡]/StarGrid")) Mistake("its nest still asks for the price");
  Expect("the rooster has come", [] { return bool(PLAYER::GetPetById(Rooster)); });
  // The price is 15: whoever had 40 essences has 25 left.
  ExpectEqual(
      "essence", [] { return Owned(Essence); }, essence - 15);
  // This nest shows up once the rooster has come, and HarvestFromElsewhere starts from it.
  WaitFor("ListItem_PetTreeNode[樱树灵龟]");
  Picture("a new nest");
}

void HatchAForm() {
  GoToTheTree();
  Tap("ListItem_PetTreeNode#0/Form3");
  Picture("hatching");
  Tap("Panel_PetHatch/Sprite_Hatch");
  WaitFor("Panel_PetPreview");
  Picture("the new form");
  Tap("Panel_PetPreview/Sprite_Close");
  ExpectText("ListItem_PetTreeNode#0", "月冠");
  // Choosing Form2 brings the other name back to the node, so the label follows the chosen form,
  // not the newest one.
  Tap("ListItem_PetTreeNode#0/Form2");
  ExpectText("ListItem_PetTreeNode#0", "银铃");
}

void WriteABook() {
  GoToTheTree();
  // The book is fetched once and read again after each change, so the checks see what the game
  // itself holds and not just its labels.
  auto book = PetTree::AbilityBooks.At(WolfsSecondBook);
  Tap("ListItem_PetTreeNode#1/Book2");
  WaitFor("Panel_PetAbilityBook");
  Picture("a new book");
  const int diamonds = Diamonds();
  Tap("Panel_PetAbilityBook/Sprite_EnableAll");
  TapAndRead("Button_Yes", "[开启成功]");
  ExpectEqual(
      "lines", [&] { return book->OpenLines(); }, 3);
  ExpectEqual("diamonds", Diamonds, diamonds - 60);

  // Line1 on the screen is Lines[0] in the book. Its value is kept here, because the lock must
  // hold it through every re-roll below.
  const int coins = TreeCoins(), locked = book->Lines[0].Count;
  Tap("Panel_PetAbilityBook/Line1/lock");
  Tap("Panel_PetAbilityBook/Sprite_XiLian");
  // Prices add up from the same starting sum. With 1000 coins and one lock, a single re-roll
  // leaves 980, ten at once cost 180 and leave 800, and another ten leave 620. A second lock
  // doubles that to 360, which leaves 260.
  ExpectEqual("coins", TreeCoins, coins - 20);
  ExpectText("Panel_PetTree/Label_IQ", std::to_string(coins - 20));
  Picture("three lines", 1.5f);
  Tap("Panel_PetAbilityBook/Sprite_XiLian10T");
  ExpectEqual("coins", TreeCoins, coins - 200);
  Tap("ListItem_XiLian10Times#6");
  Tap("Panel_PetXiLian10Times/Sprite_Save");
  // The first result is kept before the reset, which then goes through without a question. The
  // later reset, with nothing saved, is confirmed with a yes.
  WaitUntilGone("Panel_PetXiLian10Times/Sprite_Save");
  Tap("Panel_PetXiLian10Times/Sprite_Reset");
  ExpectEqual("coins, once one was kept", TreeCoins, coins - 380);
  Tap("Panel_PetXiLian10Times/Line3/lock");
  Tap("Panel_PetXiLian10Times/Sprite_Reset");
  Tap("Button_Yes");
  ExpectEqual("coins, with two locks", TreeCoins, coins - 740);
  PressBack();  // the game asks first
  // Saying no must keep the ten results, so the seventh, #6, is waited for again. TheTreeHasKeptIt
  // takes the other answer.
  Tap("Button_No");
  WaitFor("ListItem_XiLian10Times#6");
  // A talk breaks in while the results are unsaved; they have to be there when the book is opened
  // again.
  BeSpokenTo();
  HearOut();
  GoToTheTree();
  Tap("ListItem_PetTreeNode#1/Book2");  // the results are still there
  Tap("ListItem_XiLian10Times#6");
  Picture("ten results");
  // Read off the screen before saving, then compared with Lines[1]: Attr2 is the second line, the
  // first that isn't locked.
  const int chosen = NumberIn("ListItem_XiLian10Times#6/Label_Attr2");
  Tap("Panel_PetXiLian10Times/Sprite_Save");
  ExpectEqual(
      "the second line", [&] { return book->Lines[1].Count; }, chosen);
  ExpectEqual(
      "the locked line", [&] { return book->Lines[0].Count; }, locked);
  // Carries the value over the restart, where TheTreeHasKeptIt reads it back.
  Note("second line", std::to_string(chosen));
  Tap("Panel_PetXiLian10Times/Sprite_Close");
  Tap("Panel_PetAbilityBook/Sprite_Close");

  Tap("Panel_PetTree/Sprite_Bookshelf");
  Picture("the shelf");
  Tap("ListItem_PetBookShelfItem#0/Cover");
  Tap("Panel_PetAbilityBook/Sprite_GetIQ");
  Picture("ways to wisdom");
  Tap("Panel_GetMaterial/[返回]");
  Tap("Panel_PetAbilityBook/Sprite_Close");
  Tap("Panel_PetBookShelf/Sprite_Close");
  WaitUntilGone("Panel_PetTreeChildren");
  CloseScreens();
}

void LeaveTenResults() {
  GoToTheTree();
  Tap("ListItem_PetTreeNode#1/Book2");
  Tap("Panel_PetAbilityBook/Sprite_XiLian10T");
  // Rows count from 0, so #9 is the tenth. Nothing is saved here: the second line must stay as
  // noted, and the ten must still be waiting tomorrow.
  WaitFor("ListItem_XiLian10Times#9");
}

void TheTreeHasKeptIt() {
  Expect("the new form is there", [] { return bool(PLAYER::GetPetById(MoonStag)); });
  ExpectEqual(
      "the second line", [] { return PLAYER::AbilityBooks.At(WolfsSecondBook)->Lines[1].Count; },
      std::stoi(Noted("second line")));
  Expect("there is a new harvest", [] { return !PetTree::IsGetEveryday(); });
  GoToTheTree();
  Tap("ListItem_PetTreeNode#1/Book2");
  WaitFor("ListItem_XiLian10Times#9");
  Picture("ten results of yesterday");
  PressBack();
  // Yes gives the results up and leads back to the book, whose own button for ten re-rolls shows
  // again.
  Tap("Button_Yes");
  WaitFor("Panel_PetAbilityBook/Sprite_XiLian10T");
  CloseScreens();
}

// The screen that tells where virtue comes from has the same harvest.
void HarvestFromElsewhere() {
  GoToTheTree();
  Tap("ListItem_PetTreeNode[樱树灵龟]/Texture_Icon");
  Tap("Panel_PetGet/Sprite_AddVirtue");
  Tap("Panel_GetMaterial/Sprite_Way1");
  Tap("Panel_PetRewards/Sprite_OK");
  Tap("Panel_GetMaterial/[返回]");
  Tap("Panel_PetGet/Sprite_Close");  // the tree has been open all the time
  WaitUntilGone("Panel_PetGet");
  Wait(0.5f);
  // The tree wasn't reopened after the harvest, so its button has to notice a harvest taken on
  // another screen.
  Expect("the tree's own button rests, too", [] { return !CanTap("Panel_PetTree/Sprite_GetAssets"); });
  Picture("harvested from elsewhere", 1);
  CloseScreens();
}

// The order matters: the harvest from elsewhere needs a new day, because the first step has used
// up the old one.
const Chapter treeChapter("pet-tree", {.player = Veteran},
                          {{"the harvest", TakeTheHarvest},
                           {"a new pet", ObtainATreePet},
                           {"a new form", HatchAForm},
                           {"a book", WriteABook},
                           {"ten results", LeaveTenResults},
                           Restart("fri 12:00"),
                           {"the next day", TheTreeHasKeptIt},
                           {"a harvest from elsewhere", HarvestFromElsewhere}});

// The ids run on from the first: 62001, 62002, 62003.
enum { FoxBook = 62001, BreakfastBook, DragonBook };
void CombineABook() {
  auto& me = OnServer();
  // All dragon books are taken away, so that the third place has to be filled with lesser ones.
  if (!practice::Pay(me, DragonBook, Owned(DragonBook))) throw Lost("the veteran has no book about dragons");
  practice::Give(me, FoxBook, 2);
  // Two are given and four expected, so the veteran must come with two of its own.
  ExpectEqual(
      "books about the fox", [] { return Owned(FoxBook); }, 4);
  GoToTheTree();
  Tap("ListItem_PetTreeNode#1/Book3");
  Picture("two books, and three lesser ones for the third");
  ExpectEqual(
      "materials", [] { return Count("Panel_PetCombineBook/ListItem_ItemCell"); }, 2);
  Tap("Panel_PetCombineBook/Sprite_Combine");
  WaitFor("Panel_PetAbilityBook");
  Picture("the combined book");
  // Both kinds are counted together, and exactly one book may be left over.
  ExpectEqual(
      "books", [] { return Owned(FoxBook) + Owned(BreakfastBook); }, 1);
  Tap("Panel_PetAbilityBook/Sprite_Close");
}

void LookForABookWithoutRecipe() {
  auto& me = OnServer();
  if (!practice::Pay(me, FoxBook, Owned(FoxBook))) throw Lost("the books about the fox are elsewhere");
  // Waits for the game to learn that the books are gone before tapping; Book1 should then lead to
  // where books come from.
  ExpectEqual(
      "books about the fox", [] { return Owned(FoxBook); }, 0);
  GoToTheTree();
  Tap("ListItem_PetTreeNode#2/Book1");
  WaitFor("Panel_GetMaterialNew");
  Picture("where the book comes from");
  Tap("Panel_GetMaterialNew/ListItem_GetMaterial#0/Sprite_Button");
  WaitFor("Panel_ShopSystem/ListItem_Shop");
  Tap("Panel_ShopSystem/close");
  WaitFor("Panel_PetTree");
}

// The game has no way to this pop-up. Once it is open, taps lead on.
void BuyWhatIsMissing() {
  constexpr int Row = 105, Missing = 3;
  auto shop = PLAYER::GetShop(SHOP::Items);
  shop->Open(nullptr);
  // The goods arrive some time after the shop is opened; until then FindGoods has nothing to give.
  WaitUntil("the shop's goods", [&] { return bool(shop->FindGoods(Row)); });
  auto goods = shop->FindGoods(Row);
  const int gold = Gold(), held = Owned(goods->ID());
  GoToTheTree();
  // The second number is the total needed, not the amount to buy. With 7 held it asks for 10, and
  // the pop-up should sell 3.
  UI::GetPanel<Panel_PetTreeChildren>()->OpenMatBuy(goods, held + Missing);
  Picture("a material");
  Tap("Panel_PetMatBuy/Sprite_Buy");
  Tap("Panel_PetMatBuy/Sprite_Max");
  // One more after the maximum must change nothing: the checks below allow three pieces and three
  // times the price.
  Tap("Panel_PetMatBuy/Sprite_BoxAdd");
  Picture("as many as are missing");
  Tap("Panel_PetMatBuy/Sprite_ConfirmBuy");
  ExpectEqual(
      "the material", [&] { return Owned(goods->ID()); }, held + Missing);
  ExpectEqual("gold", Gold, gold - Missing * goods->Price());
  WaitUntilGone("Panel_PetMatBuy");
}

// Combining comes first, as it counts on the fox books that the next step takes away.
const Chapter popupsChapter("pet-tree-unreached", {.player = Veteran},
                            {{"combining", CombineABook},
                             {"a book without a recipe", LookForABookWithoutRecipe},
                             {"buying", BuyWhatIsMissing}});

}  // namespace
}  // namespace tour
