/*
 * Changes how a part of a screen looks and whether it can be tapped. SetUsable greys the part
 * through a GreyLook on its object and switches its collider. GreyLook records the widgets before
 * it changes them, so that Lift can give the old look back. SetGold restyles a button beneath that
 * grey.
 */
#include "ui/usable.h"

#include "config/game_constants.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/world/collider.h"
#include "scene/sound.h"

// Plays a sound when its object is tapped, unless the handler plays one.
class ClickSound final : public Component {
 public:
  std::string sound = SOUND_PATH::BtnClick1;

 protected:
  void Clicked() override { SOUND::PlayUnlessOtherSounds(sound); }
};
COMPONENT(ClickSound, sound)

// Remembers how the widgets of a part looked before it turned grey.
class GreyLook final : public Component {
 public:
  void Put() {
    // A second Put would record the grey itself as the look to go back to.
    if (!m_before.empty()) return;
    for (auto& widget : object->AllBelow<Widget>(true)) {
      auto sprite = widget->object->Get<Sprite>();
      if (sprite && sprite->SpriteName() == "red_dot") continue;
      const bool isGround = sprite && sprite->SpriteName().starts_with("btn_");
      // The sprite's name is kept only for a button's ground, which changes its sprite; an empty
      // one means that the widget's colour was changed instead.
      m_before.push_back({widget, widget->Colour(), isGround ? sprite->SpriteName() : ""});
      if (isGround) sprite->SetSpriteName("btn_off");
      else widget->SetColour((widget->object->Get<Label>() ? Quiet : Dull).WithAlpha(widget->Alpha()));
    }
  }
  bool IsPut() const { return !m_before.empty(); }
  void Lift() {
    // The list is emptied in the same step, so IsPut turns false and the next Put records afresh.
    for (auto& [widget, colour, ground] : std::exchange(m_before, {})) {
      if (!widget) continue;
      // Changes that code has made meanwhile stay.
      auto sprite = widget->object->Get<Sprite>();
      if (!ground.empty() && sprite->SpriteName() == "btn_off") sprite->SetSpriteName(ground);
      // Put left each widget its own alpha, so the comparison leaves alpha out.
      const Color now = widget->Colour().WithAlpha(1);
      if (now == Quiet || now == Dull) widget->SetColour(colour.WithAlpha(widget->Alpha()));
    }
  }

 private:
  static constexpr Color Quiet{0.757f, 0.71f, 0.651f}, Dull{0.5f, 0.5f, 0.5f};
  struct Before {
    Ref<Widget> widget;
    Color colour;
    std::string ground;
  };
  std::vector<Before> m_before;
};
COMPONENT(GreyLook)

void UI::SetGrey(RowGroup part, bool grey) {
  if (grey) part.object->GetOrAdd<GreyLook>()->Put();
  else if (auto look = part.object->Get<GreyLook>()) look->Lift();
}

void UI::SetGold(RowGroup button, bool gold) {
  const bool isGrey = button.object->Get<GreyLook>() && button.object->Get<GreyLook>()->IsPut();
  // Lifted first, so that the grey put back at the end records the new sprite and colours, not the
  // former ones.
  SetGrey(button, false);
  button.object->Get<Sprite>()->SetSpriteName(gold ? "btn_gold" : "btn_dark");
  for (Object* part : button.object->Children())
    if (auto caption = part->Get<Label>()) {
      caption->SetColour(gold ? Color{0.302f, 0.22f, 0.176f} : Color{1, 0.937f, 0.863f});
      caption->SetEffect(gold ? TextEffect::None : TextEffect::Shadow);
      caption->SetEffectColour({0.102f, 0.063f, 0.043f});
      caption->SetEffectDistance(2);
    }
  SetGrey(button, isGrey);
}

void UI::SetUsable(RowGroup part, bool usable) {
  SetGrey(part, !usable);
  // A part without a collider of its own changes only its look.
  if (auto collider = part.object->Get<Collider>()) collider->SetEnabled(usable);
}
