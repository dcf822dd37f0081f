#pragma once
#include "notify/camp_signs.h"
#include "notify/notice_manager.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// Notices run along the lower edge, one after the other. The first one lets the player finish what it does.
class Panel_NoticeAbove final : public IPanel {
 public:
  void OnAwake() override;
  void OnUpdate() override;

 protected:
  void PhysicsStep() override;
  void Destroyed() override;

 private:
  void Begin(const NoticeInfo& notice);
  Ref<Label> mLabel;
  Ref<Object> mWidget;
  Ref<Sprite> mBG;
  CampSigns m_signs;
  bool m_runs = false, m_isFirst = true;
  float m_speed = 0;   // units for each step
  double m_start = 0;  // game time
};

// A box near the upper edge: each notice stays in it for a while.
class Panel_NoticeBelow final : public IPanel {
 public:
  void OnAwake() override;
  void OnUpdate() override;

 protected:
  void Destroyed() override;

 private:
  Ref<Label> mLabel;
  Ref<Sprite> mBG;
  CampSigns m_signs;
  double m_end = 0;  // game time
};

// Runs one text through a band.
class Panel_Notice final : public IPanel {
 public:
  void OnAwake() override;

  // --- nothing in the game calls this
  void OnNotice(std::string_view content);

 private:
  void OnEnd();
  Ref<Label> mLabel;
  Ref<Sprite> mBG;
  Vector3 m_place;
};
