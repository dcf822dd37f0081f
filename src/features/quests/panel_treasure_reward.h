#pragma once
#include "base/list.h"
#include "player/reward_info.h"
#include "ui/elements.h"
#include "ui/panel.h"

struct PKS_ZC_ITEM_USE;
namespace engine {
class Label;
}

// What a treasure hunt, or a quest, has brought. After an event of the hunt it goes on with the next map by itself,
// unless the player sets out for something else or steers meanwhile.
class Panel_TreasureReward final : public IPanel {
 public:
  void Init(const base::List<base::Shared<PLAYER::RewardInfo>>& rewards,
            int eventID);  // a row of "RandomEvent"; 0: none
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void Frame() override;

 private:
  Routine DoTimer(int seconds);
  void OnContinue();
  void OnCloseClick();
  void UseNextMap();

  UI::Elements<Label> mLabels;
  Ref<Object> grid;
  int eventType = 0;
  int curTreasureCnt = 0;  // maps that are left
};
