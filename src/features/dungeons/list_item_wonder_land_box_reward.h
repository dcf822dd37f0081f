#pragma once
#include <string>
#include <vector>

#include "ui/view.h"

// A line that names one reward of a star box, stays for a while and floats away. The boxes use floating texts instead.
class ListItem_WonderLandBoxReward final : public View {
 public:
  std::string text;
  void Begin(float delay);  // the seconds that it stays
  // One after the other, so many seconds apart.
  static Routine DoBoxReward(std::vector<Ref<ListItem_WonderLandBoxReward>> boxRewardList, float delay);

 private:
  Routine Play(float delay);
};
