/*
 * Works out whether pieces can be strengthened now, and how far a set of them has come along a
 * table of suit steps. The checks for single pieces take the table row of the present level and
 * compare its costs with the gold and items held. For suits, Progress and Block walk a table with
 * a counter handed in as a function pointer, so stars and jewels share the same two walks.
 * Everything is worked out anew on each call and nothing is stored here.
 */
#include "features/equipment/equip_checks.h"

#include "base/format.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "net/messages/friends.h"
#include "net/messages/items.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"

namespace PLAYER {
namespace {

// An empty row, as for a level that the table doesn't have, counts as not affordable.
bool HasGold(const Row& row) { return row && HeldCoin(CurrenciesType::GOLD) >= row.GetInt("Cost"); }
// The two names are columns of the row. An item that the player doesn't hold fails even where the
// row asks for 0 of it.
bool Has(const Row& row, std::string_view item, std::string_view count) {
  auto card = row ? GetCardByID(row.GetInt(item)) : nullptr;
  return card && card->pileNum >= row.GetInt(count);
}

template <class Call>
void EachWornPiece(const Call& call) {
  for (int position = 0; position < DEF::TotalEquipCnt; ++position)
    if (auto card = GetEquippedCard(position)) call(*card);
}

// How many pieces or jewels count for a step of a suit.
int StarPieces(const Row& step, Ptr<const EquipList> others) {
  // A piece above the star counts as well: for StarLv 8, pieces at 7, 8 and 10 give 2. A null list
  // means the player's own worn pieces, while an empty one is somebody without pieces and gives 0.
  int count = 0, star = step.GetInt("StarLv");
  if (others)
    for (auto& piece : *others) count += piece.strengthInfo && piece.strengthInfo->StarLevel >= star;
  else EachWornPiece([&](auto& card) { count += card.Star >= star; });
  return count;
}
int Jewels(const Row& step, Ptr<const EquipList> others) {
  // Jewels are counted singly, so one piece with three of a sufficient level adds 3.
  int count = 0, level = step.GetInt("JewelLv");
  auto add = [&](const List<int>& ids) {
    // GetJewelList leaves a null for a socket without a jewel, hence the first test.
    for (auto& jewel : GetJewelList(ids)) count += jewel && jewel->JewelLevel() >= level;
  };
  if (!others) {
    EachWornPiece([&](auto& card) { count += card.GetPassedJewelByLevel(level); });
    return count;
  }
  for (auto& piece : *others) {
    if (!piece.strengthInfo) continue;
    add(piece.strengthInfo->Mosaics);
    add(piece.strengthInfo->VipMosaics);
  }
  return count;
}

using Counter = int (*)(const Row& step, Ptr<const EquipList> others);

// Steps have to be reached in order. If the steps ask for 4, 8 and 10 pieces and 8 count for each,
// two are reached: cur is the second with 8 of 8, next the third with 8 of 10.
SuitProgress Progress(std::string_view table, Counter count, Ptr<const EquipList> others) {
  SuitProgress p;
  auto steps = DataListManager::inst.GetDataList(table);
  if (!steps) return p;
  int reached = 0;
  for (Row step : *steps) {
    int has = count(step, others), needed = step.GetInt("EquipNum");
    // Leaves before p is written, so cur and above still describe the last step that was reached.
    // If the first one fails, cur stays empty.
    if (has < needed) break;
    p.cur = step;
    p.above = has;
    p.aboveLimit = needed;
    ++reached;
  }
  // Until the first step is reached, it shows as the current one, but locked, and the second as the next.
  p.next = steps->GetByIndex(std::max(reached, 1));
  // Without a next step both numbers for it stay 0.
  if (p.next) {
    p.below = count(p.next, others);
    p.belowLimit = p.next.GetInt("EquipNum");
  }
  return p;
}

// Unlike Progress, this writes the step before testing it, so the one that stops the walk stays in
// cur. With steps of 4, 8 and 10 pieces and 8 that count, cur is the third with 8 of 10. If all
// are reached, above is at least aboveLimit.
SuitProgress Block(std::string_view table, Counter count, Ptr<const EquipList> others) {
  SuitProgress p;
  auto steps = DataListManager::inst.GetDataList(table);
  if (!steps) return p;
  for (Row step : *steps) {
    p.cur = step;
    p.above = count(step, others);
    p.aboveLimit = step.GetInt("EquipNum");
    if (p.above < p.aboveLimit) break;
  }
  return p;
}

}  // namespace

bool CheckRefineUnlock() { return Verification::Verify(LIMIT::Refine); }
bool CheckRaiseStarUnlock() { return Verification::Verify(LIMIT::RaiseStar); }
bool CheckInlayUnlock() { return Verification::Verify(LIMIT::Inlay); }
bool CheckBaptizeUnlock() { return Verification::Verify(LIMIT::Baptize); }

bool CheckAllEquipEvent() {
  bool any = false;
  // Every slot is visited, but after the first hit the remaining pieces are no longer checked.
  EachWornPiece([&](auto& card) { any = any || CheckEquipEvent(card); });
  return any;
}
// The unlocks form a chain: while refining is locked, stars and jewels aren't looked at, and while
// stars are locked, jewels aren't.
bool CheckEquipEvent(const CardInfo& card) {
  if (!CheckRefineUnlock()) return false;
  if (CheckEquipRefineEvent(card)) return true;
  if (!CheckRaiseStarUnlock()) return false;
  if (CheckEquipRaiseEvent(card)) return true;
  return CheckInlayUnlock() && CheckEquipInlayEvent(card);
}

bool CheckEquipRefineEvent(const CardInfo& card) {
  auto info = CurrentActorInfo();
  // The player's level is a second ceiling: at level 30 a piece refined to 29 can go on, one at 30
  // has to wait.
  if (!info || card.RefineLevel >= card.MaxRefineLevel() || card.RefineLevel >= info->level) return false;
  Row refine = DataListManager::inst.GetData("EquipRefine", card.RefineLevel);
  return CheckEquipRefineGold(refine) && CheckEquipRefineMat(refine);
}
bool CheckEquipRaiseEvent(const CardInfo& card) {
  Row raise = DataListManager::inst.GetData("EquipRaiseStar", card.Star);
  // At the highest star the first test already fails, whatever the row holds.
  return card.Star < card.MaxRaiseStarLevel() && CheckEquipRaiseGold(raise) && CheckEquipRaiseMat(raise);
}
bool CheckEquipInlayEvent(const CardInfo& card) { return card.CanEquipJewel(); }

bool CheckEquipRefineGold(const Row& refine) { return HasGold(refine); }
bool CheckEquipRefineMat(const Row& refine) { return Has(refine, "ItemID1", "Num1") && Has(refine, "ItemID2", "Num2"); }
bool CheckEquipRaiseGold(const Row& raise) { return HasGold(raise); }
bool CheckEquipRaiseMat(const Row& raise) { return Has(raise, "ItemID", "Num"); }

// Adds up several piles of one item. For 10 needed, piles of 4 and 3 leave 3 missing; with 4 and 7
// the second covers the remaining 6 and the answer is 0.
int GetItemNeedCount(int itemTypeId, int needCount) {
  for (auto& [uid, card] : inven) {
    if (card->type_id != itemTypeId) continue;
    if (card->pileNum >= needCount) return 0;
    needCount -= card->pileNum;
  }
  return needCount;
}
List<std::pair<int, int>> GetNeedItemList(const Row& recipe) {
  constexpr int none = -7;
  List<std::pair<int, int>> items;
  // A pair is dropped if either its item or its count is none; the others keep their order.
  for (auto [item, count] : {std::pair{"item1", "count1"}, {"item2", "count2"}, {"item3", "count3"}})
    if (recipe.GetInt(item) != none && recipe.GetInt(count) != none)
      items.emplace_back(recipe.GetInt(item), recipe.GetInt(count));
  return items;
}

SuitProgress GetRaiseStarExt(Ptr<const EquipList> equipList) {
  return Progress("EquipRaiseStarExt", StarPieces, equipList);
}
SuitProgress GetInlayExt(Ptr<const EquipList> equipList) { return Progress("EquipMosaicExt", Jewels, equipList); }
SuitProgress GetRasieStartExtBlock(Ptr<const EquipList> equipList) {
  return Block("EquipRaiseStarExt", StarPieces, equipList);
}
SuitProgress GetInlayExtBlock(Ptr<const EquipList> equipList) { return Block("EquipMosaicExt", Jewels, equipList); }

CardList GetJewelList(const List<int>& ids) {
  CardList jewels;
  for (int id : ids) jewels.push_back(id >= 1 ? CardInfo::FromTable(id) : nullptr);
  return jewels;
}

std::string GetStarName(int starLevel) {
  constexpr const char* tiers[] = {"RaiseStarWhite",  "RaiseStarGreen", "RaiseStarBlue", "RaiseStarPurple",
                                   "RaiseStarOrange", "RaiseStarGold",  "RaiseStarPink", "RaiseStarRed"};
  constexpr int stars = DEF::EquipMaxStarPerLevel;
  // Taking one off first keeps the last star of a tier in it. With eight to a tier, 8 is still
  // RaiseStarWhite with 8, and 9 is RaiseStarGreen with 1. Star 0 gives the first tier with 0.
  int tier = std::max(starLevel - 1, 0) / stars;
  // Above the last tier, from 65 stars on with eight to each, there is no name.
  if (starLevel < 0 || tier >= static_cast<int>(std::size(tiers))) return "";
  return Format(TEXT::LABEL(tiers[tier]), starLevel - tier * stars);
}

}  // namespace PLAYER
