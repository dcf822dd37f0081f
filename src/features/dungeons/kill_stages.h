#pragma once

namespace PLAYER {
void InitPVEData();  // stages of monsters slain, from "ZoneMonster"; once
}
