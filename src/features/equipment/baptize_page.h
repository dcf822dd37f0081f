#pragma once
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/equipment/baptize_locks.h"
#include "ui/elements.h"
#include "ui/view.h"

// The strengthening screen's page on which the three lines of a grade are rolled anew.
class ListItem_EquipBaptize final : public View {
 public:
  void Init(Shared<Share::CardInfo> item);
  void ShowRoll();                    // what has just come out
  void CheckNeedToShowTempBaptize();  // ten results that the server has kept
  void SetupLocks(const std::vector<bool>& flags) { m_locks.SetupLocksFromList(flags); }
  void ResetAllLevelEffect() { Highlight(0); }
  void OnClickMask();  // the highest grade shines for as long as it has never been rolled

 private:
  void UpdateAttributes();
  void Created() override;
  void Disabled() override { SaveLocksToPref(); }
  int OpenGrades() const;
  void SaveLocksToPref() const;
  void ShowGrades();
  void Highlight(int grade);
  void ShowCost();
  bool IsBestUnlocked() const;
  void OnClickLevel(int grade);
  void OnClickNotOpenLevel() { conditionPanel->SetActive(true); }
  void OnClickBaptize(bool ten);
  void OnClickAdd();
  void OnClickInformation();
  void OnClickConditionMask() { conditionPanel->SetActive(false); }

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> buttonLevels, conditionPanel;
  BaptizeLocks m_locks;
  Shared<Share::CardInfo> cardInfo;
  int curLevel = 1;  // the chosen grade
};
