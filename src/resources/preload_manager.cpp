/*
 * Parse turns the text into two maps, shared sets by name and scenes by name, and StartPreload
 * later picks one scene from them. Its shared sets are loaded first through PreloadSet, then its
 * own list; both end in PreloadRes, which looks up each entry's type word in kKinds and calls the
 * loader found there. Nothing is returned to the caller: the loaded assets stay in the caches of
 * the resource code until those are emptied.
 */
#include "resources/preload_manager.h"

#include "base/number.h"
#include "base/text.h"
#include "engine/draw/atlas.h"
#include "engine/draw/material.h"
#include "engine/draw/texture.h"
#include "engine/platform/sound.h"
#include "engine/templates/template.h"
#include "engine/world/animator.h"
#include "engine/world/model.h"
#include "resources/res_manager.h"
#include "resources/xml_parser.h"

namespace PreloadManager {
namespace {
OrderedMap<std::string, PreloadInfo> mBaseList;
OrderedMap<std::string, SceneInfo> mSceneResList;

// The three cull numbers are read only when cullDespawned is exactly "true"; otherwise they stay
// 0.
SpawnInfo GetSpawnInfo(const XMLNode& item, const ResInfo& info) {
  SpawnInfo spawn{info, StrictInt(item.Attribute("preloadAmount")), item.Attribute("showLog") == "true",
                  item.Attribute("cullDespawned") == "true"};
  if (spawn.CullDespawned) {
    spawn.CullAbove = StrictInt(item.Attribute("cullAbove"));
    spawn.CullDelay = StrictInt(item.Attribute("cullDelay"));
    spawn.CullMaxPerPass = StrictInt(item.Attribute("cullMaxPerPass"));
  }
  return spawn;
}
PreloadInfo ReadItems(const XMLNode& node) {
  PreloadInfo load;
  for (auto& item : node.Children("item")) {
    ResInfo info{item->Attribute("type"), item->Attribute("name"), item->Attribute("path")};
    // The attribute preloadAmount decides: without it an item is an asset to load, with it the
    // item describes a pool and never reaches PreloadRes.
    if (item->Attribute("preloadAmount").empty()) load.Preload.push_back(info);
    else load.Pools[item->Attribute("poolName")].push_back(GetSpawnInfo(*item, info));
  }
  return load;
}
// A second entry of the same name throws instead of replacing the first.
template <class V>
void AddOnce(OrderedMap<std::string, V>& map, const std::string& name, V value) {
  if (map.Contains(name)) throw std::invalid_argument("the preload lists name \"" + name + "\" twice");
  map.Set(name, std::move(value));
}

struct Kind {
  std::string_view word;
  void (*load)(const std::string& path);
};
template <class T>
void Load(const std::string& path) {
  // The result can be dropped, since ResLoad keeps the asset in its own map.
  ResManager::ResLoad<T>(path);
}
void LoadPages(const std::string& path) {
  if (auto atlas = Resource::Load<Atlas>(path))
    for (auto& sprite : atlas->Sprites()) atlas->Page(sprite.page);
}
// A model, with the templates that make an actor of it.
void LoadFigure(const std::string& path) {
  Load<Model>(path);
  // Without a slash rfind gives npos, and npos + 1 is 0, so the whole path is the name.
  // "Model/hero" asks for "Character/hero/hero", then for the same with "_AnimationList" and
  // "_MountAnimationList"; those that don't exist are passed over.
  const std::string name = path.substr(path.rfind('/') + 1);
  for (const char* part : {"", "_AnimationList", "_MountAnimationList"})
    if (const std::string made = "Character/" + name + "/" + name + part; HasTemplate(made))
      ResManager::ResLoadTemplate(made);
}
// Each word may stand here once only, as PreloadRes runs every entry that matches.
const Kind kKinds[] = {{"bundle", [](const std::string& path) { ResManager::LoadBundle(path); }},
                       {"trazel", ResManager::ResLoadTemplate},
                       {"sound", Load<SoundClip>},
                       {"texture", Load<Texture>},
                       {"texture2D", Load<Texture>},
                       {"animController", Load<AnimationController>},
                       {"material", Load<Material>},
                       {"model", Load<Model>},
                       {"figure", LoadFigure},
                       {"atlas", LoadPages},
                       {"text", Load<TextAsset>}};
}  // namespace

bool Loading = false;
int ZoneID = -1;
const OrderedMap<std::string, SceneInfo>& SceneResList() { return mSceneResList; }

void Parse(std::string_view text) {
  auto document = XMLParser::Parse(text);
  OrderedMap<std::string, PreloadInfo> sets;
  OrderedMap<std::string, SceneInfo> scenes;
  // A text without this node isn't an error: both lists are then replaced by empty ones.
  if (auto* root = document->GetNode("SceneResource>0")) {
    for (auto& node : root->Children("base")) AddOnce(sets, node->Attribute("name"), ReadItems(*node));
    for (auto& node : root->Children("preload")) {
      std::string id = node->Attribute("id");
      AddOnce(scenes, node->Attribute("name"),
              {id.empty() ? -1 : StrictInt(id), node->Attribute("base"), ReadItems(*node)});
    }
  }
  // Reached only when everything above has been read without an exception, so the old lists
  // survive a faulty text.
  mBaseList = std::move(sets);
  mSceneResList = std::move(scenes);
}

void StartPreload(std::string_view sceneName) {
  const SceneInfo* scene = nullptr;
  // ZoneID counts for one call and is reset here. When it is set, sceneName isn't used at all,
  // even if no scene has that zone. Scenes without an id carry -1 and so can't match.
  if (int zone = std::exchange(ZoneID, -1); zone == -1) {
    scene = mSceneResList.Find(sceneName);
  } else {
    for (auto& entry : mSceneResList)
      if (entry.value.ZoneID == zone) scene = &entry.value;  // the last one counts
  }
  if (!scene) return;
  // A base of "common|city" loads the set "common", then "city"; PreloadSet passes over a name
  // that it doesn't know.
  for (const std::string& name : Split(scene->Base, "|")) PreloadSet(name);
  PreloadRes(scene->Load.Preload);
}
void PreloadSet(std::string_view name) {
  if (auto* set = mBaseList.Find(name)) PreloadRes(set->Preload);
}
// Path and Name are joined without a separator, so Path has to end in a slash: "UI/Icon/" and "hp"
// give "UI/Icon/hp". An entry whose type is not in kKinds loads nothing.
void PreloadRes(const std::vector<ResInfo>& list) {
  for (auto& info : list)
    for (auto& kind : kKinds)
      if (kind.word == info.Type) kind.load(info.Path + info.Name);
}

}  // namespace PreloadManager
