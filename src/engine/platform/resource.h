#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "base/ref.h"

namespace engine {

// Assets are loaded by path and shared: textures, materials, sounds, fonts, …
class Asset : public base::Tracked {
 public:
  virtual ~Asset() = default;
  std::string path;  // as asked for, without extension
  std::string_view Name() const { return std::string_view(path).substr(path.rfind('/') + 1); }
};

class TextAsset final : public Asset {
 public:
  std::string text;
};

// Game resources by path without extension: "UI/Common/Window", "Sound/BGM/Town". They come from the open archives and
// from the content folders; the one added last is searched first.
namespace Resource {
base::Shared<Asset> LoadAsset(std::string_view path, const std::type_info& kind);

// Null when missing or of another kind. The same path gives the same object while anyone holds it.
template <class T>
base::Shared<T> Load(std::string_view path) {
  auto asset = LoadAsset(path, typeid(T));
  return base::Shared<T>(static_cast<T*>(asset.Get()));
}

// A file with its extension: "XML/Client/Item.xml". Safe to call from any thread.
bool Exists(std::string_view file);
bool Read(std::string_view file, std::string& bytes);
std::vector<std::string> Files(std::string_view folder);         // paths below it, sorted, with extension
bool IsKind(std::string_view file, const std::type_info& kind);  // by its extension
// Everything of one kind below a folder.
template <class T>
std::vector<base::Shared<T>> LoadAll(std::string_view folder) {
  std::vector<base::Shared<T>> all;
  for (auto& file : Files(folder))
    if (IsKind(file, typeid(T)))
      if (auto asset = Load<T>(std::string_view(file).substr(0, file.rfind('.')))) all.push_back(std::move(asset));
  return all;
}

// A place where files are found.
class Source {
 public:
  virtual ~Source() = default;
  virtual bool Exists(std::string_view file) const = 0;
  virtual bool Read(std::string_view file, std::string& bytes) const = 0;
  virtual std::vector<std::string> Files(std::string_view folder) const = 0;
};
void AddSource(std::shared_ptr<Source> source);
void RemoveSource(const std::shared_ptr<Source>& source);
int Changes();  // counts added and removed sources: a missing file may be there now
std::shared_ptr<Source> AddFolder(std::string folder);
// Adds the files beside the program, and the project's own when it runs from a build folder.
void AddShippedContent();
}  // namespace Resource

// Makes one kind of asset from a file's bytes. At static initialisation:
//   static const AssetLoader texture(typeid(Texture), {".png", ".jpg"}, LoadTexture);
// The function may take the bytes. It returns null for damaged ones; the loader then logs the file and what() of an
// exception.
struct AssetLoader {
  using Make = std::function<base::Shared<Asset>(std::string& bytes, const std::string& file)>;
  AssetLoader(const std::type_info& kind, std::vector<std::string> extensions, Make make);
};

// Fields of templates name their assets by path.
template <std::derived_from<Asset> T>
bool Parse(std::string_view path, base::Shared<T>& out) {
  out = Resource::Load<T>(path);
  return out != nullptr;
}

}  // namespace engine
