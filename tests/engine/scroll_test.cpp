// Grids, tables, scrolling and dragged items.
#include "engine/controls/drag_item.h"
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/spring.h"
#include "engine/platform/input_device.h"
#include "engine/templates/template.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/table.h"
#include "engine/widgets/widget.h"
#include "engine/world/collider.h"
#include "world.h"

namespace {
// Handlers append here, and Log() empties it as it reads, so each expectation sees what has
// happened since the last one.
std::string g_scrolled;

// A view of 300 × 200 over a column of cells of 100 × 100, the first one's top at the view's top.
struct Scrolling : testing::Test {
  // The order of these members matters: the view and the grid are made on the panel's object, and
  // all of them need the world.
  World world;
  Ptr<DrawPanel> panel = world.Make<DrawPanel>("view");
  Ptr<ScrollView> view = panel->object->Add<ScrollView>();
  Ptr<Grid> grid = world.Make<Grid>("grid", panel->object);

  void SetUp() override {
    panel->SetClip({0, 0, 300, 200});
    panel->SetClipping(true);
    // The clip reaches from -100 to 100. A cell 100 high with its centre at 50 ends at 100, level
    // with the view's top.
    grid->object->SetLocalPosition({0, 50, 0});
    grid->cellWidth = grid->cellHeight = 100;
    grid->perLine = 1;
  }
  // Adds to the cells that are there already, with names starting from 0 again. Calling it with 1
  // and then 5 gives six cells, so use Cell(i) to find one and not its name.
  void Cells(int count) {
    for (int i = 0; i < count; ++i) {
      auto cell = world.Make<Widget>(std::to_string(i), grid->object);
      cell->object->Add<Collider>();
      cell->object->Add<DragScroll>();
    }
    grid->Reposition();
  }
  Part Cell(int i) { return grid->object->Child(i); }
  float Offset() { return panel->ClipOffset().y; }
  std::string Log() { return std::exchange(g_scrolled, ""); }
};

struct Watcher : Component {
  Ptr<ScrollView> view;
  // Writes "past" if a spring is already pulling the view back at the moment the drag ends, and
  // "done" if the view may stay where it was left.
  void OnFinished() {
    auto spring = view->object->Get<Spring>();
    bool past = spring && spring->IsEnabled() && view->object->Get<DrawPanel>()->ClipOffset().y < 0;
    g_scrolled += past ? "past " : "done ";
  }
  void OnSettled() { g_scrolled += "settled "; }
};

struct Icon : DragItem {
  bool copies = false;
  Ptr<Icon> copy;
  void SetUp() override { g_scrolled += "setup "; }
  // With copies set, the drag goes to a new copy beside the source. The pointer is redirected to
  // it, so that later moves and the release reach the copy, and its preparation and start are
  // called by hand because the base class's start is skipped.
  void OnDragStart() override {
    if (!copies) return DragItem::OnDragStart();
    if (!Allowed()) return;
    copy = Copy(object, object->Parent())->Get<Icon>();
    Pointer::Touch().pressed = Pointer::Touch().dragged = copy->object;
    copy->Prepare();
    copy->OnDragDropStart();
  }
  void OnDragDropStart() override { g_scrolled += "start "; }
  void OnDragDropRelease(Ptr<Object> surface) override {
    g_scrolled += "on:" + (surface ? surface->name : "") + " ";
    // The copy removes itself after the drop. The source has no "(Clone)" in its name and stays.
    if (object->name.find("(Clone)") != std::string::npos) Destroy(object);
  }
};
COMPONENT(Icon)
}  // namespace

TEST_F(Scrolling, GridsAndTablesPlaceWhatIsSwitchedOn) {
  Cells(5);
  grid->perLine = 2;
  Cell(1).object->SetActive(false);
  Cell(2).object->SetLocalPosition({0, 0, -7});
  // Cell 1 is off and takes no place, so 0, 2, 3 and 4 fill two lines of two: cell 2 goes to the
  // second column and cell 4 below it. The depth of -7 is kept.
  grid->Reposition();
  EXPECT_EQ(Cell(2)->LocalPosition(), Vector3(100, 0, -7));
  EXPECT_EQ(Cell(4)->LocalPosition(), Vector3(100, -100, 0));
  grid->pivot = GridPivot::Centre;
  grid->Reposition();
  EXPECT_EQ(Cell(0)->LocalPosition(), Vector3(-50, 50, 0));
  // Five cells at two per line need three lines, the last one half full.
  EXPECT_EQ(grid->Lines(5), 3);
  grid->perLine = 0;
  EXPECT_EQ(grid->Lines(5), 1) << "there is no limit";

  auto table = grid->object->Add<Table>();
  table->columns = 2;
  table->padding = {5, 0};
  Cell(0).Get<Widget>()->SetSize(50, 30);
  Cell(3).Get<Widget>()->SetSize(20, 80);
  // The first column is as wide as its widest cell, 50, plus 5 on both sides, which makes 60. The
  // first line is 100 high because of cell 2, so cell 3 begins at -100.
  table->Reposition();
  EXPECT_EQ(Cell(0)->LocalPosition(), Vector3(5 + 25, -15, 0));
  EXPECT_EQ(Cell(2)->LocalPosition(), Vector3(60 + 5 + 50, -50, -7));
  EXPECT_EQ(Cell(3)->LocalPosition(), Vector3(5 + 10, -100 - 40, 0));
}

