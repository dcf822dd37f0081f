/*
 * Tests CheckTables, which reads a folder of tables and a file of rules and returns a sentence for
 * each fault. The first test runs it on the project's own tables and expects silence. The others
 * write a few tiny tables and rules through FaultsOf and compare the complete list, so wording and
 * order count, and so does saying nothing about the rows that are right.
 */
#include "../../tools/check-tables/check.h"
#include "project_folder.h"
#include "temp_folder.h"

TEST(Content, TablesAreSound) {
  const std::filesystem::path project = ProjectFolder();
  // The faults are joined into one text, so a failure shows all of them at once.
  std::string faults;
  for (const std::string& fault : CheckTables(project / "content", project / "tools/check-tables/rules.txt"))
    faults += fault + "\n";
  EXPECT_EQ(faults, "");
}

using Faults = std::vector<std::string>;

// What the rules say of a few small tables, given by their names and rows.
static Faults FaultsOf(const std::map<std::string, std::string>& tables, const std::string& rules) {
  // The folder must live until CheckTables has returned, as the tables and rules are read from it.
  const TempFolder folder;
  const std::filesystem::path path = folder.path;
  std::filesystem::create_directories(path / "XML/Client");
  std::filesystem::create_directories(path / "XML/Server");
  for (const auto& [name, rows] : tables)
    std::ofstream(path / "XML/Server" / (name + ".xml")) << "<idspace id='" << name << "'>" << rows << "</idspace>";
  // The stream is a temporary and closes at the end of the statement, so the rules are on the disk
  // before CheckTables reads them.
  std::ofstream(path / "rules") << rules;
  return CheckTables(path, path / "rules");
}

// Damaged tables are found, each with a sentence that names the place.
TEST(Content, FindsWhatIsWrongWithATable) {
  // The second row repeats id 1, which makes two faults: 1 is there twice, and 2 of the wanted 1-2
  // is missing. Its item 8 isn't in Item, and it lacks the price that the first row has. Bag has a
  // rule but no table.
  EXPECT_EQ(FaultsOf({{"Shop", "<r id='1' name='A' item='7' price='3'/><r id='1' name='B' item='8'/>"},
                      {"Item", "<r id='7'/>"}},
                     "Shop\n  ids 1-2\n  item -> Item\nItem\nBag\n"),
            (Faults{"Shop: the id 1 twice", "Shop: row 2 is missing", "Shop row 1 B: item \"8\" is no row of Item",
                    "Shop row 1 B: price is missing", "Bag: is missing"}));
}

TEST(Content, FindsColumnsThatNobodyHasFilled) {
  // cry is empty throughout and nobody allowed it, so it is a fault. tip is just as empty but
  // allowed. bite is allowed to be empty though a row fills it, and such an outdated permission is
  // reported as well.
  EXPECT_EQ(FaultsOf({{"Monster", "<r id='1' cry='' bite='' tip=''/><r id='2' cry='' bite='x' tip=''/>"}},
                     "may-be-empty tip Monster.bite\nMonster\n"),
            (Faults{"Monster: cry is empty in every row", "Monster.bite may be empty, and isn't"}));
}

TEST(Content, FindsPricesThatMakeNoSense) {
  // Ore costs 2 in Market and 5 in Smith, which is a fault in itself; the lower price counts
  // elsewhere. The box then holds 10 + 2 * 2 = 14 diamonds' worth and costs 30. In Offers five
  // pieces of ore are worth 5 * 2 = 10, so 9 and 10 pass as the former price and 11 doesn't.
  EXPECT_EQ(FaultsOf({{"Card", "<r id='51' ItemName='Box'/><r id='52' ItemName='Ore'/>"},
                      {"Contents", "<r id='51' Reward='4:1:5:15:10000|52:2'/>"},  // ten diamonds, and two of ore
                      {"Market", "<r id='1' item='51' price='30'/><r id='2' item='52' price='2'/>"},
                      {"Smith", "<r id='1' item='52' price='5'/>"},
                      {"Offers",
                       "<r id='1' was='9' item='52'/><r id='2' was='10' item='52'/><r id='3' was='11' item='52'/>"}},
                     R"(
Contents
  holds Reward
Market
  gives item*1 for 4*price
Smith
  gives item*1 for 4*price
Offers
  worth was item*5
)"),
            (Faults{"Card row 51 Box: costs 30 diamonds, and holds what costs 14",
                    "Card row 52 Ore: costs 5 diamonds in Smith for 4, and 2 in Market for 4",
                    "Offers row 3 : was is 11 diamonds for what costs 10"}));
}

