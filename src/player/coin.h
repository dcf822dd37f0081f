#pragma once
#include <string>

#include "base/callback.h"
#include "player/currencies.h"

struct PKS_ZC_Currencies;

// Each currency's row of the table "Currencies", and the server's updates of what the player holds.
namespace Coin {

std::string QueryCoinAtlas(int coinid);
std::string QueryCoinIcon(int coinid);
std::string QueryCoinNameCN(int coinid);
std::string QueryCoinDetail(int coinid);

void SetCoinInfo(const PKS_ZC_Currencies& pks);
void CheckShowMsg(int type, int num);  // shows a gain; call it before the old value is replaced

// --- nothing in the game calls these
int QueryCoinID(std::string_view coinName);  // -1 for one that the table lacks
std::string QueryCoinName(int coinid);       // "" for one that the table lacks

}  // namespace Coin

// --- nothing in the game calls these: the icons of gold and diamonds, without the table
namespace DEF_CURRENCY {
inline constexpr const char* Atlas = "CoinAtlas";
std::string GetSpriteName(int id);  // "" for all others
}  // namespace DEF_CURRENCY

namespace PLAYER {

// Runs at every update of a currency by the server, with the values before and after. A task stays until another one
// gets its id, or the player leaves the world.
using CoinTask = base::Callback<void(int before, int after)>;
void RegisterCoinTask(CurrenciesType type, CoinTask task, int id);
void RefreshCoinTask(CurrenciesType type, int before, int after);
void ClearCoinTasks();

extern base::Signal<> RefreshCurrenciesTask;
void ResetCallBack();  // forgets its listeners, with every entry into the world

}  // namespace PLAYER
