/*
 * Shows a queuing player the place in the queue with a waiting time reckoned from it. Confirming
 * gives up the place.
 */
#include "login/panel_message_wait.h"

#include "app/game_manager.h"
#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "net/net.h"
#include "ui/ui.h"

COMPONENT(Panel_MessageWait)

void Panel_MessageWait::OnAwake() {
  UI::AddPanel(this);
  mText = Child<Label>("Label_Message");
  Clicks({{"Button_Yes", &Panel_MessageWait::ConfirmClick}});
}

void Panel_MessageWait::Init(int place) {
  constexpr int kSecondsEach = 5;
  // Widened before multiplying, so that a large place can't overflow an int.
  const std::int64_t seconds = std::int64_t{kSecondsEach} * place;
  // Minutes are rounded down: place 12 gives 60 seconds and stays in seconds, place 13 gives 65
  // and reads as 1 minute.
  const std::string left =
      seconds > 60 ? ToText(seconds / 60) + TEXT::LABEL("MINUTES") : ToText(seconds) + TEXT::LABEL("Second");
  mText->SetText(Format(TEXT::MESSAGE("WaitQue"), place, left));
}

void Panel_MessageWait::ConfirmClick() {
  SetVisible(false);
  NET::Reconnect();
  GameManager::ChangeScene("Login");
}
