#pragma once
#include <string_view>

#include "ui/panel.h"
#include "ui/rewards.h"

namespace engine {
class Label;
}

// How combining at random works.
class Panel_CombineTips final : public IPanel {
 public:
  void OnAwake() override;
  void Init();

 private:
  Ref<Label> mTitle, mDetail;
};

// What came of combining a whole stack at random.
class Panel_RandomCombineTips final : public IPanel {
 public:
  void OnAwake() override;
  void Init(std::string_view succeed, std::string_view fail);
  void ShowThings(UI::Reward made, UI::Reward others);  // above the two lines; grey where the count is 0

 private:
  Ref<Label> mTitle, mSucceed, mFail;
};
