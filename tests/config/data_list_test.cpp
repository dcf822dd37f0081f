/*
 * Tests how XML text becomes tables: Parse puts a table into DataListManager::inst, and rows and
 * typed cells are read back by id, name or position. The tests share that one instance, so a table
 * stays for those that follow, and the first test relies on finding no Item before its own Parse.
 * Further tests cover failing texts, threads, the XML walker alone, and tables read from the files
 * of a folder.
 */
#include "base/format.h"
#include "base/log.h"
#include "config/data_list_manager.h"
#include "config/rapid_xml.h"
#include "engine/platform/resource.h"
#include "resources/tables.h"
#include "temp_folder.h"

static DataListManager& Tables() { return DataListManager::inst; }

// The element's name doesn't matter: sword and row both make rows. The string is raw, so \n and \t
// in the text cell are a backslash and a letter until the cell is read. The ids are out of order
// on purpose of the position checks, and several cells hold numbers that can't be read.
static const char* Items = R"(<?xml version="1.0" encoding="utf-8"?>
<!-- anything outside the table is ignored -->
<idspace id="Item">
  <sword id="3" name="Sword" price="12" weight="0.5" text="a\nb\tc\d &amp; &lt;" on="TRUE"/>
  <row ID="1" Name="Bow" price=" 12 " weight="1e3" on="False"/>
  <row id="2" price="-3" weight="abc" on="2" late="x"/>
  <row id="5" price="12.0" on="yes"/>
  <row id="6" price="1,000" on=""/>
</idspace>
<idspace id="Second"/>)";

TEST(DataList, ReadsRowsByIdNameAndPosition) {
  EXPECT_EQ(Tables().GetDataList("Item"), nullptr);
  EXPECT_FALSE(Tables().GetData("Item", 3));
  ASSERT_TRUE(Tables().Parse("", Items));
  auto table = Tables().GetDataList("Item");
  // The empty second idspace of the same text leaves no table behind.
  EXPECT_EQ(Tables().GetDataList("Second"), nullptr);
  EXPECT_EQ(table->Count(), 5);
  // Positions follow the text and not the ids: the row with id 3 comes first. Position 5 is one
  // past the end and -1 before the beginning; both give an empty row instead of a failure.
  EXPECT_EQ(table->GetByIndex(0).ID(), 3);
  EXPECT_FALSE(table->GetByIndex(5));
  EXPECT_FALSE(table->GetByIndex(-1));
  EXPECT_EQ(Tables().GetData("Item", "Sword"), table->Get(3));
  EXPECT_EQ(table->Get(3).Name(), "Sword");
  EXPECT_EQ(table->Get(3).GetString("id"), "3");
  EXPECT_EQ(table->Get("Bow").ID(), 1);  // found by "Name", although that is no name to read
  EXPECT_EQ(table->Get("Bow").Name(), "");
  std::vector<int> ids;
  for (Row row : *table) ids.push_back(row.ID());
  EXPECT_EQ(ids, (std::vector{3, 1, 2, 5, 6}));
}

TEST(DataList, ReadsCellsOfAnyQuality) {
  Tables().Parse("", Items);
  auto table = Tables().GetDataList("Item");
  // The escapes for line break and tab are turned into those characters, an unknown one such as \d
  // keeps its backslash, and the XML entities are decoded.
  EXPECT_EQ(table->Get(3).GetString("text"), "a\nb\tc\\d & <");
  struct Case {
    int id, price;
    float weight;
    bool on;
  };
  // A whole number may have blanks around it, but "12.0", "1,000" and a missing cell give -7, not
  // a part of the number. An unreadable or missing weight gives 0. "2" counts as true, "yes" and
  // an empty cell as false. Id 99 has no row, and reads like a row without cells.
  for (auto [id, price, weight, on] : {Case{3, 12, 0.5f, true},
                                       {1, 12, 1000, false},
                                       {2, -3, 0, true},
                                       {5, -7, 0, false},
                                       {6, -7, 0, false},
                                       {99, -7, 0, false}}) {
    Row row = table->Get(id);
    EXPECT_EQ(row.GetInt("price"), price) << id;
    EXPECT_EQ(row.GetFloat("weight"), weight) << id;
    EXPECT_EQ(row.GetBoolean("on"), on) << id;
  }
  EXPECT_EQ(table->Get(3).GetString("late"), "");  // a column that a later row brought
  // Starts at 1 to show that TryGetValue sets the value to 0 even when it returns false for a
  // missing cell.
  float value = 1;
  EXPECT_FALSE(table->Get(5).TryGetValue("weight", value));
  EXPECT_EQ(value, 0);
  // A cell that is there but holds "abc" throws, while GetFloat gives 0 for the same cell.
  EXPECT_THROW(table->Get(2).TryGetValue("weight", value), std::invalid_argument);
  std::string cells;
  // Columns come in the order in which they first appeared, and a missing cell has null data. The
  // first row brought six columns, this one added ID and Name, which are distinct from id and
  // name. The column late came with a later row and isn't visited.
  table->Get(1).Foreach([&](auto column, auto text) { cells += std::string(column) + (text.data() ? "+ " : "- "); });
  EXPECT_EQ(cells, "id- name- price+ weight+ text- on+ ID+ Name+ ");
}

