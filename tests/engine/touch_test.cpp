/*
 * Plays fingers and a mouse to the engine and compares the handlers' log with what should have
 * been heard. Events are fed to InputDevice and reach the objects when the world runs its frames,
 * so each test feeds, runs and then reads Log(), which empties the log. The first tests cover
 * order, depth, drags and buttons. The later ones deal with timing: taps that come too soon after
 * a screen has changed have to be ignored, above all where they would pay for something.
 */
#include "engine/controls/button.h"
#include "engine/controls/events.h"
#include "engine/controls/gestures.h"
#include "engine/controls/joystick.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/slide.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/cover.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/widget.h"
#include "engine/world/collider.h"
#include "world.h"

namespace {
std::string g_touched;

// Its handlers write down what they hear. It sits on the panel, above the boxes, where an
// operation bound by name is found.
struct Screen_ : Component {
  void OnBuy() { g_touched += "buy "; }
  void OnTap(Ptr<Object> o) { g_touched += o->name + ":tap "; }
  void OnPress(Ptr<Object>, bool down) { g_touched += down ? "press " : "release "; }
  void OnDrag(Ptr<Object>, Vector2 d) { g_touched += "drag" + std::to_string(static_cast<int>(d.x)) + " "; }
  void OnDrop(Ptr<Object> o, Ptr<Object> dragged) { g_touched += o->name + "<" + dragged->name + " "; }
  // The press handler is called for the press and the release; both hide the object.
  void HideMe(Ptr<Object> o, bool) { o->SetActive(false); }
};
COMPONENT(Screen_, OnBuy)

struct Hooked : Component {
  // Capitals come from the component's own hooks and words from the listeners, so one text shows
  // which of the two is called first.
  void Pressed(bool down) override { g_touched += down ? "P" : "R"; }
  void Clicked() override { g_touched += "C "; }
};
COMPONENT(Hooked)

struct Touching : testing::Test {
  World world;
  Ptr<Object> panel = MakePanel("screen", 1);
  Ptr<Screen_> screen = panel->Add<Screen_>();

  Ptr<Object> MakePanel(std::string name, int depth, Ptr<Object> parent = nullptr) {
    auto p = world.Make<DrawPanel>(std::move(name), parent);
    p->SetDepth(depth);
    return p->object;
  }
  // A box is 100 × 100 around its place, and place {0, 0} is the pixel {640, 360}. So a box at
  // {200, 0} is tapped at {840, 360}.
  Ptr<Widget> Box(std::string name, int depth, Vector3 place = {}, Ptr<Object> parent = nullptr) {
    auto w = world.Make<Widget>(std::move(name), parent ? parent : panel);
    w->SetDepth(depth);
    w->object->SetLocalPosition(place);
    w->object->Add<Collider>();
    return w;
  }
  // Boxes without a place all cover this point, so depth, distance and panel decide between them.
  std::string Top() {
    auto o = Pointer::ObjectAt({640, 360});
    return o ? o->name : "";
  }
  std::string Log() { return std::exchange(g_touched, ""); }
};
}  // namespace

TEST_F(Touching, ATapGivesPressReleaseAndClickInOrder) {
  auto box = Box("box", 0);
  box->object->Add<Hooked>();
  auto& listen = Listen(box);
  listen.press = Bind(screen.Get(), &Screen_::OnPress);
  listen.click += Bind(screen.Get(), &Screen_::OnTap);
  Part(box->object).Click();
  EXPECT_EQ(Log(), "Ppress Rrelease C box:tap ");
  // Taking both listeners away leaves the component's hooks, which do not depend on them.
  listen.click -= Bind(screen.Get(), &Screen_::OnTap);
  listen.press = nullptr;
  Part(box->object).Click();
  EXPECT_EQ(Log(), "PRC ");

  // The finger leaves the box: it gets the release, not the click.
  Vector2 at = Part(box->object).Pixel();
  // 300 to the side is well outside the box, which ends at 50.
  InputDevice::FeedTouch(3, TouchPhase::Began, at);
  InputDevice::FeedTouch(3, TouchPhase::Moved, at + Vector2(300, 0));
  InputDevice::FeedTouch(3, TouchPhase::Ended, at + Vector2(300, 0));
  world.Frame(3);
  EXPECT_EQ(Log(), "PR");

  // What hides in its press gets nothing more.
  listen.press = Bind(screen.Get(), &Screen_::HideMe);
  // The click is bound anew, so that a click after the hiding would show up in the log.
  listen.click = Bind(screen.Get(), &Screen_::OnTap);
  Part(box->object).Click();
  EXPECT_EQ(Log(), "P");
}

TEST_F(Touching, TheTopmostObjectGetsIt) {
  auto low = Box("low", 1), high = Box("high", 5);
  EXPECT_EQ(Top(), "high");
  low->SetDepth(5);
  EXPECT_EQ(Top(), "high");  // later in the tree
  low->object->SetLocalPosition({0, 0, -10});
  EXPECT_EQ(Top(), "low");  // nearer
  high->SetDepth(6);
  EXPECT_EQ(Top(), "high");

  auto above = MakePanel("above", 2);
  // The lowest depth and the greatest distance of all, yet it wins, since the panel's depth is
  // compared first.
  auto far = Box("far", -9, {0, 0, 100}, above);
  EXPECT_EQ(Top(), "far");  // a higher panel beats all of that

  far->SetEnabled(false);
  EXPECT_EQ(Top(), "high");
  far->SetEnabled(true);
  far->SetAlpha(0);
  EXPECT_EQ(Top(), "far");  // its own alpha does no harm …
  far->SetAlpha(1);
  above->Get<DrawPanel>()->SetAlpha(0);
  EXPECT_EQ(Top(), "high");  // … but one above it does
  above->Get<DrawPanel>()->SetAlpha(1);
  // The clip reaches from 450 to 550 to the right of the middle, so the point asked for is cut
  // off.
  above->Get<DrawPanel>()->SetClip({500, 0, 100, 100});
  above->Get<DrawPanel>()->SetClipping(true);
  EXPECT_EQ(Top(), "high");

  panel->SetActive(false);
  auto bare = world.NewObject("bare");
  // Large enough to lie under the point in any case. It is found while the panel is off and loses
  // to the box once the panel is back.
  bare->Add<Collider>()->SetSize({4000, 4000, 0});
  EXPECT_EQ(Top(), "bare");  // no widget: only when there is nothing else
  panel->SetActive(true);
  EXPECT_EQ(Top(), "high");
}

