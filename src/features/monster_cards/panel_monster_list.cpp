/*
 * Browses the monster table on a ring of cards, filtered by type, and opens a page for the one in
 * front. OnOpen builds the type tabs and picks type 0; a pick refills curTypeDataList and hands
 * its size to the ring, which asks back through FillCard by index. The ring's numbers point into
 * that list, so the two must change together. Panel_MonsterCard is given one entry and draws it
 * with the same look.
 */
#include "features/monster_cards/panel_monster_list.h"

#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/mounts/card_face.h"
#include "features/mounts/card_ring.h"
#include "features/mounts/panel_mount.h"
#include "ui/elements.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_MonsterList)
COMPONENT(Panel_MonsterCard)

static CardFace::Look LookOfMonster(const MonsterInfo& monster) {
  return {.picture = "UI/Texture/Hud_Icon/mon/" + monster.icon_name,
          .name = monster.monster_name,
          .frame = 2,
          .lines = {monster.map, monster.mongrade}};
}

void Panel_MonsterList::OnAwake() {
  UI::AddPanel(this);
  cardListPanel = Child<CardRing>("Panel_CardList");
  cardListPanel->fill = Bind(this, &Panel_MonsterList::FillCard);
  cardListPanel->settled = Bind(this, &Panel_MonsterList::UpdateCardCountLabel);
  cardListPanel->tapped = Bind(this, &Panel_MonsterList::OnClick);
}

static OrderedMap<int, std::string> GetMonsterTypesName() {
  // Key 0 stands for no filter; OnMonsterTypeValueChanged tests for it.
  OrderedMap<int, std::string> types{{0, TEXT::LABEL("ALLTYPE")}};
  if (auto table = DataListManager::inst.GetDataList("MonsterType"))
    for (Row row : *table) types.Set(row.GetInt("TypeID"), row.GetString("TypeName"));
  return types;
}

void Panel_MonsterList::OnOpen() {
  // The tabs must exist before type 0 is picked, since picking it marks them.
  InitMonsterTypes();
  OnMonsterTypeValueChanged(0);
}

void Panel_MonsterList::InitMonsterTypes() {
  const auto types = GetMonsterTypesName();
  FillList<ListItem_MonsterType>(Child("MonsterTypesGrid"), types.Count(), [&](auto& tab, int i) {
    // The tab is given its TypeID and not its position i, because the table need not number its
    // types without gaps.
    tab.OnInit(types.EntryAt(i).key, types.EntryAt(i).value, Bind(this, &Panel_MonsterList::OnMonsterTypeValueChanged));
  });
}

// Turns the TypeID into a race through "MonsterType", then keeps the monsters of that race. Type 0
// skips the comparison and takes the whole table.
void Panel_MonsterList::OnMonsterTypeValueChanged(int type) {
  ListItem_MonsterType::MarkAll(*Child("MonsterTypesGrid"), type);
  std::string race;
  if (auto table = DataListManager::inst.GetDataList("MonsterType"))
    for (Row row : *table)
      if (row.GetInt("TypeID") == type) race = row.GetString("TypeRace");

  curTypeDataList.clear();
  if (auto table = DataListManager::inst.GetDataList("MonsterCardList"))
    for (Row row : *table)
      if (type == 0 || row.Get("Race") == race) curTypeDataList.push_back(MonsterInfo(row));
  // Must follow the refill, because the ring's indices are looked up in curTypeDataList. The label
  // is then written directly, without waiting for the ring to settle.
  cardListPanel->SetCount(curTypeDataList.Count());
  UpdateCardCountLabel();
}

void Panel_MonsterList::FillCard(Object& card, int item) {
  // None is no index into the list, so it has to be caught before the lookup.
  if (item == CardRing::None) card.Get<CardFace>()->ShowBack();
  else card.Get<CardFace>()->Show(LookOfMonster(curTypeDataList[item]));
}

void Panel_MonsterList::UpdateCardCountLabel() {
  const int front = cardListPanel->Front();
  Child<Label>("Label_YeShu")->SetText(cardListPanel->PageText());
  // An empty type leaves no card in front, and the name is then blanked instead of looked up.
  Child<Label>("Label_CardName")->SetText(front == CardRing::None ? "" : curTypeDataList[front].monster_name);
}

// The first monster has no page.
void Panel_MonsterList::OnClick() {
  const int front = cardListPanel->Front();
  // The ring counts from 0 and the page from 1: the monster at 2 opens as number 3.
  if (front >= 1)
    UI::GetPanel<Panel_MonsterCard>()->ShowMonster(curTypeDataList[front], front + 1, curTypeDataList.Count());
}

void Panel_MonsterCard::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"_FrameBG", &Panel_MonsterCard::OnButtonClose}, {"Close", &Panel_MonsterCard::OnButtonClose}});
}

void Panel_MonsterCard::ShowMonster(const MonsterInfo& monster, int index, int count) {
  SetVisible(true);
  // The keys are the names of labels in the panel, so renaming one there means changing it here.
  // Index 3 of 40 is written as <3/40>.
  const std::pair<const char*, std::string> texts[] = {{"name", monster.monster_name},
                                                       {"YeShu", Format("<{0}/{1}>", index, count)},
                                                       {"Liliang00", ToText(monster.basic_str)},
                                                       {"ZhiLi00", ToText(monster.basic_int)},
                                                       {"NaiLi00", ToText(monster.basic_con)},
                                                       {"XiYun00", ToText(monster.basic_luck)},
                                                       {"01", monster.attr1},
                                                       {"02", monster.attr2},
                                                       {"fuben", monster.mongrade},
                                                       {"ditu", monster.map},
                                                       {"dengji", Format("({0}级)", monster.level)}};
  auto labels = UI::GetUIElement<Label>(object);
  for (auto& [key, text] : texts) labels[key]->SetText(text);
  Child<CardFace>("MonsterCard")->Show(LookOfMonster(monster));
}
