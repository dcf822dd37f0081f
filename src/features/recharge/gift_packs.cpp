#include "features/recharge/gift_packs.h"

#include "app/daily_resets.h"
#include "app/game_manager.h"
#include "app/steps.h"
#include "config/data_list_manager.h"
#include "features/lucky_draw/luck_draw.h"
#include "features/recharge/member_cards.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_function.h"
#include "net/messages/recharge.h"
#include "net/net.h"
#include "player/player.h"
#include "ui/ui.h"

namespace GiftPacks {
namespace {

// The packs of one mode, for one character.
struct PackManager : Tracked {
  explicit PackManager(bool isNew) : isNew(isNew) {
    if (auto table = DataListManager::inst.GetDataList(isNew ? "RechargeNew" : "Recharge"))
      for (Row row : *table)
        for (auto& rules : PackRules::All())
          if (int id = isNew ? rules.newID : rules.classicID; id != 0 && id == row.ID())
            packs.push_back(Make<GiftPack>(rules, row, isNew));
    if (isNew) std::stable_sort(packs.begin(), packs.end(), [](auto& a, auto& b) { return a->Order() < b->Order(); });
  }

  void UpdateRecharge() {
    for (auto& pack : packs) Guarded("gift pack", [&] { pack->Update(rechargeMsg); });
    if (auto hud = UI::GetPanelExist<Panel_PlayerInfoSimple>(); hud && hud->function) {
      hud->function->UpdateLuckyDraw();
      hud->function->UpdateDiamondLuckyDraw();
    }
    if (isNew) LuckyDrawNew::Inst().Init();
    LuckDraw::UpdateScreens();
  }

  void OnPlayerThere() {
    CatchUp();
    UpdateRecharge();
    IsInited = true;
  }

  void OnConnectionLost() {
    for (auto& pack : packs) pack->ForgetClaims();
  }

  const bool isNew;
  List<Shared<GiftPack>> packs;
  PKS_ZC_VIP_RECHARGE rechargeMsg;
  bool IsInited = false;
};

Shared<PackManager> s_classicPacks, s_newPacks;
Shared<PackManager>& ManagerOf(bool isNew) { return isNew ? s_newPacks : s_classicPacks; }

template <class Fits>
Shared<GiftPack> FindPack(bool isNew, Fits fits) {
  for (auto& pack : giftPackList(isNew))
    if (fits(*pack)) return pack;
  return nullptr;
}

void ResetPack(bool isNew, int id) {
  if (auto pack = FindPack(isNew, [&](auto& p) { return p.ID() == id; })) pack->ResetState();
}

}  // namespace

const List<Shared<GiftPack>>& giftPackList(bool isNew) {
  static const List<Shared<GiftPack>> none;
  return ManagerOf(isNew) ? ManagerOf(isNew)->packs : none;
}

Shared<GiftPack> Get(PackKind kind) {
  return FindPack(IsNewRechargeMode(), [&](auto& pack) { return pack.Kind() == kind; });
}

Shared<GiftPack> GetGiftByName(std::string_view key) {
  return FindPack(IsNewRechargeMode(), [&](auto& pack) { return pack.rules.key == key; });
}

bool IsInited() {
  auto& manager = ManagerOf(IsNewRechargeMode());
  return manager && manager->IsInited;
}

bool HasReward(std::string_view key) {
  auto pack = GetGiftByName(key);
  return pack && pack->IsOpen() && pack->Event();
}

void Update(const PKS_ZC_VIP_RECHARGE& status) {
  CatchUp();
  const bool isNew = IsNewRechargeMode();
  auto& manager = ManagerOf(isNew);
  const bool isFirst = !manager, playerThere = PLAYER::CurrentActorInfo() && PLAYER::Currrencise();
  if (isFirst) {
    manager = Make<PackManager>(isNew);
    NET::OnDisconnect(Bind(manager.Get(), &PackManager::OnConnectionLost));
  }
  manager->rechargeMsg = status;
  if (isFirst || playerThere) manager->UpdateRecharge();
  if (isFirst || !playerThere) GameManager::DoWaitCurrentActor(Bind(manager.Get(), &PackManager::OnPlayerThere));
}

void CatchUp() {
  Currencies unused;  // these resets touch no counter, and must also be noted while the player isn't there
  for (auto& rules : PackRules::All())
    for (auto type : rules.dailyResets) RefreshTimer::RefreshRestTime(type, unused);
}

void OnDiamondsSpent(int today, int inAll) {
  if (auto pack = Get(PackKind::DailyCostDiamond); pack && pack->AlreadyPay != today) pack->UpdateSpent(today);
  if (auto pack = Get(PackKind::AccumulateDiamond); pack && pack->AlreadyPay != inAll) pack->UpdateSpent(inAll);
}

void OnLevelUp() {
  if (auto fund = Get(PackKind::GrowthFund)) fund->UpdateProgress();
}

void OnMemberCardReward(const PKS_ZC_GET_ACTIVITY_REWARD& m) {
  auto cards = Get(PackKind::Cards);
  for (auto& card : MemberCard::All())
    if (cards && static_cast<int>(card.claim) == static_cast<int>(m.Type)) cards->OnClaimed(card.row);
}

}  // namespace GiftPacks

void DailyReset::NewRechargePack(int key) { GiftPacks::ResetPack(true, key); }
void DailyReset::ClassicRechargePack(int position) { GiftPacks::ResetPack(false, position + 1); }
void CharacterEnd::GiftPacks() { ::GiftPacks::s_classicPacks = ::GiftPacks::s_newPacks = nullptr; }
