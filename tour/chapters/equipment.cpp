// Two pieces side by side, and one of them through the four pages of the strengthening screen.
#include "features/equipment/panel_equip_operation.h"
#include "net/messages/records.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/power.h"
#include "practice/ledger.h"
#include "practice/numbers.h"
#include "tour/chapter.h"
#include "tour/player.h"
#include "tour/playing.h"
#include "tour/servers.h"
#include "ui/ui.h"

namespace tour {
namespace {

constexpr int KingsArmour = 33001, RefineStone = 71000, Ruby = 64003, Dust = 61001;

// The piece is looked up at every call, so a condition that is asked again sees its present
// values. Place 0 must hold a piece, since the pointer is followed without a question.
Share::CardInfo& Sword() { return *PLAYER::GetEquippedCard(0); }
// The power is read before the tap and must then be strictly higher. The path is the part below
// the strengthening screen, and that screen must already be open.
void TapAndGrow(const std::string& path) {
  const int power = PLAYER::Power;
  Tap("Panel_EquipOperation/" + path);
  Expect("the power rises by " + path, [&] { return PLAYER::Power > power; });
}

// Whatever the player does beside it, the screen keeps its piece.
void StayWithTheBoots() {
  constexpr int Potion = 31001, Boots = 5;
  Tap("Sprite_Inventory");
  TapItem("Panel_PackageNew", Potion);
  Tap("Panel_ItemDetail/[使用]");
  OnServer().hp = 1;  // or the potion couldn't be used
  Tap("Panel_UseItem/Sprite_UseBtn");
  TapItem("Panel_PackageNew/equipRoot", PLAYER::GetEquippedCard(Boots)->type_id);
  Tap("Panel_EquipDetail/Sprite_Reinforce");
  // The check waits on purpose: a screen that lost its piece a moment later would still pass an
  // early look.
  Wait(3);
  ExpectEqual(
      "the piece", [] { return UI::GetPanel<Panel_EquipOperation>()->CurCard()->equip_index; }, Boots);
  CloseScreens();
}

// Putting another one on takes the first off.
void WearABadge() {
  // The second badge takes the next number, 30152.
  enum { GuardsBadge = 30151, StarsBadge };
  constexpr std::size_t Place = 10;
  practice::Give(OnServer(), {{GuardsBadge, 1}, {StarsBadge, 1}});
  WaveOffNewItems();
  Tap("Sprite_Inventory");
  Tap("Panel_PackageNew/[装备]");
  // The first badge comes round again at the end: it can only be tapped in the bag if the second
  // one has really sent it back there.
  for (const int badge : {GuardsBadge, StarsBadge, GuardsBadge}) {
    // The bag lies below "Scroll View" and what is worn below "equipRoot", so this path can't hit
    // a badge that is already on.
    TapItem("Panel_PackageNew/Scroll View", badge);
    Tap("Panel_EquipDetail/Sprite_Equip");
    Expect("the badge is worn", [=] {
      const auto worn = PLAYER::GetCardByUID(PLAYER::equipSlots[Place]);
      // An empty place has no card, so the pointer is asked before its type.
      return worn && worn->type_id == badge;
    });
  }
  Picture("a badge", 2);
  CloseScreens();
}

void CompareTwoPieces() {
  Tap("Sprite_Inventory");
  Tap("Panel_PackageNew/[装备]");
  TapItem("Panel_PackageNew/Scroll View", KingsArmour);
  ExpectText("Panel_EquipDetail/left", "三阶");
  Picture("beside what is worn");
  Tap("Panel_EquipDetail/Sprite_Equip");
  Expect("the weaker piece stays in the bag", [] { return PLAYER::GetEquippedCard(2)->type_id != KingsArmour; });
  TapOutside();
  TapItem("Panel_PackageNew/equipRoot", Sword().type_id);
  Picture("a worn piece", 2);
  // This leaves the strengthening screen open with the sword in it. The steps up to RefineToTheEnd
  // go on from there and don't open it themselves.
  Tap("Panel_EquipDetail/Sprite_Reinforce");
}

void RefineIt() {
  const int level = Sword().RefineLevel, stones = Owned(RefineStone), gold = Gold();
  Picture("refining");
  TapAndGrow("Sprite_ReFine");
  // The level must rise by exactly one, while for the costs it is enough that something was paid.
  Expect("one level more, for stones and gold",
         [&] { return Sword().RefineLevel == level + 1 && Owned(RefineStone) < stones && Gold() < gold; });
  Picture("refined", 0.2f);
  Tap("Panel_EquipOperation/ReFine/Sprite_Info");
  Picture("the rules of refining");
  TapOutside();
}

void RaiseItsStars() {
  const int stars = Sword().Star;
  Tap("Panel_EquipOperation/Tab2");
  Picture("stars", 2);
  TapAndGrow("Sprite_Raise");
  ExpectEqual(
      "stars", [] { return Sword().Star; }, stars + 1);
}

void SetAJewel() {
  const int rubies = Owned(Ruby);
  Tap("Panel_EquipOperation/Tab3");
  // Setting the jewel uses one ruby and taking it out returns it: 5 become 4 and then 5 again, so
  // the sword ends this step without it.
  TapAndGrow("ListItem_JewelDetail[三级红宝石]");
  ExpectEqual(
      "rubies", [] { return Owned(Ruby); }, rubies - 1);
  Picture("jewels", 2);
  Tap("Panel_EquipOperation/ListItem_EquipJewel#1");
  ExpectEqual(
      "rubies after one is taken out", [] { return Owned(Ruby); }, rubies);
}

void BuyASocket() {
  const int diamonds = Diamonds();
  // The socket is found by the price written on it, the same 100 diamonds that must be gone
  // afterwards.
  Tap("Panel_EquipOperation/ListItem_EquipJewel[100]");
  Picture("a socket for diamonds");
  Tap("Panel_MessageBoxInfo1/[确定]");
  ExpectEqual("diamonds", Diamonds, diamonds - 100);
}

void BaptizeIt() {
  // This is a copy, not a reference: the rolls below change the sword, and the locked line is
  // compared with this old value at the end.
  const auto kept = Sword().baptizeList[0].Natures[0];
  const int dust = Owned(Dust);
  Tap("Panel_EquipOperation/Tab4");
  Tap("Panel_EquipOperation/Label_Attribute0");
  Tap("Panel_EquipOperation/Sprite_BaptizeOne");
  ExpectEqual(
      "dust, for a roll with one lock", [] { return Owned(Dust); }, dust - 2);
  Picture("baptizing", 2);
  Tap("Panel_EquipOperation/[2阶]");
  Picture("what the next grade asks for");
  TapOutside();

  Tap("Panel_EquipOperation/Sprite_BaptizeTen");
  Tap("Panel_BaptizeTenResult/Label_41");
  Tap("Panel_BaptizeTenResult/Sprite_Save");
  // The saving must be over before the next roll. Then nothing is at stake and no question comes,
  // whereas the roll after that would throw away unsaved results and has to ask.
  WaitUntilGone("Panel_BaptizeTenResult/Sprite_Save");
  Tap("Panel_BaptizeTenResult/Sprite_TenAgain");  // nothing would be lost
  WaitFor("Panel_BaptizeTenResult/Label_42");
  Tap("Panel_BaptizeTenResult/Sprite_TenAgain");
  Picture("results would be lost");
  // Read after the second ten, so that only the payment for the third can lower it.
  const int left = Owned(Dust);
  Tap("Panel_SaveBaptizeResult/Sprite_OK");
  Expect("ten others are paid", [=] { return Owned(Dust) < left; });
  Tap("Panel_BaptizeTenResult/Label_41");
  Picture("ten results");
  const std::string line = TextOf("Panel_BaptizeTenResult/Label_42");
  // The text is cut at the first space or line break after the plus sign: "Attack +35 (max)" gives
  // "Attack +35". If nothing follows the number, or there is no plus, the whole line is kept.
  const std::string chosen = line.substr(0, line.find_first_of(" \n", line.find('+')));  // it may be full
  Tap("Panel_BaptizeTenResult/Sprite_Save");
  ExpectText("Panel_BaptizeTenResult/Label_Property1", chosen);
  Expect("the locked line has stayed", [&] { return Sword().baptizeList[0].Natures[0].value == kept.value; });
  Picture("one is chosen");
  Tap("Panel_BaptizeTenResult/Sprite_Close");
}

void SeeItAtItsTop() {
  practice::Player& me = OnServer();
  // This is the server's record of the sword, while Sword() is the game's. The highest levels are
  // read from the game, written here, then told to the game, and the power is counted again.
  PKS_ZC_ITEM& sword = *Ptr(practice::Worn(me, 0));
  sword.Strengthen->StrengthenLevel = Sword().MaxRefineLevel();
  sword.Strengthen->StarLevel = Sword().MaxRaiseStarLevel();
  practice::Tell(me, sword);
  practice::Recount(me);
  Tap("Panel_EquipOperation/Tab2");
  Tap("Panel_EquipOperation/ListItem_ItemDetail#0");
  Picture("no star is missing");
  Tap("Panel_EquipOperation/Tab1");
  Tap("Panel_EquipOperation/ListItem_ItemDetail#0");
  ExpectText("Panel_EquipOperation/Label_LeftName", "+" + std::to_string(Sword().MaxRefineLevel()));
  Picture("as refined as can be");
}

void RefineToTheEnd() {
  const int level = Sword().RefineLevel;
  Tap("Panel_EquipOperation/Tab1");
  Tap("Panel_EquipOperation/ListItem_ItemDetail#0");
  TapAndGrow("Sprite_SimpleReFine");
  // The level must rise by at least two, from 10 to 12 or more. It has to happen before
  // SeeItAtItsTop, which leaves nothing to refine.
  Expect("many levels at once", [&] { return Sword().RefineLevel > level + 1; });
  Picture("as far as the stones go", 3);
  SeeItAtItsTop();
  Tap("Panel_EquipOperation/Sprite_Close");
  Expect("the bag is back", [] { return CanTap("Panel_PackageNew/Sprite_Close"); });
  Tap("Panel_PackageNew/Sprite_TipStar");
  Picture("what the stars of the whole suit give");
  TapOutside();
  CloseScreens();
  // Noted last, after every change to the sword, because FindItAsItWas compares these numbers once
  // the game has been restarted.
  Note("sword", std::to_string(Sword().PowerScore()));
  Note("power", std::to_string(PLAYER::Power));
}

void FindItAsItWas() {
  ExpectEqual(
      "the sword's score", [] { return Sword().PowerScore(); }, std::stoi(Noted("sword")));
  ExpectEqual(
      "power", [] { return PLAYER::Power; }, std::stoi(Noted("power")));
  Tap("Widget_Hud_Player/Texture_job");
  Tap("Widget_Action_new/Sprite_Equip");
  Picture("from the portrait's menu");
  CloseScreens();
}

// The order matters: from comparing to the last refining the steps share one open screen, and the
// restart must come after the notes have been written.
const Chapter equipmentChapter("equipment", {},
                               {{"badges", WearABadge},
                                {"the chosen piece", StayWithTheBoots},
                                {"comparing", CompareTwoPieces},
                                {"refining", RefineIt},
                                {"stars", RaiseItsStars},
                                {"jewels", SetAJewel},
                                {"a socket", BuyASocket},
                                {"baptizing", BaptizeIt},
                                {"all at once", RefineToTheEnd},
                                Restart(),
                                {"all is kept", FindItAsItWas}});

}  // namespace
}  // namespace tour
