/*
 * Puts small test panels through opening, closing, fading, tapping and the end of a scene, and
 * compares what they report with what the UI calls should cause. Panel_A writes its hooks into one
 * shared string, so their order is checked as text, and the string has to be cleared just before
 * the part under test. PanelScreens supplies the templates the panels are made from, so it must
 * exist before the first GetPanel. Frames are stepped by hand, since drawing and fading happen in
 * frames and not inside the calls that ask for them.
 */
#include "ui/panel.h"

#include "engine/controls/events.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/world/collider.h"
#include "ui/list.h"
#include "ui/panel_stack.h"
#include "ui/presentation.h"
#include "world.h"

namespace {
std::string g_steps;

struct Panel_A : IPanel {
  void OnAwake() override {
    UI::AddPanel(this);
    g_steps += "awake ";
  }
  void OnStart() override { g_steps += "start "; }
  void OnOpen() override { g_steps += "open "; }
  void OnClose() override { g_steps += "close "; }
  void AfterClose() override { g_steps += "after "; }
  void OnInvalidate() override { g_steps += "draw "; }
  void OnFadeOut(float ratio) override { g_steps += ratio == 0 ? "fading " : ratio == 1 ? "faded " : ""; }
  int clicks = 0;
  void OnSell() { ++clicks; }
  // A wrong object adds 1000, so a sum of 11 proves one OnSell and one OnBuy with the right
  // button.
  void OnBuy(Ptr<Object> go) { clicks += go->name == "Button_Buy" ? 10 : 1000; }
  using View::Child;
  using View::Clicks;
};
struct Panel_B : IPanel {
  void OnAwake() override { showsMoney = true; }
};
struct Panel_Asks : IPanel {
  void OnButtonClose() override { ++asked; }
  int asked = 0;
};
struct Panel_Unseen : IPanel {};
struct ListItem_Number : View {
  int number = 0;
};

struct PanelScreens : World {
  PanelScreens() {
    PrepareScreens();
    for (auto name : {"Panel_Loading", "Panel_Resources"})
      Template(std::string("UI/Panel/") + name, "<DrawPanel components=\"IPanel\"/>");
    for (auto name : {"Panel_A", "Panel_B", "Panel_Asks"}) Template(std::string("UI/Panel/") + name, "<DrawPanel/>");
    // The string outlives each world, so a test would otherwise start with the steps of the one
    // before.
    g_steps.clear();
  }
};
}  // namespace
COMPONENT(Panel_A)
COMPONENT(Panel_B)
COMPONENT(Panel_Asks)
COMPONENT(ListItem_Number)

TEST(Panel, ShadesDontAddUp) {
  PanelScreens world;
  // The last two digits are the opacity: 99 is 153/255 = 0.6, 80 about 0.5, CC 0.8.
  const auto shaded = [&](const char* name, const std::string& colour) {
    const std::string shade = "<Widget name=\"shade\" components=\"Shade\" color=\"" + colour + "\"/>";
    world.Template(std::string("UI/Panel/") + name, "<DrawPanel>" + shade + "</DrawPanel>");
  };
  shaded("Panel_A", "00000099");
  shaded("Panel_B", "00000080");
  shaded("Panel_Asks", "000000CC");
  // The light that gets through is the product of what each visible shade lets pass. Plain shades
  // of 0.6 and 0.5 would leave 0.4 x 0.5 = 0.2, and all three 0.04; the expected 0.4 and 0.2 are
  // what the darkest alone leaves.
  const auto lightBehind = [&] {
    world.Frame(2);
    float light = 1;
    for (const char* name : {"Panel_A", "Panel_B", "Panel_Asks"})
      if (auto shown = UI::FindPanel(name); shown && shown->IsVisible())
        light *= 1 - shown->object->Find("shade")->Get<engine::Widget>()->Alpha();
    return light;
  };
  UI::SetVisiblePanel<Panel_A>(true);
  EXPECT_NEAR(lightBehind(), 0.4f, 0.01f);
  UI::SetVisiblePanel<Panel_B>(true);  // a lighter one
  EXPECT_NEAR(lightBehind(), 0.4f, 0.01f);
  UI::SetVisiblePanel<Panel_Asks>(true);
  EXPECT_NEAR(lightBehind(), 0.2f, 0.01f);
  UI::HidePanel<Panel_Asks>();
  EXPECT_NEAR(lightBehind(), 0.4f, 0.01f);
}

