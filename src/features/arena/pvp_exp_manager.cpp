/*
 * Knows which maps give this kind of experience and shows the player's progress while on one. Init
 * reads the table once the tables are ready, and the questions about maps are answered from
 * MapList. Each arrival shows or hides the panel by the current zone. While open, the panel
 * compares the held amount with the last one drawn in every update, and redraws when it differs.
 */
#include "features/arena/pvp_exp_manager.h"

#include <vector>

#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "player/currencies.h"
#include "scene/map_manager.h"
#include "ui/ui.h"

COMPONENT(Panel_PVPExp)

namespace {

struct PVPExpMapInfo {
  int MapID, MinLevel, MaxLevel, MaxExp;
};
std::vector<PVPExpMapInfo> MapList;
int ticketId = 0;

const PVPExpMapInfo* ExpMap(int zoneID) {
  for (auto& map : MapList)
    if (map.MapID == zoneID) return &map;
  return nullptr;
}
const PVPExpMapInfo* CurMap() { return ExpMap(MapManager::zoneID); }

}  // namespace

void TablesReady::PVPExp() { PVPExpManager::Init(); }
void ArrivalDone::PVPExp() { PVPExpManager::CheckShowPVPExp(); }

void PVPExpManager::Init() {
  // Cleared first, so reading the table again doesn't double the rows. Without a table the list
  // stays empty and no map counts as one of these.
  MapList.clear();
  auto table = DataListManager::inst.GetDataList("PVPExp");
  if (!table) return;
  for (Row row : *table) {
    // A negative maximum becomes 0, for which the bar is drawn empty instead of dividing by it.
    MapList.push_back({row.ID(), row.GetInt("minLv"), row.GetInt("maxLv"), std::max(0, row.GetInt("maxExp"))});
    // There is one ticket for all maps, and the last row of the table decides it.
    ticketId = row.GetInt("ticket");
  }
}

bool PVPExpManager::IsMap(int zoneID) { return ExpMap(zoneID); }
bool PVPExpManager::IsInMap() { return CurMap(); }
int PVPExpManager::CurMapID() { return IsInMap() ? MapManager::zoneID : 0; }
int PVPExpManager::TicketId() { return ticketId; }

int PVPExpManager::GetSuitableMapId(int level) {
  // Both ends of a band belong to it, and where bands overlap the earlier row wins. With 30 to 39
  // and 40 to 49, level 40 gets the second map.
  for (auto& map : MapList)
    if (map.MinLevel <= level && level <= map.MaxLevel) return map.MapID;
  return -1;
}

void PVPExpManager::CheckAddExp(int zoneID, int) {
  // The gain itself isn't needed, as the panel reads the total on its own.
  if (IsMap(zoneID) && IsInMap()) UI::SetVisiblePanel<Panel_PVPExp>(true);
}

void PVPExpManager::CheckShowPVPExp() {
  if (IsInMap()) UI::SetVisiblePanel<Panel_PVPExp>(true);
  else UI::HidePanel<Panel_PVPExp>();
}

void Panel_PVPExp::OnAwake() { UI::AddPanel(this); }

void Panel_PVPExp::UpdateInfo() {
  RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::PVESeconds);
  const int gathered = PLAYER::HeldCoin(CurrenciesType::PVPExp);
  const PVPExpMapInfo* map = CurMap();
  // The map is tested first, so away from these maps m_shown is left as it was. It starts at -1,
  // which makes even an amount of 0 get drawn the first time.
  if (!map || std::exchange(m_shown, gathered) == gathered) return;
  Child<Label>("Top/Label_Ratio")->SetText("/ " + ToText(map->MaxExp));
  Child<Label>("Top/Label_Ratio2")->SetText(ToText(gathered));
  Child<Slider>("Top/Progress")
      ->SetValue(map->MaxExp > 0 ? static_cast<float>(gathered) / static_cast<float>(map->MaxExp) : 0);
}
