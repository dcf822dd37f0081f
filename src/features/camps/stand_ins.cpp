// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/camps/camp_battle_manager.h"
#include "features/camps/camp_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "features/camps/panel_camp_select.h"

// These definitions give the managers' static members storage, so that code which reads them can
// link. Their types must agree with the declarations in the headers, and a line has to go once its
// member is defined in another source file, since a member may be defined only once.
MISSING_VALUE int CampManager::LastGemId = 0;
MISSING_VALUE int CampManager::GemId = 0;
MISSING_VALUE DateTime CampBattleManager::CurCleanTime, CampBattleManager::CurRefreshTime;
MISSING_VALUE int CampManager::BlessingCount = 0;
MISSING_VALUE int CampManager::AcquisitionCount = 0;
MISSING_VALUE bool CampBattleManager::IsFamous = false;
// Begins with no entries, so a loop over it does nothing.
MISSING_VALUE List<HonorBattleManager::RankInfo> HonorBattleManager::RankInfos;
MISSING_VALUE DateTime HonorBattleManager::StopTime;
MISSING_VALUE int HonorBattleManager::OwnKill = 0;
MISSING_VALUE int HonorBattleManager::OwnDead = 0;
MISSING_VALUE int HonorBattleManager::FreedomKill = 0;
MISSING_VALUE int HonorBattleManager::RoyalKill = 0;
MISSING_VALUE DateTime HonorBattleManager::CleanTime, HonorBattleManager::CanInTime, HonorBattleManager::StartTime;
// Each entry names a return type, a signature and, unless the type is void, the value that callers
// get. The answers are negative, such as no battle map and no battle time, so callers take the
// path for nothing going on.
MISSING(bool, CampManager::CanReceiveBuildMession(), false)
MISSING(CampBattleManager::State, CampBattleManager::CurState(), State::Clean)
MISSING(bool, CampBattleManager::IsBattleMap(int), false)
MISSING(bool, CampBattleManager::CanEnterWorldMap(Ptr<Actor>), false)
MISSING(void, CampManager::ShowBuildGem())
MISSING(void, CampBattleManager::Init())
MISSING(void, CampManager::OpenElection(int))
MISSING(void, CampManager::OpenCelebrity())
MISSING(void, CampManager::OpenWorship())
MISSING(bool, HonorBattleManager::InBattleTime(), false)
MISSING(void, HonorBattleManager::InitTime())
MISSING(bool, HonorBattleManager::InBattle(), false)
MISSING(void, HonorBattleManager::Init())
MISSING(void, Panel_CampSelect::Init(bool))
