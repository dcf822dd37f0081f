#pragma once

// All actors of the zone.
class CharacterManager {
 public:
  static void RemoveAllPet();
  static void RemoveExceptPlayerAndNPC();  // and except triggers and goods
};
