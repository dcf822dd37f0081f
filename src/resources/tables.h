#pragma once
#include "engine/core/routine.h"

// The tables: those that the title scene needs are read at once, the others on two threads while the player logs in.
namespace ResManager {

void InitResData();          // all of it, and the preload lists; once
Routine WaitParseXMLDone();  // once a zone server is there: waits for the tables, then requests to enter the world

// --- nothing in the game calls these
bool TablesReady();   // all tables, and what features build from them
int DamagedTables();  // how many were left out; the log names them

}  // namespace ResManager
