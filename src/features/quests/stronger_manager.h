#pragma once

// Advice on how to become stronger.
class StrongerManager {
 public:
  static void UpdateAllCondition(int level);
  static void UpdateEquipInfo();
  static void UpdatePetInfo();
  static void UpdateSkillInfo();
};
