// Where the player stands after a screen has closed: where it came from, or in the world when it has gone elsewhere.
#include "engine/controls/toggle.h"
#include "practice/ledger.h"
#include "tour/chapter.h"
#include "tour/family_page.h"
#include "tour/playing.h"
#include "tour/portrait.h"
#include "tour/servers.h"
#include "ui/panel_stack.h"

namespace tour {
namespace {

// The menu of the character's screens takes the place of these buttons.
void TapFunction(const std::string& button) {
  // The portrait swaps the two menus, so it is tapped here just when the wanted button can't be
  // reached. A tap made without this check could hide a button that was already there.
  if (!CanTap("Widget_Function/" + button)) Tap("Widget_Hud_Player/Texture_job");
  Tap("Widget_Function/" + button);
}

// The first way to get something leads to the shop.
void SeeTheShop() {
  // The panel with the ways must already be open; the callers get there by running out of
  // something or by asking an item where it comes from.
  Tap("Panel_GetMaterialNew/ListItem_GetMaterial#0/Sprite_Button");
  Tap("Panel_ShopSystem/close");
  // The callers check the screen beneath right after this. Waiting here keeps them from looking
  // while the shop is still closing.
  WaitUntilGone("Panel_ShopSystem");
}

// Feeds the pet its last biscuit, then taps the same button again with none left, which leads to
// the shop instead of to a meal.
void ShopForFood() {
  constexpr int Biscuit = 31401;
  // Leaves exactly one: of 20 held, 19 are paid. At least one must be held for this to work out.
  if (!practice::Pay(OnServer(), Biscuit, practice::Held(OnServer(), Biscuit) - 1)) Mistake("the biscuits stay");
  Tap("Widget_Hud_Player/Texture_job");
  Tap("Sprite_Pet");
  Tap("Panel_Pet/TabGroup/Tab2");
  Tap("Panel_Pet/ListItem_Pet#0");
  Tap("Panel_PetDetail/Sprite_LevelUp");
  const std::string feed = "Panel_PetLevel/ListItem_PetLevelMaterial[宠物饼干]/Sprite_Func";
  Tap(feed);
  // The second tap must come after the game knows that the last biscuit is gone, or it would be
  // one more feeding and not a way to the shop.
  ExpectEqual(
      "biscuits", [] { return Owned(Biscuit); }, 0);
  Tap(feed);
  SeeTheShop();
  Tap("Panel_PetLevel/Sprite_Close");
  // To be tappable, the button must have no other screen left over it, so this asks for more than
  // the panel's being there.
  Expect("the player stands before the pet", [] { return CanTap("Panel_PetDetail/Sprite_LevelUp"); });
  CloseScreens();
}

// Goes to the shop through an item's details. What has to be back afterwards is the bag with the
// bar of money, not the details.
void ShopFromTheBag() {
  constexpr int Iron = 71031;
  Tap("Sprite_Inventory");
  TapItem("Panel_PackageNew", Iron);
  Tap("Panel_ItemDetail/Sprite_GetWay");
  SeeTheShop();
  Expect("the bag shows gold and diamonds", [] { return Sees("Panel_PackageNew") && Sees("Panel_Resources"); });
  Picture("the bag after the shop");
  CloseScreens();
}

// A screen of several pages comes back on the one that was left.
void LeaveAPage() {
  // First a page of the role screen is left for the equipment, then a page of the bag for the
  // combining of items.
  OpenFromThePortrait("Sprite_Char");
  Tap("Panel_RoleInfo/Tab3");
  Tap("Panel_RoleInfo/Sprite_Equip");
  Tap("Panel_CharacterInfo/Sprite_ButtonClose");
  WaitFor("Panel_RoleInfo/Title");
  CloseScreens();

  const std::string materials = "Panel_PackageNew/tabGroup/Tab3";
  Tap("Sprite_Inventory");
  Tap(materials);
  Tap("Panel_PackageNew/Sprite_Combine");
  // The bag really has to go first. Otherwise the wait for its tab further down would be met by
  // the bag that had not yet closed.
  WaitUntilGone("Panel_PackageNew");
  Tap("Panel_ItemOperation/Sprite_Close");
  WaitFor(materials);
  // The tab's being there doesn't tell which page is open, so its toggle is asked. The wait before
  // makes sure there is a toggle to ask.
  Expect("the bag is open at the materials", [&] { return The(materials)->Get<Toggle>()->Value(); });
  CloseScreens();
}

// The chosen mount is still chosen, and so is the page of its stars.
void LeaveTheMounts() {
  constexpr int Pieces = 54002;
  // Here all are paid, not all but one as with the biscuits, because the first tap on the button
  // has to lead to the shop.
  if (!practice::Pay(OnServer(), Pieces, practice::Held(OnServer(), Pieces))) Mistake("the pieces stay");
  // The pieces are taken on the server's side; the mounts are opened once the game's own count has
  // followed.
  ExpectEqual(
      "pieces", [] { return Owned(Pieces); }, 0);
  OpenFromThePortrait("Sprite_Mount");
  Tap("ListItem_MountNew[樱树灵龟]");
  // The text stands for the chosen mount. It is read before leaving and compared after, so a
  // screen that came back on another mount would show a different one.
  const std::string tortoise = TextOf("Panel_MountNew/Label_Detail1");
  Tap("Panel_MountNew/Sprite_RedBtn");
  SeeTheShop();
  ExpectText("Panel_MountNew/Label_Detail1", tortoise);

  Tap("ListItem_MountNew[白尾鹿]");
  Tap("Panel_MountNew/Sprite_GreenBtn");
  Tap("Panel_MountNew/Sprite_Upgrade");
  Tap("Panel_MountLevel/Tab2");
  // Read after Tab2 is chosen, since the button's caption serves to tell that page from the other.
  const std::string raise = TextOf("Panel_MountLevel/Label_Btn");
  Tap("Panel_MountLevel/Item/Grid/slot");
  Tap("Panel_ItemSimpleDetail/Sprite_GetWay");
  SeeTheShop();
  ExpectText("Panel_MountLevel/Label_Btn", raise);
  CloseScreens();
}

// Two presses of the back key for each kind: the first returns from the dungeon's screen to the
// kinds, the second to the world. Each round therefore begins in the world and opens the menu
// anew.
void LeaveTheDungeons() {
  for (const std::string kind : {"Single", "Benefit", "WonderLand", "Team"}) {
    TapFunction("Sprite_Dun");
    Tap("Panel_Battle/" + kind);
    // The back key pressed too early would meet the panel of the kinds itself, and the first press
    // would already lead to the world.
    WaitUntilGone("Panel_Battle");
    PressBack();
    Expect("the kinds of dungeons are back, and the money over them",
           [&] { return CanTap("Panel_Battle/" + kind) && Sees("Panel_Resources"); });
    PressBack();
    ExpectTheWorld("after " + kind);
  }
}

// The map of activities is opened once and has to be back after each round, as the next one taps
// its entry there.
void LeaveTheActivities() {
  TapFunction("Sprite_WorldMap");
  for (const std::string activity : {"藏宝洞", "深井", "熔炉", "月夜林地", "守卫塔"}) {
    Tap("Panel_EnterWorldMap/[" + activity + "]");
    // The map may stay beneath the new screen, so the sign is that its entry can't be tapped, not
    // that the map is gone.
    WaitUntil("its screen", [&] { return !CanTap("Panel_EnterWorldMap/[" + activity + "]"); });
    // Activities for teams share one panel, so its being open doesn't show that the right one is
    // listed; the row is looked for by name. The tower is exempt from that.
    const bool isOfTeams = Sees("Panel_TeamDungeonItem") && activity != "守卫塔";
    if (isOfTeams) Expect("that dungeon is there", [&] { return Sees("Panel_TeamDungeonItem/[" + activity + "]"); });
    PressBack();
    Expect("the activities are there again", [&] { return CanTap("Panel_EnterWorldMap/[" + activity + "]"); });
  }
  CloseScreens();
}

// Sets out for the same boss from the calendar and from the advice, and looks whether the screens
// on the way there have closed.
void GoToABoss() {
  const auto go = [](const std::string& from) {
    Tap("Panel_WorldBoss/Sprite_Go");
    // Time for the screens to close. The loop after it looks once at each and doesn't wait, so a
    // screen still there counts as a mistake.
    Wait(0.7f);
    for (const std::string screen :
         {"Panel_WorldBoss", "Panel_ActivityEntry", "Panel_Stronger"})  // the journey ends them
      if (Sees(screen)) Mistake("the way from " + from + " is covered by " + screen);
  };
  TapFunction("Sprite_Activity");
  Tap("Panel_ActivityEntry/TabGroup/[限时]");
  Tap("ListItem_ActivityEntry[世界首领]/Sprite_Join");
  go("the calendar");
  Arrive();
  Steer(0, -1, 0.5f);  // it doesn't go on to the boss
  CloseScreens();
  TapFunction("Sprite_Stronger");
  Tap("Panel_Stronger/[我要经验]");
  Tap("Panel_Stronger/ListItem_StrongerGoTo[世界首领]/[前往]");
  go("the advice");
}

// Opens a talk while the screen is up. The talk must be on top, and once heard out it must leave
// the world, not the screen it closed.
void BeSpokenToIn(const std::string& screen) {
  WaitFor(screen);
  Wait(0.5f);
  BeSpokenTo();
  Wait(1);
  Expect("nothing covers the talk that closed " + screen, [] { return CanTap("Panel_Interaction_Info/Sprite_Mask"); });
  HearOut();
  ExpectTheWorld("after the talk that closed " + screen);
}
void TalkOverScreens() {
  // Each pair is a button and the screen it opens. The first is spelt out as a pair so that the
  // bare braces after it take its type. The family page is opened in every round because the talk
  // before ended in the world.
  for (const auto& [button, screen] : {std::pair("Panel_FamilyDetail/Sprite_Practice", "Panel_FamilyPractice"),
                                       {"Panel_Camp/Detail/Sprite_Rank", "Panel_Ranks"},
                                       {"Panel_Camp/Detail/Texture_FamilyShop", "Panel_ShopSystem"}}) {
    OpenFamilyPage();
    Tap(button);
    BeSpokenToIn(screen);
  }
  OpenFamilyPage();
  Tap("Panel_Camp/TabGroup/Tab1");
  Tap("Panel_Camp/Texture_CampShop");
  BeSpokenToIn("Panel_ShopSystem");
  TapFunction("Sprite_Dun");
  Tap("Panel_Battle/Single");
  BeSpokenToIn("Panel_DungeonStage");
}

// The way to a boss comes last: its second journey is not waited for, so the player is still under
// way when the chapter ends.
const Chapter chapter("ways-back", {.at = "fri 12:00"},
                      {{"food for a pet", ShopForFood},
                       {"from the bag to the shop", ShopFromTheBag},
                       {"a page of the role screen", LeaveAPage},
                       {"the mounts", LeaveTheMounts},
                       {"the dungeons and the back key", LeaveTheDungeons},
                       {"the activities and the back key", LeaveTheActivities},
                       {"a talk over screens", TalkOverScreens},
                       {"on the way to a boss", GoToABoss}});

}  // namespace
}  // namespace tour
