// Toggles, sliders, text fields and lists to choose from.
#include "engine/controls/input_field.h"
#include "engine/controls/popup_list.h"
#include "engine/controls/slider.h"
#include "engine/controls/toggle.h"
#include "engine/platform/input_device.h"
#include "engine/templates/template.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/world/collider.h"
#include "world.h"

namespace {
// The handlers below append to this one string. Log() hands it out and empties it, so each check
// sees what was told since the last one.
std::string g_told;

struct ChangeTeller : Component {
  Ptr<Toggle> watched;
  // Reads Toggle::current, which stands for the toggle that is telling its change right now. The
  // name is followed by + or - for its value, then by ! if the watched toggle is on at that
  // moment.
  void OnToggle() {
    auto& t = Toggle::current;
    g_told += t->object->name + (t->Value() ? "+" : "-") + (watched && watched->Value() ? "!" : "") + " ";
  }
  void OnInput() { g_told += Input::current->object->name + "=" + Input::current->Value() + " "; }
  void OnSlider() { g_told += std::to_string(Slider::current->Value()).substr(0, 4) + " "; }
  void OnChoice() { g_told += PopupList::current->Value() + " "; }
};

// The members are made in the order they stand in: the screen needs the world, and the teller
// needs the screen.
struct Values : testing::Test {
  World world;
  Ptr<Object> screen = world.Make<DrawPanel>("screen")->object;
  Ptr<ChangeTeller> teller = screen->Add<ChangeTeller>();
  std::string Log() { return std::exchange(g_told, ""); }
  Ptr<Toggle> MakeToggle(std::string name, int group, Ptr<Object> parent) {
    auto t = world.Make<Toggle>(std::move(name), parent);
    t->group = group;
    t->change += Bind(teller.Get(), &ChangeTeller::OnToggle);
    return t;
  }
};
}  // namespace

TEST_F(Values, OneToggleOfAGroupIsOn) {
  auto inner = world.Make<DrawPanel>("inner", screen)->object;
  // A group reaches through nested panels, so b counts with a. The toggle under a separate top
  // panel does not, though it has the same number.
  auto a = MakeToggle("a", 1, screen), b = MakeToggle("b", 1, inner), other = MakeToggle("other", 2, screen);
  auto elsewhere = MakeToggle("elsewhere", 1, world.Make<DrawPanel>("second")->object);
  screen->SetActive(false);  // hidden ones tell as well
  elsewhere->SetValue(true);
  other->SetValue(true);
  a->SetValue(true);
  a->SetValue(true);
  EXPECT_EQ(Log(), "elsewhere+ other+ a+ ");
  teller->watched = b;
  b->SetValue(true);
  EXPECT_EQ(Log(), "a- b+! ");  // b reads off while a tells
  b->SetValue(false);           // refused
  EXPECT_TRUE(b->Value() && elsewhere->Value());
  b->optionCanBeNone = true;
  b->SetValue(false);
  b->SetSilently(true);
  EXPECT_EQ(Log(), "b- ");
  EXPECT_FALSE(Toggle::current);
}

TEST_F(Values, ATogglesFirstValueIsToldOnce) {
  auto quiet = MakeToggle("quiet", 0, screen), loud = MakeToggle("loud", 0, screen);
  quiet->StartWith(true);
  loud->StartWith(true);
  // Group 0 ties nothing together, so both can be on. Setting a value silently drops the telling
  // that StartWith left for the first frame, even when the value stays the same. Three frames must
  // tell the other one just once.
  quiet->SetSilently(true);  // code has been there
  world.Frame(3);
  EXPECT_EQ(Log(), "loud+ ");

  auto box = loud->object->Add<Widget>();
  box->object->Add<Collider>();
  Part(box->object).Click();
  EXPECT_EQ(Log(), "loud- ");
  loud->SetEnabled(false);
  Part(box->object).Click();
  EXPECT_EQ(Log(), "");
}

TEST_F(Values, ASliderFollowsTheFinger) {
  auto slider = world.Make<Slider>("slider", screen);
  auto bar = world.Make<Widget>("bar", slider->object);
  bar->SetSize(200, 20);
  slider->foreground = bar;
  slider->object->Add<Collider>()->SetSize({200, 40, 0});
  auto copy = Copy(slider->object, screen)->Get<Slider>();
  copy->change += Bind(teller.Get(), &ChangeTeller::OnSlider);
  slider->object->SetActive(false);
  // 7 is cut to 1, which the slider has already, so nothing is told and the log begins with 0.25.
  // The copy must shrink its own bar: a quarter of 200 is 50.
  copy->SetValue(7);
  copy->SetValue(0.25f);
  EXPECT_EQ(copy->foreground->Width(), 50);
  Part(copy->object).Click();  // in the middle
  EXPECT_NEAR(copy->Value(), 0.5f, 0.01f);
  EXPECT_EQ(Log().substr(0, 5), "0.25 ");
  Part(copy->object).Drag({500, 0});
  EXPECT_EQ(copy->Value(), 1);
  auto again = Copy(copy->object, screen)->Get<Slider>();  // of a bar at its full size
  again->SetValue(0.5f);
  EXPECT_EQ(again->foreground->Width(), 100);
  // The bar is now 20 wide. The next copy has to know the full 200 instead of measuring what it
  // finds, or half would give 10 and not 100.
  copy->SetValue(0.1f);
  again = Copy(copy->object, screen)->Get<Slider>();  // of a short one
  again->SetValue(0.5f);
  EXPECT_EQ(again->foreground->Width(), 100);
}