TEST(Panel, IsMadeOnceAndLivesThroughItsHooks) {
  PanelScreens world;
  EXPECT_FALSE(UI::GetPanelExist<Panel_A>());
  EXPECT_FALSE(UI::IsPanelVisible<Panel_A>());
  auto panel = UI::GetPanel<Panel_A>();
  EXPECT_EQ(g_steps, "awake ") << "what was only made needn't take anything back";
  EXPECT_EQ(UI::GetPanel<Panel_A>(), panel);
  // The panel has registered itself in OnAwake, so a second time is refused.
  EXPECT_FALSE(UI::AddPanel(panel.Get()));
  EXPECT_EQ(panel->object->LocalPosition(), UI::HidePosition);

  g_steps.clear();
  // Three requests made while hidden end in one draw, and only once the panel is open.
  for (int i = 0; i < 3; ++i) panel->Invalidate();
  world.Frame(2);
  panel->SetVisible(true);
  panel->SetVisible(true);
  world.Frame(2);
  EXPECT_EQ(g_steps, "open start draw ");
  static int closed = 0;
  panel->OnCloseEvent = [] { ++closed; };
  // The toggle returns the new state. Its closing uses up OnCloseEvent, so the next closing leaves
  // the count at 1.
  EXPECT_FALSE(UI::TogglePanel<Panel_A>());
  EXPECT_TRUE(UI::TogglePanel<Panel_A>());
  panel->SetVisible(false);
  EXPECT_EQ(closed, 1);
  EXPECT_THROW(UI::GetPanel<Panel_Unseen>(), MissingValue);  // no template in any folder
}

TEST(Panel, IsFilledBeforeItIsSeen) {
  PanelScreens world;
  auto clock = world.Make<IPanel>("clock");
  // The first pass makes the panel, the second opens it again; both must be drawn in the very
  // frame in which they open.
  for (const char* steps : {"awake open start draw ", "open draw "}) {
    g_steps.clear();
    clock->After(0.01, [] { UI::SetVisiblePanel<Panel_A>(true); });  // when all others have had their turn
    world.Frame();
    EXPECT_EQ(g_steps, steps);
    UI::HidePanel<Panel_A>();
    // Leaves a draw pending on the hidden panel, which must not add a second one at the next
    // opening.
    UI::GetPanel<Panel_A>()->Invalidate();
  }
}

TEST(Panel, FollowsWhatItShows) {
  PanelScreens world;
  static int day, letters;
  day = letters = 1;
  auto panel = UI::GetPanel<Panel_A>();
  panel->Follow([] { return day; });
  // A value followed with an action runs that action when it changes; without one, the change
  // redraws the panel.
  panel->Follow([] { return letters; }, [] { g_steps += "ask "; });
  panel->SetVisible(true);
  world.Frame(2);
  g_steps.clear();
  ++day;
  world.Frame(2);
  EXPECT_EQ(g_steps, "draw ");
  ++letters;
  world.Frame(2);
  EXPECT_EQ(g_steps, "draw ask ");

  panel->SetVisible(false);
  ++day;
  ++letters;
  world.Frame();
  g_steps.clear();
  panel->SetVisible(true);
  world.Frame(2);
  EXPECT_EQ(g_steps, "open draw ") << "it asks by itself when it opens";
}

TEST(Panel, StaysOnWhileItFadesOut) {
  PanelScreens world;
  auto panel = UI::GetPanel<Panel_A>();
  panel->EnableFade(0, 0.2f);
  panel->SetVisible(true);
  world.Frame(2);
  EXPECT_EQ(panel->GetUIPanel()->Alpha(), 1);
  g_steps.clear();
  panel->SetVisible(false);
  // IsVisible tells what was asked for, Active whether the object is still switched on; they
  // differ until the 0.2 s of fading are over.
  EXPECT_FALSE(panel->IsVisible());
  EXPECT_TRUE(panel->object->Active());
  EXPECT_EQ(g_steps, "fading ");
  world.Run(0.3f);
  EXPECT_FALSE(panel->object->Active());
  EXPECT_EQ(g_steps, "fading faded close after ");
}

