/*
 * Swaps and scales the picture behind the login, lets clouds appear in it, and listens for a
 * pattern of taps in the right-hand corners. The clouds and the taps are handled frame by frame,
 * with their timing kept in fields. SkipLogin walks through None, TRClick, Wait and BRClick; a
 * miss at any step goes back to None, and success sets the static canSkip, which ends the
 * listening.
 */
#include "login/login_backdrop.h"

#include "app/ui_adapter_util.h"
#include "base/random.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/draw/texture.h"
#include "engine/platform/input_device.h"
#include "engine/platform/resource.h"
#include "engine/platform/window.h"
#include "engine/templates/template.h"
#include "engine/widgets/picture.h"

COMPONENT(LoginBGScale)
COMPONENT(LogInUIBgAni, createMinY, createMaxY, createX, maxObjCount, randomMinTime, startCount, clouds)
COMPONENT(SkipLogin)

void SetBackdrop(Ptr<Object> backdrop, const std::string& texture) {
  auto shown = Resource::Load<Texture>(texture);
  for (auto& picture : backdrop->AllBelow<Picture>(true)) picture->SetTexture(shown);  // its mirrored edges, too
}

void LoginBGScale::Fit(Vector2 screen) {
  // The larger of the two ratios is never below 1, so the backdrop is not shrunk. Were the design
  // 16:9, a 4:3 screen would give 1.78 / 1.33, about 1.33.
  const float shape = std::ceil(screen.x) / std::ceil(screen.y);
  const float design = UIAdapterUtil::designWidth / UIAdapterUtil::designHeight;
  object->SetLocalScale(std::max(shape / design, design / shape));
}

void LogInUIBgAni::Frame() {
  curTime += Time::Frame();
  // With the default values the first second passes empty, then four clouds come in successive
  // frames, as randTime is 0 for them. While the sky is full curTime runs on, so a freed place can
  // be taken without another wait.
  if (curTime <= randTime || object->ChildCount() >= maxObjCount || clouds.empty()) return;
  auto& chosen = clouds[static_cast<std::size_t>(RAND::Index(0, static_cast<int>(clouds.size())))];
  auto cloud = Instantiate(chosen, object, {.resetTransform = true, .parentLayer = true});
  curTime = 0;
  if (!cloud) return;
  const float y = RAND::RangeFloat(createMinY, createMaxY);
  const bool atOnce = startCount-- >= 1;
  cloud->SetLocalPosition({atOnce ? static_cast<float>(RAND::Index(-500, 500)) : createX, y, 0});
  cloud->SetLocalScale(RAND::RangeFloat(0.5f, 5));
  randTime = atOnce ? 0 : static_cast<float>(randomMinTime);
}

// --- the corners ---

void SkipLogin::Reset() {
  myState = OptState::None;
  clickTRCnt = clickBRCnt = 0;
  waitTime = clickTRTime = clickBRTime = 0;
}
static bool IsInRight(float fromHeight, float toHeight) {
  const Vector2 at = Pointer::Touch().position;
  const auto width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
  return at.x > 0.9f * width && at.x < width && at.y > fromHeight * height && at.y < toHeight * height;
}
bool SkipLogin::IsInTopRight() { return IsInRight(0.8f, 1); }
bool SkipLogin::IsInBottomRight() { return IsInRight(0, 0.2f); }

bool SkipLogin::Tap(bool isInCorner, int& count, double firstTime) {
  // Frame has counted the first tap as 1, so the third good call here makes 4 and returns true. A
  // tap outside or too late clears everything and does not itself start a new round.
  if (isInCorner && Time::Now() - firstTime < clickLmtSec) return ++count >= clickLmtCnt;
  Reset();
  return false;
}
void SkipLogin::Frame() {
  if (canSkip) return;
  const double now = Time::Now();
  if (myState == OptState::Wait) {
    // 0 means not yet started, so the first frame in this state sets the clock. When it runs out,
    // a touch in the same frame is already judged as a first tap.
    if (waitTime == 0) waitTime = now;
    if (now - waitTime > waitLmtSec) Reset();
  }
  if (!InputDevice::NewTouch()) return;
  switch (myState) {
    case OptState::None:
      if (!IsInTopRight()) return Reset();
      clickTRTime = now;
      clickTRCnt = 1;
      myState = OptState::TRClick;
      break;
    case OptState::TRClick:
      if (Tap(IsInTopRight(), clickTRCnt, clickTRTime)) myState = OptState::Wait;
      break;
    case OptState::Wait:
      if (!IsInBottomRight()) return Reset();
      clickBRTime = now;
      clickBRCnt = 1;
      myState = OptState::BRClick;
      break;
    case OptState::BRClick:
      if (!Tap(IsInBottomRight(), clickBRCnt, clickBRTime)) break;
      canSkip = true;
      Reset();
      break;
  }
}
