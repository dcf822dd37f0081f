#pragma once
#include <string>
#include <vector>

#include "base/list.h"
#include "net/messages/dungeons.h"
#include "player/reward_info.h"
#include "ui/item_cell.h"
#include "ui/panel.h"

class Presentation;
namespace engine {
class ScrollView;
}

// What one sweep gave.
class ListItem_DungeonWipeResNew final : public View {
 public:
  void Init(int index, const PKS_ZC_DUNGEON_REWARD& run);
  Routine ShowItems(const Presentation* show);  // one after another

 private:
  base::List<base::Shared<PLAYER::RewardInfo>> m_items;
};

// A plainer row for the same, which shows all at once. No screen makes it.
class ListItem_DungeonWipeRes final : public View {
 public:
  int ID = 0, GOLD = 0, EXP = 0;  // the sweep, from 0, and what it gave
  std::vector<ItemLook> IconList;
  void OnAvalidate();
};

// What a number of sweeps gave: one row after another slides in and shows its rewards. Until then it stays open.
class Panel_DungeonWipeRes final : public IPanel {
 public:
  void SetWipeRes(const PKS_ZC_DUNGEON_RAIDS& rewards) { mRewardList = rewards; }
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void AfterClose() override;
  void OnCloseClick() { OnButtonClose(); }

 private:
  Routine Play();
  PKS_ZC_DUNGEON_RAIDS mRewardList;
  Ref<ScrollView> m_scroll;
  Ref<Object> m_grid;
};
