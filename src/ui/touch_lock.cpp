/*
 * All locks share one list: the first one taken narrows the event camera's mask to the guide's
 * layer and keeps the old mask, and the last one released puts it back. The clear mask is looked
 * at separately and stays while another held lock asks for it.
 */
#include "ui/touch_lock.h"

#include "engine/core/scene.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/ui_root.h"
#include "features/quests/panel_guide_mask.h"
#include "ui/ui.h"

namespace UI {
namespace {
std::vector<TouchLock*> heldLocks;
Ref<EventCamera> lockedCamera;
int unlockedLayers = 0;

void ShowClearMask() {
  constexpr int Unseen = 1, OverAllWindows = 100;
  auto mask = GetPanel<Panel_GuideMask>();
  mask->SetMode(Unseen, false);
  mask->SetDepth(OverAllWindows);
  mask->SetVisible(true);
  mask->object->SetLayer(Layer::Guide, Reach::Tree);
}
}  // namespace

bool TouchLock::IsHeld() const { return std::ranges::count(heldLocks, this) > 0; }

void TouchLock::Take(Cover cover, double longest) {
  static int takings = 0;
  // Each taking gets a new number, and the timer looks for that number instead of the lock. So a
  // lock released, destroyed or taken again in the meantime is not ended by an old timer.
  m_taking = ++takings;
  m_cover = cover;
  if (!IsHeld()) heldLocks.push_back(this);
  if (!lockedCamera && !EventCamera::All().empty()) {
    lockedCamera = EventCamera::All().front();
    unlockedLayers = std::exchange(lockedCamera->eventMask, 1 << Layer::Guide);
  }
  if (cover != ClearMask) return;
  ShowClearMask();
  auto root = GetRootPanel();
  root->After(longest, Bind(root.Get(), [taking = m_taking] {
                if (auto held = std::ranges::find(heldLocks, taking, &TouchLock::m_taking); held != heldLocks.end())
                  (*held)->Release();
              }));
}

void TouchLock::Release() {
  // A lock that is not held changes nothing, so the destructor can call this in any state.
  if (!std::erase(heldLocks, this)) return;
  if (heldLocks.empty())
    if (auto camera = std::exchange(lockedCamera, nullptr)) camera->eventMask = unlockedLayers;
  if (m_cover != ClearMask || std::ranges::count(heldLocks, ClearMask, &TouchLock::m_cover) > 0) return;
  if (auto mask = GetPanelExist<Panel_GuideMask>()) mask->SetVisible(false);
}

void TouchLock::ReleaseAll() {
  while (!heldLocks.empty()) heldLocks.back()->Release();
}

}  // namespace UI
