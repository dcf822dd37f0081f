#pragma once
#include "config/data_list.h"

// The holiday of the season, which has an entry in the HUD, people in the town and mounts of its own.
namespace GameManager {

bool ChristmasActivityCheck();  // it is now
bool IsHolidayMount(int id);
int GetFirstHolidayMountID(Row row);  // −1 without one

}  // namespace GameManager
