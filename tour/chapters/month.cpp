// Thirty days over New Year of somebody who has just finished the story and pays nothing. Each week the game and its
// server restart, and each week there is something better to wear.
#include "base/format.h"
#include "base/log.h"
#include "features/shop/shop.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/player.h"
#include "practice/ledger.h"
#include "practice/quests.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/servers.h"

namespace tour {
namespace {

constexpr int DaysOfAWeek = 7;

// By its kind alone: what refining adds comes and goes with the pieces.
int WorthOfGear() {
  int worth = 0;
  for (int place = 0; place < DEF::TotalEquipCnt; ++place)
    if (auto piece = PLAYER::GetEquippedCard(place)) worth += piece->EquipScore();
  return worth;
}

// A piece in the bag that beats what is worn in its place; 0: none does.
int BetterPiece() {
  for (auto& [uid, card] : PLAYER::inven)
    if (card->Type == Share::Equipment && card->LevelCondition())
      if (auto worn = PLAYER::GetEquippedCard(card->ItemType); !worn || card->EquipScore() > worn->EquipScore())
        return card->type_id;
  return 0;
}
void WearWhatIsBetter() {
  WaveOffNewItems();
  CloseScreens();
  while (const int piece = BetterPiece()) {
    Tap("Sprite_Inventory");
    Tap("Panel_PackageNew/[装备]");
    TapItem("Panel_PackageNew/Scroll View", piece);
    Tap("Panel_EquipDetail/Sprite_Equip");
    WaitUntil("it is worn", [&] { return BetterPiece() != piece; });
    CloseScreens();
  }
}

// --- what there is to do

void WinInTheWonderland(const std::string& picture = "") {
  CloseScreens();
  Tap("Widget_Function/Sprite_Dun");
  Tap("Panel_Battle/WonderLand");
  Tap("Panel_WonderLandMap/Sprite_Enter");
  if (!picture.empty()) Picture(picture);
  Tap("Panel_WonderLandStage/Sprite_Enter");
  WinDungeon();
  WearWhatIsBetter();
}

void WinGold() {
  CloseScreens();
  Tap("Widget_Function/Sprite_Dun");
  Tap("Panel_Battle/Benefit");
  Tap("Panel_BenefitDungeon/Gold");
  Tap("Panel_BenefitDungeonItem/ListItem_BenefitDungeonItem#2");
  Tap("Panel_DungeonEntry/Sprite_Entry");
  WinDungeon();
  CloseScreens();
}

void OpenShop(int shop) {
  CloseScreens();
  Tap("Widget_Function/Sprite_Shop");
  Tap(Format("Panel_ShopSystem/BtmGrid/{0}", shop == SHOP::Reel2 ? SHOP::Reel1 : shop));
  if (shop == SHOP::Reel2) Tap(Format("Panel_ShopSystem/TabGroup/{0}", shop));
  WaitFor("Panel_ShopSystem/ListItem_Shop");  // yesterday's goods aren't shown
  Wait(0.5f);
}
void Buy(std::string_view good, int count = 1) {
  const int gold = Gold();
  Tap(Format("Panel_ShopSystem/ListItem_Shop[{0}]", good));
  for (int i = 1; i < count; ++i) Tap("Panel_ShopDetail/Sprite_Btn+");
  Tap("Panel_ShopChildren/Sprite_Buy");
  WaitUntilGone("Panel_ShopChildren");
  LogInfo(Format("{0} for {1} gold", good, gold - Gold()));
}

// Missing things can be had where the first way leads.
void BuyStones() {
  constexpr int Some = 8;
  if (Noted("gear").empty()) Picture("the ways to a stone");
  Tap("Panel_GetMaterialNew/ListItem_GetMaterial#0/Sprite_Button");
  WaitFor("ListItem_Shop[精炼石]");
  Buy(Sees("ListItem_Shop[高级精炼石]") ? "高级精炼石" : "精炼石", Some);
  WaveOffNewItems();
  Tap("Panel_ShopSystem/close");
  WaitFor("Panel_EquipOperation");
}

// The day's quest asks for this each day.
void RefineTheWeapon() {
  CloseScreens();
  Tap("Widget_Function/Sprite_Journal");
  Tap("ListItem_Activity[强化装备]/Sprite_Func");
  const int level = PLAYER::GetEquippedCard(0)->RefineLevel;
  const auto isRefined = [&] { return PLAYER::GetEquippedCard(0)->RefineLevel > level; };
  for (int attempt = 0; attempt < 3 && !isRefined(); ++attempt) {
    Tap("Panel_EquipOperation/Sprite_ReFine");
    WaitUntil("an answer", [&] { return isRefined() || Sees("Panel_GetMaterialNew"); });
    if (!isRefined()) BuyStones();
  }
  Expect("the weapon is refined", isRefined);
  CloseScreens();
}

// --- the weeks

void LiveAWeek(const std::function<void(int day)>& live, int days = DaysOfAWeek) {
  const int worth = WorthOfGear();
  if (const auto before = Noted("gear"); !before.empty()) ExpectEqual("the gear", WorthOfGear, std::stoi(before));
  WinGold();
  for (int day = 1; day <= days; ++day) {
    live(day);
    RefineTheWeapon();
    if (day < days) ServerWorld().SetClock(ServerWorld().Clock().AddDays(1));
  }
  LogInfo(Format("gear worth {0} instead of {1}, {2} gold", WorthOfGear(), worth, Gold()));
  Expect("there is something better to wear than a week ago", [&] { return WorthOfGear() > worth; });
  Note("gear", std::to_string(WorthOfGear()));
}

// The story has a chapter of its own. This is what it leaves behind.
void FinishTheStory() {
  practice::Player& me = OnServer();
  constexpr int MainStory = 1, Told = 10400;
  for (const practice::Row& quest : ServerWorld().tables["Quest"].rows)
    if (quest.Int("Tag") == MainStory && quest.Id() <= Told) practice::Reward(me, quest.Text("Reward"));
  practice::SkipTheStory(me);
  WearWhatIsBetter();
}

void TheFirstWeek() {
  FinishTheStory();
  LiveAWeek([](int day) {
    if (day > 1) return;
    for (const char* picture : {"", "", "a weapon to be won"}) WinInTheWonderland(picture);
  });
}
void TheSecondWeek() {
  LiveAWeek([](int day) {
    if (day > 3) return;
    for (int stage = 0; stage < 3; ++stage) WinInTheWonderland();
  });
}
// What the wonderland's shop has changes several times a day.
void TheThirdWeek() {
  static constexpr const char* Necklace = "星砂项链";
  LiveAWeek([](int) {
    if (PLAYER::GetEquippedCard(1)->Name() == Necklace) return;
    OpenShop(SHOP::Wonderland);
    if (!Sees(Format("ListItem_Shop[{0}]", Necklace))) return;
    Buy(Necklace);
    WearWhatIsBetter();
  });
}
void TheFourthWeek() {
  constexpr int UpToTheThirtieth = 9;
  LiveAWeek(
      [](int day) {
        if (day > 1) return;
        OpenShop(SHOP::Reel2);
        for (const char* piece : {"疾行靴", "铁护腕", "红石戒指"}) Buy(piece);
        WearWhatIsBetter();
      },
      UpToTheThirtieth);
  Tap("Sprite_Inventory");
  Picture("after a month");
}

const Chapter chapter("month", {.player = Newcomer, .at = "2026-12-28 12:00", .tours = OrdinaryTour, .lengthy = true},
                      {{"the first week", TheFirstWeek},
                       Restart("2027-01-04 12:00"),
                       {"the second week", TheSecondWeek},
                       Restart("2027-01-11 12:00"),
                       {"the third week", TheThirdWeek},
                       Restart("2027-01-18 12:00"),
                       {"the fourth week", TheFourthWeek}});

}  // namespace
}  // namespace tour
