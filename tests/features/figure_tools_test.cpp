// What figures can do beside being animated: layers in turn, heads that pose, poses, and the developer's lines.
#include "actors/zone.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/draw/mesh.h"
#include "engine/draw/renderer.h"
#include "engine/widgets/sprite.h"
#include "engine/world/animator.h"
#include "features/character/anima_layer_manager.h"
#include "features/character/photogenic_angle.h"
#include "features/chat/panel_chat_emoticon.h"
#include "features/skills/skill_bar.h"
#include "net/messages/chat.h"
#include "scene/vek_game_camera.h"

namespace {

// Layer n holds the arm at x = n.
struct Layered {
  Ptr<Object> body = Object::Make("body"), arm = Object::Make("arm", body);
  Ptr<Animator> animator = body->Add<Animator>();
  Layered() {
    auto controller = AnimationController::Make();
    // Each clip has a single key, so its pose is the same at any moment, and the arm's x alone
    // tells which layer is showing.
    for (int layer = 0; layer < 4; ++layer) {
      auto clip = base::Make<Clip>();
      clip->length = 1;
      clip->tracks.push_back({.target = "arm", .keys = {{static_cast<float>(layer), 0, 0, 0}}});
      clip->Finish();
      controller->AddState("hold", std::to_string(layer), layer);
      controller->SetClip(std::to_string(layer), clip);
    }
    animator->SetController(controller);
  }
  float Arm() {
    // Evaluated by hand, so the pose can be read without a frame of the world having to pass.
    animator->Evaluate();
    return arm->LocalPosition().x;
  }
};

struct Line {
  Vector3 from, to;
  Color colour;
};
// Reads the lines back from the mesh they are drawn with. Each takes eight vertices: the first two
// lie on either side of its start and the next two on either side of its end, so their averages
// are the end points. If nothing has been drawn yet, the list is empty.
std::vector<Line> DebugLines() {
  std::vector<Line> lines;
  auto drawn = Scene::Find("Debug lines");
  if (!drawn) return lines;
  const Mesh& mesh = *drawn->Get<MeshRenderer>()->GetMesh();
  auto& corner = mesh.Vertices();
  for (std::size_t i = 0; i < corner.size(); i += 8)
    lines.push_back({(corner[i] + corner[i + 1]) * 0.5f, (corner[i + 2] + corner[i + 3]) * 0.5f, mesh.Colours()[i]});
  return lines;
}

}  // namespace

TEST(AnimationLayers, ShowByTheirWeight) {
  Layered figure;
  // Layer 2 at a quarter of its weight moves the arm from 0 to 0.25 * 2 = 0.5. The negative weight
  // and the layer that doesn't exist must change nothing.
  for (auto [layer, weight] : {std::pair{0, 0.f}, {1, 0.f}, {2, 0.25f}, {3, -1.f}, {9, 1.f}})
    figure.animator->SetLayerWeight(layer, weight);
  EXPECT_FLOAT_EQ(figure.Arm(), 0.5f);
  // Switching the figure off and on again must not reset its weights.
  figure.body->SetActive(false);
  figure.body->SetActive(true);
  EXPECT_FLOAT_EQ(figure.Arm(), 0.5f);
}

