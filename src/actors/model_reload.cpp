// A job's model that loads slowly replaces the one that stood in for it.
#include "actors/actor.h"
#include "actors/model_source.h"
#include "actors/slow_models.h"
#include "config/data_list_manager.h"
#include "engine/templates/template.h"
#include "features/quests/guide_manager.h"
#include "player/actor_info.h"
#include "resources/res_manager.h"
#include "scene/map_manager.h"

void ActorModel::SetActorInfoAsync(Shared<Actor_Info> info) {
  me().Start(BuildActorAsync(info, CharacterManager::GetResponseAsyncInfo(info->jobID)));
}

static Row Setting(std::string_view name) { return DataListManager::inst.GetData("GameConfig", name); }

// Afterwards the template is at hand.
static Routine AsyncLoad(std::string path, bool sync) {
  if (auto reading = sync ? nullptr : ResManager::ReadAhead(path))
    while (!reading->Done()) co_await NextFrame();
  if (HasTemplate(path)) ResManager::ResLoadTemplate(path);
}

Routine ActorModel::BuildActorAsync(Shared<Actor_Info> info, std::shared_ptr<AsyncInfo> record) {
  Actor& actor = me();
  co_await Seconds(Setting("AsyncDelay").GetFloat("delay"));
  while (!GuideManager::Begin) co_await NextFrame();  // nothing may hold up the loading of the zone

  float scale = 1;
  std::string actionType = FindRows(info->jobID, scale);
  actor.data = DataListManager::inst.GetData("Action", actionType);
  if (info->IsTrigger) isTriggerWarp = actor.npcData.Get("type") == "ZoneMove";
  const bool atOnce = Setting("Sync").Get("default") == "true";
  const std::string paths[] = {ClipListPath(actionType), ModelPath(actionType)};
  for (auto& path : paths) {
    co_await AsyncLoad(path, atOnce);
    co_await NextFrame();  // each has a frame to itself
  }
  auto model = CreateActorModel(actionType);
  if (!model) co_return;  // the stand-in stays
  Vector3 size = mObject ? mObject->LocalScale() : Vector3{1, 1, 1};
  ShowModel(model, size, 0, actionType);
  if (record) record->Loaded = true;

  co_await Seconds(0.1);
  bool standing = MapManager::IsTown() || !info->isPc;
  if (actor.mAnimator) actor.mAnimator->CrossFade(standing ? "std" : "astd", 0);
  UpdateObjectTransform();
}
