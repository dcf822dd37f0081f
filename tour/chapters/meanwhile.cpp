// What the world does while a screen is open: the hour strikes, the server takes something away, or leads elsewhere.
#include "app/refresh_timer.h"
#include "features/lucky_draw/goddess_pool.h"
#include "practice/chat.h"
#include "practice/company.h"
#include "practice/ledger.h"
#include "practice/zones.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/servers.h"

namespace tour {
namespace {

// The wait outlasts the head start by five seconds, so even one that begins as soon as the clock
// is set reaches past the moment.
constexpr int Before = 40, UntilThen = 45;  // seconds: time enough to get there on any line

void WaitAlmostUntil(DateTime moment) {
  const DateTime before = moment.AddSeconds(-Before);
  CloseScreens();
  ServerWorld().SetClock(before);
  // The clock is moved on the server, and the game learns of it later. Without this wait a screen
  // could still open by the old time.
  WaitUntil("the game knows the time", [&] { return RefreshTimer::GetSyncTime() >= before; });
}

void SeeAnActivityOpen() {
  constexpr int Noon = 12;
  // Noon of the next day lies ahead at any hour: from 15:00 on Monday it goes to 11:59:20 on
  // Tuesday.
  WaitAlmostUntil(ServerWorld().Clock().Date().AddDays(1).AddHours(Noon));
  Tap("Widget_Function/Sprite_Activity");
  Tap("Panel_ActivityEntry/TabGroup/[限时]");
  const std::string war = "ListItem_ActivityEntry[阵营战]";
  // Without this check the wait below would also pass if the button had been open all along.
  Expect("it is too early", [&] { return !CanTap(war + "/Sprite_Join"); });
  WaitUntil(
      "the war opens", [&] { return CanTap(war + "/Sprite_Join"); }, UntilThen);
  Picture("twelve o'clock");
}

void SeeThePoolClose() {
  WaitAlmostUntil(GoddessPool::OpenTime.AddDays(1));
  Tap("Widget_Function/Sprite_GoddessPool");
  // Nothing here closes the panel. It has to go by itself when the pool's time is over.
  WaitUntilGone("Panel_GoddessPool", UntilThen);
}

void LoseWhatOneLooksAt() {
  constexpr int Chest = 31101;
  CloseScreens();
  Tap("Sprite_Inventory");
  TapItem("Panel_PackageNew", Chest);
  WaitFor("Panel_ItemDetail");
  // All that are held are taken, so nothing is left for the open panel to show.
  Expect("it is taken", [] { return practice::Pay(OnServer(), Chest, practice::Held(OnServer(), Chest)); });
  WaitUntilGone("Panel_ItemDetail");
}

void TravelWhileChatting() {
  practice::SayTo(OnServer(), *practice::Company(ServerWorld())[0], practice::Channel::Personal, "在吗？");
  // Only the first entry spells out the tuple, and the second takes its type from it. The zones
  // differ, so the second round is a real journey too.
  for (const auto& [button, window, zone] : {std::tuple("Sprite_Icon", "Panel_ChatAbove", 2),  //
                                             {"Sprite_Person", "Panel_ChatPerson", 1}}) {
    CloseScreens();
    Tap(std::string("Panel_Chat/") + button);
    WaitFor(window);
    practice::EnterZone(OnServer(), zone);
    Arrive();
    Expect("the chat doesn't cover the new map", [&] { return !Sees(window); });
  }
}

const Chapter meanwhile("meanwhile", {},
                        {{"an activity opens", SeeAnActivityOpen},
                         {"the pool closes", SeeThePoolClose},
                         {"the server takes something", LoseWhatOneLooksAt},
                         {"a journey", TravelWhileChatting}});

}  // namespace
}  // namespace tour
