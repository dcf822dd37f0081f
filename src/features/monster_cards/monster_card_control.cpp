/*
 * Holds the player's monster cards, kept and worn, and changes them as the server's messages
 * arrive. Init replaces everything, UpdateMonsterCard applies changes, and both sort the kept
 * cards afterwards, an order that GetEquipDic relies on. CurMonsterCard tells whose answer comes
 * next: when set, it is that single card's; when null, it belongs to EquipAll, which takes off
 * each worn card, counts the answers and then asks for the best ones. The functions at the end
 * pass the network messages on and clear the store when a character ends.
 */
#include "features/monster_cards/monster_card_control.h"

#include "actors/actor.h"
#include "app/steps.h"
#include "base/format.h"
#include "base/log.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/monster_cards/hunter_manager.h"
#include "features/monster_cards/panel_monster_card_upgrade.h"
#include "net/messages/monster_cards.h"
#include "net/requests/monster_cards.h"
#include "net/subjects.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/notices.h"
#include "ui/ui.h"

namespace MonsterCardControl {

OrderedMap<int, MonsterCard> monsterCardDic, handBookDic;
std::array<MonsterCard, kSlots> equipedList;
MonsterCard CurMonsterCard;
static const NET::Subjects ofCardRequests(CurMonsterCard);
OnReInforceReflush ReinforceReflush, AllReinforceReflush;

namespace {

int unequipCount = 0;  // answers for which EquipAll still waits
Callback<void(const PKS_ZC_MONSTERCARD_EQUIP&)> monsterEquipCallback;

// The map lists cards in the order they were set, so sorting means emptying and refilling it.
// Quality counts first, then stars, then id, each from high to low: quality 4 with 2 stars comes
// before quality 4 with 1, and both before quality 3 with 5.
void DictionarySort() {
  List<MonsterCard> cards;
  for (auto& [uid, card] : monsterCardDic) cards.push_back(card);
  std::ranges::stable_sort(cards, std::greater{},
                           [](auto& card) { return std::tuple(card->MyQuality(), card->Star(), card->ID()); });
  monsterCardDic.Clear();
  for (auto& card : cards) monsterCardDic.Set(card->Uid, card);
}

// Keeps the existing record as long as the card's stage is the same.
MonsterCard Updated(MonsterCard card, const PKS_ZC_MONSTERCARD_ITEM& item) {
  // The stage is part of the card id, so an upgrade makes a new record from the new row, under the
  // same uid. With the same id the object is kept, and whoever holds it sees the new experience.
  if (!card || card->ID() != item.CardId) card = MonsterCard_ItemInfo::Of(item.CardId, item.CardUid);
  if (card) card->Exp = item.CardExp;
  else LogWarning(Format("there is no monster card {0}", item.CardId));
  return card;
}

void UpdateCard(const PKS_ZC_MONSTERCARD_ITEM& item) {
  auto old = monsterCardDic.Find(item.CardUid);
  if (auto card = Updated(old ? *old : nullptr, item)) monsterCardDic.Set(item.CardUid, card);
}

MonsterCard RemoveEquipCard(int uid) {
  MonsterCard removed;
  for (auto& card : equipedList)
    if (card && card->Uid == uid) removed = std::exchange(card, nullptr);
  return removed;
}

void UpdateEquipCard(const PKS_ZC_MONSTERCARD_ITEM& item, bool isNews) {
  if (item.CardSlot < 0 || item.CardSlot >= kSlots)
    return LogWarning(Format("there is no slot {0} for a monster card", item.CardSlot));
  // Taken out of its old slot first, so that a card that moves is never in two slots at once.
  auto old = RemoveEquipCard(item.CardUid);
  auto card = Updated(old, item);
  if (!card) return;
  card->SlotIndex = item.CardSlot;
  // A card that was worn already, whether moved or upgraded, isn't marked; nor are those of the
  // full list from Init.
  if (isNews && !old) card->JustEquip = true;
  equipedList[static_cast<std::size_t>(item.CardSlot)] = card;
}

void InitBookList() {
  constexpr int ShownGrade = 6, ShownQuality = 4;  // the one row of each card that the book has
  if (auto table = DataListManager::inst.GetDataList("MonsterCard"))
    for (Row row : *table)
      if (row.GetInt("Grade") == ShownGrade && row.GetInt("Quality") == ShownQuality)
        handBookDic.Set(row.ID(), Make<MonsterCard_ItemInfo>(row));
}

void EquipTheBest() {
  List<std::int32_t> uids, slots;
  for (auto& [uid, slot] : GetEquipDic()) {
    uids.push_back(uid);
    slots.push_back(slot);
  }
  if (!uids.empty()) NET::GAME_REQ::Request_MonsterEquipAll(uids, slots);
}

List<int> CardsOfSet(const Row& set) {
  List<int> ids;
  for (int i = 1; i <= kSlots; ++i) {
    const int id = set.GetInt(Format("MonsterCard{0}ID", i));
    // The first id that isn't positive ends the set; the cells after it aren't read.
    if (id <= 0) break;
    ids.push_back(id);
  }
  return ids;
}

}  // namespace

List<MonsterCard> AllCards() {
  List<MonsterCard> cards;
  for (auto& [uid, card] : monsterCardDic) cards.push_back(card);
  for (auto& card : equipedList)
    if (card) cards.push_back(card);
  return cards;
}
MonsterCard GetCard(int cardID) {
  for (auto& [uid, card] : monsterCardDic)
    if (card->ID() == cardID) return card;
  for (auto& card : equipedList)
    if (card && card->ID() == cardID) return card;
  return nullptr;
}
int GetTotalCnt(int cardID) { return GetCard(cardID) ? 1 : 0; }
int CountOfQuality(int quality) {
  return static_cast<int>(std::ranges::count_if(AllCards(), [&](auto& card) { return card->MyQuality() >= quality; }));
}
bool HandBookContainsCard(int cardID) { return handBookDic.Find(cardID) != nullptr; }
bool EquipListContainsCard(int cardID) {
  return std::ranges::any_of(equipedList, [&](auto& card) { return card && card->ID() == cardID; });
}

int EnabledCount() {
  constexpr int kBeforeFirstSlot = 25;  // in "Limit"
  auto me = PLAYER::CurrentActor();
  int count = 0;
  for (int slot = 1; me && slot <= kSlots; ++slot) {
    // Rows 26 to 31 hold the limits of slots 1 to 6. The highest slot whose limits are met is the
    // count, even if a lower one's aren't; without an actor it is 0.
    Row limit = DataListManager::inst.GetData("Limit", kBeforeFirstSlot + slot);
    if (limit && limit.GetInt("joblevel") <= me->JobLevel() && limit.GetInt("level") <= me->Level()) count = slot;
  }
  return count;
}
int FirstFreeSlot() {
  for (int slot = 0; slot < EnabledCount(); ++slot)
    if (!equipedList[static_cast<std::size_t>(slot)]) return slot;
  return -1;
}
bool CanEquip(const MonsterCard_ItemInfo& card, int slot) {
  // The card in the same slot is left out, since the new one takes its place.
  return std::ranges::none_of(
      equipedList, [&](auto& worn) { return worn && worn->SlotIndex != slot && worn->Race() == card.Race(); });
}
bool CanEquipCard() {
  const auto worn = std::ranges::count_if(equipedList, [](auto& card) { return bool(card); });
  return worn < EnabledCount() && !monsterCardDic.Empty();
}

std::string GetPropName(int id) {
  static constexpr const char* kNames[] = {"力量", "技巧", "抵抗", "耐力", "敏捷", "幸运"};
  return id >= 2 && id <= 7 ? kNames[id - 2] : "";
}
bool CheckCombination(const List<int>& cardIDs) { return std::ranges::all_of(cardIDs, EquipListContainsCard); }

OrderedMap<std::string, int> GetCombinationText() {
  OrderedMap<std::string, int> sums;
  List<int> counted;
  for (auto& card : equipedList) {
    // Cards of one set share its id, so a complete set is skipped at its next card and counted
    // once. Cells "2:3" and "10:5" add 10 to 力量 and 5 to 技巧; if one list is longer, its extra
    // entries are dropped.
    if (!card || counted.Contains(card->CombinationID())) continue;
    Row set = DataListManager::inst.GetData("MonsterCardCombination", card->CombinationID());
    if (!set || !CheckCombination(CardsOfSet(set))) continue;
    counted.push_back(set.ID());
    const auto ids = SplitInts(set.Get("Property"), ":"), values = SplitInts(set.Get("Value"), ":");
    for (std::size_t i = 0; i < std::min(ids.size(), values.size()); ++i) sums[GetPropName(ids[i])] += values[i];
  }
  return sums;
}

MonsterCard GetHighestNextStageCard(const MonsterCard_ItemInfo& card, int exp) {
  constexpr int kMostStages = 100;  // ends the search even if the table's stages go round
  // Each stage's GrowExp is taken off before moving past it, starting with the next stage's. With
  // 250 and stages at 100 each, left goes 150, 50, −50 and the result lies two stages beyond the
  // next; exactly 100 leaves 0 and stays at the next.
  int left = exp == -1 ? card.Exp : exp;
  auto reached = MonsterCard_ItemInfo::Of(card.NextStageID());
  for (int i = 0; reached && left > 0 && i < kMostStages; ++i) {
    left -= reached->GrowExp();
    auto next = MonsterCard_ItemInfo::Of(reached->NextStageID());
    if (left < 1 || !next) break;
    reached = next;
  }
  return reached;
}

OrderedMap<int, int> GetEquipDic() {
  OrderedMap<int, int> slots;
  const int unlocked = EnabledCount();
  for (auto& [uid, card] : monsterCardDic)
    if (const int slot = slots.Count(); slot < unlocked) slots.Set(uid, slot);
  return slots;
}

void EquipAll(Callback<void(const PKS_ZC_MONSTERCARD_EQUIP&)> done) {
  unequipCount = 0;  // a second tap waits for the same answers
  // Null routes the answers in OnUnequip and OnEquip to this batch instead of a single card.
  CurMonsterCard = nullptr;
  monsterEquipCallback = std::move(done);
  for (auto& card : equipedList) {
    if (!card) continue;
    ++unequipCount;
    NET::GAME_REQ::Request_MonsterUnequip(card->Uid);
  }
  // With nothing worn no answer will come to start the second step, so it starts here.
  if (unequipCount == 0) EquipTheBest();
}

void ReInforceAll() {
  List<std::int32_t> uids;
  for (auto& card : AllCards())
    if (card->CanUpgrade()) uids.push_back(card->Uid);
  if (!uids.empty()) NET::GAME_REQ::Request_MonsterCardReInforce(uids);
}

// --- the server's messages

void Clear() {
  monsterCardDic.Clear();
  handBookDic.Clear();
  equipedList = {};
  CurMonsterCard = nullptr;
  unequipCount = 0;
}

void Init(const PKS_ZC_MONSTERCARD_INFO& m) {
  Clear();
  for (auto& item : m.CardList) UpdateCard(item);
  for (auto& item : m.EquipList) UpdateEquipCard(item, false);
  DictionarySort();
  InitBookList();
}

void UpdateMonsterCard(const PKS_ZC_MONSTERCARD_UPDATE& m) {
  for (auto& item : m.CardList) UpdateCard(item);
  for (auto& item : m.EquipList) UpdateEquipCard(item, true);
  for (int uid : m.CardRemoveList) monsterCardDic.Remove(uid);
  for (int uid : m.EquipRemoveList) RemoveEquipCard(uid);
  DictionarySort();
}

void OnEquip(const PKS_ZC_MONSTERCARD_EQUIP& m) {
  // The local copy keeps the card alive while its callback runs, even if that changes
  // CurMonsterCard.
  if (auto card = CurMonsterCard) card->EquipResult(m);
  else monsterEquipCallback(m);
}

void OnUnequip(const PKS_ZC_MONSTERCARD_UNEQUIP& m) {
  // Each answer of the batch counts, refused or not: with three cards worn, the third answer
  // starts EquipTheBest.
  if (!CurMonsterCard && unequipCount > 0) {
    if (--unequipCount == 0) EquipTheBest();
  } else if (m.Result != PKS_ZC_MONSTERCARD_UNEQUIP::RESULT::Success) {
    UI::FloatingBox("UnEquip MonsterCard Failed");
  } else if (auto card = CurMonsterCard) {
    card->UnequipResult(m);
  }
}

void OnReInforce(const PKS_ZC_MONSTERCARD_REINFORCE& m) {
  // One message can name several cards; if the open screen shows one of them, just that screen's
  // refresh runs.
  const auto screen = UI::GetPanelExist<Panel_MonsterCardUpgrade>();
  const bool isShown = screen && std::ranges::any_of(m.CardUids, [&](int uid) { return screen->Shows(uid); });
  if (m.Result != PKS_ZC_MONSTERCARD_REINFORCE::RESULT::Success) UI::FloatingBox("MonsterCard Reinforce failed");
  else if (isShown) ReinforceReflush();
  else AllReinforceReflush();
}

}  // namespace MonsterCardControl

void CharacterEnd::MonsterCards() {
  MonsterCardControl::Clear();
  HunterManager::Forget();
}

namespace NET::GAME_RES {

void OnMonsterCardInfo(const PKS_ZC_MONSTERCARD_INFO& m) { MonsterCardControl::Init(m); }
void OnMonsterCardUpdate(const PKS_ZC_MONSTERCARD_UPDATE& m) { MonsterCardControl::UpdateMonsterCard(m); }
void OnMonsterEquipResult(const PKS_ZC_MONSTERCARD_EQUIP& m) { MonsterCardControl::OnEquip(m); }
void OnMonsterUnequipResult(const PKS_ZC_MONSTERCARD_UNEQUIP& m) { MonsterCardControl::OnUnequip(m); }
void OnMonsterCardUpgrade(const PKS_ZC_MONSTERCARD_REINFORCE& m) { MonsterCardControl::OnReInforce(m); }

}  // namespace NET::GAME_RES
