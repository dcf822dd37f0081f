#pragma once
#include "player/bag.h"

// Forging and seasonal conversions: lists of what comes out, followed by its three materials.
namespace PLAYER {

base::Shared<CardInfo> GetForgeMaterial(int matID, int needCnt);
CardList GetCardsFromScroll(const CardInfo& scroll);  // the first recipe for the player's job; empty without one
base::OrderedMap<int, CardList> GetCardsFromMaterial(int mat_id);  // by the first material
CardList CheckShowForge();                                         // what the bag has everything for, or nothing
base::OrderedMap<int, CardList> GetCardsFromChristmasGifts();      // by position in "CardConversion"
base::List<int> GetCombineMaterialCnts();

// --- nothing in the game calls this
int GetMatCntInPackage(int mat);

}  // namespace PLAYER
