/*
 * Answers template lookups with nothing: HasTemplate is false and TemplateOf null for each path,
 * so Instantiate returns null and never reaches CopyTree.
 */
#include "engine/template.h"

#include "engine/copy.h"

namespace engine {
bool HasTemplate(std::string_view) { return false; }
base::Ptr<const Object> TemplateOf(std::string_view) { return nullptr; }
base::Ptr<Object> Instantiate(std::string_view path, base::Ptr<Object> parent, InstanceOptions options) {
  auto made = TemplateOf(path);
  return made ? CopyTree(*made, parent, std::string(path.substr(path.rfind('/') + 1)) + "(Clone)", options) : nullptr;
}
}  // namespace engine
