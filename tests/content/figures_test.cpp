#include <pugixml.hpp>

#include "engine/platform/resource.h"
#include "engine/templates/template.h"
#include "engine/world/figure.h"
#include "project_folder.h"

// Whatever a table wants to show in the world can be made.
TEST(Content, EveryKindOfActorHasAFigure) {
  const std::string content = ProjectFolder() + "/content";
  Resource::AddFolder(content);
  const auto stage = Object::Make("Stage");
  const auto make = [&](const std::string& path) {
    const auto made = Instantiate(path, stage);
    EXPECT_TRUE(made && made->GetBelow<Figure>() && made->GetBelow<Figure>()->GetModel()) << path;
  };
  const auto rows = [&](const char* table, auto use) {
    pugi::xml_document document;
    ASSERT_TRUE(document.load_file((content + "/XML/" + table + ".xml").c_str()));
    for (const auto row : document.child("idspace").children("row")) use(row);
  };
  rows("Client/Action", [&](const pugi::xml_node& row) {
    const std::string name = row.attribute("name").value();
    make("Character/" + name + "/" + name);
  });
  rows("Client/Job", [&](const pugi::xml_node& row) {
    make(std::string("Character/player/head/head") + row.attribute("head").value());
  });
  const std::map<std::string, std::string> headgear{{"6", "head/head"}, {"7", "headmiddle/headmiddle"}};
  rows("Server/Card", [&](const pugi::xml_node& row) {
    const auto place = headgear.find(row.attribute("ItemType").value());
    if (std::string_view(row.attribute("Type").value()) == "1" && place != headgear.end())
      make("Character/player/" + place->second + row.attribute("id").value());
  });
  std::set<std::string> models;
  rows("Server/Pet", [&](const pugi::xml_node& row) { models.insert(row.attribute("Model").value()); });
  rows("Server/PetMounts", [&](const pugi::xml_node& row) { models.insert(row.attribute("Model").value()); });
  for (const std::string& model : models) make("Character/player/pet/Pet_" + model + "/Pet_" + model);
}
