#pragma once
#include "ui/panel.h"

struct PKS_ZC_CAMP_CELEBRITY;

// Where the player stands among the celebrities of its camp, and their daily reward.
class Panel_CampCelebrity final : public IPanel {
 public:
  void Init();  // from CampManager
  void OnAwake() override;

 private:
  void ShowGetButton(bool waiting);
  void OnGetClick();
  void OnGet(const PKS_ZC_CAMP_CELEBRITY& m);
  void OnRankClick();
};
