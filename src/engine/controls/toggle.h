#pragma once
#include <string>

#include "engine/core/operation.h"

namespace engine {

// On or off; in a group only one is on. A group is all toggles of one number in the same screen: under the same
// outermost DrawPanel below the UI root, hidden ones included.
class Toggle : public Component {
 public:
  Toggle();
  ~Toggle() override;

  int group = 0;                 // 0 = alone
  bool optionCanBeNone = false;  // else the one that is on in a group can't be switched off
  WidgetEvent change;
  std::string changeOperation;      // named by the template
  base::Ref<Object> mark, offMark;  // shown while it is on, and while it is off

  bool Value() const { return m_value; }
  // Notifies inside the call, also on hidden objects. In a group the old one goes off first, with its notice, while the
  // new one still reads off.
  void SetValue(bool on);
  void SetSilently(bool on);  // value and look only
  void StartWith(bool on);    // the template's value: announced once in Started, unless code has set one before

  static inline base::Ref<Toggle> current;  // the one notifying now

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
