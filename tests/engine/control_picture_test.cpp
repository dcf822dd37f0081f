// The controls in their states, drawn into a picture: look at it after changes.
#include "engine/controls/button.h"
#include "engine/controls/input_field.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/slider.h"
#include "engine/draw/camera.h"
#include "engine/draw/texture.h"
#include "engine/platform/input_device.h"
#include "engine/platform/resource.h"
#include "engine/platform/window.h"
#include "engine/templates/template.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/ui_root.h"
#include "engine/world/collider.h"
#include "picture_file.h"
#include "world.h"

namespace {

// Builds controls from bare sprites and labels under one page, with positions measured from the
// page's middle.
struct ControlSheet : World {
  Ptr<Object> page = Make<DrawPanel>("page")->object;
  Ptr<Sprite> Put(std::string name, Vector3 place, std::string_view sprite, int width, int height,
                  Ptr<Object> parent = nullptr) {
    auto s = Make<Sprite>(std::move(name), parent ? parent : page);
    s->SetSpriteName(sprite);
    s->SetSize(width, height);
    s->object->SetLocalPosition(place);
    return s;
  }
  // A text field needs a collider to be hit by the pointer and a label below it for the text. The
  // label sits at depth 2 to be drawn over its box, and 20 units inside the left edge: -140
  // against -160.
  Ptr<Input> Field(std::string name, float y) {
    auto box = Put(std::move(name), {-400, y}, "input", 320, 56);
    box->object->Add<Collider>();
    auto label = Make<Label>("text", box->object);
    label->SetPivot(Pivot::Left);
    label->SetFontSize(22);
    label->SetDepth(2);
    label->object->SetLocalPosition({-140, 0});
    auto input = box->object->Add<Input>();
    input->SetHint("请输入名字");
    input->selectedSprite = "input_on";
    return input;
  }
};
}  // namespace

TEST(Pictures, Controls) {
  Resource::AddFolder((ProgramFolder() / "content").string());
  // Content may lie beside the program or two folders up, so both places are added.
  Resource::AddFolder((ProgramFolder() / "../../content").string());
  if (!Window::Open({.offScreen = true})) GTEST_SKIP() << "nothing can be drawn here";
  ControlSheet sheet;
  UiRoot::Current()->object->GetBelow<Camera>()->background = Color::Hex(0x2A1C15);

  // Left empty so that its hint stays visible.
  sheet.Field("hint", 280);
  sheet.Field("filled", 210)->SetValue("星辉长剑");
  auto secret = sheet.Field("secret", 140);
  secret->password = true;
  secret->SetValue("secret");
  for (int i = 0; i < 3; ++i) {
    auto bar = sheet.Put("track", {-400, -20 - 60 * static_cast<float>(i)}, "slider", 320, 16);
    auto fill = sheet.Put("fill", {}, "slider_fill", 320, 16, bar->object);
    fill->SetDepth(1);
    auto slider = bar->object->Add<Slider>();
    slider->foreground = fill;
    slider->thumb = sheet.Put("knob", {}, "slider_knob", 40, 40, bar->object)->object;
    slider->thumb->Get<Sprite>()->SetDepth(2);
    // The copy is what gets drawn. Its foreground and thumb must point to its own parts, as the
    // original is destroyed before the value is set.
    auto copy = Copy(bar->object, sheet.page);
    Destroy(bar->object);
    // The three values are 0.1, 0.55 and 1: nearly empty, about half and full.
    copy->Get<Slider>()->SetValue(0.1f + 0.45f * static_cast<float>(i));
  }

  auto view = sheet.Make<DrawPanel>("view", sheet.page);
  view->SetDepth(3);
  view->object->SetLocalPosition({100, 100});
  // Rows of 78 at steps of 84 need 1002 units, far more than the 400 shown, so there is something
  // to scroll and to clip.
  view->SetClip({0, 0, 400, 400});
  view->SetClipping(true);
  auto scroll = view->object->Add<ScrollView>();
  for (int i = 0; i < 12; ++i) {
    auto row =
        sheet.Put("row" + std::to_string(i), {0, 160 - 84 * static_cast<float>(i)}, "row", 396, 78, view->object);
    row->object->Add<Collider>();
    // Lets a drag that begins on a row move the view around it.
    row->object->Add<DragScroll>();
    auto label = sheet.Make<Label>("text", row->object);
    label->SetDepth(2);
    label->SetText("第 " + std::to_string(i + 1) + " 行");
  }
  auto bar = sheet.Make<ScrollBar>("bar", sheet.page);
  bar->object->SetLocalPosition({320, 100});
  bar->direction = SliderDirection::Down;
  bar->foreground = sheet.Put("handle", {}, "slider_fill", 12, 400, bar->object);
  auto copy = Copy(bar->object, sheet.page)->Get<ScrollBar>();
  Destroy(bar->object);
  // View and bar are joined in both directions, and after copying, so that neither refers to the
  // bar just destroyed.
  copy->view = scroll;
  scroll->verticalBar = copy;
  // Comes when the rows and the bar are in place; the drag after it then starts from the top.
  scroll->Reset();
  Part(view->object)["row2"].Drag({0, 150});

  auto long_ = sheet.Field("long", 70);
  Part(long_->object).Type("这一行字比输入框长得多，所以只看得见光标附近的那一部分");
  // Text still being composed by an input method is shown in the field without being part of its
  // value yet.
  InputDevice::FeedComposing("ni hao");
  sheet.Frame();

  for (int i = 0; i < 3; ++i) Window::Frame(1.0 / 30);
  std::filesystem::create_directories(ProgramFolder() / "pictures");
  // Saved ahead of the checks, so that a failing run leaves a picture to look at too.
  Window::SavePicture((ProgramFolder() / "pictures/controls.png").string());

  auto picture = Window::Picture();
  auto bright = [&](int x, int y) {  // from the top left
    // Pixel counts rows from the bottom, hence the turn. The background's red is 42 of 255, about
    // 0.16, and stays well below the bound.
    Color c = picture->Pixel(x, picture->Height() - 1 - y);
    return c.r > 0.8f && c.g > 0.6f;
  };
  // In a picture of 1280 by 720 with the origin in its middle, the field at y 70 has its centre at
  // row 290 and its top edge at 262, so row 264 is on its frame. Row 194 is the same spot on the
  // field above, which is not selected.
  EXPECT_TRUE(bright(240, 264) && !bright(240, 194));  // the frame of the field that is typed in
  // At 0.55 the fill reaches from column 80 to 256, between the two columns tested.
  EXPECT_TRUE(bright(180, 439) && !bright(330, 439));  // the middle slider
  EXPECT_TRUE(bright(960, 200) && !bright(960, 400));  // the scroll bar's handle
}
