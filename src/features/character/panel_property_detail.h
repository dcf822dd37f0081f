#pragma once
#include <map>

#include "config/nature_type.h"
#include "engine/widgets/label.h"
#include "ui/elements.h"
#include "ui/panel.h"

// The player's attributes, on a leaf that folds out from behind the character's sheet.
class Panel_PropertyDetail final : public IPanel {
 public:
  static constexpr Vector3 kBesideSheet{-105, 1, 0};
  bool showPanel = false;           // unfolded
  void SetUnfolded(bool unfolded);  // the flag and the arrow; nothing slides

  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void UpdateProperties();

 private:
  static bool CheckReInforceOpen();
  void SearchActiveProp();
  int GetActiveProp(NatureType propIndex) const;
  void UpdateBasicProp();
  void UpdateBattleProp();
  std::string GetBattlePropVal(bool reInforceOpen, NatureType natureIndex) const;
  void OnClickShenZhan();
  Routine OpenPanelDelay(float delay);
  void Slide(float out);  // 0 or 1

  UI::Elements<Label> mLabels;
  std::map<int, int> mActivieProp;  // what the materials in the worn pieces add, by attribute
};
