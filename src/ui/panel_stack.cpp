#include "ui/panel_stack.h"

#include "actors/npc/panel_interaction_warp_list.h"
#include "base/log.h"
#include "config/data_list_manager.h"
#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/widgets/draw_panel.h"
#include "hud/panel_player_info_simple.h"
#include "net/questions.h"
#include "ui/close_outside.h"
#include "ui/inner_box.h"
#include "ui/presentation.h"
#include "ui/ui.h"

namespace UI {
namespace {
std::vector<Ref<IPanel>> openUIStack;
struct Before {
  bool visible;
  int depth;
  Callback<void()> wayBack;
};
OrderedMap<Ref<IPanel>, Before> panelVisibleDic;  // the lowest first

// Open while the player counts as idle.
constexpr std::string_view kIdlePanels[] = {"Panel_PlayerInfoSimple", "Panel_Attack",     "Panel_MiniMap",
                                            "Panel_Joystick",         "Panel_Chat",       "Panel_EquipFast",
                                            "Panel_NoticeBelow",      "Panel_NoticeAbove"};
// These don't count as screens, either: the boards of dungeons and battles, and the offer to forge.
constexpr std::string_view kBoards[] = {
    "Panel_DungeonConditionTrack", "Panel_Tower",  "Panel_CampBattle", "Panel_FamilyBattle",
    "Panel_FamilyDungeonList",     "Panel_PVPExp", "Panel_ForgeFast"};
// Left open when a conversation begins, which may be while the zone still loads.
constexpr std::string_view kTalkPanels[] = {"Panel_PlayerInfoSimple", "Panel_Attack",
                                            "Panel_Interaction_Info", "Panel_MiniMap",
                                            "Panel_Joystick",         "Panel_Chat",
                                            "Panel_EquipFast",        "Panel_GiftPack",
                                            "Panel_DiamondLuckyDraw", "Panel_DiamondLuckyDrawNew",
                                            "Panel_LuckyDraw",        "Panel_NoticeAbove",
                                            "Panel_NoticeBelow",      "Panel_Loading"};
// Never brought back here: their owners show and hide them, and the guide may have ended meanwhile.
constexpr std::string_view kCurtains[] = {"Panel_Fade", "Panel_GuideMask"};

bool Is(const IPanel& panel, std::string_view className) {
  std::string_view name = panel.object->name;
  return name.size() == className.size() + std::string_view("(Clone)").size() && name.starts_with(className);
}
template <std::size_t N>
bool Among(const std::string_view (&names)[N], const IPanel& panel) {
  return std::any_of(std::begin(names), std::end(names), [&](auto name) { return Is(panel, name); });
}
}  // namespace

void PushPanel(Ptr<IPanel> panel) {
  if (!panel || Is(*panel, "Panel_Resources")) return;  // the money bar goes with its window
  auto& tables = DataListManager::inst;
  if (tables.GetData("GameConfig", "EnableUIPanelStack").Get("default") == "false") return;
  if (tables.GetData("SkipPushUIStack", panel->object->name)) return;
  std::erase(openUIStack, panel);
  const auto liesOver = [](const Ref<IPanel>& one) {
    return one && one->IsVisible() && one->object->Layer() == Layer::UI_Overstory;
  };
  auto above = openUIStack.end();  // screens above everything stay above those that open after them
  while (!liesOver(panel) && above != openUIStack.begin() && liesOver(*std::prev(above))) --above;
  openUIStack.insert(above, panel);
}
void ClearPanelStack() { openUIStack.clear(); }
std::vector<Ref<IPanel>> OpenScreens() {
  auto open = openUIStack;
  std::erase_if(open, [](auto& panel) { return !panel || !panel->IsVisible(); });
  return open;
}

bool CloseCurOpenPanel() {
  const bool left = NET::LeaveQuestions();
  while (!openUIStack.empty()) {
    if (auto panel = openUIStack.back(); panel && panel->IsVisible()) {
      if (Presentation::Hurry(*panel)) return true;
      if (const auto boxes = panel->object->AllBelow<InnerBox>(); !boxes.empty())
        boxes.back()->object->SetActive(false);
      else panel->OnButtonClose();  // it may ask first, and stay
      return true;
    }
    openUIStack.pop_back();
  }
  const auto menus = GetRoot()->AllBelow<CloseOutside>();  // of the HUD, which is no screen
  if (!menus.empty()) menus.front()->Close();
  return left || !menus.empty();
}

void ClosePopupAll() {
  if (auto list = GetPanelExist<Panel_Interaction_WarpList>()) list->SetVisible(false);
}

void CloseAllPanel(bool isArena) {
  panelVisibleDic.Clear();
  // All are noted before any closes, for one may take another with it.
  auto lowestFirst = Panels();
  std::sort(lowestFirst.begin(), lowestFirst.end(),
            [](auto& a, auto& b) { return a->GetUIPanel()->IsBelow(*b->GetUIPanel()); });
  for (auto& panel : lowestFirst)
    if (!Is(*panel, "Panel_Loading") && !Is(*panel, "Panel_Resources") &&
        !(isArena && Is(*panel, "Panel_PlayerInfoSimple")))
      panelVisibleDic.Set(panel, {panel->IsVisible(), panel->Depth(), panel->OnCloseEvent});
  for (auto& panel : Panels()) {
    if (!panel) continue;  // ended by one that was closed before
    if (isArena && Is(*panel, "Panel_PlayerInfoSimple")) {
      Hud()->OnArenaPanelOpen();
    } else if (!Is(*panel, "Panel_Loading")) {
      panel->CloseAll();
    }
  }
}
void RecoverAll(bool isArena) {
  if (auto hud = Hud(); hud && isArena) hud->Restore();
  auto noted = panelVisibleDic;  // screens that open may change it
  for (auto& [panel, before] : noted) {
    if (!panel || !panelVisibleDic.Find(panel) || Among(kCurtains, *panel)) continue;
    if (!before.visible) {
      panel->CloseAll();
      continue;
    }
    panel->SetDepth(before.depth);
    panel->SetVisible(true);
    panel->OnCloseEvent = before.wayBack;
  }
}
void RemoveVisiblePanel(Ptr<IPanel> panel) { panelVisibleDic.Remove(Ref<IPanel>(panel)); }
void ForgetVisiblePanels() { panelVisibleDic.Clear(); }

void HidePanelWithNpc() {
  NET::LeaveQuestions();
  if (auto hud = Hud(); hud && hud->Action_IsShowTime()) hud->ActionToggleClick();
  for (int pass = 0; pass < 2; ++pass)  // the arena and the tavern bring back what they had hidden
    for (auto& panel : Panels())
      if (panel && panel->IsVisible() && !Among(kTalkPanels, *panel)) panel->CloseAll();
}
bool CheckIdleMode() {
  for (auto& panel : Panels())
    if (panel->IsVisible() && !Among(kIdlePanels, *panel)) return false;
  return true;
}
bool IsWorldUncovered() {
  return std::ranges::none_of(Panels(), [](auto& panel) {
    return panel->IsVisible() && !Among(kIdlePanels, *panel) && !Among(kBoards, *panel);
  });
}
void RemoveChatPanel() {
  for (auto name : kChatPanels)
    if (auto panel = FindPanel(name)) engine::Destroy(panel->object);
}

}  // namespace UI

namespace LayerManager {
namespace {
std::map<std::string, int, std::less<>> mStoreLayerList;
}
void StorePanelLayer(std::string_view panelClass, int layer) {
  if (!mStoreLayerList.emplace(panelClass, layer).second)
    LogError("a layer is stored already for " + std::string(panelClass));
}
int RecoverPanelLayer(std::string_view panelClass) {
  auto it = mStoreLayerList.find(panelClass);
  if (it == mStoreLayerList.end()) return -1;
  int layer = it->second;
  mStoreLayerList.erase(it);
  return layer;
}
}  // namespace LayerManager
