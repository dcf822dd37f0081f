// The two camps: a newcomer joins one; the veteran charges a totem, takes part in the offices, builds, and fights both
// battles.
#include "practice/camps.h"
#include "actors/actor.h"
#include "actors/character_manager.h"

#include "features/arena/pvp_exp_manager.h"
#include "features/camps/camp_battle_manager.h"
#include "features/camps/camp_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "features/quests/quest_manager.h"
#include "hud/auto_hunt.h"
#include "net/messages/camps.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "practice/company.h"
#include "practice/monster.h"
#include "practice/teams.h"
#include "practice/zones.h"
#include "scene/map_manager.h"
#include "tour/chapter.h"
#include "tour/outages.h"
#include "tour/portrait.h"
#include "tour/servers.h"

namespace tour {
namespace {

// Plays life in a camp by tapping the game's screens, and reaches into the practice server where a
// scene needs a certain hour, wound or foe. Scenes usually note what the player owns, act, and
// compare the difference, so they don't depend on the starting sums. The chapters at the end fix
// the order, and some scenes lean on earlier ones: the leader's scene reads the charges noted
// before a restart, the return to the field reads the noted winner, and the flags' scenes carry a
// single battle from its call to its victory.
int MyCamp() { return static_cast<int>(PLAYER::campType); }
int MyPrestige() { return Coins(CurrenciesType::Prestige); }
// Needs a player who is in a camp, since it reads the first totem of the current one. After a
// change of camp it reads the new camp's totem.
int StoneCharges() { return CampManager::CurCamp()->totemList[0]->EnergyCnt; }
void SayYesToTheCamp() { Tap("Panel_MessageBoxInfo1/Button_Yes"); }

// Does nothing if the camp's panel is already showing, so a scene needn't know what the last one
// left open. Otherwise the button may be folded away, and a tap on the job's picture brings it
// out.
void OpenMyCamp() {
  if (Sees("Panel_Camp/Sprite_Election")) return;
  if (!CanTap("Sprite_Guild")) Tap("Widget_Hud_Player/Texture_job");
  Tap("Sprite_Guild");
}
// Keeps the server's date and replaces only the time of day: 19:59:57 becomes (19 * 60 + 59) * 60
// + 57 = 71997 seconds after midnight.
void SkipTo(int hour, int minute, int second) {
  ServerWorld().SetClock(ServerWorld().Clock().Date().AddSeconds((hour * 60 + minute) * 60 + second));
}

// --- joining

void BeginAnew() { OnServer().character->camp = 0; }

// A player without a camp may take either exit.
void TrainWithoutACamp() {
  Tap("Widget_Function/Sprite_WorldMap");
  Tap("Panel_EnterWorldMap/[自由历练]");
  Tap("Panel_MessageBoxInfo1/Button_Yes");
  Arrive();
  Expect("on an experience map", PVPExpManager::IsInMap);
  Tap("Sprite_LeaveDungeon");
  Arrive();
  Expect("it is in the town", MapManager::IsTown);
}

// The camp is drawn at random, so the scene can only ask that it is no longer 0, which stands for
// no camp. The 100 diamonds come with joining.
void JoinACamp() {
  const int diamonds = Diamonds();
  Tap("Widget_Function/Sprite_WorldMap");
  Tap("Panel_EnterWorldMap/ListItem_WorldMapEntry[婚]");
  Tap("Panel_Camp/Tab1");
  Picture("no camp");
  Tap("Panel_Camp/Sprite_JoinCamp");
  Picture("choice");
  Tap("Panel_CampSelect/Sprite_Random");
  SayYesToTheCamp();
  Expect("it is in a camp", [] { return MyCamp() != 0; });
  ExpectEqual("diamonds", Diamonds, diamonds + 100);
  Picture("joined");
}

void AskTheEnvoy() {
  const int coins = Coins(CurrenciesType::CampCoin);
  CloseScreens();
  // The tap on the quest sends the player walking to the envoy, hence the long limit for the talk
  // to open.
  Tap("Widget_QuestItem[旗帜下的家]");
  WaitFor("Panel_Interaction_Info", 60);
  HearOut();
  ExpectEqual(
      "coins of the camp", [] { return Coins(CurrenciesType::CampCoin); }, coins + 20);
  CloseScreens();
}

void GoOverToTheOther() {
  // Everything is read before the change, because StoneCharges and MyCamp answer for the new camp
  // afterwards.
  const int diamonds = Diamonds(), charges = StoneCharges(), camp = MyCamp();
  OpenMyCamp();
  Tap("Panel_Camp/Sprite_ChangeCamp");
  Picture("change");
  Tap("Panel_CampSelect/Sprite_Close");
  Tap("Panel_Camp/Sprite_ChangeCamp");
  Tap("Panel_CampSelect/Sprite_Change");
  // The first try is meant to be refused: the text asks the player to leave the family first. The
  // family is then cleared on the server, and the same panel is used for the second try.
  TapAndRead("Panel_MessageBoxInfo1/Button_Yes", "[请先退出家族]");
  OnServer().character->family = 0;
  Tap("Panel_CampSelect/Sprite_Change");
  SayYesToTheCamp();
  // The camps are 1 and 2, so 3 - camp names the other: 3 - 1 = 2 and 3 - 2 = 1.
  ExpectEqual("camp", MyCamp, 3 - camp);
  // Measured over both tries, so this also shows that the refused one cost nothing.
  ExpectEqual("diamonds", Diamonds, diamonds - 500);
  ExpectEqual("charges", StoneCharges, charges);
  Picture("other camp");
  CloseScreens();
}

// --- totems and offices

void ChargeATotem() {
  const int charges = StoneCharges(), life = OnServer().maxHp;
  OpenMyCamp();
  WaitFor("ListItem_CampTotem/Sprite_RedDot");
  Picture("society");
  Tap("Panel_Camp/Sprite_Preview");
  Picture("peerage");
  Tap("Panel_Peerage/Sprite_Close");
  Tap("Panel_Camp/Texture_CampShop");
  Picture("shop");
  Tap("Panel_ShopSystem/close");
  Tap("ListItem_CampTotem#0/Sprite_Buy");
  Tap("Panel_CampEnergy/Sprite_Energy");
  ExpectEqual("charges", StoneCharges, charges + 1);
  Expect("it has more life", [&] { return OnServer().maxHp > life; });
  Picture("totem");
  // The game is told of a full totem only for the sake of its picture. The true count has to come
  // last, or the game would go on showing a full totem: starting from 3 charges, it hears the full
  // number and then 4.
  for (const int told : {CampTotem::FullEnergy, charges + 1}) {
    // Totem 1 in the message is the one at index 0 of the list, which StoneCharges reads.
    OnServer().Send(PKS_ZC_TOTEM_CHARGED{.TotemId = 1, .Num = told});
    ExpectEqual("charges", StoneCharges, told);
    if (told == CampTotem::FullEnergy) Picture("a totem at its top");
  }
  // Kept as a note because LeadTheCamp compares it after the restart, when this scene's variables
  // are gone.
  Note("charges", std::to_string(charges + 1));
  Tap("Panel_CampEnergy/Tab3");
  ExpectText("Panel_CampEnergy/Label_Name", "号角图腾");
  PressBack();
  WaitFor("Panel_Camp/Sprite_Election");
}

void CastAVote() {
  OpenMyCamp();
  Tap("Panel_Camp/Sprite_Election");
  WaitFor("ListItem_CampVote");
  const int votes = NumberIn("ListItem_CampVote#1/Label_Count"), gold = Gold();
  Tap("ListItem_CampVote#1/Sprite_Vote");
  ExpectEqual(
      "votes", [] { return NumberIn("ListItem_CampVote#1/Label_Count"); }, votes + 1);
  ExpectEqual("thanks in gold", Gold, gold + 3000);
  Wait(2);
  Picture("election");
  // Scrolling to the tenth entry and pulling further makes the list fetch the rest, until all 14
  // candidates are known.
  ScrollTo("ListItem_CampVote#9");
  Swipe("Panel_CampVote/Scroll View", 0, 240);
  ExpectEqual(
      "candidates", [] { return CampManager::Candidates.Count(); }, 14);
}

// Takes the player from wherever it stands to the start of the fight. CastAVote leaves the voting
// panel open, while the chapter of the defeat starts without it, so both cases are handled.
void ChallengeACandidate() {
  if (!Sees("Panel_CampVote")) {
    OpenMyCamp();
    Tap("Panel_Camp/Sprite_Election");
  }
  Tap("Panel_CampVote/Sprite_RunFor");
  SayYesToTheCamp();
  Arrive();
}

void WinTheCandidacy() {
  ChallengeACandidate();
  Picture("challenge", 4);
  if (!PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
  WaitFor("Panel_ArenaResult", 95);
  Picture("challenge won", 1);
  // A tap beside the result closes it and starts the way back, after which the voting panel is
  // expected to open by itself and say that the player is running.
  Tap("Panel_ArenaResult/Sprite_Mask");
  Arrive();
  ExpectText("Panel_CampVote/Label_Join", "已参选");
  Tap("Panel_CampVote/Sprite_Close");
}

void LoseTheCandidacy() {
  ChallengeACandidate();
  // One point is left so that the opponent's blow ends the fight, and the defeat takes its usual
  // course.
  OnServer().hp = 1;
  WaitUntil(
      "it has fallen", [] { return OnServer().Dead(); }, 60);
  Picture("challenge lost", 1);
  Arrive();
  WaitFor("Panel_CampVote");
  // The fall must leave nothing behind: the player is in the town, alive on the server, and
  // without the panel of the dead.
  Expect("it is back on its feet", [] { return MapManager::IsTown() && !OnServer().Dead() && !Sees("Panel_Dead"); });
  Expect("it doesn't run", [] { return !CampManager::Candidates.Contains(OnServer().Uid()); });
  CloseScreens();
}

void WorshipTheLeader() {
  const int gold = Gold(), prestige = MyPrestige();
  OpenMyCamp();
  Tap("Panel_Camp/Sprite_Worship");
  Picture("worship", 2);
  Tap("Panel_Worship/Sprite_MemberGold");
  ExpectEqual("gold", Gold, gold - 5000);
  ExpectEqual("prestige", MyPrestige, prestige + 20);
  // The button goes once the worship is done, so its absence shows that the panel has taken note.
  WaitUntilGone("Panel_Worship/Sprite_MemberGold");
  Tap("Panel_Worship/Sprite_Close");
}

void BeACelebrity() {
  const int diamonds = Diamonds();
  OpenMyCamp();
  Tap("Panel_Camp/Sprite_Celebrity");
  Picture("celebrity", 2);
  Tap("Panel_CampCelebrity/Sprite_Get");
  ExpectEqual("diamonds", Diamonds, diamonds + 50);
  Tap("Panel_CampCelebrity/Sprite_Rank");
  // The bottom row belongs to the first list and not to the second, so its going shows that the
  // tab has really changed.
  WaitFor("Panel_RankList/Bottom");
  Picture("leaderboard", 2);
  Tap("Panel_RankList/TabGroup/2");
  WaitUntilGone("Panel_RankList/Bottom");
  CloseScreens();
}

void LeadTheCamp() {
  // The charges must have outlived the restart. Without the note from ChargeATotem there would be
  // no number to convert.
  ExpectEqual("charges", StoneCharges, std::stoi(Noted("charges")));
  Expect("it was elected", [] { return CampManager::IsCampLeader; });
  const int diamonds = Diamonds();
  OpenMyCamp();
  Tap("Panel_Camp/Sprite_Worship");
  Picture("leader", 1);
  // The price is read off the button before the tap. The worship gives back 200, so a price of 50
  // would leave the player 150 richer.
  const int price = NumberIn("Panel_Worship/Sprite_LeaderDiamond");
  Tap("Panel_Worship/Sprite_LeaderDiamond");
  ExpectEqual("diamonds", Diamonds, diamonds - price + 200);
  CloseScreens();
}

void CallItselfLeader() {
  OpenFromThePortrait("Sprite_Char");
  Tap("Panel_RoleInfo/Tab3");
  Tap("Panel_RoleInfo/ListItem_Title[领袖]");
  Tap("Panel_TitleDetail/Sprite_Btn");
  Tap("Panel_RoleInfo/Sprite_Close");
  Expect("the title is over the head", [] {
    bool isTexture = false;
    // Only the ending is compared, so other words may stand before the title. The flag is there
    // because GetTitle asks for it; its value isn't used.
    return PLAYER::CurrentActor()->GetTitle(isTexture).ends_with("领袖");
  });
  Picture("the leader's title", 2);
}

// --- the building

void CarryAGem() {
  // The gem that the spring can't improve further; with it, blessings may be left over.
  constexpr int Brightest = 4;
  const int prestige = MyPrestige(), left = CampManager::AcquisitionCount;
  // The reverse of OpenMyCamp: if the camp's button is out, it is folded away to make room for the
  // other set of buttons.
  if (CanTap("Sprite_Guild")) Tap("Widget_Hud_Player/Texture_job");
  Tap("Widget_Function/Sprite_Stronger");
  Tap("Panel_Stronger/[我要经验]");
  Tap("Panel_Stronger/ListItem_StrongerGoTo[阵营建设]/[前往]");
  Picture("building");
  Tap("Panel_CampBuild/Sprite_Entry");
  Expect("it has the quest", [] { return bool(QuestManager::campBuildQuest); });
  Tap("Panel_CampBuild/Sprite_Map");
  WaitUntil(
      "it carries a gem", [] { return CampManager::GemId > 0; }, 60);
  ExpectText("Panel_Chat", "色晶石");  // it has the name of its colour
  Picture("gem");
  WaitUntil(
      "it is back in the town", [] { return MapManager::IsTown() && !IsTravelling(); }, 120);
  // The spring is finished in one of two ways: no blessings are left, or the gem is already the
  // brightest.
  Expect("the spring has done what it can",
         [] { return CampManager::BlessingCount == 0 || CampManager::GemId == Brightest; });
  // The check also acts: while waiting for the result it hears out any talk that opens, which
  // would otherwise hold up the reward.
  WaitUntil("it is rewarded", [] {
    if (Sees("Panel_Interaction_Info")) HearOut();
    return Sees("Panel_CampBuildRes");
  });
  Picture("built", 2);
  Tap("Panel_CampBuildRes/Sprite_Close");
  Expect("the quest is gone", [] { return !QuestManager::campBuildQuest; });
  ExpectEqual("prestige", MyPrestige, prestige + 60);
  ExpectEqual(
      "builds left", [] { return CampManager::AcquisitionCount; }, left - 1);
}

void TakeTheDaysFlag() {
  constexpr int Plain = 501;
  // The server puts the player straight into the zone, so no journey through the map is needed.
  practice::EnterZone(OnServer(), Plain);
  Arrive();
  HoldStick(0, 0);  // the other thumb only lies there
  Tap("Widget_LeaveDungeon/Sprite_Flag");
  WaitUntil(
      "it has brought the flag home", [] { return MapManager::IsTown() && !IsTravelling(); }, 120);
  // The stick has been held since before the tap on the flag, so the whole way home was made with
  // a thumb resting on it.
  LetGoOfStick();
  WaitFor("ListItem_Quest2[夺旗]/[领取]");
  Wait(1);
  // This doesn't look at what lies under the finger, so it can also hit the next quest once that
  // has moved up. That may open the quest's details but mustn't send the player off.
  TapWithoutLooking("ListItem_Quest2[夺旗]/[领取]", 3);
  Expect("its reward is taken", [] { return !Sees("ListItem_Quest2[夺旗]"); });
  Expect("the next quest, which has slid there, isn't begun",
         [] { return Sees("Panel_QuestDetail") && !IsTravelling(); });
  CloseScreens();
}

// --- the battles

// One of the other camp comes, already wounded, and the player strikes it down. Its blows may first go to others of
// that camp who stand in the way.
void SlayAFoe(const std::function<int()>& kills) {
  practice::World& world = ServerWorld();
  // The counter is handed in because each kind of battle keeps its own. Only a rise above this
  // number counts, so earlier kills don't matter.
  const int before = kills();
  // At most 15 foes with up to 6 blows each. With half a second after a blow, that is 90 blows and
  // 45 seconds of waiting at worst.
  for (int tries = 0; tries < 15 && kills() == before; ++tries) {
    auto& foe = practice::Summon(world, Ptr(practice::LeaderOf(world, 2))->Uid(), OnServer().zone, OnServer().to, 2);
    foe.hp = 1;
    foe.getsUpAfter = -1;
    // Looks the foe up by its number each time, as the world may have removed it by then. The
    // reference is used again only after this has found it.
    const auto lives = [&world, id = foe.id] { return world.Find(id) && !world.Find(id)->Dead(); };
    for (int blows = 0; blows < 6 && lives(); ++blows) {
      Tap("Panel_Attack/Sprite_Atk");
      Wait(0.5f);
    }
    if (lives()) practice::Dismiss(foe);  // or the next try would bring its twin
  }
  Expect("it has slain a foe", [&] { return kills() > before; });
}

void FollowTheCall() {
  WaitFor("Panel_CampBattleEntry");
  Picture("call");
  Tap("Panel_CampBattleEntry/Sprite_Enter");
  Arrive();
  ExpectText("Panel_CampBattle/Label_BeginTimer", "阵营战");
  Picture("waiting");
  Expect("the envoy isn't offered before the end", [] { return !Sees("Widget_LeaveDungeon/[寻人]"); });
}

void ComeByTheCalendar() {
  // The call opens by itself at this time and has to be declined first, so that the player comes
  // by the calendar and not by the call.
  SkipTo(12, 25, 0);
  Tap("Panel_CampBattleEntry/Sprite_Cancel");
  Tap("Widget_Function/Sprite_Activity");
  Tap("Panel_ActivityEntry/[限时]");
  Tap("ListItem_ActivityEntry[阵营战]/Sprite_Join");
  Picture("entry");
  Tap("Panel_CampWarEntry/Sprite_Entry");
  Arrive();
  ExpectText("Panel_CampBattle/Label_BeginTimer", "阵营战");
}

// The flag bears the name of the camp holding it.
std::string NameOfMiddleFlag() {
  // The server knows which figure is the middle one of the three flags, and the game knows the
  // name it shows to the player, which is what a tap has to look for.
  const auto& flag = *practice::InstanceOf<practice::Battlefield>(OnServer())->flags[1];
  return CharacterManager::GetActorInfo(flag.id)->name;
}
void TakeAFlag() {
  WalkTo(2, 3);
  // The walk comes first, and then the clock jumps to two seconds before the battle, so the player
  // is near the flag when it begins.
  SkipTo(12, 29, 58);
  WaitFor("Panel_CampBattle/Label_Timer");
  Wait(2);
  const auto isOurs = [] { return CampBattleManager::Area[1] == 1; };
  // Either sign will do: the grab is still going on, or it was over before anyone looked.
  const auto isTaken = [&] { return Sees("Panel_FlagGrab") || isOurs(); };
  for (int tries = 0; tries < 15 && !isTaken(); ++tries) {  // on a bad line others are faster, and stand before it
    AwaitTheLine();
    WaitUntilGone("Panel_Wait", 30);  // by then it may bear another name
    // The name is asked for on each try, after the waiting, because it changes with the flag's
    // owner.
    TapPerson(NameOfMiddleFlag());
    Wait(1.5f);
  }
  WaitUntil("the player takes the flag", isTaken);
  Picture("grab", 1);
  Expect("the middle area belongs to its camp", isOurs);
  SlayAFoe([] { return CampBattleManager::OwnKill; });
  Picture("battle");
}

// They have all come from out of sight, where the game lets nobody walk.
void SeeWhoIsThere() {
  // Nearness is judged by the server and sight by the game, so that the two can be compared. The
  // dead don't count as near.
  const auto isNear = [](int id) {
    const auto* one = ServerWorld().Find(id);
    return one && !one->Dead() && practice::Distance(one->At(ServerWorld().now), OnServer().to) <= 6;
  };
  const auto isSeen = [](int id) {
    const auto actor = CharacterManager::GetActor(id);
    return actor && actor->IsVisible;
  };
  // Whoever has once come near stays in the set and is checked until the end, also after going
  // away and coming back.
  std::set<int> near;
  for (int second = 0; second < 40; ++second, Wait(1)) {
    for (auto* one : ServerWorld().In<practice::Companion>(OnServer().zone))
      if (isNear(one->id)) near.insert(one->id);
    // Somebody who falls or walks off during the check is excused by the second half; only one who
    // is near and unseen fails it.
    for (const int id : near) Expect("who is near is to be seen", [&] { return isSeen(id) || !isNear(id); });
  }
  // Without this the scene would pass on an empty field, having checked nobody.
  Expect("somebody has come", [&] { return !near.empty(); });
}

void WinTheFlags() {
  const int gold = Gold(), prestige = MyPrestige();
  for (auto* one : ServerWorld().In<practice::Companion>(OnServer().zone))
    if (one->side == 2) practice::Dismiss(*one);  // the others lose heart
  // The check also steers the battle: each time it is asked, it sends companions towards flags
  // their camp doesn't hold yet, if the straight way is clear. A later area replaces an earlier
  // one, so with flags 0 and 2 both open a companion goes to 2.
  WaitUntil(
      "its camp holds all flags",
      [] {
        const Ptr field = practice::InstanceOf<practice::Battlefield>(OnServer());
        const auto& ground = ServerWorld().GroundOf(field->zone);
        for (auto* one : ServerWorld().In<practice::Companion>(field->zone))
          for (int area = 0; area < 3; ++area)
            if (const auto flag = field->flags[area]->to; field->owners[area] != 1 && ground.Clear(one->to, flag))
              one->route = {flag};
        return Sees("Panel_CampBattle/Label_EndTimer");
      },
      120);
  Picture("all flags");
  WaitFor("Panel_CampBattleRes", 70);
  Picture("result", 1);
  ExpectEqual("gold", Gold, gold + 5000);
  // The gold is a fixed sum, but the prestige is only asked to rise by more than 200.
  Expect("it has gained prestige", [&] { return MyPrestige() > prestige + 200; });
  Tap("Panel_CampBattleRes/Sprite_Close");
  // This is the name of camp 1, the one the flags were won for; FightForHonour uses the same
  // pairing.
  ExpectText("Panel_CampBattle/Label_Win1", "铁卫同盟");
  Picture("winner");
  Tap("Sprite_LeaveDungeon");
  Arrive();
  Expect("it is in the town", MapManager::IsTown);
}

void ReadTheOldRanking() {
  Tap("Sprite_HonorBattle");
  Picture("honour");
  Tap("Panel_HonorBattle/Sprite_Rank");
  WaitFor("ListItem_HonorRankRes");
  Picture("honour ranks");
  // Index 19 is the twentieth entry. Pulling beyond it asks for the next page, so more than 20
  // entries must then be known.
  ScrollTo("ListItem_HonorRankRes#19");
  Swipe("Panel_Ranks/HonorBattle/List", 0, 200);
  Expect("the second page has come", [] { return HonorBattleManager::RankList.Count() > 20; });
  Tap("Panel_Ranks/Sprite_Close");
  Tap("Panel_HonorBattle/Sprite_Close");
}

// Starts from the open panel if there is one, and otherwise comes by the world map.
void EnterTheField() {
  if (!Sees("Panel_HonorBattle")) {
    Tap("Widget_Function/Sprite_WorldMap");
    Tap("Panel_EnterWorldMap/ListItem_WorldMapEntry[荣誉]");
  }
  Tap("Panel_HonorBattle/Sprite_Entry");
  Arrive();
}
void LeaveTheField() {
  Tap("Sprite_LeaveDungeon");
  Arrive();
}

void WaitOnTheField() {
  EnterTheField();
  ExpectText("Panel_CampBattle/Label_BeginTimer", "荣誉战");
  Picture("the time until the battle");
  LeaveTheField();
}

// Writing the zero changes only the server's figure. The message of an attack with the player
// among the hurt is what lets the game see the fall.
void Fall() {
  OnServer().hp = 0;
  ServerWorld().Tell(OnServer().zone,
                     PKS_ZC_CHARACTER_ATTACK{.damage_list = {practice::Hurt(ServerWorld(), OnServer(), {})}});
}

void FightForHonour() {
  // The player needs a team before the battle, or the missing list of the team would prove nothing
  // later on.
  practice::TeamUp(OnServer(), *practice::CompanyNear(ServerWorld(), 60, 1)[0]);
  SkipTo(19, 59, 57);
  Tap("Panel_CampBattleEntry/Sprite_Enter");
  Arrive();
  Expect("the team's list gives way to the best three", [] { return !Sees("Widget_Team/leave"); });
  WalkTo(2, 3);
  SlayAFoe([] { return HonorBattleManager::OwnKill; });
  Wait(10);
  Picture("honour battle");
  WalkTo(8, 8);
  Fall();
  Tap("Panel_Dead/Sprite_Recall");
  // The way back to life leads to the camp's own place, more than 2 away from where the player
  // fell. The second walk then shows that the server follows the player from there.
  WaitUntil("it gets up at its camp", [] { return Util::Vec2::GetRange(PLAYER::CurrentActor()->Pos(), {8, 8}) > 2; });
  WalkTo(8, 8);
  Expect("the server knows that it has come back", [] { return practice::Distance(OnServer().to, {8, 8}) < 3; });
  SkipTo(20, 29, 58);
  WaitFor("Panel_HonorBattleRes");
  Picture("honour result", 1);
  // The fall comes while the result is open, to see that the panel of the dead doesn't cover it.
  Fall();
  WaitFor("Panel_Dead");
  Expect("the result is read first", [] { return CanTap("Panel_HonorBattleRes/Sprite_Close"); });
  // Either camp may win this battle, so the name is worked out from the result and noted for
  // ComeBackToTheField.
  const std::string winner = HonorBattleManager::Winner == 1 ? "铁卫同盟" : "晨星教盟";
  // Nobody taps the result away; it has to close by itself before the player can be recalled.
  WaitUntilGone("Panel_HonorBattleRes", 35);
  Tap("Panel_Dead/Sprite_Recall");
  ExpectText("Panel_CampBattle/Label_Win1", winner);
  Note("winner", winner);
  Picture("the winner");
  LeaveTheField();
}

// Players who come later can read about this battle as well.
void ComeBackToTheField() {
  // The entry for the gate leads to the same battlefield, where the winner's name still stands.
  // The gate's own panel opens there too and has to be closed before leaving.
  Tap("Widget_Function/Sprite_WorldMap");
  Tap("Panel_EnterWorldMap/ListItem_WorldMapEntry[守卫城门]");
  Tap("Panel_MessageBoxInfo1/Button_Yes");
  Arrive();
  ExpectText("Panel_CampBattle/Label_Win1", Noted("winner"));
  Tap("Panel_TeamGuardDungeon/close");
  LeaveTheField();
}

void ClaimTheHonour() {
  const int coins = Coins(CurrenciesType::CampCoin);
  Tap("Widget_Function/Sprite_WorldMap");
  Tap("Panel_EnterWorldMap/ListItem_WorldMapEntry[荣誉]");
  Tap("Panel_HonorBattle/Sprite_Reward");
  // The amount isn't fixed here: any gain in the camp's coins will do.
  Expect("it is rewarded", [&] { return Coins(CurrenciesType::CampCoin) > coins; });
  Tap("Panel_HonorBattle/Sprite_Rank");
  WaitFor("Panel_Ranks/Bottom");
  Picture("own honour", 5);
  CloseScreens();
}

// The player must win the candidacy before the restart, since on Sunday evening it is expected to
// be the leader. The gem is carried twice, which works because that scene compares only
// differences.
const Chapter offices("camps", {},
                      {{"charging a totem", ChargeATotem},
                       {"the election", CastAVote},
                       {"running for office", WinTheCandidacy},
                       {"worship", WorshipTheLeader},
                       {"the celebrities", BeACelebrity},
                       {"the building", CarryAGem},
                       {"another gem", CarryAGem},
                       {"the day's flag", TakeTheDaysFlag},
                       Restart("sun 20:05"),
                       {"the leader", LeadTheCamp},
                       {"its title", CallItselfLeader}});
// Kept apart from the offices, where the player wins its candidacy: this scene expects it not to
// be among the candidates.
const Chapter defeat("camps-defeat", {.mortal = true}, {{"a lost challenge", LoseTheCandidacy}});
// The camp is cleared on the server and the restart follows at once, so that the game starts
// without one. Free training has to come before joining, as it needs a player with no camp.
const Chapter joining("camps-joining", {},
                      {{"without a camp", BeginAnew},
                       Restart(),
                       {"free training", TrainWithoutACamp},
                       {"joining", JoinACamp},
                       {"the envoy", AskTheEnvoy},
                       {"going over", GoOverToTheOther}});
// The clock is moved to 12:25 for the call and to just before 12:30 for the battle, so little of
// the time between has to be waited out.
const Chapter flags("camps-flags", {.at = "thu 12:05"},
                    {{"the hour comes", [] { SkipTo(12, 25, 0); }},
                     {"the call", FollowTheCall},
                     {"a flag", TakeAFlag},
                     {"the others", SeeWhoIsThere},
                     {"the victory", WinTheFlags}});
// The other file has a constant of the same name; the unnamed namespaces keep the two apart.
const Chapter calendar("camps-calendar", {.at = "thu 12:05"}, {{"the way to the battle", ComeByTheCalendar}});
const Chapter honour("camps-honour", {.at = "thu 19:56"},
                     {{"the last ranking", ReadTheOldRanking},
                      {"waiting", WaitOnTheField},
                      {"the battle", FightForHonour},
                      {"coming back", ComeBackToTheField},
                      {"the reward", ClaimTheHonour}});

}  // namespace
}  // namespace tour