TEST(Panel, FindsItsPartsAndClicksThem) {
  PanelScreens world;
  world.Template("UI/Panel/Panel_A", R"(<DrawPanel size="600,400">
      <Sprite name="Sprite_Sell" size="80,80" pos="-100,0"/> <Button name="Button_Buy" pos="100,0"/>
      <Label name="Label_gold" text="1"/> <Object name="Row"><Label name="Label_gold_2" text="2"/></Object>
    </DrawPanel>)");
  auto panel = world.Open<Panel_A>();
  // A key may be the whole name or the part behind the kind, as Sell for Sprite_Sell.
  panel->Clicks({{"Sell", &Panel_A::OnSell}, {"Button_Buy", &Panel_A::OnBuy}});
  panel.Click("Sprite_Sell");
  panel.Click("Button_Buy");
  EXPECT_EQ(panel->clicks, 11);
  // Label_gold_2 is keyed by its middle part, so it shares the key gold with Label_gold.
  auto labels = UI::GetUIElement<Label>(panel.object);
  EXPECT_EQ(labels["gold"]->Text(), "2");  // the last of equal keys
  EXPECT_FALSE(panel->Child<Label>("Row"));
  EXPECT_THROW(panel->Child("Nowhere")->SetActive(true), MissingValue);
}

// A screen that opens by itself gets no tap meant for what lay there before. After a look taps count at once.
TEST(Panel, TakesNoTapsMeantForWhatLayThereBefore) {
  PanelScreens world;
  world.Template("UI/Panel/Panel_Asks", R"(<DrawPanel>
      <Sprite name="Craft" sprite="none" size="1200,700" components="Collider"/>
    </DrawPanel>)");
  const auto hud = world.NewObject("hud", UI::GetRoot());
  const auto button = [&](float y) {
    auto made = world.Make<engine::Widget>("button", hud);
    made->SetSize(90, 90);
    made->object->SetLocalPosition({0, y, 0});
    return made->object;
  };
  const auto attack = button(200), buy = button(0);
  attack->Add<engine::FastTaps>();
  const auto lock = world.Make<engine::DrawPanel>("lock", UI::GetRoot());  // as the bag's, while it puts something on
  lock->SetDepth(100);
  auto curtain = world.Make<engine::Widget>("curtain", lock->object);
  curtain->SetSize(1200, 700);
  curtain->object->Add<engine::Collider>();
  curtain->object->Add<engine::Curtain>();

  const Vector2 there, elsewhere{300, 0};
  // Times count from the last tap on the old button, and a screen that opens by itself follows 0.1
  // s later. The curtain then stays for 0.35 s, until 0.45 s. So in the sixth case the first tap
  // elsewhere, at 0.4 s, meets the curtain, and the next, at 0.8 s, is heard.
  const struct {
    const char* who;
    Ptr<Object> before;
    int taps;
    bool hasAsked;
    float pause;    // between all taps
    Vector2 aside;  // how far from there they are, once the screen is open
    double heard;   // so many seconds after the opening, or never
  } cases[] = {
      {"strikes on", attack, 3, false, 0.4f, there, -1},
      {"strikes slowly", attack, 1, false, 0.7f, there, -1},
      {"buys on", buy, 3, false, 0.5f, there, 0.5},
      {"has stopped", attack, 3, false, 1.1f, there, 1.1},
      {"looks and taps", attack, 3, false, 0.7f, elsewhere, 0.7},
      {"strikes and then answers elsewhere", attack, 3, false, 0.4f, elsewhere, 0.85},
      {"has tapped once, and it comes late", buy, 1, false, 0.5f, there, 0.5},
      {"has asked for it", buy, 3, true, 0.5f, there, 0.5},
      {"strikes, and that ends the fight", attack, 3, true, 0.4f, there, -1},
  };
  const auto open = [] { UI::SetVisiblePanel<Panel_Asks>(true); };
  const auto screen = UI::GetPanel<Panel_Asks>();
  const auto openLocked = Bind(screen.Get(), [&] {
    open();
    lock->object->SetActive(true);
    screen->After(0.35, Bind(screen.Get(), [&] { lock->object->SetActive(false); }));
  });
  double opened = 0, heard = 0;
  // Keeps only the first tap heard; -1 means still none.
  Listen(screen->object->Find("Craft")).click = Bind(screen.Get(), [&] {
    if (heard < 0) heard = world.clock.Seconds() - opened;
  });
  lock->object->SetActive(false);
  for (const auto& one : cases) {
    screen->SetVisible(false);
    // The case before may have left an opening click on this button, and the taps that lead in
    // must not open the screen.
    Listen(one.before).click = nullptr;
    // Two quiet seconds, so that the taps of one case aren't taken for the start of the next.
    world.Run(2);
    const Vector2 place = Part(one.before).Pixel();
    const auto tap = [&](Vector2 pixel) {
      InputDevice::FeedTouch(0, TouchPhase::Began, pixel);
      InputDevice::FeedTouch(0, TouchPhase::Ended, pixel);
      world.Run(one.pause);
    };
    // One tap fewer than the case names: the last is made below, after the opening has been
    // arranged and the time noted.
    for (int i = 1; i < one.taps; ++i) tap(place);
    if (one.hasAsked) Listen(one.before).click = open;
    else screen->After(0.1, openLocked);
    opened = world.clock.Seconds();
    heard = -1;
    tap(place);
    while (world.clock.Seconds() - opened < 5) tap(place + one.aside);
    EXPECT_NEAR(heard, one.heard, 0.1) << one.who;
  }

  screen->SetVisible(false);
  Listen(attack).click = nullptr;
  // It lies exactly on the attack button, takes tap 4 and hides itself; taps 5 to 7 strike again,
  // and the screen opens before tap 8. None of the last four may reach it.
  const auto notice = button(200);
  Listen(notice).click = [](Ptr<Object> o) { o->SetActive(false); };
  notice->SetActive(false);
  world.Run(2);
  heard = -1;
  for (int taps = 0; taps < 12; ++taps) {
    if (taps == 4) notice->SetActive(true);  // as the one of a victory
    if (taps == 8) open();
    InputDevice::FeedTouch(0, TouchPhase::Began, Part(attack).Pixel());
    InputDevice::FeedTouch(0, TouchPhase::Ended, Part(attack).Pixel());
    world.Run(0.4f);
  }
  EXPECT_FALSE(notice->ActiveInScene());
  EXPECT_EQ(heard, -1) << "a notice has taken a tap in between";
}

