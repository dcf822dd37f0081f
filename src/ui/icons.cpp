/*
 * Finds atlases by name and puts their pictures on sprites, and creates effects from table rows.
 * LoadItemIconAtlas fills a map that the lookups read, so it should run before them; an atlas
 * missing there is still searched for in the resources. CheckSprite joins both halves: it picks an
 * entry by date, sets the icon and then replaces the effect below the button.
 */
#include "ui/icons.h"

#include "app/refresh_timer.h"
#include "app/ui_adapter_util.h"
#include "base/date_time.h"
#include "base/log.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "engine/core/scene.h"
#include "engine/draw/atlas.h"
#include "engine/widgets/sprite.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

namespace UI {
namespace {
constexpr std::string_view kIconFolder = "UI/Icon_Atlas/", kMenuEffectTag = "mainUIEff";
// The transparent comparison lets a string_view be looked up without building a string.
std::map<std::string, Shared<Atlas>, std::less<>> m_atlasList;
}  // namespace

void LoadItemIconAtlas() {
  for (auto& file : Resource::Files(kIconFolder)) {
    if (!file.ends_with(".atlas")) continue;
    // Loading takes the path without its ending, and the 6 is the length of ".atlas". The key is
    // the atlas's own name, not the file's; of equal names the last one stays.
    if (auto atlas = Resource::Load<Atlas>(file.substr(0, file.size() - 6)))
      m_atlasList[std::string(atlas->Name())] = atlas;
  }
}
Shared<Atlas> ItemIconAtlas(std::string_view atlasName) {
  if (atlasName == "Common") return Atlas::Common();  // tables name it too
  auto it = m_atlasList.find(atlasName);
  if (it != m_atlasList.end()) return it->second;
  // The result isn't added to the map, so each request for such an atlas comes through here again.
  const std::string path = std::string(kIconFolder) + std::string(atlasName);  // an atlas from an update
  return Resource::Exists(path + ".atlas") ? Resource::Load<Atlas>(path) : nullptr;
}
void UpdateItemIconSprite(Ptr<Sprite> targetSprite, std::string_view atlasName, std::string_view spriteName) {
  if (auto atlas = ItemIconAtlas(atlasName)) targetSprite->SetSprite(atlas, spriteName);
}

Ptr<Object> AddEffect(Ptr<Object> t, std::string_view effectName, std::string_view layer) {
  Row row = DataListManager::inst.GetData("UIEffect", effectName);
  if (!row) {
    LogError("ui effectName [" + std::string(effectName) + "] not find. ");
    return nullptr;
  }
  std::string path = "Effect/" + row.GetString("path");
  auto effect = OBJ::CreateObject(path, t, true);
  if (!effect) {
    LogError("Add UI effect is null. " + path);
    return nullptr;
  }
  int number = LayerNumber(layer.empty() ? "UI" : layer);
  if (effect->Layer() != number) effect->SetLayer(number, Reach::ActiveTree);
  // With a positive life the effect is destroyed by itself, so callers mustn't keep the pointer
  // beyond that time. Otherwise it stays until somebody removes it.
  if (float life = row.GetFloat("life"); life > 0) engine::Destroy(effect, life);
  return effect;
}
Ptr<Object> AddEffect(Ptr<Object> t, std::string_view effectName, const Vector3& pos) {
  auto effect = AddEffect(t, effectName);
  if (effect) effect->SetLocalPosition(pos);
  return effect;
}

// The object's name is the key of the row. Dates, icons and effects are parallel lists split at
// "|", and the last entry in the list whose date has come wins, so the dates should ascend. With
// dates in January and March, February gets the first icon.
void CheckSprite(Ptr<Sprite> sprite) {
  Row row = DataListManager::inst.GetData("MenuIconConfig", sprite->object->name);
  if (!row || row.Get("date").empty() || row.Get("icon").empty()) return;
  auto dates = Split(row.Get("date"), "|"), icons = Split(row.Get("icon"), "|");
  DateTime now = RefreshTimer::GetSyncTime();
  // Stays -1 until a date is reached, which means the default icon and no change to the effect.
  // Entries whose date equals an empty DateTime are passed over, as are those beyond the shorter
  // list.
  int reached = -1;
  for (int i = 0; i < static_cast<int>(std::min(dates.size(), icons.size())); ++i)
    if (DateTime date = DateTime::Parse(dates[i]); date != DateTime() && now >= date) reached = i;
  auto atlas = row.Get("atlas");
  if (reached < 0) return UpdateItemIconSprite(sprite, atlas, row.Get("defaultIcon"));
  UpdateItemIconSprite(sprite, atlas, icons[reached]);

  auto effects = Split(row.Get("effect"), "|");
  if (row.Get("effect").empty() || reached >= static_cast<int>(effects.size())) return;
  // Effects of earlier calls go first, or they would pile up. They are found by the tag that the
  // new one gets below.
  for (auto& old : VekUtil::GetChildrenWithTag(sprite->object, kMenuEffectTag, false)) engine::Destroy(old);
  if (auto effect = AddEffect(sprite->object, effects[reached])) {
    effect->tag = kMenuEffectTag;
    UIAdapterUtil::SetParticleEffectAdapter(effect);
  }
}

}  // namespace UI
