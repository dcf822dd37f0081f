/*
 * Builds card records from rows of the "MonsterCard" table and sends the requests that put a card
 * on or take it off. Of looks up the row and the constructor reads the properties and buffs from
 * it once, while names, icons and descriptions are fetched from their tables at each call. Equip
 * and Unequip store the caller's callback and make this card CurMonsterCard, through which the
 * store hands back the answer.
 */
#include "features/monster_cards/monster_card.h"

#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/dungeon_store.h"
#include "features/monster_cards/monster_card_control.h"
#include "features/skills/skill_info.h"
#include "net/messages/monster_cards.h"
#include "net/requests/monster_cards.h"

namespace {

Row StageRow(int id) { return DataListManager::inst.GetData("MonsterCard", id); }
// The last three digits are the card and 15 is the stage taken as the last: 3012 gives 12 + 15000
// = 15012.
Row TopStageOf(int id) { return StageRow(id % 1000 + 15000); }
std::string CellOfRow(std::string_view table, int id, std::string_view column) {
  Row row = DataListManager::inst.GetData(table, id);
  return row ? row.GetString(column) : "";
}

// "id:value"; the cell "Activate" has a character for each of the four.
template <class Bonus>
std::optional<Bonus> ReadBonus(const Row& row, std::string_view column, std::size_t place) {
  // A missing row or an empty cell means no bonus. "3:40" becomes ID 3 and Value 40, and "3" alone
  // has Value 0. With "1010" in "Activate", places 0 and 2 are enabled; a place past the end of
  // that cell is not.
  if (!row || row.Get(column).empty()) return {};
  const auto parts = Split(row.Get(column), ":");
  const std::string_view active = row.Get("Activate");
  return Bonus{ToInt(parts[0]), parts.size() > 1 ? ToInt(parts[1]) : 0, place < active.size() && active[place] == '1'};
}

}  // namespace

std::string MonsterProperty::Name() const { return CellOfRow("NatureORM", ID, "NameCN"); }
std::string MonsterProperty::SpriteName() const { return CellOfRow("NatureORM", ID, "iconName"); }
std::string MonsterProperty::Icon() const { return CellOfRow("NatureORM", ID, "name"); }
std::string MonsterBuff::AtlasName() const { return CellOfRow("Buff", ID, "AtlasPath"); }
std::string MonsterBuff::Icon() const { return CellOfRow("Buff", ID, "Icon"); }
std::string MonsterBuff::Caption() const { return CellOfRow("Buff", ID, "Caption"); }
std::string MonsterBuff::Description() const {
  Row row = DataListManager::inst.GetData("Buff", ID);
  return row ? BuffDescriptionParser::GetDescription(row, Value) : "";
}

MonsterCard MonsterCard_ItemInfo::Of(int id, int uid, int exp) {
  if (!StageRow(id)) return nullptr;
  auto card = Make<MonsterCard_ItemInfo>(StageRow(id));
  card->Uid = uid;
  card->Exp = exp;
  return card;
}

MonsterCard_ItemInfo::MonsterCard_ItemInfo(const Row& row)
    : MData(row),
      Property{ReadBonus<MonsterProperty>(row, "Property1", 0), ReadBonus<MonsterProperty>(row, "Property2", 1)},
      Buff{ReadBonus<MonsterBuff>(row, "Buff1", 2), ReadBonus<MonsterBuff>(row, "Buff2", 3)} {}

std::optional<MonsterProperty> MonsterCard_ItemInfo::PropertyEx() const {
  // Adding 1000 to the id is one stage up. The next stage's second property wins, and the last
  // stage is asked only if that has none.
  auto next = ReadBonus<MonsterProperty>(StageRow(ID() + 1000), "Property2", 1);
  return next ? next : ReadBonus<MonsterProperty>(TopStageOf(ID()), "Property2", 1);
}
std::optional<MonsterBuff> MonsterCard_ItemInfo::BuffEx(std::size_t place) const {
  return ReadBonus<MonsterBuff>(TopStageOf(ID()), place == 0 ? "Buff1" : "Buff2", 2 + place);
}

std::string MonsterCard_ItemInfo::NameColor() const {
  static constexpr const char* kColours[] = {"[ffffff]", "[3fff35]", "[35a2ff]", "[ea35ff]", "[fff335]"};
  const int quality = MyQuality();
  // A quality outside 0 to 4 takes the colour of 0, which keeps the index within the array.
  return kColours[quality >= 0 && quality <= 4 ? quality : 0];
}

List<Shared<DungeonInfo>> MonsterCard_ItemInfo::DropPosition() const {
  List<Shared<DungeonInfo>> dungeons;
  for (auto& id : Split(MData.Get("DropPosition"), "|", EmptyParts::Drop))
    if (auto dungeon = PLAYER::GetDungeonInfo(ToInt(id))) dungeons.push_back(dungeon);
  return dungeons;
}

void MonsterCard_ItemInfo::Equip(int slot, Callback<void(const PKS_ZC_MONSTERCARD_EQUIP&)> done) {
  // A race already worn in another slot is answered at once, without a request, and CurMonsterCard
  // stays as it was.
  if (!MonsterCardControl::CanEquip(*this, slot)) return done({.Result = PKS_ZC_MONSTERCARD_EQUIP::RESULT::SameOne});
  MonsterCardControl::CurMonsterCard = MonsterCard(this);
  monsterEquipCallback = std::move(done);
  NET::GAME_REQ::Request_MonsterEquipAll({Uid}, {slot});
}
void MonsterCard_ItemInfo::Unequip(Callback<void(const PKS_ZC_MONSTERCARD_UNEQUIP&)> done) {
  MonsterCardControl::CurMonsterCard = MonsterCard(this);
  monsterUnequipCallback = std::move(done);
  NET::GAME_REQ::Request_MonsterUnequip(Uid);
}
