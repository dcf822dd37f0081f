#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "resources/version_asset_data.h"

// What the launcher and the updater work with: folders, addresses, versions, the words of their screen, and the readers
// of their files.
namespace Config {

// --- Folders and roots
std::string GetPersistentPath();
extern std::string mstrArchiveRootPath;    // of the downloaded archives and their list
extern std::string mstrSourceResRootPath;  // the address that archives are downloaded from
extern std::string mstrStreamSuffix;
extern std::string mstrPreSuffix;  // in front of local files
std::string GetStreamRootPath();   // the address of the files that came with the program

// --- Versions
extern std::string mstrStreamVersion;  // of the resources that came with the program
extern std::string mstrVersionRemote;
extern std::string mstrVersionUseage;  // marks the servers of a version under review
extern bool mbVerifyVersion;           // a version that is still under review
extern int miLocalNumberVersion;
extern std::string version;
void ParseLocalVersion(std::string_view str);
void SetRemoteVersion(std::string_view strValue);
bool IsRemoteVersionCorrect();  // true only when the server names none

// --- Addresses: "VersionAddr", "ResXMLAddr", "ServerAddr" and "ResAddr"
struct GameAddress {
  std::string strID, strName, strDomainAddress, strIPAddress;  // without a scheme
};
void SetUpdaterAddress(std::string_view text);
const GameAddress* GetUpdaterAddress(std::string_view key);  // null for an unknown one

// --- Words of the updater's screen
void SetWordsInfo(std::string_view strWords);           // key=word|key=word
std::string GetUdpateLangage(std::string_view strKey);  // the key itself when there is no word

// --- Lists
bool HasResources(std::string_view xmlString);  // whether a text is a resource list at all, even an empty one
bool HasServers(std::string_view xmlString);
// Throws at a size that is no number. Entries that would lie outside the archive root are left out and logged.
ResourceList ParserResVersionList(std::string_view xmlString);
std::string GetAssetName(std::string_view id, std::string_view path);
std::string ResourceListText(const ResourceList& list);  // what ParserResVersionList reads
void ParserServerList(std::string_view xmlString);       // into the ServerManager

// --- Settings of the channel, from files that a channel may bring along
struct PushServerInfo {
  std::string strServerID, strServerName, strServerIP, strServerPort, strApiKey;
};
using Attributes = std::map<std::string, std::string>;
extern std::string channelName, Appstore, payCallBackURL, ClientInstallUrl, strNoticeName;
extern bool bAppStore;
extern std::vector<Attributes> mDictServerList;

struct StoredPrefs {
  std::string useraccount, username, serverid, gameid, appstoreUrl;
};

inline constexpr int mQueueWaitTime = 5;
extern std::string mstrMacAddress, mstrServerNotice, mstrShopData;

// --- nothing in the game calls these
inline std::string GetVersionUseage() { return mstrVersionUseage; }
std::string GetUpdaterConfig(const std::string& strKey, const std::string& strName);  // "" when there is none
std::string GetStreamAssetsPath(const std::string& kAssetPath);
void SetLocalNumberVersion(std::string_view strLocalNumberVersion);
void SetCustomInfoList(std::string_view xmlString);
std::string GetCustomValue(std::string_view strKey);  // "accessID", "appid", … "" when it isn't given
void SetPushServerList(std::string_view xmlString);
const PushServerInfo* GetPushServer();  // any of them, or null
void SetServerList(std::string_view xmlString);
void SetUpdateGuideInfo(std::string_view xmlString);
StoredPrefs GetStoredPrefs();
void SaveStoredPrefs(const StoredPrefs& prefs);

}  // namespace Config
