#pragma once
#include <map>
#include <string>
#include <vector>

// What the updater has read of its files.
namespace Config {

extern bool mbVerifyVersion;  // a version that is still being examined
extern std::vector<std::map<std::string, std::string>> mDictServerList;  // the attributes of each server

std::string GetUpdaterConfig(const std::string& key, const std::string& attribute);  // "" when there is none
std::string GetVersionUseage();

}  // namespace Config
