/*
 * Looks up attributes by name or ID, and matches jewels to pieces by comparing a jewel's Grade
 * with the entries of a piece's jewelGrade.
 */
#include "features/equipment/jewels.h"

#include "config/data_list_manager.h"
#include "player/card_info.h"

namespace PLAYER {

// The key may be a name or an ID. A missing table gives an empty Row, so callers handle it like an
// unknown key.
static Row Property(auto key) {
  auto table = DataListManager::inst.Propertise();
  return table ? table->Get(key) : Row();
}
std::string GetPropCNName(std::string_view name) { return Property(name).GetString("NameCN"); }
std::string GetPropCNNameByID(int id) { return Property(id).GetString("NameCN"); }
int GetPropID(std::string_view name) {
  Row row = Property(name);
  return row ? row.ID() : 0;
}

CardList GetJewelListByEquip(const CardInfo& equip) {
  CardList jewels;
  auto materials = cardDic.Find(static_cast<int>(Share::Material));
  if (!materials) return jewels;
  // Sockets are the outer loop, so the result is grouped by socket: grades 1, 1, 2 give the grade
  // 1 jewels twice, then those of grade 2.
  for (int grade : equip.jewelGrade)
    for (auto& card : *materials)
      if (card->Grade == grade && card->IsJewel()) jewels.push_back(card);
  return jewels;
}
CardList GetSuitbleJewelList(const CardInfo& equip) {
  CardList jewels;
  for (int grade : equip.jewelGrade)
    for (auto& [uid, card] : JewelList)
      if (card->Grade == grade) jewels.push_back(card);
  return jewels;
}
CardList GetEquipListByJewelID(int gradeID) {
  CardList pieces;
  for (auto uid : equipSlots) {
    auto card = GetCardByUID(uid);
    if (!card || card->Type != Share::Equipment) continue;
    for (int grade : card->jewelGrade)
      if (grade == gradeID) pieces.push_back(card);
  }
  return pieces;
}

}  // namespace PLAYER
