/*
 * Finds the parts of a template and binds clicks to them, logging a name that fits nothing instead
 * of stopping.
 */
#include "ui/view.h"

#include "base/log.h"
#include "engine/controls/button.h"
#include "engine/controls/events.h"
#include "engine/widgets/sprite.h"
#include "ui/elements.h"

Ptr<Object> View::FindChild(std::string_view path, std::string_view missingComponent) const {
  auto child = object->Find(path);
  // Child() calls a second time, with the component's name, when the object was found but the
  // component wasn't; that call must log although child isn't null.
  if (!child || !missingComponent.empty())
    LogError(object->name + " has no " + std::string(missingComponent.empty() ? "child" : missingComponent) + " \"" +
             std::string(path) + "\"");
  return child;
}

void View::Clicks(std::initializer_list<Click> clicks) {
  auto sprites = UI::GetUIElement<Sprite>(object);
  auto buttons = UI::GetUIElement<Button>(object);
  for (auto& click : clicks) {
    Ptr<Object> touched;
    // A sprite comes before a button with the same key. A name without a match doesn't keep the
    // others from being bound.
    if (click.name.find_first_of("_/") != click.name.npos) touched = object->Find(click.name);
    else if (auto sprite = sprites[click.name]) touched = sprite->object;
    else if (auto button = buttons[click.name]) touched = button->object;
    if (touched) Listen(touched).click = click.For(*this);
    else LogError(object->name + " has no part to click \"" + std::string(click.name) + "\"");
  }
}
