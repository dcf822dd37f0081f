#include "engine/core/operation.h"

#include "base/log.h"
#include "engine/core/describe.h"

namespace engine {

void WidgetEvent::BindOperation(Component& widget, const std::string& name) {
  if (name.empty()) return;
  *this += base::Bind(&widget, [name](base::Ptr<Object> object) {
    for (auto o = object; o; o = o->Parent())
      if (Call(o, name, object.Get())) return;
    base::LogError("\"" + object->name + "\" calls \"" + name + "\", which nothing above it has");
  });
}

}  // namespace engine