TEST_F(Touching, AFingerHeldOnACurtainTouchesTheWorldOnceItGoes) {
  auto curtain = Box("curtain", 1);
  // Lays a finger on the curtain, lets it rest, takes the curtain away, and tells whether the
  // touch has then passed to the world. While the curtain is up it must not.
  const auto isOnWorld = [&](float resting) {
    curtain->object->SetActive(true);
    InputDevice::FeedTouch(1, TouchPhase::Began, {640, 360});
    world.Run(resting);
    EXPECT_FALSE(Pointer::Find(1)->onWorld);
    curtain->object->SetActive(false);
    world.Run(0.1f);  // nobody serves the world yet
    const bool onWorld = Pointer::Find(1)->onWorld;
    // A touch handed to the world keeps this mark for as long as nobody has taken it up.
    EXPECT_EQ(Pointer::Find(1)->falls, onWorld);
    InputDevice::FeedTouch(1, TouchPhase::Ended, {640, 360});
    world.Run(1);
    return onWorld;
  };
  EXPECT_FALSE(isOnWorld(0.5f)) << "an ordinary window";
  curtain->object->Add<Curtain>();
  // Half a second of rest is long enough to count as holding; a tenth is a tap and stays with the
  // curtain.
  EXPECT_TRUE(isOnWorld(0.5f));
  EXPECT_FALSE(isOnWorld(0.1f)) << "a tap";
}

TEST_F(Touching, AThumbPushedOnACurtainSteersOnceItGoes) {
  auto curtain = Box("curtain", 1);
  curtain->object->Add<Curtain>();
  auto stick = world.NewObject("player")->Add<Joystick>();
  // Off until the curtain has gone, so the stick has to pick up a finger that was laid down and
  // moved long before.
  stick->SetEnabled(false);
  InputDevice::FeedTouch(1, TouchPhase::Began, {640, 360});
  world.Run(0.5f);
  InputDevice::FeedTouch(1, TouchPhase::Moved, {640, 500});
  world.Frame();
  curtain->object->SetActive(false);
  world.Run(0.5f);
  stick->SetEnabled(true);
  world.Frame();
  // The finger went up by 140 while the curtain was still there. The stick measures from where the
  // finger began, so this gives the full way up.
  EXPECT_EQ(stick->axis, Vector2(0, 1));
}

TEST_F(Touching, DragsAndDrops) {
  auto item = Box("item", 1, {-300, 0}), target = Box("target", 1, {300, 0});
  Listen(item).drag = Bind(screen.Get(), &Screen_::OnDrag);
  Listen(item).click = Bind(screen.Get(), &Screen_::OnTap);
  Listen(target).drop = Bind(screen.Get(), &Screen_::OnDrop);
  // The way from -300 to 300 is covered in three steps of 200. The item hears the drags and the
  // target the drop; no click follows.
  Part(item->object).DragTo(target->object, 0.1f);
  EXPECT_EQ(Log(), "drag200 drag200 drag200 target<item ");
  // 30 is still within the box, which reaches 50 from its centre. The click is dropped because
  // somebody listens to the drag.
  Part(item->object).Drag({30, 0}, 0);  // still over itself, but it has been dragged
  EXPECT_EQ(Log(), "drag30 ");
  // Without anyone who follows the drag a trembling finger still clicks.
  Listen(item).drag = nullptr;
  Part(item->object).Drag({30, 0}, 0);
  EXPECT_EQ(Log(), "item:tap ");
}

TEST_F(Touching, ButtonsRunTheirOwnHandlersFirst) {
  auto box = Box("box", 0);
  auto button = box->object->Add<Button>();
  box->object->Add<PressScale>();
  // The operation is looked up by name from the button towards the root and found in Screen_ on
  // the panel.
  button->click.BindOperation(*button, "OnBuy");  // found above
  Listen(box).click = Bind(screen.Get(), &Screen_::OnTap);
  Part(box->object).Click();
  EXPECT_EQ(Log(), "buy box:tap ");
  // Switches off the button's own handlers; listeners on the object still hear the tap.
  button->SetEnabled(false);
  Part(box->object).Click();
  EXPECT_EQ(Log(), "box:tap ");
  button->SetEnabled(true);
  button->click = nullptr;  // drops the template's handler, too
  Part(box->object).Click();
  EXPECT_EQ(Log(), "box:tap ");
  // Gives PressScale the time to grow back, so that the next part starts from full size.
  world.Run(0.5f);
  EXPECT_EQ(box->object->LocalScale(), Vector3(1, 1, 1));

  // A tap on the very edge, from which the shrinking button withdraws.
  Vector2 edge = Part(box->object).Pixel() + Vector2(49.5f, 0);
  InputDevice::FeedTouch(0, TouchPhase::Began, edge);
  world.Frame(6);
  EXPECT_LT(box->object->LocalScale().x, 1);
  InputDevice::FeedTouch(0, TouchPhase::Ended, edge);
  world.Frame();
  EXPECT_EQ(Log(), "box:tap ");
}

TEST_F(Touching, AButtonLiftedOntoAnotherScreenStillCallsItsOwn) {
  auto frame = Box("frame", 0);
  auto button = Box("part", 1, {}, frame->object)->object->Add<Button>();
  button->click.BindOperation(*button, "OnBuy");
  // The new parent has no Screen_. The handler was found when it was bound, so moving the frame
  // must not lose it.
  frame->object->SetParent(MakePanel("above", 2));
  Part(button->object).Click();
  EXPECT_EQ(Log(), "buy ");
}

