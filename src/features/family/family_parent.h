#pragma once
#include "base/list.h"
#include "ui/view.h"

class IPanel;
class Panel_FamilyApply;
class Panel_FamilyDetail;
struct FamilyInfo;

// The family's page of the society screen: the player's own family, or those that it could join.
class FamilyParent final : public View {
 public:
  void AskForPage();  // with every showing of the tab; the answer ends in Panel_Camp::InitPage2
  void Init(bool alreadyJoin);
  void UpdateFamilyDungeonRedEvent();
  void UpdateSearchInfo(const List<Shared<FamilyInfo>>& list, bool isEnermy);
  void SetApplyBtnEvent(bool enable);

  // For a screen that has just been shown: the page goes, and comes back when that one closes.
  static void MakeWayFor(IPanel& screen);

 protected:
  void Created() override;

 private:
  void OnRankClick();
  void OnPartyClick();
  void OnStoreClick();

  Ref<Panel_FamilyApply> mApplyPanel;
  Ref<Panel_FamilyDetail> mDetailPanel;
};
