/*
 * Checks the life of objects, components and routines: the order of hooks, hiding, destroying,
 * copying and waiting. Small components write to a shared log or count what reaches them, and
 * frames of a thirtieth of a second are run by hand. Much of it concerns changes made from inside
 * a running call, such as an object that hides itself or a routine that restarts itself.
 */
#include "engine/core/object.h"

#include "base/log.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/templates/template.h"

namespace {
// Shared by the tests, so each one that compares it empties it first or takes its content out.
std::string g_log;

struct Teller : Component {
  void Created() override { g_log += object->name + "+ "; }
  void Enabled() override { g_log += object->name + "on "; }
  void Disabled() override { g_log += object->name + "off "; }
  void Started() override { g_log += object->name + "start "; }
  void Destroyed() override { g_log += object->name + "- "; }
};
// Counts frames in steps and everything else in stars, so that a number tells how far a routine
// came. The two references serve the copying test.
struct Counter : Component {
  int steps = 0, stars = 0;
  Ref<Object> link;
  Ref<Teller> teller;
  void Frame() override { ++steps; }
  void Add() { ++stars; }
  void Set(int n) { stars = n; }
  // The first star comes inside Start, before any wait; each further one needs 0.2 s, or six
  // frames.
  Routine Stars(int n) {
    for (int i = 0; i < n; ++i) {
      ++stars;
      co_await Seconds(0.2);
    }
  }
  Routine Outer(bool* gone) {
    // Lives in the routine's frame, so its destructor shows when that frame is torn down, even in
    // the middle of a nested wait.
    struct Guard {
      bool* flag;
      ~Guard() { *flag = true; }
    } guard{gone};
    co_await Stars(100);
  }
  Routine WaitsInVain() {
    // False twice, then it throws at the third asking, so the star after it must not come.
    co_await Until([frames = 0]() mutable { return ++frames > 2 ? throw std::runtime_error("gone") : false; });
    ++stars;
  }
  Routine Awaits(std::shared_ptr<Operation> operation) {
    co_await operation;
    ++stars;
  }
  Routine HidesItself() {
    // Hiding stops the routine while it is running. It still goes on to its next wait, which gives
    // the one star, and ends there.
    object->SetActive(false);
    ++stars;
    co_await NextFrame();
    stars += 1000;
  }
  // Each round stops the routine it is itself running in and starts its successor under the same
  // name. From depth 3 four rounds add a star each, and the innermost adds 1000: 1004.
  Routine RestartsItself(int depth) {
    if (depth) {
      Stop("r");
      Start("r", RestartsItself(depth - 1));
    }
    ++stars;
    // A condition that already holds does not wait for a frame, so the total is there as soon as
    // Start returns. A stopped round ends here instead.
    co_await Until([] { return true; });
    stars += 1000;  // only the last one, never stopped, comes here
  }
};
COMPONENT(Teller)
COMPONENT(Counter, steps, stars, link, teller, Add, Set)

// Looks for its rows while it is being made, and makes their Created run by that.
struct Host : Component {
  int rows = 0;
  void Created() override;
};
// Adds components to its own object from within Created, so the object's list grows while hooks
// are being run over it.
struct HostedRow : Component {
  void Created() override {
    for (int i = 0; i < 5; ++i) object->Add<Teller>();
  }
  void Destroyed() override { g_log += object->GetAbove<Host>() ? "host there " : "alone "; }
};
// Defined down here because the search needs HostedRow to be complete.
void Host::Created() { rows = static_cast<int>(object->AllBelow<HostedRow>().size()); }
COMPONENT(Host)
COMPONENT(HostedRow)

void Frames(int frames) {
  for (int i = 0; i < frames; ++i) RunFrame(1.0 / 30);
}
}  // namespace

TEST(Object, RunsHooksInOrder) {
  auto a = Object::Make("a");
  a->Add<Teller>();
  auto b = Object::Make("b", a);
  b->SetActive(false);
  b->Add<Teller>();
  // b was hidden when its Teller was added: it is created, but not enabled.
  EXPECT_EQ(std::exchange(g_log, ""), "a+ aon b+ ");
  b->SetActive(true);
  Frames(1);
  EXPECT_EQ(std::exchange(g_log, ""), "bon astart bstart ");
  a->SetActive(false);
  a->Get<Teller>()->SetEnabled(false);
  a->SetActive(true);
  // a's Teller is switched off while its object is hidden, so it has nothing to report, and
  // showing a again enables b alone.
  EXPECT_EQ(std::exchange(g_log, ""), "aoff boff bon ");
  Ref<Object> ref = b;
  Destroy(a);
  // a was already disabled and gets no second off; b goes through off before it is destroyed.
  EXPECT_EQ(g_log, "a- boff b- ");
  EXPECT_FALSE(ref);
}

