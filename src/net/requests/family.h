/*
 * Declares the requests about families and their dungeon. They all return void, so a caller learns
 * the outcome only from what the answer changes elsewhere. The longer lists are asked for by page.
 */
#pragma once
#include <string>

// Families and the family dungeon.
namespace NET::GAME_REQ {

void FamilyInfo(int page);
void FamilySearch(const std::string& str);
void FamilyJoin(int id);
void FamilyCreate(const std::string& name, const std::string& declaration);
void FamilyApplyList(int page);
void FamilyAcceptApply(int uid, bool agree);
void FamilyChangeTitle(int uid, int title);
void FamilyKick(int uid);
void FamilyQuit();
void FamilyRank(int camp);
void FamilyBless(bool useDiamond);
void FamilyEditContent(int type, const std::string& content);
void FamilyUnlockContribution();
// The index is sent as the id of the practice message.
void FamilyPractice(int index, bool useItem, bool useOne);
// Also turns on the wait display.
void FamilyPracticeInfo();
void Request_EnterFamilyBar();
void Request_FamilyDungeonInfo();
// Takes a dungeon id, while the reward and history requests below take a stage under the same
// parameter name.
void Request_FamilyDungeonEnter(int id);
void Request_FamilyDungeonFreBuy();
void Request_FamilyDungeonReward(int id);
void Request_FamilyDungeonFastPassHis(int id);
void Request_FamilyDungeonSingleHis(int id);
void Request_FamilyDungeonFamilyDamageHis(int id, int page);
void Request_LeaveDungeonFamily();

// --- nothing in the game calls this
void PKS_CZ_HELP_FAMILY_MEMBER(int mapId, int channel, float posX, float posY);

}  // namespace NET::GAME_REQ
