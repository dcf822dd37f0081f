// Stand-ins for what the battle asks of features that are not there yet.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "base/not_built.h"
#include "features/camps/camp_manager.h"
#include "features/mounts/pet_info.h"
#include "features/pets/pet_info_new.h"
#include "features/skills/skill_slots.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/player.h"

#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }

MISSING(Ref<Actor_Info>, Actor::Info() const, PLAYER::CurrentActorInfo())
MISSING(int, Actor::VipLevel() const, 0)
MISSING(void, CharacterManager::RemoveAllPet())
MISSING(bool, Nature::ContainKey(int) const, false)
MISSING(int, Nature::Get(int) const, 0)
MISSING(Ref<Share::CardInfo>, PLAYER::GetEquippedCard(int), {})
MISSING(Ref<SkillInfo>, PLAYER::GetBasicSkillInfoBySlot(int), {})
MISSING(bool, PetInfoNew::IsAlive() const, true)
MISSING(bool, PetInfoNew::IsEquip() const, false)
MISSING(bool, PetInfo::IsEquip() const, false)
MISSING(Ref<Camp>, CampManager::CurCamp(), {})

namespace PLAYER {
__attribute__((weak)) List<Shared<PetInfoNew>> m_pet_list;
__attribute__((weak)) List<Shared<PetInfo>> m_petInfo_list;
__attribute__((weak)) Util::CampType campType = Util::CampType::None;
}  // namespace PLAYER
