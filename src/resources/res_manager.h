#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/routine.h"
#include "engine/platform/resource.h"

namespace engine {
class Archive;
}

// Assets by their resource path: from the downloaded archives that the table "AllResource" names, else from what came
// with the program. What was loaded, or was missing, is remembered until the scene ends. The tables are loaded by
// tables.h. The game asks for every asset with Resource::Load; this is what stands behind that and the preload lists.
namespace ResManager {

// Once the tables are there: from then on all of this holds for whatever is looked up by path, be it through
// Resource::Load, by a template or as one.
void ServeAllLookUps();

Shared<Asset> ResLoad(std::string_view path, const std::type_info& kind);  // or none
template <class T>
Shared<T> ResLoad(std::string_view path) {
  return Shared<T>(static_cast<T*>(ResLoad(path, typeid(T)).Get()));
}
void ResLoadTemplate(const std::string& path);  // so that making objects of it takes no time
// Reads the archive behind a path on another thread, which would else happen in the frame that first asks for it. None
// when there is nothing to read; throws when the archive's file is missing.
std::shared_ptr<Operation> ReadAhead(std::string_view path);

struct TextFile {
  std::string name, text;
};
std::vector<TextFile> ResLoadXML(std::string_view path);  // every text whose path holds this one

void UnLoadRes();    // at the end of a scene: forgets the assets; what nobody uses goes
void UnloadAsset();  // behind the loading screen: closes the archives that no scene needs for good

// --- archives, by name: "Resource/" + the archive's path in the tables. The updater has put their files in place.
std::shared_ptr<Archive> LoadBundle(const std::string& name);                 // none without its file
std::shared_ptr<Archive> GetBundleLoaded(std::string_view name);              // or none
void AddAssetRef(const std::string& name, std::shared_ptr<Archive> archive);  // unless one of that name is open
void loadBaseArchive();                                                       // what all scenes share

// For code that loads over several frames.
struct ArchiveLoad : Operation {
  std::shared_ptr<Archive> archive;  // when it is done; none for a damaged file
};
std::shared_ptr<ArchiveLoad> LoadBundleAsync(const std::string& name);  // throws without its file
std::shared_ptr<ArchiveLoad> ResLoadAssetAsync(const std::string& bundlePath);
struct AssetLoad : Operation {
  Shared<Asset> asset;
};

std::string_view GetResLastPath(std::string_view path);

// --- nothing in the game calls these
// All of one kind, of the archive or the folder behind a path.
std::vector<Shared<Asset>> ResLoadAll(std::string_view path, const std::type_info& kind);
std::shared_ptr<Archive> LoadBundleSync(const std::string& name);  // as LoadBundle, but throws
std::shared_ptr<AssetLoad> ResLoadAsync(std::shared_ptr<Archive> archive, std::string name, const std::type_info& kind);
Shared<Asset> ResLoadByBundle(const Archive& archive, std::string_view name, const std::type_info& kind);
std::string GetAssetPath(std::string_view path);  // of its archive, whose dependency is open then; "" without one
Shared<Asset> CheckExist(std::string_view path, const std::type_info& kind);  // when it was loaded in this scene
void AddAssetData(std::string_view path, Shared<Asset> asset);

}  // namespace ResManager
