// What stands around the world: the small map, the list of quests, the entries, and the map of the world.
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "net/messages/chat.h"
#include "notify/notice_panels.h"
#include "notify/panel_advert.h"
#include "practice/monster.h"
#include "tour/chapter.h"
#include "tour/servers.h"
#include "ui/ui.h"

namespace tour {
namespace {

// Taps through what surrounds the world and through the world map, and checks after many of the
// taps what can still be seen or reached. Two chapters share the steps for the small map, the
// folding and the menu, which put back what they change for the step after them. The newcomer's
// chapter ends with notices sent from the server's side, the veteran's with travelling. Screens to
// which play has no way are declared last, some with a function that fills them.
void UseTheSmallMap() {
  Picture("town", 1);
  Tap("Panel_MiniMap/Sprite_Out");
  Tap("Panel_MiniMap/Sprite_Eye");
  Picture("a wider map without the others");
  Tap("Panel_MiniMap/Sprite_Eyeoff");
  Tap("Panel_MiniMap/Sprite_In");
}

void FoldEverything() {
  // The switches work both ways: the first round folds, the second brings everything back.
  const char* const switches[] = {"Panel_MiniMap/Sprite_Minimap", "Widget_Quest/tweenclose",
                                  "Widget_Function/Sprite_Function"};
  for (const char* one : switches) Tap(one);
  Picture("everything is folded");
  Expect("the quests are out of reach", [] { return !CanTap("Widget_QuestItem"); });
  Expect("the entries are out of reach", [] { return !CanTap("Widget_Function/Sprite_Dun"); });
  for (const char* one : switches) Tap(one);
  Expect("the quests are back", [] { return CanTap("Widget_QuestItem"); });
}

void OpenTheMenu() {
  Tap("Widget_Hud_Player/Texture_job");
  Picture("the player's own screens");
  Expect("the menu is out", [] { return CanTap("Sprite_Char"); });
  PressBack();
  // The key has to stop at the menu; going further, it would ask whether to quit.
  Expect("it is folded", [] { return !CanTap("Sprite_Char") && !Sees("Panel_Quit"); });
}

void HearNotices() {
  constexpr int BattleSoon = 1, Treasure = 98;
  // Sent without any words: the game makes the text from the type. The next one brings the name to
  // show in its list.
  OnServer().Send(PKS_ZC_ANNOUNCEMENT{.type = BattleSoon});
  ExpectText("Panel_NoticeAbove", "阵营战即将开始");
  OnServer().Send(PKS_ZC_ANNOUNCEMENT{.type = Treasure, .list = {"", "风铃草", "64001"}});
  ExpectText("Panel_NoticeBelow", "风铃草");
  Picture("notices to everybody", 3);
}

void Travel() {
  Tap("Panel_MiniMap/Sprite_WorldMap");
  Picture("the world", 1);
  Tap("Panel_WorldMap/Map_2");
  WaitFor("Panel_WorldMap/SubMenu/[雾松林]");
  PressBack();
  Wait(0.5f);
  Expect("the key closes the list, and not the map",
         [] { return !Sees("Panel_WorldMap/SubMenu") && Sees("Panel_WorldMap"); });
  // Closed with an island's list still out, the map must not remember it when it opens again.
  Tap("Panel_WorldMap/Map_2");
  Tap("Panel_WorldMap/Sprite_Close");
  Tap("Panel_MiniMap/Sprite_WorldMap");
  Wait(0.5f);
  Expect("it opens without the list of an island", [] { return !Sees("Panel_WorldMap/SubMenu/[雾松林]"); });
  Tap("Panel_WorldMap/Map_2");
  Tap("Panel_WorldMap/SubMenu/[雾松林]");
  Arrive();
  ExpectText("Panel_MiniMap/Label_mapName", "雾松林");
  constexpr int Wolf = 5005, Tough = 50;
  practice::Player& me = OnServer();
  practice::Spawn(ServerWorld(), Wolf, me.zone, me.to, Tough);
  Tap("Toggle_AutoHunt");  // the next journey ends the fight
  Wait(4);

  Tap("Panel_MiniMap/Sprite_WorldMap");
  Tap("Panel_WorldMap/Map_8");
  Picture("the places of an area");
  Tap("Panel_WorldMap/SubMenu/[双旗平原]");
  WaitFor("Panel_Loading");
  // The key is pressed while the map still loads, and must neither stop the journey nor leave a
  // question behind.
  Wait(1);
  PressBack();
  Arrive();
  Expect("nobody asks whether to quit", [] { return !Sees("Panel_Quit"); });
  ExpectText("Panel_MiniMap/Label_mapName", "双旗平原");
}

// These stand above the chapters, as objects at this level are built in the order of their lines.
const Step map{"the small map", UseTheSmallMap}, fold{"folding", FoldEverything}, menu{"the menu", OpenTheMenu};
const Chapter beginner("hud", {.player = Newcomer}, {map, fold, menu, {"notices", HearNotices}});
const Chapter veteran("hud_veteran", {.player = Veteran}, {map, fold, menu, {"travelling", Travel}});

const NoWayTo screens[] = {NoWayTo("Panel_TownPortal"), NoWayTo("Panel_ZoneList"), NoWayTo("Panel_ZoneMove")};
const NoWayTo notice("Panel_Notice",
                     [] { UI::SetVisiblePanel<Panel_Notice>(true)->OnNotice("今晚八点，喷泉边有烟花！"); });
const NoWayTo advert("Panel_Advert", [] {  // the practice world has none
  UI::GetPanel<Panel_Advert>()->Init(Resource::Load<Texture>("UI/Texture/Login/dusk"));
  Open("Panel_Advert");
});

}  // namespace
}  // namespace tour
