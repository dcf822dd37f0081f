#include "net/loss.h"

#include "app/game_manager.h"
#include "battle/local_server/server_entry.h"
#include "features/dungeons/victory.h"
#include "ui/message_box.h"
#include "ui/panel.h"
#include "ui/wait.h"

namespace NET::LOSS {

static Ref<IPanel> box;

static void BackToLogin() {
  GameManager::ClearSaveInfo();
  GameManager::ChangeScene("Login");
}

// The wait sign disappears after a while. A local battle goes on, and needs no sign until it is won.
bool ShowWaiting() {
  const bool playsOn = ServerEntry::inst().IsStart && !PLAYER::AwaitsVerdict();
  const bool isNew = !playsOn && !UI::IsWaiting();
  if (isNew) UI::Wait();
  return isNew;
}

void ShowEnd(std::string_view reason) {
  constexpr std::string_view kFront = "UI_Overstory";  // also in front of a loading screen
  if (box) return;
  UI::ReleaseWait();
  box = UI::MessageBox(reason, BackToLogin, kFront);
}

}  // namespace NET::LOSS
