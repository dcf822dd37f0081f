#pragma once
#include "features/family/family_info.h"
#include "ui/panel.h"

// The card of one family, from the list or the ranking.
class Panel_FamilyInfo final : public IPanel {
 public:
  void OnAwake() override;
  void Init(Shared<FamilyInfo> info, bool hideJoin);
  void CloseOver(int family);  // unless it shows another one by now

 private:
  void OnApplyClick();
  void OnContactClick();
  void OnCheckClick();
  Shared<FamilyInfo> mInfo;
};
