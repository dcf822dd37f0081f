// Monster cards: the board, an upgrade, the handbook, and the tavern.
#include "net/messages/monster_cards.h"
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "config/data_list_manager.h"
#include "features/monster_cards/hunter_manager.h"
#include "features/monster_cards/monster_card_control.h"
#include "features/monster_cards/panel_monster_list.h"
#include "player/player.h"
#include "practice/intercept.h"
#include "practice/ledger.h"
#include "tour/chapter.h"
#include "tour/servers.h"
#include "ui/ui.h"

namespace tour {
namespace {

// An empty slot gives 0, so callers can compare plain numbers. Slots count from 0 here but from 1
// on the screen: Sprite_Equip2 is WornCard(1).
int WornCard(std::size_t slot) {
  auto& card = MonsterCardControl::equipedList[slot];
  return card ? card->ID() : 0;
}
void GoToTheBoard() {
  // The steps call this first, whichever screen the one before has left. If the board is open
  // already, there is no need to walk to the collector.
  if (Sees("Panel_MonsterCardMain")) return;
  TalkTo("卡片收藏家", "Panel_Interaction_Info");
  Tap("Panel_Interaction_Info/Sprite_Btn2");
  WaitFor("Panel_MonsterCardMain");
}

void WearACard() {
  GoToTheBoard();
  Picture("the board");
  Drag("Grid/ListItem_OgreCard[灰狼]", "Panel_MonsterCardMain/Sprite_Equip2");
  ExpectEqual(
      "the second slot", [] { return WornCard(1); }, 11003);
  Tap("Sprite_Equip2/ListItem_OgreCard");
  Picture("a card with its set");
  ExpectText("Panel_OgreDetail/Label_CardFetter", "野猪");
  Tap("Panel_OgreDetail/Sprite_BackBtn");
  Drag("Grid/ListItem_OgreCard[灯笼鬼]", "Panel_MonsterCardMain/Sprite_Equip3");  // far to the left
  Expect("the third slot is taken", [] { return WornCard(2) != 0; });
  // The drag went sideways across the row and must not have scrolled it, or the card for the next
  // drag would be out of reach.
  Expect("the row lies as before", [] { return CanTap("Grid/ListItem_OgreCard[史莱姆王]"); });
  // The wolf still lies in this slot, so the game asks first. Only after the yes does the new card
  // replace it, and the wolf has to turn up in the grid again.
  Drag("Grid/ListItem_OgreCard[史莱姆王]", "Panel_MonsterCardMain/Sprite_Equip2");
  Picture("the slot is taken");
  Tap("Button_Yes");
  ExpectEqual(
      "the second slot", [] { return WornCard(1); }, 15006);
  WaitFor("Grid/ListItem_OgreCard[灰狼]");
  // Dropping a worn card on the list takes it off. The first slot is then empty for the button
  // that fills the slots by itself.
  Drag("Sprite_Equip1/ListItem_OgreCard", "Panel_MonsterCardMain/Scroll View");
  ExpectEqual(
      "the first slot", [] { return WornCard(0); }, 0);
  // The button has to put the best card first, though it was in the second slot until now.
  // TheCardsAreKept looks for the same card there after the restart.
  Tap("Panel_MonsterCardMain/Sprite_OneEquip");
  ExpectEqual(
      "the best card", [] { return WornCard(0); }, 15006);
  Tap("Panel_MonsterCardMain/Sprite_CheckAgree");
  Picture("what is worn");
  Tap("Panel_Agreement/Sprite_BackBtn");
}

void UpgradeACard() {
  GoToTheBoard();
  Tap("Panel_MonsterCardMain/[绿色]");
  Tap("Grid/ListItem_OgreCard[蹦蹦菇]");
  Tap("Panel_OgreDetail/Sprite_Btn2");
  Picture("the next stage");
  Tap("Panel_MonsterCardUpgrade/Sprite_UpgradeBtn");
  WaitFor("Panel_LevelAfter");
  Picture("upgraded");
  ExpectEqual(
      "the new stage", [] { return MonsterCardControl::GetTotalCnt(6004); }, 1);
  Tap("Panel_LevelAfter/Sprite_BackBtn");
  // This button chooses the cards itself. The first tap raises the boar and uses up the
  // experience, so the second can only be answered with a message.
  Tap("Panel_MonsterCardMain/Sprite_OneReInforce");
  ExpectEqual(
      "the boar's new stage", [] { return MonsterCardControl::GetTotalCnt(9002); }, 1);
  TapAndRead("Panel_MonsterCardMain/Sprite_OneReInforce", "[还没有攒够经验]");
}

// Each card counts one plus its experience, so the sum grows whether a pack brings a new card or
// adds to one already held. Cards with 0, 2 and 5 make 3 + 7 = 10.
int CardsAndExperience() {
  int sum = 0;
  for (auto& card : MonsterCardControl::AllCards()) sum += 1 + card->Exp;
  return sum;
}

// The handbook sends the player to the elite dungeons, whose packs hold cards.
void FindMoreCards() {
  constexpr int RarePack = 31122;
  GoToTheBoard();
  Tap("Panel_MonsterCardMain/Sprite_HandBook");
  Tap("Panel_HandBook/ListItem_OgreCard[灰狼]");
  Tap("Panel_OgreDetail/Sprite_Btn1");
  Picture("ways to cards");
  Tap("Panel_GetMaterial/Sprite_MonsterCardWay1");
  Picture("the elite dungeons");
  Tap("Panel_DungeonStage/ListItem_DungeonStages#0");
  Tap("Panel_DungeonStage/ListItem_Dungeon#0");
  Picture("a pack among the rewards");
  CloseScreens();
  // Counted only now, right before the pack is opened, so that nothing but its contents can
  // account for the difference.
  const int before = CardsAndExperience();
  Tap("Sprite_Inventory");
  TapItem("Panel_PackageNew", RarePack);
  Tap("Panel_ItemDetail/[使用]");
  Tap("Panel_UseItem/Sprite_UseBtn");
  Picture("what the packs held");
  Expect("the cards have come", [&] { return CardsAndExperience() > before; });
  CloseScreens();
}

void LeaveBeforeTheTavernIsReady() {
  GoToTheBoard();
  Tap("Panel_MonsterCardMain/Sprite_HandBook");
  Tap("Panel_HandBook/Sprite_HunterBtn");
  // Pressed at once, without waiting for Panel_Hunter as VisitTheTavern does: the point is to
  // leave while the tavern is still being prepared.
  PressBack();
  WaitUntil("the tavern is gone", [] { return !HunterManager::IsHunter(); });
  // Asked only after the tavern has gone, when a panel that came late or a wait nobody ended would
  // show.
  Expect("no wait is left, and nothing has opened", [] { return !Sees("Panel_Wait") && !Sees("Panel_Hunter"); });
  CloseScreens();
}

void VisitTheTavern() {
  GoToTheBoard();
  Tap("Panel_MonsterCardMain/Sprite_HandBook");
  Picture("the handbook");
  Tap("Panel_HandBook/Sprite_HunterBtn");
  WaitFor("Panel_Hunter");
  Picture("the tavern", 1);
  // All the prices below are checked against these two numbers, so they are read before the first
  // purchase.
  const int gold = Gold(), diamonds = Diamonds();
  Tap("Panel_Hunter/Sprite_Buy");
  PressBack();  // not before the card is there
  WaitFor("Panel_Hunter/GetCardSlot");
  Picture("a card is bought");
  ExpectEqual("gold", Gold, gold - 500);
  WaitUntilGone("Panel_Hunter/GetCardSlot");
  // Setting the counter on the server saves buying 99 trades. The game must have heard of it
  // before the next tap, as the number decides what that tap leads to: at 99 it points to the
  // privileges, at 0 it asks whether to buy.
  practice::SetCounter(OnServer(), static_cast<int>(CurrenciesType::HunterBuyFreq), 99);
  ExpectEqual(
      "trades bought today", [] { return Coins(CurrenciesType::HunterBuyFreq); }, 99);
  Tap("Panel_Hunter/Sprite_AddCnt");
  Tap("[查看特权]");
  Tap("Panel_VIP/close");
  practice::SetCounter(OnServer(), static_cast<int>(CurrenciesType::HunterBuyFreq), 0);
  ExpectEqual(
      "trades bought today", [] { return Coins(CurrenciesType::HunterBuyFreq); }, 0);
  Tap("Panel_Hunter/Sprite_AddCnt");
  Tap("Button_Yes");
  ExpectText("Panel_Hunter/Label_TradeCnt", "5");
  Tap("Panel_Hunter/Sprite_Invitate");
  Expect("a hunter is invited", [] { return HunterManager::isIgnoreTradeCnt; });
  Picture("an invited hunter", 2);
  // The first invitation still stands, so a second must be refused. The sum of diamonds below
  // would show if it had been paid for.
  TapAndRead("Panel_Hunter/Sprite_Invitate", "[请来的猎人还在等你]");
  Tap("Panel_Hunter/Sprite_Box");
  Picture("the box");
  Tap("Panel_HunterBox/Sprite_Refresh");
  // The added trade, the invitation and the other cards make 80 diamonds together. The card from
  // the box brings it to 110.
  ExpectEqual("diamonds for other cards", Diamonds, diamonds - 10 - 50 - 20);
  Tap("Panel_HunterBox/Sprite_Buy");
  ExpectEqual("diamonds", Diamonds, diamonds - 10 - 50 - 20 - 30);
  Tap("Panel_HunterBox/Sprite_Close");
  Tap("Panel_Hunter/Sprite_Return");
  Tap("Panel_MonsterCardMain/Sprite_BackBtn");
  Expect("the tavern is gone", [] { return !HunterManager::IsHunter(); });
  Steer(0, 1, 1);
  Picture("back in town");
  // Noted as text to outlast the restart, and turned back into a number by TheCardsAreKept.
  Note("cards", std::to_string(MonsterCardControl::AllCards().Count()));
}

void TheCardsAreKept() {
  ExpectEqual(
      "cards", [] { return MonsterCardControl::AllCards().Count(); }, std::stoi(Noted("cards")));
  ExpectEqual(
      "the best card", [] { return WornCard(0); }, 15006);
}

const Chapter cardsChapter("monster-cards", {.player = Veteran},
                           {{"wearing", WearACard},
                            {"upgrading", UpgradeACard},
                            {"more cards", FindMoreCards},
                            {"a tavern in which nobody arrives", LeaveBeforeTheTavernIsReady},
                            {"the tavern", VisitTheTavern},
                            Restart(),
                            {"later", TheCardsAreKept}});

// --- the connection is lost in the tavern

void GoToTheTavern() {
  GoToTheBoard();
  Tap("Panel_MonsterCardMain/Sprite_HandBook");
  Tap("Panel_HandBook/Sprite_HunterBtn");
  WaitFor("Panel_Hunter");
}
void ExpectToWalk() {
  const Vector3 before = PLAYER::CurrentActor()->object->Position();
  Steer(0, 1, 1);
  // No movement may only mean that the way is blocked. Going back the other way settles it, and
  // the check below still compares with the place before both attempts.
  if (PLAYER::CurrentActor()->object->Position() == before) {  // something stands there
    Wait(0.5f);
    Steer(0, -1, 1);
  }
  Expect("the character walks", [&] { return PLAYER::CurrentActor()->object->Position() != before; });
}

void LoseAnAnswer() {
  GoToTheTavern();
  WaitUntil("the button", [] { return CanTap("Panel_Hunter/Sprite_Buy"); });
  // Only the answer to a purchase is picked out, by its id. Other messages pass as usual, so the
  // game waits for this one alone.
  practice::Intercept = [](practice::Guest&, std::uint32_t id, std::string_view) {
    return id == PKS_ZC_CARD_DEAL::messageId;
  };
  Tap("Panel_Hunter/Sprite_Buy");
  // The servers stop while the answer is still owed, so the game loses its connection in the
  // middle of a purchase.
  StopServers();
  // Reset before the servers return, or the answer to the second purchase would be held back as
  // well.
  practice::Intercept = nullptr;
  Wait(5);
  StartServers();
  WaitUntil("the game to go on", IsOnline, 60);
  Picture("the connection is back", 3);
  for (int i = 0; i < HunterManager::kHunters; ++i)
    Expect("each hunter is still there", [i] { return CharacterManager::IsExistActor(HunterManager::IdOf(i)); });
  // The same purchase again: the answer that never came must not have left the button or the
  // tavern stuck.
  Tap("Panel_Hunter/Sprite_Buy");
  WaitFor("Panel_Hunter/GetCardSlot");
  WaitUntilGone("Panel_Hunter/GetCardSlot");
  PressBack();
  Expect("the tavern is gone", [] { return !HunterManager::IsHunter(); });
  CloseScreens();
  ExpectToWalk();
}

void LoseTheServers() {
  GoToTheTavern();
  LoseServersUntilLogin();
  Type("Panel_Login/Input_Password", "sesame");
  Tap("Panel_Login/Button_Login");
  Tap("Btn_Start");
  Arrive();
  // Time for windows that open on arrival, so that they are closed with the rest and don't stand
  // in the way of walking.
  Wait(3);
  CloseScreens();
  Picture("in town again");
  ExpectToWalk();
  // The tavern was never left in the usual way, so entering it again shows that nothing remains of
  // the first visit.
  GoToTheTavern();
  Picture("and in the tavern", 1);
  Tap("Panel_Hunter/Sprite_Close");
}

const Chapter outageChapter("tavern-outage", {.player = Veteran},
                            {{"for a moment", LoseAnAnswer}, {"for good", LoseTheServers}});

const NoWayTo monsterList("Panel_MonsterList");
// This panel shows nothing by itself, so the opener hands it a monster, made from entry 2 of the
// card list.
const NoWayTo oneMonster("Panel_MonsterCard", [] {
  UI::GetPanel<Panel_MonsterCard>()->ShowMonster(MonsterInfo(DataListManager::inst.GetData("MonsterCardList", 2)), 2,
                                                 8);
});

}  // namespace
}  // namespace tour
