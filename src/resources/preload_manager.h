#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/ordered_map.h"

// What a scene needs is loaded before it begins. The lists come from the text "PreLoadRes": sets that scenes share, and
// for each scene the sets that it uses and its own assets. The text also describes pools of objects, which are only
// read.
namespace PreloadManager {

struct ResInfo {
  std::string Type, Name, Path;  // the resource is Path + Name
};
struct SpawnInfo {
  ResInfo Info;
  int PreloadAmount = 0;
  bool ShowLog = false, CullDespawned = false;
  int CullAbove = 0, CullDelay = 0, CullMaxPerPass = 0;
};
struct PreloadInfo {
  std::vector<ResInfo> Preload;
  OrderedMap<std::string, std::vector<SpawnInfo>> Pools;  // by name
};
struct SceneInfo {
  int ZoneID = -1;
  std::string Base;  // "set|set"
  PreloadInfo Load;
};

extern bool Loading;  // a scene's preload is under way
extern int ZoneID;    // of the zone that comes next; −1 = none

void Parse(std::string_view text);              // throws on duplicate names and bad numbers; nothing changes then
void StartPreload(std::string_view sceneName);  // or that of ZoneID
void PreloadSet(std::string_view name);
void PreloadRes(const std::vector<ResInfo>& list);

// --- nothing in the game calls this
const OrderedMap<std::string, SceneInfo>& SceneResList();

}  // namespace PreloadManager
