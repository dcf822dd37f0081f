#include "features/family/family_help_travel.h"

#include "actors/own_way.h"
#include "app/steps.h"
#include "config/data_list_manager.h"
#include "features/camps/camp_manager.h"
#include "features/family/family_manager.h"
#include "net/requests/world.h"
#include "player/player.h"
#include "scene/map_manager.h"

void FamilyHelp::SetInfo(int mapID, int channel, float x, float y) {
  TargetMapId = mapID;
  TargetChannelId = channel;
  m_targetX = x;
  m_targetY = y;
}

void FamilyHelp::GoToHelp() {
  MapManager::BeginJourney();
  OnTheWay = true;
  if (TargetMapId == MapManager::zoneID) MoveToTarget(m_targetX, m_targetY);
  else if (MapManager::PVPType == Util::PVPType::Camp) BackToPVPEnd();
  else NET::GAME_REQ::ChooseMap(TargetMapId, TargetChannelId);
}

void FamilyHelp::ContinueToHelp() {
  if (std::exchange(OnTheWay, false) && TargetMapId == MapManager::zoneID) MoveToTarget(m_targetX, m_targetY);
}

void FamilyHelp::MoveToTarget(float x, float y) { NET::GAME_REQ::WalkTo({x, 0, y}); }

// Where camps fight, the only way out is through the own camp's end of the map.
void FamilyHelp::BackToPVPEnd() {
  const Row zone = DataListManager::inst.GetData("Zone", MapManager::zoneID);
  if (PLAYER::campType == Util::CampType::Freedom)
    MoveToTarget(zone.GetFloat("begin_pos_x"), zone.GetFloat("begin_pos_y"));
  else MoveToTarget(zone.GetFloat("RoyalBeginPosX"), zone.GetFloat("RoyalBeginPosY"));
}

void ArrivalDone::FamilyHelp() { FamilyManager::Help.ContinueToHelp(); }
// A walk out of a map of the camps may still lead to the caller.
void JourneyOff::FamilyHelp() {
  if (!MapManager::InPVPMap()) FamilyManager::Help.GiveUp();
}