TEST_F(Scrolling, ADragMovesThePanelAndItsClip) {
  Cells(6);
  auto watcher = world.NewObject("watcher")->Add<Watcher>();
  watcher->view = view;
  view->dragFinished += Bind(watcher.Get(), &Watcher::OnFinished);

  Cell(0).Drag({0, 100});
  // The clip moves against the panel by the same amount, so the window stays in place on the
  // screen while the contents move up.
  EXPECT_NEAR(Offset(), -100, 1);
  EXPECT_NEAR(panel->object->LocalPosition().y, 100, 1);
  EXPECT_EQ(Log(), "done ");
  EXPECT_FALSE(panel->object->Get<Spring>());
  EXPECT_EQ(Pointer::ObjectAt(Cell(0).Pixel()), nullptr);  // scrolled out of sight

  // Six cells are 600 high in a view of 200, so the end is at -400. From -100 the finger has 300
  // left; the other 20 count half, which leads to about -410.
  Cell(2).Drag({0, 320}, 0.5f);  // past the end: it follows at half the speed and glides back
  EXPECT_EQ(Log(), "past ");
  EXPECT_LT(Offset(), -401);
  EXPECT_TRUE(panel->object->Get<Spring>()->IsEnabled());
  world.Run(2);
  EXPECT_NEAR(Offset(), -400, 0.1f);
  EXPECT_FALSE(panel->object->Get<Spring>()->IsEnabled());
  view->Reset();
  EXPECT_NEAR(Offset(), 0, 0.01f);

  // Code jumps by setting the pair; nothing corrects it until Scroll().
  panel->object->SetLocalPosition({0, 900, 0});
  panel->SetClipOffset({0, -900});
  world.Run(1);
  EXPECT_EQ(Offset(), -900);
  view->Scroll(0.01f);
  EXPECT_NEAR(Offset(), -400, 1);

  view->Reset();
  // The one cell left is 100 high in a view of 200, so there is nothing to scroll to.
  for (int i = 1; i < 6; ++i) Cell(i).object->SetActive(false);
  Cell(0).Drag({0, 80});
  world.Run(2);
  EXPECT_NEAR(Offset(), 0, 0.1f);  // short contents return to the start
  view->SetEnabled(false);
  Cell(0).Drag({0, 80});
  EXPECT_NEAR(Offset(), 0, 0.1f);
}

TEST_F(Scrolling, TheWheelScrollsAListEvenBetweenItsRows) {
  Cells(6);
  auto screen = world.Make<DrawPanel>("screen");
  auto ground = world.Make<Widget>("ground", screen->object);
  // The ground is larger than the list and has a collider, so beside the cells the mouse lies on
  // the ground and not on anything of the list.
  ground->SetSize(1000, 600);
  ground->object->Add<Collider>();
  panel->object->SetParent(screen->object);
  world.Run(0.1f);
  // The cells reach 50 to each side and the view 150. So 0 is on a cell, 100 is between the cells
  // and the view's edge, and 300 is outside. One notch scrolls by 80.
  const auto turnAt = [&](float besideTheCells) {
    InputDevice::FeedMouse(Part(ground->object).Pixel() + Vector2{besideTheCells, 0});
    InputDevice::FeedWheel(-1);
    world.Run(2);
    return Offset();
  };
  EXPECT_NEAR(turnAt(0), -80, 1);
  EXPECT_NEAR(turnAt(100), -160, 1);
  EXPECT_NEAR(turnAt(300), -160, 1);  // outside the list
}

TEST_F(Scrolling, AFingerBesideTheCellsScrollsToo) {
  Cells(1);
  // 120 is beside the cells, which end at 50, and still within the view, which ends at 150.
  const Vector2 beside = Cell(0).Pixel() + Vector2(120, 0);
  EXPECT_EQ(Pointer::ObjectAt(beside), nullptr) << "there is nothing to scroll";
  Cells(5);
  InputDevice::FeedTouch(1, TouchPhase::Began, beside);
  for (const float way : {20, 60, 100}) {
    InputDevice::FeedTouch(1, TouchPhase::Moved, beside + Vector2(0, way));
    world.Frame();
  }
  world.Frame(3);
  InputDevice::FeedTouch(1, TouchPhase::Ended, beside + Vector2(0, 100));
  world.Frame(2);
  EXPECT_NEAR(Offset(), -100, 1);
}

