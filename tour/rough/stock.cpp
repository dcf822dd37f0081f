// Reading the same files again and again was most of the rough tour's work. Each run is a copy of the first process,
// and finds there what that one holds.
#include "base/log.h"
#include "engine/core/describe.h"
#include "engine/draw/atlas.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource_catalogue.h"
#include "engine/platform/sound.h"
#include "engine/platform/storage.h"
#include "engine/world/model.h"
#include "practice/table.h"
#include "tour/rough/rough.h"

namespace tour {

void LayInStock() {
  static auto& stock = *new std::vector<Shared<Asset>>;
  const auto keep = [](const auto& assets) {
    for (const auto& asset : assets) stock.emplace_back(asset.Get());
  };
  SetConsoleLog(false);
  const std::filesystem::path content = ProjectFolder() / "content";
  const auto own = Resource::AddFolder(content), built = Resource::AddFolder(Folders::Package() + "/content");
  keep(Resource::LoadAll<Model>("Models"));
  keep(Resource::LoadAll<SoundClip>("Sound"));
  const auto atlases = Resource::LoadAll<Atlas>("");
  keep(atlases);
  for (const auto& atlas : atlases)
    for (const AtlasSprite& sprite : atlas->Sprites()) stock.emplace_back(atlas->Page(sprite.page).Get());
  Resource::RemoveSource(built);  // its pictures are those pages
  keep(Resource::LoadAll<Texture>("UI"));
  Resource::RemoveSource(own);
  Resource::LetGo();

  practice::Tables tables(content);
  for (const auto& file : std::filesystem::recursive_directory_iterator(content / "XML")) tables[file.path().stem()];
  for (const std::string& name : ComponentType::Names()) ComponentType::Find(name);  // works out what it inherits
}

}  // namespace tour
