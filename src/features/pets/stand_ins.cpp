// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/pets/panel_pet.h"
#include "features/pets/panel_pet_preview_new.h"
#include "features/pets/pet_preview.h"
#include "features/quests/fighting_pets.h"

MISSING(void, Panel_Pet::Init(int))
MISSING(void, Panel_Pet::PetHelpFirstUnlock())
MISSING(void, Panel_PetPreviewNew::Init(Shared<PetInfoNew>, bool, bool, bool))
MISSING(void, ShowPetPreview(int))
MISSING(void, ShowRewardPet(int))
MISSING(Ptr<IPanel>, ImprovePet(int, PetWork), nullptr)
