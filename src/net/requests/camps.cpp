/*
 * Wraps the camp actions, elections, worship and battle queries as one message each and passes it
 * to Send at once. Ids, pages and flags go out as the caller gave them, and the answers are not
 * handled here.
 */
#include "net/requests/camps.h"

#include "net/messages/camps.h"
#include "net/net.h"

namespace NET::GAME_REQ {

void Request_CampJoin(int campId) { Send(PKS_CZ_JOININ_CAMP{.CampId = campId}); }
void Request_CampChange(int campId) { Send(PKS_CZ_REPLACE_CAMP{.CampId = campId}); }
void Request_CampTotemCharged(int totemId) { Send(PKS_CZ_TOTEM_CHARGED{.TotemId = totemId}); }
void Request_ReceiveCampBuildQuest() { Send(PKS_CZ_GET_ACQUISITION_TASK{}); }
void Request_CommitCampBuildQuest() { Send(PKS_CZ_FINISH_ACQUISITION_TASK{}); }
void Request_OpenElection(int page) { Send(PKS_CZ_OPEN_ELECTION{.page = page}); }
void Request_CampVote(int uid) { Send(PKS_CZ_CAMP_VOTE{.PcUid = uid}); }
void Request_CampRunfor() { Send(PKS_CZ_CAMP_RUNFOR{}); }
void Request_CampWorship(bool isDiamond) { Send(PKS_CZ_CAMP_WORSHIP{.IsDiamond = isDiamond}); }
void Request_CampOpenWorship() { Send(PKS_CZ_OPEN_CAMP_WORSHIP{}); }
void Request_CampCelebrity() { Send(PKS_CZ_CAMP_CELEBRITY{}); }
void Request_CampOpenCelebrity() { Send(PKS_CZ_OPEN_CAMP_CELEBRITY{}); }
void Request_CampLeaderBoard(int campId) { Send(PKS_CZ_CAMP_LEADERBOARD{.CampId = campId}); }
void Request_CampBattleInfo() { Send(PKS_CZ_CAMPBATTLE_INFO{}); }
// Designated initializers must follow the order in which the message declares its fields, so page
// stands before camp although the parameters come the other way round. Both are int: the call (2,
// 5) sends camp 2 and page 5.
void Requset_HonorBattleRank(int camp, int page) { Send(PKS_CZ_CAMP_HONOR_BATTLE_RANK{.page = page, .camp = camp}); }
void Requset_HonorBattleReward() { Send(PKS_CZ_CAMP_HONOR_BATTLE_REWARD{}); }

}  // namespace NET::GAME_REQ