TEST(Object, StartsLaterWhenItWasHiddenBeforeItsFirstFrame) {
  auto counter = Object::Make("a")->Add<Counter>();
  counter->object->SetActive(false);
  Frames(2);
  counter->object->SetActive(true);
  Frames(2);
  // The hidden frames do not count, but the component must still begin once it is shown.
  EXPECT_EQ(counter->steps, 2);
}

TEST(Object, MayDestroyItselfInsideItsOwnCall) {
  auto row = Object::Make("row");
  auto counter = row->Add<Counter>();
  Ref<Counter> ref = counter;
  Destroy(row);
  EXPECT_FALSE(ref);
  // The Ptr keeps the destroyed component's memory valid, so a method that destroyed its own
  // object can run on; starting routines or delayed calls on it has no effect.
  counter->Start(counter->Stars(1));  // ignored
  counter->After(0, Bind(counter.Get(), &Counter::Add));
  EXPECT_EQ(counter->stars, 0);
  // A Ref made after the destruction is empty too, though the Ptr it is made from is not.
  EXPECT_FALSE(Ref<Counter>(counter));
  Frames(2);
}

TEST(Object, HostsAndRowsFindEachOtherFromBeginningToEnd) {
  auto host = Object::Make("host");
  Object::Make("row", host)->Add<HostedRow>();
  host->Add<Host>();
  auto copy = Copy(host, nullptr);
  EXPECT_EQ(copy->Get<Host>()->rows, 1);
  g_log = "";
  Destroy(copy);
  EXPECT_NE(g_log.find("host there"), std::string::npos) << g_log;
}

TEST(Object, AChildGivenToADestroyedObjectIsDestroyedToo) {
  auto row = Object::Make("row");
  Destroy(row);
  Ref<Object> late = Object::Make("late", row);
  Frames(1);
  EXPECT_FALSE(late);
}

TEST(Object, KeepsItsLayerForAnUnknownName) {
  auto o = Object::Make("o");
  // An unknown name gives a number that SetLayer ignores, so the object stays on UI.
  o->SetLayer(LayerNumber("UI"));
  o->SetLayer(LayerNumber("Nothing"));
  EXPECT_EQ(o->Layer(), Layer::UI);
}

TEST(Object, RemovesOneComponentAndFindsTheNext) {
  auto o = Object::Make("o");
  auto first = o->Add<Counter>(), second = o->Add<Counter>();
  EXPECT_EQ(o->Get<Counter>(), first);
  // The component alone goes; its object and the second counter live on and answer calls by name.
  Destroy(Ptr<Component>(first));
  EXPECT_EQ(o->Get<Counter>(), second);
  Call(o, "Add");
  EXPECT_EQ(second->stars, 1);
  Frames(2);
  EXPECT_EQ(second->steps, 2);
  EXPECT_EQ(o->Components().size(), 1u);
}

TEST(Object, KeepsItsPlaceUnderAnotherParent) {
  auto parent = Object::Make("parent");
  parent->SetLocal({1, 2, 3}, Quaternion::Euler(0, 90, 0), {2, 2, 2});
  auto child = Object::Make("child");
  child->SetPosition({5, 0, 0});
  child->SetParent(parent);
  EXPECT_NEAR(Distance(child->Position(), {5, 0, 0}), 0, 1e-5);
  // The child keeps its place, turn and size in the world, so under a parent scaled by 2 its own
  // scale becomes 0.5.
  EXPECT_NEAR(child->LocalScale().x, 0.5f, 1e-6);
  EXPECT_NEAR(child->Rotation().ToEuler().y, 0, 1e-3);
  // A scale of 0 cannot be undone; ToLocal must still not divide 0 by 0.
  parent->SetLocalScale({0, 1, 1});
  EXPECT_FALSE(std::isnan(parent->ToLocal({1, 1, 1}).x));
  parent->SetParent(child);  // would close a ring: nothing happens
  EXPECT_EQ(child->Parent(), parent);
}

