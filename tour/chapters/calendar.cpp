// The calendar, and the way into each of its ten kinds of activity.
#include "base/format.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/camps/camp_battle_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/teams/team_manager.h"
#include "hud/auto_hunt.h"
#include "player/player.h"
#include "practice/company.h"
#include "practice/teams.h"
#include "scene/map_manager.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/servers.h"

namespace tour {
namespace {

// Plays scenes on the game's screens by tapping through them, and uses the practice server beside
// the game to set the hour or the odds. A typical scene joins an activity from the calendar, waits
// for the journey to end, acts there, and then opens the calendar again to compare the activity's
// count. The chapters list their scenes in running order with a starting hour. The order matters:
// the next morning's scene needs the count the gate has left, and the war's second scene needs the
// ticket paid in the first.
void OpenCalendar(std::string_view tab = "日常") {
  // A calendar that is already open stays open, so a second call only changes the tab, as
  // ReadCalendar does.
  if (!Sees("Panel_ActivityEntry")) Tap("Widget_Function/Sprite_Activity");
  Tap(Format("Panel_ActivityEntry/TabGroup/[{0}]", tab));
}
// Returns once the calendar has gone, so whatever the caller waits for next belongs to the
// activity. Where joining sends the player on a journey, the caller still has to wait for its end.
void JoinActivity(std::string_view tab, std::string_view activity) {
  OpenCalendar(tab);
  Tap(Format("ListItem_ActivityEntry[{0}]/Sprite_Join", activity));
  WaitUntilGone("Panel_ActivityEntry");
}
// Closing first makes OpenCalendar open the panel anew, so the count isn't read from a list left
// standing. Closing again clears the view for the next scene.
void ExpectCount(std::string_view tab, std::string_view activity, std::string_view count) {
  CloseScreens();
  OpenCalendar(tab);
  ExpectText(Format("ListItem_ActivityEntry[{0}]", activity), count);
  CloseScreens();
}
// Counts from midnight of the server's present day: (1, 4, 59, 55) is one day and (4 * 60 + 59) *
// 60 + 55 = 17995 seconds. With no days and an hour already past, the clock goes back.
void SetServerClock(int days, int hour, int minute, int second = 0) {
  ServerWorld().SetClock(ServerWorld().Clock().Date().AddDays(days).AddSeconds((hour * 60 + minute) * 60 + second));
}
void LeaveTheField() {
  Tap("Sprite_LeaveDungeon");
  Arrive();
  Expect("the player is in the town", MapManager::IsTown);
}

void ReadCalendar() {
  OpenCalendar();
  Picture("the calendar");
  OpenCalendar("限时");
  Picture("timed activities");
  Tap("ListItem_ActivityEntry[跨服战]/Sprite_Icon");
  Picture("an activity in full");
  Tap("Panel_ActivityDetail/Sprite_Info");
  Picture("its rules");
  TapOutside();
  Tap("Panel_ActivityDetail/Sprite_Close");
  OpenCalendar("节日");
  Picture("the holiday's activities");
}

// Its screen leads back to the calendar.
void LookIn(std::string_view tab, std::string_view activity, std::string_view closeButton) {
  // JoinActivity has seen the calendar go, so the wait at the end can only be met by its return.
  JoinActivity(tab, activity);
  Tap(closeButton);
  WaitFor("Panel_ActivityEntry");
}
void LookInOnScreens() {
  LookIn("日常", "阵营建设", "Panel_CampBuild/Sprite_Close");
  LookIn("限时", "世界首领", "Panel_WorldBoss/close");
  LookIn("节日", "守护礼物塔", "Panel_TeamDungeonItem/Sprite_Close");
  JoinActivity("日常", "守卫塔");
  Tap("Panel_TeamDungeonItem/[暮鼓之塔]");
  Picture("a tower's lobby");
  CloseScreens();
}

void HuntTreasure() {
  // The gold is read before the hunt starts, since the reward may be paid before its panel is
  // seen.
  const int gold = Gold();
  OpenCalendar();
  Tap("ListItem_ActivityEntry[藏宝图]/Sprite_Icon");
  Tap("Panel_ActivityDetail/Sprite_Join");
  WaitFor("Panel_TreasureReward", 180);
  Picture("what a hunt has found");
  Expect("the treasure", [&] { return Gold() >= gold + 2000; });
  CloseScreens();
  // One of three holds only if no other hunt was made that day.
  ExpectCount("日常", "藏宝图", "1/3");
}

void JoinHunt() {
  OpenCalendar();
  Tap("ListItem_ActivityEntry[自在猎场]/Sprite_Icon");
  Tap("Panel_ActivityDetail/Sprite_Join");
  Arrive();
  Expect("the player is on the hunting ground", [] { return PLAYER::IsInDungeon; });
}

// The hunting ground comes last because its scene ends there, with no way back to the town.
const Chapter calendar("calendar", {.at = "thu 13:10"},
                       {{"reading it", ReadCalendar},
                        {"those with a screen", LookInOnScreens},
                        {"a treasure hunt", HuntTreasure},
                        {"the hunting ground", JoinHunt}});

void FightTheFamilysBoss() {
  JoinActivity("日常", "家族秘境");
  Tap("ListItem_FamilyDungeonItem[古树]");
  Tap("Panel_FamilyDungeonEntry/Sprite_Fighting");
  Arrive();
  HardenMonsters();
  // The fight is broken off, not won: leaving, confirming and closing the result come before the
  // journey home. The visit counts all the same.
  Tap("Widget_LeaveDungeon/Sprite_LeaveDungeon");
  Tap("Panel_MessageBox/Button_Yes");
  Tap("Panel_FamilyDungeonRes/Sprite_Close");
  Arrive();
  ExpectCount("日常", "家族秘境", "1/3");
}

void TrainFreely() {
  JoinActivity("日常", "自由历练");
  TapWithoutLooking("Widget_Function/Sprite_welfare", 12);  // the way out of the field lies there
  // Being on the map isn't enough: the journey must be over as well, or the tap on the exit could
  // come too early.
  WaitUntil("the player is on an experience map", [] { return !IsTravelling() && PVPExpManager::IsInMap(); });
  LeaveTheField();
  ExpectCount("日常", "自由历练", "2");
}

// Expects the list of teams to be open and leaves it open, so that DefendTheGate can go on to a
// team of its own. The team is joined at index 2 but left at index 0, where the player's own team
// is expected.
void JoinATeamAndLeaveIt() {
  Tap("Panel_TeamNormalDungeon/ListItem_DungeonTeam#2/Sprite_Join");
  // The next line follows the pointer to the player's party, so the joining has to be complete
  // first.
  WaitUntil("the player is in the team", TeamManager::InTeam);
  practice::PartyOf(OnServer())->quietUntil = INFINITY;  // or on a bad line it would set off first
  Tap("Panel_TeamNormalDungeon/ListItem_DungeonTeam#0/Sprite_Leave");
}

// The way leads to the battlefield, and there to the envoy who offers the gate.
void DefendTheGate() {
  for (practice::Player* player : practice::Everybody(ServerWorld()))  // so that all who ask may join
    player->character->camp = OnServer().character->camp;
  JoinActivity("限时", "守卫城门");
  Arrive();
  WaitFor("Panel_TeamGuardDungeon", 60);
  Picture("the envoy offers the gate");
  Tap("Panel_TeamGuardDungeon/close");
  Picture("the envoy on the battlefield", 3);
  Tap("Widget_LeaveDungeon/Sprite_NPC");
  Tap("Panel_TeamGuardDungeon/[哥布林围城]");
  JoinATeamAndLeaveIt();
  Tap("Panel_TeamNormalDungeon/Sprite_Func");
  // Three others ask, one box at a time. With the player they make four, and then the panel of the
  // full team is expected.
  for (int member = 0; member < 3; ++member) {
    WaitFor("Panel_MessageBox/[想加入你的队伍]");
    Tap("Panel_MessageBox/Button_Yes");
  }
  Tap("Panel_TeamFull/Sprite_OK");
  WinDungeon();
  Picture("back from the gate", 2);
  ExpectCount("限时", "守卫城门", "1/2");
}

// Without a new login.
void SeeTheNextMorning() {
  // Five seconds before five in the morning; the wait of ten carries the clock over the hour at
  // which the count returns from 1/2 to 0/2.
  SetServerClock(1, 4, 59, 55);
  Wait(10);
  ExpectCount("限时", "守卫城门", "0/2");
}

const Chapter journeys("calendar-journeys", {.at = "thu 13:10"},
                       {{"the family's boss", FightTheFamilysBoss},
                        {"free training", TrainFreely},
                        {"the gate", DefendTheGate},
                        {"the next morning", SeeTheNextMorning}});

// The item that entry to the war costs: one for the first entry of a day, none for a later one.
constexpr int WarTicket = 54101;
void GoToTheServersWar() {
  const int diamonds = Diamonds(), tickets = Owned(WarTicket);
  JoinActivity("限时", "跨服战");
  Arrive();
  ExpectEqual(
      "tickets", [] { return Owned(WarTicket); }, tickets - 1);
  Expect("the player is at the war", [] { return MapManager::PVPType == Util::PVPType::Server; });
  for (auto* one : ServerWorld().In<practice::Companion>(OnServer().zone))
    if (one->side != OnServer().side) one->attack = 1;  // so that no rival has the last blow
  // The button is a toggle, so a tap while hunting is already on would switch it off.
  if (!PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
  Picture("the first boss", 9);
  // Compared with the diamonds from before the journey, so a prize that came while the picture was
  // taken still counts.
  WaitUntil(
      "the boss's prize", [&] { return Diamonds() > diamonds; }, 200);
  Picture("the boss is slain", 4);
  LeaveTheField();
}

void StayUntilTheWarEnds() {
  const int tickets = Owned(WarTicket);
  JoinActivity("限时", "跨服战");
  Arrive();
  ExpectEqual(
      "tickets on the same day", [] { return Owned(WarTicket); }, tickets);
  // One second after the war's end. Nothing is tapped: the server itself is expected to send the
  // player home.
  SetServerClock(0, 12, 30, 1);
  Arrive();
  Expect("the player is in the town", MapManager::IsTown);
  ExpectCount("限时", "跨服战", "12:00开放");
}

// The day's last battle can be joined while it is going on.
void JoinTheLastCampBattle() {
  // The chapter starts on a Thursday, so three days on is Sunday.
  SetServerClock(3, 21, 31);
  Wait(6);  // for the news of the election: new looks would break off the journey
  CloseScreens();
  JoinActivity("限时", "阵营战");
  Tap("Panel_CampWarEntry/Sprite_Entry");
  Arrive();
  Expect("the player is on the battlefield", [] { return CampBattleManager::IsBattleMap(-1); });
}

const Chapter wars("calendar-wars", {.at = "thu 12:01"},
                   {{"the war between servers", GoToTheServersWar},
                    {"its end", StayUntilTheWarEnds},
                    {"the camps' battle", JoinTheLastCampBattle}});

}  // namespace
}  // namespace tour