TEST_F(Touching, AReleasedButtonShowsItsEarlierPicture) {
  auto sprite = world.Make<Sprite>("button", panel);
  sprite->SetSpriteName("up");
  sprite->object->Add<Collider>();
  auto button = sprite->object->Add<Button>();
  button->pressedSprite = "down";
  button->disabledColour = Color::Hex(0x808080);
  // Presses or lifts one finger in the middle and runs the frame that delivers it.
  auto press = [&](bool down) {
    InputDevice::FeedTouch(0, down ? TouchPhase::Began : TouchPhase::Ended, {640, 360});
    world.Frame();
  };
  press(true);
  EXPECT_EQ(sprite->SpriteName(), "down");
  press(false);
  EXPECT_EQ(sprite->SpriteName(), "up");
  press(true);
  // Changed while the finger is down. The release brings back the earlier picture only if the
  // pressed one is still showing.
  sprite->SetSpriteName("sold");  // code has the last word
  press(false);
  EXPECT_EQ(sprite->SpriteName(), "sold");
  panel->SetActive(false);
  // The panel is off and runs no updates, so the colour has to change in the call itself.
  button->SetEnabled(false);  // shows on hidden screens, too
  EXPECT_EQ(sprite->Colour(), Color::Hex(0x808080));
  button->SetEnabled(true);
  EXPECT_EQ(sprite->Colour(), Color());
}

TEST_F(Touching, TheMouseIsAFingerAndNoTapGetsLost) {
  auto box = Box("box", 0);
  // Without this the second tap would be taken for a double tap and dropped.
  box->object->Add<FastTaps>();
  Listen(box).click = Bind(screen.Get(), &Screen_::OnTap);
  for (int i = 0; i < 2; ++i) {  // both taps between two frames
    InputDevice::FeedMouseButton(0, true, {640, 360});
    InputDevice::FeedMouseButton(0, false, {640, 360});
  }
  // Four events wait, and each frame takes one step: the press is seen in this frame and its
  // release in the next, although both came before either. Two more frames serve the second tap.
  world.Frame();
  EXPECT_TRUE(InputDevice::MouseDown(0) && InputDevice::NewTouch() && InputDevice::Touches().empty());
  world.Frame();
  EXPECT_TRUE(InputDevice::MouseUp(0) && !InputDevice::NewTouch() && !InputDevice::MouseHeld(0));
  world.Frame(2);
  EXPECT_EQ(Log(), "box:tap box:tap ");
  InputDevice::FeedMouseButton(0, true, {640, 360});
  // Losing the focus lifts the button, but it is no click.
  InputDevice::FeedFocusLost();
  world.Frame(3);
  EXPECT_FALSE(InputDevice::MouseHeld(0));
  EXPECT_EQ(Log(), "");
}

TEST_F(Touching, TheSecondTapOfADoubleTapIsDropped) {
  // Taps and then lets 0.07 seconds and the pause go by, so the pause decides how soon the next
  // tap follows.
  const auto tap = [&](Vector2 at, float pause) {
    InputDevice::FeedTouch(1, TouchPhase::Began, at);
    InputDevice::FeedTouch(1, TouchPhase::Ended, at);
    world.Run(0.07f + pause);
    return Log();
  };
  const Vector2 middle{640, 360};
  auto below = Box("below", 0), above = Box("above", 1), beside = Box("beside", 1, {200, 0});
  for (auto& box : {below, above, beside}) Listen(box).click = Bind(screen.Get(), &Screen_::OnTap);
  Listen(above).click += [&](Ptr<Object> o) { o->SetActive(false); };
  // This tap hides "above". The next two come about 0.17 and 0.24 seconds after it and are
  // dropped; the fourth follows a gap of 0.47 and reaches "below".
  EXPECT_EQ(tap(middle, 0.1f), "above:tap ");
  EXPECT_EQ(tap(middle, 0), "");  // what has come up under the finger …
  EXPECT_EQ(tap(middle, 0.4f), "");
  EXPECT_EQ(tap(middle, 0.1f), "below:tap ");  // … is tapped when the player has seen it
  // Follows as quickly as the dropped ones, but at another place, so it is no double tap.
  EXPECT_EQ(tap(middle + Vector2(200, 0), 0), "beside:tap ");

  below->object->Add<FastTaps>();
  world.Run(0.4f);
  // FastTaps lifts the limit for its object: three taps 0.07 seconds apart all count.
  EXPECT_EQ(tap(middle, 0) + tap(middle, 0) + tap(middle, 0), "below:tap below:tap below:tap ");

  // A stroke that begins there is no tap.
  Listen(beside).drag = Bind(screen.Get(), &Screen_::OnDrag);
  EXPECT_EQ(tap(middle + Vector2(200, 0), 0), "beside:tap ");
  // Comes right after a tap at the same place, which would drop a second tap. It moves, so the
  // drag is reported: 870 - 840 = 30, then 10.
  InputDevice::FeedTouch(1, TouchPhase::Began, {840, 360});
  InputDevice::FeedTouch(1, TouchPhase::Moved, {870, 360});
  world.Frame(2);
  InputDevice::FeedTouch(1, TouchPhase::Ended, {880, 360});
  world.Frame(2);
  EXPECT_EQ(Log(), "drag30 drag10 ");
}

TEST_F(Touching, AScreenThatJustCameUpTakesNoTaps) {
  auto box = Box("box", 0);
  box->object->Add<NewOnScreen>();
  Listen(box).click = Bind(screen.Get(), &Screen_::OnTap);
  const auto tap = [&] {
    InputDevice::FeedTouch(1, TouchPhase::Began, {640, 360});
    InputDevice::FeedTouch(1, TouchPhase::Ended, {640, 360});
    world.Frame(3);
    return Log();
  };
  // The second round shows that the wait begins anew each time the box comes back.
  for (int i = 0; i < 2; ++i) {
    box->object->SetActive(false);
    world.Run(0.4f);
    box->object->SetActive(true);
    world.Frame();
    EXPECT_EQ(tap(), "");
    world.Run(0.4f);
    EXPECT_EQ(tap(), "box:tap ");
  }
}

