/*
 * Declares the practice panel and the row for one attribute. A row hands its PracticeInfo back to
 * the panel through SetSelect, and the panel draws and practises whichever entry it holds.
 */
#pragma once
#include "features/family/practice_info.h"
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// Members train their attributes with books, or with gold and contribution.
class Panel_FamilyPractice final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnInvalidate() override;
  void SetSelect(Shared<PracticeInfo> info);

 private:
  void UpdateInfo(const PracticeInfo& info);
  void UpdateCost(const PracticeInfo& info);
  void OnRefreshExp(const PracticeInfo& entry, int oldExp, int multiple);
  // Takes 1 or 10. Needs a selected entry, as it reads mCurInfo without a check.
  void Practise(int times);
  void OnOneClick() { Practise(1); }
  void OnTenClick() { Practise(10); }
  void OnIClick();

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  // Shared with the list's entry, so recomputing that entry updates the detail side too.
  Shared<PracticeInfo> mCurInfo;
};

class ListItem_FamilyPractice final : public View {
 public:
  void Init(Shared<PracticeInfo> info, bool selected);

 private:
  void OnClick();
  Shared<PracticeInfo> Info;
};