TEST(DataList, RepeatedIdsAndNames) {
  // Rows without an id take their position as id: 0, 1 and 2. The last row names id 1 and so
  // replaces the second.
  Tables().Parse("", R"(<idspace id="T"><a v="0"/><a v="1" name="x"/><a v="2" name="x"/><a id="1" v="3"/></idspace>)");
  auto table = Tables().GetDataList("T");
  EXPECT_EQ(table->Count(), 3);  // ids 0, 1, 2, and 1 again in its old place
  EXPECT_EQ(table->GetByIndex(1).GetInt("v"), 3);
  // The name still leads to the first row that bore it, with v 1, although id 1 now gives the row
  // with v 3.
  EXPECT_EQ(table->Get("x").GetInt("v"), 1);
  EXPECT_EQ(table->Get(2).GetInt("v"), 2);
}

TEST(DataList, ManyRowsAndColumns) {
  std::string text = "<idspace Id='Big'>";
  // Ids run from -500000 in steps of 1024, so they are sparse and partly negative. The remainder
  // spreads the cells over 300 columns, c0 to c299; with the id and the name, c0 to c252 fill the
  // 255, and cells in c253 and beyond read as missing.
  for (int i = 0; i < 3000; ++i) text += Format("<r id='{0}' name='n{0}' c{1}='{0}'/>", i * 1024 - 500000, i % 300);
  Tables().Parse("", text + "</idspace>");
  for (int i = 0; i < 3000; ++i) {
    Row row = Tables().GetData("Big", i * 1024 - 500000);
    ASSERT_EQ(row, Tables().GetData("Big", Format("n{0}", i * 1024 - 500000)));
    // 255 columns at most: two of them are the id and the name
    ASSERT_EQ(row.GetInt(Format("c{0}", i % 300)), i % 300 < 253 ? i * 1024 - 500000 : -7);
  }
}

TEST(DataList, DamagedTextsLeaveTheOldTable) {
  Tables().Parse("", Items);
  Row old = Tables().GetData("Item", 3);
  // A text without an idspace and a file that can't be read return false; broken XML and an id
  // that is no whole number throw. After all four the old row must still be found, so a table is
  // replaced only once its text has been read to the end.
  EXPECT_FALSE(Tables().Parse("", "<table id='Item'/>"));
  EXPECT_FALSE(Tables().Parse("/no/such/file.xml", ""));
  EXPECT_THROW(Tables().Parse("", "<idspace id='Item'><row id='1'></idspace>"), std::runtime_error);
  EXPECT_THROW(Tables().Parse("", "<idspace id='Item'><row id='1.5'/></idspace>"), std::invalid_argument);
  EXPECT_EQ(Tables().GetData("Item", 3), old);
  EXPECT_TRUE(Tables().Parse("", "<idspace id='Item'><row id='3' price='1'/></idspace>"));
  EXPECT_EQ(Tables().GetData("Item", 3).GetInt("price"), 1);
  EXPECT_EQ(old.GetInt("price"), 12);  // rows of replaced tables stay
}

