#pragma once
#include "ui/panel.h"

// The maps on which players gather experience among enemies: the rows of "PVPExp", each for a band of levels.
namespace PVPExpManager {
void Init();             // from the table
void CheckShowPVPExp();  // after each arrival
bool IsMap(int zoneID);
bool IsInMap();
int CurMapID();
int GetSuitableMapId(int level);         // −1 when there is none
int TicketId();                          // the item that one needs to enter
void CheckAddExp(int zoneID, int gain);  // the player has won experience there
}  // namespace PVPExpManager

// How much of such a map's experience the player has had today.
class Panel_PVPExp final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override { UpdateInfo(); }
  void OnUpdate() override { UpdateInfo(); }
  void UpdateInfo();

 private:
  int m_shown = -1;
};
