#include "engine/core/operation.h"

#include "base/log.h"
#include "engine/core/describe.h"

namespace engine {

void WidgetEvent::BindOperation(Component& widget, const std::string& name) {
  if (name.empty()) return;
  const base::Ref<Object> home =
      widget.object->Parent();  // it still belongs there while it is lifted onto another screen
  *this += base::Bind(&widget, [name, home](base::Ptr<Object> object) {
    for (const base::Ptr<Object> from : {object, base::Ptr<Object>(home)})
      for (auto o = from; o; o = o->Parent())
        if (Call(o, name, object.Get())) return;
    base::LogError("\"" + object->name + "\" calls \"" + name + "\", which nothing above it has");
  });
}

}  // namespace engine
