#pragma once
#include "ui/panel.h"

namespace engine {
class Picture;
}

// The end of a lost dungeon. It leads out after a moment, or with a touch.
class Panel_DungeonFail final : public IPanel {
 public:
  void Init(bool isWin);
  void OnAwake() override;
  void OnOpen() override;
  void OnBackBtnClick();
  float DelayCloseTime = 4;

 private:
  Routine DelayClose();
  Ref<Picture> mResImg, mResWord;
  bool m_isWin = false;
};
