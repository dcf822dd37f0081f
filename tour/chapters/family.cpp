// Life in a family: leading one, leaving it and founding another, its party, and its bosses.
#include "practice/family.h"

#include "features/family/dungeon/family_dungeon_manager.h"
#include "features/family/dungeon/panel_family_dungeon_entry.h"
#include "features/family/family_manager.h"
#include "hud/auto_hunt.h"
#include "player/calc.h"
#include "player/power.h"
#include "practice/chat.h"
#include "practice/company.h"
#include "practice/teams.h"
#include "scene/map_manager.h"
#include "tour/chapter.h"
#include "tour/family_page.h"
#include "tour/playing.h"
#include "tour/servers.h"
#include "ui/ui.h"

namespace tour {
namespace {

constexpr int PracticeBook = 31501;
int Contribution() { return Coins(CurrenciesType::FamilyContribution); }
int Members() { return FamilyManager::CurInfo->TotalMemCnt; }
// This asks the server, not the game's lists. Somebody without a family has title 0, which
// AcceptAndPromote uses to see that a member is really gone. The name must belong to an existing
// player.
int TitleOf(const std::string& name) {
  const auto& member = *Ptr(practice::Somebody(ServerWorld(), name));
  return practice::FamilyOf(member) ? practice::FamilyOf(member)->members.at(member.Uid()).title : 0;
}
void SayYes() { Tap("Panel_MessageBox/Button_Yes"); }
// Taps the member's row and then an entry of the menu that it opens. The family page must be in
// sight, and the name must fit one row only.
void ChooseFor(const std::string& member, const std::string& action) {
  Tap("Panel_FamilyDetail/ListItem_FamilyMem[" + member + "]");
  Tap("Panel_FamilyMemOp/" + action);
}

// --- as its leader

void WriteAnAnnouncement() {
  OpenFamilyPage();
  ExpectText("Panel_FamilyDetail/Label_Name", "橡木小酒馆");
  Picture("home");
  Tap("Panel_FamilyDetail/[公告]");
  Tap("Panel_FamilyDetail/Sprite_Edit");
  Type("Panel_FamilyDetail/Input_Word", "今晚八点打古树，记得先祈福再进场。新来的朋友别客气！");
  Picture("editing");
  Tap("Panel_FamilyDetail/Sprite_Confirm");
  // A few words from the middle of the announcement are enough to know it by.
  ExpectText("Panel_FamilyDetail/Label_Word", "打古树");
}

// Accepts whoever is first in the list and returns the name. The name is read before the button is
// tapped, since an accepted applicant leaves the list. The family page must be open and an
// applicant must be waiting, or the red mark never shows.
std::string AcceptAnApplicant() {
  const int members = Members();
  WaitFor("Panel_FamilyDetail/Sprite_ApplyList/Sprite_Red");
  Tap("Panel_FamilyDetail/Sprite_ApplyList");
  Tap("ListItem_FamilyApply#0/Label_Job");
  Picture("applicants");
  std::string name = TextOf("ListItem_FamilyApply#0/Label_Name");
  Tap("Panel_FamilyApplyOp/Sprite_Accept");
  ExpectEqual("members", Members, members + 1);
  return name;
}

void AcceptAndPromote() {
  const int applicant = Ptr(practice::FamilyOf(OnServer()))->applicants.begin()->first;
  // The name is changed on the server before the page is opened, so that the list is filled with
  // the new one. Rows are found by name below, so it must not be one that somebody else bears.
  practice::Somebody(ServerWorld(), applicant)->name = "也住在长名字里呀";  // as long, but not the chiefs' name
  OpenFamilyPage();
  const std::string name = AcceptAnApplicant();
  // The remaining applicants are turned away, and with nobody waiting the red mark on the page
  // must go out too.
  Tap("Panel_FamilyApplyList/Sprite_ClearAll");
  ExpectText("Panel_FamilyApplyList/Label_ApplyNum", "0");
  Tap("Panel_FamilyApplyList/Sprite_Close");
  WaitUntilGone("Panel_FamilyDetail/Sprite_ApplyList/Sprite_Red", 3);

  Tap("Panel_FamilyDetail/ListItem_FamilyMem[" + name + "]");
  Picture("member");
  Tap("Panel_FamilyMemOp/Sprite_Job");
  Picture("jobs");
  Tap("Panel_FamilyJobOp/Sprite_Second");
  ExpectText("ListItem_FamilyMem[" + name + "]", "副族长");
  ChooseFor(name, "Sprite_MoveAway");
  ExpectText("Panel_MessageBox", name);
  Picture("a question about somebody");
  SayYes();
  // Both sides must agree: on the server the player has no title left, and in the game the row has
  // disappeared.
  Expect("the member is gone", [&] { return TitleOf(name) == 0 && !Sees("ListItem_FamilyMem[" + name + "]"); });
}

void Practise() {
  CloseScreens();
  Tap("Sprite_Inventory");
  TapItem("Panel_PackageNew", PracticeBook);
  Tap("Panel_ItemDetail/[使用]");
  // The book has opened the practice page by itself. It is closed so that the button on the family
  // page is tried as well.
  Tap("Panel_FamilyPractice/Sprite_Close");
  Tap("Panel_FamilyDetail/Sprite_Practice");
  // Read after the book's button was tapped and before any practice, so the differences below
  // belong to the practice alone.
  const int books = Owned(PracticeBook), power = PLAYER::Power, contribution = Contribution();
  Tap("ListItem_FamilyPractice#1");
  Picture("practice");
  Tap("Panel_FamilyPractice/Sprite_Ten");
  ExpectEqual(
      "books", [] { return Owned(PracticeBook); }, books - 10);
  // The rest goes one by one: of 13 books the ten leave 3, and three single taps use them up. Each
  // count is awaited before the next tap. At least ten books are needed at the start.
  for (int left = books - 10; left > 0; --left) {
    Tap("Panel_FamilyPractice/Sprite_One");
    ExpectEqual(
        "books", [] { return Owned(PracticeBook); }, left - 1);
  }
  // Without books the same button is paid in contribution: 50 for ten, which is 5 for each.
  Tap("Panel_FamilyPractice/Sprite_Ten");
  ExpectEqual("contribution", Contribution, contribution - 50);
  Expect("the player is stronger", [&] { return PLAYER::Power > power; });
  Tap("ListItem_FamilyPractice#3");
  WaitFor("Panel_FamilyPractice/Lock");
  Picture("practice-locked", 3);
  Tap("ListItem_FamilyPractice#0");
  // It grows in steps of 10 until the level reaches the limit: if that took 95, the loop would
  // stop at 100.
  int exp = 0;  // for the highest level that this family allows
  while (Calc::GetLevelByExp("familyPractice", exp).level < FamilyManager::PracticeList.At(1)->MaxLevel) exp += 10;
  // Only the game is told: this line changes nothing in the server's own records.
  OnServer().Send(PKS_ZC_FAMILY_PRACTICE_INFO{.list = {{.id = 1, .exp = exp}}});
  ExpectEqual(
      "its experience", [] { return FamilyManager::PracticeList.At(1)->Exp; }, exp);
  // The row is tapped again once the new experience has arrived, so that the page shows it.
  Tap("ListItem_FamilyPractice#0");
  WaitFor("Panel_FamilyPractice/Max");
  Picture("practice-top");
  Tap("Panel_FamilyPractice/Sprite_Close");
  WaitFor("Panel_FamilyDetail");
}

void Bless() {
  OpenFamilyPage();
  Tap("Panel_FamilyDetail/Sprite_Bless");
  // Both are read before the first blessing, since every figure below counts from here.
  const int gold = Gold(), contribution = Contribution();
  Tap("Panel_FamilyBless/Sprite_DailyBless");
  ExpectEqual("gold", Gold, gold - 1000);
  // The daily blessing has given 10 and each one for diamonds adds 50, so the contribution stands
  // 60, 110 and 160 above its start. After the third none is left for the day.
  for (int i = 1; i <= 3; ++i) {
    Tap("Panel_FamilyBless/Sprite_DiamondBless");
    ExpectEqual("contribution", Contribution, contribution + 10 + 50 * i);
  }
  ExpectText("Panel_FamilyBless/Diamond/Label_Rest", "0/3");
  Picture("blessing", 3);
  Tap("Panel_FamilyBless/Sprite_Close");
  WaitFor("Panel_FamilyDetail");
}

// Renames the chiefs on the server, so it must run before a page that shows them is opened. The
// veteran's own family is left out, and each of the others needs a chief who exists.
void LengthenOtherChiefsNames() {
  for (auto& [id, family] : practice::Families(ServerWorld()))
    if (id != practice::VeteransFamily) practice::Somebody(ServerWorld(), family.Chief())->name = LongestName;
}
void Compare() {
  LengthenOtherChiefsNames();
  OpenFamilyPage();
  Tap("Panel_Camp/Sprite_Rank");
  ExpectText("Panel_Ranks/Family/Bottom", "橡木小酒馆");
  Picture("ranking");
  Tap("Panel_Ranks/[教盟]");
  Tap("ListItem_FamilyRankRes[星辉议会]");
  ExpectText("Panel_FamilyInfo/Label_Rank", "1");
  Tap("Panel_FamilyInfo/Sprite_Close");
  Tap("Panel_Ranks/Sprite_Close");
  WaitFor("Panel_FamilyDetail");
}

// --- without one

void HandOverAndLeave() {
  OpenFamilyPage();
  // The second row is the first member after the leader. The name is kept because the rows may
  // change places once the leader does.
  const std::string heir = TextOf("ListItem_FamilyMem#1/Label_Name");
  ChooseFor(heir, "Sprite_Job");
  Tap("Panel_FamilyJobOp/Sprite_Top");
  ExpectText("Panel_MessageBox", heir);
  SayYes();
  ExpectText("Panel_FamilyDetail/Label_Top", heir);
  Expect("only the leader edits", [] { return !Sees("Panel_FamilyDetail/Sprite_Edit"); });
  // Leaving freezes the contribution. Found compares it with this note after it has been unlocked
  // in the new family.
  Note("frozen", std::to_string(Contribution()));
  Tap("Panel_FamilyDetail/Sprite_Quit");
  SayYes();
  ExpectEqual(
      "the family", [] { return FamilyManager::RealTimeFamilyId; }, -1);
}

void LookAround() {
  OpenFamilyPage();
  WaitFor("ListItem_FamilyItem#3");
  Picture("families");
  Tap("Panel_FamilyApply/Sprite_I");
  TapOutside();
  Tap("Panel_FamilyApply/Sprite_Find");
  Type("Panel_FamilyApply/Input_Search", "早睡联盟");
  Tap("Panel_FamilyApply/Sprite_Search");
  Tap("Panel_FamilyApply/SearchList/Sprite_Detail");
  Picture("card");
  // The player has just left a family, so the application is answered with a notice that speaks of
  // 24 hours.
  TapAndRead("Panel_FamilyInfo/Sprite_Apply", "[24 小时]");
}

void Found() {
  OpenFamilyPage();
  const int gold = Gold();
  // Taken before the family exists: an application with an earlier time couldn't have been meant
  // for it.
  const DateTime before = ServerWorld().Clock();
  Tap("Panel_FamilyApply/Sprite_Create");
  Type("Panel_FamilyCreate/Input_Title", "灯火人家");
  Type("Panel_FamilyCreate/Input_Word", "天黑了就回来，灯一直亮着。");
  Picture("founding");
  Tap("Panel_FamilyCreate/Sprite_Create");
  ExpectText("Panel_FamilyDetail/Label_Name", "灯火人家");
  // The price comes from the game's own reckoning, so a change of it needs no change here.
  ExpectEqual("gold", Gold, gold - FamilyManager::GetCreateCost());

  // The red mark proves that somebody has applied. This matters because the check of the times
  // below would also pass for an empty list.
  WaitFor("Panel_FamilyDetail/Sprite_ApplyList/Sprite_Red");
  Tap("Panel_FamilyDetail/Sprite_ApplyList");
  Expect("nobody had applied before it was founded", [&] {
    return std::ranges::all_of(practice::FamilyOf(OnServer())->applicants,
                               [&](const auto& applicant) { return applicant.second >= before; });
  });
  Tap("Panel_FamilyApplyList/Sprite_AcceptAll");
  Expect("the applicants are members", [] { return Members() > 1; });
  Tap("Panel_FamilyApplyList/Sprite_Close");
  // The founder has the first row, so the second belongs to one of those just accepted.
  const std::string name = TextOf("ListItem_FamilyMem#1/Label_Name");
  ChooseFor(name, "Sprite_Job");
  Tap("Panel_FamilyJobOp/Sprite_Elite");
  Expect("it is promoted", [&] { return TitleOf(name) == practice::Family::Elite; });
  // Kept for ComeHome, which counts the members again after the restart.
  Note("members", std::to_string(Members()));
  Picture("founded", 2);

  Tap("Panel_FamilyDetail/Sprite_Bless");
  Picture("frozen");
  Tap("Panel_FamilyBless/Sprite_Unlock");
  // Unlocking must bring back exactly what was noted on leaving, neither more nor less.
  ExpectEqual("contribution", Contribution, std::stoi(Noted("frozen")));
  CloseScreens();

  OpenFamilyPage();
  Tap("Panel_FamilyDetail/Sprite_Battle");
  TapAndRead("Panel_FamilyBattleEntry/Sprite_GetReward", "[打进四强]");
}

void ComeHome() {
  OpenFamilyPage();
  ExpectText("Panel_FamilyDetail/Label_Name", "灯火人家");
  ExpectEqual("members", Members, std::stoi(Noted("members")));
}

// The steps build on each other: the leader's work comes before the leadership is handed over, a
// new family can only be founded without one, and the restart comes last but one to show that it
// was kept.
const Chapter family("family", {},
                     {{"an announcement", WriteAnAnnouncement},
                      {"an applicant", AcceptAndPromote},
                      {"practice", Practise},
                      {"blessings", Bless},
                      {"the ranking", Compare},
                      {"leaving", HandOverAndLeave},
                      {"other families", LookAround},
                      {"founding one", Found},
                      Restart(),
                      {"it is still there", ComeHome}});

// --- the party, and a call for help

void Feast() {
  OpenFamilyPage();
  const int books = Owned(PracticeBook);
  // The team is made first and its list awaited, or its absence during the party would say
  // nothing.
  practice::TeamUp(OnServer(), *practice::CompanyNear(ServerWorld(), 60, 1)[0]);
  WaitFor("Widget_Team/leave");
  Tap("Panel_Camp/Sprite_Party");
  Arrive();
  Wait(45);
  Expect("the team's list gives way to the party's clock", [] { return !Sees("Widget_Team/leave"); });
  Picture("party");
  Tap("Widget_LeaveParty/Sprite_CheckReward");
  ExpectText("Panel_PVEReward/Label_Exp", "经验");
  Expect("no purse: a party gives no gold", [] { return !Sees("Panel_PVEReward/Label_Gold"); });
  Picture("gains so far");
  Tap("Panel_PVEReward/Sprite_Close");
  WaitFor("Panel_FamilyPartyRes", 120);
  Picture("party-over", 2);
  // Counted against the books owned before the party, so its gifts must have brought at least one.
  Expect("the gifts have come", [&] { return Owned(PracticeBook) > books; });
  Tap("Panel_FamilyPartyRes/Sprite_Confirm");
  Arrive();
}

void RunToHelp() {
  constexpr int Meadow = 2;
  auto& caller = *practice::MembersOf(ServerWorld(), *Ptr(practice::FamilyOf(OnServer()))).back();
  // The end of the message carries the place: its first number is the zone, 2, and its last two
  // are the point 0, 20. The check below expects the player there.
  practice::SayTo(OnServer(), caller, practice::Channel::Family, "家族的伙伴，我需要帮助！:2:1:0:20");
  Tap("Panel_Chat/Sprite_Icon");
  Tap("Panel_ChatAbove/[家族]");
  Tap("Panel_ChatAbove/[需要帮助]");
  Tap("Panel_MessageBoxInfo1/Button_Yes");
  Arrive();
  WaitUntil("the player is with the caller", [] {
    // The server's position is taken for its present moment, as the player may still be walking.
    // Less than 3 away counts as being there.
    return MapManager::zoneID == Meadow && practice::Distance(OnServer().At(ServerWorld().now), {0, 20}) < 3;
  });
}

const Chapter party("family-party", {.at = "wed 20:27"}, {{"the party", Feast}, {"a call for help", RunToHelp}});

// --- the bosses

int Entries() { return Coins(CurrenciesType::FamilyDungeon); }
// Works from two places: with the list of stages in sight it taps the stage at once, otherwise it
// goes there by way of the family page.
void OpenStage(const std::string& name) {
  if (!Sees("Panel_FamilyDungeonItem")) {
    OpenFamilyPage();
    Tap("Panel_FamilyDetail/Sprite_Home");
  }
  Tap("ListItem_FamilyDungeonItem[" + name + "]");
}

void CollectAReward() {
  LengthenOtherChiefsNames();
  OpenFamilyPage();
  // The red mark tells that a reward is waiting. It must be out again once the reward has been
  // collected.
  WaitFor("Panel_FamilyDetail/Sprite_Home/Sprite_Red");
  Tap("Panel_FamilyDetail/Sprite_Home");
  // Read before an entry is bought, so that the label can be compared with one more than this.
  const int entries = Entries(), contribution = Contribution();
  Tap("Panel_FamilyDungeonItem/Sprite_Add");
  SayYes();
  ExpectText("Panel_FamilyDungeonItem/Label_Rest", std::to_string(entries + 1));
  Picture("stages", 2);
  OpenStage("骨厅");
  Picture("passed");
  Tap("Panel_FamilyDungeonEntry/Sprite_RewardPreview");
  Picture("rewards");
  Tap("Panel_FamilyDungeonRewardPreview/Sprite_Close");
  Tap("Panel_FamilyDungeonEntry/Sprite_GetReward");
  Picture("rewarded");
  Tap("Panel_FamilyDungeonRewardReceive/Sprite_Close");
  Expect("the reward has come", [&] { return Contribution() > contribution && !FamilyDungeonManager::RedEvent(); });

  Tap("Panel_FamilyDungeonEntry/Sprite_Rank");
  Picture("first-kills");
  Tap("Panel_Ranks/[单次伤害]");
  Picture("best-fights");
  Tap("Panel_Ranks/[家族伤害]");
  ExpectText("Panel_Ranks/FamilyDungeon/Bottom", "累计伤害");
  Tap("Panel_Ranks/Sprite_Close");
  Tap("Panel_FamilyDungeonEntry/Sprite_Close");
  // The list of stages stays open, and OpenStage in the next step starts from it.
  WaitFor("Panel_FamilyDungeonItem");
}

// The boss steps back for a question, and comes again however that ends.
void ThinkBetterOfBuying() {
  // The model's own object is asked, not the picture on the screen. The entry screen must be open
  // for this, as the step before leaves it.
  const auto bossShows = [] {
    return UI::GetPanel<Panel_FamilyDungeonEntry>()->object->FindDeep("MainModel")->Child(0)->Active();
  };
  // Without entries the button for the fight asks whether to buy one. With any left it would begin
  // the fight.
  practice::SetCounter(OnServer(), static_cast<int>(CurrenciesType::FamilyDungeon), 0);
  ExpectEqual("entries", Entries, 0);
  // The first round goes back at the first question, the second says yes and goes back at the
  // price. In both the boss must hide and return.
  for (const bool toThePrice : {false, true}) {
    Tap("Panel_FamilyDungeonEntry/Sprite_Fighting");
    if (toThePrice) SayYes();
    Wait(0.5f);
    Expect("the boss is hidden", [&] { return !bossShows(); });
    PressBack();
    Expect("the boss is back", bossShows);
  }
}

// Begins the fight from the stage's open entry screen. One entry must be gone on arrival, and the
// hunt is switched on only if it is off, since the same button would also stop it.
void Attack() {
  const int entries = Entries();
  Tap("Panel_FamilyDungeonEntry/Sprite_Fighting");
  Arrive();
  ExpectEqual("entries", Entries, entries - 1);
  if (!PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
}

void WoundTheBoss() {
  practice::TeamUp(OnServer(), *practice::CompanyNear(ServerWorld(), 60, 1)[0]);
  OpenStage("古树");
  // FallBeforeIt compares the boss's life with this note, to see that the wounds outlast the
  // fight.
  Note("life", std::to_string(NumberIn("Panel_FamilyDungeonEntry/Label_Percentage")));
  Picture("boss");
  Attack();
  WaitUntil("the player has hurt it", [] { return NumberIn("Panel_FamilyDungeonList/Label_MyDamage") > 20000; });
  // The team was made at the beginning of this step for the sake of this check: without one its
  // list would be absent anyway.
  Expect("the team's list gives way to the damage board", [] { return !Sees("Widget_Team/leave"); });
  Picture("fight");
  Tap("Widget_LeaveDungeon/Sprite_LeaveDungeon");
  SayYes();
  WaitFor("Panel_FamilyDungeonRes");
  Picture("result", 2);
  // The board may still lag behind, so it is read again until it shows the damage that the result
  // has stated.
  ExpectEqual(
      "the board's damage", [] { return NumberIn("Panel_FamilyDungeonList/Label_MyDamage"); },
      NumberIn("Panel_FamilyDungeonRes/Label_MyDamageValue"));
  Tap("Panel_FamilyDungeonRes/Sprite_Close");
  Arrive();
}

void FallBeforeIt() {
  OpenStage("古树");
  // The life must be lower than before the first fight, though the player has left it since.
  Expect("its wounds have stayed",
         [] { return NumberIn("Panel_FamilyDungeonEntry/Label_Percentage") < std::stoi(Noted("life")); });
  Attack();
  WaitUntil(
      "the boss strikes the player",
      [] {
        // These two belong to the waiting itself: they are repeated at each look, so the player
        // stays frail and the monsters hard until the blow falls.
        HardenMonsters();
        MakeFrail();
        return Sees("Panel_Dead");
      },
      90);
  Tap("Panel_Dead/Sprite_Recall");
  // The result counts this one fall, and it appears after the recall has been chosen.
  ExpectText("Panel_FamilyDungeonRes/Label_DeathTimeValue", "1");
  Tap("Panel_FamilyDungeonRes/Sprite_Close");
  Arrive();
}

void SlayIt() {
  OpenStage("古树");
  Attack();
  WaitFor("Panel_FamilyVictory", 180);
  // Asked as soon as the panel is there, because a boss that falls later would no longer be seen
  // to.
  if (StandsABoss()) Mistake("the victory hides the boss's fall");
  Picture("victory");
  Wait(15);  // the player leaves automatically
  Arrive();
  // The next stage can be opened now that this boss is beaten. Its screen stays open for
  // ThinkBetterOfBuying.
  OpenStage("石门");
  Picture("next-boss");
}

// The note of the boss's life passes from the second step to the third. The last step sets the
// entries to 0, so it must follow every fight.
const Chapter bosses("family-dungeon", {},
                     {{"the reward of a stage", CollectAReward},
                      {"wounding the boss", WoundTheBoss},
                      {"falling before it", FallBeforeIt},
                      {"slaying it", SlayIt},
                      {"no entries left", ThinkBetterOfBuying}});

// --- sent out, whatever lies open

void ServeAsADeputy() {
  auto& family = practice::Families(ServerWorld())[practice::VeteransFamily];
  // The chief is asked for again at each member, so as soon as the family has one, the remaining
  // members keep their titles.
  for (practice::Player* member : practice::MembersOf(ServerWorld(), family))
    if (member != &OnServer() && !family.Chief()) family.members[member->Uid()].title = practice::Family::Leader;
  practice::TakeIn(family, OnServer(), {.title = practice::Family::Deputy});
}

void BeSentOut() {
  const std::string page = "Panel_FamilyDetail/", stages = page + "Sprite_Home", war = page + "Sprite_Battle",
                    tree = "ListItem_FamilyDungeonItem[古树]", bones = "ListItem_FamilyDungeonItem[骨厅]";
  // Each list is a way of taps from the family page, and its last tap leaves something open or
  // lying over it. No list may be empty, as the last tap also names the place in the message.
  const std::vector<std::string> places[] = {
      {page + "Sprite_Quit"},
      {page + "ListItem_FamilyMem#1"},
      {page + "Sprite_ApplyList", "ListItem_FamilyApply#0/Label_Job"},
      {page + "Sprite_Practice", "Panel_FamilyPractice/Sprite_I"},
      {page + "Sprite_Bless"},
      {"Panel_Camp/Texture_FamilyShop", "Panel_ShopSystem/ListItem_Shop#0"},
      {"Panel_Camp/Sprite_Rank", "ListItem_FamilyRankRes#0"},
      {stages, "Panel_FamilyDungeonItem/Sprite_Add"},
      {stages, tree, "Panel_FamilyDungeonEntry/Sprite_Fighting", "Panel_MessageBox/Button_Yes"},
      {stages, bones, "Panel_FamilyDungeonEntry/Sprite_Rank"},
      {stages, bones, "Panel_FamilyDungeonEntry/Sprite_Note"},
      {war, "Panel_FamilyBattleEntry/Sprite_Rank"},
      {war, "Panel_FamilyBattleEntry/Sprite_RewardPreview"},
      {war, "Panel_FamilyBattleEntry/Sprite_Option", "ListItem_BattleMember#1",
       "Panel_FamilyBattleMember/Sprite_Close"}};
  // With no entries left, the way through the old tree ends at a question instead of in a fight.
  practice::SetCounter(OnServer(), static_cast<int>(CurrenciesType::FamilyDungeon), 0);
  for (const auto& taps : places) {
    // Every round ends with the player sent out, so the next one has to begin by taking them in
    // again.
    ServeAsADeputy();
    OpenFamilyPage();
    for (const auto& tap : taps) Tap(tap);
    Wait(1);
    practice::SendOut(*Ptr(practice::FamilyOf(OnServer())), OnServer());
    // The first family's button must be there and within reach: a screen that was left over it
    // would fail the round.
    Expect("the other families are offered, and nothing of " + taps.back() + " lies over them",
           [] { return CanTap("ListItem_FamilyItem#0/Sprite_Detail"); });
  }
  Picture("sent out");
}

const Chapter sentOut("family-lost", {.at = "sat 19:25"}, {{"sent out of the family", BeSentOut}});

}  // namespace
}  // namespace tour
