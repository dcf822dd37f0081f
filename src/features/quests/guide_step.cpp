/*
 * Carries out on the screen the step that GuideManager hands over. On its first frame Process
 * attaches the step to the hooks that screens have filed by key. As the delays in the table row
 * run out, it raises the mask, creates effects and sound, and moves the targets under the mask
 * panel once they rest. A hook then calls back into GuideManager, which calls End to put the
 * targets back, detach the hooks and free the touch lock. Progress is kept in GuideStepInfo, so a
 * step needs a fresh one to run again after End.
 */
#include "features/quests/guide_step.h"

#include "actors/actor.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/controls/events.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "features/chat/chat_screens.h"
#include "features/pet_tree/list_item_pet_tree_node.h"
#include "features/quests/fighting_pets.h"
#include "features/quests/guide_hook.h"
#include "features/quests/panel_guide_mask.h"
#include "features/quests/quest_manager.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "player/inventory.h"
#include "player/own_job.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/panel_stack.h"
#include "ui/touch_lock.h"
#include "ui/ui.h"

// --- hooks

static auto& Hooks() {
  // Built at the first call, so GuideKeys objects in other files can file their keys during
  // start-up, whatever the order in which those files are initialised.
  static std::map<std::string, GuideCallBackWrapper*, std::less<>> hooks;
  return hooks;
}
GuideKeys::GuideKeys(GuideCallBackWrapper& hook, std::string_view keys) {
  // Only the address is kept, so the hook must outlive the map. A key that is filed twice belongs
  // to the later hook.
  for (auto& key : Split(keys, "|", EmptyParts::Drop)) Hooks()[key] = &hook;
}
GuideCallBackWrapper* GuideKeys::Find(std::string_view key) {
  auto found = Hooks().find(key);
  return found == Hooks().end() ? nullptr : found->second;
}

