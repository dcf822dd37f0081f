/*
 * Finds files in a list of sources and turns them into assets shared by path and type. A look-up
 * checks the path, lets the thread's catalogue open what it needs, then asks the sources, newest
 * first. LoadAsset builds on this: it picks the maker by type, tries its extensions in turn and
 * remembers what it made. On a thread with a catalogue it also holds each result, found or
 * missing, until LetGo.
 */
#include "engine/platform/resource.h"

#include "base/log.h"
#include "engine/platform/resource_catalogue.h"
#include "engine/platform/storage.h"

namespace engine {
namespace {
namespace fs = std::filesystem;

struct Kind {
  std::vector<std::string> extensions;
  AssetLoader::Make make;
};
// A static inside a function exists from its first use on, so loaders in other files can register
// during static initialisation in whatever order they run.
auto& Kinds() {
  static std::unordered_map<std::type_index, Kind> kinds;
  return kinds;
}

struct Sources {
  std::mutex lock;
  std::vector<std::shared_ptr<Resource::Source>> list;
  std::atomic<int> changes = 0;
  // A copy, so that a slow read doesn't hold the lock.
  auto Newest() {
    std::lock_guard guard(lock);
    // Reversed, so that the source added last is asked first. The shared pointers keep a source
    // alive for a reader even if it is removed meanwhile.
    return std::vector(list.rbegin(), list.rend());
  }
};
Sources& sources() {
  static Sources s;
  return s;
}

// A path must not lead out of its folder, wherever it comes from.
bool Inside(std::string_view file) {
  // An absolute path has to go because joining it to a folder would replace the folder.
  if (file.empty() || file.front() == '/' || file.find('\\') != file.npos || file.find('\0') != file.npos) return false;
  for (auto& part : fs::path(file))
    if (part == "..") return false;
  return true;
}

// Set for each thread separately: look-ups on a thread that never called UseCatalogue go straight
// to the sources.
thread_local Resource::Catalogue* g_catalogue = nullptr;
void OpenSourceOf(std::string_view file) {
  if (g_catalogue) g_catalogue->OpenSourceOf(file.substr(0, file.rfind('.')));
}

using AssetKey = std::pair<std::type_index, std::string>;
struct KeptAssets {
  std::map<AssetKey, base::Shared<Asset>> loaded;
  std::vector<base::Shared<Asset>> others;
  std::map<AssetKey, int> missing;  // with the value of Changes() at that time
};
KeptAssets& kept() {
  static KeptAssets k;
  return k;
}

base::Shared<Asset> Keep(const AssetKey& key, Asset* asset) {
  base::Shared<Asset> shared(asset);
  if (g_catalogue && asset) kept().loaded.try_emplace(key, shared);
  else if (g_catalogue) kept().missing[key] = Resource::Changes();
  return shared;
}

class Folder final : public Resource::Source {
 public:
  explicit Folder(std::string path) : m_path(std::move(path)) {}
  bool Exists(std::string_view file) const override { return Files::Exists((m_path / file).string()); }
  bool Read(std::string_view file, std::string& bytes) const override {
    std::ifstream stream(m_path / file, std::ios::binary);
    std::error_code error;
    auto size = fs::file_size(m_path / file, error);  // fails for folders, too
    if (!stream || error) return false;
    bytes.resize(size);
    stream.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    bytes.resize(static_cast<std::size_t>(stream.gcount()));  // the file may have become shorter meanwhile
    return !stream.bad();
  }
  std::vector<std::string> Files(std::string_view folder) const override {
    std::vector<std::string> found;
    std::error_code none;
    // A folder that can't be opened gives an empty list. Paths are relative to the source's root,
    // not to the folder asked for, so that they can be passed to Read as they are.
    for (auto& entry : fs::recursive_directory_iterator(m_path / folder, none))
      if (entry.is_regular_file(none)) found.push_back(entry.path().lexically_relative(m_path).generic_string());
    return found;
  }

