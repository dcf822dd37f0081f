// The player in the world.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "app/zone_touch.h"
#include "engine/controls/events.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/platform/window.h"
#include "engine/world/picking.h"
#include "player/actor_info.h"
#include "player/joystick.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "tour/outages.h"
#include "tour/stage.h"

namespace tour {
namespace {

// On the screen, where 1, 1 is the upper right corner.
Vector2 PlaceOf(const Vector3& point) {
  const Vector3 pixel = Camera::Main()->WorldToScreen(point);
  return {pixel.x / static_cast<float>(Screen::Width()), pixel.y / static_cast<float>(Screen::Height())};
}
void TapPoint(const Vector3& point) { TapAt(PlaceOf(point).x, PlaceOf(point).y); }

bool IsInTheOpen(const Vector3& point) {
  return Rect{0.1f, 0.1f, 0.8f, 0.8f}.Contains(PlaceOf(point)) &&
         !Pointer::ObjectAt(Camera::Main()->WorldToScreen(point).XY());
}

// The first with that name is taken if there are several; empty entries in the list are passed
// over.
Ref<Actor> PersonCalled(std::string_view name) {
  for (auto& [id, actor] : CharacterManager::m_actor_list)
    if (actor && actor->Info->name == name) return actor;
  throw Lost("nobody here is called " + std::string(name));
}

}  // namespace

// A touch on the chest, since others may walk past the feet, or above somebody who stands before it. When it is off the
// screen or behind a button, the player goes there first.
void TapPerson(std::string_view name) {
  AwaitTheLine();
  WaitUntilGone("Panel_Wait", 30);  // it takes all taps
  const Ref<Actor> person = PersonCalled(name);
  // Asks for the position anew each time, so the tap follows a person who moves, or who is seen
  // from elsewhere after the walk.
  const auto at = [&](float height) { return person->View_Pos() + Vector3{0, height, 0}; };
  const auto isInFront = [&](float height) {
    const Ray finger = Camera::Main()->ScreenRay(Camera::Main()->WorldToScreen(at(height)).XY());
    const auto hits = PickAll(finger, 1 << Layer::Character, 60);
    return !hits.empty() && hits.back().object == person->object;
  };
  constexpr float Chest = 1, Heights[] = {Chest, 1.5f, 2, 2.5f};
  if (!IsInTheOpen(at(Chest))) WalkTo(at(Chest).x, at(Chest).z);
  // Goes up from the chest to the first height at which the last hit on the finger's ray is this
  // person. If somebody covers all four, the chest is tapped after all, and the touch may go to
  // another.
  const auto* height = std::ranges::find_if(Heights, isInFront);
  TapPoint(at(height == std::end(Heights) ? Chest : *height));
}

bool CanTapGround(float x, float z) {
  const Vector3 point = MapManager::GetViewPosition({x, 0, z});
  const Ray finger = Camera::Main()->ScreenRay(Camera::Main()->WorldToScreen(point).XY());
  return IsInTheOpen(point) && PickAll(finger, 1 << Layer::Character, 60).empty();
}
// True if no actor is the target after the tap. It taps whatever is at that place, so CanTapGround
// is the one to ask beforehand.
bool TapGround(float x, float z) {
  TapPoint(MapManager::GetViewPosition({x, 0, z}));
  return !PLAYER::input_target_actor;
}

// Taps up to eight times, as the person may have moved or somebody else may have taken the touch.
// The panel is looked for in each frame, so no further tap is made once it shows. After the last
// try it has 5 more seconds before the player is lost.
void TalkTo(std::string_view name, std::string_view panel) {
  constexpr int MostTries = 8, FramesOfEach = 60;
  for (int tries = 0; tries < MostTries && !Sees(panel); ++tries) {
    TapPerson(name);
    for (int frame = 0; frame < FramesOfEach && !Sees(panel); ++frame) Frame();
  }
  WaitFor(panel, 5);
}

// Each touch is followed by a short wait, so that the talk can move on before the mask is looked
// for again. A talk still open after 20 touches and 5 seconds throws Lost.
void HearOut() {
  constexpr int MostTouches = 20;
  for (int i = 0; i < MostTouches && CanTap("Panel_Interaction_Info/Sprite_Mask"); ++i) {
    Tap("Panel_Interaction_Info/Sprite_Mask");
    Wait(0.3f);
  }
  WaitUntilGone("Panel_Interaction_Info", 5);
}

// As after a tap on that ground, wherever it is now and whoever stands on it.
void WalkTo(float x, float z) {
  constexpr double Near = 1.5, Still = 0.1;
  const auto at = [] { return PLAYER::CurrentActor()->Pos(); };
  const auto far = [&] { return Util::Vec2::GetRange(at(), {x, z}); };
  // One order may end early, for instance at an obstacle. Every half second the way made is
  // measured; at 0.1 or less the player counts as standing, and if the goal is still more than 1.5
  // away, the order is given again, ten times at most.
  for (int i = 0; i < 10 && far() > Near; ++i) {
    NormalTouchEvent({x, 0, z});
    Util::Vec2 before;
    do {
      before = at();
      Wait(0.5f);
    } while (Util::Vec2::GetRange(before, at()) > Still && far() > Near);
  }
  if (far() > Near) throw Lost("it doesn't get to where it wants to walk");
}

bool IsTravelling() { return PLAYER::MapTransforming || Sees("Panel_Loading") || Sees("Panel_Fade"); }

void Arrive() {
  constexpr int Second = 30;
  // The curtain has to be seen first, or the old zone, still clear, would pass for the new one.
  WaitUntil("the way to another zone to open", IsTravelling, 15);
  int clear = 0;  // frames without a curtain
  // Counts its own calls, so it relies on being asked once a frame: 31 clear ones in a row are
  // needed, and a curtain in between, as from loading to fading, starts the count again.
  const auto isThere = [&] {
    clear = IsTravelling() ? 0 : clear + 1;
    return clear > Second;
  };
  WaitUntil("the other zone", isThere, 120);
  TheStage().frail = false;
}

}  // namespace tour
