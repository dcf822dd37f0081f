/*
 * Serves files from a map in memory to the engine's resource look-ups. A test fills the map
 * through the reference that Use returns, and may add files after registration, since each
 * question is answered from the map as it is then.
 */
#pragma once
#include "engine/platform/resource.h"

// Resource files that exist only in a test.
class ResourceFiles final : public engine::Resource::Source {
 public:
  std::map<std::string, std::string, std::less<>> files;
  static ResourceFiles& Use() {
    // The engine's shared pointer is the one that remains after this call, so the reference is
    // good for as long as the engine keeps the source.
    auto source = std::make_shared<ResourceFiles>();
    engine::Resource::AddSource(source);
    return *source;
  }
  bool Exists(std::string_view file) const override { return files.contains(file); }
  bool Read(std::string_view file, std::string& bytes) const override {
    auto it = files.find(file);
    if (it != files.end()) bytes = it->second;
    // A missing file gives false and leaves bytes untouched.
    return it != files.end();
  }
  std::vector<std::string> Files(std::string_view folder) const override {
    std::vector<std::string> found;
    for (auto& [file, bytes] : files)
      if (file.starts_with(folder)) found.push_back(file);
    return found;
  }
};
