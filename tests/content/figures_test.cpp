/*
 * Holds the tables under content/XML against the models, clips, sounds and effects that they name.
 * EachRow hands the rows of one table to a test, which builds a path or key from the cells and
 * looks for what it leads to. Tests that load through Resource add the content folder first. A
 * renamed model, a shortened clip or a new row can therefore fail here without any change to code.
 */
#include <pugixml.hpp>

#include "engine/platform/resource.h"
#include "engine/templates/template.h"
#include "engine/world/figure.h"
#include "engine/world/model.h"
#include "project_folder.h"

// Reads the file directly, without DataListManager, and takes just the elements called row. If the
// file can't be read, the ASSERT leaves this function alone and the calling test goes on with no
// rows from it.
static void EachRow(const char* table, const std::function<void(const pugi::xml_node&)>& use) {
  pugi::xml_document document;
  ASSERT_TRUE(document.load_file((ProjectFolder() + "/content/XML/" + table + ".xml").c_str()));
  for (const auto row : document.child("idspace").children("row")) use(row);
}

// Whatever a table wants to show in the world can be made.
TEST(Content, EveryKindOfActorHasAFigure) {
  Resource::AddFolder(ProjectFolder() + "/content");
  const auto stage = Object::Make("Stage");
  const auto make = [&](const std::string& path) {
    const auto made = Instantiate(path, stage);
    EXPECT_TRUE(made && made->GetBelow<Figure>() && made->GetBelow<Figure>()->GetModel()) << path;
  };
  EachRow("Client/Action", [&](const pugi::xml_node& row) {
    const std::string name = row.attribute("name").value();
    // The name stands twice in the path: boar gives "Character/boar/boar".
    make("Character/" + name + "/" + name);
  });
  EachRow("Client/Job", [&](const pugi::xml_node& row) {
    make(std::string("Character/player/head/head") + row.attribute("head").value());
  });
  // From ItemType to the place on the head. The card's id ends the path, so a card 123 of ItemType
  // 6 must have "Character/player/head/head123". Cards of another Type or ItemType are passed
  // over.
  const std::map<std::string, std::string> headgear{{"6", "head/head"}, {"7", "headmiddle/headmiddle"}};
  EachRow("Server/Card", [&](const pugi::xml_node& row) {
    const auto place = headgear.find(row.attribute("ItemType").value());
    if (std::string_view(row.attribute("Type").value()) == "1" && place != headgear.end())
      make("Character/player/" + place->second + row.attribute("id").value());
  });
  // Pets and mounts may share a model; the set has each one made once.
  std::set<std::string> models;
  EachRow("Server/Pet", [&](const pugi::xml_node& row) { models.insert(row.attribute("Model").value()); });
  EachRow("Server/PetMounts", [&](const pugi::xml_node& row) { models.insert(row.attribute("Model").value()); });
  for (const std::string& model : models) make("Character/player/pet/Pet_" + model + "/Pet_" + model);
}

// A monster's hit shows while it strikes, not when it stands there again. Bosses strike in three ways.
TEST(Content, MonstersHitWhileTheyStrike) {
  Resource::AddFolder(ProjectFolder() + "/content");
  std::map<std::string, float> moments;  // "boar hitDelay": a share of the attack's time; "4010 HoldTime": seconds
  std::map<std::string, std::string> clips;
  EachRow("Client/Action", [&](const pugi::xml_node& row) {
    for (const char* column : {"hitDelay", "hitDelay2"})
      moments[row.attribute("name").value() + std::string(" ") + column] = row.attribute(column).as_float();
  });
  EachRow("Server/Skill", [&](const pugi::xml_node& row) {
    const std::string id = row.attribute("id").value();
    moments[id + " HoldTime"] = row.attribute("HoldTime").as_float();
    clips[id] = row.attribute("AnimationName").value();
  });
  EachRow("Server/Monster", [&](const pugi::xml_node& row) {
    const std::string type = row.attribute("type").value(), skill = row.attribute("Skill").value();
    if (row.attribute("Race").value() == std::string("Box")) return;
    // The factor 0.001 turns thousandths into seconds, and the share in hitDelay is taken of nine
    // tenths of that. With a BasicASPD of 2000 and a hitDelay of 0.5, the blow falls at 1.8 * 0.5
    // = 0.9 seconds.
    const float blow = row.attribute("BasicASPD").as_float() * 0.001f * 0.9f;
    const auto expect = [&](const std::string& name, float moment) {
      // The hit must fall within the first 70 percent of the clip. For a clip of 1.5 seconds that
      // is before 1.05, so the 0.9 of the example above would pass.
      constexpr float BackAtEase = 0.7f;
      const auto clip = Resource::Load<Model>("Models/" + type)->FindClip(name);
      ASSERT_TRUE(clip) << type << " " << name;
      EXPECT_GT(moment, 0) << type << " " << name;
      EXPECT_LT(moment, clip->length * BackAtEase) << type << " " << name;
    };
    // A type without a row in Client/Action gets 0 from the map and fails the test for a moment
    // above 0, so a missing row is noticed too.
    expect("atk1", blow * moments[type + " hitDelay"]);
    if (row.attribute("IsBoss").as_int() != 1) return;
    expect("atk2", blow * moments[type + " hitDelay2"]);
    // Looks before reading, because the index operator would add an empty clip name for an unknown
    // skill. A boss whose Skill has no row is passed over here.
    if (clips.contains(skill)) expect(clips[skill], moments[skill + " HoldTime"]);
  });
}

