#pragma once
#include "engine/controls/events.h"
#include "features/skills/skill_info.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine
class SkillDetailInfo;
class SkillInventoryLeftPanel;
class SkillInventoryRightPanel;
class SkillInventorySlots;

// The skills of the player: to look at, to raise, and to drag onto the skill bar. It slides in from the right, and
// grows with the player: first the basic skills, later the combos.
class Panel_SkillOP final : public IPanel {
 public:
  enum { NotYet, BasicSkills, Combos };
  static int Phase();       // what it has to show the player
  bool HideMode = false;    // waits behind the edge until it is pulled out
  int LevelUpSkillID = -1;  // its row flashes at the next refresh

  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void OnUpdate() override;
  void OnClose() override;
  void AfterClose() override;
  void OnButtonClose() override { OnMaskClick(); }

  void OnMaskClick();  // slides back and closes
  void OnModeClick();  // between looking and raising
  void OnDrag(Ptr<Object> handle, Vector2 pixels);

  void UpdateDetailInfo(Shared<SkillInfo> skill);
  void DisableDetailInfo();
  bool Explains(const SkillInfo& skill) const;  // its page is open
  void SetBtnEvent(bool isShown);               // some skill can be raised

 private:
  void PullOut();
  void Slide(const Vector3& to, const char* sound);
  void ShowPage(bool isShown);  // the one that explains a skill, in place of the combos
  Routine CloseLater();

  Ref<SkillInventorySlots> mSlots;
  Ref<SkillInventoryLeftPanel> mLeft;
  Ref<SkillInventoryRightPanel> mRight;
  Ref<SkillDetailInfo> mDetailInfo;
  Ref<Object> mBasicLabel, mLevelUpLabel, mBtn, mSkillLevelUp, mBack, mDrag, m_hint;
  Ref<Sprite> mEvent, m_mask;
  Ref<Label> m_gold;
  Shared<SkillInfo> m_shown;  // on the page
  bool mInLevelUpMode = false, m_showsCombos = false;
  Vector3 m_closed;  // its place behind the edge
  bool m_isForArena = false;
  int m_finger = kNoTouch;  // the finger that opened it; it may go on and pull it out
  Vector2 mTouchPos;        // where it was then
};
