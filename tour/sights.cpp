/*
 * Leads the tour to a screen by playing the taps that a table lists for it. GoTo closes what is
 * open and brings the row of buttons out or puts it away, as the first tap needs it; then it talks
 * to a person, if the entry names one, and taps the rest in order. An entry that begins with
 * "then" skips the clearing and starts from the screen that the entry above it left open, so
 * moving or leaving out the one above breaks it.
 */
#include "tour/sights.h"

#include "tour/player.h"

namespace tour {

// They stand above the table because its entries are put together from them at the start of the
// program, and a file's statics are made in the order in which they are written.
static const std::string Menu = "Widget_Function/Sprite_", Row = "Widget_Action_new/Sprite_";
const std::vector<Sight> sights = {
    {"the role", {Row + "Char"}},
    {"skills", {"then", "Panel_RoleInfo/Tab2"}},
    {"titles", {"then", "Panel_RoleInfo/Tab3"}},
    {"jobs", {Row + "Char", "Panel_RoleInfo/Sprite_JobInfo"}},
    {"equipment", {Row + "Equip"}},
    {"pet chests", {Row + "Pet", "Panel_Pet/TabGroup/Tab1"}},
    {"pets", {"then", "Panel_Pet/TabGroup/Tab2"}},
    {"mounts", {Row + "Mount"}},
    {"the camp", {Row + "Guild"}},
    {"the family", {"then", "Panel_Camp/TabGroup/Tab2"}},
    {"marriage", {"then", "Panel_Camp/TabGroup/Tab3"}},
    {"worship", {Row + "Guild", "Panel_Camp/Sprite_Worship"}},
    {"the election", {Row + "Guild", "Panel_Camp/Sprite_Election"}},
    {"friends", {Row + "Firends"}},
    {"hearts", {"then", "Panel_Friends/Sprite_Love"}},
    {"the bag", {Row + "Inventory"}},
    {"quests", {"Widget_Quest/openQuest"}},
    {"dungeons", {Menu + "Dun", "Panel_Battle/Single"}},
    {"benefits", {Menu + "Dun", "Panel_Battle/Benefit"}},
    {"the wonderland", {Menu + "Dun", "Panel_Battle/WonderLand"}},
    {"team dungeons", {Menu + "Dun", "Panel_Battle/Team", "Panel_TeamDungeon/Normal1"}},
    {"the arena", {Menu + "Arena"}},
    {"liveness", {Menu + "Journal"}},
    {"the calendar", {Menu + "Activity"}},
    {"the shop", {Menu + "Shop"}},
    {"advice", {Menu + "Stronger"}},
    {"welfare", {Menu + "welfare"}},
    {"the holiday", {Menu + "ChristmasActivity"}},
    {"VIP", {Menu + "VIP"}},
    {"packs", {Menu + "Recharge"}},
    {"the wheel", {Menu + "LuckyDraw"}},
    {"the diamond wheel", {Menu + "DiamondLuckyDraw"}},
    {"the pool", {Menu + "GoddessPool"}},
    {"red packets", {Menu + "RedPackWall"}},
    {"the world", {Menu + "WorldMap"}},
    {"mail", {Menu + "Mail"}},
    {"the chat", {"Panel_Chat/Sprite_Icon", "Panel_ChatAbove/Tab/All"}},
    {"monster cards", {"Panel_Interaction_Info/Sprite_Btn2"}, "卡片收藏家"},
    {"the handbook", {"then", "Panel_MonsterCardMain/Sprite_HandBook"}},
    {"the stable", {"Panel_Interaction_Info/Sprite_Btn2"}, "马夫 阿铃"},
    {"the pet tree", {"then", "Panel_Mount/Sprite_TreeBtn"}},
};

// An impatient tap may have put it back.
void ShowThePortraitsRow(bool shown) {
  // One button stands for the whole row. The same tap shows and hides it, so each try looks first;
  // after three it goes on, whatever the row shows.
  for (int tries = 0; tries < 3 && CanTap(Row + "Char") != shown; ++tries) {
    Tap("Widget_Hud_Player/Texture_job");
    Wait(1);
  }
}
void ClearTheView() {
  if (CanTap("Panel_ChatAbove/Sprite_Hide")) Tap("Panel_ChatAbove/Sprite_Hide");
  CloseScreens();
}
void GoTo(const Sight& sight) {
  // Added to begin() below, it is 1 or 0 and steps over the word: "titles" taps only
  // Panel_RoleInfo/Tab3.
  const bool goesOn = sight.way.front() == "then";
  if (!goesOn) {
    ClearTheView();
    ShowThePortraitsRow(sight.way.front().starts_with(Row));
  }
  if (sight.person) TalkTo(sight.person, "Panel_Interaction_Info");
  for (auto tap = sight.way.begin() + goesOn; tap != sight.way.end(); ++tap) Tap(*tap);
}

}  // namespace tour
