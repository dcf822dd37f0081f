#pragma once
#include "features/quests/guide_hook.h"
#include "features/skills/skill_info.h"
#include "ui/elements.h"
#include "ui/view.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// One skill of a job: how far it is, and the button that takes it further. Holding the row explains the skill.
class ListItem_SkillItem final : public View {
 public:
  // Of the player's job: too high for its level, or open. Of another one: passed, or not reached.
  enum class Mode { CurLock, CurUnlock, Unlock, Lock };
  void Init(Mode mode, Shared<SkillInfo> skill);
  void OnInvalidate();
  void OnUpgradeClick();
  void OnItemBgClick(Ptr<Object> ground, bool isPressed);
  static GuideCallBackWrapper GuideDoneList;

 protected:
  void Created() override;

 private:
  enum class Action { None, LevelUp, BreakThrough };
  void UpdateIcon();
  void UpdateCurInfo();
  void ShowAction(Action action, std::string_view icon, std::string_view note, bool isEnough);
  void LevelUp();
  void BreakThrough();
  void OnLeveledUp();
  void ShowEffect();

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> mTip, mCurInfo;
  Shared<SkillInfo> mSkillInfo;
  Mode mMode = Mode::CurLock;
  Action m_action = Action::None;
};
