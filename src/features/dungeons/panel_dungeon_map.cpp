/*
 * Shows the dungeon areas as pages, each with its stages placed on a picture, and opens the entry
 * screen for a stage that is touched. A refresh fills the pages for the chosen mode, limits the
 * page number, updates title and arrows, and then centres the page. Swiping runs the other way:
 * the scroll view settles first, and the page number is read from the page it stopped at. The page
 * number and the mode are the state that both ways share.
 */
#include "features/dungeons/panel_dungeon_map.h"

#include <algorithm>

#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_map.h"
#include "features/dungeons/dungeon_store.h"
#include "features/dungeons/list_item_dungeon.h"
#include "features/dungeons/panel_dungeon_entry.h"
#include "features/dungeons/unlocking.h"
#include "hud/auto_hunt.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "player/verification.h"
#include "player/zone_visit.h"
#include "scene/map_manager.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/tab_bar.h"
#include "ui/ui.h"

COMPONENT(Panel_DungeonMap)
COMPONENT(ScrollViewItem_DungeonMap)
COMPONENT(ListItem_DungeonPlace)

// --- a stage

void ListItem_DungeonPlace::Created() {
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"BG", &ListItem_DungeonPlace::OnDungeonClick}});
  OBJ::CreateObject("Effect/UI/effect/UI_effect/UI_effect_guankaqiziwaifaguang", Child("Sprite_Current"), true);
}
// Sets each mark on or off outright, so a place filled again for another stage keeps nothing of
// the one before.
void ListItem_DungeonPlace::Init(Shared<DungeonInfo> info) {
  m_dungeon = info;
  mSprites["Lock"]->object->SetActive(info->DungeonStat == DungeonInfo::Lock);
  mSprites["Unlock"]->object->SetActive(info->IsOpen());
  UI::UpdateItemIconSprite(mSprites["Unlock"], info->Altas(), info->Icon());
  mSprites["Current"]->object->SetActive(info->DungeonStat == DungeonInfo::Processing);
  ShowStars(mSprites, info->StarNum);
  Child<Label>("Label_Name")->SetText(info->Name);
}
void ListItem_DungeonPlace::OnDungeonClick() {
  // A locked stage ignores the touch silently, while an open one above the player's level gives a
  // notice. With a required level of 10, level 9 gets the notice and level 10 gets in.
  if (!m_dungeon->IsOpen()) return;
  if (PLAYER::CurrentActorInfo()->level < m_dungeon->LevelReq) return UI::FloatingBox(TEXT::LABEL("LackLevel"));
  Panel_DungeonEntry::Open(m_dungeon->ID);
}

// --- an area

void ScrollViewItem_DungeonMap::Show(int index, int mode) {
  PageIndex = index;
  Child<Picture>("Texture")->SetTexture(
      Resource::Load<Texture>("UI/Texture/Land/" + PLAYER::DungeonMapInfo()[index]->BG));
  // The list holds the stage numbers of this area and mode; the stages themselves are looked up by
  // these in the store of the mode.
  auto& ids = PLAYER::DungeonMapInfo()[index]->List(mode);
  FillList<ListItem_DungeonPlace>(Child("Places"), ids.Count(),
                                  [&](auto& place, int i) { place.Init(PLAYER::DungeonsOf(mode).At(ids[i])); });
  // Along a winding path.
  const int count = ids.Count();
  auto& places = Child("Places")->Children();
  // The smaller of both counts keeps the index within the stages as well as within the children
  // that are there.
  for (int i = 0; i < std::min(count, static_cast<int>(places.size())); ++i) {
    // Gives each stage the middle of an equal share of 960 units: four stages stand at x = -360,
    // -120, 120 and 360, by turns at the lower and the upper height.
    const float along = (static_cast<float>(i) + 0.5f) / static_cast<float>(count) - 0.5f;
    places[static_cast<std::size_t>(i)]->SetLocalPosition({along * 960, i % 2 ? -40.f : -110.f, 0});
  }
}

// --- the screen

