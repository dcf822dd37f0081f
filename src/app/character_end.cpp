// What the application core forgets with a character. Features have steps of their own.
#include "app/popups.h"
#include "app/steps.h"
#include "features/family/family_party.h"
#include "scene/map_manager.h"

void CharacterEnd::Zone() { MapManager::zoneID = 0; }
void CharacterEnd::FamilyParty() {
  GameManager::familyPartyDic.Clear();
  GameManager::isSendFamilyMsg = false;
}
void CharacterEnd::PopUps() { GameManager::EndWaits(); }
