/*
 * Reduces touch, hover and enabling to one state, which Show turns into a sprite and colour on the
 * target. Show keeps the widget's own look aside, so that a state without a look of its own brings
 * it back. PressScale instead tweens its object between a remembered size and a smaller one.
 */
#include "engine/controls/button.h"

#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/sprite.h"

namespace engine {

void Button::Created() {
  if (!target) target = object->GetBelow<Widget>();
  click.BindOperation(*this, clickOperation);
  if (!IsEnabled()) Show(ButtonState::Disabled);
}
void Button::Disabled() {
  // Touches::Tell skips hidden objects, so Hovered(false) may not arrive; a stale flag would make
  // the next Rest show Hover.
  m_over = false;
  if (IsEnabled()) Show(ButtonState::Normal);  // hidden, not switched off
}
void Button::Switched() { Show(IsEnabled() ? ButtonState::Normal : ButtonState::Disabled); }
void Button::Pressed(bool down) {
  if (down) Show(ButtonState::Pressed);
  else Rest();
}
void Button::PressLost() { Rest(); }
void Button::Hovered(bool over) {
  m_over = over;
  Rest();
}
void Button::Clicked() { click(object); }

void Button::Show(ButtonState state) {
  m_state = state;
  if (!target) return;
  const std::string* sprites[] = {&normalSprite, &hoverSprite, &pressedSprite, &disabledSprite};
  const Color* colours[] = {&normalColour, &hoverColour, &pressedColour, &disabledColour};
  auto index = static_cast<std::size_t>(state);

  if (auto sprite = base::Ptr<Sprite>(dynamic_cast<Sprite*>(target.Get()))) {
    // A sprite other than the one shown last was set by other code and becomes the own one: if "b"
    // is shown while pressed and code sets "c" meanwhile, "c" stays after the release when
    // normalSprite is empty.
    if (m_shownSprite.empty() || sprite->SpriteName() != m_shownSprite) m_ownSprite = sprite->SpriteName();
    m_shownSprite = *sprites[index];
    std::string name = m_shownSprite.empty() ? m_ownSprite : m_shownSprite;
    if (sprite->SpriteName() != name) sprite->SetSpriteName(name);
  }
  if (m_shownColour == kKeep || !(target->Colour() == m_shownColour)) m_ownColour = target->Colour();
  m_shownColour = *colours[index];
  Color colour = m_shownColour == kKeep ? m_ownColour : m_shownColour;
  if (!(target->Colour() == colour)) target->SetColour(colour);
}

void PressScale::Pressed(bool down) {
  if (!down) return Release();
  auto growing = object->Get<TweenScale>();
  bool back = growing && growing->Running() && growing->to == m_normal;  // still growing back after the previous tap
  // Measured in mid-growth, say at 0.97 of the size, the scale would become the new normal, and
  // quick taps would shrink the object bit by bit.
  if (!m_down && !back) m_normal = object->LocalScale();
  m_down = true;
  Tween::Scale(object, seconds, m_normal * pressed);
}
void PressScale::Release() {
  // PressLost may come before Pressed(false); the flag lets just the first of them start the
  // tween.
  if (std::exchange(m_down, false)) Tween::Scale(object, seconds, m_normal);
}
void PressScale::Disabled() {
  if (std::exchange(m_down, false)) Tween::Scale(object, 0, m_normal);
}

DESCRIBE(Button) {
  type.Member("click", &T::clickOperation).Member("target", &T::target);
  type.Member("normalSprite", &T::normalSprite).Member("hoverSprite", &T::hoverSprite);
  type.Member("pressedSprite", &T::pressedSprite).Member("disabledSprite", &T::disabledSprite);
  type.Member("normalColour", &T::normalColour).Member("hoverColour", &T::hoverColour);
  type.Member("pressedColour", &T::pressedColour).Member("disabledColour", &T::disabledColour);
}
COMPONENT(PressScale, pressed, seconds)

}  // namespace engine
