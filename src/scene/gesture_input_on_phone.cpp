/*
 * Turns the touches of a phone into taps on actors, targets on the ground and steering. Each frame
 * CreateTouchMsg() reduces all fingers to at most one message, that of the finger in m_counts;
 * CheckTouchEvent() follows it from Down to Up, and Frame() then picks what lies beneath it.
 * TouchFilter keeps out fingers that came down on widgets, and Rest() puts lying fingers aside
 * until they push or lift. The results leave through PLAYER::SetInput(), so Frame() must update
 * the touch state before it picks.
 */
#include "scene/gesture_input_on_phone.h"

#include "actors/actor.h"
#include "app/game_manager.h"
#include "app/popups.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/platform/input_device.h"
#include "engine/platform/window.h"
#include "engine/world/picking.h"
#include "features/quests/quest_manager.h"
#include "hud/auto_hunt.h"
#include "hud/panel_joystick.h"
#include "player/actor_info.h"
#include "player/joystick.h"
#include "player/player.h"
#include "player/zone_visit.h"
#include "scene/vek_game_camera.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(GestureInputOnPhone);

namespace {

constexpr int WorldMask = 1 << Layer::Character | 1 << Layer::Ground;
constexpr int UIMask = 1 << Layer::UI | 1 << Layer::Guide | 1 << Layer::UI_Overstory | 1 << 15 | 1 << 16;
constexpr float Reach = 60;
constexpr float LongestTap = 0.3f;      // seconds
constexpr float MoveOffset = 40;        // pixels, squared
constexpr float RecoverJoyTime = 0.5f;  // seconds after a skill button

// A push moves further than this: fingers tremble, also while another one taps.
float Push() { return static_cast<float>(Screen::Height()) / 30; }

struct RestingFinger {
  Vector2 position;
  double pressTime;  // tells it from a later finger with the same id
};
std::map<int, RestingFinger> resting;

// True while the finger's touches are to be ignored. One that has moved by Push() loses its entry
// and is marked as on the world again; an entry left by an earlier finger with the same id is
// dropped. If the pointer is no longer known, the last report is still ignored.
bool Rests(const DeviceTouch& touch) {
  const auto found = resting.find(touch.id);
  if (found == resting.end()) return false;
  auto* finger = Pointer::Find(touch.id);
  const bool lies = finger && finger->pressTime == found->second.pressTime;
  if (lies && (touch.position - found->second.position).Length() < Push()) return true;
  resting.erase(found);
  if (lies) finger->onWorld = true;
  return !finger;  // lifted
}

TouchType TypeOf(TouchPhase phase) {
  switch (phase) {
    case TouchPhase::Began: return TouchType::Down;
    case TouchPhase::Moved:
    // A finger that lies still counts as moving, so holding it keeps giving input.
    case TouchPhase::Stationary: return TouchType::Move;
    case TouchPhase::Ended: return TouchType::Up;
    case TouchPhase::Cancelled: return TouchType::None;
  }
  return TouchType::None;
}

// Without a main camera the list is empty, which callers treat like a touch that hits nothing.
std::vector<RayHit> HitsAt(Vector2 pixel) {  // the ground first, the nearest actor last
  auto camera = VekGameCamera::inst().mainCamera;
  return camera ? PickAll(camera->ScreenRay(pixel), WorldMask, Reach) : std::vector<RayHit>();
}

Ptr<Actor> OtherActor(const RayHit& hit) {
  auto actor = hit.object->Get<Actor>();
  return actor && !actor->IsMyActor() ? actor : nullptr;
}

// A touch there means the stick, not an actor beneath it.
bool IsOnStick(Vector2 pixel) {
  const auto stick = UI::GetPanelExist<Panel_Joystick>();
  return stick && stick->LiesAt(pixel);
}

void StopAutoHunt() {
  if (PLAYER::auto_hunt) {
    PLAYER::SwitchOffAutoHuntOnHud();
    UI::MessageLine("TempOperationStart");
  }
  if (PLAYER::auto_hunt_mode && !PLAYER::auto_hunt) GameManager::StopAutoHuntTimer();
}

}  // namespace

// Follows the fingers that came down beside the widgets. A Move over a widget is refused but
// doesn't end the following, so the finger goes on once it has left. Up and None are taken even
// over a widget, but once only, as they remove the id.
bool TouchFilter::Takes(int id, TouchType type, bool overUI) {
  switch (type) {
    case TouchType::Down:
      if (overUI) m_followed.erase(id);
      else m_followed.insert(id);
      return !overUI;
    case TouchType::Move: return !overUI && m_followed.contains(id);
    case TouchType::Up:
    case TouchType::None: return m_followed.erase(id) > 0;
  }
  return false;
}

TouchFilter GestureInputOnPhone::s_filter;

