/*
 * Writes characters to an XML file and reads them back, across restarts, damaged and older files,
 * a world that cannot start and a disk that fails to flush. Some tests drive a whole Game over the
 * file, while the others build Characters or World directly on its path. KeptGarden plays the part
 * of data that a feature attaches to a player or to the world, and its registered name is also its
 * element in the handwritten XML. The flag behind the replaced fsync holds for the whole process,
 * so a test that sets it has to clear it again.
 */
#include <sys/syscall.h>

#include "../temp_folder.h"
#include "game.h"
#include "practice/ledger.h"
#include "practice/skills.h"

namespace {

struct Bed {
  enum Soil { Sand, Clay } soil = Sand;
  base::Point at;
  KEEP(soil, at)
};
// The default of 3 seeds differs from zero on purpose: a stored 0 can be told from a field that
// was not read, and a file without the field must yield 3.
struct KeptGarden {
  bool fenced = false;
  double water = 0;
  std::string sign;
  base::DateTime sown;
  std::map<std::string, std::vector<Bed>> beds;
  std::set<std::uint64_t> visitors;
  base::List<PKS_ZC_PET> pets;
  int seeds = 3;
  KEEP(fenced, water, sign, sown, beds, visitors, pets, seeds)
};
const practice::Kept<KeptGarden> keptGardens("TestGarden");

bool diskFails = false;

std::string TextOfFile(const std::string& path) {
  std::ifstream in(path);
  return {std::istreambuf_iterator<char>(in), {}};
}

}  // namespace

// Replaces the system's function.
extern "C" int fsync(int file) { return diskFails ? -1 : static_cast<int>(syscall(SYS_fsync, file)); }

TEST(PracticeKeeping, ValuesOfEveryKindAreKept) {
  TempFolder folder;
  Game game(folder.path + "/characters.xml");
  const int uid = game.Play().myself->info->uid;
  // Values that are easily lost on the way: 0.1 has no exact binary form, the sign has outer
  // spaces, a line break and characters that XML must escape, and 1 << 40 does not fit into 32
  // bits. The first bed is all defaults and must still hold its place, as the second is looked up
  // at index 1.
  keptGardens(game.Me()) = {.fenced = true,
                            .water = 0.1,
                            .sign = " <请勿>\n\"入内\" ",
                            .sown = base::DateTime(2027, 2, 14, 19, 58),
                            .beds = {{"north", {{}, {Bed::Clay, {1.5f, -2}}}}},
                            .visitors = {1ull << 40},
                            .pets = {{.Uid = 7, .TypeId = 40001001}},
                            .seeds = 0};
  keptGardens(game.There()).seeds = 99;
  practice::Give(game.Me(), 30305, 7);

  game.Restart();
  game.Connect();
  game.Login("anna");
  game.EnterZone(uid);
  KeptGarden& garden = keptGardens(game.Me());
  EXPECT_TRUE(garden.fenced);
  EXPECT_EQ(garden.water, 0.1);
  EXPECT_EQ(garden.sign, " <请勿>\n\"入内\" ");
  EXPECT_EQ(garden.sown, base::DateTime(2027, 2, 14, 19, 58));
  EXPECT_EQ(garden.beds["north"].at(1).soil, Bed::Clay);
  EXPECT_EQ(garden.beds["north"].at(1).at.y, -2);
  EXPECT_TRUE(garden.visitors.contains(1ull << 40));
  EXPECT_EQ(garden.pets[0].TypeId, 40001001);
  EXPECT_EQ(garden.seeds, 0);
  EXPECT_EQ(keptGardens(game.There()).seeds, 99);
  EXPECT_EQ(practice::Held(game.Me(), 30305), 7);
  EXPECT_EQ(practice::Held(game.Me(), 31001), 20) << "what it began with is given once";
}

TEST(PracticeKeeping, NoDamagedFileIsEverOverwritten) {
  TempFolder folder;
  const auto file = folder.path + "/characters.xml";
  const std::pair<const char*, const char*> damaged[] = {
      {".damaged", "<Characters><Character uid="},
      {".damaged2", "<Shopping/>"},
      {".damaged3",
       "<Characters><Character><Kept><TestGarden><seeds value='many'/></TestGarden></Kept></Character>"
       "</Characters>"},
      {".damaged4", "<Characters><Character><Items><Entry value='0'/></Items></Character></Characters>"}};
  // All rounds write to the same path, so the copies set aside earlier are there when the next
  // ending is chosen.
  for (const auto& [ending, text] : damaged) {
    std::ofstream(file) << text;
    EXPECT_TRUE(practice::Characters(file).All().empty());
  }
  // Compared only after the last round, so that a later copy written over an earlier one would
  // show.
  for (const auto& [ending, text] : damaged) EXPECT_EQ(TextOfFile(file + ending), text);
}

TEST(PracticeKeeping, ReadsOlderFilesAndKeepsWhatItDoesNotKnow) {
  TempFolder folder;
  const auto file = folder.path + "/characters.xml";
  std::ofstream(file) << "<Characters><Character uid='10001' account='anna' server='1' name='A' job='ChuXinZ' "
                         "codeUsed='false'><Currency id='1' value='5000'/><Skill id='1101' value='4'/>"
                         "<Kept><TestGarden><fenced value='1'/></TestGarden><Orchard value='7'/></Kept>"
                         "</Character></Characters>";
  Game game(file);
  game.Connect();
  game.Login("anna");
  EXPECT_EQ(game.EnterZone(10001).myself->info->level, 7);
  EXPECT_EQ(practice::SkillLevel(game.Me(), 1101), 4);
  EXPECT_TRUE(practice::Worn(game.Me(), 0));
  EXPECT_TRUE(keptGardens(game.Me()).fenced);
  EXPECT_EQ(keptGardens(game.Me()).seeds, 3);
  game.Restart();
  // The handwritten file has single quotes, so finding double ones proves that it was written anew
  // and that the unknown element went along.
  EXPECT_NE(TextOfFile(file).find("<Orchard value=\"7\""), std::string::npos);
}

TEST(PracticeKeeping, AWorldWithoutItsTablesLeavesTheCharactersAsTheyAre) {
  TempFolder folder;
  const auto file = folder.path + "/characters.xml";
  std::ofstream(file) << "<Characters><Character uid='10001' account='anna' server='1' name='A' job='ChuXinZ'>"
                         "<Currency id='1' value='5000'/></Character></Characters>";
  EXPECT_THROW(practice::World(folder.path, file), std::runtime_error);
  EXPECT_NE(TextOfFile(file).find("value=\"5000\""), std::string::npos) << TextOfFile(file);
}

// Else a power failure may leave an empty file under the old one's name.
TEST(PracticeKeeping, AFailedWriteKeepsTheOldFile) {
  TempFolder folder;
  const auto file = folder.path + "/characters.xml";
  practice::Characters characters(file);
  const auto anna = characters.Add({.name = "A"});
  const std::string before = TextOfFile(file);
  anna->name = "B";
  diskFails = true;
  // The old text can only stay in place if the new one does not take over its name before the
  // flush has succeeded.
  EXPECT_FALSE(characters.Save());
  EXPECT_EQ(TextOfFile(file), before);
  diskFails = false;
  EXPECT_TRUE(characters.Save());
  EXPECT_NE(TextOfFile(file), before);
}
