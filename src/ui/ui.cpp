/*
 * Makes panels from templates, keeps them in a registry by class name and clears them away between
 * scenes. MadePanel looks in the registry first; failing that, Create picks a template,
 * CreatePanel builds it below m_root, and AddPanel registers it. InitScene has to come before, as
 * it finds the root and its groups. At the end of a scene LeaveScene lets the panels finish, then
 * OnEndScene destroys their objects and builds the registry anew from the few that stay.
 */
#include "ui/ui.h"

#include "base/log.h"
#include "engine/controls/events.h"
#include "engine/core/scene.h"
#include "engine/platform/window.h"
#include "engine/templates/template.h"
#include "engine/templates/template_index.h"
#include "engine/widgets/draw_panel.h"
#include "net/questions.h"
#include "ui/panel_stack.h"
#include "ui/touch_lock.h"

namespace UI {
namespace {
// By class name. An entry may outlive its panel; then it is null.
OrderedMap<std::string, Ref<IPanel>> m_panelList;

// Null until InitScene has found the root. The groups for damage and dropped items are only looked
// up, not made, so they stay null if the root's template lacks them.
Ref<Object> m_root, m_group_title, m_group_comment, m_group_uimsg, m_group_damage, m_group_dropitem;

// Of templates with the same name, the one in the first of these folders counts; all other folders come after them.
constexpr std::string_view kPanelFolders[] = {
    "UI/Panel/",         "UI/Panel/Interaction/", "UI/Panel/Dialog/",
    "UI/Panel/Notify/",  "UI/Panel/JobChanging/", "UI/Panel/PropertyDetail/",
    "UI/Panel/Dungeon/", "UI/Panel/WonderLand/",  "UI/Panel/OgreCard/",
    "UI/Panel/Chat/",    "UI/Panel/Family/",      "UI/Panel/FamilyDungeon/",
    "UI/Panel/Wedding/", "UI/Panel/Baptize/",     "UI/Panel/RedPacket/",
};

// The smaller the better. The whole folder has to match, up to its last slash: a template directly
// in "UI/Panel/Chat/" gets 9, while one in a folder that is not listed gets 15, the length of the
// list.
std::ptrdiff_t RankOf(std::string_view path) {
  auto folder = path.substr(0, path.rfind('/') + 1);
  return std::find(std::begin(kPanelFolders), std::end(kPanelFolders), folder) - std::begin(kPanelFolders);
}

Ptr<Object> Group(std::string_view name, int depth) {
  // A group that is already there is used again as it is; the depth counts only for a new one.
  if (auto there = m_root->Find(name)) return there;
  auto group = Object::Make(std::string(name), m_root);
  group->ResetLocal();
  group->SetLayer(m_root->Layer());
  group->Add<DrawPanel>()->SetDepth(depth);
  return group;
}
}  // namespace

Ref<IPanel> curDungeonResPanel;

// --- registry

Ptr<IPanel> FindPanel(std::string_view className) {
  auto* panel = m_panelList.Find(className);
  return panel ? panel->Get() : nullptr;
}
Ptr<IPanel> MadePanel(std::string_view className) {
  if (auto panel = FindPanel(className)) return panel;
  auto panel = Create(className);
  if (!panel) throw MissingValue("there is no template for " + std::string(className));
  // A panel that has registered itself while it was being created is refused here without a
  // message, which does no harm: it is already in the list.
  AddPanel(className, panel);
  panel->SetVisible(false, true);
  return panel;
}
// The same panel is not entered twice, not even under another name. A name is taken only while its
// panel lives: an entry that has become null is simply overwritten.
bool AddPanel(std::string_view className, Ptr<IPanel> panel) {
  if (!panel) return false;
  for (auto& entry : m_panelList)
    if (entry.value == panel) return false;
  if (FindPanel(className)) {
    LogError("a second " + std::string(className) + " can't be registered");
    return false;
  }
  m_panelList.Set(std::string(className), panel);
  return true;
}
void RemovePanel(Ptr<IPanel> panel) {
  // The key is copied because Remove drops the entry that holds it, and the loop is left at once
  // because the list has changed under it.
  for (auto& entry : m_panelList)
    if (entry.value == panel) return void(m_panelList.Remove(std::string(entry.key)));
}
// The list is a copy, so a caller can add or remove panels while walking through it.
std::vector<Ref<IPanel>> Panels() {
  std::vector<Ref<IPanel>> panels;
  for (auto& entry : m_panelList)
    if (entry.value) panels.push_back(entry.value);
  return panels;
}

bool IsWanted(std::string_view className) { return IsPanelVisible(className) || !NET::IsAnswerLeft(); }
bool HasPanel(std::string_view className) { return !TemplatesNamed(className).empty(); }
Ptr<IPanel> Create(std::string_view className) {
  auto paths = TemplatesNamed(className);
  // Among templates of equal rank the first one in the list from TemplatesNamed wins, as
  // min_element keeps the earliest.
  auto best = std::min_element(paths.begin(), paths.end(), [](auto& a, auto& b) { return RankOf(a) < RankOf(b); });
  return best == paths.end() ? nullptr : CreatePanel(*best);
}
Ptr<IPanel> CreatePanel(std::string_view path) {
  auto made = OBJ::CreateObject(path, m_root, false);
  if (!made) return nullptr;
  made->SetLocal(HidePosition, {}, {1, 1, 1});
  return made->Get<IPanel>();
}

// --- rows and parts

Ptr<Object> CreateItem(std::string_view folder, std::string_view className, Ptr<Object> group, const Vector3& position,
                       const ClickHandler& click) {
  auto item = OBJ::CreateObject(FindTemplate(folder, className), group, true);
  if (!item) return nullptr;
  item->SetLocalPosition(position);
  if (click) Listen(item).click = click;
  return item;
}

// --- root

Ptr<Object> MakeRoot() {
  auto root = Instantiate("UI/Root", nullptr);
  if (root) root->name = "UI Root";
  return root;
}
void InitScene() {
  auto root = Scene::Find("UI Root");
  if (!root) return;
  m_root = root;
  m_group_title = Group("Title", -2);
  m_group_comment = Group("Comment", -1);
  m_group_uimsg = Group("UIMSG", -1);
  m_group_damage = root->Find("Damage");
  m_group_dropitem = root->Find("DropItem");
  // The root is kept across scenes, so the references taken above stay good and need no second
  // search.
  Scene::Keep(root);
}

// The curtain, the loading screen and the chat stay from scene to scene.
static bool IsLasting(const Object& child) {
  auto has = [&](std::string_view part) { return child.name.find(part) != std::string::npos; };
  // The bracket ends the name: "Panel_Chat(" is not found in a longer name such as
  // "Panel_ChatRoom(Clone)".
  return has("Panel_Fade") || has("Panel_Loading") ||
         std::ranges::any_of(kChatPanels, [&](auto name) { return has(std::string(name) + "("); });
}
void LeaveScene() {
  // Collected first, so that the walk through the root's children is over before any panel is
  // ended.
  std::vector<Ref<IPanel>> leaving;
  if (!m_root) return;
  for (Object* child : m_root->Children())
    if (!IsLasting(*child))
      for (auto& panel : child->AllBelow<IPanel>(true)) leaving.push_back(panel);
  IPanel::EndAll(leaving);
}

void OnEndScene() {
  // Has to come before the registry is cleared: the last release finds the guide's mask there to
  // hide it.
  TouchLock::ReleaseAll();
  for (auto name : kChatPanels)  // they outlive the scene, but must not cover the next map; the chat's strip stays open
    if (auto panel = FindPanel(name); panel && panel->IsVisible() && name != "Panel_Chat") panel->CloseAll();
  ClearPanelStack();
  // Objects are only gathered at first and destroyed together further down, so that no list of
  // children changes while it is being walked.
  std::vector<Ref<Object>> ending;
  for (auto& group : {m_group_comment, m_group_uimsg, m_group_damage, m_group_dropitem})
    if (group) ending.insert(ending.end(), group->Children().begin(), group->Children().end());

  std::vector<std::pair<std::string, Ref<IPanel>>> kept;
  // These two are made now if they do not exist yet, whereas a chat panel is kept only if it is
  // already there.
  for (auto name : {"Panel_Fade", "Panel_Loading"}) Guarded(name, [&] { kept.emplace_back(name, MadePanel(name)); });
  for (auto name : kChatPanels)
    if (auto panel = FindPanel(name)) kept.emplace_back(name, panel);

  if (m_root) {
    for (Object* child : m_root->Children()) {
      auto has = [&](std::string_view part) { return child->name.find(part) != std::string::npos; };
      if (has("DropLabel") || (has("Panel_") && !IsLasting(*child))) ending.push_back(child);
    }
  }
  for (auto& object : ending) engine::Destroy(object);

  // Cleared before the kept ones are added, as AddPanel would refuse a panel that is still listed.
  // This also drops the entries whose panels are gone.
  m_panelList.Clear();
  for (auto& [name, panel] : kept) AddPanel(name, panel);
  ForgetVisiblePanels();
}

Ptr<Object> GetRoot() { return m_root; }
Ptr<DrawPanel> GetRootPanel() { return m_root ? m_root->Get<DrawPanel>() : nullptr; }
Ptr<Object> GetGroupTitle() { return m_group_title; }
Ptr<Object> GetGroupComment() { return m_group_comment; }
Ptr<Object> GetGroupUIMSG() { return m_group_uimsg; }
Ptr<Object> GetGroupDamage() { return m_group_damage; }
Ptr<Object> GetGroupDropItem() { return m_group_dropitem; }
float ScreenWidthRatio() { return static_cast<float>(Screen::Width()) / 800; }
float ScreenHeightRatio() { return static_cast<float>(Screen::Height()) / 480; }

}  // namespace UI

Ptr<Object> OBJ::CreateObject(std::string_view path, Ptr<Object> parent, bool isResetTransform) {
  auto made = Instantiate(path, parent, {.resetTransform = isResetTransform});
  // Templates of screens name no layer: they take their parent's.
  bool onScreen = parent && (parent->Layer() == Layer::UI || parent->Layer() == Layer::Guide ||
                             parent->Layer() == Layer::UI_Overstory);
  // Only an object still on the default layer is moved, together with all that lies below it. A
  // template that names its own layer keeps it, and so does anything made under a parent outside
  // the three screen layers.
  if (made && onScreen && made->Layer() == Layer::Default) made->SetLayer(parent->Layer(), Reach::Tree);
  return made;
}