// Neither its price nor what it is for can have been read.
TEST_F(Touching, NothingIsPaidOnAPageThatHasJustComeUp) {
  const auto window = MakePanel("window", 0);
  window->Add<NewOnScreen>();
  // The three boxes lie at the pixels 840, 640 and 440. The tab turns the page, "look" is free and
  // "pay" costs something.
  auto look = Box("look", 0, {200, 0}, window), pay = Box("pay", 0, {}, window), tab = Box("tab", 0, {-200, 0}, window);
  for (auto& one : {look, pay}) Listen(one).click = Bind(screen.Get(), &Screen_::OnTap);
  pay->object->Add<Costly>();
  tab->object->Add<TurnsPage>();
  // Both boxes are tapped after the tab, "pay" 0.07 seconds after "look". With 0.3 seconds the
  // free one is heard and the costly one is not; with 0.6 both are. So a costly button waits
  // longer after a page turns.
  for (const auto& [after, expected] : {std::pair{0.3f, "look:tap "}, {0.6f, "look:tap pay:tap "}}) {
    world.Run(2);
    world.TapAt({440, 360}, after);
    for (const Vector2 at : {Vector2(840, 360), {640, 360}}) world.TapAt(at, 0.07f);
    EXPECT_EQ(Log(), expected) << after;
  }
}

// A large screen takes a while to open, and nobody sees it until then.
TEST_F(Touching, ADoubleTapDoesntGetThroughWhileTheGameHangs) {
  auto below = Box("below", 0), above = Box("above", 1);
  for (auto& box : {below, above}) Listen(box).click = Bind(screen.Get(), &Screen_::OnTap);
  // Added after the logging handler, so the tap is written down before the box hides.
  Listen(above).click += [&](Ptr<Object> o) { o->SetActive(false); };
  const auto tap = [] {
    InputDevice::FeedTouch(1, TouchPhase::Began, {640, 360});
    InputDevice::FeedTouch(1, TouchPhase::Ended, {640, 360});
  };
  tap();
  world.Frame(2);
  EXPECT_EQ(Log(), "above:tap ");
  tap();
  // One frame of 0.6 seconds. By the clock this is longer than a double tap, but no picture was
  // shown in between, so the tap still belongs to the first one.
  RunFrame(0.6);
  world.Frame(2);
  EXPECT_EQ(Log(), "");
}

TEST_F(Touching, ARestingButtonTakesNoTaps) {
  // This is 2,592,000 seconds. A float of that size moves in steps of a quarter of a second, far
  // more than a frame lasts.
  RunFrame(30 * 24 * 3600);  // a month without a restart: two frames have to be told apart then, too
  auto box = Box("box", 0);
  Listen(box).click = Bind(screen.Get(), &Screen_::OnTap);
  const auto rest = box->object->Add<TapRest>();
  const auto tap = [&] {
    // The wait keeps each tap clear of the last one, so that a refusal comes from the rest and not
    // from the rule for double taps.
    world.Run(0.4f);
    InputDevice::FeedTouch(1, TouchPhase::Began, {640, 360});
    InputDevice::FeedTouch(1, TouchPhase::Ended, {640, 360});
    world.Frame(3);
    return Log();
  };
  rest->Begin(3);
  EXPECT_EQ(tap(), "");
  rest->End();
  EXPECT_EQ(tap(), "box:tap ");
  rest->Begin(3);
  // Off and on within one frame was never seen as gone, so the rest goes on. Below, a frame passes
  // while the box is off, and that ends it.
  box->object->SetActive(false);
  box->object->SetActive(true);
  EXPECT_EQ(tap(), "") << "its screen was only drawn";
  box->object->SetActive(false);
  world.Frame();
  box->object->SetActive(true);
  EXPECT_EQ(tap(), "box:tap ") << "shown anew, it is another question";
  rest->Begin(1);
  EXPECT_EQ(tap(), "");
  // 0.4 seconds went by before the last tap and 0.4 go by before the next, so the rest of one
  // second is well over.
  world.Run(1);
  EXPECT_EQ(tap(), "box:tap ");
}

// Further taps at one place mean what lay there at first.
TEST_F(Touching, NobodyPaysByATapThatWasMeantForSomethingElse) {
  auto below = Box("below", 0), above = Box("above", 1);
  for (auto& box : {below, above}) Listen(box).click = Bind(screen.Get(), &Screen_::OnTap);
  Listen(above).click += [&](Ptr<Object> o) { o->SetActive(false); };
  const auto tap = [&](float pause) {
    InputDevice::FeedTouch(1, TouchPhase::Began, {640, 360});
    InputDevice::FeedTouch(1, TouchPhase::Ended, {640, 360});
    world.Run(pause);
    return Log();
  };
  // Waits until earlier taps are forgotten, shows "above" over "below" and closes it by a tap. The
  // next tap at this place then lies on "below".
  const auto open = [&] {
    world.Run(1.1f);
    above->object->SetActive(true);
    world.Frame();
    EXPECT_EQ(tap(0.5f), "above:tap ");
  };
  open();
  EXPECT_EQ(tap(0.5f), "below:tap ") << "it is free";
  below->object->Add<Costly>();
  open();
  // The gaps before these taps are 0.5, 0.5 and 0.9 seconds, and each one is refused, the last 1.9
  // seconds after the closing tap. So the pause is counted from the latest tap, also a refused
  // one; the 1.1 at the end is long enough.
  EXPECT_EQ(tap(0.5f) + tap(0.9f) + tap(1.1f), "");
  EXPECT_EQ(tap(0.5f) + tap(0.5f), "below:tap below:tap ") << "as often as one likes";
  // Comes up over a button that has just been paid by tapping. Closing it makes that button wait
  // for a pause again.
  above->object->SetActive(true);
  EXPECT_EQ(tap(0.5f) + tap(0.5f), "above:tap ") << "it may buy something else by now";

  world.Run(1.1f);
  EXPECT_EQ(tap(0.5f), "below:tap ");
  // The button stays, but a further tap would now buy something else, so it needs a pause like a
  // new button.
  below->object->Get<Costly>()->takes = "the next one";
  EXPECT_EQ(tap(0.5f) + tap(1.1f), "") << "a list has gone on";
  EXPECT_EQ(tap(0.5f), "below:tap ");

  const auto caption = world.Make<Label>("caption", below->object);
  // A number that counts down leaves the offer the same; other words make it a different one.
  const std::pair<const char*, bool> cases[] = {{"Draw (2 left)", true}, {"Draw for 100", false}};
  for (auto& [next, isHeard] : cases) {
    world.Run(1.1f);
    caption->SetText("Draw (3 left)");
    EXPECT_EQ(tap(0.5f), "below:tap ");
    caption->SetText(next);
    EXPECT_EQ(tap(0.5f), isHeard ? "below:tap " : "") << next;
  }
  world.Run(1.1f);
  EXPECT_EQ(tap(0.5f), "below:tap ");
  caption->SetText("Take it");
  // Tells the button that its new caption belongs to the same purchase. Without the call the
  // changed text would make the next tap wait.
  below->object->Get<Costly>()->StandForTheSame();
  EXPECT_EQ(tap(0.5f), "below:tap ") << "that was what it has paid for";
}

