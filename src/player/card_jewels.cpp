// The sockets of a piece of equipment.
#include "base/format.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/equipment/jewels.h"
#include "player/card_info.h"

namespace Share {

// Answers questions about the jewels in a piece of equipment. Both socket lists hold null for an
// open but empty socket, so the search for a free one looks for null, while the jewel scans skip
// it. Ordinary sockets come before VIP ones in the scans and in the search.
static int FirstEmpty(const List<Shared<CardInfo>>& sockets) { return sockets.IndexOf(nullptr); }

// Calls for every jewel: first those in ordinary sockets, then those in VIP ones.
static void EachJewel(const CardInfo& equip, const auto& call) {
  for (auto* sockets : {&equip.jewelList, &equip.jewelVIPList})
    for (auto& jewel : *sockets)
      if (jewel) call(jewel);
}

// On a tie the jewel found earlier stays, so an ordinary socket wins over a VIP one. Null when no
// jewel is set.
Shared<CardInfo> CardInfo::MaxLevelJewel() const {
  Shared<CardInfo> best;
  EachJewel(*this, [&](auto& jewel) {
    if (!best || jewel->JewelLevel() > best->JewelLevel()) best = jewel;
  });
  return best;
}
int CardInfo::jewelMaxLevel() const {
  auto best = MaxLevelJewel();
  return best ? std::max(best->JewelLevel(), 0) : 0;
}
int CardInfo::jewelMinLevel() const {
  int min = 10;
  EachJewel(*this, [&](auto& jewel) { min = std::min(min, jewel->JewelLevel()); });
  return min;
}
std::string CardInfo::JewelMaxLevel() const { return Format(TEXT::LABEL("JewelMaxLevel"), jewelMaxLevel()); }
int CardInfo::GetPassedJewelByLevel(int level) const {
  int count = 0;
  EachJewel(*this, [&](auto& jewel) { count += jewel->JewelLevel() >= level; });
  return count;
}

// The index counts within the list that isVIPHole selects; {-1, false} means that neither has
// room.
CardInfo::Hole CardInfo::GetEmptyHole() const {
  if (int index = FirstEmpty(jewelList); index >= 0) return {index, false};
  int index = FirstEmpty(jewelVIPList);
  return {index, index >= 0};
}
bool CardInfo::HasEmptyJewelSlot() const { return GetEmptyHole().index >= 0; }
bool CardInfo::CanEquipJewel() const { return HasEmptyJewelSlot() && !PLAYER::GetJewelListByEquip(*this).empty(); }
bool CardInfo::CanEquipJewels() const { return HasEmptyJewelSlot() && !PLAYER::GetSuitbleJewelList(*this).empty(); }

std::string CardInfo::NextVIP() const {
  // With 2 of 3 VIP sockets open, row 3 gives the condition.
  int open = jewelVIPList.Count();
  Row next = open < m_vipSockets ? DataListManager::inst.GetData("PunchExchangeRate", open + 1) : Row();
  return next ? Format(TEXT::MESSAGE("JewelHoleVIP"), next.GetInt("VipLevel")) : "";
}
int CardInfo::CostByHoleIdx(int socketNumber) {
  return DataListManager::inst.GetData("PunchExchangeRate", socketNumber).GetInt("VolumeCost");
}

// Ids below 1 are dropped, so {5, 0, 7} adds two jewels and positions are not kept. It appends to
// whatever the lists already hold.
void CardInfo::BindJewelList(const List<int>& normal, const List<int>& vip) {
  auto add = [](auto& sockets, const List<int>& ids) {
    for (int id : ids)
      if (id >= 1) sockets.push_back(CardInfo::FromTable(id));
  };
  add(jewelList, normal);
  add(jewelVIPList, vip);
}

}  // namespace Share
