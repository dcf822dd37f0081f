/*
 * Checks where ResManager finds resources and how long it keeps them. The fixture packs archives
 * into a temporary folder, and rows in two tables say which archive holds a name and which others
 * it needs. A source in memory stands for the files shipped with the program. The tests load by
 * name, then look at which archives are open and what is left after unloading. The last one covers
 * the lists of what is loaded ahead of a scene.
 */
#include "resources/res_manager.h"

#include <thread>

#include "config/data_list_manager.h"
#include "engine/platform/archive.h"
#include "engine/templates/template.h"
#include "engine/templates/template_index.h"
#include "resource_files.h"
#include "resources/preload_manager.h"
#include "temp_folder.h"

namespace {
struct Assets : testing::Test {
  TempFolder folder;
  ResourceFiles& shipped = ResourceFiles::Use();
  // Makes an archive with a single file in it. "UI/a" is written to Resource/UI/a.orvel below the
  // folder, and ResManager then knows it as "Resource/UI/a".
  void Write(const std::string& name, const std::string& path, const std::string& text) {
    Files::Write(folder.path + "/Resource/" + name + ".orvel", Archive::Pack({{path, text}}));
  }
  void Table(const std::string& rows, const char* name) {
    DataListManager::inst.Parse("", std::string("<idspace id=\"") + name + "\">" + rows + "</idspace>");
  }
  // Gives "none" instead of null, so that a missing text can be compared like any other. The path
  // has no extension; the type asked for leads to the .txt file.
  static std::string Text(std::string_view path) {
    auto asset = ResManager::ResLoad<TextAsset>(path);
    return asset ? asset->text : "none";
  }
};
}  // namespace

TEST_F(Assets, ComeFromTheirArchiveElseFromTheProgram) {
  Write("UI/a", "UI/Text/Hello.txt", "from an archive");
  Write("UI/c", "UI/Text/Shared.txt", "shared");
  Table(R"(<row id="1" name="UI/Text/Hello" bundlePath="UI/a"/><row id="2" name="UI/Text/Gone" bundlePath="UI/x"/>)",
        "AllResource");
  // UI/a needs UI/b, which needs UI/c. No archive is written for UI/b, yet the chain is followed
  // past it to UI/c.
  Table(R"(<row id="1" name="UI/a" depands="UI/b"/><row id="2" name="UI/b" depands="UI/c"/>
           <row id="3" name="UI/c" depands=""/>)",
        "AssetDepands");
  // The table places this text in UI/x, which was never written, so the shipped copy has to step
  // in.
  shipped.files["UI/Text/Gone.txt"] = "shipped";
  EXPECT_EQ(Text("UI/Text/Hello"), "from an archive");
  EXPECT_TRUE(ResManager::GetBundleLoaded("Resource/UI/c"));  // the end of the chain
  EXPECT_FALSE(ResManager::GetBundleLoaded("Resource/UI/b"));
  EXPECT_EQ(Text("UI/Text/Gone"), "shipped");

  EXPECT_EQ(Text("UI/Text/Late"), "none");
  shipped.files["UI/Text/Late.txt"] = "late";
  EXPECT_EQ(Text("UI/Text/Late"), "none");  // what is missing is remembered …
  ResManager::UnLoadRes();
  EXPECT_EQ(Text("UI/Text/Late"), "late");  // … until the scene ends
}

TEST_F(Assets, LookUpsOpenArchivesAndTheSceneKeepsTheirAssets) {
  Write("Effect/new", "Effect/New.xml", R"(<Object tag="downloaded"/>)");
  Write("UI/new", "UI/Panel/Pets/Panel_New.xml", "<Object/>");
  Write("UI/text", "UI/Text/Hello.txt", "changed");
  Table(
      R"(<row id="1" name="Effect/New" bundlePath="Effect/new"/><row id="2" name="UI/Text/Hello" bundlePath="UI/text"/>
           <row id="3" name="UI/Panel/Pets/Panel_New" bundlePath="UI/new"/>)",
      "AllResource");
  // The same text is both shipped and in an archive; the archive's "changed" must win below.
  shipped.files["UI/Text/Hello.txt"] = "shipped";
  // From here on the engine's own look-ups, such as TemplateOf and Resource::Load, find what is in
  // archives too, not just calls to ResManager.
  ResManager::ServeAllLookUps();
  Ref<const Object> effect = TemplateOf("Effect/New");
  ASSERT_TRUE(effect);
  EXPECT_EQ(effect->tag, "downloaded");
  // The panel lies one folder deeper, in Pets, and is still found by its bare name.
  EXPECT_TRUE(HasTemplate(FindTemplate("UI/Panel/", "Panel_New")));
  // A Ref doesn't keep its target alive, so the text survives this line only because something
  // else holds it. UnLoadRes lets go of it, and the Ref turns null.
  Ref<TextAsset> text = Resource::Load<TextAsset>("UI/Text/Hello").Get();
  ASSERT_TRUE(text) << "nobody else holds it";
  EXPECT_EQ(text->text, "changed");

  ResManager::UnLoadRes();
  EXPECT_FALSE(text);
  EXPECT_FALSE(effect) << "a template would keep the assets that it names";
}

