#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/date_time.h"

namespace engine {

// The folders that belong to the program.
namespace Folders {
const std::string& Data();                                           // kept
const std::string& Cache();                                          // the system may empty it
const std::string& Package();                                        // what was installed with the program
void Use(std::string data, std::string cache, std::string package);  // for tests, before anything is read
}  // namespace Folders

// Files by full path. Safe to call from any thread.
namespace Files {
bool Exists(const std::string& path);
base::DateTime LastWrite(const std::string& path);                  // none when it is missing
std::string Read(const std::string& path);                          // "" when it is missing
bool Write(const std::string& path, std::string_view bytes);        // creates or replaces it, with its folders
bool WriteSafely(const std::string& path, std::string_view bytes);  // after a crash the old or the new bytes are there
bool Rename(const std::string& from, const std::string& to);
bool Delete(const std::string& path);
bool MakeFolder(const std::string& path);                  // with its parents
std::vector<std::string> List(const std::string& folder);  // full paths of the files in it, sorted
}  // namespace Files

// Small values that are kept from run to run. Saved at the end of the program, and when Save() is called.
namespace Store {
bool Has(std::string_view key);
int GetInt(std::string_view key, int otherwise = 0);
std::string GetText(std::string_view key, std::string_view otherwise = "");
void SetInt(std::string_view key, int value);
void SetText(std::string_view key, std::string_view value);
void Delete(std::string_view key);
void Save();
}  // namespace Store

}  // namespace engine
