#pragma once
#include <string>

#include "engine/core/math.h"
#include "engine/core/operation.h"

namespace engine {
class Widget;
class ScrollView;

enum class SliderDirection { Right, Left, Up, Down };  // the side where the value is 1

// A slider or a progress bar. The foreground shows the value: a filled sprite by its fill, other widgets by their size.
class Slider : public Component {
 public:
  SliderDirection direction = SliderDirection::Right;
  base::Ref<Widget> foreground;
  base::Ref<Object> thumb;
  Rect full;      // the foreground's area at 1, in its own coordinates; measured when the slider is made
  int steps = 0;  // the number of possible values; 0 = any
  WidgetEvent change;
  std::string changeOperation;  // named by the template

  float Value() const { return m_value; }
  void SetValue(float value);  // clamped to 0…1

  static inline base::Ref<Slider> current;  // the one whose event is running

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

// A slider that scrolls a view, and follows when the view is scrolled. Its foreground is the handle.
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
