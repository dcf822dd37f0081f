/*
 * Keeps the list of nearby actors and decides once, as each one arrives, whether it is shown.
 * IsMask is true for the shown ones, and RoomFor counts those against the limit in the settings.
 * Entries whose actor is gone are dropped at the next arrival.
 */
#include "player/neighborhood.h"

#include "actors/actor.h"
#include "config/data_list.h"
#include "features/dungeons/dungeon_info.h"
#include "player/player.h"
#include "scene/map_manager.h"

namespace PLAYER {

bool IsMaskAll = false, eff_mask = false;
static std::vector<Ref<Actor>> neighborhood;

void CheckMaskALL(bool hideOthers) { IsMaskAll = hideOthers; }
bool HidesOthers() { return IsMaskAll && !IsInDuel(); }
void CheckMaskEff(bool hideEffects) { eff_mask = hideEffects; }

static bool RoomFor(std::string_view setting) {
  auto shown = std::count_if(neighborhood.begin(), neighborhood.end(), [](auto& a) { return a && a->IsMask; });
  // With a limit of 10, nine shown leave room for one more and ten don't.
  return shown < GameConfig()->Get(setting).GetInt("default");
}
bool GetMark() { return RoomFor("ScreenPcNum"); }
bool GetMark_Town() { return RoomFor("ScreenPcNum_Town"); }

void AddNeighbor(Actor& actor) {
  std::erase_if(neighborhood, [](auto& a) { return !a; });
  if (std::find(neighborhood.begin(), neighborhood.end(), &actor) != neighborhood.end()) return;
  neighborhood.push_back(&actor);
  actor.IsMask = MapManager::IsTown() ? GetMark_Town() : GetMark();
}
void RemoveNeighbor(Actor& actor) {
  // No hidden neighbour moves up; the room goes to the next arrival.
  if (std::erase(neighborhood, &actor)) actor.IsMask = false;
}
// The actors keep their IsMask.
void ClearNeighbors() { neighborhood.clear(); }

}  // namespace PLAYER
