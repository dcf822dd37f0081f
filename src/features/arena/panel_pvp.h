#pragma once
#include <array>

#include "ui/panel.h"

class SkillInfo;
class Widget_BuffList;
class Widget_Hud_PVP;

// Over a replayed fight: both fighters with their life and their buffs.
class Panel_PVP final : public IPanel {
 public:
  void UpdateLife(bool target);  // of the right fighter, or else of the left one
  void Invalidate_Buff() { isInvalidateBuff = true; }

  void OnAwake() override;
  void OnOpen() override;
  void OnUpdate() override;
  void OnClose() override;

 private:
  std::array<Ref<Widget_Hud_PVP>, 2> m_cards;
  std::array<Ref<Widget_BuffList>, 2> m_buffs;
  bool isInvalidateBuff = true;
};

// A skill of the player's bar. It tells of itself while it is held.
class ListItem_PVPSkillIcon final : public View {
 public:
  void Init(Shared<SkillInfo> skill);
  void Play();  // its cool-down

  Shared<SkillInfo> skillInfo;

 private:
  Routine Sweep();
  void ShowDetail(Ptr<Object>, bool press);
};

// The card of the skill that is held.
class JJCSkillDetailInfo final : public View {
 public:
  void SetVisible(bool enable) { object->SetActive(enable); }
  void OnInvalidate(Ptr<const SkillInfo> info);  // null empties it
};

// The player's skills beside a replayed fight.
class Panel_PVPSkillSlot final : public IPanel {
 public:
  void ShowCDAni(int skillId);
  Ptr<JJCSkillDetailInfo> DetailInfo() const;

  void OnAwake() override;
  void OnOpen() override;
};