void Panel_DungeonMap::OnAwake() {
  UI::AddPanel(this);
  m_pages = Child<Grid>("Pages/GridRoot");
  m_centre = Child<CentreOnChild>("Pages/GridRoot");
  // Reports the page a swipe ended on; without it the title and the arrows would stay with the
  // page before.
  m_centre->settled += Bind(this, &Panel_DungeonMap::FinishEvent);
  m_tabs = Child<TabBar>("tabGroup");
  m_tabs->chosen = Bind(this, &Panel_DungeonMap::OnMode);
  Clicks({{"Close", &Panel_DungeonMap::OnCloseClick},
          {"TurnLeft", &Panel_DungeonMap::OnPageClick},
          {"TurnRight", &Panel_DungeonMap::OnPageClick}});
}
void Panel_DungeonMap::OnOpen() {
  PLAYER::StopAutoHunt();
  Invalidate();
}
int Panel_DungeonMap::Pages() const {
  // At least one page is shown, even before any area is passed: with 8 areas, 0 passed gives 1
  // page and 12 gives 8. The inner maximum keeps the upper limit from falling below the lower one,
  // which std::clamp does not allow.
  return std::clamp(PLAYER::GetPassedMapCnt(m_mode), 1, std::max(1, PLAYER::DungeonMapInfo().Count()));
}
void Panel_DungeonMap::OnInvalidate() {
  if (PLAYER::DungeonMapInfo().empty()) return;
  FillList<ScrollViewItem_DungeonMap>(m_pages, Pages(), [&](auto& page, int i) { page.Show(i, m_mode); },
                                      {.folder = "UI/ScrollViewItem/"});
  // Has to come before centring, as it brings the page number into range and the child is fetched
  // by that number.
  ShowPage();
  m_centre->Centre(m_pages->object->Child(m_page));
}
void Panel_DungeonMap::ShowPage() {
  // The arrows and a change of mode rely on this limit: a step past an end, or a page the new mode
  // doesn't have, becomes the nearest one there is.
  m_page = std::clamp(m_page, 0, Pages() - 1);
  Child("Sprite_TurnLeft")->SetActive(m_page > 0);
  Child("Sprite_TurnRight")->SetActive(m_page < Pages() - 1);
  Child<Label>("Label_Title")->SetText(PLAYER::DungeonMapInfo()[m_page]->Title);
  Child<Label>("Label_Page")->SetText(Pages() > 1 ? Format("{0}/{1}", m_page + 1, Pages()) : "");
}
void Panel_DungeonMap::FinishEvent() {
  // There may be no centred page, and then the page number stays as it was.
  auto page = m_centre->Centred();
  if (!page) return;
  m_page = page->Get<ScrollViewItem_DungeonMap>()->PageIndex;
  ShowPage();
}
void Panel_DungeonMap::OnPageClick(Ptr<Object> arrow) {
  m_page += arrow->name == "Sprite_TurnRight" ? 1 : -1;
  Invalidate();
}
void Panel_DungeonMap::OnMode(int index) {
  // Tabs count from 0 and modes from 1.
  const int mode = index + 1;
  if (mode == DEF_DUNGEON::Elite && !PLAYER::IsEliteDungeonOpen()) {
    UI::FloatingBox(Format(TEXT::MESSAGE("FunctionOpenLevelLimit"), Verification::GetLimitLevel(LimitOf(mode)->row)));
    // Returns to the first tab before the mode is touched, so the pages go on showing the mode
    // they had.
    return m_tabs->Choose(0);
  }
  m_mode = mode;
  Invalidate();
}
void Panel_DungeonMap::OnClose() { PLAYER::LeaveGate(); }
void Panel_DungeonMap::AfterClose() {
  // Puts back the music of the zone the player stands in; a zone without a row leaves the music
  // alone.
  if (Row zone = DataListManager::inst.GetData("Zone", MapManager::zoneID)) SOUND::PlayBGM(zone.Get("BGM"));
}

void Panel_DungeonMap::ClearDungeonMap() {
  for (auto& page : m_pages->object->AllBelow<ScrollViewItem_DungeonMap>(true)) engine::Destroy(page->object);
}
