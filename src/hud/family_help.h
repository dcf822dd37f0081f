#pragma once

// Tells the player's family where it needs help. Not too often.
void CallFamilyForHelp();
