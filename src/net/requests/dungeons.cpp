/*
 * Sends the requests for dungeons and the wonderland, one message per call. Most functions only
 * move their arguments into the message. Leaving a dungeon is the exception, as it changes local
 * state in a fixed order before it sends.
 */
#include "net/requests/dungeons.h"

#include "features/dungeons/run_rewards.h"
#include "net/local_battle.h"
#include "net/messages/dungeons.h"
#include "net/net.h"

namespace NET::GAME_REQ {

// The second int, named uid in the header, is not sent; only the id and the type are.
void Request_EnterDungeon(int id, int, PKS_CZ_ENTER_DUNGEON::DungeonIdType type) {
  Send(PKS_CZ_ENTER_DUNGEON{.DungeonId = id, .Type = type});
}
// The local battle ends first, so that the request goes to the zone server.
void Request_DungeonLeave(int id, int uid) {
  StopLocalBattle();
  // Comes before Send, so that leaving has already begun when an answer arrives.
  PLAYER::BeginLeaving();
  Send(PKS_CZ_LEAVE_DUNGEON{.DungeonId = id, .DungeonUid = uid});
}
// Unlike the enter request, this one does send the uid of the run, together with the stars.
void Request_DungeonEnd(int id, int uid, PKS_CZ_DUNGEON_END::DungeonIdType type, int star) {
  Send(PKS_CZ_DUNGEON_END{.DungeonId = id, .DungeonUid = uid, .Type = type, .stars = star});
}
void Request_DungeonFinish() { Send(PKS_CZ_QUICK_FINISH_DUNGEON{}); }
void Request_DungeonRaids(int id, int times) { Send(PKS_CZ_DUNGEON_RAIDS{.DungeonId = id, .Count = times}); }
void Request_DungeonResetEnterNum(int id) { Send(PKS_CZ_RESET_DUNGEON_NUMBER{.DungeonId = id}); }
// The argument fills PcUid, not DungeonId as in the request above.
void Request_DungeonStamina(int id) { Send(PKS_CZ_RESET_DUNGEON_STAMINA{.PcUid = id}); }
void Request_BenefitDungeonBuy(int type) { Send(PKS_CZ_BUY_BENEFIT_DUGEON_COUNT{.dungeonType = type}); }
void Requeset_OpenDungeonRewardBox(int type, int areaID, int step) {
  Send(PKS_CZ_DUNGEON_AREA_REWARD{.dungeonType = type, .areaId = areaID, .step = step});
}
void Request_DungeonLettery(int step) { Send(PKS_CZ_DUNGEON_LOTTERY{.step = step}); }
void Request_ActivationBoss() { Send(PKS_CZ_ACTIVATION_BOSS{}); }
void Request_BattleEntry(int instanceID) { Send(PKS_CZ_BATTLE_ENTER{.instance_id = instanceID}); }
void Request_WonderLandBuyEnterNum(int num) { Send(PKS_CZ_ADD_WONDERLAND_C_NUMBER{.Number = num}); }
// The box index is sent unshifted, so the caller has to count the boxes the way the receiver does.
void Request_WonderLandBoxReward(int stepID, int boxIdx) { Send(PKS_CZ_AREA_REWARD{.Id = stepID, .IndexNum = boxIdx}); }
void Request_WonderLandPray() { Send(PKS_CZ_WONDERLAND_PRAYER{}); }
void Request_WonderLandPrayObtain() { Send(PKS_CZ_GET_PRAYER_REWARD{}); }
void Request_WonderLandPrayRedeem() { Send(PKS_CZ_RESET_PRAYER{}); }

}  // namespace NET::GAME_REQ
