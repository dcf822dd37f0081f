#pragma once

// The player's settings and recent chat partners, kept in the program's data folder.
namespace CFG_SAVE {

void SaveConfig();
// Also applies the sound and display switches. Without a file nothing changes; a value that can't be read becomes its
// default.
void LoadConfig();

void SaveChatter();
void LoadChatter();  // a damaged record is left out

}  // namespace CFG_SAVE
