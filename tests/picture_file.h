#pragma once
#include "engine/platform/resource.h"
#include "engine/platform/window.h"

inline std::filesystem::path ProgramFolder() { return std::filesystem::read_symlink("/proc/self/exe").parent_path(); }
// Into pictures/ beside the program, to be looked at.
inline Shared<Texture> SavePicture(const std::string& name) {
  std::filesystem::create_directories(ProgramFolder() / "pictures");
  Window::SavePicture((ProgramFolder() / "pictures" / (name + ".png")).string());
  return Window::Picture();
}
