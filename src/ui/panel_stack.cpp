#include "ui/panel_stack.h"

#include "actors/npc/panel_interaction_warp_list.h"
#include "base/log.h"
#include "config/data_list_manager.h"
#include "engine/core/describe.h"
#include "engine/widgets/draw_panel.h"
#include "hud/panel_player_info_simple.h"
#include "ui/ui.h"

namespace UI {
namespace {
std::vector<Ref<IPanel>> openUIStack;
struct Before {
  bool visible;
  int depth;
};
OrderedMap<Ref<IPanel>, Before> panelVisibleDic;  // the lowest first

// Open while the player counts as idle.
constexpr std::string_view kIdlePanels[] = {"Panel_PlayerInfoSimple", "Panel_Attack",     "Panel_MiniMap",
                                            "Panel_Joystick",         "Panel_Chat",       "Panel_EquipFast",
                                            "Panel_NoticeBelow",      "Panel_NoticeAbove"};
// They are no screens either: the boards of dungeons and battles, and the offer to forge.
constexpr std::string_view kBoards[] = {
    "Panel_DungeonConditionTrack", "Panel_Tower",  "Panel_CampBattle", "Panel_FamilyBattle",
    "Panel_FamilyDungeonList",     "Panel_PVPExp", "Panel_ForgeFast"};
// Left open when a conversation begins.
constexpr std::string_view kTalkPanels[] = {"Panel_PlayerInfoSimple", "Panel_Attack",
                                            "Panel_Interaction_Info", "Panel_MiniMap",
                                            "Panel_Joystick",         "Panel_Chat",
                                            "Panel_EquipFast",        "Panel_GiftPack",
                                            "Panel_DiamondLuckyDraw", "Panel_DiamondLuckyDrawNew",
                                            "Panel_LuckyDraw",        "Panel_NoticeAbove",
                                            "Panel_NoticeBelow"};

// Screens that close with steps of their own, by the operation that they register for it.
constexpr std::pair<std::string_view, std::string_view> kClosing[] = {
    {"Panel_Arena", "OnCloseBtnClick"}, {"Panel_RoleInfo", "OnClickClose"}, {"Panel_JobPreview", "Close_go"}};
// Hiding one of these opens the screen whose place it took; CloseAll does not.
constexpr std::string_view kLeadingBack[] = {"Panel_PetDetail", "Panel_PetLevel", "Panel_PetQuality"};

bool Is(const IPanel& panel, std::string_view className) {
  std::string_view name = panel.object->name;
  return name.size() == className.size() + std::string_view("(Clone)").size() && name.starts_with(className);
}
template <std::size_t N>
bool Among(const std::string_view (&names)[N], const IPanel& panel) {
  return std::any_of(std::begin(names), std::end(names), [&](auto name) { return Is(panel, name); });
}
void ClearAway(IPanel& panel) {
  if (panel.IsVisible() && Among(kLeadingBack, panel)) panel.CloseAll();
  else panel.SetVisible(false);
}
}  // namespace

void PushPanel(Ptr<IPanel> panel) {
  if (!panel) return;
  auto& tables = DataListManager::inst;
  if (tables.GetData("GameConfig", "EnableUIPanelStack").Get("default") == "false") return;
  if (tables.GetData("SkipPushUIStack", panel->object->name)) return;
  openUIStack.push_back(panel);
}
void ClearPanelStack() { openUIStack.clear(); }

void CloseCurOpenPanel() {
  while (!openUIStack.empty()) {
    auto panel = openUIStack.back();
    openUIStack.pop_back();
    if (!panel || !panel->IsVisible()) continue;
    const bool isBar = Is(*panel, "Panel_Resources");  // it belongs to the screen below it and closes with that
    panel->SetVisible(false, false, true);             // a box ends by this
    if (!isBar) return;
  }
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
    if (!Is(*panel, "Panel_Loading") && !(isArena && Is(*panel, "Panel_PlayerInfoSimple")))
      panelVisibleDic.Set(panel, {panel->IsVisible(), panel->Depth()});
  for (auto& panel : Panels()) {
    if (!panel) continue;  // ended by one that was closed before
    if (isArena && Is(*panel, "Panel_PlayerInfoSimple")) {
      GetPanelExist<Panel_PlayerInfoSimple>()->OnArenaPanelOpen();
    } else if (!Is(*panel, "Panel_Loading")) {
      ClearAway(*panel);
    }
  }
}
void RecoverAll(bool isArena) {
  if (auto hud = GetPanelExist<Panel_PlayerInfoSimple>(); hud && isArena) hud->Restore();
  auto noted = panelVisibleDic;  // screens that open may change it
  for (auto& [panel, before] : noted) {
    if (!panel || !panelVisibleDic.Find(panel) || Is(*panel, "Panel_Fade")) continue;
    if (before.visible) panel->SetDepth(before.depth);
    panel->SetVisible(before.visible);
  }
}
void RemoveVisiblePanel(Ptr<IPanel> panel) { panelVisibleDic.Remove(Ref<IPanel>(panel)); }
void ForgetVisiblePanels() { panelVisibleDic.Clear(); }

void HidePanelWithNpc() {
  if (auto hud = GetPanelExist<Panel_PlayerInfoSimple>(); hud && hud->Action_IsShowTime()) hud->ActionToggleClick();
  for (auto& panel : Panels()) {
    if (!panel || !panel->IsVisible() || Among(kTalkPanels, *panel)) continue;
    if (Is(*panel, "Panel_Arena") || Is(*panel, "Panel_RoleInfo")) CloseScreen(panel);
    if (panel) ClearAway(*panel);
  }
}
void CloseScreen(Ptr<IPanel> panel) {
  for (auto& [name, operation] : kClosing) {
    if (!Is(*panel, name)) continue;
    if (Call(panel->object, operation)) return;
    LogOnce(LogLevel::Error, std::string(name) + " does not register its operation " + std::string(operation));
  }
  panel->CloseAll();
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
