/*
 * Sends the requests for family membership, blessings, practice and the family dungeon. Each
 * function fills one message and passes it to Send without waiting for an outcome.
 * FamilyPracticeInfo also turns on the wait display.
 */
#include "net/requests/family.h"

#include "features/dungeons/dungeon_info.h"
#include "net/messages/family.h"
#include "net/net.h"
#include "ui/wait.h"

namespace NET::GAME_REQ {

void FamilyInfo(int page) { Send(PKS_CZ_FAMILY_INFO{.page = page}); }
void FamilySearch(const std::string& str) { Send(PKS_CZ_SEARCH_FAMILY{.name = str}); }
void FamilyJoin(int id) { Send(PKS_CZ_JOIN_FAMILY{.fid = id}); }
void FamilyCreate(const std::string& name, const std::string& declaration) {
  Send(PKS_CZ_CREATE_FAMILY{.name = name, .declaration = declaration});
}
void FamilyApplyList(int page) { Send(PKS_CZ_FAMILY_APPLY_LIST{.page = page}); }
// A refusal uses the same message as an acceptance, with agree set to false.
void FamilyAcceptApply(int uid, bool agree) { Send(PKS_CZ_FAMILY_APPLICATION_AGREE{.agree = agree, .applyUid = uid}); }
void FamilyChangeTitle(int uid, int title) { Send(PKS_CZ_ASSIGN_FAMILY_TITLE{.memberUid = uid, .title = title}); }
void FamilyKick(int uid) { Send(PKS_CZ_KICK_FAMILY_MEMBER{.memberUid = uid}); }
void FamilyQuit() { Send(PKS_CZ_QUIT_FAMILY{}); }
void FamilyRank(int camp) { Send(PKS_CZ_FAMILY_RANK{.camp = camp}); }
void FamilyBless(bool useDiamond) { Send(PKS_CZ_FAMILY_BLESS{.useDiamond = useDiamond}); }
void FamilyEditContent(int type, const std::string& content) {
  Send(PKS_CZ_FAMILY_CONTENT_EDIT{.type = type, .content = content});
}
void FamilyUnlockContribution() { Send(PKS_CZ_UNFREEZE_FAMILY_CONTRIBUTION{}); }
// The names change on the way: useOne fills single and index fills id, so (4, true, false) sends
// useItem true, single false and id 4.
void FamilyPractice(int index, bool useItem, bool useOne) {
  Send(PKS_CZ_FAMILY_PRACTICE{.useItem = useItem, .single = useOne, .id = index});
}
void FamilyPracticeInfo() {
  // Turned on before sending, so the display is already up when the request goes out.
  UI::Wait(true);
  Send(PKS_CZ_FAMILY_PRACTICE_INFO{});
}
void PKS_CZ_HELP_FAMILY_MEMBER(int mapId, int channel, float posX, float posY) {
  // The function has the same name as the message type and hides it inside this namespace. The
  // leading :: picks the global type; without it the name would mean the function and the braces
  // would not compile.
  Send(::PKS_CZ_HELP_FAMILY_MEMBER{.mapId = mapId, .channel = channel, .posX = posX, .posY = posY});
}
void Request_EnterFamilyBar() { Send(PKS_CZ_ENTER_FAMILY_BAR{}); }
void Request_FamilyDungeonInfo() { Send(PKS_CZ_GET_FAMILY_DUNGEON_INFO{}); }
void Request_FamilyDungeonEnter(int id) { Send(PKS_CZ_ENTER_FAMILY_DUNGEON{.DungeonId = id}); }
// The dungeon type is fixed to Family, so the caller passes nothing.
void Request_FamilyDungeonFreBuy() { Send(PKS_CZ_BUY_FAMILY_DUNGEON_COUNT{.dungeonType = DEF_DUNGEON::Family}); }
// From here to the damage history, id fills Stage, not DungeonId as in the enter request.
void Request_FamilyDungeonReward(int id) { Send(PKS_CZ_GET_FAMILY_DUNGEON_REWARD{.Stage = id}); }
void Request_FamilyDungeonFastPassHis(int id) { Send(PKS_CZ_GET_FAMILY_DUNGEON_FIRST{.Stage = id}); }
void Request_FamilyDungeonSingleHis(int id) { Send(PKS_CZ_GET_FAMILY_DUNGEON_SINGLE{.Stage = id}); }
void Request_FamilyDungeonFamilyDamageHis(int id, int page) {
  Send(PKS_CZ_GET_FAMILY_DUNGEON_ACCUMULATE{.Stage = id, .Page = page});
}
void Request_LeaveDungeonFamily() { Send(PKS_CZ_LEAVE_FAMILY_DUNGEON{}); }

}  // namespace NET::GAME_REQ
