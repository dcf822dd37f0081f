#pragma once
#include "base/ordered_map.h"
#include "ui/elements.h"
#include "ui/panel.h"

// The screens: one live panel of each class, made from its template when it is first asked for and kept until the scene
// ends.
//   UI::GetPanel<Panel_Bag>()->Init(3);
//   UI::SetVisiblePanel<Panel_Bag>(true);
namespace UI {

inline constexpr Vector3 HidePosition{0, 10000, 0};  // of every hidden panel

// --- the registry, by class name
Ptr<IPanel> FindPanel(std::string_view className);  // never makes one
Ptr<IPanel> MadePanel(std::string_view className);  // makes and hides it when needed; throws without a template
bool AddPanel(std::string_view className, Ptr<IPanel> panel);
void RemovePanel(Ptr<IPanel> panel);
Ptr<IPanel> Create(std::string_view className);  // from any folder below "UI/Panel/"; not registered
Ptr<IPanel> CreatePanel(std::string_view path);  // not registered
std::vector<Ref<IPanel>> Panels();               // all that are registered, in order

template <class T>
Ptr<T> GetPanelExist() {
  return dynamic_cast<T*>(FindPanel(NameOf<T>()).Get());
}
template <class T>
Ptr<T> GetPanel() {
  return dynamic_cast<T*>(MadePanel(NameOf<T>()).Get());
}
inline bool IsPanelVisible(std::string_view className) {
  auto panel = FindPanel(className);
  return panel && panel->IsVisible();
}
template <class T>
bool IsPanelVisible() {
  return IsPanelVisible(NameOf<T>());
}
// Whether an answer may open this screen: only if the player still waits for it, or the screen is open already.
bool IsWanted(std::string_view className);
template <class T>
bool IsWanted() {
  return IsWanted(NameOf<T>());
}
template <class T>
Ptr<T> SetVisiblePanel(bool isVisible, bool isForced = false) {
  auto panel = GetPanel<T>();
  panel->SetVisible(isVisible, isForced);
  return panel;
}
template <class T>
void HidePanel() {
  if (auto panel = FindPanel(NameOf<T>())) panel->CloseAll();
}
// Most panels register themselves in their OnAwake: UI::AddPanel(this). False when it is registered already.
template <class T>
bool AddPanel(T* panel) {
  return AddPanel(NameOf<T>(), panel);
}
template <class T>
Ptr<T> CreatePanel(std::string_view path) {
  return dynamic_cast<T*>(CreatePanel(path).Get());
}
template <class T>
Ptr<T> BindPanel() {  // a new, hidden one; null without a template
  auto panel = Create(NameOf<T>());
  if (panel) panel->SetVisible(false, true);
  return dynamic_cast<T*>(panel.Get());
}

// --- rows, cells and parts, made from the template of their class: in the folder named, else in a feature's folder
using ClickHandler = Callback<void(Ptr<Object>)>;
Ptr<Object> CreateItem(std::string_view folder, std::string_view className, Ptr<Object> group, const Vector3& position,
                       const ClickHandler& click = nullptr);

template <class T>
Ptr<T> CreateListItem(Ptr<Object> group, const Vector3& localPosition, const ClickHandler& click = nullptr,
                      std::string_view specifyPath = "UI/ListItem/") {
  Ptr<Object> item = CreateItem(specifyPath, NameOf<T>(), group, localPosition, click);
  return item ? item->Get<T>() : nullptr;
}
template <class T>
Ptr<T> CreateListSkill(Ptr<Object> group, const Vector3& localPosition, const ClickHandler& click) {
  return CreateListItem<T>(group, localPosition, click);
}
template <class T>
Ptr<T> CreateObjectItem(Ptr<Object> parent) {
  Ptr<Object> item = CreateItem("UI/ObjectItem/", NameOf<T>(), parent, {});
  return item ? item->Get<T>() : nullptr;
}

// --- the root with its groups; it outlives the scenes
Ptr<Object> MakeRoot();  // "UI Root" from its template
void InitScene();        // finds root and groups; once, when the game starts
void LeaveScene();       // call this first: the scene's panels undo what they have changed outside themselves
void OnEndScene();       // … and are destroyed
Ptr<Object> GetRoot();
Ptr<DrawPanel> GetRootPanel();
Ptr<Object> GetGroupTitle();     // name titles over actors
Ptr<Object> GetGroupComment();   // speech bubbles over actors
Ptr<Object> GetGroupUIMSG();     // messages of the HUD
Ptr<Object> GetGroupDamage();    // damage numbers
Ptr<Object> GetGroupDropItem();  // labels of dropped items

// The result panel now open: result panels store themselves here, and the scene flow waits for its isFinish.
extern Ref<IPanel> curDungeonResPanel;

// --- nothing in the game calls these
bool HasPanel(std::string_view className);  // there is a template for it
template <class T>
bool TogglePanel() {  // the visibility it has afterwards
  auto panel = GetPanel<T>();
  panel->SetVisible(!panel->IsVisible());
  return panel->IsVisible();
}
template <class T>
Ptr<T> CreateScrollViewItem(Ptr<Object> group, const Vector3& localPosition, const ClickHandler& click) {
  return CreateListItem<T>(group, localPosition, click, "UI/ScrollViewItem/");
}
float ScreenWidthRatio();   // pixels / 800
float ScreenHeightRatio();  // pixels / 480

}  // namespace UI

namespace OBJ {
// The one way to make an object from a resource; null when there is no such template.
Ptr<Object> CreateObject(std::string_view path, Ptr<Object> parent, bool isResetTransform);
}  // namespace OBJ
