/*
 * Fills the labels of a plate and slides it between two places. Created collects the labels once,
 * and the other methods pick them by name: those with "key" in it hold captions, those ending in
 * "value" hold numbers.
 */
#include "ui/ui_object_stat.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"

COMPONENT(UIObject_Stat, hidePos, showPos)

void UIObject_Stat::Created() {
  labels = UI::GetUIElement<Label>(object);
  UpdateKeyLabel();
}
// Captions are named after the key of their text: "ATKkey" shows the label "ATK".
void UIObject_Stat::UpdateKeyLabel() {
  for (auto& [name, label] : labels) {
    if (name.find("key") == name.npos) continue;
    std::string text(TEXT::LABEL(Replace(name, "key", "")));
    if (!text.empty()) label->SetText(text);
  }
}
void UIObject_Stat::UpdateValueLabel(const Values& v) {
  auto show = [&](std::string_view name, const std::string& text) {
    if (auto& label = labels[name]) label->SetText(text);
  };
  show("ATKvalue", Format("{0}-{1}", v.attackMin, v.attackMax));
  show("DEFvalue", ToText(v.armor));
  show("MaxHPvalue", ToText(v.hp_max));
  show("RHPvalue", ToText(v.hp_gen));
  // An attack_speed of 800 shows as 1.25: a thousand divided by it, with two decimals.
  show("ASPDvalue", Format("{0:f2}", Div(1000.0f, static_cast<float>(v.attack_speed))));
}
void UIObject_Stat::Show(const Values& values) {
  UpdateValueLabel(values);
  // isShow starts as true, so a first Show sets the values but does not slide.
  if (!isShow) Tween::Position(object, 0.3f, showPos);
  isShow = true;
}
void UIObject_Stat::Hide() {
  if (isShow) Tween::Position(object, 0.3f, hidePos);
  isShow = false;
}