TEST_F(Assets, ZonesAndModelsComeFromTheirArchives) {
  Write("Zone/cave", "Scene/Cave.xml", "<Object/>");
  Write("Character/wolf", "Character/Wolf.xml", "<Object/>");
  Table(R"(<row id="1" name="Zone/Cave" bundlePath="Zone/cave"/>
           <row id="2" name="Character/Wolf" bundlePath="Character/wolf"/>)",
        "AllResource");
  ResManager::ServeAllLookUps();
  // The table calls the zone "Zone/Cave", while the file in its archive, and so the template, is
  // "Scene/Cave".
  EXPECT_TRUE(HasTemplate("Scene/Cave"));

  // Null means that there is nothing to read ahead: here no table row names an archive, and at the
  // end of the test the archive is already open.
  EXPECT_FALSE(ResManager::ReadAhead("Character/Shipped"));
  auto reading = ResManager::ReadAhead("Character/Wolf");
  ASSERT_TRUE(reading);
  while (!reading->Done()) std::this_thread::yield();
  EXPECT_TRUE(ResManager::GetBundleLoaded("Resource/Character/wolf"));
  EXPECT_FALSE(ResManager::ReadAhead("Character/Wolf"));
}

TEST_F(Assets, ArchivesOfOneSceneAreClosed) {
  for (const char* name : {"Sound/click", "UI/shop", "Character/wolf_anim"}) {
    Write(name, std::string(name) + ".txt", "x");
    ResManager::LoadBundle(std::string("Resource/") + name);
  }
  // Closes the archive of the shop panel but leaves those of sounds and of character animations
  // open. A file from a closed archive can't be found any more.
  ResManager::UnloadAsset();
  EXPECT_TRUE(ResManager::GetBundleLoaded("Resource/Sound/click"));
  EXPECT_TRUE(ResManager::GetBundleLoaded("Resource/Character/wolf_anim"));
  EXPECT_FALSE(ResManager::GetBundleLoaded("Resource/UI/shop"));
  EXPECT_FALSE(Resource::Exists("UI/shop.txt"));
  // Asking directly for an archive that isn't there throws, unlike a missing link in a chain of
  // needed archives, which is passed over.
  EXPECT_THROW(ResManager::LoadBundleSync("Resource/UI/nowhere"), std::runtime_error);
}

TEST_F(Assets, AreLoadedBeforeTheirScene) {
  // The list holds awkward cases on purpose: a name given twice, a base that doesn't exist, and a
  // slash that stands once at the end of the path and once at the start of the name. "Pre" with
  // "/B" must still lead to Pre/B.
  PreloadManager::Parse(R"(<SceneResource>
    <base name="common"><item name="A" type="text" path="Pre/"/><item name="A" type="Text" path="Other/"/></base>
    <preload name="Title" id="" base="common|unknown"><item name="/B" type="text" path="Pre"/>
      <item name="Pool" type="text" path="Pre/" poolName="p" preloadAmount="3" cullDespawned="true" cullAbove="1"
            cullDelay="2" cullMaxPerPass="4"/></preload>
    <preload name="X" id="4"/><preload name="Y" id="4"><item name="Y" type="text" path="Pre/"/></preload>
  </SceneResource>)");
  for (const char* file : {"Pre/A.txt", "Pre/B.txt", "Pre/Y.txt", "Pre/Pool.txt"}) shipped.files[file] = "here";
  // Looks only at what is already loaded. Pre/A has a file from the start and must still count as
  // absent until its scene is preloaded.
  auto loaded = [](const char* path) { return bool(ResManager::CheckExist(path, typeid(TextAsset))); };
  PreloadManager::ZoneID = 4;
  PreloadManager::StartPreload("Title");  // the zone decides; the later one of two counts
  EXPECT_TRUE(loaded("Pre/Y"));
  EXPECT_FALSE(loaded("Pre/A"));
  // The same call now loads the list named Title, because the first one used up the zone's number.
  PreloadManager::StartPreload("Title");
  EXPECT_TRUE(loaded("Pre/A"));
  EXPECT_TRUE(loaded("Pre/B"));
  // An item with a poolName is entered under Pools with its limits instead of being loaded here.
  EXPECT_FALSE(loaded("Pre/Pool"));
  EXPECT_EQ(PreloadManager::SceneResList().At("Title").Load.Pools.At("p")[0].CullMaxPerPass, 4);

  // Two bases of one name are refused, and the lists are replaced only once the whole text has
  // been read.
  EXPECT_THROW(PreloadManager::Parse(R"(<SceneResource><base name="a"/><base name="a"/></SceneResource>)"),
               std::invalid_argument);
  EXPECT_TRUE(PreloadManager::SceneResList().Contains("Title"));  // the old lists stay
}
