// The server takes the player elsewhere in the middle of something: what that had hidden, locked or begun is over.
#include "features/quests/quest_manager.h"
#include "practice/ledger.h"
#include "practice/mail.h"
#include "practice/zones.h"
#include "tour/chapter.h"
#include "tour/servers.h"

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
  BeTakenTo("Field");
  Expect("it digs no more", [] { return !QuestManager::IsTreasuring; });
}

const Chapter taken("taken-away", {},
                    {{"with the chat unfolded", UnfoldTheChat}, {"digging for treasure", DigForTreasure}});

}  // namespace
}  // namespace tour
