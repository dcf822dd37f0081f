#pragma once

// What a feature resets each day, defined by that feature. RefreshTimer::RefreshRestTime calls these.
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