TEST(Panel, LiesOnTheEdgesOfTheScreen) {
  PanelScreens world;
  auto panel = UI::GetPanel<Panel_A>();
  panel->GetUIPanel()->SetClipping(true);
  panel->GetUIPanel()->SetClip({0, 0, 200, 100});
  panel->SetShowPosition_Right();
  panel->SetVisible(true);
  // The screen is 1280 x 720 around its centre, so half of the 200 wide clip leaves 640 - 100 =
  // 540; at the bottom it is -(360 - 50) = -310.
  EXPECT_EQ(panel->object->LocalPosition(), Vector3(540, 0));
  panel->SetShowPosition_BottomLeft();
  // The panel is already visible, so the second argument asks for it to be placed anew.
  panel->SetVisible(true, true);
  EXPECT_EQ(panel->object->LocalPosition(), Vector3(-540, -310));

  auto tip = world.NewObject("tip");
  tip->SetLocalPosition({0, 300});
  EXPECT_EQ(IPanel::GetScrConstraintOffset({1, 1}, 360, tip, {100, 120}), Vector3(0, 60));
  tip->SetLocalPosition({0, -300});
  EXPECT_EQ(IPanel::GetScrConstraintOffset({-1, -1}, 360, tip, {100, 120}), Vector3(-100, 60));
}

TEST(Panel, TheBackKeyClosesTheLatest) {
  PanelScreens world;
  auto a = UI::SetVisiblePanel<Panel_A>(true);
  auto b = UI::SetVisiblePanel<Panel_B>(true);
  auto asks = UI::SetVisiblePanel<Panel_Asks>(true);
  for (int presses = 1; presses < 3; ++presses) {
    // Panel_Asks counts the request and stays open, so it stays the latest, and Panel_B isn't
    // reached until it is hidden.
    EXPECT_TRUE(UI::CloseCurOpenPanel());
    EXPECT_EQ(asks->asked, presses) << "what the close button asks, the back key asks";
  }
  asks->SetVisible(false);
  EXPECT_TRUE(UI::CloseCurOpenPanel());
  EXPECT_FALSE(b->IsVisible());
  EXPECT_TRUE(a->IsVisible());
  EXPECT_TRUE(UI::CloseCurOpenPanel());
  EXPECT_FALSE(a->IsVisible());
  b->SetVisible(true);
  b->SetVisible(false);
  EXPECT_FALSE(UI::CloseCurOpenPanel()) << "nothing was open";

  // With the stack switched off by this setting the back key closes nothing.
  world.Table(R"(<idspace id="GameConfig"><row id="1" name="EnableUIPanelStack" default="false"/></idspace>)");
  a->SetVisible(true);
  UI::CloseCurOpenPanel();
  EXPECT_TRUE(a->IsVisible());
}

