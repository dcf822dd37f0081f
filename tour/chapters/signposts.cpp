// Tables name features by numbers, adverts by their screens. The practice world's tables use only some of them, so here
// each is followed as a quest or an advert would do it, and must lead to its screen.
#include "base/format.h"
#include "notify/panel_advert.h"
#include "player/function_router.h"
#include "tour/chapter.h"

namespace tour {
namespace {

// Expects the way to have been taken already by a tap or a call, and judges only where it ended.
// Closing the screens afterwards is part of the check: NormalDungeons and EliteDungeons both lead
// to Panel_DungeonStage, so a panel left open by the first would let the second pass without
// having opened anything.
void ExpectToArrive(const std::string& from, const char* path) {
  Wait(1);
  Expect(Format("{0} leads to {1}", from, path), [&] { return Sees(path); });
  CloseScreens();
}

void FollowEveryFunction() {
  using namespace FUNCTION;
  // A path goes as deep as it must to tell two ends apart. Refine and RaiseStar share
  // Panel_EquipOperation and differ by the part after the slash, while the benefit dungeons share
  // even the label and differ by the text in brackets. Rows with a bare panel check only that it
  // is up.
  constexpr std::pair<Id, const char*> ends[] = {
      {JobChanging, "Panel_JobChangingNew"},
      {Skills, "Panel_RoleInfo/ListItem_SkillItem"},
      {Refine, "Panel_EquipOperation/ReFine"},
      {RaiseStar, "Panel_EquipOperation/RaiseStar"},
      {Inlay, "Panel_EquipOperation/ListItem_JewelDetail"},
      {Bag, "Panel_PackageNew"},
      {Pets, "Panel_Pet/Page2"},
      {PetSummon, "Panel_Pet/Page1"},
      {Mounts, "Panel_Mount/Sprite_TreeBtn"},
      {Camp, "Panel_Camp/Sprite_Election"},
      {Arena, "Panel_Arena"},
      {NormalDungeons, "Panel_DungeonStage"},
      {EliteDungeons, "Panel_DungeonStage"},
      {GoldDungeon, "Panel_BenefitDungeonItem/Label_Title[黄金矿脉]"},
      {ExpDungeon, "Panel_BenefitDungeonItem/Label_Title[历练草场]"},
      {TreasureDungeon, "Panel_BenefitDungeonItem/Label_Title[藏宝洞]"},
      {Activity, "Panel_Activity"},
      {WonderLand, "Panel_WonderLandMap"},
      {BuyGold, "Panel_BuyCoin"},
      {CampQuests, "Panel_QuestDetail"},
      {CampBuild, "Panel_CampBuild"},
      {BuyStamina, "Panel_MessageBoxInfo1"},
      {TeamMaterials, "Panel_TeamDungeonItem/[菌伞林]"},
      {TeamJewels, "Panel_TeamDungeonItem"},
      {TeamEquipment, "Panel_TeamDungeonItem"},
      {Tower, "Panel_TeamDungeonItem/[塔]"},
      {Decompose, "Panel_ItemOperation"},
      {Combine, "Panel_ItemOperation"},
      {WorldBoss, "Panel_WorldBoss"},
      {CampWar, "Panel_CampWarEntry"},
      {Election, "Panel_CampVote"},
      {Celebrity, "Panel_CampCelebrity"},
      {Worship, "Panel_Worship"},
      {FamilyBless, "Panel_FamilyBless"},
      {ActivityEntry, "Panel_ActivityEntry"},
      {Welfare, "Panel_WelfareActivity"},
      {DiamondDraw, "Panel_DiamondLuckyDraw"},
      {Promotion, "Panel_ShopSystem/ListItem_Shop15"},
      {FamilyDungeon, "Panel_FamilyDungeonItem"},
      {LoverShop, "Panel_LoverShop/ListItem_Shop[玫瑰戒指]"},
  };
  // Calls the router directly, with no tap on the HUD. The enum value arrives as an int, so a
  // failure names the function by its number and has to be looked up in FUNCTION.
  const auto follow = [](int function, const char* path) {
    PLAYER::OpenPanel(function);
    ExpectToArrive(Format("function {0}", function), path);
  };
  for (auto [function, path] : ends) follow(function, path);
  // Counts through the enum's values, so Stronger0 to Stronger4 must stay in one unbroken run. A
  // function numbered between them would be followed too, and expected to open Panel_Stronger.
  for (int page = Stronger0; page <= Stronger4; ++page) follow(page, "Panel_Stronger");
  // All these shops share one panel, so the path asks for an item in it: a shop that opens with
  // nothing to sell doesn't count as reached. Which shop it is isn't told apart here.
  for (Id shop : {FashionShop, ItemShop, CampShop, WonderLandShop, ChallengeShop, FamilyShop, FamilyFashionShop,
                  JewelShop, ReelShop1, ReelShop2, ReelShop3, ReelShop4})
    follow(shop, "Panel_ShopSystem/ListItem_Shop");
}

// A piece of advice leads to what it names.
void FollowEveryAdvice() {
  // The page belongs to the key, as the same advice can stand on two of them: 世界首领 is listed under
  // both 我要经验 and 我要金币, and each entry is followed on its own.
  constexpr struct {
    const char *page, *advice, *path;
  } ways[] = {{"我要经验", "钻石膜拜", "Panel_Worship"},
              {"我要经验", "历练草场", "Panel_BenefitDungeonItem/Label_Title[历练草场]"},
              {"我要经验", "阵营建设", "Panel_CampBuild"},
              {"我要经验", "阵营悬赏", "Panel_QuestDetail"},
              {"我要经验", "组队副本", "Panel_TeamDungeon"},
              {"我要经验", "世界首领", "Panel_WorldBoss"},
              {"我要经验", "自由历练", "Panel_ActivityEntry/[自由历练]"},
              {"我要经验", "自在猎场", "Panel_ActivityEntry/[自在猎场]"},
              {"我要金币", "黄金矿脉", "Panel_BenefitDungeonItem/Label_Title[黄金矿脉]"},
              {"我要金币", "重铸金币", "Panel_BuyCoin"},
              {"我要金币", "世界首领", "Panel_WorldBoss"},
              {"我要金币", "领袖竞选", "Panel_CampVote"},
              {"我要金币", "自由历练", "Panel_ActivityEntry/[自由历练]"},
              {"我要金币", "自在猎场", "Panel_ActivityEntry/[自在猎场]"}};
  // Every round starts from the HUD again, which works because ExpectToArrive has closed the
  // screens of the round before.
  for (auto& way : ways) {
    Tap("Widget_Function/Sprite_Stronger");
    Tap(Format("Panel_Stronger/[{0}]", way.page));
    Tap(Format("Panel_Stronger/ListItem_StrongerGoTo[{0}]/Sprite_Btn", way.advice));
    ExpectToArrive(way.advice, way.path);
  }
}

void FollowEveryAdvert() {
  // A row with two values expects the advert's screen itself: {"Panel_MountNew", ""} gets the path
  // "Panel_MountNew". A third value looks deeper, as for "tab|1", which must show Page2 of the
  // pets. The path has to be declared after the screen, because its default reads it.
  constexpr struct {
    const char *screen, *parm, *path = screen;
  } adverts[] = {{"Panel_ShopSystem", "shop|7", "Panel_ShopSystem/ListItem_Shop"},
                 {"Panel_WelfareActivity", "pack|MonthCard"},
                 {"Panel_Pet", "tab|1", "Panel_Pet/Page2"},
                 {"Panel_MountNew", ""},
                 {"Panel_ChristmasActivity", "page|1"},
                 {"Panel_RedPackWall", "", "Panel_RedPackWall/ListItem_RedPack"},
                 {"Panel_MountActivity", ""},
                 {"Panel_DiamondLuckyDraw", "group|3"}};
  for (auto& advert : adverts) {
    // Only the two fields that decide the way are filled in; the others keep their defaults. The
    // advert's own panel is never shown or tapped.
    Panel_Advert::Follow({.screen = advert.screen, .parm = advert.parm});
    ExpectToArrive("an advert", advert.path);
  }
}

const Chapter chapter("signposts", {.at = "2026-12-24 12:00"},
                      {{"advice", FollowEveryAdvice},
                       {"functions", FollowEveryFunction},
                       {"adverts", FollowEveryAdvert}});

}  // namespace
}  // namespace tour
