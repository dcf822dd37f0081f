/*
 * Keeps the player's currency amounts up to date and announces the changes. A message enters at
 * OnCurrencies; SetCoinInfo then compares each amount with the held one, shows gains, runs the
 * coin tasks and stores it. Gift packs and panels follow once all amounts are in, then BindExp and
 * the RefreshCurrenciesTask signal. The queries in PLAYER read the same store that SetCoinInfo
 * writes, while those in Coin read only the table "Currencies".
 */
#include "player/coin.h"

#include "base/number.h"
#include "config/data_list_manager.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/recharge/gift_packs.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "net/messages/records.h"
#include "notify/notice_manager.h"
#include "notify/red_event_manager.h"
#include "player/binding.h"
#include "scene/map_manager.h"
#include "ui/panel_resources.h"
#include "ui/ui.h"

namespace {
OrderedMap<CurrenciesType, OrderedMap<int, PLAYER::CoinTask>> CoinRefreshTask;

// The chat's text for each kind of gain.
constexpr struct {
  CurrenciesType type;
  const char* key;
} Notices[] = {
    {CurrenciesType::Exp, "ResourceExp"},
    {CurrenciesType::Physical, "ResourcePhy"},
    {CurrenciesType::GOLD, "ResourceGold"},
    {CurrenciesType::Diamond, "ResourceDiamond"},
    {CurrenciesType::Prestige, "ResourcePrestige"},
    {CurrenciesType::VirtueValue, "ResourceVirtue"},
    {CurrenciesType::WisdomValue, "ResourceWisdom"},
    {CurrenciesType::FashionCoin, "ResourceFashion"},
    {CurrenciesType::WonderlandCoin, "ResourceWonderland"},
    {CurrenciesType::ChallangeCoin, "ResourceJJC"},
    {CurrenciesType::CampCoin, "ResourceCamp"},
};

Row Data(int coinid) { return DataListManager::inst.GetData("Currencies", coinid); }
}  // namespace

std::string Coin::QueryCoinName(int coinid) { return Data(coinid).Name(); }
// -1 for an unknown name.
int Coin::QueryCoinID(std::string_view coinName) {
  Row row = DataListManager::inst.GetData("Currencies", coinName);
  return row ? row.ID() : -1;
}
std::string Coin::QueryCoinAtlas(int coinid) { return Data(coinid).GetString("atlas"); }
std::string Coin::QueryCoinIcon(int coinid) { return Data(coinid).GetString("icon"); }
std::string Coin::QueryCoinNameCN(int coinid) { return Data(coinid).GetString("describe"); }
std::string Coin::QueryCoinDetail(int coinid) { return Data(coinid).GetString("detail"); }

std::string DEF_CURRENCY::GetSpriteName(int id) {
  const auto coin = static_cast<CurrenciesType>(id);
  return coin == CurrenciesType::GOLD ? "M001" : coin == CurrenciesType::Diamond ? "M002" : "";
}

void Coin::SetCoinInfo(const PKS_ZC_Currencies& pks) {
  auto held = PLAYER::Currrencise();
  // Without a store the amounts are dropped; OnCurrencies still carries on with its other steps.
  if (!held) return;
  // Runs while the store still has the old amounts; OnDiamondsSpent comes after the new ones are
  // in.
  GiftPacks::CatchUp();
  for (auto& coin : pks.Currencies) {
    // Has to come before Set, because it finds the gain by comparing with the stored amount.
    CheckShowMsg(coin.CoinNum, coin.Count);
    // A currency that was not held before is stored without running its tasks. A task that reads
    // the store still sees the old amount; the new one is its second argument.
    if (held->ContainKey(coin.CoinNum))
      PLAYER::RefreshCoinTask(static_cast<CurrenciesType>(coin.CoinNum), held->Get(coin.CoinNum), coin.Count);
    held->Set(coin.CoinNum, coin.Count);
    // Raised after Set, so that whoever reacts reads the new gold.
    if (coin.CoinNum == static_cast<int>(CurrenciesType::GOLD)) RedEventManager::Raise(RedEvent::Gold);
  }
  // Read after the loop, so both figures include everything in this message.
  GiftPacks::OnDiamondsSpent(PLAYER::HeldCoin(CurrenciesType::DailyUsedDiamond),
                             PLAYER::HeldCoin(CurrenciesType::CurrentUsedDiamond));
  if (auto bar = UI::GetPanelExist<Panel_Resources>()) bar->Invalidate();
  if (UI::IsPanelVisible("Panel_FamilyBattleEntry")) UI::FindPanel("Panel_FamilyBattleEntry")->Invalidate();
  if (auto hud = UI::Hud(); hud && hud->IsVisible()) hud->action->InitOBGetReward();
}

namespace NET::GAME_RES {

void OnCurrencies(const PKS_ZC_Currencies& m) {
  Coin::SetCoinInfo(m);
  // Needs the amounts that SetCoinInfo has just stored, as do the listeners of the signal below.
  PLAYER::BindExp();
  PLAYER::RefreshCurrenciesTask();
}

}  // namespace NET::GAME_RES

// Needs an existing store, which SetCoinInfo has checked. The first amount of a currency shows no
// gain, since there is nothing to compare it with.
void Coin::CheckShowMsg(int type, int num) {
  auto held = PLAYER::Currrencise();
  if (!held->ContainKey(type)) return;
  if (int before = held->Get(type); before < num) {
    // Subtracted in 64 bits, as a rise from -2000000000 to 2000000000 does not fit into an int.
    int gain = Saturate(std::int64_t{num} - before);
    for (auto& notice : Notices)
      if (static_cast<int>(notice.type) == type)
        NoticeManager::Inst().ShowDailyNotice(notice.key, std::to_string(gain));
    if (type == static_cast<int>(CurrenciesType::Exp)) PVPExpManager::CheckAddExp(MapManager::zoneID, gain);
  }
  // Outside the comparison, so it is also raised when the diamonds fell or stayed the same.
  if (type == static_cast<int>(CurrenciesType::Diamond)) RedEventManager::Raise(RedEvent::Diamond);
}

namespace PLAYER {

// Unlike HeldCoin, this needs an existing store and does not check that the currency is in it.
int QueryCoin(int coinid) { return Currrencise()->Get(coinid); }
int HeldCoin(CurrenciesType type) {
  auto held = Currrencise();
  return held && held->ContainKey(type) ? held->Get(type) : 0;
}
// An unknown name is looked up as -1, which gives 0 as long as the store has no such key.
int QueryCoin(std::string_view coinName) { return HeldCoin(static_cast<CurrenciesType>(Coin::QueryCoinID(coinName))); }

// The id tells apart the tasks of one currency.
void RegisterCoinTask(CurrenciesType type, CoinTask task, int id) { CoinRefreshTask[type].Set(id, std::move(task)); }
void RefreshCoinTask(CurrenciesType type, int before, int after) {
  auto tasks = CoinRefreshTask.Find(type);
  if (!tasks) return;
  // A task registered during this round first runs at the next change.
  for (auto& [id, task] : OrderedMap(*tasks))  // a copy: a task may register another one
    Guarded("coin task", [&] { task(before, after); });
}
void ClearCoinTasks() { CoinRefreshTask.Clear(); }

Signal<> RefreshCurrenciesTask;
// Drops the listeners of the signal only; the tasks for single currencies stay until
// ClearCoinTasks.
void ResetCallBack() { RefreshCurrenciesTask.Clear(); }

}  // namespace PLAYER
