#pragma once
#include <unistd.h>

#include "engine/platform/storage.h"

// An empty folder for one test, which is also the program's data folder meanwhile.
struct TempFolder {
  std::string path = testing::TempDir() + "vek_" + std::to_string(getpid());
  TempFolder() {
    std::filesystem::create_directories(path);
    engine::Folders::Use(path, path, path);
  }
  ~TempFolder() { std::filesystem::remove_all(path); }
};
