#pragma once
#include "features/dungeons/list_item_dungeon_item.h"
#include "ui/panel.h"

class DungeonInfo;
namespace engine {
class Label;
}

// What a monster, an item or a pet of a dungeon is, in a card beside it.
class Panel_DungeonItemInfo final : public IPanel {
 public:
  void OnAwake() override;
  void Init(const Row& data, ListItem_DungeonItem::ItemType type);
  void SetPos(const Vector3& beside);  // a place in the world; it stays on the screen

 private:
  Ref<ItemCell> m_icon;
  Ref<Label> m_name, m_description, m_count;
};

// The rules of a dungeon.
class Panel_DungeonDetailInfo final : public IPanel {
 public:
  void OnAwake() override;
  void Init(const DungeonInfo& dungeon);
};
