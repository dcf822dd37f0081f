/*
 * Works out the program's own folders and wraps the standard file calls. The folder paths live in
 * one shared record, filled on first use from the environment and the running executable; Use()
 * overwrites it. The file functions keep no state between calls and don't consult that record, so
 * callers join the paths themselves.
 */
#include "engine/platform/storage.h"

#include <filesystem>
#include <fstream>

#include "base/file_writer.h"

namespace engine {
namespace fs = std::filesystem;

namespace Folders {
namespace {
struct Paths {
  std::string data, cache, package;
};
// An empty variable counts as unset. With XDG_DATA_HOME=/data the result is /data/vek; without it
// and with HOME=/home/a it is /home/a/.local/share/vek.
std::string Home(const char* variable, const char* below) {
  if (const char* set = std::getenv(variable); set && *set) return std::string(set) + "/vek";
  const char* home = std::getenv("HOME");
  return std::string(home && *home ? home : "/tmp") + "/" + below + "/vek";
}
Paths& All() {
  static Paths paths{Home("XDG_DATA_HOME", ".local/share"), Home("XDG_CACHE_HOME", ".cache"),
                     fs::read_symlink("/proc/self/exe").parent_path().string()};
  return paths;
}
}  // namespace
const std::string& Data() { return All().data; }
const std::string& Cache() { return All().cache; }
const std::string& Package() { return All().package; }
// Assigns into the shared strings, so references handed out earlier show the new paths; no other
// thread may be reading them meanwhile.
void Use(std::string data, std::string cache, std::string package) {
  All() = {std::move(data), std::move(cache), std::move(package)};
}
}  // namespace Folders

namespace Files {
bool Exists(const std::string& path) {
  std::error_code none;
  return fs::is_regular_file(path, none);
}
base::DateTime LastWrite(const std::string& path) {
  std::error_code error;
  auto time = fs::last_write_time(path, error);
  if (error) return {};
  // The file clock may count from another epoch than 1970, hence the conversion.
  auto unixTime = std::chrono::file_clock::to_sys(time).time_since_epoch();
  return base::DateTime::FromUnix(std::chrono::duration<double>(unixTime).count());
}
std::string Read(const std::string& path) {
  std::string bytes;
  if (!Exists(path)) return bytes;
  std::ifstream file(path, std::ios::binary);
  std::error_code unknown;
  // The size only spares reallocations; the loop below decides how much is read.
  if (const auto size = std::filesystem::file_size(path, unknown); !unknown) bytes.reserve(size);
  char piece[16384];
  // A short last piece fails the stream but still counts: 20000 bytes come as 16384, then 3616,
  // then 0, which ends the loop.
  while (file.read(piece, sizeof piece).gcount() > 0)  // to the file's end, even if that has moved meanwhile
    bytes.append(piece, static_cast<std::size_t>(file.gcount()));
  return bytes;
}
bool Write(const std::string& path, std::string_view bytes) {
  base::FileWriter file(path);
  return file.Write(bytes);
}
bool WriteSafely(const std::string& path, std::string_view bytes) { return base::ReplaceFile(path, bytes); }
bool Rename(const std::string& from, const std::string& to) {
  std::error_code error;
  fs::rename(from, to, error);
  return !error;
}
bool Delete(const std::string& path) {
  std::error_code error;
  return fs::remove(path, error) && !error;
}
bool MakeFolder(const std::string& path) {
  std::error_code error;
  // Its result is false for a folder that already exists, so the next line finds the answer.
  fs::create_directories(path, error);
  return fs::is_directory(path, error);
}
std::vector<std::string> List(const std::string& folder) {
  std::vector<std::string> files;
  std::error_code error;
  // A folder that can't be opened gives an empty list; subfolders are neither listed nor entered.
  for (auto& entry : fs::directory_iterator(folder, error))
    if (entry.is_regular_file(error)) files.push_back(entry.path().string());
  std::sort(files.begin(), files.end());
  return files;
}
}  // namespace Files

}  // namespace engine
