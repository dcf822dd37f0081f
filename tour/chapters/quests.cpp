// The journal, the camp's daily quests, a treasure, and advice on becoming stronger.
#include "practice/quests.h"
#include "features/quests/quest_manager.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/numbers.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/servers.h"

namespace tour {
namespace {

constexpr int Slimes = 4001;  // a daily quest

void ReadTheJournal() {
  Tap("Widget_Quest/openQuest");
  Picture("the journal");
  Tap("Panel_QuestDetail/[会发光的蘑菇]");
  TapItem("Panel_QuestDetail", 31002);
  Picture("a reward");
  TapOutside();
  Tap("Panel_QuestDetail/[委托]");
  Tap("Panel_NPCHistory/ZhenZhang");
  Picture("errands");
  CloseScreens();
}

void BringBreadToTheMayor() {
  constexpr int Bread = 30301;
  const int gold = Gold(), bread = Owned(Bread);
  const auto talk = [](const char* picture) {
    TalkTo("镇长 罗恩", "Panel_Interaction_Info");
    Picture(picture, 2);
    HearOut();
  };
  talk("the mayor wants bread");
  ExpectEqual(
      "nothing is taken unasked: bread", [] { return Owned(Bread); }, bread);
  talk("the mayor has his bread");
  TalkTo("镇长 罗恩", "Panel_Interaction_Info");  // once a day
  WaitUntil("the talk is over", [] {
    TapWithoutLooking("Panel_Chat/Sprite_BG", 1);
    return !Sees("Panel_Interaction_Info");
  });
  TapWithoutLooking("Panel_Chat/Sprite_BG", 1);
  Expect("a tap too many doesn't open the chat", [] { return !Sees("Panel_ChatAbove"); });
  ExpectEqual(
      "bread", [] { return Owned(Bread); }, bread - 3);
  ExpectEqual("gold", Gold, gold + 200);
  WaveOffNewItems();
}

void DoADailyQuest() {
  const int diamonds = Diamonds(), coins = Coins(CurrenciesType::CampCoin);
  const std::string row = "Panel_QuestDetail/ListItem_Quest2[清理麦田]";
  Tap("Widget_Quest/openQuest");
  Tap("Panel_QuestDetail/[阵营悬赏]");
  Picture("quests of the camp");
  Tap(row + "/[五星]");
  Tap("Panel_MessageBoxInfo1/Button_Yes");
  ExpectEqual("diamonds", Diamonds, diamonds - 100);
  const int free = Coins(CurrenciesType::CampDailyQuestRefreshFreq);
  Tap("Panel_QuestDetail/ListItem_Quest2/Sprite_Refresh");  // refreshes another quest
  ExpectEqual(
      "free draws of stars", [] { return Coins(CurrenciesType::CampDailyQuestRefreshFreq); }, free - 1);
  Tap(row + "/[前往]");
  WaitUntil(
      "ten slimes", [&] { return QuestManager::campDailyDic.At(Slimes)->IsComplete; }, 200);
  if (Sees("Eff_UI_zhandouzhong")) Tap("Toggle_AutoHunt");
  Tap("Widget_Quest/openQuest");
  Tap("Panel_QuestDetail/[阵营悬赏]");
  Picture("a quest is done");
  Tap(row + "/[领取]");
  Expect("the quest is gone", [&] { return !QuestManager::campDailyDic.Contains(Slimes); });
  Expect("five stars bring 25 coins", [&] { return Coins(CurrenciesType::CampCoin) == coins + 25; });
  CloseScreens();
}

void DigForTreasure() {
  constexpr int Map = 31301;
  const int maps = Owned(Map), gold = Gold();
  Wait(3);  // for what the last slimes have left: with each thing that comes, the open bag goes back to its top
  Tap("Sprite_Inventory");
  Tap("Panel_PackageNew/[消耗]");  // few things: the whole bag goes back to its top with each find
  TapItem("Panel_PackageNew", Map);
  Tap("Panel_ItemDetail/Sprite_Func");
  WaitFor("Panel_TreasureReward", 60);
  Picture("a treasure");
  TapItem("Panel_TreasureReward", static_cast<int>(CurrenciesType::GOLD));
  WaitFor("Panel_ResourceDetail");
  Picture("a currency");
  TapOutside();
  Expect("a map became gold", [&] { return Owned(Map) == maps - 1 && Gold() >= gold + 500; });
  CloseScreens();
}

void TakeAdvice() {
  Tap("Widget_Function/Sprite_Stronger");
  Picture("advice on equipment");
  Tap("Panel_Stronger/ListItem_StrongerCondition[装备升星]");
  Picture("advice piece by piece");
  Tap("Panel_StrongerDetail/Sprite_Check");
  TapOutside();
  Tap("Panel_StrongerDetail/Sprite_Close");
  // The golden buttons lead to where the work is done, and the way back from there to the advice.
  for (int page = 0; const char* screen : {"Panel_EquipOperation", "Panel_SkillPreview", "Panel_PetLevel"}) {
    Tap("Panel_Stronger/ListItem_StrongerItem#" + std::to_string(page++));
    Tap("Panel_Stronger/ListItem_StrongerCondition#0");
    Tap("Panel_StrongerDetail/Sprite_Go");
    WaitFor(screen);
    PressBack();
    WaitFor("Panel_Stronger");
  }
  Picture("advice on pets");
  Tap("Panel_Stronger/ListItem_StrongerItem#3");
  Picture("ways to experience");
  Tap("Panel_Stronger/Sprite_Close");
}

void ComeBackTomorrow() {
  Expect("the daily quest is there again", [&] { return QuestManager::campDailyDic.Contains(Slimes); });
}

const Chapter chapter("quests", {.player = Veteran},
                      {{"the journal", ReadTheJournal},
                       {"an errand", BringBreadToTheMayor},
                       {"a daily quest", DoADailyQuest},
                       {"a treasure", DigForTreasure},
                       {"becoming stronger", TakeAdvice},
                       Restart("fri 05:10"),
                       {"the next day", ComeBackTomorrow}});

// A side quest for things leads to where they are.
void GatherFeathers() {
  constexpr int NewClothes = 2006, Field = 2;
  auto& me = OnServer();
  practice::Give(me, practice::Experience, practice::ExperienceFor(*me.world, 10));
  practice::Recount(me);
  practice::GiveQuest(me, NewClothes);
  Wait(6);
  CloseScreens();
  Tap("Widget_Quest/[旅人的新衣]");
  WaitUntil(
      "the field", [&] { return me.zone == Field; }, 60);
  Tap("Toggle_AutoHunt");  // at once: it doesn't wait for the quest to go on there
  WaitUntil(
      "three feathers", [=] { return QuestManager::questDic.At(NewClothes)->IsComplete; }, 120);
}

// Closing a talk means having had enough of it, however soon.
void LeaveATalk() {
  constexpr const char* Talk = "Panel_Interaction_Info";
  Tap("Widget_Quest/Widget_QuestItem");
  WaitFor(Talk);
  PressBack();
  for (float waited = 0; waited < 3; waited += 0.1f, Wait(0.1f))
    if (Sees(Talk)) return Mistake("the talk begins again");
}

const Chapter feathersChapter("feathers", {.player = Newcomer}, {{"a talk", LeaveATalk}, {"feathers", GatherFeathers}});

// --- the board that greets a player who has earned something, above all else that greets it

void EarnAReward() {
  for (int slime = 0; slime < 10; ++slime) practice::Did(OnServer(), {.what = "KILL", .id = 2001, .name = "Slime"});
  Expect("a quest is done", [] { return QuestManager::campDailyDic.At(Slimes)->IsComplete; });
}
void GoOnFromTheBoard() {
  WaitFor("Panel_QuestDetail");
  if (!practice::Pay(OnServer(), practice::Diamonds, Diamonds())) Mistake("it stays rich");
  ExpectEqual("diamonds", Diamonds, 0);
  Tap("Panel_QuestDetail/ListItem_Quest2[清理麦田]/[五星]");
  Tap("Panel_MessageBoxInfo1/Button_Yes");
  Tap("Panel_MessageBox/Button_Yes");  // to the diamonds
  Tap("Panel_VIP/close");
  PressBack();
  Expect("the key closes the board first",
         [] { return !Sees("Panel_QuestDetail") && Sees("Panel_OfflineExp") && Sees("Panel_Welfare"); });
  CloseScreens();
}
const Chapter board("board", {.at = "thu 12:00", .greeted = true, .gifted = true},
                    {{"a reward", EarnAReward}, Restart("thu 20:00"), {"the way on from it", GoOnFromTheBoard}});

}  // namespace
}  // namespace tour
