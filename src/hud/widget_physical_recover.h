#pragma once
#include "base/date_time.h"
#include "features/shop/exchanger.h"
#include "ui/elements.h"
#include "ui/view.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// How much stamina the player has, when more of it comes, and a way to buy some.
class Widget_PhysicalRecover final : public View {
 public:
  // --- nothing in the game calls these
  void Show();
  void OnInvalidate();  // counts on from now

 protected:
  void Created() override;
  void Frame() override;

 private:
  void OnAddPhysicalBtnClick();
  void OnMaskBtnClick();
  void ShowRecovery(DateTime now);

  Ref<Object> root, labelGroup1, bottomGroup;
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  DateTime nextTime, totalTime;                  // of the next points, and when there is no room for more
  int physicalMax = 0, interval = 0, value = 1;  // the most; seconds between gains; points of each
  std::string intervalStr;
  Shared<Ask<PKS_ZC_EXCHANGERESULTLIST>> ask;
};
