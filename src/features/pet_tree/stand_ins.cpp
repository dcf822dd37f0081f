// What others already call of this feature. The file goes when the feature is there.
#include "base/list.h"
#include "base/not_built.h"
#include "features/pet_tree/panel_pet_rewards.h"

MISSING(void, Panel_PetRewards::Init(const List<PKS_ZC_PetResource>&))