namespace GuideStep {
namespace {

// --- places on the screen: names of children from the UI's root on, separated by "|"

Ptr<Object> Walk(std::string_view path) {
  Ptr<Object> place = UI::GetRoot();
  for (auto& name : Split(path, "|", EmptyParts::Drop)) {
    if (!place) return nullptr;
    Ptr<Object> next;
    // The search goes on while the match so far is hidden: of hidden, shown, shown it takes the
    // second, and if all are hidden the last.
    for (Object* child : place->Children())  // the one that is shown, where several have the name
      if (child->name == name && (!next || !next->Active())) next = child;
    place = next;
  }
  return place;
}

// In these steps the target stands beside the named object, as nobody can know its row beforehand.
bool MeansSecond(int row) { return row == 1042 || row == 1056 || row == 1140; }

// Paths are separated by ":" and the names within a path by "|". An empty cell means a step
// without targets.
std::vector<std::string> TargetPaths(const GuideStepInfo& step) {
  return Split(step.row.Get("operation"), ":", EmptyParts::Drop);
}
// For the rows in MeansSecond the path only serves to find the parent; the child at index 1 is
// taken whatever its name, and null if there is just one child.
Ptr<Object> TargetAt(const GuideStepInfo& step, std::string_view path) {
  const auto target = Walk(path);
  if (!target || !MeansSecond(step.row.ID())) return target;
  return target->Parent()->ChildCount() > 1 ? target->Parent()->Child(1) : nullptr;
}
// All or nothing: one missing target empties the list, so that a step is never lifted in part.
bool FindTargets(GuideStepInfo& step) {
  step.OperationItem.clear();
  for (auto& path : TargetPaths(step)) {
    const auto target = TargetAt(step, path);
    if (!target) {
      step.OperationItem.clear();
      return false;
    }
    step.OperationItem.push_back(target);
  }
  return true;
}

// --- the mask, and what is lifted above it

void MoveTo(Ptr<Object> object, Ptr<Object> parent, int layer) {
  // The object is off while its parent and layer change, and on afterwards even if it was hidden
  // before.
  object->SetActive(false);
  object->SetParent(parent);
  object->SetLayer(layer, Reach::Tree);
  object->SetActive(true);
}
void Lift(Ptr<Object> object) {
  if (object) MoveTo(object, UI::GetPanel<Panel_GuideMask>()->object, Layer::Guide);
}

void HideChat() {
  for (const char* chat : {"Panel_ChatAbove", "Panel_ChatPerson"})
    if (UI::IsPanelVisible(chat)) UI::FindPanel(chat)->SetVisible(false);
}
void ShowMask(int mode) {
  constexpr int Depth = 30;
  auto mask = UI::GetPanel<Panel_GuideMask>();
  mask->SetMode(mode, true);
  mask->SetVisible(true);
  mask->object->SetLayer(Layer::Guide, Reach::Tree);
  mask->SetDepth(Depth);
  HideChat();
}
UI::TouchLock guideLock;
// Other code uses the mask as well, and may have removed it.
void KeepMask(GuideStepInfo& step) {
  guideLock.Take(UI::TouchLock::OwnMask);
  // The exchange stands first, so the first call shows the mask in this row's mode even if other
  // code has one open. Later calls show it again only when it has gone. MaskCreated also tells End
  // that there is a lock to release.
  if (std::exchange(step.MaskCreated, true) && UI::IsPanelVisible<Panel_GuideMask>()) return;
  ShowMask(step.row.GetInt("mask_mode"));
}

// --- what points there

Ptr<Object> Create(std::string_view resource, std::string_view place) {
  auto parent = Walk(place);
  auto made = parent ? OBJ::CreateObject(resource, parent, false) : nullptr;
  if (made) made->SetLocalScale(1);
  return made;
}
void Present(GuideStepInfo& step, double during) {
  constexpr int JobChange = 1061;  // its screen shows the second effect itself, on the page that needs it
  const Row& row = step.row;
  auto due = [&](bool& done, std::string_view what, std::string_view delay) {
    // The flag is set in the same expression that reports the part as due, so each part is tried
    // once; if its place isn't found then, it isn't tried again.
    return !done && !row.Get(what).empty() && during >= row.GetFloat(delay) && (done = true);
  };
  if (due(step.Eff1Created, "effect1", "delay1")) Lift(step.Eff1 = Create(row.Get("effect1"), row.Get("key")));
  if (due(step.Eff2Created, "effect2", "delay2")) {
    step.Eff2 = Create(row.Get("effect2"), row.Get("key"));
    if (step.Eff2 && row.ID() == JobChange) step.Eff2->SetActive(false);
  }
  if (due(step.TipCreated, "tip", "tip_delay")) Lift(step.Tip = Create(row.Get("tip"), row.Get("tip_key")));
  if (due(step.SoundCreated, "sound", "sound_delay")) SOUND::PlayGuideSound(row.Get("sound"));
}

// Lifts the targets once they have come to rest.
void LiftTargets(GuideStepInfo& step) {
  constexpr float Rest = 0.2f;
  // OperationStableTime chooses the phase: 0 searches, below Rest watches the last target, from
  // Rest on lifts. With frames of 0.1 s the first finds the targets, the second notes their place,
  // the third sees no movement and reaches 0.2, the fourth lifts. Movement doesn't reset the time,
  // it only adds none.
  if (step.OperationStableTime <= 0) {
    if (FindTargets(step)) step.OperationStableTime += Time::Frame();
  } else if (step.OperationStableTime < Rest) {
    // A step without targets stays in this phase for good, and OpItemSet stays false.
    if (step.OperationItem.empty()) return;
    auto& last = step.OperationItem.back();
    if (!last) {  // its list was drawn anew
      step.OperationStableTime = 0;
      return;
    }
    const Vector3 place = last->Position();
    if (place == step.StablePos) step.OperationStableTime += Time::Frame();
    step.StablePos = place;
  } else {
    step.OpItemSet = true;
    step.SavedParent.clear();
    step.SavedIndex.clear();
    step.SavedPlace.clear();
    for (auto& target : step.OperationItem) {
      // Parent, index and position must be read before Lift changes them. A target that has gone
      // still gets an entry, because PutBack matches the lists by position.
      step.SavedParent.push_back(target ? target->Parent() : nullptr);
      step.SavedIndex.push_back(target ? target->Index() : 0);
      step.SavedPlace.push_back(target ? target->LocalPosition() : Vector3());
      Lift(target);
    }
  }
}
// The target's list was drawn anew, and has another row there.
bool IsReplaced(const Object& target, const Object& parent, Vector3 place) {
  // The lifted target is no child of this parent now, so it can't be taken for its own
  // replacement.
  return std::ranges::any_of(parent.Children(), [&](const Object* other) {
    return other->name == target.name && other->Active() && other->LocalPosition() == place;
  });
}
void PutBack(GuideStepInfo& step) {
  // Counts the saved parents, not the targets: before the lift there are none, and a second call
  // finds the list cleared.
  for (int i = 0; i < step.SavedParent.Count(); ++i) {
    auto target = step.OperationItem[i];
    if (!target) continue;
    auto parent = step.SavedParent[i];
    if (parent && !IsReplaced(*target, *parent, step.SavedPlace[i])) {
      MoveTo(target, parent, Layer::UI);
      target->SetLocalPosition(step.SavedPlace[i]);  // its parent may have moved with an edge of the window
      // The parent may have lost children meanwhile: a target from index 4 goes to 2 if there are
      // now three, itself included.
      target->SetIndex(std::min(step.SavedIndex[i], parent->ChildCount() - 1));
    } else {
      Destroy(target.Get());  // it was replaced, or its screen has gone
    }
  }
  step.SavedParent.clear();
}

// --- what the step waits for: "event_key" names hooks, "event_type" says what each one means

struct Event {
  std::string key, type;
};
std::vector<Event> EventsOf(const GuideStepInfo& step) {
  // Keys and types are paired by position, and a part without a partner is ignored.
  // "quest_click|quest_close" with "next|close2" ends the step at the first and goes two steps
  // back at the second.
  const auto keys = Split(step.row.Get("event_key"), "|"), types = Split(step.row.Get("event_type"), "|");
  std::vector<Event> events;
  for (std::size_t i = 0; i < std::min(keys.size(), types.size()); ++i) events.push_back({keys[i], types[i]});
  return events;
}
bool IsBack(const Event& event) { return event.type.find("close") != std::string::npos; }

void Attach(const GuideStepInfo& step) {
  for (auto& event : EventsOf(step)) {
    auto hook = GuideKeys::Find(event.key);
    // Events of type "pass" need no hook, as IsNeedless checks them by key, so nothing is logged
    // for them.
    if (!hook && (event.type == "next" || IsBack(event)))
      LogOnce(LogLevel::Error, "the guide waits for \"" + event.key + "\", which no screen has filed");
    if (!hook) continue;
    if (event.type == "next") hook->Done = GuideManager::GuideDone;
    if (!IsBack(event)) continue;
    const char digit = event.type.back();  // close3: three steps back
    // Only the last character counts. A plain "close" gives 0, which begins the same step again if
    // its row allows a restart.
    hook->BackStep = digit >= '0' && digit <= '9' ? digit - '0' : 0;
    hook->Back = GuideManager::GuideBack;
  }
}
// BackStep may keep its old number, since Attach writes it anew whenever it sets Back.
void Detach(const GuideStepInfo& step) {
  for (auto& event : EventsOf(step)) {
    auto hook = GuideKeys::Find(event.key);
    if (!hook) continue;
    if (event.type == "next") hook->Done = nullptr;
    if (IsBack(event)) hook->Back = nullptr;
  }
}
// What a step leads to has been done, or can't be done.
bool IsNeedless(const GuideStepInfo& step) {
  auto hud = UI::Hud();
  const auto quest = QuestManager::questDic.Find(GuideManager::CurGuideInfo->Trigger.TaskReq);
  for (auto& event : EventsOf(step)) {
    if (event.type != "pass") continue;
    if (event.key == "menu_check" && hud && hud->action->IsShowItem()) return true;
    if (event.key == "equip_check" && PLAYER::CheckEquipStar(0) == 0) return true;  // there is nothing to refine
    if (event.key == "job_check" && PLAYER::OwnJob().GetInt("Level") > 1) return true;
    if (event.key == "pet_check" && !FightingPets().empty()) return true;
    if (event.key == "quest_check" && quest && (*quest)->IsComplete) return true;
  }
  return false;
}

}  // namespace

// Looks at the named objects themselves, even for the rows in MeansSecond. A step without targets
// is always possible.
bool IsPossible(const GuideStepInfo& step) {
  return std::ranges::all_of(TargetPaths(step), [](auto& path) {
    auto target = Walk(path);
    return target && target->ActiveInScene();
  });
}

// Of several targets the first is the one to tap.
bool CanBeFollowed(const GuideStepInfo& step) {
  const auto paths = TargetPaths(step);
  if (paths.empty()) return true;
  const auto target = TargetAt(step, paths.front());
  return target && Pointer::Reaches(*target);
}

bool HasLostTarget(const GuideStepInfo& step) {
  // Until the targets are lifted an empty reference is normal, as LiftTargets searches again by
  // itself; hence the check of OpItemSet.
  return step.OpItemSet && std::ranges::any_of(step.OperationItem, [](auto& target) { return !target; });
}

void Process(GuideStepInfo& step) {
  const double during = Time::Now() - step.Start;
  if (!std::exchange(step.EventAdded, true)) {
    Attach(step);
    // Checked on the first frame alone. GuideDone ends this step and moves the guide on, so step
    // may already hold the next one and must not be used afterwards.
    if (IsNeedless(step)) return GuideManager::GuideDone();
  }
  if (during >= step.row.GetFloat("mask_delay")) KeepMask(step);
  Present(step, during);
  // Only rows with "mask" 1 have their targets lifted; for others they stay in their own screens.
  if (!step.OpItemSet && step.row.GetInt("mask") == 1 && during >= step.row.GetFloat("operation_delay"))
    LiftTargets(step);
}

void End(GuideStepInfo& step) {
  // Comes before the mask is hidden, because the lifted targets are its children until then.
  PutBack(step);
  for (auto& shown : {step.Eff1, step.Eff2, step.Tip})
    if (shown) Destroy(shown.Get());
  if (std::exchange(step.EventAdded, false)) Detach(step);
  // A step that ends before its "mask_delay" has taken no lock, and leaves alone a mask that other
  // code may be showing.
  if (!std::exchange(step.MaskCreated, false)) return;
  guideLock.Release();
  if (auto mask = UI::GetPanelExist<Panel_GuideMask>()) mask->SetVisible(false);
}

}  // namespace GuideStep

bool GuideManager::GetObtainPet() {
  if (!CurGuideInfo) return false;
  GuideStepInfo& step = CurGuideInfo->CurStep;
  const auto paths = GuideStep::TargetPaths(step);
  auto named = paths.empty() ? nullptr : GuideStep::Walk(paths.front());
  if (!named) return false;
  const auto nodes = named->Parent()->Parent()->AllBelow<ListItem_PetTreeNode>();
  if (nodes.size() < 2) return false;
  if (step.OperationItem.empty()) step.OperationItem.emplace_back();
  step.OperationItem.front() = nodes[1]->object->FindDeep("Texture_Icon");
  return false;
}
