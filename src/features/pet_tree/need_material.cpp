/*
 * Answers how much of an item is held and whether it can be made, by asking the bag or the item's
 * record.
 */
#include "features/pet_tree/need_material.h"

#include "player/card_info.h"
#include "player/inventory.h"

int NeedMaterial::CurrentCount() const { return Material->CurrentCount(); }
int NeedMaterial::HeldCount() const { return PLAYER::HeldCount(Material->ID()); }
// One held is enough, even if more are needed.
bool NeedMaterial::CanCombine() const { return NeedCount == 0 || HeldCount() >= 1 || Material->CanCombine(); }
List<Shared<NeedMaterial>> NeedMaterial::NeedList() const { return Material->NeedList(); }
void NeedMaterial::Combine(ReplyTo<PKS_ZC_ITEM_COMBIN> done) const { Material->Combine(std::move(done)); }
void NeedMaterial::ResCombine(const PKS_ZC_ITEM_COMBIN& m) const { Material->ResCombine(m); }
