#include "engine/core/scene.h"

#include "engine/core/frame.h"
#include "engine/platform/resource.h"
#include "engine/templates/template.h"

namespace {
// Brings the scenes A and B, as an archive that has just been opened does.
class Scenes final : public Resource::Source {
  bool Exists(std::string_view file) const override { return file == "Scene/A.xml" || file == "Scene/B.xml"; }
  bool Read(std::string_view file, std::string& bytes) const override {
    bytes =
        R"(<Object><Object name="Stage" active="false"/><Object name="Stage"><Object name="Door"/></Object></Object>)";
    return Exists(file);
  }
  std::vector<std::string> Files(std::string_view) const override { return {}; }
};
std::string LoadNow(const std::string& name, SceneMode mode = SceneMode::Replace) {
  auto load = Scene::Load(name, mode);
  EXPECT_FALSE(load->Done());
  RunFrame(1.0 / 30);
  EXPECT_TRUE(load->Done());
  return load->error;
}
}  // namespace

TEST(Scene, ReplacesAllThatIsNotKept) {
  Ref<Object> old = Object::Make("old"), kept = Object::Make("kept");
  Ref<Object> below = Object::Make("below", kept);
  Scene::Keep(kept);
  EXPECT_NE(LoadNow("A"), "");  // nobody has it yet
  EXPECT_TRUE(old);
  EXPECT_EQ(Scene::Current(), "");

  Resource::AddSource(std::make_shared<Scenes>());
  EXPECT_EQ(LoadNow("A"), "");
  EXPECT_FALSE(old);
  EXPECT_TRUE(below);
  EXPECT_EQ(Scene::Current(), "A");
  EXPECT_TRUE(Scene::Find("Stage/Door"));  // the first active one of that name
  Ref<Object> made = Object::Make("made");

  EXPECT_EQ(LoadNow("B", SceneMode::Add), "");  // beside the running one, and ends with it
  EXPECT_EQ(Scene::Current(), "A");
  EXPECT_TRUE(made);
  EXPECT_TRUE(Scene::Find("B"));
  EXPECT_EQ(LoadNow("A"), "");
  EXPECT_FALSE(made);
  EXPECT_FALSE(Scene::Find("B"));
}

TEST(Template, MayComeLater) {
  EXPECT_FALSE(Instantiate("Scene/A", nullptr));
  Resource::AddSource(std::make_shared<Scenes>());
  EXPECT_TRUE(Instantiate("Scene/A", nullptr));
}
