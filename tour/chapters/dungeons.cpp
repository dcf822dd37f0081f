// The veteran's dungeons: one in the wood, sweeps, a chest, those for gold, experience and treasure, the hunting
// ground.
#include "base/format.h"
#include "features/dungeons/dungeon_info.h"
#include "hud/auto_hunt.h"
#include "practice/ledger.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/servers.h"

namespace tour {
namespace {

using Coin = CurrenciesType;
enum { SweepTicket = 50004, RefiningStone = 71000 };

// A function of its own, so that ExpectEqual can read the value again until it fits.
int Stamina() { return Coins(Coin::Physical); }

// Rows are counted from 0, so #1 is the second area. It ends with the area's dungeons in sight,
// where its callers go on.
void OpenTheWood() {
  CloseScreens();
  Tap("Widget_Function/Sprite_Dun");
  Tap("Panel_Battle/Single");
  Tap("Panel_DungeonStage/ListItem_DungeonStages#1");
}

void FightInTheWood() {
  const int gold = Gold(), stones = Owned(RefiningStone);
  OpenTheWood();
  Picture("the second area", 2);
  Tap("Panel_DungeonStage/ListItem_Dungeon#0");
  Picture("before the entry");
  Tap("Panel_DungeonEntry/ListItem_DungeonItem#2");
  WaitFor("Panel_DungeonItemInfo");
  Picture("who rules there");
  TapAt(0.3f, 0.7f);  // on the window, whatever the shape of the screen
  Tap("Panel_DungeonEntry/Sprite_Entry");
  WinDungeon("in the wood");
  // These are lower bounds: from 5000 gold, 6101 would pass and 6100 wouldn't, and one more stone
  // is enough.
  Expect("reward and loot have arrived", [&] { return Gold() > gold + 1100 && Owned(RefiningStone) > stones; });
}

// This battle is the game's own: it goes on while the server takes the player back.
void LoseTheConnectionInAFight() {
  OpenTheWood();
  Tap("Panel_DungeonStage/ListItem_Dungeon#1");
  Tap("Panel_DungeonEntry/Sprite_Entry");
  // This is arranged before the fight because WinDungeon keeps the tour busy until the fight is
  // over. The stream is closed from the server's side while the battle is running.
  ServerWorld().After(8, [] { Ptr(OnServer().guest)->stream->Close(); });
  WinDungeon("in the pit");
}

// A result can't be closed, and a player who tries doesn't mean to leave the game.
void PressBackOverTheResult() {
  OpenTheWood();
  Tap("Panel_DungeonStage/ListItem_Dungeon#0");
  Tap("Panel_DungeonEntry/Sprite_Entry");
  // The fight is led here rather than by WinDungeon's own way, because the back key must be
  // pressed while the result is on the screen.
  WinDungeon("", [] {
    if (!PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
    WaitUntil("the end of the dungeon", IsDungeonOver, 400);
    Wait(2);
    PressBack();
    // An absent panel satisfies the check at once, so a question gets half a second to appear
    // first. Without this wait the check would prove nothing.
    Wait(0.5f);
    Expect("nobody asks whether to quit", [] { return !Sees("Panel_Quit"); });
  });
}

// The server restarts: in the middle of a fight, and just when the victory is reported.
void LoseTheServerInAFight() {
  // Leaving the dungeon mode counts as the victory, which comes before the result has been dealt
  // with.
  const auto isWon = [] { return !PLAYER::IsInDungeonMode(); };
  for (const bool atTheEnd : {false, true}) {
    // Read anew in each round, or the reward of the first round would let the second one pass.
    const int gold = Gold();
    OpenTheWood();
    Tap("Panel_DungeonStage/ListItem_Dungeon#0");
    Tap("Panel_DungeonEntry/Sprite_Entry");
    WinDungeon("", [&] {
      if (!PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
      if (atTheEnd) WaitUntil("the victory", isWon, 400);
      else Wait(8);
      StopServers();
      Wait(3);
      // One comparison covers both rounds: in the middle of the fight the sign must be absent,
      // since the battle goes on without a server, and after the victory it must be there.
      Expect("the sign says when there is nothing to play", [&] { return Sees("Panel_Wait") == atTheEnd; });
      // The servers have to run again before this function ends, as the rest of WinDungeon and the
      // reward need them.
      StartServers();
    });
    Expect("the reward has arrived", [&] { return Gold() > gold + 1000; });
  }
}

// The button sweeps ten times here, whatever its name says. That costs 10 tickets and 50 stamina,
// 5 for each sweep, and brings exactly 11000 gold.
void Sweep() {
  const int tickets = Owned(SweepTicket), stamina = Stamina(), gold = Gold();
  OpenTheWood();
  Tap("Panel_DungeonStage/ListItem_Dungeon#0");
  Tap("Panel_DungeonEntry/Sprite_WipeThree");
  Picture("ten sweeps", 12);
  ExpectEqual(
      "tickets", [] { return Owned(SweepTicket); }, tickets - 10);
  ExpectEqual("stamina", Stamina, stamina - 50);
  ExpectEqual("gold", Gold, gold + 10 * 1100);
}

void FetchTickets() {
  constexpr int Few = 8;
  // With 40 tickets, 32 would be paid. The 8 that stay are fewer than the ten sweeps ask for, so
  // the tap on the sweep leads to the day's tickets instead.
  Expect("most tickets go", [] { return practice::Pay(OnServer(), SweepTicket, Owned(SweepTicket) - Few); });
  // The payment happens on the server, and the game must have heard of it before the sweep is
  // tried.
  WaitUntil("few are left", [] { return Owned(SweepTicket) == Few; });
  OpenTheWood();
  Tap("Panel_DungeonStage/ListItem_Dungeon#0");
  Tap("Panel_DungeonEntry/Sprite_WipeThree");
  Tap("Panel_ActivityReward/Sprite_Btn");
  WaitUntilGone("Panel_ActivityReward");
  Expect("the day's tickets have come", [] { return Owned(SweepTicket) > Few; });
  ExpectText("Panel_DungeonEntry/Label_TicketsCnt", Format("x{0}", Owned(SweepTicket)));
}

// Three are earned, and the last one opens them all.
void OpenTheChests() {
  const int diamonds = Diamonds();
  OpenTheWood();
  Tap("Panel_DungeonStage/Box3");
  Picture("the chests", 2);
  // The three chests hold 20, 40 and 60, so one tap must bring 120 diamonds.
  ExpectEqual("diamonds", Diamonds, diamonds + 20 + 40 + 60);
}

void RenewAnEliteStage() {
  const int diamonds = Diamonds();
  OpenTheWood();
  Tap("Panel_DungeonStage/Tab2");
  Tap("Panel_DungeonStage/ListItem_DungeonStages#0");
  Tap("Panel_DungeonStage/ListItem_Dungeon#0");
  // Entries must be used before they can be renewed. Afterwards the label has to show all three
  // again, for 20 diamonds.
  Tap("Panel_DungeonEntry/Sprite_WipeThree");
  Wait(5);
  Tap("Panel_DungeonWipeRes/Sprite_Close");
  Tap("Panel_DungeonEntry/Sprite_Rest");
  Picture("new entries for diamonds");
  Tap("[确定]");
  ExpectEqual("diamonds", Diamonds, diamonds - 20);
  ExpectText("Panel_DungeonEntry/Label_RestTimeVal", "3/3");
}

// The kind is both a part of the button's path and the name of the pictures. The prize is a
// function because it is read before and after the run. One entry is bought and one used: 2
// entries become 3 and then 2 again.
void WinBenefit(const std::string& kind, Coin entries, const std::function<int()>& prize, int least) {
  const int before = prize(), left = Coins(entries);
  CloseScreens();
  Tap("Widget_Function/Sprite_Dun");
  Tap("Panel_Battle/Benefit");
  // All three kinds share this page, so one picture of it is enough.
  if (kind == "Gold") Picture("the three benefits");
  Tap("Panel_BenefitDungeon/" + kind);
  Picture(kind + ", its stages");
  Tap("Panel_BenefitDungeonItem/Sprite_Add");
  Tap("Panel_MessageBoxInfo1/Button_Yes");
  ExpectEqual(
      "entries with the one that was bought", [&] { return Coins(entries); }, left + 1);
  Tap("Panel_BenefitDungeonItem/ListItem_BenefitDungeonItem#3");
  Tap("Panel_DungeonEntry/Sprite_Rule");
  Picture(kind + ", its rules");
  Tap("Panel_DungeonDetailInfo/close");
  Tap("Panel_DungeonEntry/Sprite_Entry");
  WinDungeon(kind);
  Tap("Panel_BenefitDungeonItem/Sprite_Close");  // the list is there again
  ExpectTheWorld("when the list of " + kind + " is closed");
  ExpectEqual(
      "entries", [&] { return Coins(entries); }, left);
  Expect("its prize has arrived", [&] { return prize() >= before + least; });
}
// The list of another dungeon still opens after a run.
void UseATreasureKey() {
  constexpr int Key = 31302;
  Tap("Sprite_Inventory");
  TapItem("Panel_PackageNew", Key);
  Tap("Panel_ItemDetail/Sprite_Func");
  WaitFor("Panel_TeamNormalDungeon");
  // Only the opening of the list is tried: no run is begun.
  CloseScreens();
}
void WinGold() { WinBenefit("Gold", Coin::CoinDungeonCount, Gold, 140000); }
void WinExperience() {
  WinBenefit(
      "Exp", Coin::ExpDungeonCount, [] { return Coins(Coin::Exp); }, 35000);
}
void WinTreasure() {
  WinBenefit(
      "Treasure", Coin::TreasureDungeonCount, [] { return Owned(64004); }, 1);
}

void Hunt() {
  const int experience = Coins(Coin::Exp);
  CloseScreens();
  Tap("Widget_Function/Sprite_WorldMap");
  Picture("what there is to do");
  Tap("Panel_EnterWorldMap/[自在猎场]");
  Picture("the question");
  Tap("[确定]");
  Arrive();
  if (!PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
  Picture("the hunting ground", 15);
  Tap("Sprite_OnHook");
  // The hunt's own counter tells of the boss: it has fallen when KillStage stands at 3.
  WaitUntil(
      "the boss has fallen", [] { return Coins(Coin::KillStage) == 3; }, 90);
  Picture("the next herd", 12);
  Tap("Widget_LeaveDungeon/Sprite_CheckReward");
  Picture("the bag of the hunt");
  // The bag is closed first so that the button for leaving can be reached.
  CloseScreens();
  Tap("Widget_LeaveDungeon/Sprite_LeaveDungeon");
  Tap("[退出]");
  WaitFor("Panel_DungeonRes");
  Picture("the end of the hunt", 4);
  Arrive();
  // Experience must have grown, and more than 20 of the day's hunting time must have been counted.
  Expect("the hunt has paid", [&] { return Coins(Coin::Exp) > experience && Coins(Coin::PveExpTime) > 20; });
}

// The sweep needs ten tickets, so it comes before the step that pays all but eight. The elite
// stage is swept with the tickets which that step has fetched.
const Chapter dungeons("dungeons", {},
                       {{"a dungeon in the wood", FightInTheWood},
                        {"sweeping", Sweep},
                        {"tickets for it", FetchTickets},
                        {"the chests", OpenTheChests},
                        {"renewing an elite stage", RenewAnEliteStage},
                        {"the back key", PressBackOverTheResult},
                        {"a lost connection", LoseTheConnectionInAFight},
                        {"a server that begins anew", LoseTheServerInAFight}});
const Chapter benefits("benefits", {},
                       {{"a treasure key", UseATreasureKey},
                        {"gold", WinGold},
                        {"experience", WinExperience},
                        {"treasure", WinTreasure},
                        {"hunting", Hunt}});

const NoWayTo battleEntry("Panel_BattleEntry"), dungeonMap("Panel_DungeonMap");

}  // namespace
}  // namespace tour
