/*
 * Checks the playing of clips from three sides: an animator driven by a controller of named
 * states, a plain animation component, and shipped models and figures. The controller tests share
 * one rig whose clips move a single arm along x, so that each expected position can be worked out
 * from time, length and end value. Frames are run by hand with a chosen time step, and the results
 * are read from the state, the arm's place or a component that records the calls it receives.
 */
#include "engine/world/animator.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/object.h"
#include "engine/templates/template.h"
#include "engine/world/figure.h"

namespace {
// Records what clip events call on it, in order, so a test can compare the whole sequence. Numbers
// are stored as text to share the one list; shine is a field for a clip to drive.
struct Hearer : Component {
  std::vector<std::string> heard;
  float shine = 0;
  void Step(std::string what) { heard.push_back(what); }
  void Count(int number) { heard.push_back(std::to_string(number)); }
  void Sound(std::string path) { heard.push_back(path); }
};
// Events and tracks name their targets by text, so a member has to be listed here to be reached by
// them.
COMPONENT(Hearer, shine, Step, Count, Sound)

Shared<Clip> Moving(float length, float to, bool loop = false) {
  // The arm goes from x 0 to the given end over the clip's length: Moving(0.5f, 8) has it at 4
  // after 0.25 s. Finish comes after the tracks are filled in.
  auto clip = base::Make<Clip>();
  clip->length = length;
  clip->loop = loop;
  clip->tracks.push_back({.target = "arm", .keys = {{0, 0, 0, 0}, {to, 0, 0, 0}}});
  clip->Finish();
  return clip;
}

// The members depend on their order: the arm needs its parent, the animator its object. The states
// are added before their clips, and std, added first, is the one an animator begins in.
struct Animated {
  Ptr<Object> object = Object::Make("body"), arm = Object::Make("arm", object);
  Ptr<Animator> animator = object->Add<Animator>();
  Shared<AnimationController> controller = AnimationController::Make();
  Animated() {
    for (auto* name : {"std", "run", "dead"}) controller->AddState(name);
    controller->SetClip("std", Moving(1, 0, true));
    controller->SetClip("run", Moving(0.5f, 8, true));
    controller->SetClip("dead", Moving(0.5f, 4));
    animator->SetController(controller);
  }
  float Time() { return animator->Current().normalisedTime; }
};
}  // namespace

TEST(Animator, TheStateBeingLeftIsCurrentUntilTheFadeIsOver) {
  Animated a;
  RunFrame(0.1);
  EXPECT_EQ(a.animator->Current().path, "Base Layer.std");
  // The fade is given as a share of the target's length, not in seconds: 0.4 of 0.5 s is 0.2 s,
  // which is two of the frames below.
  a.animator->CrossFade("run", 0.4f);  // 0.2 s of its 0.5
  EXPECT_FLOAT_EQ(a.animator->Current().length, 1);
  RunFrame(0.1);
  EXPECT_TRUE(a.animator->Current().IsName("std"));
  // After 0.1 s run is at 0.2 of its length, so its x is 8 * 0.2 = 1.6; std holds x at 0, and
  // equal weights give 0.8.
  EXPECT_NEAR(a.arm->LocalPosition().x, 0.8f, 1e-4);  // half way to 1.6
  RunFrame(0.1);
  EXPECT_EQ(a.animator->Current().hash, StateHash("Base Layer.run"));
  // The new state's time has been running since the fade began: 0.2 s of 0.5 s is 0.4, not 0.
  EXPECT_NEAR(a.Time(), 0.4f, 1e-4);
  // Unknown and empty names are ignored. Even a fade of length 0 takes effect with the next frame,
  // unlike Play, so run is still current right after the call.
  a.animator->CrossFade("nothing", 0);
  a.animator->CrossFade("", 0);
  a.animator->CrossFade("dead", 0);
  EXPECT_TRUE(a.animator->Current().IsName("run"));
  RunFrame(0.05);
  EXPECT_TRUE(a.animator->Current().IsName("dead"));
}

