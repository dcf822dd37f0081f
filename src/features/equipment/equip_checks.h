#pragma once
#include <string>
#include <utility>

#include "config/data_list.h"
#include "player/bag.h"

struct PKS_ZC_EQUIP_SIMPLE_INFO;

// Whether equipment can be made stronger now, and how far the player has come with whole suits.
namespace PLAYER {

// Unlocked, and the player has the gold and the materials.
bool CheckRefineUnlock();
bool CheckRaiseStarUnlock();
bool CheckInlayUnlock();
bool CheckBaptizeUnlock();
bool CheckEquipEvent(const CardInfo& card);
bool CheckEquipRefineEvent(const CardInfo& card);
bool CheckEquipRaiseEvent(const CardInfo& card);
bool CheckEquipInlayEvent(const CardInfo& card);
bool CheckEquipRefineGold(const Row& refine);  // rows of "EquipRefine" …
bool CheckEquipRefineMat(const Row& refine);
bool CheckEquipRaiseGold(const Row& raise);  // … and "EquipRaiseStar"
bool CheckEquipRaiseMat(const Row& raise);

int GetItemNeedCount(int itemTypeId, int needCount);                 // how many are missing
base::List<std::pair<int, int>> GetNeedItemList(const Row& recipe);  // items and counts

// Suits give more with each step: so many pieces at a star, so many jewels at a level. A step counts once all before it
// are reached.
struct SuitProgress {
  Row cur, next;                  // rows of "EquipRaiseStarExt" or "EquipMosaicExt"
  int above = 0, aboveLimit = 0;  // pieces that count for cur, and those it asks for
  int below = 0, belowLimit = 0;  // the same for next
};
// Of the player, or of somebody else's equipment.
using EquipList = base::List<PKS_ZC_EQUIP_SIMPLE_INFO>;
SuitProgress GetRaiseStarExt(base::Ptr<const EquipList> equipList = nullptr);
SuitProgress GetInlayExt(base::Ptr<const EquipList> equipList = nullptr);
// In cur: the first step that isn't reached, or the last one.
SuitProgress GetRasieStartExtBlock(base::Ptr<const EquipList> equipList = nullptr);
SuitProgress GetInlayExtBlock(base::Ptr<const EquipList> equipList = nullptr);
CardList GetJewelList(const base::List<int>& ids);  // one entry for each; null where there is no jewel
std::string GetStarName(int starLevel);

// --- nothing in the game calls this
bool CheckAllEquipEvent();

}  // namespace PLAYER
