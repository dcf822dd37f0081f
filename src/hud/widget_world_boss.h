#pragma once
#include "base/date_time.h"
#include "hud/beside_notch.h"
#include "ui/elements.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// Announces the boss for teams: first a wide banner, then a small picture at the edge with the time until it comes.
class Widget_WorldBoss final : public BesideNotch {
 public:
  void OnInit();
  void SaveLocPos(Vector2 right);                       // it has been placed; the HUD's right edge
  void Show(bool needTween, bool timeUp, TimeSpan ts);  // timeUp: the boss is there, for so long
  void Hide() { Over(); }
  bool IsVisible() const;
  bool IsEnable() const;  // the boss is there
  void OpenWorldBossPanel();
  static Callback<void(const std::string&)> OnRefreshTimer;  // the time left, every second

 protected:
  void NotchMoved() override;

 private:
  enum class Picture { Present, Announced, Waits };
  void ShowPicture(Picture picture);
  void ShowTimer(bool shown);
  void Reset();
  void Announce(TimeSpan ts);
  void Dock();  // at once
  void Tween1();
  void Tween2();
  void TweenFinish();
  void CountDown(TimeSpan ts);
  void BossComes();
  void Over();
  Vector3 DockedPlace() const;

  Ref<Object> group;
  UI::Elements<Label> labels;
  UI::Elements<Sprite> sprites;
  Vector3 entryPlace, bossPlace, ownPlace, curToPos;
  int nameWidth = 0, bgWidth = 0;
  bool tweenFinish = false;  // it is at the edge
};
