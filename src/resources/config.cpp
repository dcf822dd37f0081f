/*
 * Reads the XML and text files that steer the updater and the login, and keeps most of the results
 * in this namespace's variables; the servers go to ServerManager, and resource lists are returned
 * to the caller. Nearly all the XML readers go through EachChild and differ only in what they do
 * with an element. The Set functions must have run before the matching Get functions find
 * anything, and channelName must be set before SetCustomInfoList, which picks the channel's entry
 * by it.
 */
#include "resources/config.h"

#include "base/list.h"
#include "base/log.h"
#include "base/number.h"
#include "base/random.h"
#include "base/text.h"
#include "engine/platform/http.h"
#include "engine/platform/storage.h"
#include "login/server_manager.h"
#include "resources/xml_parser.h"

namespace Config {

std::string mstrArchiveRootPath, mstrSourceResRootPath;
std::string mstrStreamSuffix = "File://", mstrPreSuffix = "File://";
std::string mstrStreamVersion, mstrVersionRemote, mstrVersionUseage, version;
bool mbVerifyVersion = false;
int miLocalNumberVersion = 1;
std::string channelName, Appstore = "appstore", payCallBackURL, ClientInstallUrl, strNoticeName;
bool bAppStore = false;
std::vector<Attributes> mDictServerList;
std::string mstrMacAddress, mstrServerNotice, mstrShopData;

// std::less<> lets these maps be searched with a string_view without building a string first.
static std::map<std::string, GameAddress, std::less<>> addresses;
static std::map<std::string, std::string, std::less<>> words, customValues;
static std::map<std::string, Attributes, std::less<>> guide;
static List<PushServerInfo> pushServers;

std::string GetPersistentPath() { return Folders::Data(); }
// The form in which Android addresses files inside the installed package.
std::string GetStreamRootPath() { return "jar:file://" + Folders::Package() + "!/assets"; }
std::string GetStreamAssetsPath(const std::string& kAssetPath) { return GetStreamRootPath() + "/" + kAssetPath; }

// Calls the reader with each <child> of the first <root>, or of every one.
enum class Roots { First, All };
// Without such a root the reader isn't called at all, so callers keep their earlier values or
// defaults.
static void EachChild(std::string_view text, const char* root, const char* child, Roots roots, const auto& read) {
  auto document = XMLParser::Parse(text);
  for (auto& element : document->Children(root)) {
    for (auto& one : element->Children(child)) read(*one);
    if (roots == Roots::First) return;
  }
}

static std::string LastVersion(std::string_view text, const char* attribute) {
  std::string last;
  // Each entry overwrites the one before, so the last in the file counts: 1.0 followed by 1.1
  // gives 1.1. Without entries the result is empty.
  EachChild(text, "Versions", "Version", Roots::First, [&](const XMLNode& v) { last = v.Attribute(attribute); });
  return last;
}
void ParseLocalVersion(std::string_view str) { mstrStreamVersion = LastVersion(str, "local"); }
void SetRemoteVersion(std::string_view strValue) { mstrVersionRemote = LastVersion(strValue, "RemoteVer"); }
bool IsRemoteVersionCorrect() { return mstrVersionRemote.empty(); }
void SetLocalNumberVersion(std::string_view text) { miLocalNumberVersion = ToInt(text); }

void SetUpdaterAddress(std::string_view text) {
  EachChild(text, "Addresses", "Address", Roots::First, [](const XMLNode& a) {
    std::string id = a.Attribute("ID");
    // try_emplace keeps the first address when an ID is repeated.
    addresses.try_emplace(id, GameAddress{id, a.Attribute("Name"), a.Attribute("DomainAddr"), a.Attribute("IPAddr")});
  });
}
static const auto* Find(const auto& map, const auto& key) {
  auto it = map.find(key);
  return it == map.end() ? nullptr : &it->second;
}
const GameAddress* GetUpdaterAddress(std::string_view key) { return Find(addresses, key); }

void SetWordsInfo(std::string_view strWords) {
  for (const std::string& item : Split(strWords, "|")) {
    // Line breaks are removed so that each entry may stand on its own line. "start=Go" gives a
    // word; an item that doesn't split into exactly two parts is skipped.
    auto parts = Split(Replace(item, "\r\n", ""), "=");
    if (parts.size() == 2) words[parts[0]] = parts[1];
  }
}
std::string GetUdpateLangage(std::string_view strKey) {
  auto* word = Find(words, strKey);
  // A word without a translation is shown as its key.
  return word ? *word : std::string(strKey);
}

// The root's end must be there as well: a text that was cut off is no list.
static bool HasRoot(std::string_view text, const std::string& name) {
  try {
    auto document = XMLParser::Parse(text);
    auto& roots = document->Children(name);
    if (roots.empty()) return false;
    // An empty root may be closed within its own tag. That is accepted only if it has no children,
    // because their closing marks would say nothing about the end of the root.
    return text.find("</" + name + ">") != text.npos || (roots.At(0).children.Empty() && text.find("/>") != text.npos);
  } catch (const std::exception&) { return false; }
}
bool HasResources(std::string_view xmlString) { return HasRoot(xmlString, "Resources"); }
bool HasServers(std::string_view xmlString) { return HasRoot(xmlString, "Servers"); }

std::string GetAssetName(std::string_view id, std::string_view path) {
  // The path comes first: the id "ui" with the path "atlas" gives "atlas/ui". This name is both
  // the key in a ResourceList and the place of the archive below its folder.
  return std::string(path) + "/" + std::string(id);
}

// The lists come from outside: an archive never leaves the folder of archives.
static bool StaysInside(std::string_view name) {
  for (const std::string& part : Split(name, "/\\"))
    if (part == "..") return false;
  // A zero character would cut the name short wherever it is passed on as a C string, so the name
  // tested would not be the name used.
  return name.find('\0') == name.npos;
}

ResourceList ParserResVersionList(std::string_view xmlString) {
  ResourceList list;
  EachChild(xmlString, "Resources", "Resource", Roots::First, [&](const XMLNode& r) {
    auto entry = Make<VersionAssetData>();
    entry->ID = r.Attribute("ID");
    entry->Path = r.Attribute("Path");
    // An entry without a size keeps the default of VersionAssetData.
    if (r.attributes.Contains("Size")) entry->Size = StrictInt(r.Attribute("Size"));
    entry->Md5 = r.Attribute("Md5");
    entry->DeCompressMd5 = r.Attribute("DecompressMd5");
    entry->IsHighSpeedSave = r.Attribute("IsHighSpeedSave") == "True";
    std::string name = GetAssetName(entry->ID, entry->Path);
    // A bad entry is logged and dropped while the rest of the list stays usable. Of entries with
    // the same name, the first is kept.
    if (!StaysInside(name)) LogError("The resource list names a file outside its folder: " + name);
    else if (!list.Contains(name)) list.Set(name, entry);
  });
  return list;
}

std::string ResourceListText(const ResourceList& list) {
  // Writes the form ParserResVersionList reads, so attribute names must stay the same in both.
  // IsHighSpeedSave is left out and thus isn't set after reading the list back.
  std::string text = "<Resources>\n";
  for (auto& [name, entry] : list)
    text += "\t<Resource ID=\"" + entry->ID + "\" Path=\"" + entry->Path + "\" Size=\"" + std::to_string(entry->Size) +
            "\" Md5=\"" + entry->Md5 + "\" DecompressMd5=\"" + entry->DeCompressMd5 + "\" />\n";
  return text + "</Resources>\n";
}

void ParserServerList(std::string_view xmlString) {
  auto& items = ServerManager::Instance().Items;
  // The new list replaces the old one instead of adding to it.
  items.Clear();
  EachChild(xmlString, "Servers", "Server", Roots::First, [&](const XMLNode& s) {
    // A missing number reads 0.
    auto number = [&](const char* name) { return s.attributes.Contains(name) ? StrictInt(s.Attribute(name)) : 0; };
    auto item = Make<ServerItem>();
    item->ID = number("ID");
    item->Name = s.Attribute("Name");
    item->OpenTime = s.Attribute("OpenTime");
    item->StateInfo = static_cast<ServerItem::State>(number("State"));
    item->Recommand = number("Recommand") == 1;
    // Servers are hidden unless IsOpen is 1, so one without the attribute is hidden too.
    item->Hide = number("IsOpen") != 1;
    item->IP = s.Attribute("Ip");
    item->RealID = number("RealID");
    // The first server with an ID wins.
    if (!items.Contains(item->ID)) items.Set(item->ID, item);
  });
}

// The files of a channel may have something in front of their first tag.
static std::string_view FromFirstTag(std::string_view text) {
  auto start = text.find('<');
  if (start == text.npos) throw std::invalid_argument("no XML in the text");
  return text.substr(start);
}

void SetCustomInfoList(std::string_view xmlString) {
  bAppStore = channelName == Appstore;
  xmlString = FromFirstTag(xmlString);
  // Values are gathered from every root, a later one replacing an earlier one with the same ID.
  // Nothing is cleared, so values from an earlier call remain.
  EachChild(xmlString, "Resources", "Resource", Roots::All,
            [](const XMLNode& r) { customValues[r.Attribute("ID")] = r.Attribute("Value"); });
  bool found = false;
  EachChild(xmlString, "Resources", "Channel", Roots::First, [&](const XMLNode& channel) {
    for (auto& property : channel.Children("Property")) {
      // Once a property matches the channel the others are passed over, also those in later
      // Channel elements.
      if (found || property->Attribute("ID") != channelName) continue;
      found = true;
      payCallBackURL = property->Attribute("PayCallBackUrl");
      ClientInstallUrl = property->Attribute("ClientInstallUrl");
      strNoticeName = property->Attribute("NoticeName");
    }
  });
  // Without a "version" among the values the earlier one stays.
  if (auto* given = Find(customValues, "version")) version = *given;
}
std::string GetCustomValue(std::string_view strKey) {
  auto* value = Find(customValues, strKey);
  return value ? *value : "";
}

void SetPushServerList(std::string_view xmlString) {
  EachChild(FromFirstTag(xmlString), "PushServers", "Server", Roots::All, [](const XMLNode& s) {
    // Appends, so reading the same text twice lists its servers twice.
    pushServers.push_back(
        {s.Attribute("ID"), s.Attribute("Name"), s.Attribute("IP"), s.Attribute("Port"), s.Attribute("ApiKey")});
  });
}
const PushServerInfo* GetPushServer() {
  // Picks at random on each call, so two calls may give different servers. The pointer leads into
  // the list itself and shouldn't be kept across another SetPushServerList.
  return pushServers.empty() ? nullptr : &pushServers[RAND::Index(0, pushServers.Count())];
}

static Attributes AllAttributes(const XMLNode& node) {
  Attributes all;
  for (auto& [name, value] : node.attributes) all[name] = value;
  return all;
}
void SetServerList(std::string_view xmlString) {
  EachChild(FromFirstTag(xmlString), "Servers", "Server", Roots::All,
            [](const XMLNode& s) { mDictServerList.push_back(AllAttributes(s)); });
}
void SetUpdateGuideInfo(std::string_view xmlString) {
  EachChild(FromFirstTag(xmlString), "Resources", "Resource", Roots::All, [](const XMLNode& r) {
    Attributes entry = AllAttributes(r);
    // The ID becomes the key in guide, so it isn't kept among the values.
    entry.erase("ID");
    // A repeated ID replaces the whole earlier entry; the two aren't merged.
    guide[r.Attribute("ID")] = std::move(entry);
  });
}
std::string GetUpdaterConfig(const std::string& strKey, const std::string& strName) {
  auto* entry = Find(guide, strKey);
  // An unknown key and an unknown name both end in an empty text.
  auto* value = entry ? Find(*entry, strName) : nullptr;
  return value ? *value : "";
}

// The name is kept URL-escaped.
static std::string Unescape(std::string_view text) {
  std::string plain;
  for (std::size_t i = 0; i < text.size(); ++i) {
    int code = 0;
    // Both characters after the percent sign must be hexadecimal digits; otherwise it stays as it
    // is. "%41b" becomes "Ab", while "100%" and "%4g" are unchanged. Each escape gives one byte,
    // so a letter of several bytes is put together again from its parts.
    bool escaped = text[i] == '%' && i + 2 < text.size() &&
                   std::from_chars(&text[i + 1], &text[i + 1] + 2, code, 16).ptr == &text[i + 1] + 2;
    plain += escaped ? static_cast<char>(code) : text[i];
    if (escaped) i += 2;
  }
  return plain;
}
StoredPrefs GetStoredPrefs() {
  // The values fill StoredPrefs by position, so their order must follow its members.
  return {Store::GetText("useraccount"), Unescape(Store::GetText("user_name")), Store::GetText("serverid"),
          Store::GetText("game_id"), Store::GetText("appstore_url")};
}
void SaveStoredPrefs(const StoredPrefs& prefs) {
  Store::SetText("useraccount", prefs.useraccount);
  // Only this value is escaped, and GetStoredPrefs undoes it. A change to a key or to the escaping
  // must be made in both functions.
  Store::SetText("user_name", Http::Encode(prefs.username));
  Store::SetText("serverid", prefs.serverid);
  Store::SetText("game_id", prefs.gameid);
  Store::SetText("appstore_url", prefs.appstoreUrl);
}

}  // namespace Config
