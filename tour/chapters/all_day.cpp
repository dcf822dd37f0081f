// A screen that stays open from one evening to the next shows the same as a newly opened one, and what the day renews
// there is new.
#include <regex>

#include "features/pets/pet_help.h"
#include "player/currencies.h"
#include "practice/ledger.h"
#include "tour/chapter.h"
#include "tour/servers.h"
#include "tour/sights.h"
#include "tour/view.h"

namespace tour {
namespace {

using enum CurrenciesType;
using Taps = std::vector<std::string>;
const std::string Menu = "Widget_Function/Sprite_", Row = "Widget_Action_new/Sprite_";

// Screens whose contents depend on the day or the hour.
struct Place {
  Sight sight;
  Taps uses = {};                 // what the player uses up there in the evening
  const char* renewed = nullptr;  // its text has to be another one on the next evening
};
const std::vector<Place> places = {
    {{"worship", {Row + "Guild", "Panel_Camp/Sprite_Worship"}},
     {"Panel_Worship/Sprite_MemberGold"},
     "Panel_Worship/Member"},
    {{"celebrities", {Row + "Guild", "Panel_Camp/Sprite_Celebrity"}}, {"Panel_CampCelebrity/Sprite_Get"}},
    {{"a totem", {Row + "Guild", "ListItem_CampTotem#0/Sprite_Buy"}}},
    {{"the blessings", {Row + "Guild", "Panel_Camp/TabGroup/Tab2", "Panel_FamilyDetail/Sprite_Bless"}},
     {"Panel_FamilyBless/Sprite_DailyBless"}},
    {{"the family's dungeons", {Row + "Guild", "Panel_Camp/TabGroup/Tab2", "Panel_FamilyDetail/Sprite_Home"}}},
    {{"who wants to join", {Row + "Guild", "Panel_Camp/TabGroup/Tab2", "Panel_FamilyDetail/Sprite_ApplyList"}}},
    {{"gifts to friends", {Row + "Firends"}}, {"ListItem_Friends#1/Sprite_Func"}, "Panel_Friends/Label_SRLoveCnt"},
    {{"buying gold", {Row + "Inventory", "Panel_Resources/Sprite_goldAdd"}}, {}, "Panel_BuyCoin/Label_Msg1"},
    {{"the arena", {Menu + "Arena"}}},
    {{"a benefit dungeon", {Menu + "Dun", "Panel_Battle/Benefit", "Panel_BenefitDungeon/Gold"}},
     {},
     "Panel_BenefitDungeonItem/Label_Rest"},
    {{"a team's dungeon", {Menu + "Dun", "Panel_Battle/Team", "Panel_TeamDungeon/Normal1"}},
     {},
     "Panel_TeamDungeonItem/Label_Rest"},
    {{"a stage of the wonderland", {Menu + "Dun", "Panel_Battle/WonderLand", "Panel_WonderLandMap/Sprite_Enter"}}},
    {{"the promotions", {Menu + "Shop", "Panel_ShopSystem/TabGroup/15"}},
     {"Panel_ShopSystem/ListItem_Shop15#2", "Panel_ShopChildren/Sprite_Buy"}},
    {{"a promotion", {Menu + "Shop", "Panel_ShopSystem/TabGroup/15", "Panel_ShopSystem/ListItem_Shop15#2"}}},
    {{"the camp's shop", {Menu + "Shop", "Panel_ShopSystem/BtmGrid/7"}}, {}, "Panel_ShopSystem/ScrollView"},
    {{"ways to experience", {Menu + "Stronger", "Panel_Stronger/[我要经验]"}}},
    {{"the day's battles", {Menu + "Activity", "Panel_ActivityEntry/TabGroup/[限时]"}}},
    {{"a red packet", {Menu + "RedPackWall"}}, {"ListItem_RedPack#19", "[确定]"}, "Label_RPWToday"},
    {{"the diamond wheel", {Menu + "DiamondLuckyDraw"}}, {"Sprite_Single"}},
    {{"online gifts", {Menu + "welfare", "Panel_Welfare/Tab3"}}},
    {{"the tavern",
      {"Panel_Interaction_Info/Sprite_Btn2", "Panel_MonsterCardMain/Sprite_HandBook",
       "Panel_HandBook/Sprite_HunterBtn"},
      "卡片收藏家"},
     {"Panel_Hunter/Sprite_Buy"}},
};

// Uses up the day's entries, and buys something.
void SpendTheDay() {
  for (const auto left : {CoinDungeonCount, ExpDungeonCount, TreasureDungeonCount, TeamNormalDungeonCount_1,
                          TeamBossDungeonCount, FamilyDungeon})
    practice::SetCounter(OnServer(), static_cast<int>(left), 0);
  for (const auto bought : {CoinBuyFreq, PhysicalBuyFreq, JJCBuyFreq, UnrealBuyFreq})
    practice::SetCounter(OnServer(), static_cast<int>(bought), 1);
}

// Sets the clocks to times at which things are renewed, open or close.
void StayForADay() {
  constexpr int Hours[] = {24, 24 + 5, 24 + 12, 24 + 18};
  const DateTime evening = ServerWorld().Clock().Date();
  for (const int hour : Hours) {
    ServerWorld().SetClock(evening.AddHours(hour).AddSeconds(-3));
    Wait(6);
  }
  Wait(60);  // some of these hours are over a moment later
}

// The HUD is never reopened. The rest is momentary: an offer, a greeting, the prize of a wheel, and dots that go once
// they were seen.
View SeenOnScreens() {
  static const std::regex passing("^Panel_(PlayerInfoSimple|EquipFast)|NPCWords|BgMask|red_dot$");
  View view = Seen();
  std::erase_if(view, [](auto& line) { return std::regex_search(line, passing); });
  return view;
}

void CompareAfterADay(const Place& place) {
  ClearTheView();
  const DateTime now = ServerWorld().Clock();
  ServerWorld().SetClock(now.Date().AddDays(now.Hour() > 21).AddHours(22));
  SpendTheDay();
  Wait(2);
  GoTo(place.sight);
  for (const std::string& tap : place.uses) Tap(tap);
  Wait(8);
  const std::string evening = place.renewed ? TextOf(place.renewed) : "";
  StayForADay();
  if (place.renewed && TextOf(place.renewed) == evening)
    Mistake(std::string(place.renewed) + " still shows yesterday's \"" + evening + "\"");
  const View before = SeenOnScreens();
  ClearTheView();
  GoTo(place.sight);
  Wait(5);
  ExpectSameView(std::string("opened anew, ") + place.sight.name, before, SeenOnScreens());
}

// Once in its life, the player sees how its first pets come to assist, and stands before the list then.
void SeeWhoAssists() {
  GoTo({"pets", {Row + "Pet"}});
  WaitUntil("the pets assist", [] { return PLAYER::isPetHelpAnimFinish; });
}

void StayOnMainScreens() {
  SeeWhoAssists();
  for (const Sight& sight : sights)
    if (sight.way.front() != "then" && sight.name != std::string("the pool")) CompareAfterADay({sight});
}
void StayInPlaces() {
  for (const Place& place : places) CompareAfterADay(place);
}

const Chapter allDay("all-day", {.tours = OrdinaryTour, .lengthy = true},
                     {{"where something is used up", StayInPlaces}, {"on the main screens", StayOnMainScreens}});

}  // namespace
}  // namespace tour
