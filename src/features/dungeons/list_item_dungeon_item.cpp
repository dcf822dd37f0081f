/*
 * Shows a monster, item, pet or currency in one cell and opens its details on a click. Two paths
 * feed the cell: SetData and SetType followed by OnAvalidate, for rows that the caller looked up,
 * or Show, which derives both from a reward. Either way mData and mType stay set, because OnClick
 * reads them later.
 */
#include "features/dungeons/list_item_dungeon_item.h"

#include "config/data_list_manager.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "features/dungeons/panel_dungeon_item_info.h"
#include "player/reward_info.h"
#include "scene/sound.h"
#include "ui/item_cell.h"
#include "ui/text_format.h"
#include "ui/ui.h"

COMPONENT(ListItem_DungeonItem)

ItemLook LookOf(const Row& data, ListItem_DungeonItem::ItemType type) {
  if (type == ListItem_DungeonItem::MONSTER) return {data.GetString("AtlasDungeon"), data.GetString("HudIconName"), 1};
  std::string icon = data.GetString("icon");
  if (icon.empty()) icon = data.GetString("IconName");
  const char* atlas = type == ListItem_DungeonItem::COIN ? "atlas" : "AtlasName";
  // The grade never falls below 1: a Quality of 0 is raised to 1.
  return {data.GetString(atlas), icon, std::max(1, data.GetInt("Quality"))};
}

void ListItem_DungeonItem::Created() {
  m_cell = Child<ItemCell>("slot");
  m_boss = Child("Sprite_isBoss");
  m_cell->click = Bind(this, &ListItem_DungeonItem::OnClick);
}
void ListItem_DungeonItem::OnAvalidate(bool playAnim) {
  ItemLook look = LookOf(mData, mType);
  look.count = Num.empty() ? "" : "x" + UI::CellAmount(Num);
  m_cell->Show(look);
  m_boss->SetActive(mType == MONSTER && isBoss);
  if (playAnim) PopUp();
}
void ListItem_DungeonItem::Show(const PLAYER::RewardInfo& reward, bool playAnim) {
  // A reward without a row of its own counts as a currency, and its Type is then the key in
  // "Currencies".
  const bool coin = !reward.DataInfo;
  SetData(coin ? DataListManager::inst.GetData("Currencies", static_cast<int>(reward.Type)) : reward.DataInfo);
  SetType(coin ? COIN : reward.Type == PLAYER::RewardInfo::RewardType::PET ? PET : ITEM);
  ItemLook look = ::LookOf(reward);
  if (!look.count.empty()) look.count = "x" + look.count;
  m_cell->Show(look);
  m_boss->SetActive(false);
  if (playAnim) PopUp();
}
void ListItem_DungeonItem::PopUp() {
  m_cell->object->SetLocalScale(0.4f);
  Tween::Scale(m_cell->object, 0.15f, {1, 1, 1});
}
Routine ListItem_DungeonItem::PlayItemAnimator(float delaytime) {
  // Scale 0 hides the cell during the wait; PopUp then jumps to 0.4 and grows to full size in 0.15
  // seconds.
  m_cell->object->SetLocalScale(0);
  co_await Seconds(delaytime);
  SOUND::PlaySound("Sound/system/dun_complete1");
  PopUp();
}

void ListItem_DungeonItem::OnClick() {
  if (!mData) return;
  auto info = UI::GetPanel<Panel_DungeonItemInfo>();
  info->Init(mData, mType);
  info->SetVisible(true);
  info->SetPos(object->Position());
}
