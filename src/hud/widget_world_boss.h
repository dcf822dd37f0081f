#pragma once
#include "base/date_time.h"
#include "ui/elements.h"
#include "ui/view.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// Announces the boss for teams: first a wide banner, then a clock with the time until it comes.
class Widget_WorldBoss final : public View {
 public:
  void OnInit();
  void SaveLocPos(Vector2 banner);
  void DockAt(const Vector3& end);                      // the right end of its clock
  void Show(bool needTween, bool timeUp, TimeSpan ts);  // timeUp: the boss is there, for so long
  void Hide() { Over(); }
  bool IsVisible() const;
  bool IsEnable() const;  // the boss is there
  void OpenWorldBossPanel();
  static Callback<void(const std::string&)> OnRefreshTimer;  // the time left, every second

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
  Vector3 m_entryPlace, m_bossPlace, m_bossScale, m_ownPlace, curToPos;
  int m_nameWidth = 0, m_bgWidth = 0;
  bool tweenFinish = false;  // it is among the clocks
};
