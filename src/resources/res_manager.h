#pragma once

// The tables and archives that the game loads while it runs.
namespace ResManager {

void WaitParseXMLDone();  // as soon as all tables are read, asks to enter the world
void UnloadAsset();       // archives that nobody needs any more

}  // namespace ResManager
