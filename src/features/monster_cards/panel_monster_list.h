#pragma once
#include "base/list.h"
#include "player/monster_info.h"
#include "ui/panel.h"

class CardRing;

// The monsters of "MonsterCardList" on a ring of cards, by their types.
class Panel_MonsterList final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;

  // --- nothing in the game calls this
  void Init() { SetVisible(true); }

 private:
  void InitMonsterTypes();
  void OnMonsterTypeValueChanged(int type);  // 0: all
  void FillCard(Object& card, int item);
  void UpdateCardCountLabel();
  void OnClick();

  Ref<CardRing> cardListPanel;
  List<MonsterInfo> curTypeDataList;
};

// One of them.
class Panel_MonsterCard final : public IPanel {
 public:
  void ShowMonster(const MonsterInfo& monster, int index, int count);  // from 1
  void OnAwake() override;
};
