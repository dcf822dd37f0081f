// Queries on the roster, for screens and other features.
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/pets/pet_help.h"
#include "features/pets/pet_info_new.h"
#include "features/pets/pet_list.h"
#include "features/quests/fighting_pets.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/limit_id.h"
#include "player/verification.h"

namespace PLAYER {
namespace {

// A linear search that gives null when no pet has the uid, so callers must test the result.
Shared<PetInfoNew> WithUid(const Pets& pets, std::uint64_t uid) {
  auto found = std::ranges::find_if(pets, [&](auto& pet) { return pet->Uid == uid; });
  return found == pets.end() ? nullptr : *found;
}

// Gathers handles to the matching pets in roster order. The pets stay shared with m_pet_list, so a
// change made through the result shows in the roster too.
Pets PetsThat(const auto& match) {
  Pets found;
  for (auto& pet : m_pet_list)
    if (match(*pet)) found.push_back(pet);
  return found;
}

}  // namespace

Shared<PetInfoNew> GetPet(std::uint64_t uid) { return WithUid(m_pet_list, uid); }
Shared<PetInfoNew> GetPetPiece(std::uint64_t uid) { return WithUid(pet_piece_list, uid); }

// Goes by the IsEquip flags of the roster, not by EquipPetList, so the result is in roster order.
Pets GetPetEquipedQueue() {
  return PetsThat([](auto& pet) { return pet.IsEquip(); });
}

// Compares uids rather than handles, so another record of the same pet still matches.
static bool HoldsPet(const Pets& pets, const PetInfoNew& pet) {
  return std::ranges::any_of(pets, [&](auto& held) { return held->Uid == pet.Uid; });
}
bool EquipPetListContain(const PetInfoNew& pet) { return HoldsPet(EquipPetList, pet); }
bool HelpPetListContain(const PetInfoNew& pet) { return HoldsPet(curHelpPetList, pet); }

static bool OrderByOrderIndex(const Shared<PetInfoNew>& a, const Shared<PetInfoNew>& b) {
  return a->Order() > b->Order();
}
Pets GetIdlePets() {
  Pets idle = PetsThat([](auto& pet) { return !pet.IsEquip() && pet.HelpIndex != PetInfoNew::Assisting; });
  // Greater Order() comes first. The sort is stable, so pets with equal Order() keep their roster
  // order.
  std::ranges::stable_sort(idle, OrderByOrderIndex);
  return idle;
}

PetCount GetPetCntById(int typeId, bool includeEquipped, std::uint64_t except) {
  PetCount found;
  for (auto& pet : m_pet_list) {
    if (pet->Id() != typeId || (except != 0 && pet->Uid == except)) continue;
    // Stricter than GetIdlePets: there only Assisting rules a pet out, here every HelpIndex but
    // Resting does.
    if (!includeEquipped && (pet->IsEquip() || pet->HelpIndex != PetInfoNew::Resting)) continue;
    ++found.count;
    // The strict comparison keeps the first of several pets with the same lowest score. minScore
    // stays null when count is 0.
    if (!found.minScore || pet->Score() < found.minScore->Score()) found.minScore = pet;
  }
  return found;
}

int GetHavePetNum(const PetInfoNew& pet, bool containEquip) {
  if (!pet.IsPiece())
    return PetsThat([&](auto& held) { return held.Id() == pet.Id() && (containEquip || !held.IsEquip()); }).Count();
  // Stacks are added in 64 bits, so the sum cannot overflow before Saturate makes an int of it.
  // Stacks of 30 and 25 give 55, and containEquip has no effect on pieces.
  std::int64_t pieces = 0;
  for (auto& held : pet_piece_list)
    if (held->Id() == pet.Id()) pieces += held->PieceCount;
  return Saturate(pieces);
}

int GetPetCountByLv(int grade) {
  return PetsThat([&](auto& pet) { return pet.Quality() >= grade; }).Count();
}

bool CheckQuality(const Pets& pets, int quality) {
  // A RevivalType of 1 or more passes whatever the quality asked for. An empty list gives false.
  return std::ranges::any_of(pets, [&](auto& pet) { return pet->Quality() >= quality || pet->RevivalType() >= 1; });
}

Shared<PetInfoNew> GetPetInfo(const List<int>& idList, int compareId) {
  for (int id : idList) {
    const Pets held = PetsThat([&](auto& pet) { return pet.Id() == id; });
    // Two pets of one id qualify even if the first is fighting or the id is compareId. A single
    // one must be idle in IsEquip terms and not compareId: with ids 5 and 7, compareId 5 and one
    // unequipped pet of each, 5 is passed over and 7 is returned.
    if (held.Count() > 1 || (held.Count() == 1 && !held[0]->IsEquip() && id != compareId)) return held[0];
  }
  return nullptr;
}

bool HolidayPetReady() {
  auto& tables = DataListManager::inst;
  Row row = tables.GetData("Pet", tables.GetData("WelfareConfig", 1).GetInt("HolidayPetPiece"));
  if (!row) return false;
  const PetInfoNew piece(row);
  return GetHavePetNum(piece, true) >= piece.PieceCntMax();
}

bool IsPetSlotOpen(int slot) { return Verification::Verify(LIMIT::FirstPetSlot + slot); }
int GetPetSlotUnlockLevel(int slot) { return Verification::GetLimitLevel(LIMIT::FirstPetSlot + slot); }
// Each open slot adds 1. With two open and one pet equipped, 1 < 2 holds and another pet fits.
bool CanEquipPet() { return GetPetEquipedQueue().Count() < IsPetSlotOpen(0) + IsPetSlotOpen(1) + IsPetSlotOpen(2); }

// Each matching Card row adds an entry, with no test here that the player holds it. LevelRedDot
// therefore looks for an entry whose uid is not 0.
List<Shared<CardInfo>> GetPetLvMaterial() {
  constexpr int petFood = 110;
  List<Shared<CardInfo>> food;
  for (Row row : *DataListManager::inst.GetDataList("Card"))
    if (row.GetInt("Type") == Share::Consumable && row.GetInt("ItemType") == petFood)
      food.push_back(GetMaterial(row.ID()));
  return food;
}

List<Shared<CardInfo>> GetMountLvMaterial() {
  List<Shared<CardInfo>> food;
  // The setting is a list of ids joined by "|". Empty parts are dropped, so "12|15|" gives two
  // entries and no third made from nothing.
  for (auto& id : Split(DataListManager::inst.GetData("PetConfig", 1).Get("MountExmpItems"), "|", EmptyParts::Drop))
    food.push_back(GetMaterial(ToInt(id)));
  return food;
}

}  // namespace PLAYER

// Keeps the order of EquipPetList, so a position in the result is also the index that ImprovePet
// takes, as long as that list has not changed in between.
std::vector<FightingPet> FightingPets() {
  std::vector<FightingPet> all;
  for (auto& pet : PLAYER::EquipPetList)
    all.push_back({pet->Level, pet->Stars, pet->Quality(), pet->Score(), pet->AtlasName(), pet->IconName()});
  return all;
}
