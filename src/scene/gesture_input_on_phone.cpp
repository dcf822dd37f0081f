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
constexpr float MoveOffset = 40;        // pixels, squared
constexpr float RecoverJoyTime = 0.5f;  // seconds after a skill button

TouchType TypeOf(TouchPhase phase) {
  switch (phase) {
    case TouchPhase::Began: return TouchType::Down;
    case TouchPhase::Moved:
    case TouchPhase::Stationary: return TouchType::Move;
    case TouchPhase::Ended: return TouchType::Up;
    case TouchPhase::Cancelled: return TouchType::None;
  }
  return TouchType::None;
}

std::vector<RayHit> HitsAt(Vector2 pixel) {  // the ground first, the nearest actor last
  auto camera = VekGameCamera::inst().mainCamera;
  return camera ? PickAll(camera->ScreenRay(pixel), WorldMask, Reach) : std::vector<RayHit>();
}

Ptr<Actor> OtherActor(const RayHit& hit) {
  auto actor = hit.object->Get<Actor>();
  return actor && !actor->IsMyActor() ? actor : nullptr;
}

void StopAutoHunt() {
  if (PLAYER::auto_hunt) {
    PLAYER::SwitchOffAutoHuntOnHud();
    UI::MessageLine("TempOperationStart");
  }
  if (PLAYER::auto_hunt_mode && !PLAYER::auto_hunt) GameManager::StopAutoHuntTimer();
}

}  // namespace

TouchFilter::Answer TouchFilter::Check(int id, TouchType type, bool overUI) {
  const bool followed = m_followed.count(id) != 0;
  if (type == TouchType::Down && !overUI) m_followed.insert(id);
  if (type == TouchType::Up || (type == TouchType::Down && overUI)) m_followed.erase(id);
  switch (type) {
    case TouchType::Down: return overUI ? Answer::Skip : Answer::Take;
    case TouchType::Move: return overUI ? Answer::Skip : followed ? Answer::Take : Answer::Stop;
    case TouchType::Up: return followed ? Answer::Take : overUI ? Answer::Skip : Answer::Stop;
    case TouchType::None: return overUI ? Answer::Skip : Answer::Take;
  }
  return Answer::Skip;
}

TouchFilter GestureInputOnPhone::s_filter;

std::optional<TouchMsg> GestureInputOnPhone::CreateTouchMsg() {
  const auto& touches = InputDevice::Pointers();
  for (std::size_t i = 0; i < touches.size(); ++i) {
    const auto* finger = Pointer::Find(touches[i].id);
    const TouchMsg message{finger && finger->falls ? TouchType::Down : TypeOf(touches[i].phase), touches[i].position};
    const bool overUI = Pointer::ObjectAt(message.Position, UIMask) != nullptr;
    switch (s_filter.Check(touches[i].id, message.Type, overUI)) {
      case TouchFilter::Answer::Take: UsefulTouchIndex = static_cast<int>(i); return message;
      case TouchFilter::Answer::Stop: return {};
      case TouchFilter::Answer::Skip: break;
    }
  }
  return {};
}

void GestureInputOnPhone::Frame() {
  auto own = PLAYER::CurrentActor();
  if (!own || InputDevice::Pointers().empty()) return;
  const Vector2 pointer = InputDevice::PrimaryPosition();
  const bool onScreen = pointer.x >= 0 && pointer.x <= static_cast<float>(Screen::Width()) && pointer.y >= 0 &&
                        pointer.y <= static_cast<float>(Screen::Height());
  if (!onScreen || !VekGameCamera::inst().cameraAcive) return;
  const auto message = CreateTouchMsg();
  if (!message) return;
  if (message->Type == TouchType::Down) StopAutoHunt();
  CheckTouchEvent(*message);
  if (message->Type != TouchType::Down && message->Type != TouchType::Move) return;

  QuestManager::IsTreasuring = false;
  const auto hits = HitsAt(message->Position);
  if (hits.empty()) return;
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
      const auto hits = HitsAt(message.Position);
      if (!hits.empty()) {
        mTouchActor = nullptr;
        for (auto& hit : hits)
          if (auto other = OtherActor(hit)) mTouchActor = other;
        if (!mTouchActor) mTouchDownPoint = hits.front().point;
      }
      return EnableUsingJoy();
    }
    case TouchType::Move: {
      PLAYER::TouchHoldTime = Time::Now() - TouchDownTime;
      const Vector2 way = message.Position - mOriginDownPoint;
      const float pressed = PLAYER::SkillAndFindTouchTime;
      if (way.x * way.x + way.y * way.y > MoveOffset && pressed != 0 && Time::Now() - pressed >= RecoverJoyTime)
        EnableUsingJoy();
      mOriginDownPoint = message.Position;
      if (HitsAt(message.Position).empty()) PLAYER::SetInput(nullptr, Nowhere, true, false);
      return;
    }
    case TouchType::Up:
      if (!PLAYER::input_target_actor) mTouchActor = nullptr;
      return PLAYER::SetInput(mTouchActor.Get(), mTouchDownPoint, false, true);
    case TouchType::None: return;
  }
}

void GestureInputOnPhone::EnableUsingJoy() {
  if (auto own = PLAYER::CurrentActor()) own->isSkillStand = false;
  PLAYER::SkillAndFindTouchTime = 0;
}
