#pragma once

// Camps, their elections and battles.
namespace NET::GAME_REQ {

void Request_CampJoin(int campId);
void Request_CampChange(int campId);
void Request_CampTotemCharged(int totemId);
void Request_ReceiveCampBuildQuest();
void Request_OpenElection(int page);
void Request_CampVote(int uid);
void Request_CampRunfor();
void Request_CampWorship(bool isDiamond);
void Request_CampOpenWorship();
void Request_CampCelebrity();
void Request_CampOpenCelebrity();
void Request_CampLeaderBoard(int campId);
void Request_CampBattleInfo();
void Requset_HonorBattleRank(int camp, int page);
void Requset_HonorBattleReward();

// --- nothing in the game calls this
void Request_CommitCampBuildQuest();

}  // namespace NET::GAME_REQ