// Two thumbs never tap the same spot of a button, and may lie on it at once.
TEST_F(Touching, TwoThumbsOnAButtonAreAsGoodAsOne) {
  // "button" covers the pixels 590 to 690 and "hidden" 620 to 720 below it. The left thumb at 600
  // meets only the upper one, the right thumb at 680 meets both.
  auto button = Box("button", 1), hidden = Box("hidden", 0, {30, 0});
  for (auto& box : {button, hidden}) {
    box->object->Add<Costly>();
    Listen(box).click = Bind(screen.Get(), &Screen_::OnTap);
  }
  const Vector2 left{600, 360}, right{680, 360};
  const auto feed = [&](int finger, TouchPhase phase, Vector2 at, float pause = 0.05f) {
    InputDevice::FeedTouch(finger, phase, at);
    world.Run(pause);
  };
  // The fingers overlap in time on one costly button, which must be paid once.
  feed(1, TouchPhase::Began, left);
  feed(2, TouchPhase::Began, right);
  feed(1, TouchPhase::Ended, left);
  feed(2, TouchPhase::Ended, right, 1.1f);
  EXPECT_EQ(Log(), "button:tap ") << "both at once";

  feed(1, TouchPhase::Began, left);
  feed(1, TouchPhase::Ended, left, 0.4f);
  // From now on the right thumb lies on "hidden". It has not tapped there before, but it tapped
  // the same button a moment ago, so its taps belong to that button.
  button->object->SetActive(false);
  for (const Vector2 at : {right, left, right}) {
    feed(2, TouchPhase::Began, at);
    feed(2, TouchPhase::Ended, at, 0.4f);
  }
  // Begins where nothing lies any more and slides to 630, onto "hidden". That is no tap on it
  // either.
  feed(1, TouchPhase::Began, left);
  feed(1, TouchPhase::Moved, left + Vector2(30, 0));
  feed(1, TouchPhase::Ended, left + Vector2(30, 0));
  EXPECT_EQ(Log(), "button:tap ") << "in turn, and when it slides";
}

TEST_F(Touching, TwoThumbsInTurnAcceptNothingThatComesUpByItself) {
  // Its panel is higher, so "yes" covers "right" as soon as the question is shown; "left" stays
  // free.
  auto question = MakePanel("question", 2);
  question->Add<NewOnScreen>();
  for (const auto& [name, parent] : {std::pair("left", panel), {"right", panel}, {"yes", question}}) {
    // The names are plain character pointers, so one side is made a string to compare the letters
    // and not the addresses.
    auto box = Box(name, 0, {name == std::string("left") ? -200.f : 200.f, 0}, parent);
    if (parent == panel) box->object->Add<FastTaps>();
    Listen(box).click = Bind(screen.Get(), &Screen_::OnTap);
  }
  question->SetActive(false);
  const auto tapInTurn = [&] {
    for (const Vector2 at : {Vector2(440, 360), Vector2(840, 360)}) {
      InputDevice::FeedTouch(1, TouchPhase::Began, at);
      InputDevice::FeedTouch(1, TouchPhase::Ended, at);
      world.Run(0.25f);
    }
    return Log();
  };
  for (int i = 0; i < 3; ++i) EXPECT_EQ(tapInTurn(), "left:tap right:tap ");
  question->SetActive(true);
  // Each place is tapped again after half a second. Five rounds last two and a half seconds, so
  // time on the screen alone does not open "yes" to taps that go on in the same rhythm.
  for (int i = 0; i < 5; ++i) EXPECT_EQ(tapInTurn(), "left:tap ");
}

TEST_F(Touching, ABoxOverAListThatJustMovedTakesTaps) {
  const auto window = MakePanel("window", 1), grid = world.NewObject("grid", window);
  // The box is a panel of its own inside the window, above the grid whose rows are about to move.
  const auto box = MakePanel("box", 2, window);
  window->Add<NewOnScreen>();
  const auto row = Box("row", 0, {}, grid), next = Box("next", 0, {0, -200}, grid), above = Box("above", 1, {}, box);
  for (auto& one : {row, next, above}) Listen(one).click = Bind(screen.Get(), &Screen_::OnTap);
  world.Run(1);
  // The old places have to be read before the row is moved, since the slide starts from them.
  auto before = Slide::RowsOf(*grid);
  next->object->SetLocalPosition({0, -250});
  Slide::Begin(*grid, std::move(before));
  // The row below is sliding, but the box has been still for a second, so it takes the tap.
  world.TapAt({640, 360}, 0.1f);
  EXPECT_EQ(Log(), "above:tap ");
}

