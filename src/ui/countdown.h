#pragma once
#include <string>

#include "base/callback.h"
#include "engine/core/component.h"

namespace engine {
class Label;
}

struct CountdownOptions {
  std::string format = "{0:HH:mm:ss}";                   // gets the time left, and as {1} all of its hours
  Callback<void()> finished = nullptr;                   // once, at 0
  Callback<void(const std::string&)> changed = nullptr;  // with every new text
};

// Counts down on its object's label, once a second, even while hidden; `finished` then runs when it shows again.
//   Child<Countdown>("Label_Time")->Begin(seconds, {.finished = Bind(this, &Panel_Arena::OnFree)});
class Countdown final : public Component {
 public:
  void Begin(double seconds, CountdownOptions options = {});
  void End();  // runs no callback; the text stays
  double Left() const;

 protected:
  void Created() override;
  void Frame() override;

 private:
  void Show();
  Ref<Label> m_label;
  CountdownOptions m_options;
  double m_end = 0;  // real time
  long m_shown = -1;
  bool m_running = false;
};
