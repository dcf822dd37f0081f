#pragma once
#include "ui/elements.h"
#include "ui/notices.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// A toast: fades in, stays for its time and destroys itself.
class Panel_Toast : public IPanel {
 public:
  struct Look {
    float duringTime = 1, fadeIn = 0.2f, fadeOut = 0.1f;
    int width = 400;
    Color c = UI::kDefaultColour;
    std::string_view iconname = {};
  };
  void ShowToast(std::string_view str, const Look& look);
  // Waits time + start_delay seconds off the screen.
  void RewardToast_delay(float time, std::string message, int depth, std::string soundpath, float start_delay);
  void Animate();  // starts the motion that its template holds
  int ResourceID = 0;

  void OnAwake() override;
  void OnUpdate() override;

  // --- nothing in the game calls this
  void SetPos(const Vector3& pos) { object->SetPosition(pos); }

 protected:
  virtual void FitBackground(int width) = 0;
  virtual float IconPlace(int width) const = 0;
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;

 private:
  Routine Wait(float seconds, std::string message, int depth, std::string soundpath);
  float mFadeStart = 0, mDuring = 1;
};

// In the middle of the screen, always 600 wide; above the middle once a box is open there.
class Panel_DungeonToast final : public Panel_Toast {
 public:
  void OnUpdate() override;

 protected:
  void FitBackground(int width) override;
  float IconPlace(int /*width*/) const override { return 270; }
};

// Above the middle, as wide as its caller wants it.
class Panel_UIFloating final : public Panel_Toast {
 public:
  void OnAwake() override;

 protected:
  void FitBackground(int width) override;
  float IconPlace(int width) const override { return static_cast<float>(width) * 0.5f - 30; }
};
