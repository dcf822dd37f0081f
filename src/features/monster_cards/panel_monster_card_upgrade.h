#pragma once
#include "features/monster_cards/monster_card.h"
#include "ui/panel.h"

// A card beside the stage that its experience reaches.
class Panel_MonsterCardUpgrade final : public IPanel {
 public:
  void Init(MonsterCard card);
  bool Shows(int uid) const { return IsVisible() && mMonsterCard && mMonsterCard->Uid == uid; }
  void OnAwake() override;
  void AfterClose() override;

 private:
  void UpdateExp();
  void EnableUpgradeBtn(bool enable);
  void UpgradeClick();
  void AddExpClick();
  void OnUpgrade();
  void playEffAnim();
  Routine CardMain_Init_Delay(float delay);

  MonsterCard mMonsterCard;
  int mResponseExp = 0;  // what the card had before
  bool m_upgraded = false;
};

// What an upgrade has changed.
class Panel_LevelAfter final : public IPanel {
 public:
  void Init(const MonsterCard_ItemInfo& before, int exp);
  void OnAwake() override;
};
