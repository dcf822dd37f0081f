/*
 * Works out which pets are ready for a step and whether the player can take it. FightersThat
 * filters the equipped pets by a test for the step, and the result pairs them with the step's
 * unlock check, plus a check for idle pets or food where the step uses them. PetRedDot asks the
 * draws, steps, pieces and fighting slots in turn and stops at the first that has something.
 */
#include "features/pets/pet_red_dots.h"

#include "features/pets/pet_chest.h"
#include "features/pets/pet_info_new.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"

namespace PLAYER {

bool PetRefineOpen() { return Verification::Verify(LIMIT::PetRefine); }
bool PetLevelUpOpen() { return Verification::Verify(LIMIT::PetLevelUp); }
bool PetRaiseStarOpen() { return Verification::Verify(LIMIT::PetRaiseStar); }
bool PetReviveOpen() { return Verification::Verify(LIMIT::PetHatch); }
bool RefinePetGoldEnough() { return HeldCoin(CurrenciesType::GOLD) >= LowestPetQualityCost; }

// The test is a plain function pointer, so the lambdas passed here cannot capture anything.
static Pets FightersThat(bool (*ready)(const PetInfoNew&)) {
  Pets pets = GetPetEquipedQueue();
  std::erase_if(pets, [&](auto& pet) { return !ready(*pet); });
  return pets;
}
static bool CanPay(const PetCost& cost) { return cost.HasGold() && cost.HasItem(); }

PetsReady QualityRedDot() {
  return {FightersThat([](auto& pet) { return !pet.IsFinalQuality(); }), PetRefineOpen() && !GetIdlePets().empty()};
}
PetsReady LevelRedDot() {
  const bool hasFood = std::ranges::any_of(GetPetLvMaterial(), [](auto& food) { return food->uid != 0; });
  // A pet's level must be below the player's: at player level 30, a pet at 29 is listed and one at
  // 30 is not.
  return {FightersThat([](auto& pet) { return pet.Level < CurrentActorInfo()->level; }), PetLevelUpOpen() && hasFood};
}
PetsReady StarRedDot() {
  // The final star is ruled out first, so no star cost is asked for beyond it. HatchRedDot needs
  // the opposite, so no pet is in both lists.
  return {FightersThat([](auto& pet) { return !pet.IsFinalStar() && CanPay(pet.GetRaiseStarCost()); }),
          PetRaiseStarOpen()};
}
PetsReady HatchRedDot() {
  return {FightersThat([](auto& pet) { return pet.IsFinalStar() && CanPay(pet.GetHatchCost()); }), PetReviveOpen()};
}

Pets PieceRedDot() {
  Pets pieces = pet_piece_list;
  std::erase_if(pieces, [](auto& piece) { return !piece->IsPiece() || piece->PieceCount != piece->PieceCntMax(); });
  return pieces;
}

bool FightPetRedDot() {
  const bool first = IsPetSlotOpen(0), second = IsPetSlotOpen(1), third = IsPetSlotOpen(2);
  if (!first || (third && !second)) return false;
  // With two slots open, one pet fighting and three on the roster, 1 < 2 and 3 > 1 both hold and
  // the dot is lit.
  return EquipPetList.Count() < first + second + third && m_pet_list.Count() > EquipPetList.Count();
}

bool PetRedDot() {
  return FruitRedDot() || CrystalRedDot() || QualityRedDot().Lit() || LevelRedDot().Lit() || StarRedDot().Lit() ||
         HatchRedDot().Lit() || !PieceRedDot().empty() || FightPetRedDot();
}

}  // namespace PLAYER
