/*
 * A path is looked up in the table "AllResource", which names the archive that holds it; the
 * archive is opened, after what it depends on, and the asset is read from it. Paths without an
 * archive go to the engine's own resources. Two caches remember assets by type and path, and a
 * third map holds the open archives. They are emptied separately: UnLoadRes forgets assets but
 * leaves archives open, and UnloadAsset closes archives. None of these maps has a lock, so only
 * the plain reading of a file is given to another thread.
 */
#include "resources/res_manager.h"

#include <future>
#include <set>

#include "app/log_system.h"
#include "app/steps.h"
#include "base/log.h"
#include "config/data_list_manager.h"
#include "engine/platform/archive.h"
#include "engine/platform/resource_catalogue.h"
#include "engine/platform/storage.h"
#include "engine/templates/template.h"
#include "engine/templates/template_index.h"

namespace ResManager {
namespace {
constexpr const char* kRoot = "Resource/";
constexpr const char* kSharedScreens = "Resource/UI/uid009438334e9f8797e9dfd0dbcf54e0d";

using Key = std::pair<std::type_index, std::string>;
// The type belongs to the key, so one path can be held as a texture and as a text side by side.
std::map<Key, Shared<Asset>> mRefData;  // null for a missing asset
std::map<Key, std::vector<Shared<Asset>>> mRefDatas;
// The keys carry the prefix "Resource/" but no file ending, just as LoadBundle takes them.
OrderedMap<std::string, std::shared_ptr<Archive>> mAssetList;

Ptr<const DataList> AllResource() { return DataListManager::inst.GetDataList("AllResource"); }
std::string FileOf(const std::string& name) { return Folders::Data() + "/" + name + ".orvel"; }

// Archives may need others, and those others again. The one at the end of the chain holds what they share.
void LoadDepandsAsset(std::string bundlePath) {
  std::set<std::string> passed;  // a faulty table must not cause an endless loop
  // Only the last archive of the chain is opened: if a needs b and b needs c, starting at a opens
  // c alone. In a ring of a and b the second visit to a ends the loop, and a is opened.
  while (passed.insert(bundlePath).second) {
    std::string next = DataListManager::inst.GetData("AssetDepands", bundlePath).GetString("depands");
    if (next.empty()) break;
    bundlePath = std::move(next);
  }
  LoadBundle(kRoot + bundlePath);
}
// The dependency is opened first, then the archive itself. Null means that the archive has no file
// or could not be opened.
std::shared_ptr<Archive> OpenFor(Row resource) {
  std::string bundlePath = resource.GetString("bundlePath");
  if (Row row = DataListManager::inst.GetData("AssetDepands", bundlePath)) LoadDepandsAsset(row.GetString("depands"));
  return LoadBundle(kRoot + bundlePath);
}
// Null when the path came with the program.
std::shared_ptr<Archive> OpenArchiveOf(std::string_view path) {
  auto all = AllResource();
  if (!all || !all->Get(path)) return nullptr;
  // An open archive is returned at once, which spares most look-ups the walk over the whole table
  // below.
  if (auto open = GetBundleLoaded(kRoot + all->Get(path).GetString("bundlePath"))) return open;
  // The first row whose archive can be opened wins. If none can, the result is null and callers
  // fall back on what came with the program.
  for (Row row : *all)  // a path may stand there more than once
    if (row.Get("name") == path)
      if (auto archive = OpenFor(row)) return archive;
  return nullptr;
}
// The file is read on another thread; opening it changes what all look-ups find, so that happens here.
struct PendingArchive final : ArchiveLoad {
  std::string file;
  std::future<std::string> bytes;
  // Whoever waits has to keep asking, because the archive is opened inside this call once the
  // bytes are there. Taking them with get() makes the future invalid, so later calls return true
  // at the first line and don't open it again. An exception from the reading thread comes out here
  // too.
  bool Done() const override {
    if (!bytes.valid()) return true;
    if (bytes.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    // Done is const in the base, yet finishing changes the object; LoadBundleAsync makes it
    // non-const, which the cast relies on.
    auto* self = const_cast<PendingArchive*>(this);
    self->archive = Archive::Open(self->bytes.get(), file);
    return true;
  }
};
// Puts the archive into the list of open ones as soon as Done finds it loaded. If LoadBundle was
// quicker, AddAssetRef keeps the one that is there, so asking repeatedly changes nothing.
struct EarlyArchive final : Operation {
  std::string name;
  std::shared_ptr<ArchiveLoad> load;
  bool Done() const override {
    if (!load->Done()) return false;
    if (load->archive) AddAssetRef(name, load->archive);
    return true;
  }
};
struct LoadedAsset final : AssetLoad {
  bool Done() const override { return true; }
};
class ArchiveCatalogue final : public Resource::Catalogue {
  void OpenSourceOf(std::string_view path) override {
    // Tables are read from their archives by name, and this look-up may need one itself.
    if (path.starts_with("XML/")) return;
    // "Scene/City" opens the archive listed for "Zone/City" and then goes on to try "Scene/City"
    // itself.
    if (path.starts_with("Scene/")) OpenArchiveOf("Zone/" + std::string(GetResLastPath(path)));  // as zones are listed
    OpenArchiveOf(path);
  }
  // This compares plain prefixes, so "UI/Ic" also finds "UI/Icon/hp", and a path listed twice
  // comes out twice.
  std::vector<std::string> Paths(std::string_view folder) const override {
    std::vector<std::string> paths;
    if (auto all = AllResource())
      for (Row row : *all)
        if (row.Get("name").starts_with(folder)) paths.push_back(row.GetString("name"));
    return paths;
  }
};
}  // namespace

// The tables have to be parsed before this, as the catalogue reads "AllResource". Emptying the
// caches also drops the nulls remembered for paths that had no archive until now.
void ServeAllLookUps() {
  static ArchiveCatalogue catalogue;
  Resource::UseCatalogue(catalogue);
  UnLoadRes();  // drops what was read before the update
}

// "UI/Icon/hp" gives "hp"; without a slash npos + 1 is 0 and the whole path comes back. The result
// points into the argument and must not outlive it.
std::string_view GetResLastPath(std::string_view path) { return path.substr(path.rfind('/') + 1); }

// --- assets

Shared<Asset> ResLoad(std::string_view path, const std::type_info& kind) {
  Key key(kind, path);
  // A remembered null is returned as well, so a missing asset is searched for, and warned about,
  // once until UnLoadRes.
  if (auto it = mRefData.find(key); it != mRefData.end()) return it->second;
  Shared<Asset> asset;
  if (auto archive = OpenArchiveOf(path)) {
    // Once an archive is found it alone decides: if the asset isn't in it, the program's own
    // resources are not tried.
    asset = archive->LoadAsset(GetResLastPath(path), kind);
    if (!asset) LogWarning("~~~~~ResLoad:" + std::string(GetResLastPath(path)));
  } else {
    asset = Resource::LoadAsset(path, kind);
  }
  return mRefData[key] = asset;
}
void ResLoadTemplate(const std::string& path) {
  OpenArchiveOf(path);
  TemplateOf(path);
}
// Opens nothing by itself: the caller has to ask the returned operation until it is done, and only
// then does the archive join the open ones.
std::shared_ptr<Operation> ReadAhead(std::string_view path) {
  const std::string bundlePath = DataListManager::inst.GetData("AllResource", path).GetString("bundlePath");
  if (bundlePath.empty() || GetBundleLoaded(kRoot + bundlePath)) return nullptr;
  auto early = std::make_shared<EarlyArchive>();
  early->name = kRoot + bundlePath;
  early->load = ResLoadAssetAsync(bundlePath);
  return early;
}

std::vector<Shared<Asset>> ResLoadAll(std::string_view path, const std::type_info& kind) {
  Key key(kind, path);
  if (auto it = mRefDatas.find(key); it != mRefDatas.end()) return it->second;
  auto archive = OpenArchiveOf(path);
  std::vector<Shared<Asset>> assets;
  // With an archive this covers all its files, whatever folder the path names; without one, the
  // files of the folder.
  for (auto& file : archive ? archive->Files("") : Resource::Files(path)) {
    if (!Resource::IsKind(file, kind)) continue;
    // LoadAsset takes paths without their ending, so "UI/Icon/hp.png" is asked for as
    // "UI/Icon/hp".
    if (auto asset = Resource::LoadAsset(std::string_view(file).substr(0, file.rfind('.')), kind))
      assets.push_back(asset);
  }
  return mRefDatas[key] = assets;
}

std::vector<TextFile> ResLoadXML(std::string_view path) {
  std::vector<TextFile> files;
  if (auto all = AllResource())
    for (Row row : *all) {
      // The path may stand anywhere in the name, not just at its start.
      if (row.Get("name").find(path) == std::string_view::npos) continue;
      auto archive = LoadBundle(kRoot + row.GetString("bundlePath"));
      std::string name(GetResLastPath(row.Get("name")));
      if (auto text = archive ? archive->Load<TextAsset>(name) : nullptr) files.push_back({name, text->text});
    }
  // One text from an archive is enough to leave out all that came with the program; the two
  // sources are never mixed.
  if (!files.empty()) return files;
  for (auto& file : Resource::Files(path)) {
    std::string text;
    if (!Resource::IsKind(file, typeid(TextAsset)) || !Resource::Read(file, text)) continue;
    // Cut to the bare name, so that callers get the same form from both sources.
    std::string_view name = GetResLastPath(file);
    files.push_back({std::string(name.substr(0, name.rfind('.'))), std::move(text)});
  }
  return files;
}

// The caches go first, because an asset they still hold would count as used when the engine lets
// go of the rest.
void UnLoadRes() {
  mRefData.clear();
  mRefDatas.clear();
  Resource::LetGo();
  ForgetTemplates();
}
// Null stands both for a path never asked for and for one that was found missing.
Shared<Asset> CheckExist(std::string_view path, const std::type_info& kind) {
  auto it = mRefData.find(Key(kind, path));
  return it == mRefData.end() ? nullptr : it->second;
}
void AddAssetData(std::string_view path, Shared<Asset> asset) {
  if (!asset) return;
  const Asset& kind = *asset;
  // An entry that exists already stays, even a null one.
  mRefData.try_emplace(Key(typeid(kind), path), asset);
}

// --- archives

std::shared_ptr<Archive> GetBundleLoaded(std::string_view name) {
  auto* archive = mAssetList.Find(name);
  return archive ? *archive : nullptr;
}
void AddAssetRef(const std::string& name, std::shared_ptr<Archive> archive) {
  if (!mAssetList.Contains(name)) mAssetList.Set(name, std::move(archive));
}
std::shared_ptr<Archive> LoadBundle(const std::string& name) {
  if (auto archive = GetBundleLoaded(name)) return archive;
  if (!Files::Exists(FileOf(name))) return nullptr;
  // A file that can't be opened as an archive isn't remembered, so the next call reads it again.
  auto archive = Archive::Open(Files::Read(FileOf(name)), FileOf(name));
  if (archive) AddAssetRef(name, archive);
  return archive;
}
std::shared_ptr<Archive> LoadBundleSync(const std::string& name) {
  LogSystem::Log("load uri ", FileOf(name));
  if (auto archive = LoadBundle(name)) return archive;
  throw std::runtime_error("there is no archive " + name);
}
// This neither looks for an open archive of that name nor adds the new one to the list; the caller
// does that with AddAssetRef, as EarlyArchive does.
std::shared_ptr<ArchiveLoad> LoadBundleAsync(const std::string& name) {
  if (!Files::Exists(FileOf(name))) throw std::runtime_error("there is no archive " + name);
  auto load = std::make_shared<PendingArchive>();
  load->file = FileOf(name);
  // std::async copies the file name, so the thread doesn't touch the load object. Dropping the
  // last owner of the load before the read has ended blocks until it has.
  load->bytes = std::async(std::launch::async, Files::Read, load->file);
  return load;
}
std::shared_ptr<ArchiveLoad> ResLoadAssetAsync(const std::string& bundlePath) {
  return LoadBundleAsync(kRoot + bundlePath);
}
std::shared_ptr<AssetLoad> ResLoadAsync(std::shared_ptr<Archive> archive, std::string name,
                                        const std::type_info& kind) {
  // The asset is loaded right here on the calling thread; only the form is that of an operation.
  auto load = std::make_shared<LoadedAsset>();
  load->asset = archive->LoadAsset(name, kind);
  return load;
}
Shared<Asset> ResLoadByBundle(const Archive& archive, std::string_view name, const std::type_info& kind) {
  return archive.LoadAsset(name, kind);
}
std::string GetAssetPath(std::string_view path) {
  Row row = DataListManager::inst.GetData("AllResource", path);
  if (row) OpenFor(row);
  return row.GetString("bundlePath");
}

void loadBaseArchive() {
  for (std::string folder : {"Resource/Shader", "Resource/PcBase", "Resource/Sound"})
    for (auto& file : Files::List(Folders::Data() + "/" + folder)) {
      auto name = GetResLastPath(file);
      // "bgm.orvel" in "Resource/Sound" is opened as "Resource/Sound/bgm".
      if (name.ends_with(".orvel")) LoadBundle(folder + "/" + std::string(name.substr(0, name.rfind('.'))));
    }
  LoadBundle(kSharedScreens);
}

void UnloadAsset() {
  // Parts of names, matched anywhere: "Sound/" keeps "Resource/Sound/bgm" open.
  static constexpr const char* kKept[] = {
      "_anim", "PcBase/", "Sound/", "Shader/", kSharedScreens, "Resource/UI/icon02ef5e8e8b0791c10c1f2268e340f230"};
  // Names are collected first, since removing entries while walking the map would disturb the
  // loop.
  std::vector<std::string> closing;
  for (auto& [name, archive] : mAssetList) {
    auto holds = [&](const char* part) { return name.find(part) != name.npos; };
    if (archive && std::none_of(std::begin(kKept), std::end(kKept), holds)) closing.push_back(name);
  }
  for (auto& name : closing) {
    // Close comes before Remove because others may still share the archive; dropping this
    // reference alone wouldn't close it.
    mAssetList.At(name)->Close();
    mAssetList.Remove(name);
  }
  RunSteps(Moment::AssetsClosed);
}

}  // namespace ResManager
