#pragma once
#include <array>

#include "net/messages/dungeons.h"
#include "scene/slow_motion.h"
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// A victory: it slides in, lights the stars one by one and lists what was won. Then it is finished, and the cards
// follow.
class ResultScreen : public IPanel {
 public:
  SlowMotion slowMotion;  // until it has slid in
  void SetRes(const PKS_ZC_DUNGEON_REWARD& reward) { mReward = reward; }

  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void OnClose() override;

 protected:
  struct Sums {
    int exp = 0, gold = 0, wonderlandCoins = 0;
  };
  virtual void ShowSums(const Sums& sums) = 0;
  virtual void OnFinished() {}  // 5 seconds after the last star
  UI::Elements<Label> mLabels;

 private:
  Routine SlideIn();
  Routine PlayStar(int star, float delay);
  Routine CheckEnd(float time);
  void UpdateStar();
  void UpdateReward();
  PKS_ZC_DUNGEON_REWARD mReward;
  UI::Elements<Sprite> mSprites;
  std::array<Ref<Object>, 3> m_bursts;
  Ref<Object> m_light;
};

// … in a dungeon.
class Panel_DungeonRes final : public ResultScreen {
 public:
  bool CloseUI = false;  // no cards follow: it leads out by itself
  void OnAwake() override;
  void OnOpen() override;
  void OnConfirmClick();

 private:
  void ShowSums(const Sums& sums) override;
  void OnFinished() override;
};

// … in the wonderland.
class Panel_WonderLandRes final : public ResultScreen {
 public:
  void OnAwake() override;
  void OnOpen() override;

 private:
  void ShowSums(const Sums& sums) override;
};
