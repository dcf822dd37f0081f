// What the player wears adds to its stats: equipment with its levels, stars and jewels, the bonuses of whole sets,
// clothes, the totems of its camp and the mount.
#include "base/number.h"
#include "battle/local_server/pet.h"
#include "battle/local_server/player_char.h"
#include "battle/local_server/server_data.h"
#include "config/data_list_manager.h"

namespace local_server {

namespace {

// The two differ in ReachesJewels: a closed VIP socket is passed over, while an empty one costs
// the item its place in the set.
constexpr int ClosedSocket = -1, EmptySocket = 0;

int GetJewelLevel(int jewelId) {
  // An unknown jewel counts as level 0 and so fails a set check for level 1 or higher.
  auto jewel = ServerDataManager::inst().JewelInfos.Find(jewelId);
  return jewel ? jewel->JewelLevel : 0;
}

// What the item's levels and jewels add, from the tables. A level that they lack leaves the item as it was.
void SetStrengthenNature(Items& item) {
  const int level = item.Msg.Strengthen->StrengthenLevel;
  auto refine = ServerDataManager::inst().EquipRefines.Find(level);
  // ItemTypeIndex picks the list for this kind of equipment; an index outside the table's array
  // yields an empty list.
  if (level >= 1 && refine) item.StrengthenNature = refine->GetNatures(item.ItemTypeIndex);
}

void SetStarPercentage(Items& item) {
  const int level = item.Msg.Strengthen->StarLevel;  // 1: not raised yet
  auto star = ServerDataManager::inst().EquipRaiseStars.Find(level);
  if (level >= 2 && star) item.StarPercentage = star->Ratio;
}

void SetJewelNature(Items& item) {
  // Clearing first makes this repeatable: BindItemList prepares a worn item, and BindPcItemNatures
  // prepares it again from the same sockets.
  item.JewelNature.Clear();
  for (auto sockets : {&item.Msg.Strengthen->Mosaics, &item.Msg.Strengthen->VipMosaics})
    for (int jewelId : *sockets)
      if (auto jewel = ServerDataManager::inst().JewelInfos.Find(jewelId); jewel && jewelId > EmptySocket)
        for (auto& [key, value] : jewel->JewelNature) item.SetJewelNature(key, value);
}

void Prepare(Items& item) {
  if (item.HasStrengthen()) {
    SetStrengthenNature(item);
    SetStarPercentage(item);
    SetJewelNature(item);
  }
  // The binding comes last so that it sees the new parts, and it also runs for an item that has no
  // strengthening data.
  item.BindNature();
}

bool ReachesStars(const Items& item, int level) { return item.Msg.Strengthen->StarLevel >= level; }

// Every open socket holds a jewel of that level.
bool ReachesJewels(const Items& item, int level) {
  // For level 3, ordinary sockets with jewels of levels 3 and 4 pass, and a VIP socket of -1 does
  // not matter; a single 0 in either list fails the item.
  const auto holds = [level](int jewelId) { return jewelId != EmptySocket && GetJewelLevel(jewelId) >= level; };
  const auto& sockets = *item.Msg.Strengthen;
  return std::all_of(sockets.Mosaics.begin(), sockets.Mosaics.end(), holds) &&
         std::all_of(sockets.VipMosaics.begin(), sockets.VipMosaics.end(),
                     [&](int jewelId) { return jewelId == ClosedSocket || holds(jewelId); });
}

}  // namespace

// Rows must be sorted by rising VipLevel, because the search stops at the first one above the
// player's. With ids 1, 2, 3 at VipLevel 2, 5, 8, a player of level 6 gets 2 sockets. Below the
// first row, or without the table, the result is 0.
int PlayerChar::GetVipJewelNum(int vipLevel) {
  int sockets = 0;
  if (auto table = DataListManager::inst.GetDataList("PunchExchangeRate"))
    for (Row row : *table) {
      if (row.GetInt("VipLevel") > vipLevel) break;
      sockets = row.ID();
    }
  return sockets;
}

// VipLevel must be set before this call, as it decides how many VIP sockets a fresh strengthening
// message gets. Worn equipment receives that message before Prepare reads it. A record for which
// BindItem gives nothing is skipped.
void PlayerChar::BindItemList(const List<PKS_ZC_ITEM>& items) {
  Inven.Clear();
  for (auto& record : items) {
    auto item = Items::BindItem(record);
    if (!item) continue;
    if (item->IsEquipped() && item->Type == ItemsType::EQUIPMENT && !item->HasStrengthen())
      item->InitStrengthenMsg(GetVipJewelNum(VipLevel));
    if (item->IsEquipped() && (item->Type == ItemsType::EQUIPMENT || item->Type == ItemsType::FASHION)) Prepare(*item);
    Inven.AddItem(record.uid, item);
  }
}

List<Shared<Items>> PlayerChar::GetAllEquipItems(ItemsType type) const {
  List<Shared<Items>> worn;
  // The worn slots hold uids, so each is looked up in the inventory, and one without an item is
  // passed over.
  for (auto& [slot, uid] : Inven.EquipList)
    if (auto item = Inven.GetItem(uid); item && item->Type == type) worn.push_back(item);
  return worn;
}

// What was added with +1 is taken out with -1. The list must still hold the same values at that
// time, so callers subtract before they alter it.
void PlayerChar::ChangeNatures(const auto& natures, int sign) {
  for (auto& [key, value] : natures) Nature.SetNatureValue(key, sign * value);
}

void PlayerChar::BindPcItemNatures() {
  const auto add = [this](ItemsType type) {
    for (auto& item : GetAllEquipItems(type)) {
      Prepare(*item);
      ChangeNatures(item->Nature, +1);
    }
  };
  const ServerDataManager& data = ServerDataManager::inst();
  add(ItemsType::EQUIPMENT);
  // Forgets the earlier bonuses without subtracting them. If an old tier stayed here, BindSetBonus
  // would find it unchanged and return without adding anything.
  Inven.StarExt = Inven.JewelExt = {};
  BindSetBonus(Inven.StarExt, data.RaiseStarExts, ReachesStars);
  BindSetBonus(Inven.JewelExt, data.MosaicJewelExts, ReachesJewels);
  add(ItemsType::FASHION);
  BindTotemNature();
  BindMounts();
}

// The last tier that enough items have reached.
void PlayerChar::BindSetBonus(SetBonus& bonus, const OrderedMap<int, StrengthenExtModel>& tiers,
                              bool (*reaches)(const Items&, int level)) {
  SetBonus best;
  const auto items = GetAllEquipItems(ItemsType::EQUIPMENT);
  for (auto& [id, tier] : tiers) {
    const auto count = std::count_if(items.begin(), items.end(), [&](auto& item) {
      return item->HasStrengthen() && reaches(*item, tier.CheckLevel);
    });
    // Later tiers replace earlier ones. Take six items with stars 3, 3, 3, 3, 5, 5: a tier asking
    // for six at level 3 counts 6 and is chosen, and a following one asking for six at level 5
    // counts 2 and is not. The test for more than zero keeps a tier with an EquipNum of 0 from
    // rewarding a player without a matching item.
    if (count > 0 && count >= tier.EquipNum) best = {id, tier.ExtMature};
  }
  // An unchanged tier needs no work. Otherwise the old bonus goes out before the new one comes in,
  // and if no tier is reached, the empty best simply removes the old one.
  if (best.Tier == bonus.Tier) return;
  ChangeNatures(bonus.Natures, -1);
  bonus = best;
  ChangeNatures(bonus.Natures, +1);
}

void PlayerChar::BindTotemNature() {
  if (Info.camp == 0) return;
  Inven.ToTemNatures.Clear();
  const int charges[] = {Info.Totem1, Info.Totem2, Info.Totem3, Info.Totem4};
  // Totems count from 1 and the array from 0, so totem 3 takes charges[2], which is Totem3.
  for (int totem = 1; totem <= 4; ++totem) Inven.SetTotemNature(totem, charges[totem - 1]);
  ChangeNatures(Inven.ToTemNatures, +1);
}

void PlayerChar::BindMounts() {
  constexpr auto Speed = NatureType::EFF_MOVING_SPEED_RATIO;
  if (!Inven.CurrentMounts) return;
  // The speed ratio is the one attribute taken from the mount here, and a ratio below 1 changes
  // nothing. AddPlayer later sets this attribute to 0 for the player it adds.
  if (const int ratio = Inven.CurrentMounts->Nature[Speed]; ratio >= 1) Nature.Add(Speed, ratio);
}

// The item must have strengthening data, and socket must be a valid index into the chosen list.
// For a removal, jewelId has to be the jewel that sits there, since its attributes are the ones
// subtracted from both item and player.
void PlayerChar::ChangeJewel(Items& item, int socket, int jewelId, bool isVip, int sign) {
  auto& sockets = isVip ? item.Msg.Strengthen->VipMosaics : item.Msg.Strengthen->Mosaics;
  // A removed jewel leaves its socket open, so a VIP socket becomes 0 and not -1.
  sockets[socket] = sign > 0 ? jewelId : EmptySocket;
  if (auto jewel = ServerDataManager::inst().JewelInfos.Find(jewelId)) {
    for (auto& [key, value] : jewel->JewelNature) item.SetJewelNature(key, sign * value);
    ChangeNatures(jewel->JewelNature, sign);
  }
  item.BindNature();
}
void PlayerChar::MosaicJewelNature(Items& item, int socket, int jewelId, bool isVip) {
  ChangeJewel(item, socket, jewelId, isVip, +1);
}
void PlayerChar::ExciseJewelNature(Items& item, int socket, int jewelId, bool isVip) {
  ChangeJewel(item, socket, jewelId, isVip, -1);
}

// Swaps the item's whole contribution around a change. If an item gave 100 of an attribute and
// gives 130 afterwards, the player loses 100 and gains 130, a net 30. Subtracting after the change
// would take away the wrong amount.
void PlayerChar::ChangeItem(Items& item, const std::function<void()>& change) {
  ChangeNatures(item.Nature, -1);
  change();
  item.BindNature();
  ChangeNatures(item.Nature, +1);
}
void PlayerChar::AddStarPercentage(Items& item, int starLevel) {
  ChangeItem(item, [&] {
    item.Msg.Strengthen->StarLevel = starLevel;
    // Level 1, or a level without a row, leaves the percentage as it was.
    SetStarPercentage(item);
  });
}
void PlayerChar::AddStrengthenLevel(Items& item, int level) {
  ChangeItem(item, [&] {
    item.Msg.Strengthen->StrengthenLevel = level;
    SetStrengthenNature(item);
  });
}

void PlayerChar::UnequipItem(const Shared<Items>& item) {
  Inven.ItemIntoInventory(item);
  ChangeNatures(item->Nature, -1);
}

namespace {
// The attribute and its amount in a slot of the table "CardReinforce".
std::pair<int, int> ReinforceSlot(const Items& item, int slot) {
  // The row is found by the item's type, so all items of one type share their slots; slot 2 reads
  // "attributeslot2" and "attrNumslot2".
  const Row row = DataListManager::inst.GetData("CardReinforce", item.Msg.type_id);
  return {row.GetInt("attributeslot" + ToText(slot)), row.GetInt("attrNumslot" + ToText(slot))};
}
}  // namespace

void PlayerChar::BindItemStat(std::uint64_t itemUid, int slot) {
  auto item = Inven.GetItem(itemUid);
  if (!item) return;
  const auto [key, value] = ReinforceSlot(*item, slot);
  Nature.SetNatureValue(key, value);
}

// Takes the amounts of slots 1 to 6 away from the player in one go. The sums balance when
// BindItemStat has added each of these slots once before.
void PlayerChar::SetItemReinforceState(std::uint64_t itemUid) {
  auto item = Inven.GetItem(itemUid);
  if (!item) return;
  for (int slot = 1; slot <= 6; ++slot) {
    const auto [key, value] = ReinforceSlot(*item, slot);
    Nature.SetNatureValue(key, -value);
  }
}

}  // namespace local_server
