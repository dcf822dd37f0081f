// What others already call of this feature. The file goes when the feature is there.
#include "base/list.h"
#include "base/not_built.h"
#include "features/pet_tree/panel_pet_rewards.h"
#include "features/pet_tree/pet_tree.h"

MISSING_VALUE OrderedMap<int, Shared<Share::PetInfo>> PetTree::Pets;
MISSING(void, Panel_PetRewards::Init(const List<PKS_ZC_PetResource>&))
MISSING(bool, PetTree::IsGetEveryday(), false)
MISSING(void, PetTree::GetSomethingEveryDay(base::Callback<void(const PKS_ZC_PetResourcesList&)>))