TEST_F(Scrolling, ABarAndItsViewMoveEachOther) {
  Cells(6);
  auto bar = world.Make<ScrollBar>("bar");
  bar->direction = SliderDirection::Down;
  auto handle = world.Make<Widget>("handle", bar->object);
  handle->SetSize(10, 200);
  auto made = Copy(bar->object, world.ui.object)->Get<ScrollBar>();
  // The copy needs its own child as the handle, or it would move the one of the bar it was copied
  // from.
  made->foreground = made->object->Child(0)->Get<Widget>();
  made->view = view;
  view->verticalBar = made;
  view->Reset();
  EXPECT_EQ(made->Value(), 0);
  made->SetValue(0.5f);
  // The way is 600 - 200 = 400, so half of it is -200. The drag below leads to -300, and 300 / 400
  // is 0.75.
  EXPECT_NEAR(Offset(), -200, 0.1f);
  Cell(3).Drag({0, 100});
  EXPECT_NEAR(made->Value(), 0.75f, 0.01f);
}

TEST_F(Scrolling, TheNearestCellGlidesToTheMiddle) {
  Cells(6);
  auto centre = grid->object->Add<CentreOnChild>();
  auto watcher = world.NewObject("watcher")->Add<Watcher>();
  centre->settled += Bind(watcher.Get(), &Watcher::OnSettled);
  EXPECT_FALSE(centre->Centred());
  // After 60 the centres of cells 0, 1 and 2 lie at 110, 10 and -90. Cell 1 is nearest to 0 and
  // has to go back by 10, to an offset of -50.
  Cell(0).Drag({0, 60});  // the middle is now between 1 and 2, nearer to 1
  EXPECT_EQ(centre->Centred()->name, "1");
  world.Run(2);
  EXPECT_NEAR(Offset(), -50, 0.1f);
  EXPECT_EQ(Log(), "settled ");
  centre->Centre(Cell(1).object);  // is there already
  // Centring cell 0 takes an offset of 50, which lies before the start of the list and is allowed
  // here. Both calls together report one settling.
  centre->Centre(Cell(0).object);  // beyond the start
  EXPECT_EQ(centre->Centred()->name, "0");
  world.Run(2);
  EXPECT_NEAR(Offset(), 50, 0.1f);
  EXPECT_EQ(Log(), "settled ");
}

TEST_F(Scrolling, ItemsAreDraggedOntoOthers) {
  auto icon = world.Make<Widget>("icon")->object->Add<Icon>();
  icon->object->Add<Collider>();
  icon->object->Get<Widget>()->SetDepth(5);
  auto slot = world.Make<Widget>("slot");
  slot->object->SetLocalPosition({400, 0, 0});
  slot->object->Add<Collider>();
  world.Frame();
  Part(icon->object).DragTo(slot->object);
  EXPECT_EQ(Log(), "setup start on:slot ");
  EXPECT_NEAR(icon->object->LocalPosition().x, 400, 1);
  // Nothing lies there, so the release comes without a surface. "setup" is missing because the
  // item was prepared in its first drag; a copy is new each time and sets itself up again.
  Part(icon->object).Drag({0, -200});
  EXPECT_EQ(Log(), "start on: ");

  icon->object->SetLocalPosition({});
  icon->copies = true;
  for (int i = 0; i < 2; ++i) {
    Part(icon->object).DragTo(slot->object);
    EXPECT_EQ(Log(), "setup start on:slot ");
    EXPECT_EQ(icon->object->LocalPosition(), Vector3());  // the source stays
  }
  world.Frame();
  EXPECT_FALSE(world.ui.Has("icon(Clone)"));

  // The slot lies to the side, so a drag towards it is refused and no copy is made.
  icon->restriction = DragRestriction::Vertical;
  Part(icon->object).DragTo(slot->object);
  EXPECT_EQ(Log(), "");
  icon->restriction = DragRestriction::PressAndHold;
  Part(icon->object).DragTo(slot->object);
  EXPECT_EQ(Log(), "");
  // The same way counts once the finger has rested for 1.1 seconds before it moves.
  InputDevice::FeedTouch(0, TouchPhase::Began, Part(icon->object).Pixel());
  world.Run(1.1f);
  InputDevice::FeedTouch(0, TouchPhase::Moved, Part(slot->object).Pixel());
  InputDevice::FeedTouch(0, TouchPhase::Ended, Part(slot->object).Pixel());
  world.Frame(2);
  EXPECT_EQ(Log(), "setup start on:slot ");
}
