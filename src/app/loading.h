#pragma once

namespace GameManager {
void OnLoadingFinish(int actorID);  // the player has arrived
void TurnOffAllAutoEff();           // the signs that the player's character does something by itself
}  // namespace GameManager
