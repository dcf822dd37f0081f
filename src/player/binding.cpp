/*
 * Copies what the server tells of a character into its actor's record, then refreshes the parts of
 * the HUD that depend on it. The player's own character also updates the globals in PLAYER and the
 * experience range, while others matter to the HUD only as the player's target. Short descriptions
 * are turned into the same three messages, so they can take the same path. What needs the player's
 * actor is put off through UI::Delay until there is one.
 */
#include "player/binding.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/health.h"
#include "base/log.h"
#include "battle/local_server/server_entry.h"
#include "features/camps/camp_battle_manager.h"
#include "features/camps/camp_manager.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/actors.h"
#include "player/actor_info.h"
#include "player/calc.h"
#include "player/player.h"
#include "ui/delayed_refresh.h"

namespace NET::GAME_RES {

int IdOfHere(const PKS_ZC_CHARACTER_INFO& info) {
  // The old id is kept only for the player's own uid and while its record still exists; otherwise
  // the server's id holds.
  const bool isKept = ServerEntry::inst().IsStart && info.uid == PLAYER::current_character_uid;
  return isKept && PLAYER::CurrentActorInfo() ? PLAYER::current_character_Id : info.id;
}

void BindCharacterInfo(const PKS_ZC_CHARACTER_INFO& told, bool needDestoryActor) {
  PKS_ZC_CHARACTER_INFO msg = told;
  // Replaced in a copy before BindPC, so the actor and current_character_Id below get the same id.
  msg.id = IdOfHere(told);
  CharacterManager::BindPC(msg, needDestoryActor);
  // What follows is kept once, for the player alone; another character's message must not
  // overwrite it.
  if (msg.uid != PLAYER::current_character_uid) return;
  CampManager::IsCampLeader = msg.IsCampLeader;
  CampBattleManager::IsFamous = msg.IsFamous;
  PLAYER::current_character_Id = msg.id;
  PLAYER::faceUrl = msg.faceUrl;
  LogInfo("BindCharacterInfo: " + PLAYER::faceUrl);
  PLAYER::BindExp();
}

void BindCharacterStat(const PKS_ZC_CHARACTER_STAT& msg) {
  auto info = CharacterManager::GetActorInfo(msg.instance_id);
  if (!info) return;
  for (auto& property : msg.property_list)
    if (property.key != "Power") info->stat.Set(property.key, property.value);  // power comes in a message of its own
}

void BindNature(const PKS_ZC_NATURELIST& msg) {
  auto info = CharacterManager::GetActorInfo(msg.InstanceId);
  if (!info || msg.result != PKS_ZC_NATURELIST::Result::success || msg.list.empty()) return;
  // All values are stored before health is applied, so a new maximum from the same list is already
  // in nature when SetHealth runs.
  for (auto& one : msg.list) info->nature.Set(one.key, one.value);
  const auto health = std::ranges::find(msg.list, static_cast<int>(NatureType::CAL_HP), &PKS_ZC_NATURE::key);
  // A list without CAL_HP neither touches health nor causes death.
  if (health != msg.list.end()) {
    CharacterManager::SetHealth(*info, health->value);
    auto actor = CharacterManager::GetActor(info->id);
    // Reads info->hp after SetHealth, not the number from the message.
    if (info->hp < 1 && actor) actor->ChangeState(CharacterState::DEAD, false);
  }
  if (info->uid == PLAYER::current_character_uid) {
    if (auto hud = UI::Hud()) hud->Invalidate_PlayerHud();
    // The experience bar is refreshed with the player's own natures; the target HUD is left alone.
    return PLAYER::BindExp();
  }
  auto player = PLAYER::CurrentActor();
  auto target = player ? player->TargetActor() : nullptr;
  if (target && target->Info->uid == info->uid) PLAYER::ReflushTargetHud();
}

PKS_ZC_CHARACTER_INFO GetCharInfo(const PKS_ZC_CHAR_SIMPLE_INFO& info) {
  return {.uid = info.uid,
          .id = info.id,
          .name = info.name,
          .jobID = info.jobID,
          .level = info.level,
          .posX = info.posX,
          .posY = info.posY,
          .angle = info.angle,
          .dummyHead = info.dummyHead,
          .dummyHeadTop = info.dummyHeadTop,
          .dummyHeadMiddle = info.dummyHeadMiddle,
          .dummyBLWeapon = info.dummyBLWeapon,
          .dummyMount = info.dummyMount,
          .dummyRoot = info.dummyRoot,
          .isFlying = info.isFlying,
          .camp = info.camp,
          .brickId = info.brickId,
          .TitleId = info.TitleId,
          .Fid = info.Fid,
          .lastMount = info.lastMount,
          .faceUrl = info.faceUrl,
          .MainId = info.MainId};
}
// Has no properties, so binding it changes no stat.
PKS_ZC_CHARACTER_STAT GetCharStat(const PKS_ZC_CHAR_SIMPLE_INFO& info) { return {.instance_id = info.id}; }
// The result keeps its default, and BindNature goes on only if that is success. As CAL_HP is in
// the list, a character described with 0 hp is put into the DEAD state on binding.
PKS_ZC_NATURELIST GetCharNature(const PKS_ZC_CHAR_SIMPLE_INFO& info) {
  auto nature = [](NatureType key, int value) { return PKS_ZC_NATURE{.key = static_cast<int>(key), .value = value}; };
  return {.InstanceId = info.id,
          .list = {nature(NatureType::speed, info.speed), nature(NatureType::CAL_HP, info.hp),
                   nature(NatureType::PRO_MAX_HP, info.maxHp)}};
}

}  // namespace NET::GAME_RES

namespace PLAYER {

int exp_min = 0, exp_max = 0;

void BindExp() {
  // Without the player's actor there is no job or level to look up, so exp_min and exp_max keep
  // their values until the delayed refresh.
  if (!CurrentActor()) return UI::Delay(UI::DelayType::UPDATE_EXP);
  auto info = CurrentActorInfo();
  auto range = Calc::GetExpRange(info->jobID, info->level);
  exp_min = range.min;
  exp_max = range.max;
  if (auto hud = UI::Hud()) hud->Invalidate_ExpBar();
}

void ReflushTargetHud() {
  if (!CurrentActor()) return UI::Delay(UI::DelayType::UPDATE_TARGETHUD);
  if (auto hud = UI::Hud()) hud->Invalidate_TargetHud();
}

}  // namespace PLAYER

void UI::ReflushExp() {
  // BindExp puts itself off when the actor is absent, so only the function part needs the check
  // below.
  PLAYER::BindExp();
  auto hud = Hud();
  if (hud && PLAYER::CurrentActor()) hud->Invalidate_Function();
}
void UI::ReflushTargetHud() { PLAYER::ReflushTargetHud(); }
