// Mounts, the pet tree and monster cards: their rules, and answers that come late or are wrong.
#include <gtest/gtest.h>

#include "app/steps.h"
#include "engine/world/collider.h"
#include "features/monster_cards/hunter_manager.h"
#include "features/monster_cards/monster_card_control.h"
#include "features/monster_cards/panel_agreement.h"
#include "features/monster_cards/panel_hunter.h"
#include "features/monster_cards/panel_monster_list.h"
#include "features/mounts/card_ring.h"
#include "features/mounts/mount_activation.h"
#include "features/mounts/mount_activity.h"
#include "features/mounts/mount_list.h"
#include "features/mounts/panel_mount.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/ability_book.h"
#include "features/pet_tree/panel_pet_ability_book.h"
#include "features/pet_tree/panel_pet_tree_children.h"
#include "features/pet_tree/pet_tree.h"
#include "net/messages/monster_cards.h"
#include "net/messages/mounts.h"
#include "net/questions.h"
#include "player/player_world.h"

namespace {

using Share::PetInfo;

// Checks the rules for mounts, the pet tree, ability books, the card ring and monster cards by
// setting purses and tables, sending server answers and reading the shared static state that
// results. StableWorld and CardWorld load small tables made for these rules; tests with rules of
// their own start from a plainer world. Tables have to be there before the code that reads them,
// so PetTree::Init comes last in the stable. Many tests leave an answer out, repeat it or send one
// that fits nothing, and then check that the state holds still or that the player can go on.
struct StableWorld : PlayerWorld {
  StableWorld() {
    PrepareScreens();
    // Rows 5 and 1 claim the same place and sub type. Types 3, 37, 0 and 100 stand for a condition
    // on gold, one the code doesn't know, none, and one that isn't met here.
    Table(R"(<idspace id="PetMounts"><row id="5" Position="1" SubType="1"/>
      <row id="1" Position="1" SubType="1" VirtueValue="100" ActivateType="3" ActivateNum="500"/>
      <row id="2" Position="1" SubType="2" VirtueValue="100" ActivateType="37" ActivateNum="0"/>
      <row id="3" Position="2" SubType="1" VirtueValue="300" ActivateType="0"/>
      <row id="4" Position="3" SubType="1" VirtueValue="300" ActivateType="100"/></idspace>)");
    // Each piece of Property ends in the highest count of a line, so the first line can reach 50.
    // The empty pieces between and after the bars are there to be skipped.
    Table(R"(<idspace id="AbilitySlot">
      <row id="1" Position="1" SubType="1" Property="1:10:50||2:5:9|" CostLock0="7" CostLock1="30" CostLock2="40"/>
      <row id="2" Position="1" SubType="2"/></idspace>)");
    for (auto empty : {"PetConfig", "WeddingConfig", "WelfareConfig"})
      Table(std::string("<idspace id='") + empty + "'><row id='1'/></idspace>");
    PetTree::Init();
  }
  // The id must be one of the PetMounts rows. What comes back is the tree's own object, so a test
  // that sets IsHave changes what the tree sees.
  static PetInfo& Mount(int id) { return *PetTree::Pets.At(id); }
};

// The cast lets a test pass a plain number as the kind of line.
PKS_ZC_AbiltyAttribute RolledLine(int type, int count) {
  return {.type = PKS_ZC_AbilityType{.AbilityType = static_cast<AbiltyAttribute::Kind>(type)}, .count = count};
}
// The second and third lines get type 21 and no count. A book filled this way reports one open
// line, as the slot test below relies on.
PKS_ZC_AbilityBook BookWith(int place, int count) {
  return {.positionid = place, .A1 = RolledLine(0, count), .A2 = RolledLine(21, 0), .A3 = RolledLine(21, 0)};
}

TEST(Mounts, AreActivatedWhenTheirConditionIsMet) {
  StableWorld world;
  // The limit is inclusive: mount 1 asks for 500, so 499 is too little and 500 is enough.
  for (auto [gold, met] : {std::pair{499, false}, {500, true}}) {
    world.Hold(CurrenciesType::GOLD, gold);
    EXPECT_EQ(world.Mount(1).OtherCondition(), met);
  }
  EXPECT_EQ(MountActivation(world.Mount(2)).kind, MountActivation::Unknown);
  // An unknown condition counts as unmet, so a type added to the table later can't open a mount by
  // accident.
  EXPECT_FALSE(world.Mount(2).OtherCondition() || world.Mount(4).OtherCondition());
  EXPECT_TRUE(world.Mount(3).OtherCondition() && world.Mount(3).IsOpen());

  world.Mount(3).Activate();
  // Two requests are under way at once, and the answers name no mount. They are matched in the
  // order of asking: the success goes to mount 3, the error to mount 1.
  world.Mount(1).Activate();  // before the first answer
  world.Receive(PKS_ZC_ACTIVATE_MOUNTS{});
  world.Receive(PKS_ZC_ACTIVATE_MOUNTS{.Result = PKS_ZC_ACTIVATE_MOUNTS::RESULT::CAMP_COIN_ERROR});
  EXPECT_TRUE(world.Mount(3).IsHave);
  EXPECT_FALSE(world.Mount(1).IsHave);
  EXPECT_EQ(PLAYER::GetMountCount(), 1);  // before any list names it

  // Mount 99 isn't in the table and is passed over without stopping the rest. Mount 3 has
  // EquipIndex -1, so it isn't ridden, yet it becomes the last mount.
  world.Receive(PKS_ZC_UPDATE_MOUNT_PET_LIST{
      .Pets = {{.TypeId = 99}, {.TypeId = 1, .EquipIndex = 1}, {.TypeId = 3, .EquipIndex = -1}}});
  EXPECT_EQ(world.Mount(1).IsEquip, 1);
  EXPECT_EQ(world.info->lastMount, 3);
}

TEST(Mounts, AnEmptyStableHasNothingToRide) {
  StableWorld world;
  auto stable = world.Open<Panel_Mount>();
  EXPECT_FALSE(stable["Sprite_RideBtn"].Shown() || stable["Label_PetName"].Shown());
  // Put straight into the shared list, with no message to tell the screen, hence the Refresh that
  // follows.
  PLAYER::m_petInfo_list.push_back(PetTree::Pets.At(3));
  stable->Refresh();
  EXPECT_TRUE(stable["Sprite_RideBtn"].Shown() && stable["Label_PetName"].Shown());
}

TEST(Mounts, TrainingAnswersWithoutRows) {
  World world;
  world.Table(
      R"(<idspace id="PetMountLevel"><row id="1" EXP="0"/><row id="2" EXP="200"/><row id="3" EXP="200"/></idspace>)");
  world.Table(R"(<idspace id="PetMountImmune"><row id="2" Ratio="500" time="2"/></idspace>)");
  // No level has been set yet, so there is no row to read and the four values have to come out as
  // zero.
  EXPECT_EQ(PetInfo::Exp() + PetInfo::PropRatio1() + PetInfo::ImmuneTimeExt() + PetInfo::ImmuneNextTimeExt(), 0);
  // The bar measures against the next level's EXP: 50 of 200 is 0.25. A negative amount is held at
  // 0, and level 3 has no next row, so its bar is full.
  for (auto [level, exp, part] : {std::tuple{1, 50, 0.25f}, {1, -50, 0.f}, {2, 200, 1.f}, {3, 200, 1.f}}) {
    PetInfo::propLevel = level;
    PetInfo::exp = exp;
    EXPECT_EQ(PetInfo::EXPProcess(), part) << level << " " << exp;
  }
}

// Nothing would put that dot out.
TEST(Mounts, AMountThatCantRiseLightsNoDot) {
  constexpr int Hay = 31;
  StableWorld world;
  world.Table(R"(<idspace id="PetConfig"><row id="1" MountExmpItems="31"/></idspace>)");
  world.Table(R"(<idspace id="Card"><row id="31" Type="2" IsVisible="1"/></idspace>)");
  world.Table(R"(<idspace id="PetMountLevel"><row id="1" ImmuneLevel="1"/><row id="2" ImmuneLevel="2"/></idspace>)");
  world.Table(
      R"(<idspace id="PetMountImmune"><row id="1"/><row id="2" Cost="9" ItemID1="31" Num1="1" ItemID2="31" Num2="1"/>
    </idspace>)");
  // Exactly the Cost of star row 2, so gold doesn't decide between the cases.
  world.Hold(CurrenciesType::GOLD, 9);
  // Level 2 asks for two stars, so in the first case the star may rise and the level may not. In
  // the second the hay is missing. In the third the level may rise, but there is no third star
  // row. In the last both are at their end.
  const struct {
    int level, stars, hay;
    bool levelRises, starsRise;
  } cases[] = {{1, 1, 1, false, true}, {1, 2, 0, false, false}, {1, 2, 1, true, false}, {2, 2, 1, false, false}};
  for (auto& c : cases) {
    // Without this the hay of the first case would still be in the bag for the second, which needs
    // it empty.
    PLAYER::inven.Clear();
    if (c.hay) world.Give(1, Hay, c.hay);
    PLAYER::InitMount({.Level = c.level, .StarLevel = c.stars});
    EXPECT_EQ(PLAYER::MountCondition1(), c.levelRises) << c.level << " " << c.stars << " " << c.hay;
    EXPECT_EQ(PLAYER::MountCondition2(), c.starsRise) << c.level << " " << c.stars << " " << c.hay;
  }
}

TEST(CardRing, ClosesOnlyWhenEveryPlaceIsTaken) {
  World world;
  world.PrepareScreens();
  auto ring = world.Open<Panel_MonsterList>().Get<CardRing>();
  // The ring is borrowed from the card list and cut loose from it, so that it can turn with counts
  // for which the screen has no cards.
  ring->fill = nullptr;
  ring->settled = nullptr;
  // With 3 or 6 cards the ring stops at its ends: a move right from 0 stays at 0, and the third
  // move left stays at 2. With 9 it is closed, and right from 0 leads to 8. That 8 also shows that
  // SetCount starts again at 0, since the run before ended at 1.
  for (auto [count, moves, fronts] : {std::tuple{3, "RLLLR", "01221"}, {6, "RL", "01"}, {9, "RRRRRLL", "8765456"}}) {
    ring->SetCount(count);
    std::string seen;
    for (char move : std::string_view(moves)) {
      if (move == 'L') ring->GoLeft();
      else ring->GoRight();
      // Lets one turn finish before the front is read and the next move comes.
      world.Run(0.4f);
      seen += std::to_string(ring->Front());
    }
    EXPECT_EQ(seen, fronts);
  }
}

TEST(PetTree, HasADotWhenItsNestsOfferSomething) {
  StableWorld world;  // where mount 5 has no nest
  EXPECT_FALSE(PetTree::IsHaveRedPoint());
  // Exactly the price of mount 1, which has its 100 here as its VirtueValue.
  world.Hold(CurrenciesType::VirtueValue, 100);
  EXPECT_TRUE(PetTree::IsHaveRedPoint());
  // Mount 2 costs 100 as well, but its condition can't be met, so with mount 1 owned nothing is on
  // offer until 300 pays for mount 3.
  world.Mount(1).IsHave = true;
  EXPECT_FALSE(PetTree::IsHaveRedPoint());
  world.Hold(CurrenciesType::VirtueValue, 300);
  EXPECT_TRUE(PetTree::IsHaveRedPoint());
}

TEST(PetTree, GrowsNodeByNode) {
  StableWorld world;
  auto &first = *PetTree::AllNodes.At(1), &second = *PetTree::AllNodes.At(2);
  // With nothing owned, just the first node stands open. Owning mount 1 opens both the next node
  // and the next form at the first place.
  EXPECT_TRUE(!first.IsShadow() && second.IsShadow() && world.Mount(2).IsShadow());
  world.Mount(1).IsHave = true;
  EXPECT_TRUE(!second.IsShadow() && world.Mount(2).IsAllowIllusion());
  world.Mount(2).IsHave = true;
  // Forms 1 and 2 share place 1, and the node shows the higher one that is owned.
  EXPECT_EQ(first.CurrentPet()->ID(), 2);
  // The line runs from this node's price to that of the next, here from 100 to 300: (200 - 100) /
  // (300 - 100) is 0.5. Less than 100 gives 0, and more than 300 gives 1.
  for (auto [virtue, part] : {std::pair{0, 0.f}, {200, 0.5f}, {900, 1.f}}) {
    world.Hold(CurrenciesType::VirtueValue, virtue);
    EXPECT_EQ(first.LineLong(), part);
    // Both prices are 300, which leaves no span to divide by, so the line has to be full even with
    // an empty purse.
    EXPECT_EQ(second.LineLong(), 1);  // the next asks for no more
  }
}

TEST(PetTree, BooksChangeOnlyWhenTheServerAgrees) {
  StableWorld world;
  // There is no place 99, so that book is dropped while the one for place 1 is still taken.
  world.Receive(PKS_ZC_EnterWordAbilityBooksInfo{.books = {BookWith(99, 1), BookWith(1, 20)}});
  auto book = PLAYER::AbilityBooks.At(1);
  EXPECT_EQ(book->Lines[0].Max, 50);

  world.Receive(PKS_ZC_RecastResult{});
  // These are offers to choose from. The book keeps its 20 until an answer says that a choice was
  // accepted.
  world.Receive(PKS_ZC_RecastResult{.books = {BookWith(1, 30), BookWith(1, 40)}});
  EXPECT_EQ(book->Lines[0].Count, 20);
  world.Receive(PKS_ZC_RecastResult{.result = PKS_ZC_RecastResult::RESULT::CHOOSE_SUCCESS, .books = {BookWith(1, 40)}});
  EXPECT_EQ(book->Lines[0].Count, 40);
  book->GiveUpResults();
  EXPECT_FALSE(world.Sent<PKS_CZ_ChooseAbilityRecast>()) << "there are none";
  world.Receive(PKS_ZC_RecastResult{.books = {BookWith(1, 30), BookWith(1, 50)}});
  book->GiveUpResults();
  EXPECT_EQ(world.Sent<PKS_CZ_ChooseAbilityRecast>()->num, -1);

  using Opened = PKS_ZC_AbilityOpenSlot2;
  // A refusal leaves the one open line as it was. ALREADY_OPEN isn't plain success either, but it
  // means that the server has the line, so the book takes it over and counts two.
  for (auto [result, lines] : {std::pair{Opened::RESULT::NOT_BOOK_EXIST, 1}, {Opened::RESULT::ALREADY_OPEN, 2}}) {
    world.Receive(Opened{
        .result = result, .positionid = 1, .A1 = RolledLine(0, 1), .A2 = RolledLine(1, 6), .A3 = RolledLine(1, 6)});
    EXPECT_EQ(book->OpenLines(), lines);
  }
  // The test still holds the book after the list is emptied, so the object itself must also learn
  // that it is no longer owned.
  PLAYER::ResetMountList();
  EXPECT_TRUE(PLAYER::AbilityBooks.Empty() && !book->IsHavaBook);
}

TEST(PetTree, RollingOnPausesAtAPerfectLine) {
  constexpr int Full = 50;
  StableWorld world;
  world.Receive(PKS_ZC_EnterWordAbilityBooksInfo{.books = {BookWith(1, 20)}});
  world.Hold(CurrenciesType::WisdomValue, 999);
  auto host = UI::GetPanel<Panel_PetBookChildren>();
  host->OpenAbilityBook(PLAYER::AbilityBooks.At(1));
  world.Run(1);
  // Makes one tap and, if a request went out, answers it with a single rolled book. False means
  // that the tap was held back.
  const auto rolls = [&](int count) {  // what comes out
    world.Run(0.8f);
    Part(host->object)["Sprite_XiLian"].TapOn();
    if (!world.Sent<PKS_CZ_AbilityBookRecast>()) return false;
    auto book = BookWith(1, count);
    // A perfect line is recognised by its colour, so the made-up answer has to set it along with
    // the count.
    book.A1->color = count == Full ? AbiltyAttribute::BestColor : 0;
    world.Receive(PKS_ZC_RecastResult{.books = {book}});
    return true;
  };
  EXPECT_TRUE(rolls(30) && rolls(Full));
  // The tap after a perfect line is swallowed, so that a player who taps on doesn't roll it away
  // unseen. The one after that goes through again.
  EXPECT_FALSE(rolls(30));
  EXPECT_TRUE(rolls(30)) << "it has been seen";
}

TEST(PetTree, SellsOnlyWhatIsMissing) {
  StableWorld world;
  world.Table(R"(<idspace id="Card"><row id="30301" Type="2" pileMaxNum="99"/></idspace>)");
  world.Give(1, 30301, 2);
  auto host = UI::GetPanel<Panel_PetTreeChildren>();
  const Part screen(host->object);
  // The part is bound to the panel's object once, and the lambda opens the same panel again for
  // each amount.
  auto open = [&](int needed) {
    host->OpenMatBuy(Shared<IGoods>(PLAYER::GetGoods(30301).Get()), needed);
    world.Frame();
    // With nothing missing the button may be disabled, and then it isn't tapped. Whether the box
    // shows decides the result in both cases.
    if (screen["Sprite_Buy"]->Get<Collider>()->IsEnabled()) screen.Click("Sprite_Buy");
    return screen["MyBox"].Shown();
  };
  ASSERT_TRUE(open(9));
  // Two are held, so of 9 needed 7 are missing, which caps the purchase. The next opening, with 5
  // needed, must fall back to 3 instead of keeping the 7, and with 2 needed nothing is left to
  // sell.
  screen.Click("Sprite_Max");
  EXPECT_EQ(screen["Label_BuyCntVal"].Text(), "7/7");
  ASSERT_TRUE(open(5));
  EXPECT_EQ(screen["Label_BuyCntVal"].Text(), "3/3");
  EXPECT_FALSE(open(2));
}

// Cards 1001, 2001 and 3001 are three stages of one line of race 1, while 1002 stands alone in
// race 2. The Limit rows give the levels at which places open, and the last of them is still out
// of reach.
struct CardWorld : PlayerWorld {
  CardWorld() {
    PrepareScreens();
    Table(R"(<idspace id="MonsterCard">
      <row id="1001" Race="1" Quality="0" GrowExp="100" Next="2001"/> <row id="2001" Race="1" Quality="1" GrowExp="400" Next="3001"/>
      <row id="3001" Race="1" Quality="4" Grade="6" GrowExp="900"/> <row id="1002" Race="2" Quality="0" GrowExp="100"/></idspace>)");
    Table(
        R"(<idspace id="Limit"><row id="26" level="1"/><row id="27" level="30"/><row id="28" level="31"/></idspace>)");
    // Slots count from 0 here, so slot 6 is past the end. With that card and the unknown id 777
    // dropped, four cards are left and two of them are worn.
    Receive(PKS_ZC_MONSTERCARD_INFO{
        .CardList = {{.CardUid = 1, .CardId = 1001}, {.CardUid = 2, .CardId = 777}, {.CardUid = 3, .CardId = 3001}},
        .EquipList = {{.CardUid = 4, .CardId = 2001, .CardSlot = 1},
                      {.CardUid = 5, .CardId = 1002, .CardSlot = 6},
                      {.CardUid = 6, .CardId = 1002, .CardSlot = 2}}});
  }
};

TEST(MonsterCards, AreWornOnlyOnePerRace) {
  using namespace MonsterCardControl;
  CardWorld world;
  EXPECT_EQ(AllCards().Count(), 4);  // not the unknown one, nor that in a slot that there isn't
  EXPECT_EQ(EnabledCount(), 2);
  // Card 2001 of the same race is worn in slot 1. A second one in slot 0 would break the rule,
  // while slot 1 merely swaps them.
  GetCard(1001)->Equip(0, nullptr);
  EXPECT_FALSE(world.Sent<PKS_CZ_MONSTERCARD_EQUIP>());
  GetCard(1001)->Equip(1, nullptr);
  EXPECT_TRUE(world.Sent<PKS_CZ_MONSTERCARD_EQUIP>());

  EquipAll(nullptr);
  // The update puts card 4 back into the bag before the answers come, which is how it can be part
  // of the new request.
  world.Receive(PKS_ZC_MONSTERCARD_UPDATE{.CardList = {{.CardUid = 4, .CardId = 2001}}, .EquipRemoveList = {4}});
  world.Receive(PKS_ZC_MONSTERCARD_UNEQUIP{});
  EXPECT_FALSE(world.Sent<PKS_CZ_MONSTERCARD_EQUIP>());
  // Two cards were worn, so two answers are due, and the equip request waits for the second.
  world.Receive(PKS_ZC_MONSTERCARD_UNEQUIP{});
  EXPECT_EQ(world.Sent<PKS_CZ_MONSTERCARD_EQUIP>().value().CardUids, (List<int>{3, 4}));

  // The next stage comes back even for 0. To go past 2001 takes more than its GrowExp of 400, so
  // 401 reaches 3001, and no amount leads further because that row has no Next.
  for (auto [exp, stage] : {std::pair{0, 2001}, {400, 2001}, {401, 3001}, {99999, 3001}})
    EXPECT_EQ(GetHighestNextStageCard(*GetCard(1001), exp)->ID(), stage);
  EXPECT_FALSE(GetHighestNextStageCard(*GetCard(3001)));
}

TEST(MonsterCards, ALostAnswerBlocksNothing) {
  using namespace MonsterCardControl;
  CardWorld world;
  EquipAll(nullptr);
  world.Receive(PKS_ZC_MONSTERCARD_UNEQUIP{});  // one of two
  // Empties out the requests of the first attempt, so that what Sent finds below is new.
  while (world.Sent<PKS_CZ_MONSTERCARD_UNEQUIP>()) {}
  // Long enough for the wait for the second answer to be given up. Otherwise the next answer would
  // be counted for the old attempt.
  world.Run(6);
  // Static, because the callback captures nothing.
  static bool told = false;
  GetCard(2001)->Unequip([](const PKS_ZC_MONSTERCARD_UNEQUIP&) { told = true; });
  world.Receive(PKS_ZC_MONSTERCARD_UNEQUIP{});
  EXPECT_TRUE(told && world.Sent<PKS_CZ_MONSTERCARD_UNEQUIP>());
  EquipAll(nullptr);
  EXPECT_TRUE(world.Sent<PKS_CZ_MONSTERCARD_UNEQUIP>());
}

TEST(MonsterCards, TheTavernSellsAgainAfterALostAnswer) {
  CardWorld world;
  world.Table(R"(<idspace id="TavernDealExchangeRate"><row id="4" Words="hm"/></idspace>)");
  world.Table(R"(<idspace id="VIP"><row id="0"/></idspace>)");
  world.Receive(PKS_ZC_TAVERN_INFO{.InviteIndex = 6});
  auto tavern = world.Open<Panel_Hunter>();
  // The pause sits in the loop's step, so it falls between the two purchases. The second round can
  // succeed just because the button comes back after that time without an answer.
  for (int times = 0; times < 2; ++times, world.Run(11)) {
    tavern.Click("Sprite_Buy");
    EXPECT_TRUE(world.Sent<PKS_CZ_CARD_DEAL>());
    EXPECT_FALSE(tavern["Sprite_Buy"]->Get<Collider>()->IsEnabled());
    tavern->OnButtonClose();
    EXPECT_TRUE(tavern->IsVisible()) << "the card is still to come";
    NET::ForgetAllBut({});  // with the connection
  }
}

TEST(MonsterCards, AreForgottenWithTheirCharacter) {
  CardWorld world;
  // An index of 7 sets isIgnoreTradeCnt and DealNum fills the rest count, so both values have
  // something to lose.
  world.Receive(PKS_ZC_TAVERN_INFO{.DealNum = 3, .InviteIndex = 7});
  CharacterEnd::MonsterCards();
  EXPECT_EQ(MonsterCardControl::CountOfQuality(0), 0);
  EXPECT_FALSE(HunterManager::isIgnoreTradeCnt || HunterManager::restTradeCnt);
}

TEST(MonsterCards, WornOnesFallIntoTheirPlaces) {
  CardWorld world;
  auto screen = world.Open<Panel_Agreement>();
  // The second round shows that the fall is played again when the screen is reopened, not just the
  // first time.
  for (int times = 0; times < 2; ++times) {
    EXPECT_GT(screen["Slot2"]->LocalPosition().y, 0);
    world.Run(0.5f);
    std::string faces;
    // Slot names count from 1 and the server's slots from 0, so card 2001 in slot 1 appears in
    // Slot2.
    for (int i = 1; i <= 6; ++i) faces += std::to_string(screen["Slot" + std::to_string(i)]->ChildCount());
    EXPECT_EQ(faces, "010000");  // the third slot is locked again
    EXPECT_EQ(screen["Slot2"]->LocalPosition().y, 0);
    screen.Click("Sprite_BackBtn");
    EXPECT_FALSE(screen->IsVisible());
    screen->SetVisible(true);
  }
}

TEST(MonsterCards, FollowEveryChangeOfHunter) {
  World world;
  // The state carries over from row to row: the hunter before is the one from the last change.
  // Indexes 0 and 8 name no hunter, so they change the rest count and leave the other three values
  // alone.
  for (auto [index, now, before, invited] :
       {std::tuple{3, 2, 0, false}, {2, 1, 2, false}, {7, 4, 1, true}, {0, 4, 1, true}, {8, 4, 1, true}}) {
    world.Receive(PKS_ZC_TAVERN_INFO{.DealNum = index, .InviteIndex = index});
    EXPECT_EQ(std::tuple(HunterManager::restTradeCnt, HunterManager::curHunterIdx, HunterManager::lastHunterIdx,
                         HunterManager::isIgnoreTradeCnt),
              std::tuple(index, now, before, invited));
  }
}

// Cards 1 and 2 both name combination 1, whose values are 200 and 15. Counted once that makes 215,
// and counted per card it would be 430. Combination 2 lacks card 4, so its 7 must not appear.
TEST(MonsterCards, OnlyAWholeSetGivesItsBonusAndOnlyOnce) {
  using namespace MonsterCardControl;
  PlayerWorld world;
  world.Table(R"(<idspace id="MonsterCard"><row id="1" Race="1" Combination="1"/><row id="2" Race="2" Combination="1"/>
    <row id="3" Race="3" Combination="2"/></idspace>)");
  world.Table(R"(<idspace id="MonsterCardCombination">
    <row id="1" MonsterCard1ID="1" MonsterCard2ID="2" Property="1:2" Value="200:15"/>
    <row id="2" MonsterCard1ID="3" MonsterCard2ID="4" Property="1" Value="7"/></idspace>)");
  world.Receive(PKS_ZC_MONSTERCARD_INFO{.EquipList = {{.CardUid = 1, .CardId = 1, .CardSlot = 1},
                                                      {.CardUid = 2, .CardId = 2, .CardSlot = 2},
                                                      {.CardUid = 3, .CardId = 3, .CardSlot = 3}}});
  int sum = 0;
  for (auto& [name, value] : GetCombinationText()) sum += value;
  EXPECT_EQ(sum, 215);
}

}  // namespace
