#pragma once

// A treasure that grows with what is recharged.
class BonusTreasure {
 public:
  static void Update();
};