// A fallen boar doesn't get up again before it goes, nor does a burst chest close its lid.
TEST(Content, MonstersStayAsTheyFell) {
  Resource::AddFolder(ProjectFolder() + "/content");
  EachRow("Server/Monster", [](const pugi::xml_node& row) {
    const std::string type = row.attribute("type").value();
    const auto clip = Resource::Load<Model>("Models/" + type)->FindClip("dead");
    ASSERT_TRUE(clip) << type;
    // One track that ends on another key than it began with is enough. If all of them came back to
    // their first key, the monster would be standing again at the end. Each track looked at needs
    // at least one key.
    EXPECT_TRUE(std::ranges::any_of(clip->tracks, [](auto& track) { return track.keys.front() != track.keys.back(); }))
        << type;
  });
}

// Blows, deaths, skills and the effects that come with them: each names a sound that is there.
TEST(Content, FightsAreHeard) {
  Resource::AddFolder(ProjectFolder() + "/content");
  const auto expect = [](const std::string& sound, const std::string& whose) {
    EXPECT_TRUE(Resource::Exists("Sound/" + sound + ".ogg")) << whose << " sounds like \"" << sound << '"';
  };
  for (const char* table : {"Client/Job", "Server/Monster", "Server/Pet"})
    EachRow(table, [&](const pugi::xml_node& row) {
      const std::string who = std::string(table) + " " + row.attribute("name").value();
      // A sound for the blow is required: an empty cell leads to "Battle/hit/", for which there is
      // no name of a file. The two sounds below may be left empty.
      expect(std::string("Battle/hit/") + row.attribute("AtkSound").value(), who);
      for (const char* moment : {"DeadSound", "StartSound"})
        if (const std::string sound = row.attribute(moment).value(); !sound.empty()) expect(sound, who);
    });
  for (const char* player : {"knight", "mage", "archer"})
    for (const char* sex : {"_m", "_f"}) {
      const std::string who = std::string(player) + sex;
      // The third attack must have its sound as the first event, with the name as text; an
      // argument of another type makes std::get throw.
      const auto clip = Resource::Load<Model>("Models/" + who)->FindClip("atk3");
      ASSERT_FALSE(clip->events.empty()) << who;
      EXPECT_EQ(clip->events[0].operation, "Sound");
      expect(std::get<std::string>(clip->events[0].argument), who);
    }
  int effects = 0;
  for (const std::string& file : Resource::Files("Effect")) {
    pugi::xml_document effect;
    // Files that aren't readable XML are skipped, and effects without a sound are allowed.
    if (!effect.load_file((ProjectFolder() + "/content/" + file).c_str())) continue;
    if (const auto sound = effect.document_element().attribute("sound")) expect(sound.value(), file), ++effects;
  }
  // Without this the test would pass if the folder gave no files at all or the attribute had
  // another name.
  EXPECT_GT(effects, 10);
}

// A touched picture of a buff tells more than its name.
TEST(Content, EveryBuffThatShowsSaysWhatItDoes) {
  EachRow("Server/Buff", [](const pugi::xml_node& row) {
    const std::string says = row.attribute("description").value(), name = row.attribute("Caption").value();
    // Buffs that don't show may lack a description. For the others, a copy of the caption isn't
    // enough.
    if (row.attribute("IsVisible").as_int() == 1) EXPECT_TRUE(!says.empty() && says != name) << name;
  });
}
