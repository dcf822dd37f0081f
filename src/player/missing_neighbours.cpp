// Stand-ins for what the player's data calls of features that are not there yet.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "app/sdk_util.h"
#include "base/not_built.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/camps/camp_manager.h"
#include "features/chat/chat_channels.h"
#include "features/friends/friends.h"
#include "features/quests/quest_manager.h"
#include "features/quests/stronger_manager.h"
#include "features/recharge/gift_packs.h"
#include "features/recharge/vip_manager.h"
#include "features/skills/skill_locks.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "hud/widget_function.h"
#include "notify/notice_manager.h"
#include "notify/red_event_manager.h"
#include "scene/eff.h"

#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }
#define MISSING_VALUE __attribute__((weak))

MISSING(void, CharacterManager::BindPC(const PKS_ZC_CHARACTER_INFO&, bool))
MISSING(Ref<Actor>, CharacterManager::GetNearestTriggerWarpInRange(Vec2, float), nullptr)
MISSING(bool, Actor::IsDead() const, false)
MISSING(void, Actor::ChangeState(CharacterState, bool))
MISSING(void, Actor::GetEquip(int, int, bool))
STUB Routine Actor::DelayAddBuff(float) {
  NOT_BUILT("Actor::DelayAddBuff");
  co_return;
}

MISSING_VALUE Shared<Quest> QuestManager::curMainQuest;
MISSING_VALUE Shared<Quest> PLAYER::curQuestInfo;
MISSING_VALUE int VIPManager::VIPLevel = 0;
MISSING_VALUE bool CampManager::IsCampLeader = false;
MISSING_VALUE bool CampBattleManager::IsFamous = false;

MISSING(void, StrongerManager::UpdateAllCondition(int))
MISSING(void, StrongerManager::UpdatePetInfo())
MISSING(bool, GiftPacks::IsNewRechargeMode(), false)
MISSING(void, GiftPacks::OnDiamondsSpent(int, int))
MISSING(void, GiftPacks::OnLevelUp())
MISSING(void, PLAYER::UpdateBasicSkillLockStatus(int, int))
MISSING(void, PLAYER::LogChatSystem(DEF_CHAT::Type))
MISSING(void, Friends::GetRedDot())
MISSING(void, PVPExpManager::CheckAddExp(int, int))

MISSING(void, RedEventManager::Raise(EventType))
STUB NoticeManager& NoticeManager::Inst() {
  static NoticeManager manager;
  return manager;
}
MISSING(void, NoticeManager::ShowDailyNotice(std::string_view, std::string_view))

MISSING(Shared<Effect>, EFF::Effect2(Ptr<Actor>, std::string_view, const EffectOptions&), nullptr)
MISSING(void, EFF::DestroyEffect(Shared<Effect>))
MISSING(void, EFF::ScreenEffect(std::string_view))
MISSING(void, SDKUtil::SendCustomEvent(std::string_view, std::string_view))
MISSING(void, SDKUtil::SubmitGameInfo(std::string_view, const GameInfo&))

MISSING(void, Panel_PlayerInfoSimple::Invalidate_PlayerHud())
MISSING(void, Panel_PlayerInfoSimple::Invalidate_ExpBar())
MISSING(void, Panel_PlayerInfoSimple::Invalidate_TargetHud())
MISSING(void, Panel_PlayerInfoSimple::Invalidate_Buff())
MISSING(void, Panel_PlayerInfoSimple::Invalidate_Quest())
MISSING(void, Panel_PlayerInfoSimple::Invalidate_Function())
MISSING(void, Panel_PlayerInfoSimple::Function_RedDot())
MISSING(void, Panel_PlayerInfoSimple::ShowShopTip(float))
MISSING(bool, Panel_PlayerInfoSimple::IsAutoHunt() const, false)
MISSING(void, Panel_PlayerInfoSimple::SetAutoHuntWork(bool))
MISSING(void, Widget_Action_new::UpdateMenuItems(bool))
MISSING(void, Widget_Action_new::InitOBGetReward())
MISSING(void, Widget_Function::CheckStronger())
MISSING(void, Widget_Function::UpdateLuckyDraw())
MISSING(void, Widget_Function::UpdateDiamondLuckyDraw())
MISSING(void, Widget_Function::UpdateRedPackWall())