TEST_F(Touching, ATapThatCorrectsANearMissCounts) {
  // After the resize the row covers 440 to 840 and "buy" 690 to 790. The first tap at 680 misses
  // the button by 10, and the second at 740 hits it half a second later. It counts without the
  // longer pause, as it lies on another object that was visible all along.
  auto row = Box("row", 0), buy = Box("buy", 1, {100, 0});
  row->SetSize(400, 100);
  buy->object->Add<Costly>();
  for (auto& box : {row, buy}) Listen(box).click = Bind(screen.Get(), &Screen_::OnTap);
  world.TapAt({680, 360}, 0.5f);
  world.TapAt({740, 360}, 0.5f);
  EXPECT_EQ(Log(), "row:tap buy:tap ");
}

// Nobody sees what a loading screen hides. The sign for waiting hides nothing.
TEST_F(Touching, TappingOnWhileTheGameLoadsPaysForNothing) {
  auto button = Box("buy", 0), above = Box("above", 1);
  button->object->Add<Costly>();
  Listen(button).click = Bind(screen.Get(), &Screen_::OnTap);
  above->object->Add<Curtain>();
  const auto tap = [&](float pause) {
    InputDevice::FeedTouch(1, TouchPhase::Began, {640, 360});
    InputDevice::FeedTouch(1, TouchPhase::Ended, {640, 360});
    world.Run(pause);
    return Log();
  };
  // The first round has a plain curtain, through which the button is seen, so a tap half a second
  // after it goes may pay. In the second a Cover hides the button, and taps that go on at this
  // pace are refused until 1.1 seconds have passed without one.
  for (const bool hides : {false, true}) {
    if (hides) above->object->Add<Cover>();
    above->object->SetActive(true);
    world.Run(1.1f);
    EXPECT_EQ(tap(0.5f) + tap(0.5f), "");
    above->object->SetActive(false);
    EXPECT_EQ(tap(0.5f), hides ? "" : "buy:tap ");
    EXPECT_EQ(tap(1.1f), hides ? "" : "buy:tap ");
    EXPECT_EQ(tap(0.5f), "buy:tap ") << "it has paused";
  }
}

// Or the tap would steer by hand, and end automatic fighting.
TEST_F(Touching, TappingOnThroughLoadingDoesntTouchTheNewPlace) {
  const auto stick = world.NewObject("player")->Add<Joystick>();
  stick->touchStart += [](Joystick&) { g_touched += "world "; };
  auto go = Box("go", 0), loading = Box("loading", 1);
  loading->object->Add<Cover>();
  loading->object->Add<Curtain>();
  // In one round a tap on "go" starts the loading; in the other the first tap already falls on the
  // loading screen. Neither may make a difference.
  for (const bool hasBegunIt : {true, false}) {
    loading->object->SetActive(!hasBegunIt);
    go->object->SetActive(hasBegunIt);
    world.Run(1.1f);
    world.TapAt({640, 360}, 0.3f);
    go->object->SetActive(false);
    loading->object->SetActive(true);
    for (int i = 0; i < 6; ++i) world.TapAt({640, 360}, 0.3f);
    loading->object->SetActive(false);
    // The screen is gone and nothing but the world lies under the finger, yet taps 0.3 seconds
    // apart still belong to the earlier ones.
    for (int i = 0; i < 4; ++i) world.TapAt({640, 360}, 0.3f);
    EXPECT_EQ(Log(), "") << hasBegunIt;
    // Together with the 0.3 after the last tap this makes a pause of 0.7 seconds, which is enough
    // for the world.
    world.Run(0.4f);
    world.TapAt({640, 360}, 0.3f);
    EXPECT_EQ(Log(), "world ") << hasBegunIt;
  }
}

// The tap on the other piece was lost on the sign for waiting. So the first one would still be chosen.
TEST_F(Touching, ATapBehindTheWaitSignCountsWhenTheSignGoes) {
  auto other = Box("other", 0, {-300, 0}), pay = Box("pay", 0, {300, 0}), sign = Box("sign", 1);
  for (auto& box : {other, pay}) Listen(box).click = Bind(screen.Get(), &Screen_::OnTap);
  pay->object->Add<Costly>();
  sign->SetSize(2000, 2000);
  // Marks the curtain as one behind which the player can see and choose.
  sign->object->Add<Curtain>()->isSeenThrough = true;
  const Vector2 onOther{340, 360}, onPay{940, 360};
  world.TapAt(onOther, 0.4f);
  world.TapAt(onPay, 0.4f);
  EXPECT_EQ(Log(), "");
  // Taps made on the sign are kept and delivered when it goes. The last one was on the costly
  // button and is left out.
  sign->object->SetActive(false);
  world.Frame(3);
  EXPECT_EQ(Log(), "other:tap ") << "nothing is paid";

  sign->object->SetActive(true);
  world.Run(1.1f);
  // This finger goes down on the sign and is lifted after the sign has gone, so one tap spans both
  // states.
  InputDevice::FeedTouch(1, TouchPhase::Began, onOther);
  world.Frame();
  sign->object->SetActive(false);
  world.Frame();
  InputDevice::FeedTouch(1, TouchPhase::Ended, onOther);
  world.Frame(3);
  EXPECT_EQ(Log(), "other:tap ") << "it has gone under the finger";

  sign->object->SetActive(true);
  world.Run(1.1f);
  world.TapAt(onOther, 0.4f);
  // Same place and depth, but later in the tree, so it now lies over the box that was tapped. The
  // kept tap lapses and goes to neither of them.
  auto window = Box("window", 0, {-300, 0});
  Listen(window).click = Bind(screen.Get(), &Screen_::OnTap);
  sign->object->SetActive(false);
  world.Frame(3);
  EXPECT_EQ(Log(), "") << "it has come up meanwhile";
}

