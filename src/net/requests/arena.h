#pragma once

// The ranked arena.
namespace NET::GAME_REQ {

void Request_OpenArenaPanel();
void Request_GetArenaRankList();
void Request_GetArenaChallengeList();
void Request_ChangeChallengeList();
void Request_StartChallenge(int index, int actorUid);
void Request_ChallengeImmed(int diamondCnt);
void Request_BuyChallengeCnt(int diamondCnt);
void Request_JJCShowReply(int index);

// --- nothing in the game calls these
void Request_ChallengeFinish();
void Request_JJCEnable();

}  // namespace NET::GAME_REQ
