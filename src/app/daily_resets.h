#pragma once

// What begins anew with the day in a feature; the feature defines it. RefreshTimer::RefreshRestTime calls it.
namespace DailyReset {

void EliteDungeonPurchases();  // how often entries may still be bought: "OutstandingBuyFreq" of the VIP level
void EliteDungeonEntries();
void WonderlandEntries(int entries);
void ShopRefreshes(int shop);  // forgets how often the player has refreshed it; a row of "ShopManager"
void PromotionGoods();
void BonusTreasure();
void ArenaChallenges();
void PVESeconds();
void RedPackets();
void TreeHarvest();
void GateDefences();

// The packs of the recharge screens, of which there are two sets.
void NewRechargePack(int key);
void ClassicRechargePack(int position);

}  // namespace DailyReset
