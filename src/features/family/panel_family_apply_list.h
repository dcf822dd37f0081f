#pragma once
#include "features/family/family_info.h"
#include "ui/panel.h"

namespace engine {
class ScrollView;
}

// Those who want to join. Every member may look; the leader and the deputies decide.
class Panel_FamilyApplyList final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void Init(const List<ApplyInfo>& applicants);

 private:
  void OnAcceptAllClick();
  void OnClearAllClick();
  void OnDragFinish();
  Ref<ScrollView> mScrollView;
};

class ListItem_FamilyApply final : public View {
 public:
  void Init(const ApplyInfo& info);

 private:
  void OnAcceptClick();
  void OnClick();
  ApplyInfo mInfo;
};
