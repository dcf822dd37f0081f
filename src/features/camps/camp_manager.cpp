#include "features/camps/camp_manager.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "app/refresh_timer.h"
#include "config/data_list_manager.h"
#include "features/chat/chat_manager.h"
#include "hud/vek_gauage_bar.h"
#include "net/handlers.h"
#include "net/messages/camps.h"
#include "net/requests/camps.h"
#include "notify/red_event_manager.h"
#include "player/currencies.h"

Shared<CampTotem> CampManager::curTotem;
bool CampManager::IsCampLeader = false;

static Shared<Camp> s_curCamp;
static CampReply<PKS_ZC_JOININ_CAMP> s_selCallback;
static CampReply<PKS_ZC_REPLACE_CAMP> s_repCallback;

void CampManager::Init(int camp, const List<int>& totems) {
  const bool joined = camp == 1 || camp == 2;
  PLAYER::campType = joined ? static_cast<Util::CampType>(camp) : Util::CampType::None;
  s_curCamp = joined ? Make<Camp>(camp) : nullptr;
  if (joined) s_curCamp->SetTotemList(totems);
  RedEventManager::Raise(RedEvent::Charge);
  ChatManager::UpdateCampChannel();
}

Ref<Camp> CampManager::CurCamp() { return s_curCamp; }

void CampManager::UpdateCurCamp() {
  if (s_curCamp) s_curCamp->UpdateTotems();
}

Row CampManager::Config() { return DataListManager::inst.GetData("CampConfig", 1); }

int CampManager::DoneToday(CurrenciesType counter) {
  RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::CampCount);
  return PLAYER::HeldCoin(counter);
}

// --- joining

void CampManager::CampJoin(int campId, CampReply<PKS_ZC_JOININ_CAMP> answered) {
  NET::GAME_REQ::Request_CampJoin(campId);
  s_selCallback = std::move(answered);
}
bool NET::GAME_RES::OnCampJoin(const PKS_ZC_JOININ_CAMP& m) {
  s_selCallback(m);
  return true;
}

void CampManager::ChangeCamp(int campId, CampReply<PKS_ZC_REPLACE_CAMP> answered) {
  NET::GAME_REQ::Request_CampChange(campId);
  s_repCallback = std::move(answered);
}
bool NET::GAME_RES::OnCampChange(const PKS_ZC_REPLACE_CAMP& m) {
  s_repCallback(m);
  return true;
}

// --- titles

std::string CampManager::GetPeerage(int prestige) {
  std::string title;
  for (Row row : *DataListManager::inst.GetDataList("CampTitle")) {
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

bool NET::GAME_RES::OnCampChangeTitle(const PKS_ZC_CHANGE_TITLE& m) {
  auto actor = CharacterManager::GetActor(m.InstanceId);
  if (!actor) return true;
  if (actor->m_gaugeBar && actor->m_gaugeBar->object->Active()) actor->ChangeTitle(m.TItleId);
  else actor->Start(actor->DelayChangeTitle(m.TItleId));
  return true;
}
