// Passes the replies about the camps on to CampManager.
#include "features/camps/camp_battle_manager.h"
#include "features/camps/camp_manager.h"
#include "net/messages/camps.h"

namespace NET::GAME_RES {

// Connects the network layer's handlers to the camp code without keeping any state here. Join,
// change, worship and celebrity replies end in the callback stored with the request, while a vote
// goes to the candidate last voted for. The other CampManager handlers update its fields, screens
// or actors themselves.
void OnCampJoin(const PKS_ZC_JOININ_CAMP& m) { CampManager::OnCampJoin(m); }
void OnCampChange(const PKS_ZC_REPLACE_CAMP& m) { CampManager::OnCampChange(m); }
void OnCampChangeTitle(const PKS_ZC_CHANGE_TITLE& m) { CampManager::OnChangeTitle(m); }
void OnCampTotemCharge(const PKS_ZC_TOTEM_CHARGED& m) { CampManager::OnCampTotemCharge(m); }
void OnAcquisitionTask(const PKS_ZC_ACQUISITION_TASK& m) { CampManager::OnAcquisitionTask(m); }
void OnReceiveBuildMession(const PKS_ZC_GET_ACQUISITION_TASK& m) { CampManager::OnReceiveBuildMession(m); }
void OnOpenElection(const PKS_ZC_OPEN_ELECTION& m) { CampManager::OnOpenElection(m); }
void OnCampVote(const PKS_ZC_CAMP_VOTE& m) { CampManager::OnCampVote(m); }
void OnCampRunFor(const PKS_ZC_CAMP_RUNFOR& m) { CampManager::OnCampRunFor(m); }
void OnCampOpenWorship(const PKS_ZC_OPEN_CAMP_WORSHIP& m) { CampManager::OnOpenWorship(m); }
void OnCampWorship(const PKS_ZC_CAMP_WORSHIP& m) { CampManager::OnWorship(m); }
void OnCampOpenCelebrity(const PKS_ZC_OPEN_CAMP_CELEBRITY& m) { CampManager::OnOpenCelebrity(m); }
void OnCampCelebrity(const PKS_ZC_CAMP_CELEBRITY& m) { CampManager::OnCelebrity(m); }
void OnCampLeaderBoard(const PKS_ZC_CAMP_LEADERBOARD& m) { CampManager::OnLeaderBoard(m); }

// Bypasses CampManager, as the flag belongs to the battle code; each message overwrites the
// previous value.
void OnCampFamous(const PKS_ZC_CHANGE_FAMOUS& m) { CampBattleManager::IsFamous = m.IsFamous; }

}  // namespace NET::GAME_RES
