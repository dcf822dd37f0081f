#pragma once
#include <string>

#include "base/callback.h"
#include "engine/core/component.h"

namespace engine {
class Object;

// The event of a widget, with what its template names as handler. That one stands at the head of the list; replacing
// the list drops it.
class WidgetEvent : public base::Signal<base::Ptr<Object>> {
 public:
  using Signal::operator=;
  // Runs the operation of that name on the widget's object or the nearest one above that has it.
  void BindOperation(Component& widget, const std::string& name);
};

}  // namespace engine
