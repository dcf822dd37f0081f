/*
 * Creates a toast panel for each short text, or passes the text to a line that an open panel
 * already has. The toast functions play their sound, make the panel, give it text and timing, and
 * then show it at its depth. Reward toasts instead hand sound and timing to the toast. If a panel
 * can't be made or found, the text is dropped, and callers aren't told.
 */
#include "ui/notices.h"

#include "config/color.h"
#include "config/text.h"
#include "scene/sound.h"
#include "ui/message_box.h"
#include "ui/panel_toast.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

namespace UI {
namespace {
// Twice as far forward as the -200 at which message_box.cpp puts its questions.
constexpr Vector3 kToastFront{0, 0, -400};
constexpr std::string_view kHud = "Panel_PlayerInfoSimple";

template <class T>
Ptr<T> MakeToast() {
  return CreatePanel<T>(std::string("UI/Panel/Dungeon/") + std::string(NameOf<T>()));
}
// Only FloatingBox() sets this, so RemoveFloatingBox() can't reach toasts made by the other
// functions, nor any but the latest.
Ref<Object> latestFloatingBox;
// Expects a toast that already has its text and times from ShowToast(), as Animate() starts here.
void ShowInFront(Panel_DungeonToast& toast, int depth) {
  toast.SetVisible(true);
  toast.SetDepth(depth);
  toast.object->SetLocalPosition(kToastFront);
  toast.Animate();
}
}  // namespace

void FloatingBox(std::string_view Message, const FloatingOptions& o) {
  SOUND::PlaySound(o.soundPath);
  auto toast = MakeToast<Panel_DungeonToast>();
  if (!toast) return;
  if (o.layerName != "UI") VekUtil::ChangeLayersRecursively(toast->object, o.layerName);
  const std::string text = MessageText(Message);  // the program's English messages are keys, too
  toast->ShowToast(text, {.duringTime = 1.2f, .fadeIn = 0.3f, .fadeOut = 0.2f, .width = o.width, .c = o.c});
  ShowInFront(*toast, o.depth);
  latestFloatingBox = toast->object;
}
void RemoveFloatingBox() {
  if (latestFloatingBox) Destroy(latestFloatingBox.Get());
}
void FloatingMessage(std::string_view messageKey, const FloatingOptions& options) {
  // The text passes through MessageText() once more in FloatingBox(), which returns it unchanged
  // unless it happens to be a key itself.
  FloatingBox(TEXT::MESSAGE(messageKey), options);
}
// Message is shown as it is, without a lookup, so a key has to be turned into text by the caller.
// The toast keeps the position of its prefab, as ShowInFront() isn't used.
void PVPFloating(std::string_view Message, const FloatingOptions& o) {
  SOUND::PlaySound(o.soundPath);
  auto toast = MakeToast<Panel_UIFloating>();
  if (!toast) return;
  if (o.layerName != "UI") VekUtil::ChangeLayersRecursively(toast->object, o.layerName);
  toast->ShowToast(Message, {.duringTime = 3, .fadeIn = 0.3f, .fadeOut = 2, .width = o.width, .c = o.c});
  toast->SetVisible(true);
  toast->SetDepth(o.depth);
}

// type is finished text as well. The sound is optional here, while FloatingBox() plays one on each
// call.
void TradeCompleteBox(std::string_view type, const TradeOptions& o) {
  if (!o.soundpath.empty()) SOUND::PlaySound(o.soundpath);
  auto toast = MakeToast<Panel_DungeonToast>();
  if (!toast) return;
  toast->ShowToast(type, {.duringTime = 0.8f, .fadeIn = 0.2f, .fadeOut = 0.3f, .c = o.c, .iconname = o.iconname});
  ShowInFront(*toast, o.depth);
}
void TradeSucceeded(std::string_view type, std::string_view soundpath) {
  TradeCompleteBox(type, {.c = COLOR::LightGreenColor, .iconname = "img_01", .soundpath = soundpath});
}

void RewardToast(std::string_view message, int depth, int cnt, const RewardToastOptions& o) {
  auto toast = MakeToast<Panel_DungeonToast>();
  if (!toast) return;
  // Toasts of a row start 0.97 s apart: number 0 waits 0 s, number 1 0.97 s, number 3 2.91 s, with
  // start_delay passed on separately. Each lies one depth above the one before it, so an overlap
  // shows the newer. Message and sound are copied, because the caller's text may be gone by the
  // time they are used.
  toast->RewardToast_delay(static_cast<float>(cnt) * 0.97f, std::string(message), depth + cnt, std::string(o.soundpath),
                           o.start_delay);
}

void MessageLine(std::string_view message, bool useFadeIn) { MessageLineOn(kHud, message, useFadeIn); }
void MessageLineOn(std::string_view panelClass, std::string_view message, bool useFadeIn) {
  // Uses only a panel that exists already; it never opens one for the sake of a message.
  if (auto panel = FindPanel(panelClass)) panel->ShowMessage(MessageText(message), useFadeIn);
}
void MessageLine_Reward(std::string_view message, float delaytime, const RewardLineOptions& o) {
  // A hidden HUD is skipped because a delayed line can't live there: its routine would end at once
  // and the line would be destroyed.
  if (auto hud = FindPanel(kHud); hud && hud->IsVisible())
    hud->ShowMessage_Delay(delaytime, MessageText(message), 0.4f, std::string(o.soundpath), std::string(o.ico));
}

}  // namespace UI
