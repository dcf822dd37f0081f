// A character reaches a new level.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "app/refresh_timer.h"
#include "app/sdk_util.h"
#include "engine/core/object.h"
#include "features/equipment/quick_equip.h"
#include "features/quests/stronger_manager.h"
#include "features/recharge/gift_packs.h"
#include "features/skills/skill_locks.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "net/messages/character.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/binding.h"
#include "player/player.h"
#include "scene/eff.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/ui.h"

namespace {
// Taken by value so that the copy can be changed. When the id in info isn't the one of this zone,
// the message, its stat and its nature all get current_character_Id, because OnLevelUp looks the
// actor up by it and binds each part separately. Without info, or with a matching id, the message
// comes back unchanged.
PKS_ZC_LEVELUP WithTheIdOfHere(PKS_ZC_LEVELUP m) {
  if (!m.info || NET::GAME_RES::IdOfHere(*m.info) == m.info->id) return m;
  m.instance_id = m.info->id = PLAYER::current_character_Id;
  if (m.stat) m.stat->instance_id = m.instance_id;
  if (m.nature) m.nature->InstanceId = m.instance_id;
  return m;
}

void UpdateHud() {
  auto hud = UI::Hud();
  if (!hud) return;
  hud->Invalidate_PlayerHud();
  hud->Invalidate_Quest();
  hud->Invalidate_Function();  // a new level may unlock entries
  hud->action->UpdateMenuItems(true);
}

void TellChannel(const Actor_Info& info) {
  // Levels below 36 are all reported, later ones only in tens: 35 and 40 are sent, 36 to 39
  // aren't. A rise of several levels reports just the one reached.
  if (info.level < 36 || info.level % 10 == 0)
    SDKUtil::SendCustomEvent("af_level_achieved", std::to_string(info.level));
  SDKUtil::SubmitGameInfo("3",
                          SDKUtil::PlayersInfo(RefreshTimer::GetUnixTimeStampSeconds(RefreshTimer::GetSyncTime())));
}

// Called after the new info, stat and nature are bound, so that the steps work with the new
// values.
void PlayerLevelUp(const Actor_Info& info) {
  PLAYER::BindExp();
  // An exception ends only its own step.
  const std::pair<const char*, void (*)(int)> steps[] = {
      {"HUD", [](int) { UpdateHud(); }},
      {"skill locks", [](int level) { PLAYER::UpdateBasicSkillLockStatus(level, PLAYER::SkillsOpen::ByLevelUp); }},
      {"advice",
       [](int level) {
         StrongerManager::UpdateAllCondition(level);
         StrongerManager::UpdatePetInfo();
       }},
      {"gift packs", [](int) { GiftPacks::OnLevelUp(); }},
  };
  // The lambdas capture nothing, as plain function pointers require, so the level comes in as an
  // argument.
  for (auto& [name, step] : steps) Guarded(name, [&] { step(info.level); });
  for (auto event : {RedEvent::Welfare7Day, RedEvent::WelfareSign, RedEvent::Level}) RedEventManager::Raise(event);
  TellChannel(info);
}
}  // namespace

namespace NET::GAME_RES {

void OnLevelUp(const PKS_ZC_LEVELUP& message) {
  const PKS_ZC_LEVELUP m = WithTheIdOfHere(message);
  SOUND::PlaySound("Sound/system/char_levelup");
  auto actor = CharacterManager::GetActor(m.instance_id);
  if (!actor) return;
  // Has to be read before BindCharacterInfo overwrites it.
  const int levelBefore = actor->Info->level;
  BindCharacterInfo(Here(*m.info, *actor), false);
  if (m.stat) BindCharacterStat(*m.stat);
  if (m.nature) BindNature(*m.nature);
  if (m.instance_id == PLAYER::current_character_Id) PlayerLevelUp(*actor->Info);
  EFF::Effect2(actor, "Level_Up");
  UI::AddEffect(UI::GetRoot(), "Eff_UI_DengJiTiSheng", "UI_Overstory");
  const int level = actor->Info->level;
  // From level 30 to 33 the second argument is 3. If the info already held the new level, the
  // difference is 0 and 1 is passed instead.
  PLAYER::CheckPackageFast(level, std::max(1, level - levelBefore));
}

void OnPCLevelUp(const PKS_ZC_LEVELUP_BROADCAST& m) {
  auto actor = CharacterManager::GetActor(m.info->id);
  // The player's own character is left to OnLevelUp; without this test the broadcast could bind it
  // and play the effect a second time.
  if (!actor || actor == PLAYER::CurrentActor()) return;
  auto info = Here(*m.info, *actor);
  BindCharacterInfo(GetCharInfo(info), false);
  BindCharacterStat(GetCharStat(info));
  BindNature(GetCharNature(info));
  EFF::Effect2(actor, "Level_Up");
}

}  // namespace NET::GAME_RES
