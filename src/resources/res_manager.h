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
// tables.h. The game loads all assets with Resource::Load, which calls this, as the preload lists do.
namespace ResManager {

// Call this once the tables are there: from then on all look-ups by path come here, also for templates.
void ServeAllLookUps();

Shared<Asset> ResLoad(std::string_view path, const std::type_info& kind);  // or null
template <class T>
Shared<T> ResLoad(std::string_view path) {
  return Shared<T>(static_cast<T*>(ResLoad(path, typeid(T)).Get()));
}
void ResLoadTemplate(const std::string& path);  // loads it ahead, so that making objects of it takes no time
// Reads the archive behind a path on another thread, so that the frame that first needs it needn't. Null when there is
// nothing to read; throws when the archive's file is missing.
std::shared_ptr<Operation> ReadAhead(std::string_view path);

struct TextFile {
  std::string name, text;
};
std::vector<TextFile> ResLoadXML(std::string_view path);  // every text whose path holds this one

void UnLoadRes();    // at the end of a scene: forgets the assets and frees unused ones
void UnloadAsset();  // behind the loading screen: closes archives that aren't always needed

// --- archives, by name: "Resource/" + the archive's path in the tables. The updater has put their files in place.
std::shared_ptr<Archive> LoadBundle(const std::string& name);                 // null without its file
std::shared_ptr<Archive> GetBundleLoaded(std::string_view name);              // or null
void AddAssetRef(const std::string& name, std::shared_ptr<Archive> archive);  // unless one of that name is open
void loadBaseArchive();                                                       // what all scenes share

// For code that loads over several frames.
struct ArchiveLoad : Operation {
  std::shared_ptr<Archive> archive;  // when it is done; null for a damaged file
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
