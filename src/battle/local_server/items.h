#pragma once
#include "base/ref.h"
#include "battle/local_server/natures.h"
#include "config/data_list.h"
#include "net/messages/records.h"

namespace local_server {

enum class ItemsType : int { NONE, FASHION, MATERIAL, CONSUMABLES, EQUIPMENT };

// An item that the player brings into the battle, and what it adds to the player's attributes.
class Items : public Tracked {
 public:
  explicit Items(int typeId);
  static Shared<Items> BindItem(const PKS_ZC_ITEM& message);  // null when there is no such item
  static Shared<Items> CreateNewItem(int typeId);

  Row Data;  // of the table "Card"; any other cell of it is read here
  ItemsType Type = ItemsType::NONE;
  int ItemTypeIndex = -1;  // an equipment's EquipType
  int ItemPunch = 0;       // normal jewel sockets
  int ItemRefining = 0;
  PKS_ZC_ITEM Msg;

  NatureMap Nature;             // all of it
  NatureList BaseNature;        // by the row
  NatureList StrengthenNature;  // by the strengthen level
  int StarPercentage = 0;       // on both of these, in ten-thousandths
  NatureMap JewelNature;        // on top

  bool IsEquipped() const { return Msg.equip_index != -1; }
  bool HasStrengthen() const { return static_cast<bool>(Msg.Strengthen); }
  void InitStrengthenMsg(int vipSockets);  // no level, one star, nothing in the sockets
  void SetJewelNature(int key, int value);
  void BindNature();  // makes Nature anew from its parts

  // --- nothing in the game calls these
  int CkeckEquipGemByIndex(int index, bool isVip) const;  // the jewel in that socket; 0: empty, −1: no such socket
  void Equip(int equipIndex) { Msg.equip_index = equipIndex; }
  void IntoInventory() { Msg.equip_index = -1; }
};

}  // namespace local_server
