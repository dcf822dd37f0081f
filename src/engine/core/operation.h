#pragma once
#include <string>

#include "base/callback.h"
#include "engine/core/component.h"

namespace engine {
class Object;

// A widget's event. The handler that the template names comes first in the list; replacing the list drops it, too.
class WidgetEvent : public base::Signal<base::Ptr<Object>> {
 public:
  using Signal::operator=;
  // Adds a handler: it runs the operation on the widget's object, or on the nearest one above that has it.
  void BindOperation(Component& widget, const std::string& name);
};

}  // namespace engine
