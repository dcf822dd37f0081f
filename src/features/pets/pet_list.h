#pragma once
#include <cstdint>
#include <limits>
#include <string>

#include "base/list.h"
#include "base/ref.h"

class PetInfoNew;
struct PKS_ZC_PET;
struct PKS_ZC_PET_LIST;
struct PKS_ZC_REMOVE_PET;
struct PKS_ZC_UPDATE_PET_LIST;
namespace Share {
class CardInfo;
}

using Pets = base::List<base::Shared<PetInfoNew>>;

// The roster: the player's battle pets and pieces, as the server reports them.
namespace PLAYER {

inline constexpr int kPetFightSlots = 3;
inline constexpr int kNoPetToEat = std::numeric_limits<int>::max();

extern Pets m_pet_list;                  // those that fight by their slots, then those that assist; the stronger first
extern Pets pet_piece_list;              // the complete ones first
extern Pets EquipPetList;                // those that fight, as they came to it
extern base::Shared<PetInfoNew> curPet;  // of the last request
extern base::Shared<PetInfoNew> oldPet;  // as it was before it last ate others
extern int LowestPetQualityCost;         // gold for eating the cheapest pet that doesn't fight
extern bool FightSpace;                  // the last result of FightPetRedDot
extern bool PetPieceCall;                // the pieces of some pet are complete

extern PKS_ZC_PET_LIST PetList;  // the last full list, as it came

// A record that can't be read is left out.
void InitPetList(const PKS_ZC_PET_LIST& m);
void OnPetUpdate(const PKS_ZC_UPDATE_PET_LIST& m);
void OnPetRemove(const PKS_ZC_REMOVE_PET& m);
void SetPetDeadTime(std::uint64_t uid, const std::string& at);  // "": it lives again

base::Shared<PetInfoNew> GetPet(std::uint64_t uid);  // or null
base::Shared<PetInfoNew> GetPetPiece(std::uint64_t uid);
bool EquipPetListContain(const PetInfoNew& pet);  // one with its uid
bool HelpPetListContain(const PetInfoNew& pet);
Pets GetPetEquipedQueue();  // those that fight, in the roster's order
Pets GetIdlePets();         // they neither fight nor assist; the highest "Order" first
// Idle ones of a type, but for `except`, and the weakest of them.
struct PetCount {
  int count = 0;
  base::Shared<PetInfoNew> minScore;
};
PetCount GetPetCntById(int typeId, bool includeEquipped, std::uint64_t except = 0);
int GetHavePetNum(const PetInfoNew& pet, bool containEquip);  // of its type; of a piece, all pieces
int GetPetCountByLv(int grade);                               // of at least that grade
bool CheckQuality(const Pets& pets, int quality);             // one is that good, or has hatched
// One of these types that a hatch may use up: never the player's only one if it fights or is of `compareId`.
base::Shared<PetInfoNew> GetPetInfo(const base::List<int>& idList, int compareId);
bool HolidayPetReady();  // the player has all pieces of the season's pet

bool IsPetSlotOpen(int slot);  // 0 to 2
int GetPetSlotUnlockLevel(int slot);
bool CanEquipPet();  // a place to fight is free

// All kinds of food; what the player doesn't hold has a count of 0.
base::List<base::Shared<Share::CardInfo>> GetPetLvMaterial();
base::List<base::Shared<Share::CardInfo>> GetMountLvMaterial();

// --- nothing in the game calls this
void OnPetLevelEXP(const PKS_ZC_PET& m);

}  // namespace PLAYER
