#pragma once
#include "features/skills/ui_immune.h"
#include "ui/panel.h"

class ListItem_AttackItem;
class SkillInfo;
class UI_Medicine;

// The attack button, and the skills around it: how the player fights.
class Panel_Attack final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void OnUpdate() override;

  void OnAttackClick();
  void OnBtnPress(Ptr<Object> button, bool pressed);
  void ChangeToAttack();
  void OnMC();      // the medicine
  void OnImmune();  // breaks free
  void HPMedicineDone() { SetMedicineStatus(false); }
  void SetMedicineStatus(bool on);  // true: its cool-down begins now; false: it ends

  void SetAutoSkill(int index, bool isMedicine);  // as if pressed
  void SetEquipSlotSkillIsCooltime(int skillid);  // the server has taken it: its time begins

 private:
  Vector2 m_corner;
  void CheckLongPress(float seconds);
  void StrikeOn(float seconds);
  void CastMedicine(SkillInfo& skill);
  std::vector<Ref<ListItem_AttackItem>> mESkillSlots;  // by slot of the skill bar
  Ref<Sprite> mAttackBtn;
  Ref<UI_Medicine> mHP;
  Ref<UI_Immune> mImmune;
  bool mCheckBeign = false;  // the attack button is held, and not yet for long
  float mPressTime = 0;
  float mIdleTime = 0;        // for how long the character has stood still under the held button
  double mLastPressTime = 0;  // when the row of attacks last began anew
  Ref<Object> eff;            // of the last touch
};
