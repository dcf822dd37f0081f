#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/resource.h"

namespace engine {

// Many resource files in one. While it is open, Resource, templates and scenes find its files. Assets loaded from it
// remain after it is closed.
//
// The file: "VEKA", the number of entries, then for each the length of its path, the path, its offset and its size (all
// numbers 32 bits, lowest byte first), then the contents.
class Archive final : public Resource::Source, public std::enable_shared_from_this<Archive> {
 public:
  // Null for damaged bytes. The log names them by `file`, the file that they come from.
  static std::shared_ptr<Archive> Open(std::string bytes, std::string_view file = "an archive");
  static std::string Pack(const std::vector<std::pair<std::string, std::string>>& files);  // path, contents
  void Close();

  bool Exists(std::string_view file) const override { return Find(file) != nullptr; }
  bool Read(std::string_view file, std::string& bytes) const override;
  std::vector<std::string> Files(std::string_view folder) const override;

  // These load one asset by its name alone, or all of one kind.
  base::Shared<Asset> LoadAsset(std::string_view name, const std::type_info& kind) const;
  template <class T>
  base::Shared<T> Load(std::string_view name) const {
    return base::Shared<T>(static_cast<T*>(LoadAsset(name, typeid(T)).Get()));
  }
  template <class T>
  std::vector<base::Shared<T>> LoadAll() const {
    std::vector<base::Shared<T>> all;
    for (auto& path : Paths(typeid(T)))
      if (auto asset = Resource::Load<T>(path)) all.push_back(std::move(asset));
    return all;
  }

 private:
  struct Entry {
    std::string_view path, contents;
  };
  const Entry* Find(std::string_view file) const;
  std::string PathOf(std::string_view name) const;                   // without extension
  std::vector<std::string> Paths(const std::type_info& kind) const;  // of that kind's extensions
  std::string m_bytes;
  std::vector<Entry> m_entries;  // sorted by path
};

}  // namespace engine