TEST(AnimationLayers, TakeTheirTurns) {
  // Each entry gives layer, time, whether it may change and whether it is very long. In "waiting
  // costs time", layer 1 ends during the second second and leaves one at rest; layer 2 has by then
  // used 2 of its 4.5 seconds, shows in the third and fourth and is over in the fifth.
  const struct {
    const char* what;
    std::vector<LayTime> asked;
    const char* shown;  // after each second
  } cases[] = {
      {"one ends with its time", {{1, 2.5f, true, false}}, "11000"},
      {"a very long one stays", {{1, 1, true, true}}, "11111"},
      {"unless it may not change", {{1, 2.5f, false, true}}, "11000"},
      {"one that may change gives way", {{1, 9, true, false}, {3, 1.5f, true, false}}, "30000"},
      {"waiting costs time", {{1, 1.5f, false, false}, {2, 4.5f, true, false}}, "10220"},
      {"who waits too long is forgotten", {{1, 2.5f, false, false}, {2, 2, true, false}}, "11000"},
      {"a very long one waits for ever", {{1, 2.5f, false, false}, {2, 1, true, true}}, "11022"},
  };
  for (auto& [what, asked, wanted] : cases) {
    Layered figure;
    AnimaLayerManager layers(figure.animator);
    for (auto& one : asked) layers.SetLayer(one.layer, one.time, one.mayChange, one.veryLong);
    std::string shown;
    for (int second = 0; second < 5; ++second) {
      layers.OnUpdateLayerTime(1);
      // The arm's x is the number of the layer on show, so five seconds give five digits, with 0
      // for the base layer.
      shown += std::to_string(static_cast<int>(figure.Arm()));
    }
    EXPECT_EQ(shown, wanted) << what;
  }
}

TEST(DebugLines, ShowAHeadBeforeAndAfterItsTurn) {
  World world;
  VekGameCamera::inst().mainCamera = Object::Make("camera")->Add<Camera>();
  auto head = Object::Make("head", Object::Make("body"))->Add<photogenicAngle>();
  head->debugMode = true;
  world.Frame();
  const auto lines = DebugLines();
  ASSERT_EQ(lines.size(), 6u);
  EXPECT_NEAR((lines[0].to - Vector3(0, 0.1f, 0)).Length(), 0, 1e-5);
  EXPECT_NEAR((lines[2].to - Vector3(-0.1f, 0, 0)).Length(), 0, 1e-5);
  EXPECT_NEAR((lines[4].to - head->object->Position() - head->object->Forward() * 0.1f).Length(), 0, 1e-5);
  EXPECT_EQ(std::pair(lines[0].colour.r, lines[3].colour.r), std::pair(0.5f, 1.f));
  head->debugMode = false;
  world.Frame();
  EXPECT_TRUE(DebugLines().empty());
}

TEST(DebugLines, OutlineTheFanOfTheChosenSkill) {
  Zone zone;
  zone.Table(R"(<idspace id="Skill"><r id="1" CastRange="2" Pan="180"/></idspace>)");
  // There is no skill 404 in the table, and then nothing is drawn.
  PLAYER::selectSkill = 404;
  Actor::TestPan();
  EXPECT_TRUE(DebugLines().empty());
  PLAYER::selectSkill = 1;
  Actor::TestPan();
  const auto lines = DebugLines();
  ASSERT_EQ(lines.size(), 5u);
  EXPECT_NEAR((lines[0].to - lines[0].from).Length(), 2, 1e-4);
  // A fan of 180 degrees opens 90 to either side. Its edges are as long as the range of 2, so
  // their ends lie 2 + 2 = 4 apart.
  EXPECT_NEAR((lines[1].to - lines[3].to).Length(), 4, 1e-4) << "its edges point away from each other";
}

TEST(Poses, ATapOnTheirRowAsksForThem) {
  Zone zone;
  zone.PrepareScreens();
  const Row cheer = DataListManager::inst.GetData("Pose", 2);
  // The row is made outside its panel and therefore bound by hand. The id 2 of the table's row has
  // to come back in the request.
  auto row = UI::CreateListItem<ListItem_Pose>(zone.ui.object, {});
  row->Bind(cheer);
  zone.Run(1);
  EXPECT_EQ(row->object->GetBelow<Sprite>()->SpriteName(), cheer.GetString("SpriteName"));
  Part(row->object).Click();
  EXPECT_EQ(zone.Sent<PKS_CZ_POSE>().value().pose_id, 2);
  zone.Receive(PKS_ZC_POSE{.character_instance_id = 1, .pose_id = 2});
  Part(row->object).Click();
  EXPECT_FALSE(zone.Sent<PKS_CZ_POSE>()) << "too soon";
}