TEST(Object, TurnsAsTheCameraDoes) {
  // A positive turn about y leads from z towards x, with sin 30 = 0.5; a positive one about x
  // looks down.
  Vector3 v = Quaternion::Euler(0, 30, 0) * Vector3(0, 0, 1);
  EXPECT_NEAR(v.x, 0.5f, 1e-5);
  EXPECT_LT((Quaternion::Euler(20, 0, 0) * Vector3(0, 0, 1)).y, 0);
  // Angles come back between 0 and 360. At a pitch of 90 turn and roll share an axis, so the
  // answer expected is the one with roll 0.
  for (Vector3 e : {Vector3(10, 200, 30), Vector3(350, 5, 0), Vector3(90, 40, 0)}) {
    Vector3 back = Quaternion::Euler(e).ToEuler();
    EXPECT_NEAR(Distance(back, e), 0, 0.05f);
  }
  Vector3 f = Vector3(1, 2, 3).Normalised();
  EXPECT_NEAR(Distance(Quaternion::Look(f) * Vector3(0, 0, 1), f), 0, 1e-4);
}

TEST(Routine, WaitsAndEndsWithItsObject) {
  auto c = Object::Make("o")->Add<Counter>();
  auto task = c->Start("stars", c->Stars(3));
  EXPECT_EQ(c->stars, 1);
  Frames(6);
  EXPECT_EQ(c->stars, 2);
  c->Stop("stars");
  EXPECT_TRUE(task->ended);
  bool gone = false;
  c->Start(c->Outer(&gone));
  Frames(1);
  EXPECT_FALSE(gone);
  c->object->SetActive(false);
  // Hiding the object destroys the outer routine together with the one it waits for.
  EXPECT_TRUE(gone);
  c->stars = 0;
  EXPECT_TRUE(c->Start(c->Stars(1))->ended);  // hidden: nothing runs
  c->object->SetActive(true);
  c->Start(c->HidesItself());
  // Showing the object again does not revive the routine that ended when it was hidden.
  c->object->SetActive(true);
  Frames(2);
  EXPECT_EQ(c->stars, 1);
  c->stars = 0;
  c->Start("r", c->RestartsItself(3));
  EXPECT_EQ(c->stars, 1004);
}

TEST(Routine, ResumesInTheNextFrameAtTheEarliest) {
  struct Quick : Operation {
    // Done from the start, yet an operation is looked at in the next frame first, unlike a
    // condition given to Until.
    bool Done() const override { return true; }
  };
  auto c = Object::Make("o")->Add<Counter>();
  c->Start(c->Awaits(std::make_shared<Quick>()));
  EXPECT_EQ(c->stars, 0);
  Frames(1);
  EXPECT_EQ(c->stars, 1);
}

TEST(Routine, EndsWhenItsWaitFails) {
  // Static, as the sink captures nothing and may outlive the test.
  static int errors = 0;
  AddLogSink([](LogLevel, std::string_view) { ++errors; });
  auto c = Object::Make("o")->Add<Counter>();
  auto task = c->Start(c->WaitsInVain());
  Frames(5);
  EXPECT_TRUE(task->ended);
  EXPECT_EQ(c->stars, 0);
  // One message, not one for each of the frames left: a failed wait is not asked again.
  EXPECT_EQ(errors, 1);
}

TEST(Routine, DelayedCallsComeOnHiddenObjects) {
  auto c = Object::Make("o")->Add<Counter>();
  // 0.1 s is three frames. Unlike routines, delayed calls go on while the object is hidden, and so
  // does the delayed Destroy below, which leaves the object alive for two frames.
  c->After(0.1, Bind(c.Get(), &Counter::Add));
  c->object->SetActive(false);
  Frames(3);
  EXPECT_EQ(c->stars, 1);
  Destroy(c->object, 0.1);
  Ref<Counter> ref = c;
  Frames(2);
  EXPECT_TRUE(ref);
  Frames(1);
  EXPECT_FALSE(ref);
}

TEST(Copy, TurnsReferencesToItsOwnParts) {
  auto root = Object::Make("root");
  auto part = Object::Make("part", root);
  auto outside = Object::Make("outside");
  auto c = root->Add<Counter>();
  c->stars = 7;
  c->link = part;
  c->teller = part->Add<Teller>();
  g_log = "";
  // References to parts inside the copied tree must lead to the copy's parts. The option leaves
  // the copy hidden, so its Teller is created but not enabled.
  auto copy = Copy(root, outside, {.switchedOff = true});
  EXPECT_EQ(copy->name, "root(Clone)");
  auto d = copy->Get<Counter>();
  EXPECT_EQ(d->stars, 7);
  EXPECT_EQ(d->link, copy->Find("part"));
  EXPECT_EQ(d->teller->object, copy->Find("part"));
  EXPECT_EQ(g_log, "part+ ");
  EXPECT_TRUE(Call(copy, "Set", 3));
  EXPECT_FALSE(Call(copy, "Nothing"));
  EXPECT_EQ(d->stars, 3);
}
