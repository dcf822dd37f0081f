/*
 * Holds the character's cards by uid, visible ones apart from hidden ones, and the uid worn in
 * each equipment slot, where 0 means empty. AddCard creates or updates cards from server messages;
 * BindEquipList rebuilds slots and count from the cards' equip_index, so it belongs after loading
 * them. Equip and UnEquip then keep slot, card, count and the visible figure in step and raise
 * EquipSuccessEvent last. Lookups by uid or type try the visible cards before the hidden ones.
 */
#include "player/inventory.h"

#include "actors/actor.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/world_types.h"
#include "features/equipment/baptize.h"
#include "features/shop/shop.h"
#include "net/messages/items.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/player.h"

namespace PLAYER {

Cards inven, invenInvisible, JewelList, PetExtCard;
std::array<std::uint64_t, DEF::MaxEquipCount> equipSlots{};
int currEquipCount = 0;
bool hasNewItem = false;
Signal<const EquipEventArgs&> EquipSuccessEvent;

namespace {
// Turns a position without gaps into a slot: positions 0 to 5 keep their number, 6 to 8 become
// slots 10 to 12.
constexpr int Positions[DEF::TotalEquipCnt] = {0, 1, 2, 3, 4, 5, 10, 11, 12};

bool IsSlot(int slot) { return slot >= 0 && slot < DEF::MaxEquipCount; }
// Doesn't check the range; test with IsSlot first.
std::uint64_t& Slot(int slot) { return equipSlots[static_cast<std::size_t>(slot)]; }

Shared<CardInfo> Find(const Cards& cards, std::uint64_t uid) {
  auto card = cards.Find(uid);
  return card ? *card : nullptr;
}
Shared<CardInfo> FirstOf(const Cards& cards, int type) {
  for (auto& [uid, card] : cards)
    if (card->type_id == type) return card;
  return nullptr;
}

Shared<CardInfo> Add(const PKS_ZC_ITEM& item, bool visible) {
  auto card = GetCardByUID(item.uid);
  // The visible flag matters only for a new card. A known one stays in its list and is merely
  // updated by BindMsg.
  if (!card) {
    card = Make<CardInfo>(item.uid, item.type_id);
    card->GetTimestamp = item.generateTime;
    (visible ? inven : invenInvisible).Set(item.uid, card);
  }
  card->BindMsg(item);
  return card;
}

void Reorder(const auto& isBefore) {
  std::vector<Shared<CardInfo>> cards;
  for (auto& [uid, card] : inven) cards.push_back(card);
  // Sorted in a copy, whose shared pointers keep the cards alive while inven is emptied and
  // refilled. Being stable, it leaves cards of equal rank in their former order.
  std::stable_sort(cards.begin(), cards.end(), isBefore);
  inven.Clear();
  for (auto& card : cards) inven.Set(card->uid, card);
}

void Show(int type, int slot) {
  if (auto actor = CurrentActor(); actor && slot != EquipSlot::Root) actor->GetEquip(type, slot, true);
}
}  // namespace

void ClearCardList() {
  for (auto* cards : {&inven, &invenInvisible, &JewelList, &PetExtCard}) cards->Clear();
}
Shared<CardInfo> AddCard(const PKS_ZC_ITEM& item) { return Add(item, ItemRow(item.type_id).GetInt("IsVisible") == 1); }
Shared<CardInfo> AddInVisibleCard(const PKS_ZC_ITEM& item) { return Add(item, false); }

void BindEquipList() {
  equipSlots = {};
  currEquipCount = 0;
  for (auto* cards : {&inven, &invenInvisible})
    for (auto& [uid, card] : *cards) {
      if (!IsSlot(card->equip_index)) continue;
      // Adds 1 only if the slot was still empty, so two cards claiming one slot count once; the
      // later card gets it.
      currEquipCount += Slot(card->equip_index) == 0;
      Slot(card->equip_index) = uid;
    }
}

void RemoveCard(std::uint64_t uid) {
  // These lists and the red event come before the lookup, so they are served even for a uid that
  // neither main list has.
  PetExtCard.Remove(uid);
  JewelList.Remove(uid);
  RedEventManager::Raise(RedEvent::Card);
  auto card = GetCardByUID(uid);
  if (!card) return;
  if (!inven.Remove(uid)) invenInvisible.Remove(uid);
  if (card->myShop) card->myShop->ReLoad4Zero(*card);
}

Shared<CardInfo> GetCardByUID(std::uint64_t uid) {
  auto card = Find(inven, uid);
  return card ? card : Find(invenInvisible, uid);
}
Shared<CardInfo> GetCardByID(int id) {
  auto card = FirstOf(inven, id);
  return card ? card : FirstOf(invenInvisible, id);
}
Shared<CardInfo> GetEquippedCard(int position) {
  // A number outside the positions is taken as the slot itself: 6 and 10 both lead to slot 10.
  int slot = position >= 0 && position < DEF::TotalEquipCnt ? Positions[position] : position;
  return IsSlot(slot) && Slot(slot) != 0 ? GetCardByUID(Slot(slot)) : nullptr;
}

static Shared<CardInfo> At(const Cards& cards, int index) {
  return index >= 0 && index < cards.Count() ? cards.EntryAt(index).value : nullptr;
}
Shared<CardInfo> GetVisibleCardByIndex(int index) { return At(inven, index); }
Shared<CardInfo> GetCardByIndex(int index) {
  auto card = At(inven, index);
  return card ? card : At(invenInvisible, index);
}
bool IsEquipped_ByIndex(int index) {
  auto card = GetCardByIndex(index);
  return card && card->IsEquipped();
}

int HeldCount(int id) {
  auto card = GetCardByID(id);
  return card ? card->pileNum : 0;
}
// Hidden cards don't count here, unlike in HeldCount.
bool CheckHave(int id) { return static_cast<bool>(FirstOf(inven, id)); }
Shared<CardInfo> GetMaterial(int id) {
  auto card = FirstOf(inven, id);
  if (card) return card;
  // Stands in for a material that isn't held, with uid 0 and a count of 0. It joins no list, and
  // callers needn't test for null.
  card = Make<CardInfo>(0, id);
  card->pileNum = 0;
  return card;
}

void Equip(std::uint64_t uid, int slot) {
  if (!IsSlot(slot)) return;
  // Fetched before the slot is cleared, as is the old piece, whose flag is corrected after UnEquip
  // has set it.
  auto card = GetCardByUID(uid);
  const auto before = GetCardByUID(Slot(slot));
  UnEquip(Slot(slot));
  if (before) before->wasTakenOff = false;  // it was only replaced
  // Needed when UnEquip left the slot alone, because its card is gone or has already lost its
  // equip_index.
  Slot(slot) = 0;
  if (!card) return;
  card->wasTakenOff = false;
  // A piece coming from another slot empties that one and is already counted; any other adds to
  // the count.
  if (IsSlot(card->equip_index)) Slot(card->equip_index) = 0;
  else ++currEquipCount;
  card->equip_index = slot;
  Slot(slot) = uid;
  Show(card->type_id, slot);
  Baptize::ClearLocksPrefForType(slot);
  EquipSuccessEvent({card->type_id, slot});
}

void UnEquip(std::uint64_t uid) {
  auto card = GetCardByUID(uid);
  if (!card) return;
  if (IsSlot(card->equip_index)) {  // otherwise the server has already sent the changed piece
    Slot(card->equip_index) = 0;
    --currEquipCount;
  }
  // Reset after the slot is freed, since the lines above need the old value.
  card->equip_index = -1;
  card->wasTakenOff = true;
  // Type 0 replaces the piece on the figure. ItemType serves as the slot because equip_index no
  // longer tells it.
  Show(0, card->ItemType);
  EquipSuccessEvent({card->type_id, -1});
}

void SortCardByOrder() {
  Reorder([](auto& a, auto& b) { return a->Order < b->Order; });
}
void SortCardByUID() {
  // Worn pieces come first, and within each group the lower uid.
  Reorder([](auto& a, auto& b) { return a->IsEquipped() != b->IsEquipped() ? a->IsEquipped() : a->uid < b->uid; });
}

List<int> GetCombineMaterialIDs() {
  auto table = DataListManager::inst.GetDataList("CardConversion");
  if (!table || table->Count() == 0) return {};
  Row row = table->GetByIndex(0);
  return {row.GetInt("item1"), row.GetInt("item2"), row.GetInt("item3")};
}

int CheckEquipStar(int stars) {
  int count = 0;
  // With stars of 2, 3 and 5 worn, asking for 3 gives 2, since each comparison adds 0 or 1.
  for (int position = 0; position < DEF::TotalEquipCnt; ++position)
    if (auto card = GetEquippedCard(position)) count += card->Star >= stars;
  return count;
}
int CheckGemLevel(int level) {
  int count = 0;
  for (int position = 0; position < DEF::TotalEquipCnt; ++position)
    if (auto card = GetEquippedCard(position)) count += card->GetPassedJewelByLevel(level);
  return count;
}

std::array<int, 10> GetCharacterEquipInfo() {
  // Call it only while there is a current character, whose info is read without a test.
  auto i = CurrentActorInfo();
  return {i->hairId,    i->hairColorId,  i->eyeId,        i->weaponBL,  i->weaponBR,
          i->headTopId, i->headMiddleId, i->headBottomId, i->lastMount, i->rootId};
}

}  // namespace PLAYER
