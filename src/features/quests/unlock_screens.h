#pragma once
#include <string>

#include "features/skills/skill_info.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// Celebrates something new: its picture shows large, and flies to the place on the HUD where it is from now on. A touch
// lets it go earlier.
class UnlockScreen : public IPanel {
 public:
  static bool IsAnyShown();
  void OnAwake() override;

 protected:
  explicit UnlockScreen(std::string kind) : m_kind(std::move(kind)) {}
  void Prepare(const std::string& name, const std::string& note);
  void ShowTexts();
  void HideTexts();
  void Burst(std::string_view effect, std::string_view sound, float seconds);  // at the picture
  Routine LeaveAfter(float seconds);
  void OnGetClick();
  virtual void Leave() = 0;

  Ref<Sprite> icon;
  Ref<Object> mask, m_winEffect, titleEff;

 private:
  std::string m_kind;  // "Menu" or "Skill", in the names of the parts
  Ref<Label> name, m_note;
  Ref<Sprite> m_nameBg;
  bool isGeting = false;  // the picture flies already
};

// A feature: a row of the table "Limit".
class Panel_MenuUnLock final : public UnlockScreen {
 public:
  Panel_MenuUnLock() : UnlockScreen("Menu") {}
  void Init(int LimitID);
  void OnOpen() override;

 private:
  Routine Show();
  void Leave() override;
  Routine Close();
  int mLimitID = 0;
};

// A skill, which opens when this closes.
class Panel_SkillUnLock final : public UnlockScreen {
 public:
  Panel_SkillUnLock() : UnlockScreen("Skill") {}
  void Init(Shared<SkillInfo> skill);
  void OnOpen() override;

 private:
  Routine Show();
  void Leave() override;
  Routine Close();
  Shared<SkillInfo> info;
};
