#pragma once
#include <string_view>

#include "ui/elements.h"
#include "ui/panel.h"

class WonderLandMap;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// Praying on the last map that is done: the more of its monsters are won, the more it gives.
class Panel_WonderLandPray final : public IPanel {
 public:
  static bool AlreadyPrayed;  // its rewards wait
  static int PrayDegree;      // 1 to 4, as the server has rolled it
  static void ResetPray();

  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void OnClickPray();
  void OnClickRedeem();
  void OnClickClaim();
  void OnClickInstruction();
  void OnClickAddPrayCnt();
  void AfterClose() override;
  void OnClickClose();

 private:
  void ShowSlots();
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Shared<WonderLandMap> mLastWLMap;
};

// A card of the rules: what a degree gives.
class ListItem_WonderLandPrayReward final : public View {
 public:
  void Init(Ptr<const WonderLandMap> map, int degree);
};

// Another: what the best degree gives on a map.
class ListItem_WonderLandPrayRewardPreview final : public View {
 public:
  void Init(Ptr<const WonderLandMap> map);
};

// The rules of praying.
class Panel_WonderLandPrayDescription final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
};

// How to get more prayers.
class Panel_WonderLandPrayPath final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
};
