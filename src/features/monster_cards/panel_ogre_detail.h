#pragma once
#include "features/monster_cards/monster_card.h"
#include "features/quests/guide_hook.h"
#include "ui/panel.h"

// One card in full. Show it, then Init.
class Panel_OgreDetail final : public IPanel {
 public:
  enum Mode { Kept = 1, Worn, HandBook, Final = 5 };
  void Init(MonsterCard card, Mode mode);
  static GuideCallBackWrapper GuideDoneList;
  void OnAwake() override;

 private:
  void ShowAbilities();
  void OnClickMain();
  void OnClickEquip();
  void OnClickUni();
  void OnClickUpgrade();
  void OnClickGetRes();
  void OnClickPropORBuff(std::size_t row);
  void OnEquip(const PKS_ZC_MONSTERCARD_EQUIP& m);
  void OnUnequip(const PKS_ZC_MONSTERCARD_UNEQUIP& m);
  void CloseOverAnswered();

  MonsterCard mMonsterCard;
  Mode m_mode = Final;
};

// The part CardAbility: one thing that a card gives, or will give.
void ShowAbility(Object& row, const MonsterProperty& property, const std::string& text, bool bright);
void ShowAbility(Object& row, const MonsterBuff& buff, const std::string& text, bool bright);
