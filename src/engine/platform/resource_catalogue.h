#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/resource.h"

namespace engine::Resource {

// Knows of resources whose sources are not open yet. Paths have no extension.
class Catalogue {
 public:
  virtual ~Catalogue() = default;
  virtual void OpenSourceOf(std::string_view path) = 0;
  virtual std::vector<std::string> Paths(std::string_view folder) const = 0;
};

// From now on every look-up of the calling thread asks the catalogue first. What is loaded, or missing, is then kept
// until LetGo, also while nobody else holds it.
void UseCatalogue(Catalogue& catalogue);
std::vector<std::string> Catalogued(std::string_view folder);
void KeepUntilLetGo(base::Shared<Asset> asset);  // one that was not loaded by its path
void LetGo();

}  // namespace engine::Resource
