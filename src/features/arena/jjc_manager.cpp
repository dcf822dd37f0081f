// A replay from its request to its result.
#include "features/arena/jjc_manager.h"

#include "actors/actor.h"
#include "actors/actor_binding.h"
#include "actors/character_manager.h"
#include "app/steps.h"
#include "base/log.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "features/arena/arena.h"
#include "features/arena/panel_arena_result.h"
#include "hud/auto_hunt.h"
#include "login/panel_loading.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/notices.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"

bool JJCManager::isJJC = false, JJCManager::isPlaying = false;

void JJCManager::AwaitFight() {
  PLAYER::StopAutoHunt();
  Reset();
  UI::CloseAllPanel(true);
  auto loading = UI::GetPanel<Panel_Loading>();
  loading->Init(ARENA::MapID);
  loading->SetVisible(true);
  inst().Start("wait", []() -> Routine {
    co_await Seconds(15);
    inst().GiveUp();
  }());
}

void JJCManager::GiveUp() {
  Stop("wait");
  if (UI::IsPanelVisible<Panel_Loading>()) {
    UI::SetVisiblePanel<Panel_Loading>(false);
    UI::RecoverAll(true);
  }
  UI::FloatingMessage("NoFightToShow");
}

static Shared<Actor_Info> FighterRecord(const FighterDescription& fighter, int id) {
  Row job = DataListManager::inst.GetData("Job", fighter.job);
  if (!job) return nullptr;
  auto info = Make<Actor_Info>();
  info->id = id;
  info->isPc = true;
  info->name = fighter.name;
  info->level = fighter.level;
  info->jobID = fighter.job;
  info->sex = Actor_Info::GetSex(fighter.job);
  info->hudIcon = job.Get("face_Icon");
  info->atksound = job.Get("AtkSound");
  info->hp = fighter.maxHp;
  info->nature.Set(NatureType::PRO_MAX_HP, fighter.maxHp);
  info->nature.Set(NatureType::CAL_HP, fighter.maxHp);
  info->mountId = fighter.mount;
  info->rootId = fighter.root;
  info->weaponBL = fighter.weapon;
  info->headTopId = fighter.headTop;
  info->headMiddleId = fighter.headMiddle;
  return info;
}

void JJCManager::Init(const Fight& fight, bool backToArena) {
  constexpr Util::Vec2 LeftPlace{998.5f, 1003.3f}, RightPlace{993.8f, 998.63f};
  Reset();
  JJCManager& manager = inst();
  const auto first = FighterDescription::Parse(fight.info1), second = FighterDescription::Parse(fight.info2);
  auto left = first ? FighterRecord(*first, ARENA::FirID) : nullptr;
  auto right = second ? FighterRecord(*second, ARENA::SecID) : nullptr;
  if (!left || !right) {
    LogWarning("a fight can't be shown: the description of a fighter is damaged");
    return manager.GiveUp();
  }

  // What asks for the player's speed or money during the replay asks the left fighter.
  const Actor_Info& me = *PLAYER::CurrentActorInfo();
  if (me.nature.ContainKey(NatureType::speed)) left->nature.Set(NatureType::speed, me.nature[NatureType::speed]);
  left->currencies = me.currencies;
  Arena::myId = PLAYER::current_character_Id;
  CharacterManager::BindPVPPC(left, LeftPlace);
  CharacterManager::BindPVPPC(right, RightPlace);

  manager.m_staffIds = {ARENA::FirID, ARENA::SecID};
  manager.m_scripts = {BattleScript(fight.script1), BattleScript(fight.script2)};
  manager.isWin = first->name == me.name ? first->won : second->won;
  manager.mBackToArena = backToArena;
  manager.m_staged = isJJC = true;
  manager.Start(manager.AddMap());
  manager.Start(manager.SetActors());
}

void JJCManager::StartPVP() {
  isPlaying = true;
  Start(DoUpdate());
}

// At most one line of each script in a frame, so that each is seen to begin.
Routine JJCManager::DoUpdate() {
  const float startTime = Time::Now();
  while (true) {
    for (int side : {0, 1})
      if (const ScriptLine* line = m_scripts[static_cast<std::size_t>(side)].Next(Time::Now() - startTime))
        Guarded("a line of a fight", [&] { Play(side, *line); });
    if (m_scripts[0].IsOver() && m_scripts[1].IsOver()) break;
    co_await NextFrame();
  }
  isPlaying = false;
  co_await Seconds(1.06);
  Over();
}

void JJCManager::Over() {
  UI::GetPanel<Panel_ArenaResult>()->Init(isWin, mBackToArena);
  UI::SetVisiblePanel<Panel_ArenaResult>(true);
}

void JJCManager::Reset() {
  if (Exists()) inst().Clear();
  isPlaying = false;
}

void JJCManager::Clear() {
  StopAll();
  if (!std::exchange(m_staged, false)) return;
  if (PLAYER::current_character_Id == ARENA::FirID) PLAYER::current_character_Id = Arena::myId;
  if (auto player = PLAYER::CurrentActor()) player->SetTarget(nullptr);
  for (int id : std::exchange(m_staffIds, {})) CharacterManager::RemoveActor(id);
  for (auto& part : {mapGO, m_ground})
    if (part) engine::Destroy(part.Get());
  actorList = {};
  m_units = {};
  m_scripts = {BattleScript(), BattleScript()};
}

void ZoneEnds::Arena() {
  if (JJCManager::IsReplay()) JJCManager::isJJC = false;
  JJCManager::Reset();
}
