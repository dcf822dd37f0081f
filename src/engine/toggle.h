#pragma once
#include <string>

#include "engine/operation.h"

namespace engine {
class Widget;

// On or off; in a group only one is on. A group is all toggles of one number in the same screen: under the same
// outermost DrawPanel below the UI root, hidden ones included.
class Toggle : public Component {
 public:
  int group = 0;  // 0 = alone
  bool optionCanBeNone = false;
  WidgetEvent change;
  std::string changeOperation;  // from the template
  base::Ref<Object> mark;       // shown while it is on
  base::Ref<Object> offMark;    // shown while it is off

  bool Value() const { return m_value; }
  // Notifies inside the call, also on hidden objects. In a group the old one goes off first, with its notice, while the
  // new one still reads off.
  void SetValue(bool on);
  void SetSilently(bool on);
  bool StartsOn() const { return m_startsOn; }  // from the template: announced once, unless code has set it before
  void SetStartsOn(bool on);

  static inline base::Ref<Toggle> current;  // the one notifying now

 protected:
  void Created() override;
  void Started() override;
  void Clicked() override;

 private:
  void Show();
  void Notify();
  base::Ptr<Toggle> OthersOn() const;
  bool m_value = false, m_startsOn = false, m_touched = false;
};

}  // namespace engine
