#include "../../tools/check-tables/check.h"
#include "project_folder.h"

TEST(Content, TablesAreSound) {
  const std::filesystem::path project = ProjectFolder();
  std::string faults;
  for (const std::string& fault : CheckTables(project / "content", project / "tools/check-tables/rules.txt"))
    faults += fault + "\n";
  EXPECT_EQ(faults, "");
}

// Damaged tables are found, each with a sentence that names the place.
TEST(Content, FindsWhatIsWrongWithATable) {
  const auto folder = std::filesystem::temp_directory_path() / ("tables-" + std::to_string(getpid()));
  std::filesystem::create_directories(folder / "XML/Client");
  std::filesystem::create_directories(folder / "XML/Server");
  std::ofstream(folder / "XML/Server/Shop.xml")
      << R"(<idspace id="Shop"><r id="1" name="A" item="7" price="3"/><r id="1" name="B" item="8"/></idspace>)";
  std::ofstream(folder / "XML/Server/Item.xml") << R"(<idspace id="Item"><r id="7"/></idspace>)";
  std::ofstream(folder / "rules") << "Shop\n  ids 1-2\n  item -> Item\nItem\nBag\n";
  const auto faults = CheckTables(folder, folder / "rules");
  std::filesystem::remove_all(folder);
  EXPECT_EQ(faults, (std::vector<std::string>{"Shop: the id 1 twice", "Shop: row 2 is missing",
                                              "Shop row 1 B: item \"8\" is no row of Item",
                                              "Shop row 1 B: price is missing", "Bag: is missing"}));
}
