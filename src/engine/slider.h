#pragma once
#include <string>

#include "engine/math.h"
#include "engine/operation.h"

namespace engine {
class Widget;
class ScrollView;

enum class FillDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

// Also the progress bar. The foreground shows the value: a filled sprite by its fill, others by their size.
class Slider : public Component {
 public:
  FillDirection direction = FillDirection::LeftToRight;
  base::Ref<Widget> foreground;
  base::Ref<Object> thumb;
  int steps = 0;  // 0 = any value; else that many places
  WidgetEvent change;
  std::string changeOperation;

  float Value() const { return m_value; }
  void SetValue(float value);  // clamped to 0…1

  static inline base::Ref<Slider> current;  // the one notifying now

 protected:
  void Created() override;
  void Pressed(bool down) override;
  void Dragged(Vector2 delta) override;
  virtual void Show();
  bool Vertical() const { return direction >= FillDirection::BottomToTop; }
  float ValueUnderTouch() const;

  int m_fullWidth = 0, m_fullHeight = 0;

 private:
  float m_value = 1;
};

// A slider tied to a scroll view, both ways.
class ScrollBar : public Slider {
 public:
  base::Ref<ScrollView> view;
  float Part() const { return m_part; }  // of the contents that fits into the view
  void SetPart(float part);

 protected:
  void Show() override;

 private:
  float m_part = 1;
};

}  // namespace engine
