// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/pets/panel_pet.h"
#include "features/pets/panel_pet_preview_new.h"
#include "features/pets/pet_help.h"
#include "features/pets/pet_info_new.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_preview.h"
#include "features/quests/fighting_pets.h"

MISSING_VALUE bool PLAYER::isFirstInitPetHelp = false;
MISSING_VALUE bool PLAYER::isPetHelpAnimFinish = false;
MISSING_VALUE List<Shared<PetInfoNew>> PLAYER::m_pet_list;
MISSING(void, Panel_Pet::Init(int))
MISSING(bool, PLAYER::ShowPetTreasure(), false)
MISSING(void, Panel_PetPreviewNew::Init(Shared<Share::PetInfo>, bool, bool, bool))
MISSING(bool, PetInfoNew::IsAlive() const, true)
MISSING(bool, PetInfoNew::IsEquip() const, false)
MISSING(base::List<int>, PLAYER::EquipPetIds(), {})
MISSING(void, PLAYER::InitPetList(const PKS_ZC_PET_LIST&))
MISSING(void, PLAYER::SetPetDeadTime(std::uint64_t, const std::string&))
MISSING(List<PLAYER::PetChances>, PLAYER::FightingPetChances(), {})
MISSING(bool, PLAYER::FightPetRedDot(), false)
MISSING(bool, PLAYER::HolidayPetReady(), false)
MISSING(void, ShowPetPreview(int))
MISSING(std::vector<FightingPet>, FightingPets(), {})
MISSING(Ptr<IPanel>, ImprovePet(int, PetWork), nullptr)
