// The families' war: choosing the fighters, both battles, and the week's reward; and watching it.
#include "practice/family_war.h"
#include "practice/company.h"
#include "practice/teams.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "features/dungeons/victory.h"
#include "features/family_war/family_battle_manager.h"
#include "hud/auto_hunt.h"
#include "player/actor_info.h"
#include "scene/map_manager.h"
#include "tour/chapter.h"
#include "tour/family_page.h"
#include "tour/outages.h"
#include "tour/servers.h"
#include "tour/steering.h"

namespace tour {
namespace {

using War = FamilyBattleManager;

// Nobody waits through the long minutes.
void SkipTo(const char* point, double secondsBefore) {
  // The point's time minus secondsBefore becomes the server's clock, so a negative count lands
  // after the point: 25 stops 25 seconds short of it, -1 one second past it.
  ServerWorld().SetClock(practice::WarTime(ServerWorld(), point).AddSeconds(-secondsBefore));
}
void OpenTheWar() {
  // A rank button that can be tapped means the entry panel is open already. The way through the
  // family page is then skipped, so a step can call this wherever the last one ended.
  if (CanTap("Panel_FamilyBattleEntry/Sprite_Rank")) return;
  OpenFamilyPage();
  Tap("Panel_FamilyDetail/Sprite_Battle");
  WaitFor("Panel_FamilyBattleEntry");
}
void SaveTheFighters(int count) {
  Tap("Panel_FamilyBattleMember/Sprite_Submit");
  // count is the family's whole number of fighters, not the number just added. It is compared with
  // the server's own record, which shows that the submission arrived there and not just on the
  // panel.
  ExpectEqual(
      "fighters", [] { return std::ssize(practice::WarOf(ServerWorld()).fighters[practice::VeteransFamily]); }, count);
  Tap("Panel_FamilyBattleMember/Sprite_Close");
}
int Lead() {  // of the player's family
  // The comparison gives 1 if entry 1 bears the player's family name and 0 otherwise, so 1 - side
  // is the opponent. With scores of 30 and 90 and the own family at 1, the lead is 90 - 30 = 60;
  // behind, it is negative.
  const int side = War::FamilyNameList[1] == OnServer().character->familyName;
  return War::FamilyScoreList[side] - War::FamilyScoreList[1 - side];
}

void LookAtTheWeek() {
  OpenTheWar();
  ExpectText("Panel_FamilyBattleEntry/Label_Family2", "橡木小酒馆");
  Picture("bracket");
  Tap("Panel_FamilyBattleEntry/Sprite_Champion");
  ExpectText("Panel_FamilyBattleEntry/OldWinner", "北境守夜人");
  Tap("Panel_FamilyBattleEntry/Sprite_Champion");
  Tap("Panel_FamilyBattleEntry/Sprite_RewardPreview");
  Picture("rewards");
  Tap("Panel_FamilyBattleRewardPreview/Sprite_Close");
}

void ChooseFighters() {
  // The relatives are renamed on the server before the panel is opened, so that the lists get
  // filled with the widest names. The player keeps their own.
  for (practice::Player* relative : practice::MembersOf(ServerWorld(), *practice::FamilyOf(OnServer())))
    if (relative != &OnServer()) relative->name = LongestName;
  OpenTheWar();
  Tap("Panel_FamilyBattleEntry/Sprite_Option");
  WaitFor("ListItem_UnBattleMember");
  // Read before the first tap, because the number that is submitted at the end is checked against
  // it.
  const int chosen = War::submitList.Count();
  // Two taps here and two on row 1 make four, yet SaveTheFighters expects chosen + 2: together
  // they must add just two fighters.
  for (int i = 0; i < 2; ++i) Tap("ListItem_UnBattleMember#0");
  Tap("ListItem_UnBattleMember#1");
  Picture("fighters");
  Tap("ListItem_UnBattleMember#1");
  for (int i = 0; i < 2; ++i) Swipe("Panel_FamilyBattleMember/Scroll View", 0, 200);
  ExpectEqual(
      "the last page of members", [] { return War::curMemberPage; }, 2);
  PressBack();  // the game asks first
  // Refusing to leave must keep the panel and the choice as they are, since SaveTheFighters taps
  // its submit button next.
  Tap("Button_No");
  SaveTheFighters(chosen + 2);
}

// On a bad line somebody else may be faster. Then it comes again.
void Collect(const char* thing, float x, float z) {
  constexpr float UntilItComesAgain = 200;
  // The count from before is the mark to beat. What was collected earlier in the battle can't pass
  // for this thing.
  const int collected = War::myCollection;
  const auto isCollected = [&] { return War::myCollection > collected; };
  const auto liesThere = [&] {
    if (IsLineInOutage() || Sees("Panel_Wait")) return false;  // it may be gone by the time the player can tap it
    // Things on the ground are looked up by name among the actors, and an entry may be empty,
    // hence the check before Info is read.
    for (const auto& [id, actor] : CharacterManager::m_actor_list)
      if (actor && actor->Info->name == thing) return true;
    return false;
  };
  WalkTo(x, z);
  // A try waits up to 200 for the thing to lie there, taps it and gives the count ten seconds to
  // rise. If it doesn't, somebody else was faster and the next try begins. After three tries the
  // last wait below decides, so a failure is still reported.
  for (int tries = 0; tries < 3 && !isCollected(); ++tries) {
    WaitUntil("it lies there", liesThere, UntilItComesAgain);
    TapPerson(thing);
    for (int second = 0; second < 10 && !isCollected(); ++second) Wait(1);
  }
  WaitUntil("it is collected", isCollected);
}

// It opens with the battle.
void RunUpToTheMiddle() {
  // Fifty steps with a wait of 0.1 make about five seconds of running towards the origin, long
  // enough to press against the closed edge. The stick is held until both checks are done, as they
  // are about a player who is still pushing.
  for (int step = 0; step < 50; ++step, Wait(0.1f)) RunTowards({});
  // Place() is flat: its y is the map's z, and the height is set to 0.
  if (MapManager::IsClosed({Place().x, 0, Place().y})) Mistake("the middle is open before the battle");
  if (!CanRun()) Mistake("who runs up to the middle is rooted there");
  LetGoOfStick();
}
// Until the family leads; then time is up.
void HoldTheMiddle(const char* end, const char* picture = nullptr) {
  RunTo({1, 1});
  LetGoOfStick();
  WaitUntil("the player scores", [] { return War::myScore > 0; });
  // Hits are counted from here. The blows stop after three new ones or after 100 taps, while the
  // check after the loop is content with one, because on a bad line some may not count.
  const int hits = PLAYER::TotalHitCnt;
  for (int blow = 0; blow < 100 && PLAYER::TotalHitCnt < hits + 3; ++blow) {
    Tap("Panel_Attack/Sprite_Atk");
    Wait(0.4f);
  }
  Expect("the player strikes the other family", [&] { return PLAYER::TotalHitCnt > hits; });
  if (picture) Picture(picture);
  WalkTo(1, 1);
  // Both must hold: a player with 45 points whose family leads by 30 goes on waiting. The lead has
  // to be there before the clock is moved, since the battle is then decided as it stands.
  WaitUntil(
      "the family leads", [] { return War::myScore >= 40 && Lead() >= 50; }, 240);
  SkipTo(end, 2);
  WaitFor("Panel_FamilyBattleSettleAccounts");
}

void FightTheSemiFinal() {
  // The team is made before the battle so that there is a list on the screen which the battle's
  // own must replace.
  practice::TeamUp(OnServer(), *practice::CompanyNear(ServerWorld(), 60, 1)[0]);
  WaitFor("Widget_Team/leave");
  SkipTo("SemiFinalsStart", 25);
  Tap("Panel_MessageBox/Button_Yes");  // the call to the fighters
  Arrive();
  Picture("before-the-battle");
  if (PLAYER::auto_hunt) Mistake("it fights by itself where no button stops that");
  RunUpToTheMiddle();
  WaitFor("Panel_FamilyBattle/root");
  Expect("the team's list gives way to the battle's", [] { return !Sees("Widget_Team/leave"); });
  Collect("幸运宝箱", 9, -6);
  Expect("the buff runs", [] { return War::buffInfo.At(3).RestTime > 0; });
  // Read after the chest and before the settlement, so that the difference is the winners' 20000
  // and nothing from the chest.
  const int gold = Gold();
  HoldTheMiddle("SemiFinalsEnd", "battle");
  Picture("settlement");
  Expect("the winners are rewarded", [&] { return War::Result.IsWin && Gold() == gold + 20000; });
  Tap("Panel_FamilyBattleSettleAccounts/Sprite_Rank");
  Picture("best-fighters");
  Tap("Panel_FamilyBattleSettleAccounts/Sprite_Close");
  Arrive();
}

void WinTheFinal() {
  OpenTheWar();
  ExpectText("Panel_FamilyBattleEntry/Label_PFamilyR", "橡木小酒馆");
  Picture("finalists");
  // The panel is already open when the clock passes the start by a second. It has to notice the
  // final by itself, for its entry button is tapped next.
  SkipTo("FinalsStart", -1);
  Tap("Panel_FamilyBattleEntry/Sprite_Entry");
  Arrive();
  HoldTheMiddle("FinalsEnd");
  ExpectText("Panel_FamilyBattleSettleAccounts/Label_MyTotleScore", "冠军");
  Wait(15);  // the player leaves automatically
  Arrive();
}

void CollectTheWeeksReward() {
  OpenTheWar();
  ExpectText("Panel_FamilyBattleEntry/Label_ChampionFamily", "橡木小酒馆");
  Picture("champion");
  const int diamonds = Diamonds();
  Tap("Panel_FamilyBattleEntry/Sprite_GetReward");
  Picture("rewarded");
  Tap("Panel_FamilyBattleRewardReceive/Sprite_GetReward");
  ExpectEqual("diamonds", Diamonds, diamonds + 700);
  Expect("only once", [] { return !War::IsFamilyRewardEnable(); });
  Tap("Panel_FamilyBattleEntry/Sprite_Rank");
  ExpectText("Panel_Ranks/Week/Bottom", "橡木小酒馆");
  ExpectText("Panel_Ranks/Week/Bottom/Label_Own1", "族长：");
  ExpectText("Panel_Ranks/Week/Bottom/Label_Own2", "Lv.");
  Picture("week");
}

// The steps build on each other: the fighters are chosen before the semi-final, and that has to be
// won for the final. The restart moves on to Sunday noon, so the champion and the reward must come
// from what the server has kept.
const Chapter war("family-war", {.at = "sat 19:45"},
                  {{"the week", LookAtTheWeek},
                   {"the fighters", ChooseFighters},
                   {"the semi-final", FightTheSemiFinal},
                   {"the final", WinTheFinal},
                   Restart("sun 12:00"),
                   {"the week's reward", CollectTheWeeksReward}});

// --- from the side

void StandDown() {
  OpenTheWar();
  Tap("Panel_FamilyBattleEntry/Sprite_Option");
  Tap("ListItem_BattleMember[" + OnServer().name + "]");
  // Four is what remains without the player, who is thereby free to watch.
  SaveTheFighters(4);
}

void Watch() {
  // StandDown closed the members' panel but left the entry panel open, so its button can be read
  // here without opening it again.
  SkipTo("SemiFinalsStart", -1);
  ExpectText("Panel_FamilyBattleEntry/Label_Entry", "观战");
  Tap("Panel_FamilyBattleEntry/Sprite_Entry");
  Picture("choice", 2);
  Tap("Panel_FamilyBattleWatch/Sprite_AB");
  Arrive();
  // The sum of both scores ends the wait, whichever family is first.
  WaitUntil(
      "somebody scores", [] { return War::FamilyScoreList[0] + War::FamilyScoreList[1] > 0; }, 120);
  Picture("watching");
  // Full health shows that no fighter has struck the watcher, and the score must have finished
  // loading.
  Expect("nobody minds the watcher", [] { return OnServer().hp == OnServer().maxHp && !War::isScoreLoading; });
  const int gold = Gold();
  Tap("Sprite_FBObserver");
  ExpectEqual("gold", Gold, gold + 5000);
  WaitUntilGone("Sprite_FBObserver", 3);
  Tap("Panel_FamilyBattle/Sprite_Leave");
  Tap("Panel_MessageBox/Button_Yes");
  Arrive();
}

const Chapter watched("family-war-watched", {.at = "sat 19:45"}, {{"standing down", StandDown}, {"watching", Watch}});

}  // namespace
}  // namespace tour
