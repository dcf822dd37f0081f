/*
 * Folds and unfolds a set of entries around one toggle, and offers the channels of the map in a
 * popup list. OnInit notes where each direct child stands as its unfolded place, then gathers them
 * in the middle, transparent; OnToggleClick slides them between the two. OnInit has to run just
 * once, since a second run would note the middle as the place.
 */
#include "hud/widget_menu.h"

#include "app/screens.h"
#include "base/number.h"
#include "engine/controls/events.h"
#include "engine/controls/popup_list.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/sprite.h"
#include "net/requests/world.h"
#include "player/player.h"
#include "ui/panel_stack.h"

COMPONENT(Widget_Menu, OnInit)

bool Widget_Menu::FirstEnter = true;
constexpr std::string_view kChannel = "频道 ";
constexpr float kSlide = 0.3f, kFade = 0.1f;  // seconds

void Widget_Menu::OnInit() {
  for (auto& sprite : object->AllBelow<Sprite>(true)) {
    auto entry = sprite->object;
    if (entry->Parent() != object) continue;  // a part of an entry
    if (entry->name == "Sprite_menu") {
      Listen(entry).click += Bind(this, &Widget_Menu::OnToggleClick);
      continue;
    }
    menuItemList.push_back({sprite, entry->LocalPosition()});
    entry->SetLocalPosition({});
    sprite->SetAlpha(0);
    if (entry->name == "PopupList_mapBranch") {
      mapBranchPopList = entry->Get<PopupList>();
      UpdateCurMapChannel();
    } else {
      Listen(entry).click += Bind(this, &Widget_Menu::OnMenuClick);
    }
  }
}

void Widget_Menu::UpdateCurMapChannel() {
  mapBranchPopList->items.clear();
  for (int n = 1; n <= PLAYER::TotalChannel; ++n)
    mapBranchPopList->items.push_back(kChannel.data() + std::to_string(n));
  if (auto tween = mapBranchPopList->object->Get<TweenColour>()) engine::Destroy(tween);
  mapBranchPopList->StartWith(kChannel.data() + std::to_string(PLAYER::Channel));
  mapBranchPopList->change = Bind(this, &Widget_Menu::OnMapBranchValueChanged);
}
void Widget_Menu::OnMapBranchValueChanged() {
  // The flag is static and nothing sets it again, so one change is dropped in the whole run of the
  // program, not one for each new menu.
  if (FirstEnter) return void(FirstEnter = false);
  const std::string& chosen = mapBranchPopList->Value();
  // The number follows the space: "频道 12" gives "12" and so channel 12. This must fit the form of
  // kChannel.
  NET::GAME_REQ::SwitchMapBranch(ToInt(chosen.substr(chosen.find(' ') + 1)));
}

void Widget_Menu::OnToggleClick() {
  showItem = !showItem;
  for (auto& item : menuItemList) {
    Tween::Position(item.sprite->object, kSlide, showItem ? item.place : Vector3());
    // The fade takes a third of the slide, so a folding entry has vanished before it reaches the
    // middle.
    Tween::Alpha(item.sprite->object, kFade, showItem ? 1 : 0);
  }
}
void Widget_Menu::OnMenuClick(Ptr<Object> entry) {
  UI::ClosePopupAll();
  constexpr std::pair<std::string_view, const char*> screens[] = {
      {"Sprite_home", "Panel_QuitToBarrack"}, {"Sprite_map", "Panel_TownPortal"}, {"Sprite_Option", "Panel_Option"}};
  // An entry with another name just closes the popups.
  for (auto& [name, screen] : screens)
    if (entry->name == name) ShowScreen(screen);
}
