#pragma once
#include "base/ordered_map.h"
#include "features/monster_cards/monster_card.h"

struct PKS_ZC_MONSTERCARD_INFO;
struct PKS_ZC_MONSTERCARD_REINFORCE;
struct PKS_ZC_MONSTERCARD_UPDATE;

// The player's monster cards. A card is either kept or worn; only the server moves it.
namespace MonsterCardControl {

inline constexpr int kSlots = 6;
extern base::OrderedMap<int, MonsterCard> monsterCardDic;  // those that aren't worn, by uid; the best first
extern std::array<MonsterCard, kSlots> equipedList;        // by slot; null in an empty one
extern base::OrderedMap<int, MonsterCard> handBookDic;     // every card at its last stage, by id
extern MonsterCard CurMonsterCard;                         // gets the next answer to wearing or taking off

// After an upgrade: the first while the screen for it is shown, else the second.
using OnReInforceReflush = base::Callback<void()>;
extern OnReInforceReflush ReinforceReflush, AllReinforceReflush;

base::List<MonsterCard> AllCards();                         // kept ones, then worn ones
MonsterCard GetCard(int cardID);                            // or null
int GetTotalCnt(int cardID);                                // 1 when the player has that card, worn or not
int CountOfQuality(int quality);                            // cards of at least that quality
int EnabledCount();                                         // slots that the player has unlocked
int FirstFreeSlot();                                        // of those; −1 when all are taken
bool CanEquip(const MonsterCard_ItemInfo& card, int slot);  // no other slot has its race

// The stage to which that much experience brings a card, at least the next; −1: its own. Null after the last stage.
MonsterCard GetHighestNextStageCard(const MonsterCard_ItemInfo& card, int exp = -1);

void EquipAll(base::Callback<void(const PKS_ZC_MONSTERCARD_EQUIP&)> done);  // takes all off, and puts the best on
base::OrderedMap<int, int> GetEquipDic();  // those: uid and slot. Races are the server's to judge
void ReInforceAll();

// --- messages from the server
void Init(const PKS_ZC_MONSTERCARD_INFO& m);
void UpdateMonsterCard(const PKS_ZC_MONSTERCARD_UPDATE& m);
void OnEquip(const PKS_ZC_MONSTERCARD_EQUIP& m);
void OnUnequip(const PKS_ZC_MONSTERCARD_UNEQUIP& m);
void OnReInforce(const PKS_ZC_MONSTERCARD_REINFORCE& m);
void Clear();

// --- nothing in the game calls these
inline int GetEnabledCount() { return EnabledCount(); }
bool CanEquipCard();  // there is a card, and room for it
inline bool HaveRedPoint() { return CanEquipCard(); }
bool HandBookContainsCard(int cardID);
bool EquipListContainsCard(int cardID);
bool CheckCombination(const base::List<int>& cardIDs);    // all of them are worn
base::OrderedMap<std::string, int> GetCombinationText();  // what the complete sets give, by attribute
inline base::OrderedMap<std::string, int> CombinationText() { return GetCombinationText(); }
std::string GetPropName(int id);

}  // namespace MonsterCardControl
