// The wonderland: a stage, a chest, a further entry and a prayer.
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/steering.h"

namespace tour {
namespace {

// A function of its own so that the checks can be given it by name and ask again until the coins
// have arrived.
int DreamCoins() { return Coins(CurrenciesType::WonderlandCoin); }

// Closes whatever the step before has left open, so each step can begin from any screen.
void OpenTheMaps() {
  CloseScreens();
  Tap("Widget_Function/Sprite_Dun");
  Tap("Panel_Battle/WonderLand");
}

// Wins one stage for 47 coins. Two entries are left afterwards, and the next step counts on from
// there.
void WinAStage() {
  const int coins = DreamCoins();
  OpenTheMaps();
  Picture("the maps", 1.5f);
  Tap("Panel_WonderLandMap/Sprite_Enter");
  Picture("the stages of a map");
  Tap("Panel_WonderLandStage/Sprite_Enter");
  WinDungeon("a stage");
  ExpectEqual("coins", DreamCoins, coins + 47);
  Picture("back at the stages", 2);
  ExpectText("Panel_WonderLandStage/Label_RestVal", "2");
}

void OpenAChestAndBuyAnEntry() {
  const int coins = DreamCoins(), diamonds = Diamonds();
  OpenTheMaps();
  Tap("Panel_WonderLandMap/Sprite_Enter");
  ExpectText("Panel_WonderLandStage/Label_Passed", "/10");  // stars are missing for the second one only
  Tap("Panel_WonderLandStage/ListItem_DungeonItem#1");
  ExpectText("Panel_DungeonItemInfo", "幻境币");
  Picture("what a currency is");
  TapOutside();
  Tap("Panel_WonderLandStage/Box1");
  Picture("a chest");
  // Tapping the chest is enough to get its 20 coins; no further button is needed.
  ExpectEqual("coins", DreamCoins, coins + 20);
  if (Sees("Panel_ForgeFast")) Tap("Panel_ForgeFast/Sprite_Close");  // the stardust is enough for new armour
  Tap("Panel_WonderLandStage/Sprite_Add");
  Tap("[确定]");
  ExpectEqual("diamonds", Diamonds, diamonds - 50);
  // One entry has been bought for 50 diamonds, so the 2 left after the first stage are now 3.
  ExpectText("Panel_WonderLandStage/Label_RestVal", "3");
}

void Pray() {
  const int gold = Gold();
  OpenTheMaps();
  Tap("Panel_WonderLandMap/Sprite_Pray");
  Tap("Panel_WonderLandPray/Sprite_Instruction");
  Picture("the rules of praying");
  Tap("Panel_WonderLandPrayDescription/close");
  Tap("Panel_WonderLandPray/Sprite_AddPrayTime");
  Picture("where prayers come from");
  Tap("Panel_WonderLandPrayPath/Sprite_Return");
  Tap("Panel_WonderLandPray/Sprite_Pray");
  Tap("Panel_WonderLandPray/Sprite_Redeem");
  Picture("a prayer", 3);  // a new one is drawn
  const std::string times = "Panel_WonderLandPray/Label_Multiple";
  // The factor counts just when its label shows an x. A reward of 3000 with x2 promises 6000, and
  // without a factor it stays 3000. Both are read after the new prayer is drawn and before it is
  // claimed.
  const int promised = NumberIn("Panel_WonderLandPray/Label_Reward") * (Sees(times + "[x]") ? NumberIn(times) : 1);
  Tap("Panel_WonderLandPray/Sprite_Claim");
  ExpectEqual("gold", Gold, gold + promised);
  ExpectText("Panel_WonderLandPray/Label_RestVal", "4");
}

// Nobody gets up again there.
void BeDefeated() {
  // A lost stage must bring no coins, so the count from before is compared once the player is
  // back.
  const int coins = DreamCoins();
  OpenTheMaps();
  Tap("Panel_WonderLandMap/Sprite_Enter");
  Tap("Panel_WonderLandStage/Sprite_Enter");
  Arrive();
  FallInBattle("Panel_DungeonFail");
  Picture("a defeat", 2);
  Arrive();  // the result closes by itself
  ExpectEqual("coins", DreamCoins, coins);
}

const Chapter chapter("wonderland", {},
                      {{"a stage", WinAStage},
                       {"a chest and an entry", OpenAChestAndBuyAnEntry},
                       {"a prayer", Pray},
                       {"a defeat", BeDefeated}});

}  // namespace
}  // namespace tour
