/*
 * Builds an item from its table row, lays the server's message over it and sums up the attributes
 * it gives. The constructor sets the parts that follow from the row, BindItem replaces Msg, and
 * BindNature joins the base, strengthen and jewel parts into Nature. After a change to the base,
 * strengthen or star part, Nature is stale until BindNature runs again.
 */
#include "battle/local_server/items.h"

#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/nature_type.h"
#include "config/rows.h"

namespace local_server {

namespace {
// Zero and negative values are dropped, so they neither make an entry nor lower a total.
void ItemAddNature(NatureMap& natures, int key, int value) {
  if (value >= 1) natures[key] += value;
}
}  // namespace

Items::Items(int typeId) : Data(ItemRow(typeId)) {
  // Set before the row is checked, so even an item without a row counts as not worn.
  Msg = {.type_id = typeId, .equip_index = -1, .pileNum = 1};
  if (!Data) return;
  Type = static_cast<ItemsType>(Data.GetInt("Type"));
  ItemTypeIndex = Data.GetInt("ItemType");
  if (Type != ItemsType::EQUIPMENT && Type != ItemsType::FASHION) return;
  if (Type == ItemsType::EQUIPMENT)
    if (const Row quality = DataListManager::inst.GetData("EquipQuality", Data.GetInt("Quality"))) {
      ItemPunch = quality.GetInt("Punch");
      ItemRefining = quality.GetInt("Refining");
    }
  BaseNature = BaseNaturesOf(Data);
}

Shared<Items> Items::CreateNewItem(int typeId) {
  auto item = Make<Items>(typeId);
  return item->Data ? item : nullptr;
}

Shared<Items> Items::BindItem(const PKS_ZC_ITEM& message) {
  auto item = CreateNewItem(message.type_id);
  // Replaces the whole message, including the defaults for slot and pile; what came from the row
  // stays.
  if (item) item->Msg = message;
  return item;
}

void Items::InitStrengthenMsg(int vipSockets) {
  Msg.Strengthen = PKS_ZC_ITEM_STRENGTHEN{.StarLevel = 1};
  // The lower bound of 0 matters because a negative count would turn into a huge size. ItemPunch 3
  // gives three empty sockets.
  Msg.Strengthen->Mosaics.assign(std::max(0, ItemPunch), 0);
  Msg.Strengthen->VipMosaics.assign(std::max(0, vipSockets), -1);  // closed
}

void Items::SetJewelNature(int key, int value) {
  if (value == 0) return;
  JewelNature[key] += value;
  // Goes straight into the total as well, unscaled by the stars, just as BindNature treats jewels.
  ItemAddNature(Nature, key, value);
}

int Items::CkeckEquipGemByIndex(int index, bool isVip) const {
  if (!HasStrengthen()) return -1;
  auto& sockets = isVip ? Msg.Strengthen->VipMosaics : Msg.Strengthen->Mosaics;
  return index >= 0 && index < sockets.Count() ? sockets[index] : -1;
}

void Items::BindNature() {
  Nature.Clear();
  for (auto list : {&BaseNature, &StrengthenNature})
    for (auto& [key, value] : *list) ItemAddNature(Nature, key, value);
  // Stars must be applied before the jewels are added. Base 100 and strengthen 50 with
  // StarPercentage 5000 make 150 * 1.5 = 225, and a jewel of 10 then makes 235.
  if (StarPercentage > 0)
    for (auto& [key, value] : Nature) value = Saturate(value * (StarPercentage / 10000.0 + 1));
  for (auto& [key, value] : JewelNature) ItemAddNature(Nature, key, value);
}

}  // namespace local_server