// Goes through every finger even after finding the one that counts, because the filter and the
// resting list need each report. The first message is not simply taken: a new finger may take over
// the counting, and one beside it may tap.
std::optional<TouchMsg> GestureInputOnPhone::CreateTouchMsg() {
  const auto& touches = InputDevice::Pointers();
  std::optional<TouchMsg> counts;
  const DeviceTouch* waits = nullptr;
  bool isThere = false;  // the finger that counts still touches, even if over a widget
  for (std::size_t i = 0; i < touches.size(); ++i) {
    const int id = touches[i].id;
    auto* finger = Pointer::Find(id);
    const bool overUI = Pointer::ObjectAt(touches[i].position, UIMask) != nullptr;
    // A finger that is covered in the very frame in which it came down counts once the cover has gone. The mark is on
    // the finger, as the cover may go while no map is there.
    if (overUI && finger && finger->onWorld && touches[i].phase == TouchPhase::Began) finger->falls = true;
    // The exchange clears the mark, so the postponed Down is given just once.
    const bool falls = finger && !overUI && std::exchange(finger->falls, false);
    const TouchMsg message{falls ? TouchType::Down : TypeOf(touches[i].phase), touches[i].position};
    // `rested` has to be read first, since Rests() may remove the entry. Together they show a
    // finger that has just pushed itself free, which counts as new.
    const bool rested = resting.contains(id), rests = Rests(touches[i]);
    // Takes() stands before the test for resting, so that the filter also learns of fingers that
    // are ignored.
    const bool isTaken = s_filter.Takes(id, message.Type, overUI) && !rests;
    const bool isNew = message.Type == TouchType::Down || (rested && !rests);
    if (isTaken && isNew && MayCount(message.Position)) {
      if (PLAYER::UsingJoystick()) PLAYER::DisableJoystick(false);  // an older finger held it
      m_counts = id;
    }
    if (overUI && id == m_counts) BeginAnew();  // it taps nothing behind the widget that has come up there
    isThere |= id == m_counts && !rests;
    if (!isTaken) continue;
    if (id == m_counts) {
      UsefulTouchIndex = static_cast<int>(i);
      counts = message;
    } else if (TapsBeside(id, message)) {
      // A tap beside the steering finger uses up the whole frame, even if a message was already
      // found.
      return {};
    } else if (message.Type == TouchType::Move) {
      waits = &touches[i];
    }
  }
  // The finger that counted is gone or rests, and another one is still moving: that one takes
  // over, and its messages count from the next frame on. An Up still counts as there, so the
  // change comes after it.
  if (isThere || !waits) return counts;
  m_counts = waits->id;
  PLAYER::DisableJoystick(false);
  BeginAnew();
  return {};
}

// While a finger steers, only a new one on the left half may replace it, and only if the steering
// one is on the right. On a width of 1920, 300 replaces 1500, but 1500 doesn't replace 300.
bool GestureInputOnPhone::MayCount(Vector2 position) const {
  const auto isLeft = [](Vector2 place) { return place.x < static_cast<float>(Screen::Width()) / 2; };
  const auto* steering = PLAYER::IsSteering() ? Pointer::Find(m_counts) : nullptr;
  return !steering || (isLeft(position) && !isLeft(steering->position));
}

bool GestureInputOnPhone::TapsBeside(int id, const TouchMsg& message) {
  // Only the latest Down is remembered; an Up with another id is no tap.
  if (message.Type == TouchType::Down) m_beside = {id, Time::Now(), message.Position};
  if (message.Type != TouchType::Up || id != m_beside.id || !PLAYER::IsSteering()) return false;
  const bool isTap =
      Time::Now() - m_beside.since < LongestTap && (message.Position - m_beside.position).Length() < Push();
  Ptr<Actor> touched;
  // The last match stays, which is the nearest one in the order of HitsAt(). Of the other actors,
  // only triggers and goods can be tapped in this way.
  for (auto& hit : HitsAt(message.Position))
    if (auto other = OtherActor(hit); other && (other->Info->IsTrigger || other->Info->IsGoods)) touched = other;
  if (!isTap || !touched) return false;
  PLAYER::RestThumb();
  PLAYER::SetInput(touched, Nowhere, false, true);
  return true;
}

// Puts aside the fingers that are on the world now. Place and press time are kept so that Rests()
// can tell a push, or another finger with the same id, from lying still.
void GestureInputOnPhone::Rest() {
  for (const DeviceTouch& touch : InputDevice::Pointers()) {
    auto* finger = Pointer::Find(touch.id);
    if (!finger || !finger->onWorld) continue;
    finger->onWorld = false;
    resting[touch.id] = {touch.position, finger->pressTime};
  }
}