TEST(Panel, TheBackKeyDoesntCutAShowShort) {
  PanelScreens world;
  auto other = UI::SetVisiblePanel<Panel_A>(true);
  auto shows = UI::SetVisiblePanel<Panel_B>(true);
  shows->Start("show", Presentation::Await(shows, 0));
  // The first press meets the show just started, the second comes a frame after it was stopped;
  // neither may close the panel.
  for (const bool isOver : {false, true}) {
    if (isOver) world.Frame();
    UI::CloseCurOpenPanel();
    EXPECT_TRUE(shows->IsVisible());
    shows->Stop("show");
  }
  shows->SetVisible(false);
  UI::CloseCurOpenPanel();
  EXPECT_FALSE(other->IsVisible()) << "nothing is shown there";
}

TEST(Panel, AScreenLeadsBackToTheOneThatSteppedAside) {
  PanelScreens world;
  Ptr<IPanel> a = UI::GetPanel<Panel_A>(), b = UI::GetPanel<Panel_B>();
  static int home;
  home = 0;
  auto openBoth = [&] {
    a->OnCloseEvent = [] { ++home; };
    a->SetVisible(true);
    // StepAside hides the panel and hands back the call that shows it again. It must keep the
    // panel's own OnCloseEvent for later: run now, it would raise the count too early.
    b->OnCloseEvent = a->StepAside();
    b->SetVisible(true);
    EXPECT_FALSE(a->IsVisible());
  };
  openBoth();
  UI::CloseCurOpenPanel();
  EXPECT_TRUE(a->IsVisible());
  EXPECT_EQ(home, 0);
  UI::CloseCurOpenPanel();
  EXPECT_EQ(home, 1) << "its own way back is there again";

  openBoth();
  UI::HidePanelWithNpc();
  EXPECT_FALSE(a->IsVisible() || b->IsVisible()) << "what is cleared away opens nothing";
  b->SetVisible(true);
  b->SetVisible(false);
  EXPECT_FALSE(a->IsVisible()) << "the way back was that showing's";

  openBoth();
  UI::CloseAllPanel(false);
  EXPECT_FALSE(a->IsVisible() || b->IsVisible());
  UI::RecoverAll(false);
  EXPECT_TRUE(b->IsVisible());
  b->SetVisible(false);
  EXPECT_TRUE(a->IsVisible()) << "what comes back has its way back again";
  EXPECT_EQ(home, 1);
}

TEST(Panel, TheMoneyIsThereWhileAWindowShowsIt) {
  PanelScreens world;
  world.Template("UI/Panel/Panel_Shop", R"(<DrawPanel components="IPanel"/>)");
  auto shop = UI::MadePanel("Panel_Shop");
  shop->showsMoney = true;
  auto isShown = [] { return UI::IsPanelVisible("Panel_Resources"); };
  Ptr<IPanel> a = UI::GetPanel<Panel_A>(), b = UI::GetPanel<Panel_B>();
  a->SetVisible(true);
  EXPECT_FALSE(isShown());
  b->SetVisible(true);
  // Opening Panel_A again lifts it over Panel_B, so the bar has to fit in between: above the panel
  // that shows money, below the one that doesn't.
  a->SetVisible(false);
  a->SetVisible(true);
  auto bar = UI::MadePanel("Panel_Resources");
  EXPECT_TRUE(b->GetUIPanel()->IsBelow(*bar->GetUIPanel()) && bar->GetUIPanel()->IsBelow(*a->GetUIPanel()));

  shop->OnCloseEvent = b->StepAside();
  shop->SetVisible(true);
  shop->SetVisible(false);
  EXPECT_TRUE(b->IsVisible() && isShown()) << "the closing one doesn't take it away";
  UI::CloseAllPanel(false);
  EXPECT_FALSE(isShown());
  UI::RecoverAll(false);
  EXPECT_TRUE(isShown());
  b->SetVisible(false);
  EXPECT_FALSE(isShown());
}

TEST(Panel, AllCloseForAFullScreenModeAndComeBack) {
  PanelScreens world;
  auto a = UI::SetVisiblePanel<Panel_A>(true);
  // Only made, never opened, so recovering must leave it closed.
  auto b = UI::GetPanel<Panel_B>();
  EXPECT_FALSE(UI::CheckIdleMode());
  UI::CloseAllPanel(false);
  EXPECT_FALSE(a->IsVisible());
  EXPECT_TRUE(UI::CheckIdleMode());
  UI::RecoverAll(false);
  EXPECT_TRUE(a->IsVisible());
  EXPECT_FALSE(b->IsVisible());
  UI::CloseAllPanel(false);
  UI::RemoveVisiblePanel(a);
  UI::RecoverAll(false);
  EXPECT_FALSE(a->IsVisible());
}

