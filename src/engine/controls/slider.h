#pragma once
#include <string>

#include "engine/core/math.h"
#include "engine/core/operation.h"

namespace engine {
class Widget;
class ScrollView;

enum class SliderDirection { Right, Left, Up, Down };  // towards 1

// Also the progress bar. The foreground shows the value: a filled sprite by its fill, others by their size.
class Slider : public Component {
 public:
  SliderDirection direction = SliderDirection::Right;
  base::Ref<Widget> foreground;
  base::Ref<Object> thumb;
  Rect full;      // the foreground's area at 1, in its own coordinates; measured when the slider is made
  int steps = 0;  // how many places the value has; 0 = any number
  WidgetEvent change;
  std::string changeOperation;  // named by the template

  float Value() const { return m_value; }
  void SetValue(float value);  // clamped to 0…1

  static inline base::Ref<Slider> current;  // the one notifying now

 protected:
  void Created() override;
  void Pressed(bool down) override;
  void Dragged(Vector2 pixels) override;

  virtual void Show();
  virtual void ValueChanged() {}
  bool Vertical() const { return direction >= SliderDirection::Up; }
  bool Backwards() const { return direction == SliderDirection::Left || direction == SliderDirection::Down; }
  float PlaceUnderTouch() const;  // 0…1 along the whole bar, in its direction

 private:
  void FollowTouch();
  float m_value = 1;
};

// A slider tied to a scroll view, both ways. Its foreground is the handle.
class ScrollBar : public Slider {
 public:
  base::Ref<ScrollView> view;
  void SetPart(float part);

 protected:
  void Created() override;
  void Pressed(bool down) override;
  void Dragged(Vector2 pixels) override;
  void Show() override;
  void ValueChanged() override;

 private:
  void FollowGrip();
  float m_part = 1, m_grip = 0;
  Vector3 m_place;  // of the handle at 0
  bool m_made = false;
};

}  // namespace engine