 private:
  fs::path m_path;
};
}  // namespace

AssetLoader::AssetLoader(const std::type_info& kind, std::vector<std::string> extensions, Make make) {
  // Registering a type again replaces its earlier entry.
  Kinds()[kind] = {std::move(extensions), std::move(make)};
}
static const AssetLoader g_text(typeid(TextAsset), {".txt", ".xml", ".json"}, [](const std::string& bytes, auto&) {
  auto asset = base::Make<TextAsset>();
  // Drops the three bytes of a UTF-8 byte order mark, which would otherwise become part of the
  // text.
  asset->text = bytes.starts_with("\xEF\xBB\xBF") ? bytes.substr(3) : bytes;
  return base::Shared<Asset>(asset.Get());
});

namespace Resource {
bool Exists(std::string_view file) {
  if (!Inside(file)) return false;
  OpenSourceOf(file);
  for (auto& source : sources().Newest())
    if (source->Exists(file)) return true;
  return false;
}
bool Read(std::string_view file, std::string& bytes) {
  if (!Inside(file)) return false;
  // Must come before Newest(), whose copy would lack a source opened after it.
  OpenSourceOf(file);
  for (auto& source : sources().Newest())
    if (source->Read(file, bytes)) return true;
  return false;
}
std::vector<std::string> Files(std::string_view folder) {
  std::set<std::string> all;
  // Inside refuses an empty path, but here it means everything. The set sorts, and lists a file
  // that several sources have just once.
  if (folder.empty() || Inside(folder))
    for (auto& source : sources().Newest())
      all.merge([&] {
        auto files = source->Files(folder);
        return std::set<std::string>(files.begin(), files.end());
      }());
  return {all.begin(), all.end()};
}
bool IsKind(std::string_view file, const std::type_info& kind) {
  auto it = Kinds().find(kind);
  return it != Kinds().end() && std::any_of(it->second.extensions.begin(), it->second.extensions.end(),
                                            [&](auto& extension) { return file.ends_with(extension); });
}
void AddSource(std::shared_ptr<Source> source) {
  std::lock_guard guard(sources().lock);
  sources().list.push_back(std::move(source));
  // Makes the remembered misses invalid, so that LoadAsset searches again.
  ++sources().changes;
}
void RemoveSource(const std::shared_ptr<Source>& source) {
  std::lock_guard guard(sources().lock);
  std::erase(sources().list, source);
  ++sources().changes;
}
int Changes() { return sources().changes; }
std::shared_ptr<Source> AddFolder(std::string folder) {
  auto source = std::make_shared<Folder>(std::move(folder));
  AddSource(source);
  return source;
}

// Just the address is kept, so the catalogue must outlive the look-ups of this thread.
void UseCatalogue(Catalogue& catalogue) {
  g_catalogue = &catalogue;
  ++sources().changes;
}
std::vector<std::string> Catalogued(std::string_view folder) {
  return g_catalogue ? g_catalogue->Paths(folder) : std::vector<std::string>();
}
void KeepUntilLetGo(base::Shared<Asset> asset) { kept().others.push_back(std::move(asset)); }
void LetGo() { kept() = {}; }

void AddShippedContent() {
  // When both folders exist, the one beside the program is added last and so wins.
  for (std::string place : {"/../../content", "/content"})
    if (std::error_code error; fs::is_directory(Folders::Package() + place, error))
      AddFolder(Folders::Package() + place);
}

base::Shared<Asset> LoadAsset(std::string_view path, const std::type_info& kind) {
  // These references don't keep an asset alive. Once nobody holds it, the entry reads as null and
  // the next load overwrites it.
  static std::map<AssetKey, base::Ref<Asset>> held;
  if (path.empty()) return nullptr;
  AssetKey key(kind, path);
  // Goes through Keep even when found, so that a thread with a catalogue also holds assets that
  // were loaded before.
  if (auto it = held.find(key); it != held.end() && it->second) return Keep(key, it->second.Get());
  // A miss noted when Changes() was 3 counts until a source is added or removed; at 4 the search
  // runs again.
  if (auto it = kept().missing.find(key); it != kept().missing.end() && it->second == Changes()) return nullptr;
  auto known = Kinds().find(kind);
  if (known == Kinds().end()) return nullptr;
  // The order of extensions is the order of preference. A text asset "a" is looked for as a.txt,
  // then a.xml, then a.json, and the first file that can be read decides: if it is damaged, the
  // others aren't tried.
  for (auto& extension : known->second.extensions) {
    std::string file = key.second + extension, bytes;
    if (!Read(file, bytes)) continue;
    base::Shared<Asset> asset;
    std::string why = "damaged";
    try {
      asset = known->second.make(bytes, file);
    } catch (const std::exception& e) { why = e.what(); }
    if (!asset) {
      base::LogOnce(base::LogLevel::Error, file + ": " + why);
      return Keep(key, nullptr);
    }
    asset->path = key.second;
    held[key] = asset;
    return Keep(key, asset.Get());
  }
  base::LogOnce(base::LogLevel::Warning, "there is no resource \"" + key.second + "\"");
  return Keep(key, nullptr);
}
}  // namespace Resource

}  // namespace engine