// Further taps don't mean what lay behind a window. And nobody knows which page of a talk is the last one.
TEST_F(Touching, TappingOnAfterAWindowClosesTouchesNothingBehindIt) {
  const auto stick = world.NewObject("player")->Add<Joystick>();
  stick->touchStart += [](Joystick&) { g_touched += "world "; };
  auto talk = Box("talk", 0);
  Listen(talk).click = [](Ptr<Object> o) { o->SetActive(false); };
  const auto tap = [&](Vector2 at) {
    InputDevice::FeedTouch(1, TouchPhase::Began, at);
    InputDevice::FeedTouch(1, TouchPhase::Ended, at);
    world.Run(0.45f);
    return Log();
  };
  const Vector2 middle{640, 360};
  // Shows the talk after a pause and closes it by a tap. That tap is also the one from which the
  // following gaps are counted.
  const auto end = [&] {
    world.Run(1.1f);
    talk->object->SetActive(true);
    world.Frame();
    EXPECT_EQ(tap(middle), "");
  };
  for (const bool hasPages : {false, true}) {
    if (hasPages) talk->object->Add<FastTaps>();
    end();
    // These come about 0.45, 0.9 and 1.35 seconds after the closing tap and are refused. The
    // fourth, at 1.8, is heard even without a pause, so steady tapping is not shut out for good.
    EXPECT_EQ(tap(middle) + tap(middle) + tap(middle), "") << hasPages;
    EXPECT_EQ(tap(middle) + tap(middle), "world world ") << "the player has seen that it is over";
  }
  end();
  // Adds to the 0.45 seconds of the tap, so the gap is 1.05.
  world.Run(0.6f);
  EXPECT_EQ(tap(middle), "world ") << "it has paused";
  end();
  EXPECT_EQ(tap({840, 360}), "world ") << "another place is meant at once";

  // Lies behind the talk and takes the place of the world there: the same three taps are refused
  // and the fourth one is heard.
  auto hud = Box("hud", -1);
  Listen(hud).click = Bind(screen.Get(), &Screen_::OnTap);
  end();
  EXPECT_EQ(tap(middle) + tap(middle) + tap(middle), "");
  EXPECT_EQ(tap(middle), "hud:tap ");

  auto window = Box("window", 1);
  window->object->Add<NewOnScreen>();
  Listen(window).click = [](Ptr<Object> o) { o->SetActive(false); };
  auto attack = Box("attack", -1, {200, 0});
  Listen(attack).click = Bind(screen.Get(), &Screen_::OnTap);
  // The second round makes the buttons behind the window ready for fast taps. Even so they must
  // not take the ones that were meant for the window.
  for (const bool strikes : {false, true}) {
    if (strikes)
      for (auto& button : {hud, attack}) button->object->Add<FastTaps>();
    window->object->SetActive(true);
    world.Run(1.1f);
    EXPECT_EQ(tap(middle) + tap(middle) + tap(middle) + tap(middle), "") << strikes;
    EXPECT_EQ(tap(middle), "hud:tap ");
    window->object->SetActive(true);
    world.Run(1.1f);
    // The first tap closes the window. The other two fall 200 to the side and count at once.
    EXPECT_EQ(tap(middle) + tap({840, 360}) + tap({840, 360}), "attack:tap attack:tap ") << "who fights on elsewhere";
  }
}

// The first tap may come before anybody can have seen the button. The next one is meant for it.
TEST_F(Touching, AfterATapThatCameTooEarlyTheNextOneCounts) {
  auto box = Box("box", 0);
  box->object->Add<Costly>();
  box->object->Add<NewOnScreen>();
  Listen(box).click = Bind(screen.Get(), &Screen_::OnTap);
  world.Run(1.1f);
  // The box counts as newly shown although no frame ran in between, so the tap that follows at
  // once is too early.
  box->object->SetActive(false);
  box->object->SetActive(true);
  // The second tap comes half a second later. On a costly button that would be too soon after a
  // tap meant for something else, but the refused one was meant for this same button.
  for (const char* heard : {"", "box:tap ", "box:tap "}) {
    InputDevice::FeedTouch(1, TouchPhase::Began, {640, 360});
    InputDevice::FeedTouch(1, TouchPhase::Ended, {640, 360});
    world.Run(0.5f);
    EXPECT_EQ(Log(), heard);
  }
}

// When a question comes up for a player who has just struck, its thumb goes on there, but a tap elsewhere is an answer.
TEST_F(Touching, AttackTapsDontAnswerAQuestionThatComesUp) {
  const Vector2 attack{640, 360}, skill{840, 360}, yes{440, 360};
  // The place is the pixel less 640, as a box at 0 lies in the middle of the screen.
  for (const Vector2 at : {attack, skill}) Box("strike", 0, {at.x - 640, 0})->object->Add<FastTaps>();
  auto question = MakePanel("question", 2);
  question->Add<NewOnScreen>();
  // The answers become children 0, 1 and 2 in this order; the first two cover the buttons the
  // player strikes.
  for (const Vector2 at : {attack, skill, yes}) {
    auto answer = Box("answer", 0, {at.x - 640, 0}, question);
    answer->object->Add<Costly>();
    Listen(answer).click = Bind(screen.Get(), &Screen_::OnTap);
  }
  const auto tap = [&](Vector2 at) {
    InputDevice::FeedTouch(1, TouchPhase::Began, at);
    InputDevice::FeedTouch(1, TouchPhase::Ended, at);
    world.Run(0.45f);
    return Log();
  };
  // Hides the question, waits out earlier taps, strikes three times and brings the question up in
  // the middle of it.
  const auto strike = [&] {
    question->SetActive(false);
    world.Run(1.1f);
    for (const Vector2 at : {attack, skill, attack}) tap(at);
    question->SetActive(true);
  };
  strike();
  // Ten taps in four and a half seconds go on where the player was striking, and not one may
  // answer.
  for (int i = 0; i < 5; ++i) EXPECT_EQ(tap(skill) + tap(attack), "");
  strike();
  // Nobody struck here before, but this tap comes in the same moment as the question. The next one
  // is 0.45 seconds later and counts.
  EXPECT_EQ(tap(yes), "") << "for a moment it may still be a stroke";
  EXPECT_EQ(tap(yes), "answer:tap ");

  strike();
  // The other thumb lies on a free spot. Its release between two strikes must not pass for a pause
  // or a new beginning.
  InputDevice::FeedTouch(2, TouchPhase::Began, {160, 160});
  InputDevice::FeedTouch(2, TouchPhase::Moved, {160, 240});
  tap(attack);
  InputDevice::FeedTouch(2, TouchPhase::Ended, {160, 240});
  EXPECT_EQ(tap(attack) + tap(skill) + tap(attack), "") << "its other thumb lets go of the stick";

  strike();
  // Uncovers the buttons that are struck, so the strikes go on as before while "yes" alone is left
  // of the question.
  for (const int covers : {0, 1}) question->Child(covers)->SetActive(false);
  tap(attack);
  tap(skill);
  EXPECT_EQ(tap(yes), "answer:tap ") << "one thumb strikes on beside the question, the other answers";
}

