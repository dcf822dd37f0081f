// The player's finger.
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/slide.h"
#include "engine/controls/taps.h"
#include "engine/draw/camera.h"
#include "engine/platform/input_device.h"
#include "engine/platform/window.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/ui_root.h"
#include "engine/world/collider.h"
#include "features/items/list_item_item_new.h"
#include "player/card_info.h"
#include "tour/mishaps.h"
#include "tour/outages.h"
#include "tour/rough/rough.h"
#include "tour/stage.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"

namespace tour {
namespace {

using Search = std::function<std::vector<Ptr<Object>>()>;
constexpr int kFinger = 0, kThumb = 1;
std::optional<Vector2> g_thumb;  // where it holds the stick

// False when the tap counts for nothing: something has come up under the finger meanwhile, or what lay there has begun
// to rest or to cost something else.
bool Press(Vector2 pixel, float seconds) {
  const Ref<Object> aimedAt = Pointer::ObjectAt(pixel);
  InputDevice::FeedTouch(kFinger, TouchPhase::Began, pixel);
  Wait(seconds);
  SufferInTap(pixel);
  const bool isCovered = aimedAt && aimedAt->ActiveInScene() && Pointer::ObjectAt(pixel) != aimedAt;
  const auto* touch = Pointer::Find(kFinger);
  const bool isMeant = !touch || !touch->pressed || Taps::IsStillMeant(*touch, false);
  InputDevice::FeedTouch(kFinger, TouchPhase::Ended, pixel);
  Frame();
  return !isCovered && isMeant;
}

// Waits a moment before the same place is tapped again, or a button that is still busy.
void WaitToBeHeard(Vector2 pixel) {
  while (!IsRough() && InputDevice::IsUnwanted(pixel)) Frame();
}

// The finger rests before it lets go, so that nothing glides on.
void Stroke(Vector2 from, Vector2 to) {
  constexpr int Frames = 10;
  InputDevice::FeedTouch(kFinger, TouchPhase::Began, from);
  Wait(0.1f);
  for (int i = 1; i <= Frames; ++i) {
    InputDevice::FeedTouch(kFinger, TouchPhase::Moved, from + (to - from) * (static_cast<float>(i) / Frames));
    Frame();
  }
  Wait(0.3f);
  InputDevice::FeedTouch(kFinger, TouchPhase::Ended, to);
  Wait(0.3f);
}

// One stroke over the list in which the thing lies out of sight. False when there is no such list, or it is covered.
bool ScrollTowards(Object& thing) {
  auto view = thing.GetAbove<ScrollView>();
  if (!view) return false;
  const auto pixel = [&](float x, float y) {
    return EventCamera::All().front()->Camera()->WorldToScreen(view->object->ToWorld({x, y, 0})).XY();
  };
  const Vector4 clip = view->object->Get<DrawPanel>()->FinalClip();
  const Vector2 middle = pixel(clip.x, clip.y), half = pixel(clip.x + clip.z / 2, clip.y + clip.w / 2) - middle;
  Vector2 way = middle - Pointer::PixelOf(thing);
  if (view->movement == ScrollMovement::Vertical) way.x = 0;
  if (view->movement == ScrollMovement::Horizontal) way.y = 0;
  if (std::abs(way.x) < half.x * 0.8f && std::abs(way.y) < half.y * 0.8f) return false;
  way = {std::clamp(way.x, -half.x * 1.4f, half.x * 1.4f), std::clamp(way.y, -half.y * 1.4f, half.y * 1.4f)};
  for (float aside : {0.0f, 0.1f, -0.1f, 0.2f, -0.2f}) {  // between two cells nothing may take the finger
    const Vector2 from = middle - way * 0.5f + half * aside;
    auto under = Pointer::ObjectAt(from);
    if (!under || !under->IsBelow(*view->object)) continue;
    Stroke(from, from + way);
    return true;
  }
  return false;
}

// Waits until one of them can be tapped and has come to rest. What never rests is tapped after a while.
std::optional<Vector2> Reach(const Search& search) {
  constexpr int MostRestless = 20, MostStrokes = 60;
  AwaitTheLine();
  const int mostFrames = IsRough() ? 5 : 300, framesBeforeScrolling = IsRough() ? 1 : 10;
  std::optional<Vector2> before;
  int restless = 0, strokes = 0;
  for (int frame = 0; frame < mostFrames; frame += IsLineInOutage() ? 0 : 1, Frame(TheStage().stride)) {
    const auto things = search();
    const auto thing = std::ranges::find_if(things, [](auto& one) { return Reachable(*one); });
    if (thing != things.end()) {
      const Vector2 pixel = Pointer::PixelOf(**thing);
      const bool rests = before && (pixel - *before).Length() < 1;
      before = pixel;
      const auto under = Pointer::ObjectAt(pixel);
      const bool hasJustSlid = engine::Slide::MeantAt(pixel, under) != under;
      // Not so fast, or the button is busy, or what it asks for would be lost.
      if (!IsRough() && (hasJustSlid || InputDevice::IsUnwanted(pixel) || IsLineInOutage())) continue;
      if (IsRough() || rests || ++restless > MostRestless) return pixel;
    } else if (!things.empty() && frame >= framesBeforeScrolling && strokes < MostStrokes) {
      if (!IsRough()) DeclineACall(things);
      strokes += ScrollTowards(*things.front());
    }
  }
  return {};
}

Vector2 Reach(std::string_view path) {
  int attempts = 0;
  do {
    if (auto pixel = Reach([&] { return AllShown(path); })) return *pixel;
  } while (IsRough() && FindTheWayBack(path, attempts++));
  throw Lost("it can't tap " + std::string(path) + ": " + WhyNot(path));
}

int TypeIn(const ListItem_ItemNew& cell) {
  if (cell.isResource) return cell.resID;
  return cell.mCardInfo ? cell.mCardInfo->type_id : 0;
}

}  // namespace

void DeclineACall(const std::vector<Ptr<Object>>& wanted) {
  const auto call = AllShown("Panel_TeamInvite");
  const auto isPartOfIt = [&](auto& thing) { return thing->IsBelow(*call.front()); };
  if (!call.empty() && std::ranges::none_of(wanted, isPartOfIt)) Tap("Panel_TeamInvite/Sprite_Cancel");
}

bool TapPixel(Vector2 pixel) {
  WaitToBeHeard(pixel);
  SpareTheLine();
  const Target target = AimAt(pixel);
  const bool isHeard = Press(pixel, IsRough() ? 0 : kFrame);
  SufferAfterTap(target);
  return isHeard;
}
void Tap(std::string_view path) try {
  const Vector2 pixel = Reach(path);
  if (IsRough()) NoteTheWay(path);
  if (TapPixel(pixel) || IsRough()) return;
  if (const auto again = Reach([&] { return AllShown(path); })) TapPixel(*again);  // else what covers it stays
} catch (const Lost&) {
  if (!IsRough() || !MaySkipATap()) throw;
}
void TapAndRead(std::string_view path, std::string_view notice) {
  Tap(path);
  const bool mayMissIt = TheStage().options.mishap == Mishap::Losses;  // it goes while the connection comes back
  if (!mayMissIt) WaitFor(notice, 3);
}
void Hold(std::string_view path, float seconds) {
  const Vector2 pixel = Reach(path);
  const Target target = AimAt(pixel);
  Press(pixel, seconds);
  SufferAfterHold(target);
}
void ScrollTo(std::string_view path) { Reach(path); }

void Tap(Ptr<Object> thing) {
  const Ref<Object> kept = thing;
  const std::string path = PathTo(*thing);
  const auto pixel = Reach([&] { return kept ? std::vector<Ptr<Object>>{kept} : std::vector<Ptr<Object>>{}; });
  if (!pixel) throw Lost("it can't tap " + path + ": " + WhyNot(path));
  TapPixel(*pixel);
}

void TapWithoutLooking(std::string_view path, int taps) {
  constexpr float HalfASecond = 0.5f;
  const Vector2 pixel = Pointer::PixelOf(*The(path));
  for (int i = 0; i < taps; ++i) {
    Press(pixel, kFrame);
    Wait(HalfASecond);
  }
}

void TapItem(std::string_view within, int type) {
  const auto cells = [&] {
    std::vector<Ptr<Object>> found;
    for (auto& outer : AllShown(within))
      for (auto& cell : outer->AllBelow<ListItem_ItemNew>())
        if (TypeIn(*cell) == type) found.push_back(cell->object);
    return found;
  };
  if (auto pixel = Reach(cells)) return void(TapPixel(*pixel));
  if (!cells().empty()) return Tap(cells().front());  // its failure names the reason
  throw Lost(std::string(within) + " shows no item " + std::to_string(type));
}

void TapAt(float x, float y) {
  TapPixel({x * static_cast<float>(Screen::Width()), y * static_cast<float>(Screen::Height())});
}
void TapOutside() {
  Wait(0.3f);  // what has just opened may not listen yet
  TapAt(0.01f, 0.5f);
}

void Drag(std::string_view path, std::string_view onto) {
  const Vector2 from = Reach(path);
  Stroke(from, Pointer::PixelOf(*The(onto)));
}
void Swipe(std::string_view path, float x, float y) {
  const Vector2 from = Pointer::PixelOf(*The(path));
  Stroke(from, from + Vector2{x, y} * (static_cast<float>(Screen::Height()) / UiRoot::Current()->ScreenSize().y));
}

void Type(std::string_view field, std::string_view text) {
  Tap(field);
  InputDevice::FeedKey(Key::SelectAll);
  Frame();
  InputDevice::FeedText(text);
  Frame();
}

void PressBack() {
  InputDevice::FeedKey(Key::Back);
  Frame();
}

void CloseOneScreen(int attempt) {
  const auto closeButton = []() -> Ptr<Object> {
    for (auto& collider : UiRoot::Current()->object->AllBelow<Collider>())
      if (Object& thing = *collider->object; thing.name.ends_with("Close") || thing.name == "close")
        if (Reachable(thing)) return &thing;
    return nullptr;
  };
  const auto covered = [] { return bool(Pointer::ObjectAt({0.01f * Screen::Width(), 0.5f * Screen::Height()})); };
  if (auto button = closeButton()) Tap(button);
  else if (attempt % 3 == 2) PressBack();
  else if (covered()) {
    Wait(0.4f);  // what is closing already leaves the world to the finger
    if (covered()) TapOutside();
  }
  Wait(0.7f);
}

void CloseScreens() {
  constexpr int MostTries = 24;
  for (int tries = 0; tries < MostTries && !UI::CheckIdleMode(); ++tries) CloseOneScreen(tries);
  if (Sees("Panel_Quit")) Tap("Panel_Quit/Button_Close");
}

// A finger that rests on the ground for a moment gets a joystick.
void HoldStick(float x, float y) {
  constexpr float Rest = 0.6f;
  const auto width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
  const Vector2 middle{width * 0.125f, height * 0.243f};
  static bool wasStopped = false;  // by the wait sign over a lost line, which takes the stick from the thumb
  wasStopped |= IsLineInOutage();
  if (!IsLineInOutage() && std::exchange(wasStopped, false)) LetGoOfStick();
  if (!g_thumb) {
    InputDevice::FeedTouch(kThumb, TouchPhase::Began, middle);
    Wait(Rest);
  }
  g_thumb = middle + Vector2{x, y} * (height * 0.1f);
  InputDevice::FeedTouch(kThumb, TouchPhase::Moved, *g_thumb);
  Frame();
}
void LetGoOfStick() {
  if (!g_thumb) return;
  InputDevice::FeedTouch(kThumb, TouchPhase::Ended, *std::exchange(g_thumb, {}));
  Frame();
}
void Steer(float x, float y, float seconds) {
  HoldStick(x, y);
  Wait(seconds);
  LetGoOfStick();
}

void Open(std::string_view panel) {
  UI::MadePanel(panel)->SetVisible(true);
  Frame();
}

}  // namespace tour
