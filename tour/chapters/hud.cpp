// What stands around the world: the small map, the list of quests, the entries, and the map of the world.
#include "tour/chapter.h"

namespace tour {
namespace {

void UseTheSmallMap() {
  Picture("town", 1);
  Tap("Panel_MiniMap/Sprite_Out");
  Tap("Panel_MiniMap/Sprite_Eye");
  Picture("a wider map without the others");
  Tap("Panel_MiniMap/Sprite_Eyeoff");
  Tap("Panel_MiniMap/Sprite_In");
}

void FoldEverything() {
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
  Tap("Widget_Hud_Player/Texture_job");
}

void Travel() {
  Tap("Panel_MiniMap/Sprite_WorldMap");
  Picture("the world", 1);
  Tap("Panel_WorldMap/Map_1");
  Picture("the places of an area");
  Tap("Panel_WorldMap/SubMenu/[雾松林]");
  Arrive();
  ExpectText("Panel_MiniMap/Label_mapName", "雾松林");
}

const Step map{"the small map", UseTheSmallMap}, fold{"folding", FoldEverything}, menu{"the menu", OpenTheMenu};
const Chapter beginner("hud", {.player = Newcomer}, {map, fold, menu});
const Chapter veteran("hud_veteran", {.player = Veteran}, {map, fold, menu, {"travelling", Travel}});

const NoWayTo screens[] = {NoWayTo("Panel_TownPortal"), NoWayTo("Panel_ZoneList"), NoWayTo("Panel_ZoneMove")};

}  // namespace
}  // namespace tour
