// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/equipment/panel_equip_detail.h"
#include "features/equipment/panel_equip_info_tip.h"
#include "features/equipment/panel_equip_operation.h"

MISSING(void, Panel_EquipDetail::Init(Ptr<ListItem_ItemNew>, Vector2, bool, bool))
MISSING(void, Panel_EquipInfoTip::Init(Mode, Ptr<const PLAYER::EquipList>))
MISSING(void, Panel_EquipOperation::Init(Shared<Share::CardInfo>))
MISSING(void, Panel_EquipOperation::EnterFromEquipUI())
MISSING(void, Panel_EquipOperation::Init())
MISSING(void, Panel_EquipOperation::OnEquipChanged(Shared<Share::CardInfo>))
MISSING(void, Panel_EquipOperation::OpenInlay(std::uint64_t))
MISSING(void, Panel_EquipOperation::UpdateEquip())
