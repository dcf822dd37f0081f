#pragma once
#include <iosfwd>
#include <optional>
#include <string>
#include <string_view>

#include "resources/version_asset_data.h"

// Files of the updater, and their digests: 32 upper-case hexadecimal digits, as the resource lists give them.
namespace AssetFileUtils {

bool DeleteAsset(const std::string& strFilePath);                          // false when there is no such file
bool WriteLocalAsset(const std::string& strPath, std::string_view bytes);  // replaces it, with its folders

std::string GetMd5(std::string_view bytes);
std::string GetMd5(std::istream& file);           // from its position to its end
std::string GetFileMd5(const std::string& path);  // "" when there is no such file
std::string GetTextMd5(std::string_view text);    // in lower case

// "localRes.xml" lists the archives that were unpacked and checked, so that they needn't be read again. An archive
// leaves the list before its file changes.
std::optional<ResourceList> GetLocalRes();  // empty when the file is missing or damaged
void WriteLocalRes(const ResourceList& list);

std::string GetArchivePath(std::string_view id, std::string_view path);  // the file of an archive

// --- nothing in the game calls this
void WriteFile(const std::string& filePath, std::string_view data);  // throws when it can't

}  // namespace AssetFileUtils