TEST(Panel, UndoesItsChangesOnceHoweverItEnds) {
  PanelScreens world;
  static int wentOn;
  const auto endOfScene = [](Panel_A&) {
    UI::LeaveScene();
    UI::OnEndScene();
  };
  // The count covers two calls, OnCloseEvent and switchedOff: 2 when the close button is used, 1
  // when the panel is hidden from elsewhere, 0 when the scene or the object ends under it. The
  // close step must be written once in each case, and the after step only when the panel lives on.
  const struct {
    const char* how;
    void (*end)(Panel_A&);
    const char* steps;
    int wentOn;  // the way back, and what the opener undoes
  } ends[] = {
      {"the close button", [](Panel_A& a) { a.OnButtonClose(); }, "close after ", 2},
      {"somebody who goes elsewhere", [](Panel_A&) { UI::HidePanel<Panel_A>(); }, "close after ", 1},
      {"its scene", endOfScene, "close ", 0},
      {"its scene, while it fades out",
       [](Panel_A& a) {
         // The fade has begun and the close step is still owed when the scene ends, so the end of
         // the scene must write it.
         a.EnableFade(0, 1);
         a.GetUIPanel()->SetAlpha(1);
         a.SetVisible(false);
         g_steps.clear();
         UI::LeaveScene();
         UI::OnEndScene();
       },
       "close ", 0},
      {"an object that has ended", [](Panel_A& a) { engine::Destroy(a.object); }, "close ", 0},
  };
  for (auto& end : ends) {
    wentOn = 0;
    auto a = UI::SetVisiblePanel<Panel_A>(true);
    a->OnCloseEvent = a->switchedOff = [] { ++wentOn; };
    world.Frame();
    g_steps.clear();
    end.end(*a);
    // A hook that ran late or twice would show in these frames.
    world.Frame(2);
    EXPECT_EQ(g_steps, end.steps) << end.how;
    EXPECT_EQ(wentOn, end.wentOn) << end.how;
  }

  UI::GetPanel<Panel_A>();
  g_steps.clear();
  endOfScene(*UI::GetPanel<Panel_A>());
  EXPECT_EQ(g_steps, "") << "it was only made";
}

TEST(Panel, ASceneEndsWithItsScreens) {
  PanelScreens world;
  // A Ref turns false when its object ends, so it can still be asked after the scene is gone.
  Ref<Panel_A> a = UI::SetVisiblePanel<Panel_A>(true);
  Ref<IPanel> chat = UI::MadePanel("Panel_Chat");
  auto bubble = world.NewObject("bubble", UI::GetGroupComment());
  Ref<Object> seen = bubble;
  UI::OnEndScene();
  EXPECT_FALSE(a);
  EXPECT_FALSE(seen);
  EXPECT_FALSE(UI::FindPanel("Panel_A"));
  // Panel_Chat and Panel_Fade outlive the scene; the same chat panel is kept, not a new one made.
  EXPECT_EQ(UI::FindPanel("Panel_Chat"), chat.Get());
  EXPECT_TRUE(UI::FindPanel("Panel_Fade"));
}

TEST(Lists, ReuseTheirRows) {
  PanelScreens world;
  world.Template("UI/ListItem/ListItem_Number", "<Widget size=\"100,20\"/>");
  auto group = world.NewObject("rows");
  auto grid = group->Add<Grid>();
  grid->perLine = 1;
  grid->cellHeight = 20;
  auto fill = [&](int count) {
    // The throw for row 1 must cost only that row: row 2 still gets number 3 and its place 2 x 20
    // below the first.
    FillList<ListItem_Number>(grid, count, [](auto& row, int i) {
      if (i == 1) throw MissingValue("a damaged record");
      row.number = i + 1;
    });
  };
  fill(3);
  EXPECT_EQ(group->ChildCount(), 3);
  EXPECT_EQ(group->Child(2)->Get<ListItem_Number>()->number, 3);
  EXPECT_EQ(group->Child(2)->LocalPosition(), Vector3(0, -40));
  auto first = group->Child(0);
  // Rows no longer needed are switched off, not ended, so filling four later makes only one new
  // object.
  fill(1);
  EXPECT_EQ(group->Child(0), first);
  EXPECT_FALSE(group->Child(1)->Active());
  fill(4);
  EXPECT_EQ(group->ChildCount(), 4);
}
