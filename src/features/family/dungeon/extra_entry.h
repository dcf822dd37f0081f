#pragma once
#include "base/callback.h"

class IPanel;

// Offers one more entry into the family's dungeon for diamonds. `answered` runs when the last question has gone,
// be it by the back key.
void OfferFamilyDungeonEntry(IPanel& asker, base::Callback<void()> answered = nullptr);

int FamilyDungeonEntriesLeft();  // today