TEST_F(Values, TypingIntoAField) {
  auto make = [&](std::string name, Vector3 place) {
    auto field = world.Make<Widget>(name, screen);
    field->SetSize(200, 40);
    field->object->SetLocalPosition(place);
    field->object->Add<Collider>();
    auto label = world.Make<Label>("label", field->object);
    label->SetPivot(Pivot::Left);
    label->object->SetLocalPosition({-90, 0, 0});
    auto input = field->object->Add<Input>();
    input->SetHint("name?");
    input->change += Bind(teller.Get(), &ChangeTeller::OnInput);
    return input;
  };
  auto one = make("one", {0, 100}), two = make("two", {0, -100});
  EXPECT_EQ(Part(one->object).Text(), "name?");
  Part(one->object).Type("\xE5\xBC\xA0\xF0\x9F\x98\x80x");  // a letter, a face of two units, a letter
  EXPECT_EQ(one->Cursor(), 4);
  auto press = [&](Key key) { InputDevice::FeedKey(key); };
  // Keys and text wait until the frame and are taken in order: the cursor steps before the x,
  // Backspace removes both units of the face, and Tab sends the text that follows to the second
  // field. The line break is dropped there, while the colour code stays as typed.
  press(Key::Left);
  press(Key::Backspace);
  press(Key::Tab);
  InputDevice::FeedText("[ff0000]a\nb");
  world.Frame();
  EXPECT_EQ(one->Value(), "\xE5\xBC\xA0x");
  EXPECT_EQ(two->Value(), "[ff0000]ab");
  EXPECT_TRUE(two->Selected() && InputDevice::entry.wanted);
  press(Key::SelectAll);
  press(Key::Cut);
  press(Key::Paste);
  press(Key::Paste);
  world.Frame();
  EXPECT_EQ(two->Value(), "[ff0000]ab[ff0000]ab");
  Log();

  // A value equal to the hint counts as empty.
  one->SetValue("name?");
  EXPECT_EQ(one->Value(), "");
  EXPECT_EQ(Log(), "one= ");
  // The limit cuts the word to three letters, so three stars show.
  two->limit = 3;
  two->password = true;
  two->SetValue("secret");
  EXPECT_EQ(Part(two->object).Text(), "***");
  two->object->SetActive(false);
  EXPECT_FALSE(two->Selected() || InputDevice::entry.wanted);

  one->Select();
  press(Key::Back);  // ends the typing, and that is all
  world.Frame();
  EXPECT_FALSE(one->Selected() || InputDevice::BackKey());
  // No field is selected any more to use up the key, so this time BackKey() reports it.
  press(Key::Back);
  world.Frame();
  EXPECT_TRUE(InputDevice::BackKey());
}

TEST_F(Values, ALongLineShowsThePartWithTheCursor) {
  auto field = world.Make<Widget>("field", screen);
  field->SetSize(200, 40);
  field->object->Add<Collider>();
  world.Make<Label>("label", field->object);
  auto input = field->object->Add<Input>();
  const std::string middle(2000, 'x');
  Part(input->object).Type("始a" + middle + "z终");
  const std::string end = Part(input->object).Text();
  // Of 2004 letters only those that fit near the cursor show. size() counts bytes, so the Chinese
  // letter at either end counts as three, which keeps both lengths comparable.
  EXPECT_TRUE(end.ends_with("xxz终") && end.size() < 40) << end;
  InputDevice::FeedKey(Key::Home);
  world.Frame();
  const std::string start = Part(input->object).Text();
  EXPECT_TRUE(start.starts_with("始axx")) << start;
  EXPECT_NEAR(start.size(), end.size(), 1);
}

TEST_F(Values, ChoosingFromAList) {
  auto box = world.Make<Widget>("choice", screen);
  box->object->Add<Collider>();
  auto list = world.Make<DrawPanel>("list", box->object);
  list->SetDepth(9);
  auto row = world.Make<Widget>("row", list->object);
  row->object->SetLocalPosition({0, -100, 0});
  world.Make<Label>("text", row->object);
  auto choice = box->object->Add<PopupList>();
  choice->list = list->object;
  choice->sample = row->object;
  choice->items = {"east", "west"};
  list->object->SetActive(false);
  choice->StartWith("east");
  choice->change += Bind(teller.Get(), &ChangeTeller::OnChoice);
  choice->SetValue("east");
  Part(box->object).Click();
  ASSERT_TRUE(choice->IsOpen());
  // Child 0 is the sample row, and the rows for east and west follow it, so 2 is west. They exist
  // only while the list is open.
  Part(list->object->Child(2)).Click();
  EXPECT_EQ(choice->Value(), "west");
  EXPECT_EQ(Log(), "west ");
  EXPECT_FALSE(choice->IsOpen());
}
