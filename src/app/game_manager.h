#pragma once
#include <string>

// Runs the game from scene to scene.
class GameManager {
 public:
  static std::string CurrentScene();                  // "None" while there is none
  static void ChangeScene(const std::string& scene);  // on a later frame
  static void ClearSaveInfo();                        // forgets all that belongs to the character
};
