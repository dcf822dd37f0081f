/*
 * Tests keepers of named values: DataObject, filled by hand or from a table row; XMLData, which
 * saves an object to a file and loads it again; and MetaData, a list with one value for each key.
 */
#include "config/data_object.h"
#include "config/data_list_manager.h"
#include "config/data_store.h"
#include "temp_folder.h"

TEST(DataObject, ValuesOfEveryKind) {
  DataObject bag;
  bag.Set("SPD", 320);
  EXPECT_EQ(bag.GetFloat("SPD"), 320);
  EXPECT_EQ(bag.GetString("SPD"), "320");
  bag.Set("x", 2.9f);
  // Fractions are cut toward zero, so -2.9 gives -2 and not -3.
  EXPECT_EQ(bag.GetInt("x"), 2);
  bag.Set("x", -2.9f);
  EXPECT_EQ(bag.GetInt("x"), -2);
  EXPECT_EQ(bag.GetString("none"), "");
  auto own = Make<Property>("hp", 5);
  bag.Set(own);
  // The bag holds the property itself, not a copy, so a later change shows.
  own->value = 6;
  EXPECT_EQ(bag.GetInt("hp"), 6);
}

TEST(DataObject, BeginsAsARow) {
  DataListManager::inst.Parse("", "<idspace id='T'><r id='4' name='n' SPD=' 450 '/></idspace>");
  Row row = DataListManager::inst.GetData("T", 4);
  DataObject bag = row.CreateObject();
  EXPECT_TRUE(bag.properties.Empty());
  bag.Init(row);
  EXPECT_EQ(bag.id, 4);
  EXPECT_EQ(bag.GetInt("SPD"), 450);
  EXPECT_EQ(bag.GetString("SPD"), "450");
  EXPECT_ANY_THROW(bag.Init(row));
}

namespace {
struct Save {
  int level = 1;
  float speed = 0;
  bool open = false;
  std::string name;
  // Saving and loading both go by these names.
  void Fields(XMLFields& f) {
    f("level", level);
    f("speed", speed);
    f("open", open);
    f("name", name);
  }
};
}  // namespace

TEST(DataStore, ObjectsInFiles) {
  TempFolder folder;
  EXPECT_FALSE(XMLData<Save>("save", "Extern").GetData());
  XMLData<Save>("save", "DB").SaveData({7, 0.1f, true, "<a & b> "});
  // "DB" and "0" lead to the same file. Case counts: "Extern" is accepted, "extern" throws.
  auto back = XMLData<Save>("save", "0").GetData();
  EXPECT_EQ(back->level, 7);
  EXPECT_EQ(back->speed, 0.1f);
  EXPECT_TRUE(back->open);
  EXPECT_EQ(back->name, "<a & b> ");
  EXPECT_ANY_THROW(XMLData<Save>("save", "extern"));

  MetaData<int>::AddMetadata("a", 1);
  MetaData<int>::AddMetadata("a", 2);
  EXPECT_EQ(MetaData<int>::GetList(), (std::vector{2}));
  EXPECT_EQ(MetaData<int>::GetMetadata("b"), nullptr);
}
