/*
 * Holds the ids and flags of the player, which other code reads and writes directly, and finds the
 * actor and its info from current_character_Id at each call, so a new id takes effect at once. The
 * CharacterEnd functions at the end clear what belongs to a character that leaves. The done flag
 * ties the two together: EnterMap_AfterOnce sets it, and Login clears it for the next character.
 */
#include "player/player.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "app/steps.h"
#include "config/data_list_manager.h"
#include "engine/core/object.h"
#include "features/chat/chat_channels.h"
#include "features/friends/friends.h"
#include "features/mounts/mount_list.h"
#include "player/actor_info.h"
#include "player/coin.h"
#include "player/power.h"
#include "player/speed.h"

namespace PLAYER {

int account_uid = 0;
std::string account_id;
int current_character_uid = 0;
int current_character_Id = 0;
std::string faceUrl;
int CAPTCHA = 0;
int GameServerID = 101;
std::string GameServerName;
DateTime createPlayerTime;
bool AllLoginDone = false;

int Channel = 0, TotalChannel = 0;
int DungeonUid = 0;
bool MapTransforming = false;
bool isEnterByTrigger = false;
int InTriangleIndex = -1;
bool petFlag = false;
int saveLookAngle = 0;
static bool done = false;  // the first map since entering the world has been entered

Ref<Actor> CurrentActor() { return CharacterManager::GetActor(current_character_Id); }
Shared<Actor_Info> CurrentActorInfo() { return CharacterManager::GetActorInfo(current_character_Id); }
Ptr<::Nature> Nature() {
  auto info = CurrentActorInfo();
  // Points into the info record and doesn't keep it alive, so fetch it anew and don't store it.
  return info ? &info->nature : nullptr;
}
Ptr<Currencies> Currrencise() {
  auto info = CurrentActorInfo();
  return info ? &info->currencies : nullptr;
}
int CurrentSpeed() { return SpeedOf(*Nature()); }

void EnterMap_AfterOnce() {
  if (!done) Friends::GetRedDot();
  // The first map after entering the world logs with All, later ones with Map; done must therefore
  // be set afterwards.
  LogChatSystem(done ? DEF_CHAT::Type::Map : DEF_CHAT::Type::All);
  done = true;
}

void SaveCurPlayerDir() {
  petFlag = true;
  // The cast drops the fraction: 89.9 degrees are kept as 89.
  saveLookAngle = static_cast<int>(CurrentActor()->object->Euler().y);
}

Ptr<const DataList> GameConfig() { return DataListManager::inst.GetDataList("GameConfig"); }
float Discount() { return DataListManager::inst.GetData("Discount", 1).GetFloat("Discount"); }

}  // namespace PLAYER

// --- clearing the data of a character that leaves
void CharacterEnd::CombatPower() { PLAYER::ForgetPower(); }
void CharacterEnd::CoinRefresh() { PLAYER::ClearCoinTasks(); }
void CharacterEnd::Mounts() { PLAYER::ResetMountList(); }
// Without this the next character's first map would count as a later one, and Friends::GetRedDot
// wouldn't be called.
void CharacterEnd::Login() { PLAYER::done = PLAYER::AllLoginDone = false; }