TEST_F(Touching, AButtonAwaitingAPauseTakesTapsAfterOneOrANewChoice) {
  auto box = Box("box", 0), other = Box("other", 0, {200, 0}), row = Box("row", 0, {-200, 0});
  for (auto& one : {box, other, row}) Listen(one).click = Bind(screen.Get(), &Screen_::OnTap);
  other->object->Add<Costly>();
  const auto tap = [&](Vector2 at, float pause) {
    InputDevice::FeedTouch(1, TouchPhase::Began, at);
    InputDevice::FeedTouch(1, TouchPhase::Ended, at);
    world.Run(pause);
    return Log();
  };
  const Vector2 here{640, 360}, beside{840, 360}, onRow{440, 360};
  // Taps the box after a pause and then tells both buttons to wait, as a screen does that moves on
  // to its next item.
  const auto goOnToAnother = [&] {
    world.Run(1.1f);
    EXPECT_EQ(tap(here, 0.5f), "box:tap ");
    for (auto& one : {box, other}) one->object->GetOrAdd<TapRest>()->AwaitPause();
  };
  goOnToAnother();
  // Each of these follows the last by half a second, and changing between the two waiting buttons
  // does not help. The 1.1 seconds at the end free both.
  EXPECT_EQ(tap(here, 0.5f) + tap(beside, 0.5f) + tap(here, 1.1f), "") << "it means the last one";
  EXPECT_EQ(tap(beside, 0.5f) + tap(here, 0.5f), "other:tap box:tap ");
  goOnToAnother();
  // The row does not wait, so a tap on it is a fresh choice, and the box then counts without a
  // pause.
  EXPECT_EQ(tap(here, 0.5f) + tap(onRow, 0.5f) + tap(here, 0.5f), "row:tap box:tap ");
  world.Run(1.1f);
  // The pause before the call does not count: it has to come after the change, so the first tap is
  // refused and the second one heard.
  box->object->Get<TapRest>()->AwaitPause();
  EXPECT_EQ(tap(here, 1.1f) + tap(here, 0.5f), "box:tap ") << "nobody can have seen the new one at once";
}

TEST_F(Touching, GesturesAndJoystickFollowTouchesOnTheWorld) {
  struct Player : Component {
    void Swipe(const Gesture& g) { g_touched += "swipe" + std::to_string(static_cast<int>(g.direction)) + " "; }
    void Start(Joystick& stick) {
      g_touched += "touch ";
      // Switching itself off here lets the test decide when the stick is used, with the finger
      // already down.
      stick.SetEnabled(false);  // each new touch ends the control
    }
    void Move(Joystick& stick) {
      way = stick.axis;
      ++moves;
    }
    Vector2 way;
    int moves = 0;
  };
  auto player = world.NewObject("player")->Add<Player>();
  auto stick = player->object->Add<Joystick>();
  stick->touchStart += Bind(player.Get(), &Player::Start);
  stick->move += Bind(player.Get(), &Player::Move);
  Gestures::swipeEnd += Bind(player.Get(), &Player::Swipe);
  Box("box", 0);

  auto slide = [&](Vector2 from, Vector2 way) {
    InputDevice::FeedTouch(1, TouchPhase::Began, from);
    world.Frame();
    InputDevice::FeedTouch(1, TouchPhase::Moved, from + way);
    world.Frame();
  };
  auto leave = [&](Vector2 at) {
    InputDevice::FeedTouch(1, TouchPhase::Ended, at);
    world.Frame();
  };
  // The touch belongs to the box in which it began, so neither the stick nor the gestures hear of
  // it, although it ends far outside.
  slide({640, 360}, {-300, 0});  // begins on a widget
  leave({340, 360});
  EXPECT_EQ(Log(), "");
  slide({200, 200}, {0, -80});
  leave({200, 120});
  EXPECT_EQ(Log(), "touch swipe4 ");

  // Switched on under a finger that lies there already.
  slide({200, 200}, {200, 0});
  // Drops the "touch" of this new finger, whose handler has also switched the stick off.
  Log();
  stick->SetEnabled(true);
  world.Frame();
  // The finger went 200 to the right while the stick was off. Switched on, it measures from where
  // the finger began. The exchange clears the value, so the next check cannot pass on an old one.
  EXPECT_EQ(std::exchange(player->way, {}), Vector2(1, 0));  // as if it had been there from the beginning
  player->moves = 0;
  // 800 above the beginning, far more than the stick's reach, so the axis stays at length 1.
  InputDevice::FeedTouch(1, TouchPhase::Moved, {200, 1000});
  world.Frame(5);  // still held, still reported
  EXPECT_EQ(Log(), "");
  // The finger moved once and then rested, but the stick reports in each of the five frames.
  EXPECT_EQ(player->moves, 5);
  EXPECT_EQ(player->way, Vector2(0, 1));
  leave({200, 1000});
  EXPECT_FALSE(stick->Held());
  EXPECT_EQ(stick->axis, Vector2());
}
