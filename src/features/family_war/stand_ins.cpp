// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/family_war/family_battle_manager.h"

MISSING_VALUE bool FamilyBattleManager::isScoreLoading = false;
MISSING_VALUE FamilyBattleManager::State FamilyBattleManager::myState = FamilyBattleManager::State::SelectStart;
MISSING(void, FamilyBattleManager::Request_OBReward())
MISSING(bool, FamilyBattleManager::isInFamilyWar(), false)
MISSING(void, FamilyBattleManager::CollectItem(int))
MISSING(void, FamilyBattleManager::CheckScoreRange())
MISSING(bool, FamilyBattleManager::IsExceedPrepareTime(), false)
MISSING(bool, FamilyBattleManager::IsAudience(), false)
MISSING(void, FamilyBattleManager::SetAudience(bool))
MISSING(void, FamilyBattleManager::OpenFamilyBattleEntry())
