#pragma once
#include "features/skills/skill_info.h"
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Button;
class Label;
class Sprite;
}  // namespace engine

// A card beside a skill's picture: what it does, and what its next level takes.
class Panel_BaseSkillDetail : public IPanel {
 public:
  enum class STATE {
    HIDE,
    REMOVE,
    CHANGE
  };  // what its lower button does: there is none, takes the skill off the bar,
      // or lets the player arrange the bar
  void Init(Shared<SkillInfo> skill, STATE state);
  void InitPos(const Vector3& iconPosition, int iconWidth);  // beside it, where there is room

  void OnAwake() override;
  void OnOpen() override { Invalidate(); }
  void OnInvalidate() override;
  virtual void ChangeBtnClick();

  // --- nothing in the game calls this
  void UpdateSkillInfo();  // the player's record of it as it is now

 protected:
  virtual void ShowLevels() = 0;
  void ShowRequirement(const SkillInfo& skill, std::string_view number);  // on the buttons and the label of that number
  Shared<SkillInfo> mSkillInfo;
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> mDetailInfoTransform;
  int mWidth = -1;

 private:
  void ShowChangeButton(bool isShown);
  STATE mState = STATE::HIDE;
};

class Panel_BasicSkillDetail final : public Panel_BaseSkillDetail {
 public:
  void OnAwake() override;
  void UpgradeBtnClick();

 private:
  void ShowLevels() override;
};

// Of a combo: with both skills that make it, each with buttons of its own.
class Panel_ComboSkillDetail final : public Panel_BaseSkillDetail {
 public:
  void OnAwake() override;
  void OnInvalidate() override;
  void UpgradeBtnClick(Ptr<Object> button);
  void ShowBasicSkillInfo(Ptr<Object> picture);
  void ChangeBtnClick() override;

 private:
  void ShowLevels() override;
  Shared<SkillInfo> PartOf(const Object& named) const;  // the one whose number ends the object's name
  Shared<SkillInfo> m_parts[2];
};

// The card that fits the skill.
void OpenSkillDetail(Shared<SkillInfo> skill, Panel_BaseSkillDetail::STATE state, const Vector3& iconPosition,
                     int iconWidth);
