#pragma once
#include <string>

#include "base/callback.h"
#include "player/currencies.h"

struct PKS_ZC_Currencies;

// What the table "Currencies" says of each, and the server's updates of the player's own.
namespace Coin {

std::string QueryCoinAtlas(int coinid);
std::string QueryCoinIcon(int coinid);
std::string QueryCoinNameCN(int coinid);
std::string QueryCoinDetail(int coinid);

void SetCoinInfo(const PKS_ZC_Currencies& pks);
void CheckShowMsg(int type, int num);  // tells of a gain, while the old value still stands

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

// Screens that show a currency hear of every update by the server, with the values before and after. A task stays until
// another one is given its id, or the player leaves the world.
using CoinTask = base::Callback<void(int before, int after)>;
void RegisterCoinTask(CurrenciesType type, CoinTask task, int id);
void RefreshCoinTask(CurrenciesType type, int before, int after);
void ClearCoinTasks();

extern base::Signal<> RefreshCurrenciesTask;
void ResetCallBack();  // forgets its listeners, with every entry into the world

}  // namespace PLAYER
