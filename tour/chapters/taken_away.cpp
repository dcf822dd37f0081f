// The server takes the player elsewhere in the middle of something: what that had hidden, locked or begun is over.
#include "features/quests/quest_manager.h"
#include "practice/ledger.h"
#include "practice/mail.h"
#include "practice/zones.h"
#include "tour/chapter.h"
#include "tour/servers.h"
#include "tour/sights.h"
#include "ui/panel_stack.h"

namespace tour {
namespace {

void BeTakenTo(const char* zone) {
  practice::EnterZone(OnServer(), practice::ZoneNamed(ServerWorld(), zone));
  Arrive();
}

void UnfoldTheChat() {
  constexpr const char* Letters = "Sprite_Mail";
  practice::SendMail(OnServer(), {"面包房的小麦", "又烤焦了", "……这一炉就不卖了，送给你吧。", {}});
  WaitFor(Letters);
  Tap("Panel_Chat/Sprite_Direct");
  Wait(1);
  const Vector3 aboveTheChat = The(Letters)->Position();
  BeTakenTo("Town");
  WaitFor(Letters);
  Picture("the chat is still unfolded");
  Expect("the letters lie above it", [&] { return (The(Letters)->Position() - aboveTheChat).Length() < 0.01f; });
}

void DigForTreasure() {
  constexpr int Map = 31301;
  practice::Give(OnServer(), Map, 1);
  Tap("Sprite_Inventory");
  TapItem("Panel_PackageNew", Map);
  Tap("Panel_ItemDetail/[使用]");
  WaitUntil(
      "it digs", [] { return QuestManager::IsTreasuring; }, 120);
  BeTakenTo("Town");
  Expect("it digs no more", [] { return !QuestManager::IsTreasuring; });
}

// Whatever a screen has changed is as before, without a word in the log.
void LookAtScreens() {
  for (const Sight& sight : sights) {
    if (sight.way.front() == "then") continue;
    GoTo(sight);
    Wait(1);
    BeTakenTo("Town");
    Expect(std::string(sight.name) + " has gone, and the hero can be steered",
           [] { return Sees("Panel_Joystick") && Sees("Panel_MiniMap") && UI::IsWorldUncovered(); });
  }
}

const Chapter taken("taken-away", {},
                    {{"with the chat unfolded", UnfoldTheChat},
                     {"digging for treasure", DigForTreasure},
                     {"from every screen", LookAtScreens}});

}  // namespace
}  // namespace tour
