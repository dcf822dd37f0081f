#pragma once
#include "ui/view.h"

// The ways to get skill books, on the screen that says where things can be got. Both are closed.
class SkillBookGet final : public View {
 public:
  void Init(Callback<void()> close) { mClose = std::move(close); }
  void OnWayClick();
  void OnBackClick() { mClose(); }

 protected:
  void Created() override;

 private:
  Callback<void()> mClose;
};
