#pragma once
#include "base/list.h"
#include "ui/view.h"

struct FamilyInfo;

// The family's page of the society screen.
class FamilyParent final : public View {
 public:
  void AskForPage();  // with every showing of the tab; the answer ends in Panel_Camp::InitPage2
  void Init(bool alreadyJoin);
  void UpdateFamilyDungeonRedEvent();
  Routine ReflushMemList();
  void UpdateSearchInfo(const List<Shared<FamilyInfo>>& list, bool isEnermy);
  void SetApplyBtnEvent(bool enable);
};
