// Stand-ins for what the items call of features that are not there yet.
#include "base/not_built.h"
#include "features/camps/camp_manager.h"
#include "features/camps/panel_camp.h"
#include "features/equipment/panel_equip_detail.h"
#include "features/family/family_manager.h"
#include "features/items/panel_equip_operation.h"
#include "features/mounts/panel_mount_new.h"
#include "features/pet_tree/panel_pet_rewards.h"
#include "features/pet_tree/pet_tree.h"
#include "features/recharge/panel_vip.h"
#include "features/welfare/panel_chrismas_gift.h"
#include "net/messages/pet_tree.h"

// Defines a function that reports its own name and parameters through NOT_BUILT and then returns
// the last argument. For void that argument is left out, which leaves a plain return.
#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }
// A weak definition gives way to an ordinary one at link time, so the two can stand side by side.
#define MISSING_VALUE __attribute__((weak))

// The coroutine after this line is written out by hand, because the plain return of MISSING is not
// allowed in a coroutine.
MISSING(void, CampManager::UpdateCurCamp())
STUB Routine Panel_Camp::ChangeTabDelay(int, Callback<void()>) {
  NOT_BUILT("Panel_Camp::ChangeTabDelay");
  co_return;
}
// Commas between parameters are safe inside the macro because the parentheses of the parameter
// list enclose them.
MISSING(void, Panel_EquipDetail::Init(Ptr<ListItem_ItemNew>, Vector2, bool, bool))
MISSING(void, Panel_EquipOperation::Init())
MISSING(void, Panel_EquipOperation::OnEquipChanged(Shared<Share::CardInfo>))
MISSING(void, Panel_EquipOperation::OpenInlay(std::uint64_t))
MISSING(void, Panel_EquipOperation::UpdateEquip())
MISSING(bool, FamilyManager::FunctionOpen(), false)
MISSING(void, FamilyManager::SendPracticeInfo())
MISSING_VALUE Signal<> FamilyManager::OnRefreshMat;
MISSING(void, Panel_MountNew::SetCurMount(int))
MISSING(void, Panel_MountNew::ShowModel(bool))
MISSING(bool, PetTree::IsGetEveryday(), false)
MISSING(void, PetTree::GetSomethingEveryDay(base::Callback<void(const PKS_ZC_PetResourcesList&)>))
MISSING(void, Panel_PetRewards::Init(const List<PKS_ZC_PetResource>&))
MISSING(void, Panel_VIP::ChangeLayerToUI())
MISSING(void, Panel_ChrismasGift::Init(Shared<Share::CardInfo>))
