#pragma once
#include <array>
#include <cstdint>

#include "base/callback.h"
#include "base/list.h"
#include "base/ordered_map.h"
#include "config/game_constants.h"

struct PKS_ZC_ITEM;
namespace Share {
class CardInfo;
}  // namespace Share

// The player's items, and where they are worn.
//
// Slots 0 to 5 are the weapon, necklace, armour, ring, wristband and shoes, 6 to 9 looks, 10 to 12 the badges of camp,
// VIP and clan. Positions 0 to 8 are those without the looks.
namespace PLAYER {

using Share::CardInfo;
using Cards = base::OrderedMap<std::uint64_t, base::Shared<CardInfo>>;

extern Cards inven;                                               // what the bag shows, in its order
extern Cards invenInvisible;                                      // everything else
extern Cards JewelList;                                           // the jewels in both
extern Cards PetExtCard;                                          // equipment of pets
extern std::array<std::uint64_t, DEF::MaxEquipCount> equipSlots;  // 0: empty
extern int currEquipCount;
extern bool hasNewItem;  // the player hasn't seen it yet

void ClearCardList();
// If the player has the item already, it is updated.
base::Shared<CardInfo> AddCard(const PKS_ZC_ITEM& item);
base::Shared<CardInfo> AddInVisibleCard(const PKS_ZC_ITEM& item);
void BindEquipList();  // fills the slots from the items' equip_index
void RemoveCard(std::uint64_t uid);

// Null when there is no such item.
base::Shared<CardInfo> GetCardByUID(std::uint64_t uid);
base::Shared<CardInfo> GetCardByID(int id);  // the first stack of that type
base::Shared<CardInfo> GetEquippedCard(int position);
int HeldCount(int id);  // on the first stack of that type
// For checks that need an item: one of that type in the bag, or a new one with a count of 0 that isn't in it.
base::Shared<CardInfo> GetMaterial(int id);

void Equip(std::uint64_t uid, int slot);
void UnEquip(std::uint64_t uid);
struct EquipEventArgs {
  int type_id = 0;
  int equip_index = -1;  // taken off
};
extern base::Signal<const EquipEventArgs&> EquipSuccessEvent;

void SortCardByOrder();

base::List<int> GetCombineMaterialIDs();      // of the seasonal exchange
int CheckEquipStar(int stars);                // worn pieces with at least so many
int CheckGemLevel(int level);                 // jewels in them
std::array<int, 10> GetCharacterEquipInfo();  // the looks of the player's character

// --- nothing in the game calls these
base::Shared<CardInfo> GetCardByIndex(int index);
inline base::Shared<CardInfo> GetGoods(int id) { return GetMaterial(id); }
base::Shared<CardInfo> GetVisibleCardByIndex(int index);
bool IsEquipped_ByIndex(int index);
bool CheckHave(int id);  // in the bag
void SortCardByUID();    // worn ones first

}  // namespace PLAYER