TEST(Animator, TimeGrowsPastTheEndOfEveryClip) {
  Animated a;
  a.animator->Play("dead", 0, 0.5f);
  EXPECT_FLOAT_EQ(a.Time(), 0.5f);  // at once
  for (int i = 0; i < 10; ++i) RunFrame(0.1);
  // Ten frames are 1 s, two lengths of the 0.5 s clip, on top of the 0.5 it began at.
  EXPECT_NEAR(a.Time(), 2.5f, 1e-3);
  EXPECT_FLOAT_EQ(a.arm->LocalPosition().x, 4);  // it holds its last frame
  a.animator->Play("dead", 0, 1);
  a.animator->speed = 0;
  RunFrame(0.1);
  EXPECT_FLOAT_EQ(a.Time(), 1);
  a.animator->speed = 1;
  a.controller->AddState("empty");  // a state without a clip must not hang either
  // The state was added after the controller had been given to the animator, so the controller is
  // set again before the state is played.
  a.animator->SetController(a.controller);
  a.animator->Play("empty");
  for (int i = 0; i < 13; ++i) RunFrame(0.1);
  EXPECT_GT(a.Time(), 1.25f);
}

TEST(Animator, BeginsAnewWhenShownAndKeepsItsPoseWhenDisabled) {
  Animated a;
  a.animator->Play("run", 0, 0.5f);
  // Applies the pose without letting time pass: half of run's way to 8 is 4.
  a.animator->Evaluate();
  EXPECT_FLOAT_EQ(a.arm->LocalPosition().x, 4);
  a.animator->SetEnabled(false);
  RunFrame(0.1);
  EXPECT_FLOAT_EQ(a.arm->LocalPosition().x, 4);
  a.animator->SetEnabled(true);
  // Enabling starts over in the first state, although run was playing when the animator was
  // disabled.
  EXPECT_TRUE(a.animator->Current().IsName("std"));
  // An override takes clips of its own without changing the controller it came from: run is 2 s
  // long here and stays 0.5 s there.
  auto own = a.controller->Override();
  own->SetClip("run", Moving(2, 1));
  EXPECT_FLOAT_EQ(own->ClipLength("run"), 2);
  EXPECT_FLOAT_EQ(a.controller->ClipLength("run"), 0.5f);
  EXPECT_FALSE(own->GetClip("fly"));
  a.animator->SetController(own);
  a.animator->Play("run");
  EXPECT_FLOAT_EQ(a.animator->Current().length, 2);
  Destroy(a.arm);
  RunFrame(0.1);  // nothing is left to move
}

TEST(Animator, EachMomentOfAClipFiresOnce) {
  Animated a;
  auto hearer = a.object->Add<Hearer>();
  auto clip = Moving(0.4f, 1, true);
  // The events are deliberately out of order, and one names a method that Hearer lacks; that one
  // must pass without a trace. Finish is called again because the clip has changed since Moving
  // finished it.
  clip->events = {{0.3f, "Step", std::string("left")}, {0, "Count", 7}, {0.1f, "Unknown", {}}};
  clip->Finish();
  a.controller->SetClip("run", clip);
  a.animator->Play("run");
  RunFrame(0.05);
  RunFrame(0.05);
  EXPECT_EQ(hearer->heard, std::vector<std::string>({"7"}));
  // Time goes from 0.1 s to 0.9 s in one step, passing 0.3, 0.4, 0.7 and 0.8. A long frame must
  // therefore fire the events of each round it crosses, in order.
  RunFrame(0.8);  // twice round
  EXPECT_EQ(hearer->heard, std::vector<std::string>({"7", "left", "7", "left", "7"}));
  hearer->heard.clear();
  // 0.9 of 0.4 s is 0.36 s, already behind the event at 0.3 s; the frame then ends at 0.37 s,
  // before the loop's next start.
  a.animator->Play("run", 0, 0.9f);  // jumps over "left"
  RunFrame(0.01);
  EXPECT_TRUE(hearer->heard.empty());
}

