/*
 * Starts tweens on an object in a test world, lets frames pass and checks the values reached and
 * when the finished event comes. Handlers and a waiting routine on the mover append words to one
 * shared string, so its content shows both what fired and in which order. Reading that string
 * through the fixture empties it, and a test has to read it before the next step it wants to judge
 * alone. Delay, curve, repeat and handlers are set on the tween after it was begun, before the
 * frames that need them.
 */
#include "engine/core/tween.h"

#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/templates/template.h"
#include "engine/widgets/widget.h"
#include "world.h"

namespace {
std::string g_tweened;

struct Mover : Component {
  void Log(const char* what) { g_tweened += what; }
  void OnEnd() { Log("end "); }
  void Chain() {
    Log("chain ");
    Tween::Position(object, 0.1f, {50, 0, 0})->finished += Bind(this, &Mover::OnEnd);
  }
  Routine Waits(float seconds) {
    co_await Seconds(static_cast<double>(seconds));
    Log("wait ");
  }
};

struct Tweening : testing::Test {
  World world;
  Ptr<Object> object = world.NewObject("box");
  Ptr<Mover> mover = object->Add<Mover>();
  std::string Log() { return std::exchange(g_tweened, ""); }
  float X() { return object->LocalPosition().x; }
};
}  // namespace

TEST_F(Tweening, EndsWithAWaitOfTheSameLength) {
  for (float seconds : {0.1f, 0.2f, 0.3f, 0.7f, 1.0f, 0.05f}) {
    // The round before left the box at 33.3, where a new tween would have nothing to move.
    object->ResetLocal();
    Tween::Position(object, seconds, {33.3f, 0, 0})->finished += Bind(mover.Get(), &Mover::OnEnd);
    mover->Start(mover->Waits(seconds));
    int frames = 0;
    // Stops at the first word, so "end wait " below proves that both came in the same frame, the
    // tween's first. The limit of 99 ends the loop if neither comes; the longest round needs 30.
    while (g_tweened.empty() && frames < 99) {
      world.Frame();
      ++frames;
    }
    EXPECT_EQ(Log(), "end wait ") << seconds;
    // A frame is 1/30 s and a part of one counts whole: 0.05 s is 1.5 frames, so 2. The 0.001
    // keeps a rounding error in the product from adding a frame.
    EXPECT_EQ(frames, static_cast<int>(std::ceil(seconds * 30 - 0.001f)));
    EXPECT_EQ(X(), 33.3f);
  }
}

TEST_F(Tweening, ANewOneReplacesTheOldOne) {
  Tween::Position(object, 1, {90, 0, 0})->finished += Bind(mover.Get(), &Mover::OnEnd);
  world.Run(0.5f);
  EXPECT_NEAR(X(), 45, 4);
  // Takes the place of the tween above, whose handler must not be called any more: "end " may come
  // only from the tween that Chain begins inside the finished event.
  Tween::Position(object, 0, {7, 0, 0})->finished += Bind(mover.Get(), &Mover::Chain);
  EXPECT_EQ(X(), 7);  // at once
  EXPECT_EQ(Log(), "");
  world.Frame();
  EXPECT_EQ(Log(), "chain ");
  world.Run(0.2f);
  EXPECT_EQ(Log(), "end ");
  EXPECT_EQ(X(), 50);

  // Begun again in every frame it still gets nearer, but never there.
  for (int i = 0; i < 20; ++i) {
    Tween::Position(object, 0.2f, {100, 0, 0});
    world.Frame();
  }
  EXPECT_GT(X(), 90);
  EXPECT_LT(X(), 100);
}

TEST_F(Tweening, RestsWhileHiddenAndPlaysBothWays) {
  auto tween = Tween::Position(object, 1, {90, 0, 0});
  tween->delay = 0.5f;
  world.Run(0.5f);
  EXPECT_LT(X(), 4);
  world.Run(0.5f);
  object->SetActive(false);
  // Hidden time must not count: half a second of movement is done and half is left, which the 0.6
  // s further down covers.
  world.Run(3);
  EXPECT_NEAR(X(), 45, 4);
  auto copy = Copy(object, nullptr);  // what code has begun isn't copied
  copy->SetActive(true);
  object->SetActive(true);
  world.Run(0.6f);
  EXPECT_EQ(X(), 90);
  EXPECT_NEAR(copy->LocalPosition().x, 45, 4);
  EXPECT_FALSE(tween->IsEnabled());

  tween->PlayBackward();
  // Bound after the forward run has ended, so the single "end " belongs to the backward run.
  tween->finished += Bind(mover.Get(), &Mover::OnEnd);
  world.Run(0.3f);
  tween->SetEnabled(false);
  // If these 3 s counted while the tween is disabled, X would already be 0.
  world.Run(3);
  EXPECT_NEAR(X(), 90, 20);
  tween->SetEnabled(true);
  world.Run(1.5f);
  EXPECT_EQ(X(), 0);
  EXPECT_EQ(Log(), "end ");

  tween->repeat = Repeat::PingPong;
  tween->delay = 0;
  tween->PlayForward();
  // One second there, one back and half of the next way there: 45 again.
  world.Run(2.5f);
  EXPECT_NEAR(X(), 45, 4);
  Destroy(tween);
  world.Run(0.2f);
  EXPECT_NEAR(X(), 45, 4);
}

TEST_F(Tweening, ChangesWidgetsAndFollowsAnchors) {
  auto widget = object->Add<Widget>();
  // Three kinds of tween run on one object at once, and none replaces another.
  Tween::Alpha(object, 0.1f, 0.3f);
  Tween::Width(object, 0.1f, 33);
  Tween::Rotation(object, 0.1f, {0, 0, 350})->curve = Curve({{0, 0}, {0.5f, 1}});
  world.Frame();
  EXPECT_GT(object->LocalEuler().z, 180);  // the short way
  world.Run(0.2f);
  EXPECT_EQ(widget->Alpha(), 0.3f);
  EXPECT_EQ(widget->Width(), 33);
  EXPECT_NEAR(object->LocalEuler().z, 350, 0.01f);

  auto target = world.NewObject("target");
  auto tween = TweenTransform::Begin(object, 1, nullptr, target);
  tween->parentWhenFinished = true;
  world.Run(0.5f);
  // The target moves at half time; the tween has to end at its new place, so X within the new
  // parent is 0.
  target->SetLocalPosition({500, 0, 0});
  world.Run(0.6f);
  EXPECT_EQ(object->Parent(), target);
  EXPECT_NEAR(X(), 0, 0.01f);
}
