#pragma once
#include <string>

#include "engine/core/operation.h"

namespace engine {

// A switch. In a group only one is on; a group is all toggles with the same number on one screen, hidden ones included:
// below the same outermost DrawPanel under the UI root.
class Toggle : public Component {
 public:
  Toggle();
  ~Toggle() override;

  int group = 0;                 // 0 = alone
  bool optionCanBeNone = false;  // false: the one that is on in a group can't be switched off
  WidgetEvent change;
  std::string changeOperation;      // named by the template
  base::Ref<Object> mark, offMark;  // shown while it is on, and while it is off

  bool Value() const { return m_value; }
  // Raises `change` inside the call, also on hidden objects. In a group the old one goes off first, and raises its
  // event while the new one still reads off.
  void SetValue(bool on);
  void SetSilently(bool on);  // raises no event
  void StartWith(bool on);    // the template's value: if on, raises `change` in Started, unless code has set one before

  static inline base::Ref<Toggle> current;  // the one whose event is running

 protected:
  void Created() override;
  void Started() override;
  void Clicked() override { SetValue(!m_value); }

 private:
  void Put(bool on);
  void Notify();
  const Object* Screen() const;
  bool m_value = false, m_announce = false;
};

}  // namespace engine
