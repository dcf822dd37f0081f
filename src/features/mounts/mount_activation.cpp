/*
 * Turns the condition of a mount's row into a kind, and derives from it the price, what the player
 * holds towards it and whether it can be had now. Type, amount and kind are fixed by the
 * constructor, while Held asks for the current holdings, so IsMet can change during the object's
 * life. A type becomes Currency only if it is in kMountCoins, which is why the methods for that
 * kind use the found entry without a test for null.
 */
#include "features/mounts/mount_activation.h"

#include "base/format.h"
#include "base/number.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/camps/camp_manager.h"
#include "features/dungeons/item_count.h"
#include "features/items/drop_info_new.h"
#include "features/mounts/pet_info.h"
#include "features/recharge/vip_manager.h"
#include "features/shop/shop.h"
#include "features/welfare/holiday.h"
#include "player/card_info.h"
#include "player/coin.h"
#include "player/currencies.h"
#include "ui/ui.h"

namespace {

struct MountCoin {
  CurrenciesType type;
  const char* sprite;
  int shop;  // the shop that knows the ways to earn it; 0: it is bought
};
constexpr MountCoin kMountCoins[] = {{CurrenciesType::GOLD, "gold", 0},
                                     {CurrenciesType::Diamond, "diamond", 0},
                                     {CurrenciesType::WonderlandCoin, "wonderland", 8},
                                     {CurrenciesType::CampCoin, "camp", 7}};

// The result points into the constant table and stays valid; null means that the type is no
// currency for mounts.
const MountCoin* MountCoinOf(int type) {
  for (auto& coin : kMountCoins)
    if (static_cast<int>(coin.type) == type) return &coin;
  return nullptr;
}

MountActivation::Kind KindOfActivation(int type) {
  constexpr int kDebris = 54002, kActivity = 100;
  // The numbers of the table are used as the enumerators themselves: 0 is Free, 1 is Vip, 2 is
  // CampLeader. These three must keep their places at the head of Kind.
  if (type >= MountActivation::Free && type <= MountActivation::CampLeader)
    return static_cast<MountActivation::Kind>(type);
  if (MountCoinOf(type)) return MountActivation::Currency;
  if (type == kDebris) return MountActivation::Debris;
  // Asked before the list of welfare mounts at the end, so a type that is in both counts as
  // HolidayItem and not as PastHoliday.
  if (GameManager::IsHolidayMount(type)) return MountActivation::HolidayItem;
  if (type > 0 && type == DataListManager::inst.GetData("WeddingConfig", 1).GetInt("LoversMount"))
    return MountActivation::LoversItem;
  if (type == kActivity) return MountActivation::Activity;
  return CFG::GetWelfarePets().Contains(type) ? MountActivation::PastHoliday : MountActivation::Unknown;
}

}  // namespace

MountActivation::MountActivation(const Share::PetInfo& mount) {
  std::tie(type, amount) = mount.ConditionKVP();
  kind = KindOfActivation(type);
}

// Goes by the list and not by the kind, so it can also be true for a HolidayItem.
bool MountActivation::IsWelfare() const { return CFG::GetWelfarePets().Contains(type); }

int MountActivation::Held() const {
  if (kind == Currency) return PLAYER::HeldCoin(static_cast<CurrenciesType>(type));
  // Kinds without a price hold 0, which is why IsMet asks IsPurchase as well: an amount of 0 would
  // otherwise be met.
  return IsItem() ? PLAYER::GetItemNum(type) : 0;
}

bool MountActivation::IsMet() const {
  switch (kind) {
    case Free: return true;
    case Vip: return VIPManager::VIPLevel >= amount;
    case CampLeader: return CampManager::IsCampLeader;
    // With 50 pieces needed, 12 held is not enough and 50 is. Activity, PastHoliday and Unknown
    // are no purchase, so they are not met whatever the player holds.
    default: return IsPurchase() && Held() >= amount;
  }
}

std::string MountActivation::GetCoinSpriteName() const {
  if (kind == Currency) return MountCoinOf(type)->sprite;
  // The sprite of an item is named by its number, that of a currency by the table above.
  return IsItem() ? ToText(type) : "";
}

std::string MountActivation::Unit() const {
  if (kind == Currency) return Coin::QueryCoinNameCN(type);
  return IsItem() ? Format(TEXT::LABEL("MountStone"), Share::CardInfo::FromTable(type)->ItemName()) : "";
}

std::string MountActivation::NeedOfItems() const {
  switch (kind) {
    case Debris: return Format(TEXT::MESSAGE("NeedDebris"), amount, Held());
    case HolidayItem: return Format(TEXT::MESSAGE("NeedHolidayMount"), amount, Held());
    case LoversItem: return Format(TEXT::MESSAGE("NeedLoversMount"), amount, Held());
    default: return "";
  }
}

Shared<DropInfoNew> MountActivation::Ways() const {
  if (IsItem()) return Share::CardInfo::FromTable(type)->dropInfo();
  // Null is passed on where no shop is found, so callers must be ready for a mount without ways.
  auto shop = kind == Currency ? PLAYER::GetShop(MountCoinOf(type)->shop) : nullptr;
  return shop ? shop->CoinDropInfo() : nullptr;
}
