// Every quest of the day's liveness, each by the button of its own row, up to the last chest.
#include "base/format.h"
#include "config/data_list_manager.h"
#include "features/recharge/gift_pack.h"
#include "features/recharge/gift_packs.h"
#include "features/welfare/activity_manager.h"
#include "hud/auto_hunt.h"
#include "player/player.h"
#include "practice/ledger.h"
#include "practice/recharge.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/servers.h"

namespace tour {
namespace {

// Leaves a list that is already open as it is. Otherwise new-item notices and open screens have to
// go first, before the journal button is tapped.
void ShowDailyQuests() {
  if (CanTap("Panel_Activity/Sprite_Close")) return;
  WaveOffNewItems();
  CloseScreens();
  Tap("Widget_Function/Sprite_Journal");
}
// The quest's name is put into the path of its row, so "竞技场" gives
// "ListItem_Activity[竞技场]/Sprite_Func". The same string must also match the name that ExpectEarned
// looks for.
void GoToQuest(std::string_view quest) {
  ShowDailyQuests();
  Tap(Format("ListItem_Activity[{0}]/Sprite_Func", quest));
}
// The name must be equal, not just alike, and the count must have reached its maximum: an arena
// quest at 2 of 3 doesn't pass, nor does a name that isn't in the list.
void ExpectEarned(std::string_view name) {
  Expect(Format("{0} is done", name), [&] {
    return std::ranges::any_of(ActivityManager::questList,
                               [&](auto& quest) { return quest->Name == name && quest->Count == quest->CountMax; });
  });
}
// The screen that a row has opened leads back to the list.
void CloseAndComeBack(std::string_view closeButton) {
  WaveOffNewItems();
  Tap(closeButton);
  WaitFor("Panel_Activity");
}

void BeginANewDay() {
  // A whole day is added, so the hour stays the same while the day's counts begin again.
  ServerWorld().SetClock(ServerWorld().Clock().AddDays(1));
  ExpectEqual(
      "liveness", [] { return ActivityManager::curActivityValue; }, 0);
  ShowDailyQuests();
  Picture("a new day");
}

void ClaimMealAndTickets() {
  for (auto quest : {"饭点到了", "领扫荡券"}) {
    GoToQuest(quest);
    Tap("Panel_ActivityReward/Sprite_Btn");
    ExpectEarned(quest);
  }
}

void WinDungeons() {
  // Each quest comes with the number of runs that completes it, so five sweeps are made in all.
  for (auto [quest, runs] : {std::pair{"每日副本", 3}, {"精英挑战", 2}}) {
    for (int run = 0; run < runs; ++run) {
      // Every run starts from the list again, and ShowDailyQuests clears away what the last sweep
      // has left open.
      GoToQuest(quest);
      // The number of runs also tells the two kinds apart: with equal numbers both pictures would
      // get the same name.
      if (run == 0) Picture(runs == 3 ? "ordinary dungeons" : "elite dungeons");
      Tap("Panel_DungeonStage/ListItem_DungeonStages#0");
      Tap("Panel_DungeonStage/ListItem_Dungeon#0");
      Tap("Panel_DungeonEntry/Sprite_WipeOne");
      Wait(4);
    }
    ExpectEarned(quest);
  }
}

void SpinTheWheel() {
  GoToQuest("试试手气");
  Tap("Panel_DiamondLuckyDraw/Sprite_Single");
  // The prize has to be on the screen before the quest is looked at.
  WaitFor("ListItem_DrawRewardItem/Sprite_BgMask");
  ExpectEarned("试试手气");
}

void RefineAPiece() {
  GoToQuest("强化装备");
  Tap("Panel_EquipOperation/Sprite_ReFine");
  ExpectEarned("强化装备");
  CloseAndComeBack("Panel_EquipOperation/Sprite_Close");
}

void FeedAPet() {
  GoToQuest("照顾宠物");
  Picture("the pets");
  Tap("Panel_Pet/ListItem_Pet#0");
  Tap("Panel_PetDetail/Sprite_LevelUp");
  Tap("ListItem_PetLevelMaterial[大餐]/Sprite_Func");
  ExpectEarned("照顾宠物");
}

void BuyAPotion() {
  GoToQuest("逛逛商店");
  Tap("ListItem_Shop[治疗药剂]");
  Tap("Panel_ShopDetail/Sprite_Buy");
  ExpectEarned("逛逛商店");
  CloseAndComeBack("Panel_ShopSystem/close");
}

void TakeTheCardsDiamonds() {
  // Both counters are set before the recharge state is told and before the page opens, so that the
  // page finds them there.
  for (auto days : {CurrenciesType::DiamondObtainFreq, CurrenciesType::WeekDiamondObtainFreq})
    practice::SetCounter(OnServer(), static_cast<int>(days), 5);
  practice::TellRecharge(OnServer());
  GoToQuest("月卡福利");
  Picture("the cards");
  Expect("their tab is in sight", [] {
    return CanTap("ListItem_WelfareActivityTog[" + GiftPackManager.GetGiftByName("Permanent")->Name() + "]");
  });
  // The number is the card's place on the page. One visit serves both quests: the weekly card is
  // claimed on the page that the monthly quest's row has opened.
  for (auto [quest, card] : {std::pair{"周卡福利", 0}, {"月卡福利", 1}}) {
    Tap(Format("Panel_WelfareActivity/ListItem_MemberCard#{0}/Sprite_Btn", card));
    ExpectEarned(quest);
  }
}

void WinInTheWonderland() {
  GoToQuest("幻境探险");
  Tap("Panel_WonderLandMap/Sprite_Enter");
  Tap("Panel_WonderLandStage/Sprite_Enter");
  WinDungeon();
  ExpectEarned("幻境探险");
}

void FightInTheArena() {
  for (int fight = 0; fight < 3; ++fight) {
    GoToQuest("竞技场");
    Tap("Panel_Arena/bottom/5");
    Tap("Panel_ArenaRival/Sprite_Fight");
    Arrive();
    Wait(4);
    // The toggle turns the hunt off as well as on, so it is tapped only when the hunt is off.
    if (!PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
    WaitFor("Panel_ArenaResult", 120);
    Wait(2);
    Tap("Panel_ArenaResult/Sprite_Mask");
    Arrive();
    WaitFor("Panel_Arena/bottom/5");
    ServerWorld().SetClock(ServerWorld().Clock().AddMinutes(15));  // the rest between two challenges
  }
  ExpectEarned("竞技场");
}

// All but the last seconds of its hour have been hunted.
void HuntForAnHour() {
  // The counter holds the time already hunted. With a limit of 3600 it would be set to 3585, which
  // leaves 15.
  const int hour = DataListManager::inst.GetData("ConstConfig", 1).GetInt("PveExpTime");
  practice::SetCounter(OnServer(), static_cast<int>(CurrenciesType::PveExpTime), hour - 15);
  GoToQuest("自在猎场");
  Arrive();
  // The end of the hour shows in the player being taken away from the hunting ground. The limit of
  // 60 leaves room beyond the 15 that remain.
  WaitUntil("the hour is over", IsTravelling, 60);
  Arrive();
  Picture("back from the hunt", 3);
}

void OpenAllChests() {
  ShowDailyQuests();
  ExpectText("Label_TodayActivityValue", "125/100");
  // One button opens the chests in turn, so each must be received in boxList before the button is
  // tapped for the next.
  for (int chest = 0; chest < 5; ++chest) {
    Tap("Panel_Activity/Sprite_GetReward");
    Expect("the chest is open", [&] { return ActivityManager::boxList[chest]->MyState == ActivityBoxState::Received; });
    WaveOffNewItems();
  }
  Picture("all is done", 3);
  ExpectText("Panel_Activity", "今天的宝箱都打开了");
}

// The order matters: the new day sets the liveness to 0, the quests after it bring it to the 125
// that the last step expects, and only then can all five chests be opened.
const Chapter chapter("daily_quests", {.at = "thu 13:00"},
                      {{"a new day", BeginANewDay},
                       {"a meal and tickets", ClaimMealAndTickets},
                       {"dungeons", WinDungeons},
                       {"the wheel", SpinTheWheel},
                       {"equipment", RefineAPiece},
                       {"a pet", FeedAPet},
                       {"the shop", BuyAPotion},
                       {"the cards", TakeTheCardsDiamonds},
                       {"the wonderland", WinInTheWonderland},
                       {"the arena", FightInTheArena},
                       {"the hunting ground", HuntForAnHour},
                       {"the chests", OpenAllChests}});

}  // namespace
}  // namespace tour