TEST(DataList, ParsesOnThreadsWhileOthersRead) {
  std::vector<std::thread> threads;
  for (int t = 0; t < 2; ++t)
    threads.emplace_back([t] {
      // Each thread replaces its own table 200 times with one that has a single row, whose id is
      // the number of the round.
      for (int i = 0; i < 200; ++i) Tables().Parse("", Format("<idspace id='T{0}'><r id='{1}'/></idspace>", t, i));
    });
  for (int i = 0; i < 2000; ++i)
    if (auto table = Tables().GetDataList("T1")) EXPECT_EQ(table->Count(), 1);
  for (auto& t : threads) t.join();
  // Asked after the joins, since row 199 comes with the last round.
  EXPECT_TRUE(Tables().GetData("T0", 199));
}

TEST(DataList, NamesOfThings) {
  Tables().Parse("", "<idspace id='NatureORM'><r id='2' name='ATK' NameCN='攻击'/></idspace>");
  Tables().Parse("", "<idspace id='Card'><r id='30001' ItemName='Potion'/></idspace>");
  EXPECT_EQ(Tables().QueryPropIdByName("ATK"), 2);
  EXPECT_EQ(Tables().QueryPropIdByName("DEF"), 0);
  EXPECT_EQ(Tables().QureyPropNameById(2), "ATK");
  // The ways of failing differ: an unknown name gives id 0, an unknown id gives this text, and
  // QueryName has a text of its own for a property and an empty one for an unknown type.
  EXPECT_EQ(Tables().QureyPropNameById(3), "Not Fount Property!");
  EXPECT_EQ(Tables().QueryName(ItemType::Property, 2), "攻击");
  EXPECT_EQ(Tables().QueryName(ItemType::Property, 3), "未开启");
  EXPECT_EQ(Tables().QueryName(ItemType::Item, 30001), "Potion");
  EXPECT_EQ(Tables().QueryName(static_cast<ItemType>(7), 1), "");
}

TEST(RapidXml, WalksElementsAndAttributes) {
  RapidXml::RapidXmlParser parser;
  parser.Load("<a/> <b x='1' y='4294967295' f='2.5'> text <c/><d/><c z='true'/></b>");
  auto b = parser.FirstNode("b");
  // The text between the elements isn't counted as a child. Sibling and attribute look-ups by name
  // skip others on the way: from the first c over d to the second, and from x over y to f.
  EXPECT_EQ(b.GetChildNodeCount(), 3);
  EXPECT_EQ(b.GetAttributeCount(), 3);
  EXPECT_TRUE(b.FirstNode("c").NextSibling("c").AttributeBool("z"));
  EXPECT_FALSE(b.FirstNode("c").NextSibling("c").NextSibling().IsValid());
  EXPECT_EQ(b.AttributeInt("x"), 1);
  EXPECT_EQ(b.FirstAttribute("y").GetUInt64(), 4294967295u);
  EXPECT_EQ(b.FirstAttribute().NextAttribute("f").GetFloat(), 2.5f);
  EXPECT_STREQ(b.Attribute("none"), "");
  parser.Dispose();
  EXPECT_FALSE(parser.FirstNode().IsValid());
}

TEST(DataList, AQueuedTableIsReadWhenAskedFor) {
  TempFolder temp;
  std::string rows;
  // Aaa has 19999 rows and Late has one, so Late may still be unread when it is asked for right
  // after InitResData. Its row must be there all the same.
  for (int i = 1; i < 20000; ++i) rows += "<row id=\"" + std::to_string(i) + "\" name=\"n\" />";
  Files::Write(temp.path + "/XML/Server/Aaa.xml", "<idspace id=\"Aaa\">" + rows + "</idspace>");
  Files::Write(temp.path + "/XML/Server/Late.xml", "<idspace id=\"Late\"><row id=\"1\" name=\"here\" /></idspace>");
  Resource::AddFolder(temp.path);
  DataListManager::inst.CustomParseXml = RapidXml::RapidXmlParser::CustomParseXML;
  ResManager::InitResData();
  EXPECT_EQ(DataListManager::inst.GetData("Late", 1).Name(), "here");
  // The errors are compared with the number before, so earlier ones don't matter. A table that is
  // nowhere gives null and one more error.
  int errors = LoggedErrors();
  EXPECT_FALSE(DataListManager::inst.GetDataList("Nowhere"));
  EXPECT_EQ(LoggedErrors(), errors + 1);
}
