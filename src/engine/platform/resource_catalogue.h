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

// From now on every look-up on the calling thread goes to the catalogue first. Its result, found or missing, is then
// kept until LetGo, even when nobody else holds it.
void UseCatalogue(Catalogue& catalogue);
std::vector<std::string> Catalogued(std::string_view folder);
void KeepUntilLetGo(base::Shared<Asset> asset);  // for an asset that wasn't loaded by its path
void LetGo();

}  // namespace engine::Resource
