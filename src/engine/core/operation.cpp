#include "engine/core/operation.h"

#include "base/log.h"
#include "engine/core/describe.h"

namespace engine {

void WidgetEvent::BindOperation(Component& widget, const std::string& name) {
  if (name.empty()) return;
  std::vector<base::Ref<Object>> homes;  // its ancestors now; they still count while it is lifted onto another screen
  for (auto o = widget.object; o; o = o->Parent()) homes.push_back(o);
  *this += base::Bind(&widget, [name, homes](base::Ptr<Object> object) {
    for (const auto& home : homes)
      for (base::Ptr<Object> o = home; o; o = o->Parent())
        if (Call(o, name, object.Get())) return;
    base::LogError("\"" + object->name + "\" calls \"" + name + "\", which nothing above it has");
  });
}

}  // namespace engine
