#pragma once
#include "ui/view.h"

// The shared part CardFace: a mount or a monster on a playing card.
class CardFace final : public View {
 public:
  struct Look {
    std::string picture;  // its path
    std::string name;
    int frame = 1;  // 1 white to 5 orange
    int stars = 0, mostStars = 0;
    std::vector<std::string> lines;  // four have room
  };
  void Show(const Look& look);
  void ShowBack();
};

std::string PortraitOf(std::string_view iconName);  // the path of a mount's large picture
