/*
 * Switches a toggle on and off and keeps its group exclusive. Constructor and destructor maintain
 * a list of the living toggles, in which SetValue finds the others that are on in the same group
 * and screen. They go off and raise their events first; then Put sets this one's value and marks,
 * and Notify raises its event. A template's value takes another way: StartWith stores it, Created
 * shows it and Started announces it.
 */
#include "engine/controls/toggle.h"

#include <algorithm>

#include "engine/core/describe.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/ui_root.h"

namespace engine {
static std::vector<Toggle*>& AllToggles() {
  static std::vector<Toggle*> all;
  return all;
}
Toggle::Toggle() { AllToggles().push_back(this); }
Toggle::~Toggle() { std::erase(AllToggles(), this); }

const Object* Toggle::Screen() const {
  const Object* screen = nullptr;
  // Goes on up to the UI root and overwrites the result at each panel, so the outermost one
  // remains; null without a panel.
  for (base::Ptr<Object> o = object; o && !o->Get<UiRoot>(); o = o->Parent())
    if (o->Get<DrawPanel>()) screen = o.Get();
  return screen;
}

void Toggle::Created() {
  change.BindOperation(*this, changeOperation);
  Put(m_value);
}
void Toggle::Started() {
  if (std::exchange(m_announce, false) && m_value) Notify();
}
void Toggle::StartWith(bool on) { m_value = m_announce = on; }

void Toggle::Put(bool on) {
  m_value = on;
  if (mark) mark->SetActive(on);
  if (offMark) offMark->SetActive(!on);
}
void Toggle::SetSilently(bool on) {
  m_announce = false;
  Put(on);
}
void Toggle::SetValue(bool on) {
  m_announce = false;
  if (m_value == on) return;
  if (group && !on && !optionCanBeNone) return;
  if (group && on) {
    const Object* screen = Screen();
    // Gathered before any event is raised: a handler may make or destroy toggles, which changes
    // the list walked here. The references tell afterwards which of them still exist.
    std::vector<base::Ref<Toggle>> others;
    for (Toggle* t : AllToggles())
      if (t != this && t->group == group && t->m_value && t->object && base::Ref<Toggle>(t) && t->Screen() == screen)
        others.push_back(t);
    base::Ref<Toggle> self = this;
    for (auto& other : others) {
      if (!other || !other->m_value) continue;
      other->m_announce = false;
      other->Put(false);
      other->Notify();
    }
    if (!self || m_value) return;  // a handler has set it already
  }
  Put(on);
  Notify();
}
void Toggle::Notify() {
  // Put back afterwards, since a handler may set another toggle, whose event then runs inside this
  // one.
  auto before = std::exchange(current, this);
  change(object);
  current = before;
}

DESCRIBE(Toggle) {
  type.Member("group", &T::group).Member("optionCanBeNone", &T::optionCanBeNone);
  type.Member("change", &T::changeOperation).Member("mark", &T::mark).Member("offMark", &T::offMark);
  type.Property("value", &T::Value, &T::StartWith);
}

}  // namespace engine