void GestureInputOnPhone::Frame() {
  auto own = PLAYER::CurrentActor();
  if (!own || InputDevice::Pointers().empty()) return;
  // The first pointer stands for all of them in the test for the screen's edges.
  const Vector2 pointer = InputDevice::Pointers().front().position;
  const bool onScreen = pointer.x >= 0 && pointer.x <= static_cast<float>(Screen::Width()) && pointer.y >= 0 &&
                        pointer.y <= static_cast<float>(Screen::Height());
  if (!onScreen || !VekGameCamera::inst().cameraAcive) return;
  const auto message = CreateTouchMsg();
  if (!message) return;
  if (message->Type == TouchType::Down) StopAutoHunt();
  // Comes before the picking: a Down clears isSkillStand in there, so the loop below may choose an
  // actor again.
  CheckTouchEvent(*message);
  if (message->Type != TouchType::Down && message->Type != TouchType::Move) return;

  QuestManager::IsTreasuring = false;
  const auto hits = HitsAt(message->Position);
  if (hits.empty()) return;
  // Begins with the ground. The first other actor replaces it at any distance, and a further one
  // must be nearer than the actor chosen so far. While isSkillStand is set, actors are passed over
  // and the ground remains.
  const RayHit* chosen = &hits.front();
  Ptr<Actor> actor;
  for (auto& hit : hits)
    if (auto other = own->isSkillStand ? nullptr : OtherActor(hit);
        other && (!actor || hit.distance < chosen->distance)) {
      chosen = &hit;
      actor = other;
    }
  if (actor && actor->Info->IsTrigger && !actor->IsGate()) actor->NPCFlag = true;
  PLAYER::SetInput(actor, chosen->point, message->Type == TouchType::Down, false);
}

void GestureInputOnPhone::CheckTouchEvent(const TouchMsg& message) {
  switch (message.Type) {
    case TouchType::Down: {
      TouchDownTime = Time::Now();
      PLAYER::TouchHoldTime = 0;
      mTouchDownPoint = Nowhere;
      m_downAt = message.Position;
      m_isPushed = false;
      const auto hits = HitsAt(message.Position);
      if (!hits.empty()) {
        mTouchActor = nullptr;
        for (auto& hit : hits)
          if (auto other = OtherActor(hit)) mTouchActor = other;
        // Either an actor or a point on the ground is kept for the Up, not both.
        if (!mTouchActor) mTouchDownPoint = hits.front().point;
      }
      return EnableUsingJoy();
    }
    case TouchType::Move: {
      // Forgetting the touched actor and point keeps the end of a pinch from counting as a tap on
      // them.
      if (CameraRules::MayPinch()) BeginAnew();  // the fingers control the camera
      NotePush(message.Position);
      PLAYER::TouchHoldTime = Time::Now() - TouchDownTime;
      // Measured from the preceding Move, not from the Down. The limit is squared: a step of 6
      // pixels gives 36 and is too short, one of 7 gives 49 and is enough.
      const Vector2 way = message.Position - mOriginDownPoint;
      const double pressed = PLAYER::SkillAndFindTouchTime;
      if (way.x * way.x + way.y * way.y > MoveOffset && pressed != 0 && Time::Now() - pressed >= RecoverJoyTime)
        EnableUsingJoy();
      mOriginDownPoint = message.Position;
      // Frame() returns early when nothing is hit, so the input for that case is given here.
      if (HitsAt(message.Position).empty()) PLAYER::SetInput(nullptr, Nowhere, true, false);
      return;
    }
    case TouchType::Up:
      if (!PLAYER::input_target_actor) mTouchActor = nullptr;
      PLAYER::SetInput(mTouchActor.Get(), mTouchDownPoint, false, true);
      // The Up may lie further away than the last Move, so it is checked for a push too.
      NotePush(message.Position);
      PLAYER::input_hasSteered |= m_isPushed || (mTouchActor && IsOnStick(m_downAt));
      return;
    case TouchType::None: return PLAYER::DisableJoystick(true);  // a phone call, or another window
  }
}

// Measured from the Down and kept until the next one: on a screen 1080 high, going more than 36
// pixels away and back still counts as a push.
void GestureInputOnPhone::NotePush(Vector2 position) { m_isPushed |= (position - m_downAt).Length() > Push(); }

// The touch goes on, but its time starts again and its Up has nothing left to tap.
void GestureInputOnPhone::BeginAnew() {
  TouchDownTime = Time::Now();
  mTouchActor = nullptr;
  mTouchDownPoint = Nowhere;
}

// Ends the wait after a skill button; with the time at 0, Move doesn't call this again until
// another press sets it.
void GestureInputOnPhone::EnableUsingJoy() {
  if (auto own = PLAYER::CurrentActor()) own->isSkillStand = false;
  PLAYER::SkillAndFindTouchTime = 0;
}
