/*
 * Declares the pet requests; several take a bool next to the uid that selects a variant or
 * switches a state, so one function serves both directions.
 */
#pragma once
#include <cstdint>

#include "base/list.h"

// Battle pets.
namespace NET::GAME_REQ {

void Request_PetActive(std::uint64_t petUid);
void Request_PetFighting(std::uint64_t petUid, bool isFighting);
void Request_PetLevelEXP(std::uint64_t petUid, std::uint64_t itemUid, int itemNum);
// The single uid goes last here, unlike in the other requests that take more than a uid.
void Request_PetQualityEXP1(const base::List<std::uint64_t>& uidList, std::uint64_t uid);
void Requset_PetRevive(std::uint64_t uid, bool isDiamond);
void Request_PetRaiseStar(std::uint64_t uid);
void Request_PetHatch(std::uint64_t uid);
void Request_PetTreasure(int count, bool isDiamond, bool isFree);
void Request_PetHelp(std::uint64_t uid, bool isHelp);

}  // namespace NET::GAME_REQ
