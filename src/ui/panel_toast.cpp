/*
 * Shows short messages that remove themselves. ShowToast fills in the text, background and icon
 * and restarts the clock; OnUpdate adds up frame time and destroys the object once the duration is
 * passed. RewardToast_delay puts a waiting routine before that, which then also sets the depth and
 * starts the tweens. The derived classes decide the background's size and the icon's place.
 */
#include "ui/panel_toast.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/world/animator.h"
#include "scene/sound.h"
#include "ui/bands.h"

COMPONENT(Panel_DungeonToast)
COMPONENT(Panel_UIFloating)

static constexpr Color kToastText{0.901f, 0.847f, 0.776f, 1};

void Panel_Toast::OnAwake() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
}

void Panel_Toast::ShowToast(std::string_view str, const Look& look) {
  // Starts again from 0, so that time spent waiting isn't taken from the message's own.
  mFadeStart = 0;
  mDuring = look.duringTime;
  EnableFade(look.fadeIn, look.fadeOut);
  mLabels["Description"]->SetText(str);
  mLabels["Description"]->SetColour(look.c == UI::kDefaultColour ? kToastText : look.c);
  FitBackground(look.width);
  auto icon = mSprites["Img"];
  // Hidden through its alpha, which also covers an icon left by an earlier call.
  icon->SetAlpha(look.iconname.empty() ? 0 : 1);
  if (look.iconname.empty()) return;
  icon->SetSpriteName(look.iconname);
  // For a width of 400, Panel_UIFloating gives 400 * 0.5 - 30 = 170; Panel_DungeonToast gives 270
  // for any width.
  icon->object->SetLocalPosition({IconPlace(look.width), 7, 0});
}
void Panel_Toast::OnUpdate() {
  if (mFadeStart > mDuring) engine::Destroy(object);
  else mFadeStart += Time::Frame();
}

void Panel_Toast::RewardToast_delay(float time, std::string message, int depth, std::string soundpath,
                                    float start_delay) {
  mDuring = time + start_delay;  // so that it isn't destroyed while it waits
  Start(Wait(mDuring, std::move(message), depth, std::move(soundpath)));
}
Routine Panel_Toast::Wait(float seconds, std::string message, int depth, std::string soundpath) {
  co_await Seconds(seconds);
  if (!soundpath.empty()) SOUND::PlaySound(soundpath, false, nullptr, 0.8f);
  ShowToast(message, {.duringTime = 0.9f, .fadeIn = 0.2f, .fadeOut = 0.2f, .width = 0});
  SetVisible(true);
  SetDepth(depth);
  Animate();
}
void Panel_Toast::Animate() {
  if (auto clip = object->GetBelow<Animation>()) clip->SetEnabled(true);
  for (auto& tween : object->AllBelow<Tween>(true)) {
    // Needs the mDuring that ShowToast has just set: with 0.9, a fade of 0.2 seconds starts after
    // 0.7.
    if (auto* end = dynamic_cast<TweenAlpha*>(tween.Get())) end->delay = mDuring - end->seconds;  // fades at the end
    tween->SetEnabled(true);
  }
}

void Panel_DungeonToast::OnUpdate() {
  constexpr float aboveBoxes = 240;
  // Tested in each frame, as a box may open while the toast is up. It is raised once and doesn't
  // come down when the box closes.
  if (Vector3 place = object->LocalPosition(); place.y < aboveBoxes && UI::IsAnyBoxShown()) {
    place.y = aboveBoxes;
    object->SetLocalPosition(place);
  }
  // Without this call the toast would never run out.
  Panel_Toast::OnUpdate();
}
void Panel_DungeonToast::FitBackground(int /*width*/) {
  mSprites["BG"]->SetSize(600, 55);
  mSprites["ABG"]->SetSize(604, 75);
}

void Panel_UIFloating::OnAwake() {
  // Gathers the labels and sprites that ShowToast and FitBackground use.
  Panel_Toast::OnAwake();
  SetShowPosition({0, 400});
}
void Panel_UIFloating::FitBackground(int width) { mSprites["BG"]->SetSize(width, 75); }
