#pragma once
#include "ui/view.h"

// The other members of the player's team.
class Widget_Team : public View {
 public:
  void OnInit();
  void OnInvalidate();
  void Show();
  void Hide();
  void Rest();  // without a team
  bool IsTeamShow() const;
  TaskHandle OnTransferCaptain(int applyUid);  // answer by themselves after a while
  TaskHandle OnJoinTeam(int applyUid);
  void OnStopCoroutine();
};
