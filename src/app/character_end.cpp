// Clears the application core's data about a character. Features have steps of their own.
#include "app/popups.h"
#include "app/steps.h"
#include "features/family/family_party.h"
#include "features/quests/battle_assist_manager.h"
#include "features/quests/panel_quest_detail.h"
#include "features/quests/quest_manager.h"
#include "hud/auto_hunt.h"
#include "player/player.h"
#include "player/zone_visit.h"
#include "scene/map_manager.h"

void CharacterEnd::Zone() { MapManager::zoneID = 0; }
void CharacterEnd::FamilyParty() {
  GameManager::familyPartyDic.Clear();
  GameManager::isSendFamilyMsg = false;
}
void CharacterEnd::PopUps() { GameManager::EndWaits(); }
void CharacterEnd::Errands() {
  using namespace PLAYER;
  DisableAutoHuntMode();
  ResetAuto(false);
  // The same resets as for a journey, run here so that they are kept in one place.
  RunSteps(Moment::JourneyOff);
  petFlag = IsFromWonder = false;
  // Otherwise the number would survive into the next character's session, where
  // QuietArrival::DungeonMap would open the dungeon list of the former one.
  ShowDungeonMapID = 0;
}
