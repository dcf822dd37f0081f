#pragma once
#include "ui/view.h"

// The quests that the player follows; its second tab shows the team in their place.
class Widget_Quest : public View {
 public:
  void OnInit();
  void OnInvalidate();
  void UpdateOriginPosX();  // it has been placed
  void EnableTeam(bool hideQuest);
  void DisableTeam();
  void SetRed(bool enable);
  void DestroyGuide();
  std::string GuideIcon() const;
};
