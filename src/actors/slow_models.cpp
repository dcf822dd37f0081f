#include "actors/slow_models.h"

#include "actors/actor.h"
#include "app/steps.h"
#include "base/ordered_map.h"
#include "config/data_list_manager.h"
#include "features/quests/guide_manager.h"

namespace CharacterManager {

static OrderedMap<std::string, std::shared_ptr<AsyncInfo>> AsyncList;
static std::vector<Ref<Actor>> ReloadNPCList;  // those that show stand-ins

void InitAsyncList() {
  auto table = DataListManager::inst.GetDataList("Async");
  if (!table) return;
  for (Row row : *table)
    if (!AsyncList.Contains(row.Name()))
      AsyncList.Set(row.Name(), std::make_shared<AsyncInfo>(row.GetString("base"), row.Name(), false));
}
void ClearAsyncInfo() {
  // The records themselves stay, so pointers handed out earlier see the reset too.
  for (auto& entry : AsyncList) entry.value->Loaded = false;
}
std::shared_ptr<AsyncInfo> GetResponseAsyncInfo(std::string_view jobID) {
  auto info = AsyncList.Find(jobID);
  return info ? *info : nullptr;
}

void ReloadLater(Ptr<Actor> actor) { ReloadNPCList.push_back(actor); }
void ProcessReloadNPC() {
  if (ReloadNPCList.empty() || !GuideManager::Begin) return;
  std::vector<Ref<Actor>> ready;
  // Actors not active in the scene wait, and empty references are dropped. The others are gathered
  // first, so a ReloadLater during their reload can't change the list being walked.
  std::erase_if(ReloadNPCList, [&](Ref<Actor>& actor) {
    if (actor && !actor->object->ActiveInScene()) return false;
    if (actor) ready.push_back(actor);
    return true;
  });
  for (auto& actor : ready)
    if (actor) actor->SetActorInfoAsync(actor->Info);
}

}  // namespace CharacterManager

void FirstEntry::Models() { CharacterManager::InitAsyncList(); }
void AssetsClosed::Models() { CharacterManager::ClearAsyncInfo(); }
