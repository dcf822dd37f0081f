/*
 * Maps the name of a way to earn experience or gold to three functions: the level it lacks, the
 * reason it has to wait, and how its screen opens. Closed asks the first two in that order, and Go
 * calls the third and hangs the way back to the advice on the screen it returns. The functions
 * share one signature per column, so a new route is a new line in the table.
 */
#include "features/quests/stronger_routes.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/camps/camp_manager.h"
#include "features/quests/panel_quest_detail.h"
#include "features/quests/panel_stronger.h"
#include "features/quests/quest_manager.h"
#include "features/teams/team_boss.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/function_router.h"
#include "player/player.h"
#include "player/verification.h"
#include "ui/ui.h"

namespace StrongerRoute {
namespace {

Row Config() { return DataListManager::inst.GetData("CampConfig", 1); }

// --- the level that a route needs while the player lacks it, else 0

template <int row>
int Limit() {
  // The row is a template argument, so that each use is a plain function without parameters, as
  // the table needs.
  return Verification::Verify(row) ? 0 : Verification::GetLimitLevel(row);
}
template <int row>
int Activity() {
  const int level = DataListManager::inst.GetData("Activity", row).GetInt("OpenLevel");
  // With an OpenLevel of 30, a player of level 29 gets 30 and one of level 30 gets 0.
  return PLAYER::CurrentActorInfo()->level < level ? level : 0;
}
int Always() { return 0; }
// Whether it is open is QuestManager's answer; the level from the table is just the number to
// show.
int CampQuests() { return QuestManager::IsCampDailyQuestOpen() ? 0 : Config().GetInt("QuestOpenLevel"); }

// --- why it has to wait, or ""

std::string Never() { return ""; }
std::string Daily(std::string_view when) { return Format(TEXT::LABEL("DailyOpen"), when); }
std::string Worshipped() {
  // Runs before the held count is read, so that the comparison uses the count as it stands
  // afterwards.
  RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::CampCount);
  const bool done = PLAYER::HeldCoin(CurrenciesType::CampDiamondWorship) >= Config().GetInt("CampDiamondWorshipCount");
  return done ? TEXT::LABEL("DailyFinish") : "";
}
std::string Built() {
  // The opening moment itself still counts as too early. Whether the quest is done is asked after
  // that.
  if (RefreshTimer::GetSyncTime() <= RefreshTimer::ParseMoment(Config().Get("AcquisitionOpenTime")))
    return Daily(Config().Get("AcquisitionOpenTime"));
  return CampManager::CampBuildQuestDone() ? TEXT::LABEL("DailyFinish") : "";
}
// An empty open time means there is nothing to wait for; any other text puts the route off.
std::string NoBoss() { return GameManager::GetWorldBossOpenTime().empty() ? "" : Daily(TEXT::LABEL("OnTime")); }
std::string Voted() { return PLAYER::HeldCoin(CurrenciesType::CampVoteCount) >= 1 ? TEXT::LABEL("AlreadyVote") : ""; }
std::string Paid() {
  const bool got = PLAYER::HeldCoin(CurrenciesType::CampCelebrity) >= Config().GetInt("CampWorshipCount");
  return got ? TEXT::LABEL("AlreadyGot") : "";
}

// --- the way; returns the screen that leads back, or null

template <FUNCTION::Id function>
Ptr<IPanel> Open() {
  return PLAYER::OpenPanel(function);
}
Ptr<IPanel> Show(std::string_view panel) {
  auto screen = UI::MadePanel(panel);
  screen->SetVisible(true);
  return screen;
}
Ptr<IPanel> OpenCampQuests() {
  Panel_QuestDetail::ShowQueslPanel();
  return UI::GetPanel<Panel_QuestDetail>();
}
// Returns null, so Go hangs no way back on this screen.
Ptr<IPanel> OpenTeams() {
  Show("Panel_TeamDungeon");
  return nullptr;
}
// These open with the server's answer.
Ptr<IPanel> OpenWorship() {
  CampManager::OpenWorship();
  return nullptr;
}
// Unlike Show, this doesn't make the screen visible. It is returned all the same, so that Go can
// set its close event before the answer opens it.
Ptr<IPanel> OpenElection() {
  CampManager::OpenElection(1);
  return UI::MadePanel("Panel_CampVote");
}
Ptr<IPanel> OpenCelebrity() {
  CampManager::OpenCelebrity();
  return UI::MadePanel("Panel_CampCelebrity");
}
Ptr<IPanel> OpenHunts() { return Show("Panel_ActivityEntry"); }

struct Route {
  std::string_view name;
  int (*lacksLevel)();
  std::string (*waits)();
  Ptr<IPanel> (*open)();
};
constexpr Route routes[] = {
    {"DiamondWorship", Limit<115>, Worshipped, OpenWorship},
    {"ExpDungeon", Limit<70>, Never, Open<FUNCTION::ExpDungeon>},
    {"CampBuild", Activity<3>, Built, Open<FUNCTION::CampBuild>},
    {"GoldDungeon", Limit<69>, Never, Open<FUNCTION::GoldDungeon>},
    {"GoldExchange", Always, Never, Open<FUNCTION::BuyGold>},
    {"RewardTask", CampQuests, Never, OpenCampQuests},
    {"TeamDungeon", Limit<61>, Never, OpenTeams},
    {"MonsterDungeon", Activity<7>, NoBoss, Open<FUNCTION::WorldBoss>},
    {"MonsterDungeonGold", Activity<7>, NoBoss, Open<FUNCTION::WorldBoss>},
    {"CampVote", Limit<111>, Voted, OpenElection},
    {"CampPay", Limit<23>, Paid, OpenCelebrity},
    {"PVPExp", Limit<122>, Never, OpenHunts},
    {"PVPGold", Limit<122>, Never, OpenHunts},
    {"PVEExp", Limit<123>, Never, OpenHunts},
    {"PVEGold", Limit<123>, Never, OpenHunts},
};
// Names are compared exactly, and an unknown one gives null, which both callers check.
const Route* Find(std::string_view name) {
  for (auto& route : routes)
    if (route.name == name) return &route;
  return nullptr;
}

}  // namespace

// A lacking level comes before any other reason, so waits() runs only once the level is reached. A
// level of 30 gives "30" followed by the label. An unknown name gives "", the same as an open
// route.
std::string Closed(std::string_view name) {
  auto route = Find(name);
  if (!route) return "";
  const int level = route->lacksLevel();
  return level ? ToText(level) + TEXT::LABEL("LevelOpen") : route->waits();
}
void Go(std::string_view name) {
  auto route = Find(name);
  // The advice steps aside before the new screen opens, and what StepAside returns becomes that
  // screen's close event. If open() returns null, it is not used.
  auto back = UI::GetPanel<Panel_Stronger>()->StepAside();
  if (auto screen = route ? route->open() : nullptr) screen->OnCloseEvent = back;
}

}  // namespace StrongerRoute