TEST(Content, FindsWhatAPlayerGetsInVain) {
  // Scrap and Pass have the same Type and ItemType, and differ for the checker in the line "taken
  // 52 56". So Pass is reported as junk that is good for something, and Scrap isn't mentioned.
  constexpr const char* Things = R"(
    <r id='51' ItemName='Ticket' Type='3' ItemType='3' DropPosition=''/>
    <r id='52' ItemName='Token' Type='2' ItemType='5' DropPosition='2:1'/>
    <r id='53' ItemName='Ore' Type='2' ItemType='2' DropPosition='3:7'/>
    <r id='54' ItemName='Gem' Type='2' ItemType='2' DropPosition='2:1'/>
    <r id='55' ItemName='Scrap' Type='3' ItemType='102'/><r id='56' ItemName='Pass' Type='3' ItemType='102'/>)";
  // The stage drops all six things, while Reforging, marked as once, takes Ore and Gem; that Steps
  // wants Gem too doesn't save it, as it goes no further than Grades. Ore, with DropPosition 3:7,
  // is also said to drop in no dungeon, which Gem with 2:1 escapes. Token leads to Shop, but the
  // one row there is paid with 53, so nobody takes it.
  EXPECT_EQ(FaultsOf({{"Card", Things},
                      {"Stage", "<r id='1' Reward='51|52|53|54|55|56'/>"},
                      {"Reforging", "<r id='1' need='53'/><r id='2' need='54'/>"},
                      {"Grades", "<r id='1'/>"},
                      {"Steps", "<r id='1' need='51'/><r id='2' need='54'/>"},
                      {"Shop", "<r id='1' item='51' Currency='53'/>"}},
                     R"(
Card
  goes-round
  true-buttons
  exchange 5 Shop
  taken 52 56
Stage
  drops Reward
Reforging
  once
  takes need
  lists-ways-to need
Steps
  as-far-as Grades
  takes need
Shop
)"),
            (Faults{"Card row 53 Ore: is dropped again and again, and needed a few times in a life",
                    "Card row 53 Ore: no dungeon drops it, and Reforging shows those that do",
                    "Card row 54 Gem: is dropped again and again, and needed a few times in a life",
                    "Card row 56 Pass: is sold as junk, and good for something",
                    "Card row 51 Ticket: has a button for using it, which does nothing",
                    "Card row 52 Token: has a button that leads to Shop, where nobody takes it"}));
}

// In most of these tables one row keeps its promise and another breaks it. For VIP the second row
// has no Bundles.Level 2, has 3 visits like the row before, and is described with 4. The first
// label passes although the rule is written without blanks, so blanks don't count in the
// comparison.
TEST(Content, FindsPromisesThatAreNotKept) {
  // Mine has 2 slimes, so a hunt for 2 passes and one for 3 doesn't; the picture must be monster_
  // with the type, here slime. Training 7 lets players in at 39, but its zone opens at 40.
  // Training 8 would have to begin at 60, after the 59 before it. Card 51 can be worn from level
  // 20, which suits the first phase and not the second, at 19.
  EXPECT_EQ(
      FaultsOf({{"VIP", "<r id='1' name='One' visits='3'/><r id='2' name='Two' visits='3'/>"},
                {"Bundles", "<r id='1' Level='1'/>"},
                {"StringLabel", "<r name='VIP1' chs='3 visits a day'/><r name='VIP2' chs='4 visits a day'/>"},
                {"Monster", "<r id='1' name='Slime' type='slime'/>"},
                {"Zone", "<r id='7' name='Mine' mapLv='40'/>"},
                {"Trainings", "<r id='7' least='39' most='59'/><r id='8' least='59' most='80'/>"},
                {"Card", "<r id='51' levelLimit='20'/>"},
                {"Phases", "<r id='1' next='51' level='20'/><r id='2' next='51' level='19'/>"},
                {"ZoneMonster", "<r id='1' name='a' zoneName='Mine' monsterName='Slime' max='2'/>"},
                {"Hunts",
                 "<r id='1' whom='2:Slime:2' zone='7' picture='monster_slime' list='0:1'/>"
                 "<r id='2' whom='2:Slime:3' zone='7' picture='monster_wolf' list='0:1'/>"}},
               R"(
VIP
  id -> Bundles.Level
  rises visits
  told VIP{id} {visits}visitsaday
Hunts
  slays whom |:1 in zone
  shows picture of list
Trainings
  lets-in least
  follows least most
Phases
  lets-wear next level
)"),
      (Faults{
          "VIP row 2 Two: id \"2\" is no row of Bundles.Level", "VIP row 2 Two: visits is no more than before",
          "VIP row 2 Two: VIP2 doesn't say 3visitsaday",
          "Hunts row 2 : wants more of Slime slain than there are in Mine",
          "Hunts row 2 : shows monster_wolf, which isn't there", "Trainings row 7 : its zone opens later than at least",
          "Trainings row 8 : least doesn't follow the most before", "Phases row 2 : next can't be worn yet at level"}));
}
