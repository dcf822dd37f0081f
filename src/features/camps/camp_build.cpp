// The building of the camp: the server sends which gem the player carries, and the game tells the player its fate.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "app/popups.h"
#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "features/camps/camp_manager.h"
#include "features/camps/panel_camp_build.h"
#include "features/quests/battle_assist_manager.h"
#include "features/quests/quest_manager.h"
#include "hud/vek_gauage_bar.h"
#include "net/messages/camps.h"
#include "net/requests/camps.h"
#include "notify/notice_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/notices.h"
#include "ui/ui.h"

// Keeps the state of the building quest in static fields and tells the player what each server
// message changes. OnAcquisitionTask is where the data enters: it stores the counts and the gem,
// has SetGemTip compare the gem with LastGemId, and then moves LastGemId on for the next message.
// ShowGemOver draws the gem, both for the player's own actor and for the one named in
// OnReceiveGemId. The remaining methods answer whether a quest can be taken or its map entered,
// from these counts, the configured hours and QuestManager::campBuildQuest.
int CampManager::AcquisitionCount = 0, CampManager::BlessingCount = 0, CampManager::GemId = 0,
    CampManager::LastGemId = 0;

std::string CampManager::GemTip;

bool CampManager::CanReceiveBuildMession() {
  const DateTime now = RefreshTimer::GetSyncTime();
  auto moment = [](const char* column) { return RefreshTimer::ParseMoment(Config().Get(column)); };
  // Both ends are inclusive, so the opening and the closing moment themselves still count as open.
  return moment("AcquisitionOpenTime") <= now && now <= moment("AcquisitionCloseTime");
}

std::string CampManager::BuildOpenTime() {
  return CanReceiveBuildMession() ? "" : Config().GetString("AcquisitionOpenTime");
}

// A quest in hand means not done, even when the count has already fallen to 0.
bool CampManager::CampBuildQuestDone() { return !QuestManager::campBuildQuest && AcquisitionCount < 1; }

bool CampManager::ReceiveCampBuildQuest() {
  if (QuestManager::campBuildQuest) {
    UI::FloatingMessage("CampBuildQuestAlreadyExist");
    return false;
  }
  NET::GAME_REQ::Request_ReceiveCampBuildQuest();
  return true;
}

// A visible panel is run through OnOpen again so that it shows the present state; a hidden one is
// left alone.
void CampManager::OnReceiveBuildMession(const PKS_ZC_GET_ACQUISITION_TASK& m) {
  using Result = PKS_ZC_GET_ACQUISITION_TASK::RESULT;
  if (m.Result == Result::NO_TIMES) UI::FloatingMessage("CampBuildNoTimes");
  if (m.Result == Result::TIME_ERROR) UI::FloatingMessage("CampBuildTime");
  if (UI::IsPanelVisible<Panel_CampBuild>()) UI::GetPanel<Panel_CampBuild>()->OnOpen();
}

bool CampManager::CanEnterCampBuildMap() {
  const auto quest = QuestManager::campBuildQuest;
  const char* refusal = nullptr;
  // The first reason that applies is the one told: with a count of 0 and no quest, the player
  // hears of the count.
  if (AcquisitionCount < 1) refusal = "AcquisitionCountNotEnough";
  else if (!quest) refusal = "CampBuildQuestIsNull";
  else if (quest->IsComplete && !quest->isCommit) refusal = "CampBuildQuestNeedCommit";
  if (refusal) UI::FloatingMessage(refusal);
  return !refusal;
}

// --- the gem

std::string CampManager::GetGemColor(int gemId) {
  constexpr const char* colours[] = {"White", "Green", "Blue", "Purple"};
  return gemId >= 1 && gemId <= 4 ? TEXT::MESSAGE(colours[gemId - 1]) : "";
}

static void ShowGemOver(Ref<Actor> actor, int gemId) {
  if (!actor) return;
  // Stored before the bar is looked at, so that an actor without a bar still keeps its gem for
  // later.
  actor->Info->gemId = gemId;  // for the bar, which may be rebuilt, as after mounting
  if (!actor->m_gaugeBar) return;
  if (gemId < 1) actor->m_gaugeBar->HideGem();
  else actor->m_gaugeBar->ShowGem(ToText(gemId));
}

void CampManager::ShowBuildGem() {
  if (QuestManager::campBuildQuest) ShowGemOver(PLAYER::CurrentActor(), GemId);
}

void CampManager::SetGemTip() {
  constexpr const char* tips[] = {"CampBuildGem1", "CampBuildGem2", "CampBuildGem3", "CampBuildGem4"};
  // Needs GemId to be at least 1, which OnAcquisitionTask checks. A gem above 4 has no text of its
  // own, and the box then shows just the blessings left.
  const char* tip = GemId <= std::ssize(tips) ? tips[GemId - 1] : nullptr;
  const char* notice = "CampRockUp";
  // From 0 to 2 the notice is CampRockGot with the text of gem 2; from 3 to 2 both texts are
  // replaced by those for a loss; from 2 to 3 the defaults stand.
  if (LastGemId < 1) {
    notice = "CampRockGot";
  } else if (GemId < LastGemId) {
    tip = "CampBuildGemDown";
    notice = "CampRockDown";
  } else if (GemId == LastGemId) {
    tip = "CampBuildGemNotChange";
    notice = "CampRockNoChange";
  }
  NoticeManager::Inst().ShowDailyNotice(notice, ToText(GemId));
  GemTip = (tip ? TEXT::MESSAGE(tip) + "\n" : "") + Format(TEXT::MESSAGE("RestBlessingCnt"), BlessingCount);
  UI::FloatingBox(GemTip);
}

void CampManager::OnAcquisitionTask(const PKS_ZC_ACQUISITION_TASK& m) {
  BlessingCount = m.BlessingCount;
  AcquisitionCount = m.AcquisitionCount;
  GemId = m.GemId;
  // Must run before LastGemId is overwritten, or each gem would be compared with itself and
  // reported as unchanged.
  if (GemId >= 1) SetGemTip();
  LastGemId = std::max(GemId, 0);
  ShowGemOver(PLAYER::CurrentActor(), GemId);

  const auto quest = QuestManager::campBuildQuest;
  if (m.IsDeleteTask == 1 || (quest && quest->isCommit)) GameManager::RemoveCampBuildQuest();
  if (m.Reward) {
    UI::GetPanel<Panel_CampBuildRes>()->Init(*m.Reward);
    UI::SetVisiblePanel<Panel_CampBuildRes>(true);
  }
  BattleAssistManager::DoNext();
}

namespace NET::GAME_RES {

// Leaves GemId alone, since the actor may be another player's; an actor that isn't found is
// skipped.
void OnReceiveGemId(const PKS_ZC_ACQUISITION_BRICK_ID& m) {
  ShowGemOver(CharacterManager::GetActor(m.InstanceId), m.BrickId);
}

}  // namespace NET::GAME_RES
