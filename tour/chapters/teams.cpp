// Teams: founded, filled and led into their dungeons; the gate's defence; the bosses of the world.
#include "practice/teams.h"

#include "features/dungeons/dungeon_info.h"
#include "features/teams/team_boss_dungeon.h"
#include "features/teams/team_manager.h"
#include "features/teams/tower_dungeon.h"
#include "hud/auto_hunt.h"
#include "player/player.h"
#include "practice/company.h"
#include "practice/ledger.h"
#include "practice/zones.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/servers.h"

namespace tour {
namespace {

// A std::string, so that the paths below can be joined to it with +, which two plain literals
// don't allow.
const std::string Lobby = "Panel_TeamNormalDungeon";
// The player isn't counted, so 0 is a team just founded and -1 is no team at all. Without the -1,
// a failed founding would look like a team of one.
int OthersInTheTeam() { return TeamManager::myTeam ? TeamManager::myTeam->GetMemberCnt() : -1; }
int MaterialEntries() { return Coins(CurrenciesType::TeamNormalDungeonCount_1); }

// Guards and hunts are for the teams of one camp. The game gets the camp with its next zone.
void AllInOneCamp() {
  // The camp is at least 1, so a player who has none yet takes everybody into camp 1, while one of
  // camp 2 brings them all into 2. Only the server's characters are changed, so call this before
  // the journey that matters.
  const int camp = std::max(1, OnServer().character->camp);
  for (practice::Player* player : practice::Everybody(ServerWorld())) player->character->camp = camp;
}

// Needs a team whose places aren't all taken, and somebody who asks to join. The number is read
// before the answer, so the step works at any size: with one other in the team, it expects two.
void LetOneIn() {
  const int before = OthersInTheTeam();
  WaitFor("Panel_MessageBox/[想加入你的队伍]");
  Tap("Panel_MessageBox/Button_Yes");
  ExpectEqual("the others in the team", OthersInTheTeam, before + 1);
}
// Starts in an open lobby, without a team. The count goes from 0 to 3 others, four with the
// player, and then Panel_TeamFull offers to set off.
void FoundAFullTeam() {
  Tap(Lobby + "/Sprite_Func");
  ExpectEqual("the others in the team", OthersInTheTeam, 0);
  for (int i = 0; i < 3; ++i) LetOneIn();
}
void SetOff() {
  Tap("Panel_TeamFull/Sprite_OK");
  Arrive();
  // The toggle works both ways, so it is tapped only when the hunt is off; a blind tap could stop
  // a hunt already under way.
  if (!PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
}
void QuitTheTeam() {
  CloseScreens();
  // The team's buttons may be out of reach on the HUD, and openTeam brings them up. It is tapped
  // only if needed.
  if (!CanTap("Widget_Team/leave")) Tap("openTeam");
  Tap("Widget_Team/leave");
  Expect("the team is left", [] { return !TeamManager::InTeam(); });
}

// --- ordinary team dungeons

void ChooseADungeon() {
  Tap("Widget_Function/Sprite_Dun");
  Tap("Panel_Battle/Team");
  Picture("three kinds");
  Tap("Panel_TeamDungeon/Normal1");
  Picture("the dungeons for materials");
  Tap("Panel_TeamDungeonItem/Sprite_Right");
  Picture("one is still locked", 1);
  // Read before the purchase, which must cost exactly 30. The label then shows 4 entries, and
  // LeadItThrough counts on that number.
  const int diamonds = Diamonds();
  Tap("Panel_TeamDungeonItem/Sprite_Add");
  Tap("Panel_MessageBoxInfo1/Button_Yes");
  ExpectEqual("diamonds", Diamonds, diamonds - 30);
  ExpectText("Panel_TeamDungeonItem/Label_Rest", "4");
  Tap("Panel_TeamDungeonItem/[菌伞林]");
  Picture("the lobby");
}

// Goes on in the lobby where ChooseADungeon stopped. Unlike FoundAFullTeam it calls a helper
// first, so the others number 1, then 2 and 3 with the two requests.
void FoundATeam() {
  Tap(Lobby + "/Sprite_Func");
  Tap(Lobby + "/Sprite_Invite");
  ExpectEqual("a helper has come", OthersInTheTeam, 1);
  WaitFor("Panel_MessageBox");
  Picture("somebody wants to join");
  LetOneIn();
  Picture("the own team comes first");
  LetOneIn();
  Picture("the team is full");
}

void LeadItThrough() {
  const int stones = Owned(71001);
  // Nobody taps Panel_TeamFull here: a full team has to leave without the captain's word, within
  // the limit given.
  WaitUntil("the team sets off by itself", IsTravelling, 12);
  WinDungeon("the team's dungeon");
  // One of the 4 entries is spent by the win.
  ExpectEqual("entries", MaterialEntries, 3);
  Expect("the reward has come", [&] { return Owned(71001) >= stones + 2; });
  Tap("Panel_TeamDungeonItem/Sprite_Close");
  ExpectTheWorld("when the list is closed");
  Expect("the team is together, and no longer listed",
         [] { return OthersInTheTeam() == 3 && !TeamManager::IsPublished; });
}

// The order matters: the captain's rights are used up first, on member3, and then given away to
// member1, so that the player leaves as an ordinary member.
void ManageIt() {
  CloseScreens();  // an offer to forge what was won
  if (!CanTap("Widget_Team/member3")) Tap("openTeam");
  Tap("Widget_Team/member3");
  Picture("the team on the HUD");
  Tap("Widget_Team/Sprite_Kick");
  ExpectEqual("the others in the team", OthersInTheTeam, 2);
  Tap("Widget_Team/member1");
  WaitFor("Widget_Team/PopList");
  // The back key must close the innermost thing only. If Panel_Quit came up, the key would have
  // gone past the open menu.
  PressBack();
  Expect("only the menu has closed", [] { return !Sees("Widget_Team/PopList") && !Sees("Panel_Quit"); });
  Tap("Widget_Team/member1");
  Tap("Widget_Team/Sprite_Transfer");
  Expect("another one leads", [] { return !TeamManager::IsCaptain(); });
  QuitTheTeam();
}

void BeLeftAlone() {
  practice::TeamUp(OnServer(), *practice::CompanyNear(ServerWorld(), 40, 1)[0]);
  ExpectEqual("the others in the team", OthersInTheTeam, 1);
  if (!CanTap("Widget_Team/leave")) Tap("openTeam");
  // The player is skipped, and never leaves by its own act: the team must dissolve because nobody
  // else is in it.
  for (practice::Player* member : practice::Teammates(OnServer()))
    if (member != &OnServer()) practice::LeaveTeam(*member);
  Expect("there is no team any more", [] { return !TeamManager::InTeam() && !Sees("Widget_Team/leave"); });
  Expect("the quests are there", [] { return CanTap("Widget_Quest/Widget_QuestItem"); });
}

// No team outlasts the server.
void BeForgotten() {
  practice::TeamUp(OnServer(), *practice::CompanyNear(ServerWorld(), 40, 1)[0]);
  // The game must know of the team before the server stops, or the last check would pass without
  // having shown anything.
  ExpectEqual("the others in the team", OthersInTheTeam, 1);
  StopServers();
  StartServers();
  WaitUntil("the server has taken the player back", [] { return IsInWorld() && IsOnline(); });
  Expect("there is no team any more", [] { return !TeamManager::InTeam() && !Sees("Widget_Team/leave"); });
}

void BeInvited() {
  practice::InviteToTeam(*practice::CompanyNear(ServerWorld(), 40, 1)[0], OnServer());
  Picture("an invitation", 1);
  Tap("Panel_MessageBoxCheckBox/Button_No");
  Expect("the player stays alone", [] { return !TeamManager::InTeam(); });
}

// A friend who plays already doesn't know what the guide is just pointing at.
void BeInvitedDuringTheGuide() {
  // The guide has to be pointing at something before the invitation comes, so that the box is
  // answered on top of it. The mask must be back afterwards.
  WaitFor("Panel_GuideMask");
  practice::InviteToTeam(*practice::CompanyNear(ServerWorld(), 40, 1)[0], OnServer());
  Tap("Panel_MessageBoxCheckBox/Button_Yes");
  ExpectEqual("the others in the team", OthersInTheTeam, 1);
  WaitFor("Panel_GuideMask");
  Picture("a newcomer's team", 1);
  Expect("the guide goes on", [] { return FollowTheGuide(); });
}

// A chapter of its own, because it needs a new character with the guide running, which the other
// steps can't share.
const Chapter newcomersTeam("teams-newcomer", {.player = Newcomer, .guided = true},
                            {{"an invitation", BeInvitedDuringTheGuide}});

void AnswerACall() {
  constexpr int Furnace = 302;
  practice::CallForHelp(OnServer(), Furnace);
  Picture("a call for help", 1);
  // Checked before joining, while the panel is still there: after the switch it must name the
  // reward for helpers.
  Tap("Panel_TeamInvite/Sprite_Switch");
  ExpectText("Panel_TeamInvite/Label_Reward", "协助奖励");
  Tap("Panel_TeamInvite/Sprite_Join");
  WaitFor(Lobby);
  Picture("in somebody else's team");
  // Somebody else is captain, so the player can only wait for the departure.
  WaitUntil("its captain sets off", IsTravelling, 40);
  WinDungeon();
  QuitTheTeam();
}

// The key must be in the bag already, as nothing here gives one. The second team in the list is
// joined, and the chat's 1/2 must agree with the counter, which reads 1 at the end.
void OpenTheVault() {
  constexpr int Key = 31302;
  Tap("Sprite_Inventory");
  TapItem("Panel_PackageNew", Key);
  Tap("Panel_ItemDetail/[使用]");
  Picture("the vault's lobby");
  Tap(Lobby + "/ListItem_DungeonTeam#1/Sprite_Join");
  WaitUntil("its captain sets off", IsTravelling, 40);
  WaitFor("Panel_Chat/[今日剩余 1/2]");
  WinDungeon();
  ExpectEqual(
      "entries", [] { return Coins(CurrenciesType::TreasureTeamDungeonCount); }, 1);
}

void JustHelp() {
  // With no entry left, OK doesn't start the journey but asks first whether the player goes just
  // to help. That is why SetOff, which waits for an arrival at once, isn't used here.
  practice::SetCounter(OnServer(), static_cast<int>(CurrenciesType::TeamNormalDungeonCount_1), 0);
  Tap("Widget_Function/Sprite_Dun");
  Tap("Panel_Battle/Team");
  Tap("Panel_TeamDungeon/Normal1");
  Tap("Panel_TeamDungeonItem/[菌伞林]");
  FoundAFullTeam();
  Tap("Panel_TeamFull/Sprite_OK");
  Tap("Panel_MessageBox/[只去协助]");
  WinDungeon();
  QuitTheTeam();
}

// The first four steps are one story and can't be reordered: each starts on the screen or in the
// team that the one before has left. JustHelp empties the counter of entries, so it comes after
// the steps that count them.
const Chapter teams("teams", {},
                    {{"choosing a dungeon", ChooseADungeon},
                     {"founding a team", FoundATeam},
                     {"leading it through", LeadItThrough},
                     {"managing it", ManageIt},
                     {"left alone", BeLeftAlone},
                     {"forgotten by the server", BeForgotten},
                     {"an invitation", BeInvited},
                     {"a call for help", AnswerACall},
                     {"helping without an entry", JustHelp},
                     {"the vault", OpenTheVault}});

// --- at the gate

void DefendTheTower() {
  AllInOneCamp();
  Tap("Widget_Function/Sprite_WorldMap");
  Tap("Panel_EnterWorldMap/[守卫塔]");
  Picture("the towers");
  Tap("Panel_TeamDungeonItem/[暮鼓之塔]");
  Tap(Lobby + "/Sprite_TowerDetail");
  ExpectText("Panel_Instruction", "水晶");
  TapOutside();
  FoundAFullTeam();
  SetOff();
  Picture("before the first wave", 1);
  WaitUntil(
      "the third wave", [] { return TowerDungeon::curWave == 3; }, 200);
  Picture("the third wave", 17);
  // Read before the end of the defence, as the reward may be there as soon as the result shows.
  const int diamonds = Diamonds();
  WaitFor("Panel_TowerResult", 400);
  Picture("the tower is held", 1);
  Expect("all waves are held", [] { return TowerDungeon::Result.IsWin && TowerDungeon::Result.Score1 == 6; });
  Expect("diamonds have come", [&] { return Diamonds() > diamonds; });
  Tap("Panel_TowerResult/Sprite_Rank");
  Picture("who has slain how many");
  Tap("Panel_TowerResult/Sprite_Close");
  // Closing the result sends the player on a journey, and the team is quit only after it.
  Arrive();
  QuitTheTeam();
}

void GuardTheGate() {
  TalkTo("阵营使者", "Panel_TeamGuardDungeon");
  Picture("the guard dungeons");
  Tap("Panel_TeamGuardDungeon/[哥布林围城]");
  FoundAFullTeam();
  // Declines to set off at once and leaves through the list instead, where the own team stands
  // first, at #0. The camp set by DefendTheTower is still needed here.
  Tap("Panel_TeamFull/Sprite_Cancel");
  Tap(Lobby + "/ListItem_DungeonTeam#0/Sprite_Entry");
  WinDungeon("the guard");
}

const Chapter gate("gate", {}, {{"the tower", DefendTheTower}, {"the guard", GuardTheGate}});

// --- the bosses of the world

void FindTheBoss() {
  AllInOneCamp();
  Picture("the boss is announced", 6);
  Tap("Widget_WorldBoss/Sprite_Timer");
  Tap("Panel_WorldBoss/Tab2");
  ExpectText("Panel_WorldBoss/Label_Timer", "距离首领醒来");
  Picture("the bosses");
  // The chapter begins at 19:58, so these 120 seconds carry the clock past the full hour. The
  // label of the countdown has to be checked before them.
  Wait(120);
  Tap("Panel_WorldBoss/ListItem_WorldBoss[赤焰巨龙]/Sprite_Go");
  Arrive();
  Picture("their plain", 3);
  WaitFor(Lobby, 90);
  Picture("the boss's lobby");
}

void SlayIt() {
  const int gold = Gold();
  FoundAFullTeam();
  Tap("Panel_TeamFull/Sprite_Cancel");
  Tap(Lobby + "/ListItem_DungeonTeam#0/Sprite_Entry");
  Arrive();
  if (!PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
  Picture("the dragon", 12);
  WaitFor("Panel_WorldBossOver", 400);
  // Asked the moment the panel appears: it must not come up while the boss is still on its feet.
  if (StandsABoss()) Mistake("the end hides the boss's fall");
  Picture("it has fallen", 0.3f);
  Arrive();
  WaitFor("Panel_WorldBossRes");
  Picture("the result");
  // Two panels want to show after the win. The offer to forge must hold back until the result is
  // closed, and is awaited right after that.
  Expect("the offer to forge waits", [] { return !Sees("Panel_ForgeFast"); });
  Expect("the gold has come", [&] { return Gold() >= gold + 8000; });
  Tap("Panel_WorldBossRes/Sprite_Rank");
  Picture("the ranks by damage");
  ExpectText("Panel_WorldBossRes/Label_RankTip", "赤焰巨龙");
  Tap("Panel_WorldBossRes/Sprite_Close");
  WaitFor("Panel_ForgeFast");
  ExpectText("Panel_MiniMap/Label_mapName", "巨兽之原");  // the next boss isn't far
  ExpectEqual(
      "rewarded fights", [] { return Coins(CurrenciesType::TeamBossDungeonCount); }, 2);
}

// SlayIt starts in the lobby that FindTheBoss has reached.
const Chapter boss("world_boss", {.at = "fri 19:58"}, {{"finding it", FindTheBoss}, {"slaying it", SlayIt}});

// Opened by hand, so the team type that an earlier screen would have chosen is set first.
const NoWayTo plainLobby("Panel_DungeonTeam", [] {
  TeamManager::SetTeamType(301);
  Open("Panel_DungeonTeam");
  Tap("Panel_DungeonTeam/Sprite_Title");
});
const NoWayTo bossEntry("Panel_WorldBossEntry", [] {
  // Set before the panel opens, since no list of bosses has been tapped to choose one.
  PLAYER::curTBDInfo = TeamBossDungeon::OfDungeon(12004);
  Open("Panel_WorldBossEntry");
});

}  // namespace
}  // namespace tour
