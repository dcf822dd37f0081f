#pragma once

// The way to a member who has called for help. It outlasts one change of the map.
class FamilyHelp {
 public:
  void SetInfo(int mapID, int channel, float x, float y);
  void GoToHelp();
  void ContinueToHelp();  // a map has been loaded
  void GiveUp() { OnTheWay = false; }

 private:
  static void MoveToTarget(float x, float y);
  static void BackToPVPEnd();

  int TargetMapId = 0, TargetChannelId = 0;
  float m_targetX = 0, m_targetY = 0;
  bool OnTheWay = false;
};
