#pragma once
#include <string>
#include <vector>

#include "ui/panel.h"

namespace engine {
class Toggle;
}

bool AffordsAtWedding(std::string_view cost);  // in diamonds; or the player is told that it doesn't

// A box in which one of up to three things is chosen.
class WeddingChooser : public IPanel {
 protected:
  void Offer(int count);  // the first of them is marked
  int Chosen() const;     // −1: none

 private:
  std::vector<Ref<Toggle>> Choices() const;
};

// The gift of the groom or the bride in one stage.
class Panel_WeddingSelectHostItem final : public WeddingChooser {
 public:
  void Init(bool isGroom, int stage);
  void UpdateRemainTime(std::string_view time);
  void OnAwake() override;

 private:
  void OnClickSure();
  std::vector<std::string> cost;
};

class Panel_ChooseFirework final : public WeddingChooser {
 public:
  void OnAwake() override;
  void OnOpen() override;

 private:
  void UpdateItems(const std::vector<int>& ids, const std::vector<std::string>& costs,
                   const std::vector<std::string>& names);
  void OnClickSure();
  std::vector<std::string> fireworkCosts;
};
