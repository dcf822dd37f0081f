// The replies about the camps, on their way to CampManager.
#include "features/camps/camp_battle_manager.h"
#include "features/camps/camp_manager.h"
#include "net/messages/camps.h"

namespace NET::GAME_RES {

template <class Message>
static bool ToCamp(void (*operation)(const Message&), const Message& m) {
  operation(m);
  return true;
}

bool OnCampJoin(const PKS_ZC_JOININ_CAMP& m) { return ToCamp(CampManager::OnCampJoin, m); }
bool OnCampChange(const PKS_ZC_REPLACE_CAMP& m) { return ToCamp(CampManager::OnCampChange, m); }
bool OnCampChangeTitle(const PKS_ZC_CHANGE_TITLE& m) { return ToCamp(CampManager::OnChangeTitle, m); }
bool OnCampTotemCharge(const PKS_ZC_TOTEM_CHARGED& m) { return ToCamp(CampManager::OnCampTotemCharge, m); }
bool OnAcquisitionTask(const PKS_ZC_ACQUISITION_TASK& m) { return ToCamp(CampManager::OnAcquisitionTask, m); }
bool OnReceiveBuildMession(const PKS_ZC_GET_ACQUISITION_TASK& m) {
  return ToCamp(CampManager::OnReceiveBuildMession, m);
}
bool OnOpenElection(const PKS_ZC_OPEN_ELECTION& m) { return ToCamp(CampManager::OnOpenElection, m); }
bool OnCampVote(const PKS_ZC_CAMP_VOTE& m) { return ToCamp(CampManager::OnCampVote, m); }
bool OnCampRunFor(const PKS_ZC_CAMP_RUNFOR& m) { return ToCamp(CampManager::OnCampRunFor, m); }
bool OnCampOpenWorship(const PKS_ZC_OPEN_CAMP_WORSHIP& m) { return ToCamp(CampManager::OnOpenWorship, m); }
bool OnCampWorship(const PKS_ZC_CAMP_WORSHIP& m) { return ToCamp(CampManager::OnWorship, m); }
bool OnCampOpenCelebrity(const PKS_ZC_OPEN_CAMP_CELEBRITY& m) { return ToCamp(CampManager::OnOpenCelebrity, m); }
bool OnCampCelebrity(const PKS_ZC_CAMP_CELEBRITY& m) { return ToCamp(CampManager::OnCelebrity, m); }
bool OnCampLeaderBoard(const PKS_ZC_CAMP_LEADERBOARD& m) { return ToCamp(CampManager::OnLeaderBoard, m); }

bool OnCampFamous(const PKS_ZC_CHANGE_FAMOUS& m) {
  CampBattleManager::IsFamous = m.IsFamous;
  return true;
}

}  // namespace NET::GAME_RES