TEST(Animation, PlaysItsClipWhenEnabledAndDrivesFields) {
  auto o = Object::Make("o");
  // Hidden while it is put together, so that the clip is in place when the component is enabled
  // and begins to play by itself.
  o->SetActive(false);
  auto hearer = o->Add<Hearer>();
  auto animation = o->Add<Animation>();
  auto clip = base::Make<Clip>();
  clip->length = 1;
  clip->tracks.push_back({.kind = Clip::Kind::Field, .component = "Hearer", .field = "shine", .keys = {{0}, {10}}});
  animation->clip = clip;
  animation->AddClip(Moving(2, 1), "move");
  EXPECT_FLOAT_EQ(animation->Length("move"), 2);
  EXPECT_FLOAT_EQ(animation->Length("other"), 0);
  EXPECT_FALSE(animation->Playing());
  o->SetActive(true);
  RunFrame(0.5);
  EXPECT_FLOAT_EQ(hearer->shine, 5);
  // 1.1 s is past the end of a clip that does not loop: the field keeps the last key's value, 10,
  // and playing ends.
  RunFrame(0.6);
  EXPECT_FLOAT_EQ(hearer->shine, 10);
  EXPECT_FALSE(animation->Playing());
}

TEST(Figure, HasItsNamedPlacesAndCanBeCopied) {
  Resource::AddShippedContent();
  auto hero = Figure::Dress("hero_1", nullptr);
  ASSERT_TRUE(hero);
  auto hand = hero->object->FindDeep("Dummy_WeaponR");
  ASSERT_TRUE(hand && hand->FindDeep("sword_1"));
  EXPECT_GT(hand->Position().x, 0.1f);  // the right hand, when one looks along z
  auto animator = hero->object->Get<Animator>();
  EXPECT_TRUE(animator->Current().IsName("std"));
  animator->Play("run", 0, 0.3f);
  animator->Evaluate();
  auto copy = Copy(hero->object, nullptr);
  EXPECT_EQ(copy->ChildCount(), hero->object->ChildCount());  // its parts are not made twice
  // Both are put at the start of the same state, and a frame of no length poses them. Equal hand
  // positions then show that the copy moves its own bones.
  copy->Get<Animator>()->Play("std");
  animator->Play("std");
  RunFrame(0);
  EXPECT_NEAR(Distance(copy->FindDeep("Dummy_WeaponR")->Position(), hand->Position()), 0, 1e-4);
  EXPECT_FALSE(Figure::Dress("nobody", nullptr));
}

TEST(Model, ItsClipsCallForSounds) {
  Resource::AddShippedContent();
  auto hero = Instantiate("Character/knight_m/knight_m", nullptr);
  auto hearer = hero->Add<Hearer>();
  auto animator = hero->Get<Animator>();
  animator->SetController(hero->GetBelow<Figure>()->GetModel()->Controller());
  animator->Play("atk3");
  RunFrame(0.1);
  EXPECT_TRUE(hearer->heard.empty());
  // The sound is due between 0.1 s and 0.2 s. The two further seconds below must not bring it
  // again.
  RunFrame(0.1);
  EXPECT_EQ(hearer->heard, (std::vector<std::string>{"Battle/skill/slash"}));
  RunFrame(2);
  EXPECT_EQ(hearer->heard.size(), 1u);
}

TEST(Model, DamagedFilesAreRefused) {
  Resource::AddShippedContent();
  std::string bytes;
  ASSERT_TRUE(Resource::Read("Models/slime.glb", bytes));
  EXPECT_TRUE(Model::Read(bytes));
  for (std::size_t i = 0; i < 200; ++i) {  // must throw or give a whole model, never read outside
    // The first twenty rounds cut the file short, from nothing up to 19/20 of it. The others keep
    // its length and change one byte among the first 8000 at most; the mask is 1 to 100, never 0,
    // so the byte really differs.
    std::string bad = i < 20 ? bytes.substr(0, bytes.size() * i / 20) : bytes;
    if (i >= 20) bad[(i * 7919) % std::min<std::size_t>(bad.size(), 8000)] ^= static_cast<char>(1 + i % 100);
    try {
      Model::Read(bad);
    } catch (const std::exception&) {}
  }
}
