// A player on a slow line who waits for nothing: it chooses the next thing while the answer about the last one is still
// on its way. Payments, bookings and pictures must match what was requested.
#include "features/items/list_item_item_new.h"
#include "features/pets/pet_help.h"
#include "features/pets/pet_info_new.h"
#include "features/pets/pet_list.h"
#include "features/teams/team_manager.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "practice/ledger.h"
#include "tour/chapter.h"
#include "tour/family_page.h"
#include "tour/servers.h"

namespace tour {
namespace {

// Twice the chapter's .late of 1.5, so an answer that is still on its way has time to arrive
// before anything is checked.
constexpr float UntilAllIsAnswered = 3;

void OpenSociety() {
  CloseScreens();
  // The button may be folded away behind the player's portrait.
  if (!CanTap("Sprite_Guild")) Tap("Widget_Hud_Player/Texture_job");
  Tap("Sprite_Guild");
  Tap("Panel_Camp/TabGroup/Tab1");
}

// --- dungeons

void OpenEliteStage(const std::string& number) { Tap("Panel_DungeonStage/ListItem_Dungeon#" + number); }
void LeaveStage() { Tap("Panel_DungeonEntry/Sprite_Close"); }
void ExpectEntries(const std::string& left) { ExpectText("Panel_DungeonEntry/Label_RestTimeVal", left + "/3"); }

void SweepOneStageAndOpenAnother() {
  Tap("Widget_Function/Sprite_Dun");
  Tap("Panel_Battle/Single");
  Tap("Panel_DungeonStage/ListItem_DungeonStages#1");
  Tap("Panel_DungeonStage/Tab2");
  Tap("Panel_DungeonStage/ListItem_DungeonStages#0");
  OpenEliteStage("0");
  Tap("Panel_DungeonEntry/Sprite_WipeThree");
  // The first stage is left while its three sweeps are unanswered, so their result arrives when
  // the second stage is on the screen.
  LeaveStage();
  OpenEliteStage("1");
  WaitFor("Panel_DungeonWipeRes");
  Wait(5);
  Tap("Panel_DungeonWipeRes/Sprite_Close");
  // The sweeps have used up the first stage's entries. The second must still show 3/3; 0/3 would
  // mean that the late answer was written to whatever stage was open.
  ExpectEntries("3");
  LeaveStage();
}

void RenewOneStageAndOpenAnother() {
  const int diamonds = Diamonds();
  // This relies on the step before: the stage list is still open, and the first stage is down to
  // 0/3.
  OpenEliteStage("0");
  ExpectEntries("0");
  Tap("Panel_DungeonEntry/Sprite_Rest");
  Tap("[确定]");
  LeaveStage();
  OpenEliteStage("1");
  Wait(UntilAllIsAnswered);
  // The price must be taken once: from 500 diamonds to 480.
  ExpectEqual("diamonds", Diamonds, diamonds - 20);
  LeaveStage();
  // The first stage is opened again to see that the entries went to the stage they were paid for,
  // though the second was open when the answer came.
  OpenEliteStage("0");
  ExpectEntries("3");
  CloseScreens();
}

// The lobby of the second never shows the teams for the first.
void LookAtTwoTeamDungeons() {
  Tap("Widget_Function/Sprite_Dun");
  Tap("Panel_Battle/Team");
  Tap("Panel_TeamDungeon/Normal1");
  // Row 1 and then row 0 are tapped with no wait between them, so two answers are under way. The
  // later choice is the one that counts.
  for (auto row : {"1", "0"}) Tap(std::string("Panel_TeamDungeonItem/ListItem_TeamDungeonItem#") + row);
  WaitFor("Panel_TeamNormalDungeon/ListItem_DungeonTeam");
  // NewTeamType is the dungeon that was chosen last. A single team of another type means that the
  // first answer has filled the second lobby.
  for (const auto& team : TeamManager::teamList)
    if (team->teamType != TeamManager::NewTeamType) Mistake("the lobby shows a team for another dungeon");
  CloseScreens();
}

// --- people

// No list is seen under the tab of another one.
void TurnToAnotherRanking() {
  OpenFamilyPage();
  Tap("Panel_Camp/Sprite_Rank");
  WaitFor("Panel_Ranks/ListItem_FamilyRankRes");
  Tap("Panel_Ranks/[教盟]");
  // The look comes right after the tap on the tab, before the slow answer: the rows must already
  // be gone. The wait below then sees the new ones arrive.
  if (Sees("Panel_Ranks/ListItem_FamilyRankRes")) Mistake("the other camp has the families of the first");
  WaitFor("Panel_Ranks/ListItem_FamilyRankRes");
  CloseScreens();
}

void CastTwoVotes() {
  OpenSociety();
  Tap("Panel_Camp/Sprite_Election");
  WaitFor("ListItem_CampVote");
  // Reads the number in a row anew on each call, so the same function serves before and after the
  // votes.
  const auto votes = [](int row) { return NumberIn("ListItem_CampVote#" + std::to_string(row) + "/Label_Count"); };
  const int first = votes(1), second = votes(2);
  for (int row : {1, 2}) Tap("ListItem_CampVote#" + std::to_string(row) + "/Sprite_Vote");  // a day has one vote
  Wait(UntilAllIsAnswered);
  // With 10 and 8 votes before, 11 and 8 are right. 11 and 9 would mean that the second tap was
  // counted too, on the screen or on the server.
  ExpectEqual(
      "votes of the first", [&] { return votes(1); }, first + 1);
  ExpectEqual(
      "votes of the second", [&] { return votes(2); }, second);
}

void WorshipForGoldAndForDiamonds() {
  const int gold = Gold(), diamonds = Diamonds();
  OpenSociety();
  Tap("Panel_Camp/Sprite_Worship");
  for (auto kind : {"Gold", "Diamond"}) Tap(std::string("Panel_Worship/Sprite_Member") + kind);
  // Both payments were requested together; a button goes when its own is answered, so neither
  // answer may be lost to the other.
  for (auto kind : {"Gold", "Diamond"}) WaitUntilGone(std::string("Panel_Worship/Sprite_Member") + kind, 5);
  // Just a decrease is asked for in both, not an amount.
  Expect("both are paid", [&] { return Gold() < gold && Diamonds() < diamonds; });
  Tap("Panel_Worship/Sprite_Close");
}

// A screen that was requested, and then left by its X, stays closed.
void LeaveByTheX() {
  // The request goes out, the page behind it is closed at once, and the answer finds nobody
  // waiting. The wait has to outlast it, or the check would pass before the screen had a chance to
  // open.
  const auto leave = [](const char* button, const char* screen) {
    Tap(button);
    Tap("Panel_Camp/Sprite_Close");
    Wait(UntilAllIsAnswered);
    if (Sees(screen)) Mistake(std::string(screen) + " opens over the world");
    CloseScreens();
  };
  for (auto [button, screen] : {std::pair{"Panel_Camp/Sprite_Worship", "Panel_Worship"},
                                {"Panel_Camp/Sprite_Celebrity", "Panel_CampCelebrity"}}) {
    // leave closes the screens at its end, so the page has to be opened again for the next button.
    OpenSociety();
    leave(button, screen);
  }
  for (auto [button, screen] : {std::pair{"Panel_FamilyDetail/Sprite_ApplyList", "Panel_FamilyApplyList"},
                                {"Panel_FamilyDetail/Sprite_Battle", "Panel_FamilyBattleEntry"}}) {
    OpenFamilyPage();
    leave(button, screen);
  }
}

// --- things

void CallTwoPets() {
  const int pets = PLAYER::m_pet_list.Count();
  for (int i = 0; i < 2; ++i) {
    const auto pieces = PLAYER::pet_piece_list[i];
    // Tops the pieces up to the number needed: with 12 of 30 it gives 18. Somebody who has 40 gets
    // 0, since the difference would be negative.
    practice::Give(OnServer(), pieces->Id(), std::max(pieces->PieceCntMax() - pieces->PieceCount, 0));
  }
  // The pieces must have reached the player before the pets are opened, or the rows could not be
  // called yet.
  Wait(UntilAllIsAnswered);
  if (!CanTap("Sprite_Pet")) Tap("Widget_Hud_Player/Texture_job");
  Tap("Sprite_Pet");
  // The helpers' show of a first visit would take the taps that follow.
  WaitUntil("the end of the first helpers' show", [] { return !PLAYER::isFirstInitPetHelp; });
  Tap("Panel_Pet/TabGroup/Tab4");
  std::vector<std::string> names;  // the rows move up when the first pet has come
  for (auto row : {"0", "1"})
    names.push_back(TextOf(std::string("Panel_Pet/ListItem_PetPiece#") + row + "/Label_Name"));
  for (const std::string& name : names) {
    Tap("Panel_Pet/ListItem_PetPiece[" + name + "]/Sprite_Call");
    Tap("[确定]");
  }
  ExpectEqual(
      "pets", [] { return PLAYER::m_pet_list.Count(); }, pets + 2);
  CloseScreens();
}

void SetTwoJewels() {
  // A reference, not a copy, so that the checks below see the jewels as they are set.
  const auto& sword = *PLAYER::GetEquippedCard(0);
  Tap("Sprite_Inventory");
  TapItem("Panel_PackageNew/equipRoot", sword.type_id);
  Tap("Panel_EquipDetail/Sprite_Reinforce");
  Tap("Panel_EquipOperation/Tab3");
  // An empty socket is a null entry. Two of them are needed at the start, or the second jewel
  // would have no place to go.
  ExpectEqual(
      "free sockets", [&] { return std::ranges::count(sword.jewelList, nullptr); }, 2);
  // The second jewel is chosen before the first is confirmed. It must not aim at the socket that
  // still looks free, or one would stay empty.
  for (auto row : {"0", "1"}) Tap(std::string("Panel_EquipOperation/ListItem_JewelDetail#") + row);
  Expect("each has found its socket", [&] { return !sword.HasEmptyJewelSlot(); });
  CloseScreens();
}

// The sign for waiting still lies over the second one when it is chosen.
void RefineTwoPieces() {
  const auto levels = [] {
    return std::pair{PLAYER::GetEquippedCard(0)->RefineLevel, PLAYER::GetEquippedCard(1)->RefineLevel};
  };
  // The levels from before; the check at the end captures them by value.
  const auto [first, second] = levels();
  Tap("Sprite_Inventory");
  TapItem("Panel_PackageNew/equipRoot", PLAYER::GetEquippedCard(0)->type_id);
  Tap("Panel_EquipDetail/Sprite_Reinforce");
  Tap("Panel_EquipOperation/Sprite_ReFine");
  // The second piece is chosen while the first one's answer is under way. The wait below lets that
  // answer arrive, and it must not bring the first piece back as the chosen one.
  TapWithoutLooking("Panel_EquipOperation/ListItem_ItemDetail#1", 1);
  Wait(UntilAllIsAnswered);
  Tap("Panel_EquipOperation/Sprite_ReFine");
  // From levels 3 and 5 it has to be 4 and 6. A result of 5 and 5 would mean that both refinings
  // went to the first piece.
  Expect("each is refined once", [=] { return levels() == std::pair{first + 1, second + 1}; });
  CloseScreens();
}

// Each is locked, one for half an hour and one for two hours.
void UnlockTheCheaperPresent() {
  constexpr int Present = 31153, HalfAnHour = 30 * 60;
  const auto place = [](std::uint64_t uid) {
    // Both presents are of the same type, so a cell is told by the uid of its card. Empty cells
    // have no card and are passed over.
    for (auto& cell : The("Panel_PackageNew")->AllBelow<ListItem_ItemNew>())
      if (cell->mCardInfo && cell->mCardInfo->uid == uid) return cell->object;
    throw Lost("the bag doesn't show a present");
  };
  const auto ask = [&](std::uint64_t uid) {
    Tap(place(uid));
    Tap("Panel_ItemUnlock/Sprite_UseImm");
  };
  std::vector<std::uint64_t> presents;
  practice::Player& me = OnServer();
  for (int i = 0; i < 2; ++i) {
    practice::Give(me, Present, 1);
    // A reference to the item just given, so the change of its time is made in the server's own
    // record; Tell then passes it on to the player.
    PKS_ZC_ITEM& item = me.character->items.back();
    // The first present is made older until half an hour is left. With an UnlockTime of 7200
    // seconds it moves back by 7200 - 1800 = 5400.
    if (i == 0) item.generateTime -= ServerWorld().tables["Card"][Present].Int("UnlockTime") - HalfAnHour;
    practice::Tell(me, item);
    presents.push_back(item.uid);
  }
  Wait(UntilAllIsAnswered);
  Tap("Sprite_Inventory");
  // The cheaper one is asked about first and the dearer one at once after it, so two questions
  // about a price are open together.
  for (const std::uint64_t uid : presents) ask(uid);
  // The boxes are told apart by their price, which here equals the minutes left: 120 and 30.
  // Refusing the dear one must leave the cheap question standing with its own present.
  WaitFor("Panel_MessageBox[120]");
  Tap("Panel_MessageBox[120]/Button_No");
  Hold("Panel_MessageBox[30]/Button_Yes", 0.2f);  // after a tap, asking the price again would count as paying
  Wait(UntilAllIsAnswered);
  // An opened present leaves the bag, so its uid finds nothing any more; the other one's must
  // still find its card.
  Expect("the cheaper one is open", [&] { return !PLAYER::GetCardByUID(presents[0]); });
  Expect("the other one isn't", [&] { return bool(PLAYER::GetCardByUID(presents[1])); });
  CloseScreens();
}

// The order matters at the start: sweeping leaves the stage list open and the first stage without
// entries, and the step for new entries begins from there. The later steps open their own screens.
const Chapter chapter("hasty", {.spared = "it has a slow line of its own", .late = 1.5f},
                      {{"sweeping a stage", SweepOneStageAndOpenAnother},
                       {"new entries", RenewOneStageAndOpenAnother},
                       {"team dungeons", LookAtTwoTeamDungeons},
                       {"votes", CastTwoVotes},
                       {"worship", WorshipForGoldAndForDiamonds},
                       {"leaving", LeaveByTheX},
                       {"rankings", TurnToAnotherRanking},
                       {"pets from pieces", CallTwoPets},
                       {"refining", RefineTwoPieces},
                       {"jewels", SetTwoJewels},
                       {"presents", UnlockTheCheaperPresent}});

}  // namespace
}  // namespace tour
