#pragma once
#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/templates/template.h"

namespace engine {

base::Ptr<Object> CopyTree(const Object& from, base::Ptr<Object> parent, std::string name, InstanceOptions options);
// Into a template that is being built: nothing of it is created.
void CopyValues(const Object& from, Object& parent);

}  // namespace engine
