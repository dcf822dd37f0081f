/*
 * Declares the equipment requests. Items are named by their 64-bit uid, while slots, jewels and
 * grades are plain int.
 */
#pragma once
#include <cstdint>

// Equipment: refining, stars, jewels, baptizing.
namespace NET::GAME_REQ {

// Returns false and sends nothing when the card is not found or the level or gender check fails.
bool EquipItem(std::uint64_t card_uid);
// Sends without the checks of EquipItem.
void Equip(std::uint64_t card_uid);
void UnEquip(std::uint64_t card_uid);
void Request_ItemActive(std::uint64_t itemID, int slotID);
void Request_ItemReInforce(std::uint64_t itemUID);
void Request_EquipRefine(std::uint64_t uid, bool all);
void Request_EquipRaiseStar(std::uint64_t uid, bool all);
void Request_JewelAssembly(std::uint64_t equipUId, int jewelId, bool isVip, int slotId);
void Request_JewelDisassembly(std::uint64_t equipUId, bool isVip, int slotId);
void Request_JewelHole(std::uint64_t equipUId, int slotId);
// The grade comes before the uid; both are integers, so swapped arguments would still compile.
void Request_BaptizeOne(int grade, std::uint64_t uid, bool lock1, bool lock2, bool lock3);
void Request_BaptizeTen(int grade, std::uint64_t uid, bool lock1, bool lock2, bool lock3);
void Request_ChooseBaptize(int grade, std::uint64_t uid, int index);  // one of the ten

}  // namespace NET::GAME_REQ
