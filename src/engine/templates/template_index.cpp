/*
 * Finds templates by their bare name. TemplatesNamed keeps a map from name to paths and rebuilds
 * it when Resource::Changes() differs from the last listing; FindTemplate falls back on it.
 */
#include "engine/templates/template_index.h"

#include "engine/platform/resource.h"
#include "engine/platform/resource_catalogue.h"
#include "engine/templates/template.h"

namespace engine {

std::vector<std::string> TemplatesNamed(std::string_view name) {
  static std::map<std::string, std::vector<std::string>, std::less<>> paths;
  static int listedAt = -1;
  if (std::exchange(listedAt, Resource::Changes()) != Resource::Changes()) {
    paths.clear();
    auto catalogued = Resource::Catalogued(kFeatureFolders);
    // The set sorts the paths and drops those that both sources list, so front() in FindTemplate
    // is the alphabetically first.
    std::set<std::string> all(catalogued.begin(), catalogued.end());
    for (auto& file : Resource::Files(kFeatureFolders.substr(0, kFeatureFolders.size() - 1)))
      if (file.ends_with(".xml")) all.insert(file.substr(0, file.rfind('.')));
    // "UI/Panel/Shop/Row" is listed under "Row".
    for (auto& path : all) paths[path.substr(path.rfind('/') + 1)].push_back(path);
  }
  auto found = paths.find(name);
  return found == paths.end() ? std::vector<std::string>() : found->second;
}

std::string FindTemplate(std::string_view folder, std::string_view name) {
  std::string plain = std::string(folder) + std::string(name);
  auto elsewhere = TemplatesNamed(name);
  return elsewhere.empty() || HasTemplate(plain) ? plain : elsewhere.front();
}

}  // namespace engine
