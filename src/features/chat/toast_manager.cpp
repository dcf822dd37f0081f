/*
 * Shows one notice at a time over an anchor, with a picture and text chosen by its kind, and
 * optionally removes it after a time. Show and Hide share the last toast and its timer, so each
 * new toast first ends the one before it.
 */
#include "features/chat/toast_manager.h"

#include "base/format.h"
#include "config/text.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/chat/chat_animations.h"
#include "features/chat/resend_manager.h"
#include "ui/ui.h"

namespace ToastManager {

static Ref<Object> lastToastGo;
static Shared<MonoTimer> timer;

void Show(Ptr<Object> anchor, Toast toast, std::string_view msg, float timeOut, Callback<void()> onTimeOut) {
  constexpr std::pair<const char*, const char*> Looks[] = {{"microphone", "RecordToast"},
                                                           {"microphone_short", "ShortTimeToast"},
                                                           {"microphone_cancel", "CancelToast"},
                                                           {"check", "FinishToast"}};
  // The kinds count from 1 and the table from 0: ShortTime is 2 and takes row 1. The rows must
  // keep the order of the enum.
  const auto [picture, text] = Looks[static_cast<int>(toast) - 1];
  Hide();
  lastToastGo = UI::CreateItem("UI/ListItem/", "ListItem_VoiceToast", anchor, {});
  lastToastGo->Find("Icon")->Get<Sprite>()->SetSpriteName(picture);
  lastToastGo->Find("Message")->Get<Label>()->SetText(msg.empty() ? TEXT::LABEL(text) : std::string(msg));

  auto wave = lastToastGo->Find("Sprite")->Get<AnimVoiceFillAmount>();
  auto secondsLeft = lastToastGo->Find("TimeOut")->Get<Label>();
  const bool records = toast == Toast::RecordAnim;
  wave->object->SetActive(records);
  secondsLeft->object->SetActive(records);
  if (records) wave->Play();
  if (timeOut <= 0) return;
  // Hide runs before the caller's callback, because that callback may show a toast of its own, as
  // VoiceButton does for a recording that is too short. The other way round, the new toast would
  // vanish at once.
  auto ended = Bind(secondsLeft.Get(), [onTimeOut] {
    Hide();
    onTimeOut();
  });
  auto count = Bind(secondsLeft.Get(),
                    [secondsLeft](int left) { secondsLeft->SetText(Format(TEXT::LABEL("RecordCountDown"), left)); });
  timer = Make<MonoTimer>();
  lastToastGo->Get<DrawPanel>()->Start(timer->TimeOut(timeOut, ended, count));
}

void Hide() {
  if (timer) timer->StopTimer();
  if (lastToastGo) engine::Destroy(lastToastGo);
}

}  // namespace ToastManager
