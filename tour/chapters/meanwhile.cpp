// What the world does while a screen is open: the hour strikes, a day begins, the server takes something away.
#include "app/refresh_timer.h"
#include "base/format.h"
#include "features/lucky_draw/goddess_pool.h"
#include "features/lucky_draw/red_pack_manager.h"
#include "features/shop/shop.h"
#include "practice/chat.h"
#include "practice/company.h"
#include "practice/ledger.h"
#include "practice/zones.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/servers.h"

namespace tour {
namespace {

// A few seconds before that moment.
void WaitAlmostUntil(DateTime moment, int seconds = 8) {
  CloseScreens();
  ServerWorld().SetClock(moment.AddSeconds(-seconds));
  WaitUntil("the game knows the time", [&] { return RefreshTimer::GetSyncTime() >= moment.AddSeconds(-seconds); });
}
// On the next day.
void WaitForTheHour(int hour, int seconds = 8) {
  WaitAlmostUntil(ServerWorld().Clock().Date().AddDays(1).AddHours(hour), seconds);
}

void SeeAnActivityOpen() {
  WaitForTheHour(12);
  Tap("Widget_Function/Sprite_Activity");
  Tap("Panel_ActivityEntry/TabGroup/[限时]");
  const std::string war = "ListItem_ActivityEntry[阵营战]";
  Expect("it is too early", [&] { return !CanTap(war + "/Sprite_Join"); });
  WaitUntil(
      "the war opens", [&] { return CanTap(war + "/Sprite_Join"); }, 15);
  Picture("twelve o'clock");
}

void SeeNewGoods() {
  constexpr int CampShop = SHOP::Camp;
  const auto shelf = [] {
    std::string ids;
    for (auto& good : PLAYER::GetShop(CampShop)->Goods) ids += Format("{0} ", good->TypeId());
    return ids;
  };
  WaitForTheHour(18);
  Tap("Widget_Function/Sprite_Shop");
  Tap(Format("Panel_ShopSystem/BtmGrid/{0}", CampShop));
  WaitUntil("the goods", [&] { return !shelf().empty(); });
  const std::string before = shelf();
  WaitUntil(
      "other goods", [&] { return shelf() != before; }, 15);
}

void SeeTheMorning() {
  WaitForTheHour(5);
  Tap("Widget_Function/Sprite_RedPackWall");
  int place = 0;
  while (RedPackManager::Pack(place + 1).isOpen) ++place;
  Tap(Format("ListItem_RedPack#{0}", place));
  Tap("[确定]");
  ExpectText("Label_RPWToday", "1 /");
  WaitFor("Label_RPWToday[0 /]", 15);
}

// What may be done so many times a day, on screens that stay open over the morning.
void SeeTheDaysCountsBeginAnew() {
  using enum CurrenciesType;
  const std::string Dungeons = "Widget_Function/Sprite_Dun";
  const std::pair<std::vector<std::string>, std::string> screens[] = {
      {{Dungeons, "Panel_Battle/Benefit", "Panel_BenefitDungeon/Gold"}, "Panel_BenefitDungeonItem/Label_Rest"},
      {{Dungeons, "Panel_Battle/Team"}, "Panel_TeamDungeon/Normal1/Label_Rest"},
      {{Dungeons, "Panel_Battle/Team", "Panel_TeamDungeon/Normal1"}, "Panel_TeamDungeonItem/Label_Rest"},
      {{"Sprite_Guild", "Panel_Camp/Sprite_Worship"}, "Panel_Worship/Member"},
      {{"Sprite_Inventory", "Panel_Resources/Sprite_goldAdd"}, "Panel_BuyCoin/Label_Msg1"},
      {{"Sprite_Firends", "Panel_Friends/ListItem_Friends#1/Sprite_Func"}, "Panel_Friends/Label_SRLoveCnt"}};
  for (const auto& [way, count] : screens) {
    WaitForTheHour(5, 40);
    for (const auto entries : {CoinDungeonCount, TeamNormalDungeonCount_1})
      practice::SetCounter(OnServer(), static_cast<int>(entries), 0);
    for (const auto done : {CampWorship, CoinBuyFreq}) practice::SetCounter(OnServer(), static_cast<int>(done), 1);
    if (!CanTap(way.front())) Tap("Widget_Hud_Player/Texture_job");
    for (const std::string& button : way) Tap(button);
    Wait(5);
    const std::string before = TextOf(count);
    WaitUntil(
        "a new count in " + count, [&] { return TextOf(count) != before; }, 45);
  }
}

void SeeThePoolClose() {
  WaitAlmostUntil(GoddessPool::OpenTime.AddDays(1));
  Tap("Widget_Function/Sprite_GoddessPool");
  WaitUntilGone("Panel_GoddessPool", 15);
}

void LoseWhatOneLooksAt() {
  constexpr int Chest = 31101;
  CloseScreens();
  Tap("Sprite_Inventory");
  TapItem("Panel_PackageNew", Chest);
  WaitFor("Panel_ItemDetail");
  Expect("it is taken", [] { return practice::Pay(OnServer(), Chest, practice::Held(OnServer(), Chest)); });
  WaitUntilGone("Panel_ItemDetail");
}

void TravelWhileChatting() {
  practice::SayTo(OnServer(), *practice::Company(ServerWorld())[0], practice::Channel::Personal, "在吗？");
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
                         {"a shop has new goods", SeeNewGoods},
                         {"a day begins", SeeTheMorning},
                         {"the pool closes", SeeThePoolClose},
                         {"the server takes something", LoseWhatOneLooksAt},
                         {"a journey", TravelWhileChatting},
                         {"the day's counts", SeeTheDaysCountsBeginAnew}});

}  // namespace
}  // namespace tour
