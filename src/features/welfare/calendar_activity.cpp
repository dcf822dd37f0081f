#include "features/welfare/calendar_activity.h"

#include "actors/actor.h"
#include "app/daily_resets.h"
#include "app/game_manager.h"
#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/camps/camp_battle_manager.h"
#include "features/camps/camp_manager.h"
#include "features/dungeons/dungeon_store.h"
#include "features/family/dungeon/family_dungeon_manager.h"
#include "features/family/family_manager.h"
#include "features/quests/battle_assist_manager.h"
#include "features/quests/quest_manager.h"
#include "features/teams/team_boss.h"
#include "features/teams/tower_dungeon.h"
#include "features/welfare/activity_quest.h"
#include "net/messages/camps.h"
#include "net/questions.h"
#include "net/requests/dungeons.h"
#include "net/requests/quests.h"
#include "net/requests/world.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/function_router.h"
#include "player/inventory.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "player/zone_battle.h"
#include "scene/map_manager.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace {

constexpr int PVPExpTicket = 54001;

int Setting(std::string_view table, std::string_view column) {
  return DataListManager::inst.GetData(table, 1).GetInt(column);
}

// After the daily reset that may be due.
int Today(RefreshTimer::RefreshType reset, CurrenciesType counter) {
  RefreshTimer::RefreshRestTime(reset);
  return PLAYER::HeldCoin(counter);
}

int Used(int allowed, int left) { return Saturate(std::int64_t{allowed} - left); }

bool TurnDown(std::string_view message) {
  UI::FloatingMessage(message);
  return false;
}

bool LeadsBack(Ptr<IPanel> screen) {
  if (screen) screen->OnCloseEvent = UI::MadePanel("Panel_ActivityEntry")->StepAside();
  return bool(screen);
}

bool JoinCampBattle() {
  if (!Verification::Verify(LIMIT::CampBattles)) return TurnDown("Function_Closed");
  if (!CampBattleManager::CanEnterWorldMap(PLAYER::CurrentActor().Get())) return TurnDown("CampBattleMapClose");
  MapManager::Teleport(CampBattleManager::BattleID);
  BattleAssistManager::AutoNPCInPVP2 = true;
  return true;
}

bool JoinPVPExp() {
  const int map = PVPExpManager::GetSuitableMapId(PLAYER::CurrentActorInfo()->level);
  if (!Verification::Verify(LIMIT::ExperienceMaps) || map == -1) return TurnDown("PVPEnterLimit");
  if (PLAYER::HeldCount(PVPExpManager::TicketId()) > 0) MapManager::Teleport(map);
  else UI::FloatingMessage("PVPExpTicketNotEnough");
  return true;
}

bool JoinFamilyDungeon() {
  if (FamilyManager::RealTimeFamilyId == -1) return TurnDown("FamilyFirst");
  return FamilyDungeonManager::OpenIfUnlocked(FamilyManager::RealTimeLevel);
}

// The calendar requests them when it is made.
bool AreCelebritiesAsked() { return NET::IsAsked(PKS_CZ_OPEN_CAMP_CELEBRITY::messageId); }
bool JoinZoneWar();
Routine JoinZoneWarOnceKnown() {
  co_await Until([] { return !AreCelebritiesAsked(); });
  UI::ReleaseWait();
  if (UI::IsPanelVisible("Panel_ActivityEntry") && JoinZoneWar())
    UI::FindPanel("Panel_ActivityEntry")->SetVisible(false);
}

bool JoinZoneWar() {
  if (!Verification::Verify(LIMIT::ServerWar)) return TurnDown("ZoneWarEnterLimit");
  if (!CampManager::isCelebrity && AreCelebritiesAsked()) {
    UI::Wait();
    GameManager::Host().Start("joining the war", JoinZoneWarOnceKnown());
    return false;
  }
  if (!CampManager::isCelebrity) return TurnDown("ZoneWarNotCelebrity");
  if (!PLAYER::CanEnterZoneBattle()) return TurnDown("ZoneBattleInvalidTime");
  MapManager::BeginJourney();
  MapManager::Vanish();
  NET::GAME_REQ::Request_EnterZoneWar(Setting("BattleConfig", "MapId"));
  return true;
}

}  // namespace

bool EnterExpDungeon() {
  auto& dungeons = PLAYER::DungeonsOf(DEF_DUNGEON::OnHook);
  if (!Verification::Verify(LIMIT::OfflineDungeon) || dungeons.Empty()) return TurnDown("Function_Closed");
  NET::GAME_REQ::Request_EnterDungeon(dungeons.EntryAt(0).key, PLAYER::current_character_uid,
                                      PKS_CZ_ENTER_DUNGEON::DungeonIdType::Dungeon);
  return true;
}

