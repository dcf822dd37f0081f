#pragma once

// Shows a pet or a mount that the player may have one day; a row of "Pet".
void ShowPetPreview(int typeID);
