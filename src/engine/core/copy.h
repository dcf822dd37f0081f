#pragma once
#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/templates/template.h"

namespace engine {

base::Ptr<Object> CopyTree(const Object& from, base::Ptr<Object> parent, std::string name, InstanceOptions options);
// Copies into a template that is being built: no component's Created is called.
void CopyValues(const Object& from, Object& parent);

}  // namespace engine
