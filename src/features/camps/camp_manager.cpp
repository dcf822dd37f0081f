/*
 * Holds the player's membership of a camp and the lookups that depend on it. Init sets the camp
 * type and builds both camps, after which CurCamp picks the player's own through curCampIdx;
 * Forget undoes this when the character leaves. Join and change requests store a callback that the
 * matching reply calls later, and titles are found by walking the CampTitle table against the
 * player's prestige.
 */
#include "features/camps/camp_manager.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "config/data_list_manager.h"
#include "features/camps/camp_battle_manager.h"
#include "features/chat/chat_manager.h"
#include "hud/vek_gauage_bar.h"
#include "net/messages/camps.h"
#include "net/requests/camps.h"
#include "notify/red_event_manager.h"
#include "player/currencies.h"
#include "player/zone_visit.h"

Shared<CampTotem> CampManager::curTotem;
static const NET::Subjects ofCharges(CampManager::curTotem);
bool CampManager::IsCampLeader = false;

std::array<Shared<Camp>, 2> CampManager::campAry;

void CampManager::Init(int camp, const List<int>& totems) {
  PLAYER::campType = AsCampType(camp);
  // Reads the campType set just above, so the two lines can't be swapped.
  const bool joined = PLAYER::IsAlreadyJoin();
  campAry = {Make<Camp>(1), Make<Camp>(2)};
  // Camp 2 sits at index 1. The index must be set before SetTotemList, because CurCamp goes
  // through it.
  curCampIdx = joined ? camp - 1 : -1;
  if (joined) CurCamp()->SetTotemList(totems);
  RedEventManager::Raise(RedEvent::Charge);
  ChatManager::UpdateCampChannel();
}

// An index of 0 or more is set by Init alone, after it has filled campAry, so the entry returned
// exists.
Ref<Camp> CampManager::CurCamp() { return curCampIdx < 0 ? nullptr : campAry[curCampIdx]; }

void CampManager::UpdateCurCamp() {
  if (auto camp = CurCamp()) camp->UpdateTotems();
}

void CampManager::Forget() {
  // Clears LastGemId, or the next character's first gem would be compared with this one's last.
  Reset();
  PLAYER::campType = Util::CampType::None;
  curCampIdx = -1;
  curTotem = nullptr;
  curCandidates = nullptr;
  Candidates.Clear();
  celebrityList.clear();
  GemTip.clear();
  openCelebrityFromCamp.End();
  IsCampLeader = isCelebrity = isGetCelebrityReward = PLAYER::IsFromRunFor = false;
  TotalCandidatesCnt = celebrityRank = celebrityOffset = curCampId = AcquisitionCount = BlessingCount = GemId = 0;
}
void CharacterEnd::Camps() {
  CampManager::Forget();
  CampBattleManager::Forget();
}

Row CampManager::Config() { return DataListManager::inst.GetData("CampConfig", 1); }

int CampManager::DoneToday(CurrenciesType counter) {
  // Comes before the read, so that the count returned includes whatever the refresh changes.
  RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::CampCount);
  return PLAYER::HeldCoin(counter);
}

// --- joining

void CampManager::CampJoin(int campId, CampReply<PKS_ZC_JOININ_CAMP> answered) {
  // Stored before sending; a second request replaces the callback of one still unanswered.
  selCallback = std::move(answered);
  NET::GAME_REQ::Request_CampJoin(campId);
}

void CampManager::ChangeCamp(int campId, CampReply<PKS_ZC_REPLACE_CAMP> answered) {
  repCallback = std::move(answered);
  NET::GAME_REQ::Request_CampChange(campId);
}

// --- titles

std::string CampManager::GetPeerage(int prestige) {
  std::string title;
  for (Row row : *DataListManager::inst.GetDataList("CampTitle")) {
    // Relies on rows sorted by rising Renown. With 0, 100 and 500, a prestige of 250 stops at 500
    // and keeps the title of 100; exactly 100 already earns that title.
    if (row.GetInt("Renown") > prestige) break;
    title = row.Name();
  }
  return title;
}

std::string CampManager::CampLvName() { return GetPeerage(PLAYER::HeldCoin(CurrenciesType::Prestige)); }

int CampManager::NextPrestige() {
  const int prestige = PLAYER::HeldCoin(CurrenciesType::Prestige);
  for (Row row : *DataListManager::inst.GetDataList("CampTitle"))
    if (row.GetInt("Renown") > prestige) return row.GetInt("Renown");
  return -1;
}

void CampManager::OnChangeTitle(const PKS_ZC_CHANGE_TITLE& m) {
  auto actor = CharacterManager::GetActor(m.InstanceId);
  if (!actor) return;
  // Without an active bar the title is handed to DelayChangeTitle, started on the actor, instead
  // of being applied at once.
  if (actor->m_gaugeBar && actor->m_gaugeBar->object->Active()) actor->ChangeTitle(m.TItleId);
  else actor->Start(actor->DelayChangeTitle(m.TItleId));
}
