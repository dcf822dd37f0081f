// What the application core forgets with a character. Features have steps of their own.
#include "app/popups.h"
#include "app/steps.h"
#include "config/cfg_save.h"
#include "features/chat/chat_manager.h"
#include "features/family/family_party.h"
#include "scene/map_manager.h"

void CharacterEnd::Chatters() {
  CFG_SAVE::SaveChatter();
  ChatManager::Inst().ChatterList.Clear();
}
void CharacterEnd::Zone() { MapManager::zoneID = 0; }
void CharacterEnd::FamilyParty() {
  GameManager::familyPartyDic.Clear();
  GameManager::isSendFamilyMsg = false;
}
void CharacterEnd::PopUps() { GameManager::EndWaits(); }
