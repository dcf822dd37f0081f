/*
 * Tests a zone from loading to play: what is ready once the player has entered, how fingers on the
 * world become walking, targets or steering, how closed areas open, and what character materials
 * are told. OnMap brings a map up in the order the game needs. Steered adds the screens and a
 * component that handles requests and input in each frame, so a fed touch takes effect only when a
 * frame runs. Most touch tests press, let time pass and then release, because the length of the
 * press and what happens during it decide the outcome.
 */
#include <gtest/gtest.h>

#include "actors/own_way.h"
#include "actors/zone.h"
#include "app/zone_touch.h"
#include "config/cfg.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/draw/renderer.h"
#include "engine/draw/shader.h"
#include "engine/platform/input_device.h"
#include "engine/platform/sound.h"
#include "engine/world/figure.h"
#include "features/quests/quest_manager.h"
#include "hud/panel_joystick.h"
#include "net/messages/quests.h"
#include "player/joystick.h"
#include "scene/decal_shadow.h"
#include "scene/map_manager.h"
#include "scene/set_top_camera.h"
#include "scene/shader_mananger.h"
#include "scene/sound.h"
#include "scene/vek_game_camera.h"
#include "ui/message_box.h"
#include "ui/ui.h"

namespace {

struct OnMap : Zone {
  // LoadMap comes first because it sets the scene name that is loaded next. Loading takes several
  // frames, and OnEnterZone and GetMeshTriangle have to wait until the scene is done.
  explicit OnMap(int id) {
    SOUND::Init();
    MapManager::LoadMap(id);
    auto scene = Scene::Load(MapManager::currentSceneName, SceneMode::Add);
    while (!scene->done) Frame();
    MapManager::OnEnterZone();
    MapManager::GetMeshTriangle();
  }
};

TEST(ZoneScene, IsPreparedForThePlayer) {
  OnMap zone(1);
  EXPECT_EQ(MapManager::currentSceneName, "Town");
  EXPECT_TRUE(MapManager::IsTown());
  EXPECT_FALSE(MapManager::InPVPMap());
  EXPECT_FALSE(MapManager::CheckJoinTeam());
  EXPECT_EQ(VekGameCamera::inst().mainCamera->far, 200);
  EXPECT_EQ(Scene::Find("SOUND")->AllBelow<SoundSource>().back()->Clip()->Name(), "Town");
  EXPECT_TRUE(MapManager::IsWalkable({0, 0, 3}));
  EXPECT_GE(MapManager::GetPath({0, 3}, {9, 10})->size(), 2u);
  auto& map = SetTopCamera::inst();
  // mapstart is the corner with the small x and the large y, so on the way to mapend x grows while
  // y falls.
  EXPECT_LT(map.mapstart.x, -10);
  EXPECT_GT(map.mapstart.y, 10);
  EXPECT_GT(map.mapend.x, map.mapstart.x);
  EXPECT_LT(map.mapend.y, map.mapstart.y);

  MapManager::LoadMap(4711);  // unknown: nothing of the old zone is left
  EXPECT_FALSE(MapManager::IsTown());
  // Entering must also work when the map is unknown and there is no scene to prepare.
  MapManager::OnEnterZone();
  EXPECT_EQ(MapManager::currentSceneName, "");
}

// A finger on the world, and what the zone does every frame.
struct Steered : OnMap {
  Steered() : OnMap(1) {
    PrepareScreens();
    Object::Make("zone frame")->Add<Step>();
  }
  static Vector2 Pixel(Vector3 place) { return VekGameCamera::inst().mainCamera->WorldToScreen(place).XY(); }
  void Touch(TouchPhase phase, Vector2 pixel, int finger = 1) {
    InputDevice::FeedTouch(finger, phase, pixel);
    Frame();
  }
  // The finger first lies still for half a second, because a fresh press may yet become a tap and
  // steers nothing. Only then does it move by push, which gives the direction. It stays down
  // afterwards, so the caller has to end the touch.
  void HoldStick(Vector2 pixel, Vector2 push, int finger = 1) {
    PLAYER::DisableJoystick(false);
    Touch(TouchPhase::Began, pixel, finger);
    Run(0.5f);
    Touch(TouchPhase::Moved, pixel + push, finger);
    Run(0.1f);
  }
  struct Step final : Component {
    void Frame() override {
      // Requests are handled before the input of the same frame.
      NET::GAME_REQ::Process(Time::Frame());
      ProcessInput();
    }
  };
};

TEST(ZoneScene, ATapSendsThePlayerThere) {
  Steered zone;
  // The goal lies on the ground and is turned into its pixel, so the tap has to lead back to the
  // same place. Three seconds are enough for the walk.
  const Vector3 goal(2, 0, 2);
  zone.Touch(TouchPhase::Began, zone.Pixel(goal));
  zone.Touch(TouchPhase::Ended, zone.Pixel(goal));
  zone.Run(3);
  EXPECT_NEAR(Distance(zone[zone.Me].View_Pos(), goal), 0, 0.3f);
}

TEST(ZoneScene, AThumbThatOnlyLayThereTapsNothingBehindAWindow) {
  Steered zone;
  PLAYER::DisableJoystick(false);
  zone.Spawn(20, {2, 2});
  zone.Run(0.5f);
  const Vector3 begin = zone[zone.Me].View_Pos();
  // Both pixels are taken once and stay right for all four rounds, because the player, whom the
  // test expects not to move, keeps the view in place. The 0.4 aims at the body instead of the
  // feet.
  const Vector2 ground = zone.Pixel({3, 0, 0}),
                somebody = zone.Pixel(zone[20].object->Position() + Vector3(0, 0.4f, 0));
  // Four rounds: ground or actor under the thumb, each with the window still open at the release
  // or closed again before it. In all of them the window that opened during the press must cancel
  // the tap.
  for (const Vector2 thumb : {ground, somebody})
    for (const bool isClosedAgain : {false, true}) {
      zone.Touch(TouchPhase::Began, thumb);
      // The press alone already notes the actor under it; whether it becomes the target is decided
      // at the release.
      EXPECT_EQ(bool(PLAYER::input_target_actor), thumb == somebody);
      const Ref<IPanel> window = UI::MessageBox("opened by the other thumb");
      zone.Run(0.5f);
      if (isClosedAgain) window->SetVisible(false);
      zone.Run(0.5f);
      zone.Touch(TouchPhase::Ended, thumb);
      zone.Run(1);
      EXPECT_EQ(zone[zone.Me].View_Pos(), begin);
      EXPECT_FALSE(zone[zone.Me].TargetInfo);
      EXPECT_FALSE(PLAYER::UsingJoystick());
      // A closed message box is destroyed and its Ref turns false, so only a box that is still
      // open is closed here.
      if (window) window->SetVisible(false);
      zone.Run(0.5f);
    }
}

TEST(ZoneScene, TouchingTheRestingStickSelectsNobodyBeneathIt) {
  Steered zone;
  const Vector2 stick(160, 152), beside(280, 152);
  // nudge is how far the finger has slid by the time it lifts, and seconds is how long it lies.
  // The rows cover a short tap, a long press with a small slide, and a tap and a wide slide on the
  // hidden stick. The last row lands 120 pixels beside the stick and is the only one that may
  // select.
  const struct {
    Vector2 pixel, nudge;
    float seconds;
    bool isHidden, isHeard;  // hidden: just used, and it comes back
  } touches[] = {{stick, {}, 0, false, false},
                 {stick, {15, 0}, 0.5f, false, false},
                 {stick, {}, 0, true, false},
                 {stick, {60, 0}, 0, true, false},
                 {beside, {}, 0, false, true}};
  for (const auto& [pixel, nudge, seconds, isHidden, isHeard] : touches) {
    PLAYER::DisableJoystick(!isHidden);
    const Ray finger = VekGameCamera::inst().mainCamera->ScreenRay(pixel);
    // Follows the ray down to height 0.4, so that the actor's chest lies exactly under the finger.
    // From a height of 10.4 with direction.y -0.5 the distance is (0.4 - 10.4) / -0.5 = 20, and
    // 10.4 - 20 * 0.5 = 0.4.
    const Vector3 chest = finger.At((0.4f - finger.origin.y) / finger.direction.y);
    zone.Spawn(20, {chest.x, chest.z});
    zone.Run(0.5f);
    zone.Touch(TouchPhase::Began, pixel);
    // Without this the test would prove nothing: somebody really is beneath the finger, on the
    // stick as well as beside it.
    ASSERT_TRUE(PLAYER::input_target_actor);
    zone.Run(seconds);
    zone.Touch(TouchPhase::Ended, pixel + nudge);
    EXPECT_EQ(bool(zone[zone.Me].TargetInfo), isHeard) << pixel.x;
    zone.Run(1);
    EXPECT_TRUE(UI::GetPanel<Panel_Joystick>()->IsVisible());
    // Target and actor go before the next round, which spawns number 20 again at another place.
    zone[zone.Me].SetTarget(nullptr);
    CharacterManager::RemoveActor(20);
  }
}

TEST(ZoneScene, AHeldFingerSteersWithTheJoystick) {
  Steered zone;
  PLAYER::DisableJoystick(false);
  const Vector2 finger(300, 200);
  zone.Touch(TouchPhase::Began, finger);
  // Right after the press it could still be a tap, so steering begins only when the finger has
  // stayed down for a while.
  EXPECT_FALSE(PLAYER::UsingJoystick());
  zone.Run(1);
  ASSERT_TRUE(PLAYER::UsingJoystick());
  const Vector3 before = zone[zone.Me].View_Pos();
  zone.Touch(TouchPhase::Moved, finger + Vector2(0, -60));  // towards the camera
  zone.Run(1);
  const Vector3 way = zone[zone.Me].View_Pos() - before;
  EXPECT_LT(way.x, -0.5f);
  // The camera looks along the diagonal of the ground, so towards it means equally far along -x
  // and +z. A way of x -1.4 and z 1.4 passes, while z 1.1 is 0.3 off and fails.
  EXPECT_NEAR(way.x, -way.z, 0.2f);
  zone.Touch(TouchPhase::Ended, finger);
  zone.Run(3);
  EXPECT_FALSE(PLAYER::UsingJoystick());
}

constexpr Vector2 LeftThumb(300, 200), Towards(0, -60), Away(0, 60);

TEST(ZoneScene, ALaterTapWinsOverAThumbOnTheStick) {
  // The thumb stays on the stick in both rounds. Following a quest ends the steering although the
  // thumb is still down, and only a new movement of the thumb takes it back.
  for (const bool steersAnew : {true, false}) {
    Steered zone;
    zone.HoldStick(LeftThumb, Towards);
    ASSERT_TRUE(PLAYER::IsSteering());
    PLAYER::FollowQuest(Make<Quest>());
    zone.Run(0.5f);
    EXPECT_FALSE(PLAYER::IsSteering());
    // From LeftThumb + Towards to LeftThumb + Away is a jump of 120 pixels, a clear new push.
    if (steersAnew) zone.Touch(TouchPhase::Moved, LeftThumb + Away);
    zone.Run(0.1f);
    EXPECT_EQ(PLAYER::IsSteering(), steersAnew);
    PLAYER::SetOutFor(Make<Quest>());
    zone.Frame();
    zone.Receive(PKS_ZC_PLAY_WRAP{.instanceID = Zone::Me});
    // The server's answer starts the journey only if the player isn't steering again: with
    // steersAnew the state must not be WRAP, without it it must be.
    EXPECT_EQ(zone[Zone::Me].CurState() == CharacterState::WRAP, !steersAnew);
    zone.Touch(TouchPhase::Ended, LeftThumb);
  }
}

TEST(ZoneScene, ARestingThumbDoesntBlockOtherFingers) {
  Steered zone;
  const Vector2 right(900, 200);
  // The right finger lies down first and for a whole second, so it has had every chance to claim
  // the stick before the left thumb arrives.
  zone.Touch(TouchPhase::Began, right, 2);
  zone.Run(1);
  zone.HoldStick(LeftThumb, Towards);
  EXPECT_TRUE(PLAYER::IsSteering());
  const Vector3 before = zone[zone.Me].View_Pos();
  zone.Run(0.5f);
  EXPECT_LT(zone[zone.Me].View_Pos().x, before.x - 0.5f);
  zone.Touch(TouchPhase::Ended, LeftThumb);
  zone.Touch(TouchPhase::Ended, right, 2);
}

TEST(ZoneScene, TakesThePlayerToSomebodyElsewhere) {
  OnMap zone(1);
  auto& me = zone[zone.Me];
  // StartMoveToNpc takes its goal from these two fields, so they are set before the call. Map 2
  // isn't the current one, hence a journey instead of a walk.
  MapManager::TargetMapID = 2;
  MapManager::TargetNPCName = "Mayor";
  MapManager::StartMoveToNpc();
  EXPECT_EQ(PLAYER::WrapToWorldMapIndex, 2);
  EXPECT_EQ(PLAYER::autoPFTarget, "Mayor");
  EXPECT_EQ(me.CurState(), CharacterState::WRAP);
  EXPECT_EQ(me.Info->WrapInfo, Actor_Info::QuestWrapStatus::Start);

  MapManager::StartTipTimer();
  EXPECT_TRUE(MapManager::clearPackTip);
  // The tip holds for about five seconds; 5.1 lies just behind its end.
  zone.Run(5.1f);
  EXPECT_FALSE(MapManager::clearPackTip);
}

TEST(ClosedAreas, OpenWhenTheirMonstersAreDead) {
  Zone zone;
  // Area 2 has two corners instead of four, and area 4 has a count that is no number. Areas 1 and
  // 3 remain and become entries 0 and 1 of LimitList.
  zone.Table(R"(<idspace id='ZoneLimitArea'><r id='9' LimitCnt='4'
    AreaPos1='0:0|4:0|0:4|4:4' AreaKill1='Slime:2|Wolf:1'
    AreaPos2='0:0|4:0'         AreaKill2='Slime:2|Wolf:1'
    AreaPos3='10:0|14:0|10:4|14:4' AreaKill3='Slime:2'
    AreaPos4='20:0|24:0|20:4|24:4' AreaKill4='Slime:x|Wolf:1'/></idspace>)");
  MapManager::ReadLimitInfo(9);
  ASSERT_EQ(MapManager::LimitList.Count(), 2) << "only the damaged ones are left out";
  // The height of 9 doesn't count, and the edge at x = 4 still belongs to the area; 4.1 is
  // outside.
  EXPECT_TRUE(MapManager::IsInLimitArea({4, 9, 0}));
  EXPECT_FALSE(MapManager::IsInLimitArea({4.1f, 0, 0}));
  // The numbers are the monsters still to be killed; with all of them at 0 the first area no
  // longer holds anybody back.
  for (auto& [monster, left] : MapManager::LimitList[0].DestMonsterInfo) left = 0;
  EXPECT_FALSE(MapManager::IsInLimitArea({2, 0, 2}));
  EXPECT_TRUE(MapManager::IsInLimitArea({12, 0, 2})) << "one condition alone is never met";
  // The table has no row 1, so this reading must also drop the areas of row 9.
  MapManager::ReadLimitInfo(1);
  EXPECT_FALSE(MapManager::IsNeedLimit());
}

TEST(ModelShaders, GlowWhenHitAndAreToldOnlyWhatTheyRead) {
  Zone zone;
  auto& me = zone[zone.Me];
  me.sm->BindRenderer();
  zone.Frame();
  ASSERT_FALSE(me.sm->Renderers.empty());
  auto material = me.sm->Renderers.front()->OwnMaterial();
  EXPECT_EQ(material->ShaderName(), "VekCharacterShader");
  EXPECT_EQ(material->Float("_hitglow"), 1);
  // This shader doesn't read the value, so the material must not carry it.
  EXPECT_FALSE(material->Has("_2DCamVP"));
  EXPECT_TRUE(Shader::Find("VekEffect/3D/Additive(3D)").Reads("_RangeMinH"));
  me.sm->StartHitGlow();
  // The glow reaches the material with the next frame: 1 at rest, 3 after a hit, and 1 again
  // within 0.2 seconds.
  zone.Frame();
  EXPECT_EQ(material->Float("_hitglow"), 3);
  EXPECT_EQ(material->Colour("_hitcolor"), Color(1, 0.5f, 0.5f));
  zone.Run(0.2f);
  EXPECT_EQ(material->Float("_hitglow"), 1);

  auto figure = me.mObject->GetBelow<Figure>();
  EXPECT_TRUE(figure->castsShadow);
  // Despite its name this only stops the figure from casting; the figure stays, and BindShadow
  // switches it on again.
  me.DestroyShadow();
  EXPECT_FALSE(figure->castsShadow);
  me.BindShadow();
  EXPECT_TRUE(figure->castsShadow);
  CFG::isEnableDecalShadow = false;
  CharacterManager::BindDecalShadow();
  EXPECT_FALSE(figure->castsShadow) << "switched off in the settings";
}

}  // namespace
