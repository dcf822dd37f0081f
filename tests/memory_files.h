/*
 * Serves resources from a map of paths to contents instead of the disk.
 */
#pragma once
#include <map>
#include <string>

#include "engine/platform/resource.h"

// Files that stand in the test itself.
class MemoryFiles final : public Resource::Source {
 public:
  // The transparent comparison lets a string_view be looked up without building a string.
  std::map<std::string, std::string, std::less<>> files;
  bool Exists(std::string_view file) const override { return files.contains(file); }
  bool Read(std::string_view file, std::string& bytes) const override {
    auto it = files.find(file);
    if (it == files.end()) return false;
    bytes = it->second;
    return true;
  }
  // The folder is a plain prefix: "a/b" also finds "a/bc.txt".
  std::vector<std::string> Files(std::string_view folder) const override {
    std::vector<std::string> found;
    for (auto& [file, text] : files)
      if (file.starts_with(folder)) found.push_back(file);
    return found;
  }
};