// The counter says how many are left, so a new day fills it; at 0 the calendar would take them for used up.
void DailyReset::GateDefences() {
  int allowed = 0;
  if (auto activities = DataListManager::inst.GetDataList("Activity"))
    for (Row row : *activities)
      if (const CalendarActivity activity{row}; activity.Type() == CalendarActivity::CampBattleMap)
        allowed = std::max(allowed, activity.MaxCount());
  if (auto currencies = PLAYER::Currrencise()) currencies->Set(CurrenciesType::TeamGuardDungeonCount, allowed);
}

bool CalendarActivity::IsLevelLocked() const { return PLAYER::CurrentActorInfo()->level < OpenLevel(); }

int CalendarActivity::MaxCount() const { return Type() == PVEExp ? 1 : data.GetInt("CountMax"); }

int CalendarActivity::CurCount() const {
  using Reset = RefreshTimer::RefreshType;
  using Counter = CurrenciesType;
  switch (Type()) {
    case Treasure: return Today(Reset::Treasure, Counter::ActivityTreasureCount);
    case WorldBoss: return Used(MaxCount(), PLAYER::HeldCoin(Counter::TeamBossDungeonCount));
    case CampBuild: return Used(MaxCount(), CampManager::AcquisitionCount);
    case CampWar: RefreshTimer::RefreshRestTime(Reset::TeamGuard); return CampBattleManager::CampBattleTimes();
    case CampBattleMap: return Used(MaxCount(), Today(Reset::TeamGuard, Counter::TeamGuardDungeonCount));
    case PVPExp: return PLAYER::HeldCount(PVPExpTicket);
    case PVEExp: return Today(Reset::PVESeconds, Counter::PveExpTime) >= Setting("ConstConfig", "PveExpTime") ? 1 : 0;
    case FamilyDungeon:
      return std::max(0, Used(Setting("FamilyDungeonConfig", "Limit"),
                              Today(Reset::REFRESH_FAMILY_DUNGEON, Counter::FamilyDungeon)));
    case Tower: {
      const int runs = TowerDungeon::TotalRewardCnt();
      return std::max(0, std::min(runs, Used(runs, PLAYER::HeldCoin(Counter::TowerDungeonCount))));
    }
    case ZoneWar: return PLAYER::HeldCount(Setting("ActivityConfig", "ZoneWarTicket"));
    default: return 0;
  }
}

std::string CalendarActivity::CountText() const {
  if (Type() == PVPExp) return Format(TEXT::LABEL("PVPExpTicket"), CurCount());
  if (Type() == ZoneWar) return TEXT::LABEL("CelebrityCanEnter");
  return Format("{0}{1}/{2}", TEXT::LABEL(5185), CurCount(), MaxCount());
}

std::string CalendarActivity::GetOpenTime() const {
  switch (Type()) {
    case WorldBoss: return GameManager::GetWorldBossOpenTime();
    case CampBuild: return CampManager::BuildOpenTime();
    case CampWar: return CampBattleManager::CampBattleOpenTime();
    case CampBattleMap: return CampBattleManager::CampBattleDungeonOpenTime();
    case ZoneWar: return PLAYER::ZoneBattleOpenTime().value_or("");
    default: return "";
  }
}

bool CalendarActivity::Join() const {
  const bool isCounted = Type() != PVPExp && Type() != Tower && Type() != ZoneWar;
  if (isCounted && CurCount() >= MaxCount()) return TurnDown("DUNGEONFAILED_RESTTIME");
  if (!IsOpen()) return TurnDown("OpenTimeError");
  switch (Type()) {
    case Treasure:
      NET::GAME_REQ::Request_GetActivityTreasureTask();
      PLAYER::LetQuestsLead(true);
      return true;
    case WorldBoss: return LeadsBack(PLAYER::OpenScreen("Panel_WorldBoss"));
    case CampBuild: return LeadsBack(PLAYER::OpenScreen("Panel_CampBuild"));
    case CampWar: return LeadsBack(PLAYER::OpenScreen("Panel_CampWarEntry"));
    case CampBattleMap: return JoinCampBattle();
    case PVPExp: return JoinPVPExp();
    case PVEExp: return EnterExpDungeon();
    case FamilyDungeon: return JoinFamilyDungeon();
    case Tower: return LeadsBack(PLAYER::OpenPanel(FUNCTION::Tower));
    case ZoneWar: return JoinZoneWar();
    default: return true;
  }
}
