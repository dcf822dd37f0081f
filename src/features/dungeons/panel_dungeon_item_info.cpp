/*
 * Fills two small cards, one about a monster, item, pet or coin and one with a dungeon's rules.
 * Each finds its parts or fixed text in OnAwake, and Init then writes the texts from configuration
 * rows.
 */
#include "features/dungeons/panel_dungeon_item_info.h"

#include <algorithm>

#include "base/number.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/item_count.h"
#include "ui/item_cell.h"
#include "ui/ui.h"

COMPONENT(Panel_DungeonItemInfo)
COMPONENT(Panel_DungeonDetailInfo)

void Panel_DungeonItemInfo::OnAwake() {
  UI::AddPanel(this);
  m_icon = Child<ItemCell>("slot");
  m_name = Child<Label>("Label_Name");
  m_description = Child<Label>("Label_Description");
  m_count = Child<Label>("Label_Num");
}
void Panel_DungeonItemInfo::Init(const Row& data, ListItem_DungeonItem::ItemType type) {
  // Indexed by the item type below, so the order of these columns has to follow the values of the
  // enum.
  constexpr const char* Names[] = {"MonsterName", "ItemName", "PetName", "describe"};
  const bool monster = type == ListItem_DungeonItem::MONSTER, coin = type == ListItem_DungeonItem::COIN;
  m_icon->Show(LookOf(data, type));
  auto green = [](int n) { return COLOR::NGreen + ToText(n) + COLOR::NEnd; };
  // Coins get a plain word without a number, monsters their level, and items and pets the number
  // the player holds.
  m_count->SetText(coin      ? TEXT::LABEL("Resources")
                   : monster ? TEXT::LABEL("MonsterLevel") + green(data.GetInt("level")) + TEXT::LABEL("Lv")
                             : TEXT::LABEL("OWN") + green(PLAYER::GetItemNum(data.ID())) + TEXT::LABEL("Num"));
  m_description->SetText(data.Get(coin ? "detail" : "Description"));
  m_name->SetText(data.Get(Names[type]));
}
void Panel_DungeonItemInfo::SetPos(const Vector3& beside) {
  constexpr float Width = 320, Height = 300, Gap = 60;
  Vector3 place = object->Parent()->ToLocal(beside);
  const float side = place.x > 0 ? -1.f : 1.f;  // towards the middle of the screen
  // Half the card plus the gap is 220: beside x = 200 the centre goes to -20, and the card reaches
  // from -180 to 140.
  place.x += side * (Gap + Width / 2);
  // Keeps the centre between -210 and 210, so that half the height of 300 still fits within 360
  // either way.
  place.y = std::clamp(place.y, -360 + Height / 2, 360 - Height / 2);
  object->SetLocalPosition({place.x, place.y, -400});
}

void Panel_DungeonDetailInfo::OnAwake() {
  UI::AddPanel(this);
  Child<Label>("Label_Description")->SetText(TEXT::LABEL("DungeonInstruction"));
}
void Panel_DungeonDetailInfo::Init(const DungeonInfo& dungeon) {
  Row text = DataListManager::inst.GetData("DungeonText", dungeon.DungeonData.GetInt("Description"));
  Child<Label>("Label_Detail")->SetText(text.Get("RuleDescriptionCHS"));
}
