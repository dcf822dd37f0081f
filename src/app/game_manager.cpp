#include "app/game_manager.h"

#include "base/clock.h"
#include "engine/object.h"
#include "engine/scene.h"

namespace GameManager {

bool isPanelLoadingDone = false;

DateTime curDateTime;
static double loginTime = 0;

void SetLoginTime(DateTime now) {
  curDateTime = now;
  loginTime = Clock::Current().Seconds();
}
float GetOnlineTime() { return static_cast<float>(Clock::Current().Seconds() - loginTime); }
DateTime GetNow() { return curDateTime.AddSeconds(GetOnlineTime() + 1); }

engine::Component& Host() {
  static Ref<engine::Component> host;
  if (!host) {
    auto object = Object::Make("GameManager");
    Scene::Keep(object);
    Object::Make("Managers", object);
    host = object->Add<engine::Component>();
  }
  return *host;
}

}  // namespace GameManager
