// A player who sets out for somewhere stays there, whatever its quest.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "base/format.h"
#include "engine/draw/camera.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/quests/quest_manager.h"
#include "features/teams/team_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "practice/chat.h"
#include "practice/company.h"
#include "practice/family.h"
#include "practice/family_war.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/ledger.h"
#include "practice/monster.h"
#include "practice/quests.h"
#include "practice/teams.h"
#include "practice/zones.h"
#include "scene/map_manager.h"
#include "tour/chapter.h"
#include "tour/family_page.h"
#include "tour/playing.h"
#include "tour/servers.h"
#include "tour/wedding_page.h"
#include "ui/vek_util.h"

namespace tour {
namespace {

// Crosses every journey of one table with three ways of following a quest: standing beside its
// person, walking there, and gathering for it. Travel sets the server's clock, brings the player
// back from the journey before, follows the quest, sets out, and then watches whether the player
// stays. A quest that still pulls at the player shows as a mistake. The steps of a chapter share
// one player, so ComeBack has to clear away what the last one left. Two further steps change from
// one quest to another.
constexpr const char *Sheep = "Widget_QuestItem[走失的羊]", *Mushrooms = "Widget_QuestItem[会发光的蘑菇]";

bool IsIn(std::string_view zone) { return MapManager::zoneName == zone; }
bool Walks() { return PLAYER::CurrentActor()->IsMove(); }

// --- following a quest

void Find(const char* thing) { practice::Did(OnServer(), {.what = "COLLECT", .name = thing}); }
// The finds are reported on the server's side. Afterwards the quest leads to its person in the
// town and no longer to the sheep, and the ways of following Sheep below count on that.
void FindTheSheep() {
  for (int sheep = 0; sheep < 3; ++sheep) Find("LostSheep");
  ExpectText(Sheep, "卫兵石头");
}
// Fighters beside the player may end one of the camp's quests, whose board then opens; and on the first quiet arrival
// of a day the player may sign in.
const char* CloseOfWhatCameByItself() {
  for (const char* close : {"Panel_QuestDetail/Sprite_Close", "Panel_Welfare/Sprite_Close"})
    if (CanTap(close)) return close;
  return nullptr;
}
// Taps the quest and loops until the goal is reached, closing whatever opened by itself in
// between. With isFar it first waits for a change of map, so isFar must be true just when the
// quest leads to another one.
void Follow(const char* quest, bool isFar, const std::string& what, const std::function<bool()>& isReached) {
  Tap(quest);
  if (isFar) Arrive();
  do {
    if (const char* close = CloseOfWhatCameByItself()) Tap(close);
    // A board that opens ends the wait too, or it would cover the goal until the time ran out. The
    // loop then closes it and waits again.
    WaitUntil(what, [&] { return isReached() || CloseOfWhatCameByItself(); });
  } while (!isReached());
}
void HearItsPerson(const char* quest, bool isFar) {
  Follow(quest, isFar, "its person talks", [] { return Sees("Panel_Interaction_Info"); });
}
void StandBesideItsPerson() {
  // The person is in the town, so the way is far from anywhere else.
  HearItsPerson(Sheep, !MapManager::IsTown());
  PressBack();
}
void WalkToItsPerson() {
  // The walk has to happen within the town. From another map the quest is followed to its end
  // first, which brings the player there.
  if (!MapManager::IsTown()) StandBesideItsPerson();
  WalkTo(18, -6);  // from behind the houses, so that the walk is long
  Tap(Sheep);
  // Returns while the player is still walking, so that the journey can begin on the way.
  WaitUntil("it walks", Walks, 5);
}
// Each journey begins with none of the quest's five things. On a bad line the last might be found before setting out,
// and lead to its person.
void BeginAnew(int quest) {
  // Fills the quest up to its five: with 2 found, three more are reported. Then its person can be
  // heard out and the quest given afresh.
  for (int found = QuestManager::questDic.At(quest)->CurCount; found < 5; ++found) Find("GlowMushroom");
  HearItsPerson(Mushrooms, false);
  HearOut();
  practice::GiveQuest(OnServer(), quest);
  Wait(1);
  CloseScreens();
}
void GatherForIt() {
  constexpr int Id = 2021;
  // With nothing found yet the quest is fresh enough and is followed as it is.
  if (QuestManager::questDic.At(Id)->CurCount > 0) BeginAnew(Id);
  // Ends as soon as the gathering has begun, so that the journey interrupts it.
  Follow(Mushrooms, !IsIn("MineGate"), "it gathers", [] { return PLAYER::CurrentActor()->IsCollecting; });
}

// --- setting out

enum Day { Thursday = 4, Friday, Saturday };
// Stays within the week of the server's present day, so the clock can also go back. On a Friday,
// day 5, asking for Thursday 12:25 gives 4 - 5 = -1 day from midnight and then 745 * 60 = 44700
// seconds.
void SkipTo(int day, int hour, int minute) {
  const auto now = ServerWorld().Clock();
  ServerWorld().SetClock(now.Date().AddDays(day - now.DayOfWeek()).AddSeconds((hour * 60 + minute) * 60));
}
void SayYes() { Tap("Panel_MessageBoxInfo1/Button_Yes"); }
void Join(std::string_view tab, std::string_view activity) {
  Tap("Widget_Function/Sprite_Activity");
  Tap(Format("Panel_ActivityEntry/TabGroup/[{0}]", tab));
  Tap(Format("ListItem_ActivityEntry[{0}]/Sprite_Join", activity));
}
void Choose(std::string_view entry) {
  Tap("Widget_Function/Sprite_WorldMap");
  Tap(Format("Panel_EnterWorldMap/ListItem_WorldMapEntry[{0}]", entry));
}

// The nearest one that leads to another map, and not to dungeons.
Ref<Actor> Gate() {
  const auto distance = [](const Actor& gate) {
    return VekUtil::GetDistance(gate.Pos(), PLAYER::CurrentActor()->Pos());
  };
  Ref<Actor> nearest;
  for (auto& [id, actor] : CharacterManager::m_actor_list)
    if (actor && actor->isTriggerWarp && !actor->isTriggerDungeon() &&
        (!nearest || distance(*actor) < distance(*nearest)))
      nearest = actor;
  // Empty if the map has no such gate. Both users read from it at once, so they need a map that
  // has one.
  return nearest;
}
void TapAGate() { TapPerson(Gate()->Info->name); }
// The thumb lies there until the next map shows.
void SteerThroughAGate() {
  const Ref<Actor> gate = Gate();
  const auto& row = ServerWorld().tables["ZoneNPC"][std::string_view(gate->npcData.Name())];
  const practice::Point beside = practice::Beside(ServerWorld(), OnServer().zone, row).value();
  // Walks up to the gate first, which leaves a short way for the stick.
  WalkTo(beside.x, beside.y);
  // Steers anew every tenth of a second until the journey begins, and gives up after about ten
  // seconds.
  for (int tries = 0; !IsTravelling(); ++tries) {
    if (tries > 100) throw Lost("the gate doesn't let it through");
    // The stick points across the screen and not across the world, so both places are turned into
    // screen positions before the way between them is taken.
    const auto onScreen = [](const Actor& actor) { return Camera::Main()->WorldToScreen(actor.View_Pos()); };
    const Vector3 way = (onScreen(*gate) - onScreen(*PLAYER::CurrentActor())).Normalised();
    HoldStick(way.x, way.y);
    Wait(0.1f);
  }
  // The old gate goes with its map, and the player appears in the new one. Both are awaited, so
  // that the stick is still held during the change.
  WaitUntil("it stands there", [gate] { return !gate && PLAYER::CurrentActor(); });
  LetGoOfStick();
}

void BeInTown() {  // somebody has to take it there
  if (MapManager::IsTown()) return;
  practice::EnterZone(OnServer(), practice::ZoneNamed(ServerWorld(), "Town"));
  Arrive();
}
void TakeTheCoach() {
  BeInTown();
  TalkTo("车夫 老驴", "Panel_Interaction_WarpList");
  Tap("Panel_Interaction_WarpList/[青禾坡]");
  Tap("Panel_Interaction_WarpList/Sprite_Warp");
}
void LookForTreasure() {
  constexpr int Map = 31301;
  BeInTown();
  practice::Give(OnServer(), Map, 1);
  Tap("Sprite_Inventory");
  TapItem("Panel_PackageNew", Map);
  Tap("Panel_ItemDetail/Sprite_Func");
}
void ChooseOnTheMap() {
  Tap("Panel_MiniMap/Sprite_WorldMap");
  Tap("Panel_WorldMap/Map_2");
  Tap("Panel_WorldMap/SubMenu/[雾松林]");
}
void GoToHelp() {
  // The last member of the player's family calls, so the player needs a family that isn't empty.
  auto& caller = *practice::MembersOf(ServerWorld(), *Ptr(practice::FamilyOf(OnServer()))).back();
  practice::SayTo(OnServer(), caller, practice::Channel::Family, "家族的伙伴，我需要帮助！:2:1:0:20");
  Tap("Panel_Chat/Sprite_Icon");
  Tap("Panel_ChatAbove/[家族]");
  Tap("Panel_ChatAbove/[需要帮助]");
  SayYes();
}
void FollowTheCaptain() {
  const auto standsNowhere = [](practice::Player* one) { return !ServerWorld().FindPlayer(one->Uid()); };
  const auto company = practice::CompanyNear(ServerWorld(), 60, practice::CompanySize);
  // Takes the first of the company who isn't in the world yet and can be summoned below. There has
  // to be one, as the result is used without asking.
  practice::Player& captain = **std::ranges::find_if(company, standsNowhere);
  practice::TeamUp(captain, OnServer());
  // The captain stands in the forest, so that following leads to another map.
  practice::Summon(ServerWorld(), captain.Uid(), practice::ZoneNamed(ServerWorld(), "Forest"), {0, 20});
  if (!CanTap("Widget_Team/member1")) Tap("openTeam");
  WaitUntil("the team's list", [] {
    if (Sees("Panel_Interaction_Info")) PressBack();  // on a bad line it has got where it was going
    return CanTap("Widget_Team/member1");
  });
  Tap("Widget_Team/member1");
  Tap("Widget_Team/Sprite_FollowCaptain");
}
void GoToTheBoss() {
  Join("限时", "世界首领");
  Tap("Panel_WorldBoss/Tab2");
  Tap("Panel_WorldBoss/ListItem_WorldBoss[赤焰巨龙]/Sprite_Go");
}

void TrainFreely() {
  Choose("自由历练");
  SayYes();
}
void UseATicket() {
  Tap("Sprite_Inventory");
  TapItem("Panel_PackageNew", PVPExpManager::TicketId());
  Tap("Panel_ItemDetail/Sprite_Func");
  SayYes();
}

void FollowTheCall() {
  // The table has set the clock to 12:20. Moving it on to 12:25 with the player already there
  // brings the call, whose panel is tapped next.
  SkipTo(Thursday, 12, 25);
  Tap("Panel_CampBattleEntry/Sprite_Enter");
}
void JoinTheCampBattle() {
  Join("限时", "阵营战");
  Tap("Panel_CampWarEntry/Sprite_Entry");
}
void ChooseTheGate() {
  Choose("守卫城门");
  SayYes();
}
void DefendTheGate() { Join("限时", "守卫城门"); }
void FightForHonour() {
  Choose("荣誉");
  Tap("Panel_HonorBattle/Sprite_Entry");
}
void JoinTheServersWar() { Join("限时", "跨服战"); }

void EnterADungeon() {
  Tap("Widget_Function/Sprite_Dun");
  Tap("Panel_Battle/Single");
  Tap("Panel_DungeonStage/ListItem_DungeonStages#1");
  Tap("Panel_DungeonStage/ListItem_Dungeon#0");
  Tap("Panel_DungeonEntry/Sprite_Entry");
}
void EnterTheWonderland() {
  Tap("Widget_Function/Sprite_Dun");
  Tap("Panel_Battle/WonderLand");
  Tap("Panel_WonderLandMap/Sprite_Enter");
  Tap("Panel_WonderLandStage/Sprite_Enter");
}
void Hunt() { Join("日常", "自在猎场"); }
void FightTheFamilysBoss() {
  Join("日常", "家族秘境");
  Tap("ListItem_FamilyDungeonItem[古树]");
  Tap("Panel_FamilyDungeonEntry/Sprite_Fighting");
}
void FightInTheArena() {
  Tap("Widget_Function/Sprite_Arena");
  Tap("Panel_Arena/bottom/5");
  Tap("Panel_ArenaRival/Sprite_Fight");
}
void RunForOffice() {
  if (!CanTap("Sprite_Guild")) Tap("Widget_Hud_Player/Texture_job");
  Tap("Sprite_Guild");
  Tap("Panel_Camp/Sprite_Election");
  Tap("Panel_CampVote/Sprite_RunFor");
  SayYes();
}
void AttendAWedding() {
  OpenWeddingPage();
  Tap("Sprite_JoinWedding");
}
void AskThePriest() {
  practice::TeamUp(OnServer(), Sweetheart());
  // The server knows of the team at once, the game a little later; the page is opened when both
  // agree.
  WaitUntil("the two are a team", TeamManager::InTeam);
  OpenWeddingPage();
  Tap("Sprite_WeddingApply");
  Tap("Sprite_GoRegistry");
  WaitFor("Panel_WeddingPriestCheck", 60);  // he speaks to whoever is there
}
void FightADuel() {
  if (!CanTap("Sprite_Firends")) Tap("Widget_Hud_Player/Texture_job");
  Tap("Sprite_Firends");
  Tap("Panel_Friends/ListItem_Friends[在线]/Sprite_Fight");
}
void FightForTheFamily() {
  // Shortly before the semi-finals, so that the question to join comes while the player is
  // following the quest.
  ServerWorld().SetClock(practice::WarTime(ServerWorld(), "SemiFinalsStart").AddSeconds(-25));
  Tap("Panel_MessageBox/Button_Yes");
  Tap("Panel_FamilyBattleEntry/Sprite_Entry");
}
void Feast() {
  OpenFamilyPage();
  Tap("Panel_Camp/Sprite_Party");
}
void GetUpAtHome() {
  // Life goes to zero on the server first; the attack told to the zone then lets the game see the
  // death and offer the way home.
  OnServer().hp = 0;
  ServerWorld().Tell(OnServer().zone,
                     PKS_ZC_CHARACTER_ATTACK{.damage_list = {practice::Hurt(ServerWorld(), OnServer(), {})}});
  Tap("Panel_Dead/Sprite_Recall");
}

// --- all of them

constexpr struct Journey {
  const char* name;
  // The rows stand in order of time, from Thursday 12:02 to Saturday 21:30. One out of order would
  // turn the clock back within the week.
  int day, hour, minute;  // on the server's clock
  // Called while the quest is being followed. It returns once the journey is under way, or has
  // arrived if the zone is null.
  void (*setOut)();
  const char* to;  // a zone; "": to another one; null: it has arrived
} Journeys[] = {
    {"the war between servers", Thursday, 12, 2, JoinTheServersWar, "ZoneWar"},
    {"the call to the camp battle", Thursday, 12, 20, FollowTheCall, "PVP_02"},
    {"the camp battle by the calendar", Thursday, 12, 26, JoinTheCampBattle, "PVP_02"},
    {"a wedding", Thursday, 13, 2, AttendAWedding, "Wedding"},
    {"the gate's defence by the list", Thursday, 13, 10, ChooseTheGate, "PVP_02"},
    {"the gate's defence", Thursday, 13, 10, DefendTheGate, "PVP_02"},
    {"free training", Thursday, 13, 10, TrainFreely, "PVPExp"},
    {"a ticket", Thursday, 13, 10, UseATicket, "PVPExp"},
    {"a gate that is tapped", Thursday, 13, 10, TapAGate, ""},
    {"a gate on the way", Thursday, 13, 10, SteerThroughAGate, ""},
    {"death", Thursday, 13, 10, GetUpAtHome, "Town"},
    {"the coach", Thursday, 13, 10, TakeTheCoach, "Field"},
    {"a treasure", Thursday, 13, 10, LookForTreasure, "Field"},
    {"the priest", Thursday, 13, 10, AskThePriest, nullptr},
    {"the world map", Thursday, 13, 10, ChooseOnTheMap, "Forest"},
    {"a call for help", Thursday, 13, 10, GoToHelp, "Field"},
    {"the captain", Thursday, 13, 10, FollowTheCaptain, "Forest"},
    {"a world boss", Thursday, 13, 10, GoToTheBoss, "WorldBoss"},
    {"a dungeon", Thursday, 13, 10, EnterADungeon, "WolfHill"},
    {"the wonderland", Thursday, 13, 10, EnterTheWonderland, "Wonder"},
    {"the family's boss", Thursday, 13, 10, FightTheFamilysBoss, "FamilyDungeon"},
    {"the arena", Thursday, 13, 10, FightInTheArena, "Arena"},
    {"an office", Thursday, 13, 10, RunForOffice, "Arena"},
    {"a duel", Thursday, 13, 10, FightADuel, "Arena"},
    {"the honour battle", Thursday, 19, 56, FightForHonour, "PVP_02"},
    {"the family's party", Friday, 20, 2, Feast, "FamilyParty"},
    {"the families' war", Saturday, 19, 40, FightForTheFamily, "FamilyWar"},
    {"the hunting ground", Saturday, 21, 30, Hunt, "OnHook"},
};

void ComeBack() {
  // An instance is left first, then the screens are closed, as they would cover the team's list. A
  // player outside an instance stays on the map where the last journey ended, which is why the
  // ways of following ask where they are.
  if (practice::InstanceOf(OnServer())) {
    practice::ReturnToWorld(OnServer());
    Arrive();
    Wait(1);  // for what opens by itself
  }
  CloseScreens();
  if (TeamManager::InTeam()) {
    if (!CanTap("Widget_Team/leave")) Tap("openTeam");
    Tap("Widget_Team/leave");
    Wait(2);
  }
  // The quest is tapped next, so its list must be out.
  if (!CanTap("Widget_Quest/Widget_QuestItem")) Tap("Widget_Quest/openQuest");
}

void ExpectToStay(const char* to) {
  constexpr int Seconds = 8;
  // With null the journey has already ended in setOut, and waiting for another arrival would be in
  // vain.
  if (to) Arrive();
  const std::string_view zone = to ? to : "";
  const std::string there = MapManager::zoneName;
  // Without a named zone walking counts as a mistake below, so a walk still going on gets up to
  // three seconds to end.
  for (int i = 0; i < 3 && zone.empty() && Walks(); ++i) Wait(1);  // to where the server has it after a lost line
  // Compares only the beginning: an empty zone fits any map, and a name also fits longer ones that
  // start with it.
  if (!there.starts_with(zone)) return Mistake(Format("it is in {0}", there));
  for (int second = 0; second < Seconds; ++second, Wait(1)) {
    if (IsTravelling() || !IsIn(there)) return Mistake("it is taken away from " + there);
    // In a named zone the player may walk about, as long as the map stays the same.
    if (zone.empty() && Walks()) return Mistake("it walks off alone");
  }
}

// Both choices are template arguments, so that each pair gives a function without parameters, as a
// step needs it.
template <void (*follow)(), std::size_t journey>
void Travel() {
  const Journey& next = Journeys[journey];
  SkipTo(next.day, next.hour, next.minute);
  ComeBack();
  follow();
  // The walk would be over before a slow journey had been set out on, so DoOnTheWay is handed the
  // function. The other two ways leave the player standing or gathering, and it is simply called.
  if (follow == WalkToItsPerson) DoOnTheWay(next.setOut);
  else next.setOut();
  ExpectToStay(next.to);
}

template <void (*follow)()>
std::vector<Step> AllJourneys() {
  std::vector<Step> steps{{"finding the sheep", FindTheSheep}};
  // Adds one step for each row, in the table's order; a new row gets its step in all three
  // chapters by itself.
  [&]<std::size_t... journey>(std::index_sequence<journey...>) {
    (steps.push_back({Journeys[journey].name, Travel<follow, journey>}), ...);
  }(std::make_index_sequence<std::size(Journeys)>());
  return steps;
}

// --- another quest

void ChooseOnTheBoard() {
  Follow(Sheep, true, "it gathers", [] { return PLAYER::CurrentActor()->IsCollecting; });
  // The slimes are counted before the sheep, so that their reward is waiting on the board when the
  // last sheep sends the player home.
  for (int slime = 0; slime < 10; ++slime) practice::Did(OnServer(), {.what = "KILL", .id = 2001, .name = "Slime"});
  FindTheSheep();
  WaitUntil("it goes home by itself", MapManager::IsTown, 30);
  Tap("Panel_QuestDetail/ListItem_Quest2[清理麦田]/[领取]");  // the board greets a player who has earned something
  Tap("Panel_QuestDetail/ListItem_Quest2[青禾坡的野猪]/Sprite_Func");
  ExpectToStay("Field");
}
void ChooseWhileItGathers() {
  GatherForIt();
  // The sheep were found in the step before, so this quest now leads from the mushrooms back to
  // the town, and the gathering must not hold the player.
  Tap(Sheep);
  ExpectToStay("Town");
}

const Chapter quests("journeys-quests", {},
                     {{"the board's", ChooseOnTheBoard}, {"another while it gathers", ChooseWhileItGathers}});
// One minute before the first journey of the table.
const Chapter beside("journeys-beside", {.at = "thu 12:01"}, AllJourneys<StandBesideItsPerson>());
const Chapter walking("journeys-walking", {.at = "thu 12:01"}, AllJourneys<WalkToItsPerson>());
const Chapter gathering("journeys-gathering", {.at = "thu 12:01"}, AllJourneys<GatherForIt>());

}  // namespace
}  // namespace tour
