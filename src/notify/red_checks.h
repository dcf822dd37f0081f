#pragma once
#include "notify/red_event_manager.h"

// What lights the red dots. Each check reads the state of its feature and writes the conditions of its nodes; where a
// dot also lights another one further up, the check writes both.
namespace RedChecks {

void Equipment();
void Skills();
void Pets();
void CampCharge();
void DungeonBox();
void ActivityBox();
void Quests();
void Welfare();
void Holiday();
void Friends();
void FamilyApplications();
void FamilyDungeon();
void VIPGifts();
void RechargeGifts();
void Stronger();
void LuckyDraw();
void DiamondLuckyDraw();
void Shop();
void Mounts();

}  // namespace RedChecks

void ShowRedMarks();  // on every widget that can be seen and doesn't show its node yet
